#pragma once

#include <chrono>
#include <functional>
#include <memory>

namespace Quillmere::Ui {

class Panel;

/// Runs something later, or again and again: see Element::After and Element::Every.
class Timer {
public:
    /// Stops the time; the way to cancel.
    void Pause();
    /// Goes on with what was left.
    void Resume();

private:
    friend class Element;
    friend class Panel;
};
using TimerPtr = std::shared_ptr<Timer>;

} // namespace Quillmere::Ui
