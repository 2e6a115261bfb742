/*
 * Splits a time point into whole seconds, which become local calendar fields, and the milliseconds
 * left over.
 */
#include "game/log/LocalTime.hpp"

#include <fmt/chrono.h>

namespace Quillmere {

std::string LocalTime(std::chrono::system_clock::time_point at)
{
    // Rounding down keeps the rest from 0 to 999 even before 1970: -0.25 s gives second -1 and 750
    // milliseconds.
    const auto second = std::chrono::floor<std::chrono::seconds>(at);
    const auto milliseconds = std::chrono::floor<std::chrono::milliseconds>(at - second).count();
    const std::time_t time = std::chrono::system_clock::to_time_t(second);
    std::tm local{};
    localtime_r(&time, &local);
    return fmt::format("{:%Y-%m-%d %H:%M:%S}.{:03}", local, milliseconds);
}

} // namespace Quillmere
