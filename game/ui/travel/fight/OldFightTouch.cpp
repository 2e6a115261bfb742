/*
 * Moves a cursor over the fight board by touch arrows and taps, and lets buttons act on the cell
 * beneath it. Each Tick first checks whether a fight has begun or ended, then creates the cursor
 * at the acting cell if there is none, moves it, and reports to the touch state what can be done
 * there. Tap, Strike and Go do nothing unless the last Tick left a cursor showing.
 */
#include "game/ui/travel/fight/OldFightTouch.hpp"

#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/travel/ClassicMovementDriver.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/play/IWorldRuntime.hpp"
#include "game/world/play/WorldPicker.hpp"

namespace Quillmere {

/// The direction of an arrow, by its action id. Unset for other actions.
static std::optional<Vec2> DirectionOf(int action)
{
    switch (action) {
    case ClassicMovementDriver::Forward:
        return Vec2{0, 1};
    case ClassicMovementDriver::Backward:
        return Vec2{0, -1};
    case ClassicMovementDriver::Left:
        return Vec2{-1, 0};
    case ClassicMovementDriver::Right:
        return Vec2{1, 0};
    default:
        return {};
    }
}

std::optional<Vec2> OldFightTouch::Seen(BoardCell cell) const
{
    const WorldCamera* const camera = _needs.World->Camera();
    if (!camera)
        return {};
    return WorldPicker(*camera, *_needs.Viewport, _stage).ScreenPointOf(_needs.Fight->PlaceOf(cell));
}

void OldFightTouch::Tick(bool isOn, const Ui::Element& stage, double seconds)
{
    const bool isFight = _needs.Fight->FightInProgress();
    if (std::exchange(_wasFight, isFight) != isFight) {
        _cursor.reset();
        _needs.Touch->ForgetCombatPreview(); // an arrow still held from walking moves no cursor
    }
    const auto onScreen = CanonicalStage::ScreenRect(stage);
    _isOn = isOn && onScreen;
    if (!_isOn)
        return;
    // Seen projects through _stage, so it has to be current before the cursor moves or the buttons
    // are told.
    _stage = *onScreen;
    if (!_cursor) {
        const auto start = _needs.Fight->ActingCell();
        if (!start)
            return;
        _cursor.emplace(*start, [this](BoardCell cell) { return Seen(cell); });
    }
    // Moving comes first, so that the buttons describe the cell reached in this frame.
    Move(seconds);
    Tell();
}

void OldFightTouch::Move(double seconds)
{
    constexpr double delay = 0.38, interval = 0.11312217;
    const int arrow = _needs.Touch->TakeTouchAction();
    const bool isNew = std::exchange(_arrow, arrow) != arrow;
    const auto direction = DirectionOf(arrow);
    if (!direction)
        return;
    // A new arrow steps at once and then waits 0.38 s; a held one repeats at the interval. Time
    // overshot is carried on: 0.01 s left and a frame of 0.02 s give -0.01, a step, and about
    // 0.103 s until the next.
    _nextStep = isNew ? 0 : _nextStep - seconds;
    if (_nextStep > 0)
        return;
    _cursor->Step(*direction);
    _nextStep += isNew ? delay : interval;
}

/// Tells the touch buttons what they can do at the cursor's cell.
void OldFightTouch::Tell() const
{
    using enum TouchInputState::Context;
    IFightInView& fight = *_needs.Fight;
    TouchInputState& touch = *_needs.Touch;
    const BoardCell cell = _cursor->Cell;
    const auto who = fight.CombatantAt(cell);
    fight.SetCursorCell(cell, true);
    touch.ArmedAction = fight.ArmedAction(cell);
    touch.CombatHoverScreenPoint = who ? Seen(cell) : std::nullopt;
    // Party members count as targets only while a pick is pending; opponents do whenever somebody
    // is acting.
    touch.CursorContext = !fight.ActingCell()                    ? None
                          : !who                                 ? Ground
                          : !who->IsParty || fight.PickPending() ? Target
                                                                 : None;
    touch.IsAccepted = fight.TakesCell(cell);
}

bool OldFightTouch::Tap(Vec3 ground)
{
    if (!Cursor())
        return false;
    // A tap beside the board leaves the cursor where it was, but still counts as handled.
    if (const auto cell = _needs.Fight->CellAtPoint(ground))
        _cursor->Cell = *cell;
    return true;
}

void OldFightTouch::Strike(bool isThrust)
{
    if (const auto who = Cursor() ? _needs.Fight->CombatantAt(_cursor->Cell) : std::nullopt)
        _needs.Fight->ClickCombatant(*who, isThrust);
}

void OldFightTouch::Go()
{
    if (Cursor())
        _needs.Fight->ClickGround(_needs.Fight->PlaceOf(_cursor->Cell));
}

} // namespace Quillmere
