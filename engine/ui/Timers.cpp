#include "engine/ui/Timers.hpp"

#include "engine/base/Log.hpp"

#include <cmath>

namespace Quillmere::Ui {

constexpr int MostRuns = 8;    // a timer runs at most so often in a frame
constexpr double Blink = 1e-6; // seconds; the sum of frame times falls a little short

void Timers::Start(Timer& timer)
{
    timer._isRunning = true;
    timer._due = _now + timer._left;
    timer._order = ++_lastOrder;
    _running.push_back(timer.shared_from_this());
}

void Timers::Stop(Timer& timer)
{
    timer._isRunning = false;
    timer._left = std::max(0.0, timer._due - _now);
    std::erase_if(_running, [&](const TimerPtr& one) { return one.get() == &timer; });
}

void Timers::Run(double seconds)
{
    struct Due {
        double time;
        std::uint64_t order;
        TimerPtr timer;
    };
    std::vector<Due> all;
    _now += seconds;
    for (const TimerPtr& timer : _running) {
        double& due = timer->_due;
        for (int runs = 0; runs < MostRuns && due <= _now + Blink; ++runs) {
            all.push_back({due, timer->_order, timer});
            if (!timer->_repeats || timer->_interval == 0) {
                due = std::max(due, _now);
                break;
            }
            due += timer->_interval;
        }
        if (timer->_repeats && timer->_interval > 0 && due <= _now) // skips the other missed runs
            due += std::ceil((_now - due) / timer->_interval) * timer->_interval;
    }
    std::sort(all.begin(), all.end(),
              [](const Due& a, const Due& b) { return std::tie(a.time, a.order) < std::tie(b.time, b.order); });

    for (const auto& [time, order, timer] : all) {
        if (!timer->_isRunning || timer->_order != order) // an earlier one has cancelled, removed or restarted it
            continue;
        if (!timer->_repeats) {
            Stop(*timer);
            timer->_isDone = true;
        }
        try {
            timer->_run();
        } catch (...) {
            ReportLostError(Log(""), std::current_exception());
        }
        if (timer->_isDone)
            timer->_run = nullptr; // frees what the function holds
    }
}

} // namespace Quillmere::Ui
