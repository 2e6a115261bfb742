/*
 * Passes log lines to the sink that is set, or to standard error when there is none or the sink
 * throws. The sink and the listener for lost errors share one process-wide value, which the
 * setters make at first use. The mutex lets one thread write at a time; it is recursive, so a sink
 * that logs doesn't block itself.
 */
#include "engine/base/Log.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/ProcessWide.hpp"

#include <cstdio>
#include <mutex>

namespace Quillmere {

namespace {
struct LogState {
    LogSink sink;
    LostErrorListener lostErrors;
};

void WriteToStandardError(LogLevel level, std::string_view category, std::string_view message,
                          const std::exception_ptr& error)
{
    if (level < LogLevel::Warning)
        return;
    std::string line = category.empty() ? fmt::format("{}\n", message) : fmt::format("[{}] {}\n", category, message);
    if (error)
        line += fmt::format("    {}\n", TextOf(error));
    std::fwrite(line.data(), 1, line.size(), stderr);
}
} // namespace

static constinit ProcessWide<LogState> _state;
static std::recursive_mutex _oneAtATime; // a sink may write lines itself

LogSink SetLogSink(LogSink sink)
{
    const std::scoped_lock lock(_oneAtATime);
    return std::exchange(_state->sink, std::move(sink));
}

LostErrorListener SetLostErrorListener(LostErrorListener listener)
{
    return std::exchange(_state->lostErrors, std::move(listener));
}

void Log::Write(LogLevel level, std::string_view message, std::exception_ptr error) const
{
    // A default-made log has no category and is silent, unlike Log(""), whose category is present
    // but empty.
    if (!_category)
        return;
    const std::scoped_lock lock(_oneAtATime);
    const LogState* const state = _state.Find(); // never made here: this may be another thread
    const LogSink sink = state && state->sink ? state->sink : WriteToStandardError; // a copy: it may replace itself
    try {
        sink(level, *_category, message, error);
    } catch (...) { // the sink failed, for instance by a full disk
        WriteToStandardError(level, *_category, message, error);
    }
}

void ReportLostError(const Log& log, std::exception_ptr error)
{
    log.Write(LogLevel::Error, TextOf(error), error);
    // A copy, so the listener may replace itself while it runs.
    if (const LostErrorListener listener = _state->lostErrors)
        listener(std::move(error));
}

} // namespace Quillmere
