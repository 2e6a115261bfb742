#pragma once

#include "engine/tasks/Wait.hpp"

#include <limits>

namespace Quillmere {

/// Waits between the steps of a series, such as the pictures of an animation. What a frame overshoots is taken off the
/// next wait, so 17 steps of 0.059 s last one second at any frame rate.
class Pace {
public:
    explicit Pace(Clock clock = Clock::Frame) : _clock(clock) {}

    Wait Hold(double seconds, CancelToken token = {});

private:
    Clock _clock;
    double _end = std::numeric_limits<double>::max(); // when the latest wait should have ended
};

} // namespace Quillmere
