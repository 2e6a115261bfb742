#pragma once

#include <string>
#include <string_view>

namespace Quillmere {

class Devices;

/// What the player calls a key, by its path: "A", "Left Shift". Of a path that names nothing here, what one can read in
/// it.
std::string KeyName(const Devices& devices, std::string_view path);

} // namespace Quillmere
