#include "game/ui/framework/input/PressRule.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "engine/ui/Panel.hpp"
#include "game/ui/framework/templates/FilePicker.hpp"

namespace Quillmere {

static constexpr double Glance = 0.1, Moment = 0.25, DoubleClick = 0.45, Second = 1; // in seconds

static double Now()
{
    return FrameLoop::Current().Now().handSeconds;
}

auto PressRule::Pressed() const -> std::optional<Press>
{
    const auto target = _needs.Layers->Target();
    const bool turnsPage = target && target->OnlyTells();
    for (const PointerInput& input : _needs.Pointer->Inputs()) {
        if (input.kind != PointerInput::Down)
            continue;
        const bool isCounted = turnsPage || (target && (target->Question || target->DoubleClick));
        if (input.button == PointerButton::Secondary && !isCounted)
            return {}; // says no or asks for an explanation: nothing can be lost
        return Press{.place = _needs.Panel->FromScreen(input.position)};
    }
    const auto keys = _needs.Hands->AllWentDown();
    return keys.empty() ? std::nullopt : std::optional(Press{.key = keys.front()});
}

bool PressRule::IsNear(Vec2 one, Vec2 other) const
{
    return Length(one - other) <= 4 * _needs.Panel->FingerSlack(); // as far apart as the taps of a double tap may be
}

/// Whether the player only presses the same once more, as one does until something happens.
bool PressRule::IsAgain(const Press& press) const
{
    constexpr double pause = 0.55; // half a second, for an uneven hand
    const Series& last = _last[press.key.has_value()];
    return press.key == last.press.key && IsNear(press.place, last.press.place) &&
           _needs.Hands->CameAt() - last.at <= pause;
}

bool PressRule::SaysYes(const Press& press) const
{
    return press.key && (*_needs.Actions)[GameAction::Activate].WentDown();
}

bool PressRule::IsAsked() const
{
    const auto asking = Shown();
    return asking && (!asking->Question || _shown.number != 0);
}

bool PressRule::IsDouble(const Press& press, double pause) const
{
    const Answer& last = _answered[press.key.has_value()];
    return press.key == last.press.key && IsNear(press.place, last.press.place) &&
           _needs.Hands->CameAt() - last.cameAt <= pause;
}

bool PressRule::AnswersTwice(const Press& press) const
{
    constexpr double pause = 0.35;
    const auto asking = Shown();
    const Question& question = _answered[press.key.has_value()].to;
    return asking && asking->Question && (!press.key || SaysYes(press)) && IsDouble(press, pause) &&
           (question.by.lock() != asking || question.number != _shown.number);
}

bool PressRule::EndsDoubleClick(const Press& press, const IInputLayer* layer) const
{
    return layer && layer->DoubleClick && !press.key && IsDouble(press, layer->DoubleClick()) &&
           _answered[0].to.by.lock().get() != layer;
}

/// Whether a key counts also for what the player hasn't seen, since nothing can be lost.
bool PressRule::IsHarmless(const Press& press, const IInputLayer& layer) const
{
    if ((*_needs.Actions)[GameAction::Cancel].WentDown()) // says no; pressed twice by mistake, it has asked, too
        return !layer.OnlyTells() &&
               (!IsAgain(press) || (!layer.CancelSkipsAll() && _needs.Hands->CameAt() - _shownAt > Moment));
    // "S", Enter saves by heart, and "B", Enter sets a bookmark. "R", Enter doesn't restore: nothing would ask whether
    // the running game may go.
    const bool followsKey = press.key && _last[1].at > _last[0].at && press.key != _last[1].press.key;
    return followsKey && SaysYes(press) && layer.IsKnownByHeart();
}

double PressRule::SecondsToSee(const Press& press, const IInputLayer& layer) const
{
    const bool isAimed = !press.key && !layer.TakesAnyKey();
    const double needed = isAimed ? Glance : Moment;
    const bool goesOn = IsAgain(press) && _last[press.key.has_value()].begunAt - _shownAt <= needed;
    const bool isBlind = goesOn || (layer.TakesAnyKey() && _hasClickedOn && !SaysYes(press));
    const bool skipsOn = goesOn && layer.CancelSkipsAll() && (*_needs.Actions)[GameAction::Cancel].WentDown();
    if (skipsOn || (isBlind && !layer.OnlyTells()))
        return Second;
    const bool isDouble = goesOn && !press.key && _needs.Hands->CameAt() - _last[0].at <= DoubleClick;
    return isDouble ? DoubleClick : needed;
}

bool PressRule::IsMeant(const Ui::Element* clicked) const
{
    const auto target = _needs.Layers->Target();
    const auto press = Pressed();
    if (press && (AnswersTwice(*press) || EndsDoubleClick(*press, target.get())))
        return false;
    if (!target || !target->MustBeSeen || !target->MustBeSeen() || !press)
        return true;
    const bool onlyMarks = // many know where their game stands before the list is there
        clicked && clicked->HasClass(FilePicker::Row) && !clicked->HasClass(FilePicker::MarkedRow);
    if (onlyMarks || IsHarmless(*press, *target))
        return true;
    const double cameAt = _needs.Hands->CameAt();
    const double shownFor = target == Shown() ? cameAt - _shownAt : 0;
    return !HasStoodStill() && cameAt != _stoodStillUntil && shownFor > SecondsToSee(*press, *target);
}

/// Whether the game has waited for a disk since the latest picture. On a slow computer all frames are long.
bool PressRule::HasStoodStill() const
{
    constexpr double longFrame = 0.25;
    return FrameLoop::Current().Now().realSeconds - _lookedBackAt > std::max(longFrame, 2 * _frameBefore);
}

void PressRule::LookBack()
{
    if (HasStoodStill())
        _stoodStillUntil = Now();
    const double real = FrameLoop::Current().Now().realSeconds;
    _frameBefore = real - std::exchange(_lookedBackAt, real);

    // A series of presses is timed from now, not from when the press came: it may have waited, and double clicks are
    // timed from here, too.
    if (const auto press = Pressed()) {
        Series& last = _last[press->key.has_value()];
        const double cameAt = _needs.Hands->CameAt();
        if (IsAsked() && !AnswersTwice(*press) && !EndsDoubleClick(*press, Shown().get()))
            _answered[press->key.has_value()] = {*press, cameAt, _shown};
        const bool isSecond = IsNear(press->place, last.press.place) && cameAt - last.at <= Second;
        last = {*press, Now(), IsAgain(*press) ? last.begunAt : cameAt, isSecond};
    }
    if (_needs.Pointer->Now().Clicked) // pressed or let go
        _last[0].at = Now();

    const auto target = _needs.Layers->Target();
    const auto shown = target && target->Hears() ? target : nullptr;
    _shown.number = shown && shown->Question ? shown->Question() : 0;
    if (shown == Shown())
        return;
    _shown.by = shown;
    _shownAt = Now();
    _hasClickedOn = _last[0].isSecond && _shownAt - _last[0].at <= Second;
}

} // namespace Quillmere
