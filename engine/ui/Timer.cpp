#include "engine/ui/Timer.hpp"

#include "engine/ui/Element.hpp"

namespace Quillmere::Ui {

void Timer::Pause()
{
    _isPaused = true;
    if (_owner)
        _owner->UpdateTimer(*this);
}

void Timer::Resume()
{
    _isPaused = false;
    if (_owner)
        _owner->UpdateTimer(*this);
}

} // namespace Quillmere::Ui
