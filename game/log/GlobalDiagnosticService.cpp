/*
 * Brings errors that nothing handled to HandleUnhandledException from three sources: the terminate
 * handler, fatal signals and the listener for lost errors. It writes an entry to the log and then
 * appends it to the file. The two sources that end the program pass through Record, which lets a
 * single thread do the writing. These handlers are plain functions, so they find the service
 * through the shared _hook; Initialize fills it before it takes the signals, and Dispose gives the
 * signals back before it empties it.
 */
#include "game/log/GlobalDiagnosticService.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/ProcessWide.hpp"
#include "engine/platform/Folders.hpp"
#include "game/log/ErrorText.hpp"
#include "game/log/LocalTime.hpp"
#include "game/log/LogManager.hpp"
#include "game/log/StackTrace.hpp"

#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <thread>
#include <unistd.h>

namespace Quillmere {

namespace {
/// What was set up to record crashes. Signals that a sanitizer has taken are left to it.
struct Hook {
    const GlobalDiagnosticService* service = nullptr;
    std::terminate_handler before = nullptr;
    // Holds just the signals that TakeSignals changed, so that GiveSignalsBack resets no others.
    std::vector<int> signals;
    std::vector<std::byte> stack; // for signal handlers: the thread's own may be used up
};

constinit ProcessWide<Hook> _hook;

/// To be called before the stack is unwound, so that the trace shows where the error was thrown.
void Record(const std::exception_ptr& error)
{
    static std::atomic<std::thread::id> first;
    std::thread::id other;
    // The first thread to arrive claims the recording; for a later one the exchange fails and puts
    // the first one's id in `other`. The same thread can come twice: after an uncaught exception
    // the default terminate handler aborts, and SIGABRT leads here again. It then neither writes a
    // second entry nor waits for itself.
    if (first.compare_exchange_strong(other, std::this_thread::get_id()))
        _hook->service->HandleUnhandledException(error, true, StackTrace());
    else if (other != std::this_thread::get_id())
        std::this_thread::sleep_for(std::chrono::seconds(5)); // meanwhile the first thread to crash ends the program
}

void RecordAndEnd()
{
    Record(std::current_exception());
    // A terminate handler must not return, so the one that was in place before ends the program.
    _hook->before();
}

void RecordSignal(int signal)
{
    // Resetting comes first, so that the raise below meets the default action. The signal is
    // blocked while its handler runs, so the raised one takes effect when this function returns,
    // and the program ends with the signal's own status.
    std::signal(signal, SIG_DFL);
    alarm(5); // ends the program if the recording hangs
    Record(std::make_exception_ptr(Error(strsignal(signal))));
    raise(signal);
}

void TakeSignals(Hook& hook)
{
    // This is 128 KiB, because the whole recording runs on this stack; StackTrace alone keeps 1024
    // addresses there, 8 KiB with 8-byte pointers.
    constexpr std::size_t enough = 128 << 10;
    hook.stack.resize(enough);
    const stack_t stack{.ss_sp = hook.stack.data(), .ss_size = enough};
    for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT}) {
        struct sigaction taken = {};
        if (sigaction(signal, nullptr, &taken) != 0 || taken.sa_handler != SIG_DFL)
            continue;
        taken.sa_handler = RecordSignal;
        // Replaces the old flags, so SA_SIGINFO is off and the handler with one argument fits.
        taken.sa_flags = SA_ONSTACK;
        sigaction(signal, &taken, nullptr);
        hook.signals.push_back(signal);
    }
    // An alternate stack belongs to the calling thread only. It is left as it was when no signal
    // was taken.
    if (!hook.signals.empty())
        sigaltstack(&stack, nullptr);
}

void GiveSignalsBack(const Hook& hook)
{
    for (const int signal : hook.signals)
        std::signal(signal, SIG_DFL);
    const stack_t none{.ss_flags = SS_DISABLE};
    if (!hook.signals.empty())
        sigaltstack(&none, nullptr);
}
} // namespace

void GlobalDiagnosticService::Initialize()
{
    *_hook = {this, std::set_terminate(RecordAndEnd)};
    TakeSignals(*_hook);
    // These errors don't end the program, so repeated ones are thinned out. The listener captures
    // `this` and must be removed before the service goes.
    SetLostErrorListener([this](const std::exception_ptr& error) { HandleUnhandledException(error, false); });
}

void GlobalDiagnosticService::Dispose()
{
    // The destructor calls this as well. After a first Dispose the hook's service is null, so the
    // second call returns here.
    if (!_hook.Find() || _hook->service != this)
        return;
    SetLostErrorListener({});
    GiveSignalsBack(*_hook);
    // The old hook dies at the end of this statement and frees the signal stack, which is why
    // GiveSignalsBack has to disable that stack first.
    std::set_terminate(std::exchange(*_hook, {}).before);
}

void GlobalDiagnosticService::HandleUnhandledException(const std::exception_ptr& error, bool isTerminating,
                                                       std::string_view stackTrace) const noexcept
{
    try {
        // An error that ends the program skips the count and is written even if it has come
        // before.
        const int count = isTerminating ? 1 : CountToTell(TextOf(error));
        if (count == 0)
            return;
        // Only counts of 10, 100 and so on get to use this text, so "th" fits; the first time
        // shows the stack trace instead.
        const std::string often = fmt::format("For the {}th time.", count);
        const std::string entry = Entry(error, isTerminating, std::chrono::system_clock::now(),
                                        count == 1 ? stackTrace : std::string_view(often));
        // The log comes first, so it has the entry even if the file can't be written.
        Log("").Write(LogLevel::Error, entry);
        const std::scoped_lock lock(_oneAtATime);
        Append(_logFilePath, entry, MostBytes);
    } catch (const std::exception& failure) {
        std::fprintf(stderr, "The crash log can't be written: %s\n", failure.what());
    }
}

int GlobalDiagnosticService::CountToTell(const std::string& error) const
{
    constexpr std::size_t most = 1000;
    const std::scoped_lock lock(_oneAtATime);
    // Bounds the memory when texts keep differing. After clearing, a known error counts as new and
    // is written again.
    if (_counts.size() >= most)
        _counts.clear();
    const int count = ++_counts[error];
    int tens = 1;
    // Finds the first power of ten that isn't below the count: 10 gives 10 and is told, 11 gives
    // 100 and yields 0.
    while (tens < count)
        tens *= 10;
    return count == tens ? count : 0;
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
    // Counts the line after the last break too: "a\nb\nc" cut after two lines leaves "c", no
    // break, so 1 more.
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
    // Looks at the entry itself and not at what a link leads to; a missing file is no error here.
    const auto there = std::filesystem::symlink_status(path);
    // With a limit of 262144 bytes, a file of 262000 takes 100 more but not 200. A text that is
    // longer than the limit still goes whole into a new file.
    const bool hasRoom = is_regular_file(there) && std::filesystem::file_size(path) + text.size() <= maxBytes;
    if (exists(there) && !hasRoom) // a link may lead anywhere, and a pipe may never take the text
        std::filesystem::rename(path, LogManager::PreviousOf(path));
    const std::unique_ptr<std::FILE, decltype(&std::fclose)> file(std::fopen(path.c_str(), "a"), &std::fclose);
    // Flushing brings out a full disk here; otherwise it would show only in fclose, whose result
    // is dropped.
    if (!file || std::fwrite(text.data(), 1, text.size(), file.get()) != text.size() || std::fflush(file.get()) != 0)
        Errors::ThrowSystemError(errno, path.string());
}

} // namespace Quillmere
