#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace Quillmere {

enum class LogLevel { Trace, Debug, Information, Warning, Error, Critical };

/// Gets each line, with the error that belongs to it, if any. Called on any thread that logs, but for one line at a
/// time.
using LogSink = std::function<void(LogLevel, std::string_view category, std::string_view message, std::exception_ptr)>;

/// Replaces where lines go, and gives back what was there. Empty is the sink of a fresh process: standard error,
/// from Information on.
LogSink SetLogSink(LogSink sink);

/// A category of the log: a value, safe to copy into flows and threads. `Log("")` is the engine's own.
class Log {
public:
    Log() = default; // silent
    explicit Log(std::string_view category) : _category(std::make_shared<const std::string>(category)) {}

    void Write(LogLevel level, std::string_view message, std::exception_ptr error = {}) const;

private:
    std::shared_ptr<const std::string> _category;
};

/// Hears of errors that no flow awaited, beside the log: the crash log's source.
using LostErrorListener = std::function<void(std::exception_ptr)>;
LostErrorListener SetLostErrorListener(LostErrorListener listener);

/// Writes an error that nobody awaited to the log and tells the listener.
void ReportLostError(const Log& log, std::exception_ptr error);

/// Runs a callback whose error must not stop its caller: it is reported in the engine's log.
template <class F>
void ReportErrors(F&& run)
{
    try {
        run();
    } catch (...) {
        ReportLostError(Log(""), std::current_exception());
    }
}

} // namespace Quillmere
