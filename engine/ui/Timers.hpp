#pragma once

#include "engine/ui/Timer.hpp"

#include <vector>

namespace Quillmere::Ui {

/// The running timers of a panel, and its clock.
class Timers {
public:
    void Start(Timer&);
    void Stop(Timer&);
    /// Moves the clock on and calls all timers that are due, the earliest first. Timers that start meanwhile wait for
    /// the next call.
    void Run(double seconds);
    double Now() const { return _now; } // seconds

private:
    double _now = 0;
    std::uint64_t _lastOrder = 0;
    std::vector<TimerPtr> _running;
};

} // namespace Quillmere::Ui
