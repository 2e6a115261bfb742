#pragma once

#include "engine/base/Log.hpp"
#include "engine/base/Stream.hpp"

/// Where the lines of the log go: to standard error and into a file.
namespace Quillmere::LogManager {

inline constexpr std::uint64_t MostBytes = 16 << 20;

/// Begins a new file, and another one whenever it is full. The one before is kept beside it: "quillmere-prev.log".
/// Without a file that can be written, lines go to standard error alone.
void Initialize(const Path& file);

/// "23:59:58.125 [WARN] [Quillmere.Core.Saves] Slot 3 is empty.", and below it the error that belongs to it, if any.
/// The engine's own lines have no category.
std::string Line(std::chrono::system_clock::time_point, LogLevel, std::string_view category, std::string_view message,
                 const std::exception_ptr& error);

/// "critical_errors.log" gives "critical_errors-prev.log".
Path PreviousOf(const Path& file);

} // namespace Quillmere::LogManager
