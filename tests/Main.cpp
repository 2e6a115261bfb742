#include "engine/base/ProcessWide.hpp"
#include "engine/base/Random.hpp"

#include <csignal>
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
        Print(_test);
        Print(signal == SIGALRM ? " takes too long\n" : " crashed\n");
        sigaction(signal, &_before[signal], nullptr);
        if (signal == SIGALRM)
            raise(signal); // the others come again by themselves
    }

    static void Print(std::string_view text)
    {
        [[maybe_unused]] const auto written = write(STDERR_FILENO, text.data(), text.size());
    }

    static inline std::string _test = "The program";
    static inline struct sigaction _before[NSIG];
};

} // namespace

int main(int count, char** words)
{
    testing::InitGoogleTest(&count, words);
    auto& listeners = testing::UnitTest::GetInstance()->listeners(); // they own what is added
    listeners.Append(new FreshProcess);
    listeners.Append(new LastWords);
    const int failed = RUN_ALL_TESTS();
    ResetProcess();
    return failed;
}
