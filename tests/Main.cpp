#include "engine/base/ProcessWide.hpp"
#include "engine/base/Random.hpp"

#include <csignal>
#include <fcntl.h>
#include <gtest/gtest.h>
#include <unistd.h>

using namespace Quillmere;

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

/// Names the test that crashes or hangs; else one would see only that the program has ended.
class LastWords final : public testing::EmptyTestEventListener {
public:
    LastWords()
    {
        static char stack[65536]; // the usual one may be what has run out
        const stack_t place{.ss_sp = stack, .ss_flags = 0, .ss_size = sizeof stack};
        sigaltstack(&place, nullptr);
        struct sigaction action{};
        action.sa_handler = Say;
        action.sa_flags = SA_ONSTACK;
        for (const int signal : {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT, SIGALRM})
            sigaction(signal, &action, &_before[signal]);
    }

private:
    static constexpr unsigned SecondsForOneTest = 300;

    void OnTestStart(const testing::TestInfo& test) override
    {
        _test = fmt::format("{}.{}", test.test_suite_name(), test.name());
        alarm(SecondsForOneTest);
    }
    void OnTestEnd(const testing::TestInfo&) override { alarm(0); }

    static void Say(int signal)
    {
        if (getpid() == _program) { // else it is a child that is meant to crash
            ShownWhenFailed::Show();
            Print("FAILED: ");
            Print(_test);
            Print(signal == SIGALRM ? " takes too long\n" : " crashed\n");
        }
        sigaction(signal, &_before[signal], nullptr);
        if (signal == SIGALRM)
            raise(signal); // the others come again by themselves
    }

    static void Print(std::string_view text)
    {
        [[maybe_unused]] const auto written = write(STDERR_FILENO, text.data(), text.size());
    }

    static inline std::string _test = "The program";
    static inline const pid_t _program = getpid();
    static inline struct sigaction _before[NSIG];
};

/// The last lines name what has failed: ./test repeats them at its own end.
class FailedOnes final : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo& test) override
    {
        if (test.result()->Failed())
            _names += fmt::format("FAILED: {}.{}\n", test.test_suite_name(), test.name());
    }
    void OnTestProgramEnd(const testing::UnitTest&) override { fmt::print("{}", _names); }

    std::string _names;
};

} // namespace

int main(int count, char** words)
{
    testing::InitGoogleTest(&count, words);
    auto& listeners = testing::UnitTest::GetInstance()->listeners(); // they own what is added
    listeners.Append(new FreshProcess);
    listeners.Append(new ShownWhenFailed);
    listeners.Append(new LastWords);
    listeners.Append(new FailedOnes);
    const int failed = RUN_ALL_TESTS();
    ResetProcess();
    return failed;
}
