#pragma once

#include "engine/base/Stream.hpp"
#include "engine/services/EntryPoints.hpp"

#include <map>
#include <mutex>

namespace Quillmere {

/// Keeps a record of every error that nothing handled, in a small file that outlives the crash: errors that end the
/// program, from any thread, and those of flows that nobody awaited. An error that comes again and again is counted.
class GlobalDiagnosticService final : public IInitialize, public IDispose {
public:
    static constexpr std::uint64_t MostBytes = 0x40000;
    static constexpr std::size_t MostStackLines = 200;

    explicit GlobalDiagnosticService(const Path& dataFolder) : _logFilePath(dataFolder / "critical_errors.log") {}
    GlobalDiagnosticService(const GlobalDiagnosticService&) = delete;
    ~GlobalDiagnosticService() override { Dispose(); }

    /// From here on errors are recorded. There is one such service at a time.
    void Initialize() override;
    void Dispose() override;

    /// Writes an entry to the log and to the file. Never throws.
    void HandleUnhandledException(const std::exception_ptr&, bool isTerminating,
                                  std::string_view stackTrace = {}) const noexcept;

    /// "[2026-03-09 07:05:00.025] Unhandled exception (terminating): Quillmere.Errors.NotFound: No such door.", and the
    /// stack below it.
    static std::string Entry(const std::exception_ptr&, bool isTerminating, std::chrono::system_clock::time_point at,
                             std::string_view stackTrace);
    /// Appends to a file. One that the text would take past its limit is first moved aside, in the place of an older
    /// one.
    static void Append(const Path&, std::string_view text, std::uint64_t maxBytes);

private:
    /// How often this error has come; 0 when it need not be written once more.
    int CountToTell(const std::string& error) const;

    Path _logFilePath;
    mutable std::mutex _oneAtATime;
    mutable std::map<std::string, int> _counts; // by text
};

} // namespace Quillmere
