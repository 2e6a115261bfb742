#pragma once

#include "engine/tasks/FrameLoop.hpp"

namespace Quillmere {

/// Begins when something appears. Until it is over, whoever presses something has meant what was there before.
class FirstSight {
public:
    void Begin() { _begin = Now(); }
    bool IsOver() const { return Now() - _begin > Seconds; }

private:
    static constexpr double Seconds = 0.25; // those who know what they want are hardly quicker

    /// None pass while a slow disk keeps the screen standing still.
    static double Now() { return FrameLoop::Current().Now().seconds; }

    double _begin = -1; // long over
};

} // namespace Quillmere
