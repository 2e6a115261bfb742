#pragma once

#include <chrono>
#include <string>

namespace Quillmere {

/// "2026-03-09 07:05:00.025", in the player's time zone.
std::string LocalTime(std::chrono::system_clock::time_point);

} // namespace Quillmere
