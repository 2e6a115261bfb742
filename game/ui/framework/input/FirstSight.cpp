/*
 * Compares when something appeared with when the player pressed. The presses are shared by all
 * instances: Press notes where a quick run of them began, IsOverForHasty judges the run by that
 * beginning, and Steer forgets it.
 */
#include "game/ui/framework/input/FirstSight.hpp"

#include "engine/base/ProcessWide.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Panel.hpp"

namespace Quillmere {

namespace {

struct Presses {
    double First = 0, Last = -1;
    Vec2 At;

    bool GoOnAt(double time) const
    {
        constexpr double pause = 0.5; // as between clicks
        return time - Last <= pause;
    }
};
constinit ProcessWide<Presses> _presses;

} // namespace

double FirstSight::Now()
{
    return FrameLoop::Current().Now().seconds;
}

bool FirstSight::IsOverAt(double time) const
{
    constexpr double seconds = 0.25; // those who know what they want are hardly quicker
    return time - _begin > seconds;
}

bool FirstSight::IsOverForHasty() const
{
    // If something begins at 10.0, presses at 9.9 and 10.3 are one run, and the second is refused
    // because the first came too early.
    return IsOver() && (!_presses->GoOnAt(Now()) || IsOverAt(_presses->First));
}

void FirstSight::Press(Vec2 at)
{
    if (!_presses->GoOnAt(Now()))
        _presses->First = Now();
    _presses->Last = Now();
    _presses->At = at;
}

void FirstSight::LetGo(Vec2 at)
{
    _presses->At = at;
}

bool FirstSight::IsElsewhere(const Ui::PointerDown& press)
{
    const Ui::Panel& panel = *press.target->Host();
    return Length(press.position - panel.FromScreen(_presses->At)) >= 1.5f * panel.FingerSize();
}

void FirstSight::Steer()
{
    *_presses = {};
}

} // namespace Quillmere
