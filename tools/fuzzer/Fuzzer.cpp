#include "tools/fuzzer/Fuzzer.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Log.hpp"
#include "engine/base/ProcessWide.hpp"
#include "tools/fuzzer/Mutator.hpp"

#include <atomic>
#include <csignal>
#include <fstream>
#include <sys/mman.h>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace Quillmere::Fuzz {

using namespace std::chrono_literals;
using Clock = std::chrono::steady_clock;

namespace {

/// What the target's process tells the watching one, even if it crashes.
struct Trace {
    std::atomic<std::uint64_t> runs;
    std::atomic<bool> ended;
    std::size_t length;
    std::byte input[Mutator::MostBytes];
};

/// A Trace in memory that both processes share.
class SharedTrace {
public:
    SharedTrace() : _memory(mmap(nullptr, sizeof(Trace), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0))
    {
        if (_memory == MAP_FAILED)
            Errors::ThrowSystemError(errno, "shared memory");
    }
    ~SharedTrace() { munmap(_memory, sizeof(Trace)); }
    SharedTrace(const SharedTrace&) = delete;
    SharedTrace& operator=(const SharedTrace&) = delete;

    Trace* operator->() const { return static_cast<Trace*>(_memory); }

private:
    void* _memory;
};

struct Memory {
    std::size_t reserved = 0, used = 0;
};

Memory MemoryOf(std::string_view process)
{
    Memory pages;
    std::ifstream(fmt::format("/proc/{}/statm", process)) >> pages.reserved >> pages.used;
    const auto pageSize = static_cast<std::size_t>(sysconf(_SC_PAGESIZE));
    return {pages.reserved * pageSize, pages.used * pageSize};
}

/// The processor time of a process, which doesn't depend on the machine's other work. 0 once it has ended.
std::chrono::nanoseconds WorkOf(pid_t process)
{
    clockid_t clock = 0;
    timespec time = {};
    if (clock_getcpuclockid(process, &clock) != 0 || clock_gettime(clock, &time) != 0)
        return {};
    return std::chrono::seconds(time.tv_sec) + std::chrono::nanoseconds(time.tv_nsec);
}

/// Feeds inputs to the target. An error that is a fault ends the process, after its text was written down.
void RunMany(const Target& target, std::chrono::duration<double> time, const SharedTrace& trace) noexcept
{
    Mutator mutator(target.seeds, Random(1));
    const auto end = Clock::now() + time;
    do {
        const Data input = mutator.Next();
        trace->length = input.size();
        std::copy(input.begin(), input.end(), trace->input);
        trace->runs++;
        RunOnce(target, input);
    } while (Clock::now() < end);
    trace->ended = true;
}

/// Waits until the process ends, or ends it at a limit. Returns the fault; empty when there is none.
std::string Watch(pid_t process, const SharedTrace& trace, const Limits& limits)
{
    std::string excess;
    std::uint64_t runs = 0;
    std::chrono::nanoseconds since = {};
    const std::size_t memoryAtStart = MemoryOf("self").used;
    int status = 0;
    while (waitpid(process, &status, excess.empty() ? WNOHANG : 0) == 0) {
        if (runs != trace->runs) {
            runs = trace->runs;
            since = WorkOf(process);
        }
        if (WorkOf(process) - since > limits.time)
            excess = fmt::format("takes longer than {} s", limits.time.count());
        else if (MemoryOf(std::to_string(process)).used > memoryAtStart + limits.memory)
            excess = fmt::format("takes more than {} MB", limits.memory >> 20);
        if (excess.empty())
            std::this_thread::sleep_for(10ms);
        else
            kill(process, SIGKILL);
    }
    if (!excess.empty())
        return excess;
    if (trace->ended)
        return status == 0 ? "" : "leaks memory, with this input or one before it";
    return WIFSIGNALED(status) ? fmt::format("ends in \"{}\"", strsignal(WTERMSIG(status))) : "ends the process";
}

} // namespace

std::optional<Fault> FindFault(const Target& target, std::chrono::duration<double> time, const Limits& limits)
{
    if (target.prepare) {
        target.prepare();
        ResetProcess();
    }
    const SharedTrace trace;
    std::fflush(nullptr);
    const pid_t process = fork();
    if (process < 0)
        Errors::ThrowSystemError(errno, "a process");
    if (process == 0) {
        prctl(PR_SET_PDEATHSIG, SIGKILL);
        LimitMemory(limits.memory);
        RunMany(target, time, trace);
        std::exit(0);
    }
    const std::string what = Watch(process, trace, limits);
    if (what.empty())
        return {};
    return Fault{what, {trace->input, trace->input + trace->length}};
}

// Sanitizers reserve more memory than any machine has. Their limits are set in tools/sanitizers.
void LimitMemory([[maybe_unused]] std::size_t more)
{
#if !__has_feature(address_sanitizer) && !__has_feature(thread_sanitizer)
    const rlim_t most = MemoryOf("self").reserved + more;
    const rlimit limit{most, most};
    setrlimit(RLIMIT_AS, &limit);
#endif
}

void RunOnce(const Target& target, std::span<const std::byte> input)
{
    ResetProcess();
    SetLogSink([](auto&&...) {});
    try {
        target.run(input);
    } catch (const Error&) { // the right way to refuse damaged data
    }
}

} // namespace Quillmere::Fuzz
