#pragma once

#include "engine/tasks/Task.hpp"

#include <functional>

namespace Quillmere {

/// A flow to test, and a function that ends the screen, zone or game around it.
struct Scenario {
    Task<> flow;
    std::function<void()> end;
};

/// Tests what happens when the player leaves at any moment. For each wait of the flow it begins anew in a fresh
/// process, calls `end` at that wait, and plays on for a second. Any error that is reported fails the test. `check`
/// looks at what is left, such as counters and layers.
void LeaveAtEachWait(const std::function<Scenario()>& begin, const std::function<void()>& check = {});

} // namespace Quillmere
