#pragma once

#include "engine/tasks/FrameLoop.hpp"

namespace Quillmere {

/// Lets a test run the frames and clocks by hand, without a game. Every test begins with a fresh process and the same
/// random numbers.
class TestLoop {
public:
    static constexpr double Step = 1.0 / 60;

    /// Runs frames that take `seconds` each.
    void Frames(int count, double seconds = Step);
    /// Runs frames until this time has passed. What is written to the disk meanwhile has as much time as in the game.
    void Play(double seconds);

    /// Runs frames until the task has ended. After ten minutes of play the test fails and tells which flows still wait.
    template <class T>
    T Finish(Task<T> task)
    {
        PlayUntil([&] { return task.IsDone(); });
        return task.Result();
    }
    /// Runs frames until a condition holds, with the same limit as Finish.
    void PlayUntil(const std::function<bool()>& done);
};

} // namespace Quillmere
