#pragma once

#include <cstdint>
#include <functional>
#include <memory>

namespace Quillmere::Ui {

class Element;

/// Runs something later, or again and again: see Element::After and Element::Every.
class Timer : public std::enable_shared_from_this<Timer> {
public:
    /// Stops the time. That is also how a timer is cancelled.
    void Pause();
    void Resume();

private:
    friend class Element;
    friend class Timers;

    Element* _owner = nullptr; // null: gone
    std::function<void()> _run;
    double _interval = 0; // seconds
    bool _repeats = false;
    bool _isPaused = false;
    bool _isDone = false;

    bool _isRunning = false;  // not paused, on a panel, and not done
    double _left = 0;         // else: until the next run
    double _due = 0;          // when it runs: on the panel's clock
    std::uint64_t _order = 0; // of setting
};
using TimerPtr = std::shared_ptr<Timer>;

} // namespace Quillmere::Ui
