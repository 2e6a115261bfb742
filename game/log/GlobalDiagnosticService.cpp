#include "game/log/GlobalDiagnosticService.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/platform/Folders.hpp"
#include "game/log/ErrorText.hpp"
#include "game/log/LocalTime.hpp"
#include "game/log/LogManager.hpp"
#include "game/log/StackTrace.hpp"

#include <cerrno>
#include <cstdio>
#include <mutex>

namespace Quillmere {

namespace {
struct Hook {
    const GlobalDiagnosticService* service = nullptr;
    std::terminate_handler before = nullptr;
};
} // namespace

static constinit ProcessWide<Hook> _hook;

/// Nothing was unwound yet, so the stack still shows where the error was thrown.
static void RecordAndEnd()
{
    const Hook hook = *_hook;
    std::set_terminate(hook.before); // should this fail in turn
    hook.service->HandleUnhandledException(std::current_exception(), true, StackTrace());
    hook.before();
}

void GlobalDiagnosticService::Initialize()
{
    *_hook = {this, std::set_terminate(RecordAndEnd)};
    SetLostErrorListener([this](const std::exception_ptr& error) { HandleUnhandledException(error, false); });
}

void GlobalDiagnosticService::Dispose()
{
    if (!_hook.Find() || _hook->service != this)
        return;
    SetLostErrorListener({});
    std::set_terminate(std::exchange(*_hook, {}).before);
}

void GlobalDiagnosticService::HandleUnhandledException(const std::exception_ptr& error, bool isTerminating,
                                                       std::string_view stackTrace) const noexcept
{
    try {
        const std::string entry = Entry(error, isTerminating, std::chrono::system_clock::now(), stackTrace);
        Log("").Write(LogLevel::Error, entry);
        static std::mutex oneAtATime;
        const std::scoped_lock lock(oneAtATime);
        Append(_logFilePath, entry, MostBytes);
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "The crash log can't be written: %s\n", failure.what());
    }
}

static std::string FirstLines(std::string_view text, std::size_t most)
{
    std::size_t end = 0;
    for (std::size_t lines = 0; lines < most; lines++) {
        end = text.find('\n', end);
        if (end == text.npos)
            return std::string(text);
        end++;
    }
    const auto left = std::ranges::count(text.substr(end), '\n') + 1;
    return fmt::format("{}... {} more lines", text.substr(0, end), left);
}

std::string GlobalDiagnosticService::Entry(const std::exception_ptr& error, bool isTerminating,
                                           std::chrono::system_clock::time_point at, std::string_view stackTrace)
{
    return fmt::format("[{}] Unhandled exception{}: {}\n{}\n", LocalTime(at), isTerminating ? " (terminating)" : "",
                       Describe(error), FirstLines(stackTrace, MostStackLines));
}

void GlobalDiagnosticService::Append(const Path& path, std::string_view text, std::uint64_t maxBytes)
{
    MakePrivateFolder(path.parent_path());
    std::error_code isNew;
    const std::uintmax_t size = std::filesystem::file_size(path, isNew);
    if (!isNew && size + text.size() > maxBytes)
        std::filesystem::rename(path, LogManager::PreviousOf(path));
    const std::unique_ptr<std::FILE, decltype(&std::fclose)> file(std::fopen(path.c_str(), "a"), &std::fclose);
    if (!file || std::fwrite(text.data(), 1, text.size(), file.get()) != text.size() || std::fflush(file.get()) != 0)
        Errors::ThrowSystemError(errno, path.string());
}

} // namespace Quillmere
