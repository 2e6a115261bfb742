#include "engine/base/ProcessWide.hpp"
#include "engine/base/Random.hpp"

#include <csignal>
#include <cstring>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

using namespace Quillmere;

extern "C" [[gnu::weak]] void __sanitizer_set_report_fd(void* file);

namespace {

/// Every test begins with a fresh process and the same random numbers.
class FreshProcess final : public testing::EmptyTestEventListener {
    void OnTestStart(const testing::TestInfo&) override
    {
        ResetProcess();
        EngineRandom() = Random(1);
    }
};

/// What a test writes to standard error, such as the game's log, is shown only when the test has failed.
class ShownWhenFailed final : public testing::EmptyTestEventListener {
public:
    ShownWhenFailed()
    {
        if (__sanitizer_set_report_fd) // a test may have passed by then, or the program ends at once
            __sanitizer_set_report_fd(reinterpret_cast<void*>(std::intptr_t{_shown}));
    }

    /// Only calls that a signal's handler may make.
    static void Show()
    {
        if (dup2(_shown, STDERR_FILENO) < 0)
            return; // nothing has been kept
        char part[4096];
        ssize_t length = 0;
        for (off_t at = 0; (length = pread(_kept, part, sizeof part, at)) > 0; at += length) [[maybe_unused]]
            const auto written = write(STDERR_FILENO, part, static_cast<std::size_t>(length));
    }

private:
    void OnTestStart(const testing::TestInfo&) override
    {
        [[maybe_unused]] const int emptied = ftruncate(_kept, 0);
        dup2(_kept, STDERR_FILENO);
    }

    void OnTestEnd(const testing::TestInfo& test) override
    {
        if (test.result()->Failed())
            Show();
        dup2(_shown, STDERR_FILENO);
    }

    static inline const int _shown = fcntl(STDERR_FILENO, F_DUPFD_CLOEXEC, 0);
    static inline const int _kept = open("/tmp", O_TMPFILE | O_RDWR | O_APPEND | O_CLOEXEC, 0600);
};

/// Names each test that fails, crashes or hangs: ./test repeats these lines at its end.
class FailedOnes final : public testing::EmptyTestEventListener {
public:
    FailedOnes()
    {
        static char stack[65536]; // the usual one may be what has run out
        const stack_t place{.ss_sp = stack, .ss_flags = 0, .ss_size = sizeof stack};
        sigaltstack(&place, nullptr);
        struct sigaction action{}, taken{};
        action.sa_handler = Die;
        action.sa_flags = SA_ONSTACK | SA_RESETHAND;
        for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT, SIGALRM}) {
            if (sigaction(signal, nullptr, &taken) == 0 && taken.sa_handler == SIG_DFL) // else a sanitizer aborts later
                sigaction(signal, &action, nullptr);
        }
    }

private:
    static constexpr unsigned SecondsForOneTest = 300;

    void OnTestStart(const testing::TestInfo& test) override
    {
        _test = &test;
        alarm(SecondsForOneTest);
    }
    void OnTestEnd(const testing::TestInfo& test) override
    {
        alarm(0);
        if (test.result()->Failed())
            Name("");
        _test = nullptr;
    }

    static void Die(int signal)
    {
        if (getpid() == _program) { // else it is a child that is meant to crash
            ShownWhenFailed::Show();
            Name(signal == SIGALRM ? " takes too long" : " crashed");
        }
        if (signal == SIGALRM)
            raise(signal); // the others come again by themselves
    }

    static void Name(const char* how)
    {
        if (_test)
            Print({"FAILED: ", _test->test_suite_name(), ".", _test->name(), how, "\n"});
        else
            Print({"FAILED: The program", how, "\n"});
    }

    static void Print(std::initializer_list<const char*> texts)
    {
        for (const char* const text : texts) {
            [[maybe_unused]] const auto written = write(STDERR_FILENO, text, std::strlen(text));
        }
    }

    static inline const testing::TestInfo* _test = nullptr; // that runs
    static inline const pid_t _program = getpid();
};

} // namespace

int main(int count, char** words)
{
    testing::InitGoogleTest(&count, words);
    auto& listeners = testing::UnitTest::GetInstance()->listeners(); // they own what is added
    listeners.Append(new FreshProcess);
    listeners.Append(new ShownWhenFailed);
    listeners.Append(new FailedOnes);
    const int failed = RUN_ALL_TESTS();
    ResetProcess();
    return failed;
}
