#pragma once

#include <string>
#include <string_view>

namespace Quillmere {

class Devices;

/// A key's name for the player, such as "Left Shift". If this computer has no such key, its path is made readable.
std::string KeyName(const Devices& devices, std::string_view path);

} // namespace Quillmere
