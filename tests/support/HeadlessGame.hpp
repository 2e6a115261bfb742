#pragma once

#include "engine/tasks/FrameLoop.hpp"

namespace Quillmere {

/// The program without a display. Frames and clocks are in the test's hands; every test begins with a fresh process and
/// the same random numbers.
class HeadlessGame {
public:
    static constexpr double Step = 1.0 / 60;

    /// So many frames of so many seconds.
    void Frames(int count, double seconds = Step);
    /// Frames until this time has passed.
    void Play(double seconds);

    /// Frames until the task has ended. After ten minutes of play the test fails and tells which flows still wait.
    template <class T>
    T Finish(Task<T> task)
    {
        PlayUntil([&] { return task.IsDone(); });
        return task.Result();
    }

private:
    void PlayUntil(const std::function<bool()>& done);
};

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
