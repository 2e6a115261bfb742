#pragma once

#include <string>
#include <string_view>

namespace Quillmere {

class Devices;

/// The name that the player sees for a key or a button: "<Keyboard>/leftShift" gives "Left Shift".
std::string KeyName(const Devices& devices, std::string_view path);

} // namespace Quillmere
