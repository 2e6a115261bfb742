#pragma once

#include "engine/tasks/Task.hpp"

#include <functional>

namespace Quillmere {

/// One run of a scenario: the flow under test, and what ends the screen, zone or game that it plays in.
struct Scenario {
    Task<> flow;
    std::function<void()> end;
};

/// Leaves at each wait in turn: begins the scenario afresh in a fresh process, ends its world at the first frame that
/// finds the flow at another wait, and plays on for a second. Any error that is reported fails the test. `check` looks
/// at what is left, such as counters and layers.
void LeaveAtEachWait(const std::function<Scenario()>& begin, const std::function<void()>& check = {});

} // namespace Quillmere
