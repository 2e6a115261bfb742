#pragma once

#include "engine/base/Log.hpp"
#include "engine/base/Stream.hpp"

/// Where the lines of the log go: into a file, and warnings and errors to standard error as well.
namespace Quillmere::LogManager {

inline constexpr std::uint64_t MostBytes = 16 << 20;

/// Begins a new file, and another one whenever it is full. Four older ones are kept beside it, the latest as
/// "quillmere-prev.log". When one start fills more, its first and its last files stay. Without a file that can be
/// written, all lines go to standard error.
void Initialize(const Path& file);

/// "23:59:58.125 [WARN] [Quillmere.Core.Saves] Slot 3 is empty.", and below it the error that belongs to it, if any.
/// The engine's own lines have no category.
std::string Line(std::chrono::system_clock::time_point, LogLevel, std::string_view category, std::string_view message,
                 const std::exception_ptr& error);

/// "critical_errors.log" gives "critical_errors-prev.log", and "critical_errors-prev2.log" for one that is older by 2.
Path PreviousOf(const Path& file, int olderBy = 1);

} // namespace Quillmere::LogManager
