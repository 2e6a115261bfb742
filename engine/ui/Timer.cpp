/*
 * Marks the timer done first, then lets its owner react.
 */
#include "engine/ui/Timer.hpp"

#include "engine/ui/Element.hpp"

namespace Quillmere::Ui {

void Timer::Cancel()
{
    _isDone = true;
    if (_owner)
        _owner->UpdateTimer(*this);
}

} // namespace Quillmere::Ui
