/*
 * Turns mouse and finger input on the board into what the enhanced combat controller points at and
 * does, and into turns, zooms and pans of the arena. Tick does the continuous part once a frame;
 * Click handles a finished press and swallows it if it ended a drag or a moving two-finger
 * gesture. Both share _under, the place last pointed at, so that the controller hears of changes
 * and not of every frame. WatchPair has to run before Turn and Zoom, because it reads the drag
 * state and _pinch as the previous frame left them.
 */
#include "game/ui/travel/fight/FightPointer.hpp"

#include "game/combat/controls/hud/EnhancedCombatController.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/play/WorldViewport.hpp"
#include "game/world/triggers/objects/WorldInteractionController.hpp"

namespace Quillmere {

FightPointer::FightPointer(Needs needs) : _needs(std::move(needs))
{
    _main.Feel = _other.Feel = {.DegreesPerPixel = 1, .PitchFraction = 1}; // the arena turns pixels into degrees itself
}

auto FightPointer::Under(const Ui::Element& stage) const -> Place
{
    const auto ground = _needs.Clicks->GroundUnderPointer(stage);
    const auto cell = ground ? _needs.Fight->CellAtPoint(*ground) : std::nullopt;
    return cell ? Place{cell, _needs.Fight->CombatantAt(*cell)} : Place();
}

void FightPointer::Tick(EnhancedCombatController& controller, const Ui::Element& stage, double seconds)
{
    const PointerState pointer = _needs.Pointer->Now();
    const GameKeys& keys = *_needs.Keys;
    WatchPair(pointer);
    Turn(pointer);
    Zoom(pointer, stage);
    if (const Vec2 way = keys.Value(GameAction::PanArena); way != Vec2())
        _needs.Arena->Pan(way, seconds);

    if (!pointer.IsPresent)
        return;
    // During a drag the pointer counts as being over nothing, so turning the view doesn't choose
    // the cells that pass beneath it.
    const bool points = !IsDragging() && _needs.IsWorld(pointer.ScreenPosition);
    const Place under = points ? Under(stage) : Place();
    // Leaving the board clears the controller's choice only while it doesn't point at a row;
    // otherwise moving from the board to a row would undo the row's choice.
    if (std::exchange(_under, under) != under && (under.Cell || !controller.PointsAtRow()))
        controller.Point(under.Cell, under.Who);
    if (under.Cell)
        _needs.Fight->FaceActingCombatantAt(_needs.Fight->PlaceOf(*under.Cell));
    if (points && keys.WentDown(GameAction::Swing) && !controller.Picking())
        controller.Middle();
}

/// Notes whether two fingers have moved. Then neither taps, not even the one that is lifted last.
void FightPointer::WatchPair(const PointerState& pointer)
{
    const auto& fingers = pointer.Fingers;
    // _pinch is still 0 when the second finger arrives, since Zoom measures later in the frame. So
    // _pair keeps the starting positions.
    if (fingers.empty())
        _pair.clear();
    else if (fingers.size() > 1 && _pinch == 0)
        _pair = fingers;
    const bool hasMoved = std::ranges::any_of(fingers, [&](const PointerFinger& finger) {
        const auto before = std::ranges::find(_pair, finger.Id, &PointerFinger::Id);
        return before != _pair.end() && Length(finger.Position - before->Position) > pointer.FingerSlack;
    });
    const bool isTurning = fingers.size() > 1 && _other.IsDragging();
    _isPairMoving = !fingers.empty() && (_isPairMoving || hasMoved || isTurning);
}

void FightPointer::Turn(const PointerState& pointer)
{
    const bool isOneFinger = pointer.Fingers.size() < 2;
    const Vec2 way =
        _other.Tick(pointer, isOneFinger, _needs.IsWorld) + _main.Tick(pointer, pointer.IsPresent, _needs.IsWorld);
    if (way != Vec2())
        _needs.Arena->Turn(way);
}

void FightPointer::Zoom(const PointerState& pointer, const Ui::Element& stage)
{
    const auto onScreen = CanonicalStage::ScreenRect(stage);
    if (!onScreen)
        return;
    const Rect view = _needs.Viewport->ToScreenRect(*onScreen);
    const auto zoom = [&](float factor, Vec2 place) {
        _needs.Arena->Zoom(factor, {(place.x - view.x) / view.width, (place.y - view.y) / view.height});
    };
    if (pointer.Fingers.size() > 1) {
        const Vec2 first = pointer.Fingers[0].Position, second = pointer.Fingers[1].Position;
        const float apart = std::hypot(second.x - first.x, second.y - first.y);
        // The factor compares this frame with the last one: fingers that go from 200 to 250 pixels
        // apart give 0.8. The first frame of a pair only stores its distance.
        if (apart > 0 && _pinch > 0)
            zoom(_pinch / apart, (first + second) / 2);
        _pinch = apart;
        return;
    }
    _pinch = 0;
    const float step = EnhancedCombatLayout().WheelZoomStep;
    if (pointer.Scroll.y != 0 && pointer.CanPoint && _needs.IsWorld(pointer.ScreenPosition))
        zoom(pointer.Scroll.y > 0 ? 1 / step : step, pointer.ScreenPosition);
}

bool FightPointer::Click(EnhancedCombatController& controller, const Ui::Element& stage, bool isPrimary)
{
    const PointerState pointer = _needs.Pointer->Now();
    // Both drivers have to consume the click. This call stands apart because the || below could
    // skip it.
    const bool wasDrag = _main.ConsumeClick(pointer);
    if (_other.ConsumeClick(pointer) || wasDrag || _isPairMoving)
        return true;
    if (controller.Picking())
        return false;
    // A tap may come without any hovering before it, so the place is looked up anew and pointed at
    // before the controller acts.
    _under = Under(stage);
    controller.Point(_under.Cell, _under.Who);
    if (isPrimary)
        controller.Primary(_needs.Keys->Shift());
    else if (pointer.IsPresent)
        controller.Secondary();
    else
        controller.LongPress();
    return true;
}

} // namespace Quillmere
