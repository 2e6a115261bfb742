#pragma once

#include <string>

/// Pages on the web, from data/addresses.json. An empty one isn't offered.
namespace Quillmere::WebAddresses {

std::string LatestVersion(); // a text with the number of the newest release
std::string Download();      // the newest release itself
std::string Help();          // how to set the game up; the name of a platform is added
std::string Forum();
std::string Store(); // sells the old game

} // namespace Quillmere::WebAddresses
