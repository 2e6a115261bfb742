#pragma once

#include "engine/base/Log.hpp"
#include "engine/base/Stream.hpp"

/// Writes the log to a file, and its warnings and errors to standard error, too.
namespace Quillmere::LogManager {

inline constexpr std::uint64_t MostBytes = 16 << 20;

/// Begins a new log file, and another one whenever it is full. Four older files stay beside it, with the names
/// that PreviousOf gives. This run's first file is always kept, for it tells what went wrong first.
void Initialize(const Path& file);

/// "23:59:58.125 [WARN] [Quillmere.Core.Saves] Slot 3 is empty.", and the error, if any, on the lines below.
std::string Line(std::chrono::system_clock::time_point, LogLevel, std::string_view category, std::string_view message,
                 const std::exception_ptr& error);

/// "game.log" gives "game-prev.log", and "game-prev2.log" when `olderBy` is 2.
Path PreviousOf(const Path& file, int olderBy = 1);

} // namespace Quillmere::LogManager
