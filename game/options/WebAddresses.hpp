#pragma once

#include <string>

/// Addresses of web pages, from data/addresses.json. Screens don't offer an empty one.
namespace Quillmere::WebAddresses {

std::string LatestVersion(); // a text with the number of the newest release
std::string Download();      // where to get the newest release
std::string Help();          // how to set the game up; callers add the name of a platform
std::string Forum();
std::string Store(); // where the old game is sold

} // namespace Quillmere::WebAddresses
