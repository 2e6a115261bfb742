#pragma once

#include "engine/base/Stream.hpp"
#include "engine/services/EntryPoints.hpp"

#include <map>
#include <mutex>

namespace Quillmere {

/// Writes every error that nothing handled to critical_errors.log, whether it ends the program or only a flow.
class GlobalDiagnosticService final : public IInitialize, public IDispose {
public:
    static constexpr std::uint64_t MostBytes = 0x40000;
    static constexpr std::size_t MostStackLines = 200;

    explicit GlobalDiagnosticService(const Path& dataFolder) : _logFilePath(dataFolder / "critical_errors.log") {}
    GlobalDiagnosticService(const GlobalDiagnosticService&) = delete;
    ~GlobalDiagnosticService() override { Dispose(); }

    /// Starts recording. Only one such service may be active.
    void Initialize() override;
    void Dispose() override;

    /// Writes the error to the log and to the file. A repeated one is written at its 10th, 100th, 1000th time only.
    void HandleUnhandledException(const std::exception_ptr&, bool isTerminating,
                                  std::string_view stackTrace = {}) const noexcept;

    /// "[2026-03-09 07:05:00.025] Unhandled exception: Quillmere.Errors.NotFound: No such door.", and the stack trace.
    static std::string Entry(const std::exception_ptr&, bool isTerminating, std::chrono::system_clock::time_point at,
                             std::string_view stackTrace);
    /// Appends to a file. A file that would grow beyond `maxBytes` is renamed first, and a new one begun.
    static void Append(const Path&, std::string_view text, std::uint64_t maxBytes);

private:
    /// How often the error has come by now; 0 when this time needn't be written.
    int CountToTell(const std::string& error) const;

    Path _logFilePath;
    mutable std::mutex _oneAtATime;
    mutable std::map<std::string, int> _counts;
};

} // namespace Quillmere
