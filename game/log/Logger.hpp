#pragma once

#include "engine/base/Log.hpp"
#include "game/log/ErrorText.hpp"
#include "game/log/LogValue.hpp"

namespace Quillmere {

/// Writes log lines of one category. Copies may be used in any flow or thread.
///
///     _logger.LogWarning("Preferences file {Path} is empty.", path);
///     _logger.LogError(std::current_exception(), "Failed to read preferences {Path}.", path);
///
/// The values fill the holes of a message in their order; MessageTemplate.hpp has the formats. Logging never throws: a
/// line that can't be made is left out. Trace lines are never written.
class Logger : public Log {
public:
    Logger() = default; // writes nothing
    explicit Logger(std::string_view category) : Log(category) {}
    /// The category is the type's full name: "Quillmere.Core.GameManager".
    template <class T>
    static Logger For()
    {
        return Logger(FullNameOf(typeid(T)));
    }

    static constexpr bool IsEnabled(LogLevel level) { return level != LogLevel::Trace; }

#define QUILLMERE_LOG(Level)                                                                                           \
    template <class... A>                                                                                              \
    void Log##Level(std::string_view message, const A&... values) const                                                \
    {                                                                                                                  \
        Write(LogLevel::Level, {}, message, values...);                                                                \
    }                                                                                                                  \
    template <class... A>                                                                                              \
    void Log##Level(const std::exception_ptr& error, std::string_view message, const A&... values) const               \
    {                                                                                                                  \
        Write(LogLevel::Level, error, message, values...);                                                             \
    }

    QUILLMERE_LOG(Trace)
    QUILLMERE_LOG(Debug)
    QUILLMERE_LOG(Information)
    QUILLMERE_LOG(Warning)
    QUILLMERE_LOG(Error)
    QUILLMERE_LOG(Critical)
#undef QUILLMERE_LOG

private:
    template <class... A>
    void Write(LogLevel level, const std::exception_ptr& error, std::string_view message, const A&... values) const
    {
        if (!IsEnabled(level))
            return;
        try {
            const std::array<LogValue, sizeof...(A)> captured{Capture(values)...};
            WriteLine(level, error, message, captured);
        } catch (...) { // a fault in logging must not stop the caller
        }
    }
    void WriteLine(LogLevel level, const std::exception_ptr& error, std::string_view message,
                   std::span<const LogValue> values) const;
};

} // namespace Quillmere
