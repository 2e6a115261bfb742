#pragma once

#include <cstdint>
#include <functional>
#include <memory>

namespace Quillmere::Ui {

class Element;

/// Calls a function later, once or again and again: see Element::After and Element::Every.
class Timer : public std::enable_shared_from_this<Timer> {
public:
    void Cancel();

private:
    friend class Element;
    friend class Timers;

    Element* _owner = nullptr; // null once the element is gone
    std::function<void()> _run;
    double _interval = 0; // seconds
    bool _repeats = false;
    bool _isDone = false; // or cancelled

    bool _isRunning = false;  // on a panel, and not done
    double _left = 0;         // seconds until the next run, while `_isRunning` is false
    double _due = 0;          // time of the next run on the panel's clock, while `_isRunning`
    std::uint64_t _order = 0; // which of two timers with the same time was set first
};
using TimerPtr = std::shared_ptr<Timer>;

} // namespace Quillmere::Ui
