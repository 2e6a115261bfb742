/*
 * Replaces the log sink while the object lives and keeps each message as one line.
 */
#include "tests/support/LogLines.hpp"

#include "engine/base/Log.hpp"

#include <array>

namespace Quillmere {

LogLines::LogLines()
{
    SetLogSink([this](LogLevel level, std::string_view category, std::string_view message, const std::exception_ptr&) {
        // The names stand in the order of LogLevel, whose value is the index.
        constexpr std::array names{"Trace", "Debug", "Information", "Warning", "Error", "Critical"};
        const std::string_view space = category.empty() ? "" : " ";
        _lines.push_back(fmt::format("{}{}{}: {}", names[static_cast<int>(level)], space, category, message));
    });
}

LogLines::~LogLines()
{
    // The sink points at this object, so it mustn't outlive it.
    SetLogSink({});
}

std::string LogLines::Text() const
{
    return fmt::format("{}", fmt::join(_lines, "\n"));
}

} // namespace Quillmere
