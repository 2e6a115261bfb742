#pragma once

#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <string_view>

namespace Quillmere {

enum class LogLevel { Trace, Debug, Information, Warning, Error, Critical };

/// Gets each line of the log, and its error or null. Called on the thread that logs, one line at a time.
using LogSink = std::function<void(LogLevel, std::string_view category, std::string_view message, std::exception_ptr)>;

/// Returns the old sink. An empty sink, the default, writes warnings and errors to standard error.
LogSink SetLogSink(LogSink sink);

/// Writes lines of one category. Safe to copy into flows and threads. `Log("")` is the engine's own.
class Log {
public:
    Log() = default; // silent
    explicit Log(std::string_view category) : _category(std::make_shared<const std::string>(category)) {}

    void Write(LogLevel level, std::string_view message, std::exception_ptr error = {}) const;

private:
    std::shared_ptr<const std::string> _category;
};

/// Called with each error that no flow awaited, after it was logged. The crash log listens.
using LostErrorListener = std::function<void(std::exception_ptr)>;
LostErrorListener SetLostErrorListener(LostErrorListener listener);

/// Logs an error that no flow awaited, and tells the listener.
void ReportLostError(const Log& log, std::exception_ptr error);

/// Runs a callback. Its error goes to the engine's log, not to the caller.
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
