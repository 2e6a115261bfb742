#include "tests/support/LeaveAtEachWait.hpp"

#include "engine/base/ProcessWide.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

#include <regex>

namespace Quillmere {

static void FailOnReportedErrors()
{
    SetLostErrorListener([](const std::exception_ptr& error) { ADD_FAILURE() << "Reported: " << TextOf(error); });
}

/// Plays until a flow has come to its wait of this number, counted from 1. Empty when there is none: the flow has
/// ended, or waits for a player who does nothing.
static std::string PlayToWait(const Task<>& flow, int number)
{
    static const std::regex times(", [0-9.]+ s");
    constexpr int Patience = 3600;
    std::string before;
    for (int frames = 0; frames < Patience && !flow.IsDone(); ++frames) {
        std::string waits = std::regex_replace(FrameLoop::Current().Describe(), times, "");
        if (waits != before) {
            if (--number == 0)
                return waits;
            before = std::move(waits);
            frames = 0;
        }
        TestLoop().Frames(1);
    }
    return {};
}

void LeaveAtEachWait(const std::function<Scenario()>& begin, const std::function<void()>& check)
{
    for (int number = 1;; ++number) {
        ResetProcess();
        FailOnReportedErrors();
        const Scenario scenario = begin();
        const std::string waits = PlayToWait(scenario.flow, number);
        if (waits.empty()) {
            Forget(scenario.flow); // the flow may wait for a player who does nothing
            return;
        }
        SCOPED_TRACE("Left while\n" + waits);
        scenario.end();
        FailOnReportedErrors(); // again, for the process may have been reset
        TestLoop().Play(1);
        if (check)
            check();
    }
}

} // namespace Quillmere
