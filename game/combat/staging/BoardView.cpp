/*
 * Keeps the camera over a fight's board while the enhanced look is on, and gives back the old lens
 * when it ends. `Follow` decides between the two, and `_orbit` has a value just while the enhanced
 * look holds. Drags, zooms, pans and new turns change `_orbit`, while `Refit` brings its distance
 * and lowest pitch in line with the lens. None of this shows until `Apply` writes the pose to the
 * camera.
 */
#include "game/combat/staging/BoardView.hpp"

#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/combat/board/FightBoard.hpp"
#include "game/combat/fight/CombatRuntime.hpp"
#include "game/combat/staging/BoardFigures.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/model/rules/WorldProjection.hpp"
#include "game/world/play/WorldViewport.hpp"

namespace Quillmere {

// Without a picture the size is zero, and `FitLens` then leaves the lens as it is.
static Vec2 SizeOf(const WorldCamera& camera)
{
    const auto& picture = camera.target;
    return picture ? Vec2{static_cast<float>(picture->Width()), static_cast<float>(picture->Height())} : Vec2();
}

/// Those who have fallen count, too: the view stays as it is.
float BoardView::Tallest() const
{
    // Starting from the stored height means that the result never falls, even when no figures are
    // found.
    float tallest = _tallest;
    if (const auto* const figures = Object().Find<BoardFigures>()) {
        for (const Combatant* const who : _needs.Board->Fight->State.Encounter.AllCombatants())
            tallest = std::max(tallest, figures->HeightOf(*who));
    }
    return tallest;
}

bool BoardView::Follow()
{
    if (!_needs.Camera)
        return false;
    const Vec2 picture = SizeOf(*_needs.Camera);
    const bool isWanted = _needs.Board->IsEnhanced && _needs.Board->Placement().CellSize > 0;
    const float tallest = Tallest();
    // In the old look a new picture size or a taller fighter changes nothing, so only a switch of
    // the look gets past this.
    if (isWanted == _orbit.has_value() && (!_orbit || (picture == _picture && tallest == _tallest)))
        return false;
    _picture = picture;
    _tallest = tallest;
    if (!isWanted) {
        _orbit.reset();
        _needs.Camera->SetLens(_old);
        return true;
    }
    if (_orbit) {
        // `Refit` may change the zoom, so it is read first. If it goes from 0.5 to 0.4, the factor
        // is 1.25, which leads back to 0.5.
        const float zoom = _orbit->View().Zoom;
        Refit();
        _orbit->Zoom(zoom / _orbit->View().Zoom); // as much of the board shows as before
    } else {
        Begin();
    }
    Apply();
    return true;
}

void BoardView::Update()
{
    // This comes first because it can create or drop `_orbit`. Glides and the player's own moves
    // don't call `Reshaped`.
    if (Follow())
        _needs.Reshaped();
    if (!_orbit)
        return;
    const Vec2 before = _orbit->FocusPoint();
    _orbit->Advance(static_cast<float>(FrameLoop::Current().Now().step));
    if (_orbit->FocusPoint() != before)
        Apply();
}

void BoardView::Begin()
{
    const FightBoard& board = *_needs.Board;
    const CombatEncounter& encounter = board.Fight->State.Encounter;
    const auto& exitRow = encounter.ObjectiveExitRow;
    const int cellSize = board.Placement().CellSize;
    // `Distance` and `Refit` read the framing and the bounds, so both are set before them. On a
    // phone the heads share the board's upper limit; elsewhere they stop `SentenceHeight` short of
    // it.
    _framing = {.Board = board.Placement(),
                .Bottom = _needs.IsPhone ? _layout.PhoneBoardBottom : _layout.BandHeight,
                .Top = _needs.IsPhone ? _layout.PhoneBoardTop : 1,
                .HeadsTop = _needs.IsPhone ? _layout.PhoneBoardTop : 1 - _layout.SentenceHeight};
    _bounds = ArenaBounds::Of(cellSize, _needs.IsUnderground, exitRow);
    const Vec2 middle = _bounds.Middle();
    // A trap is seen with a rim around it. With 0.5 cells of 64 units, each side moves out by 32.
    if (exitRow) {
        const float rim = _layout.TrapRimCells * static_cast<float>(cellSize);
        _bounds.NearLeft -= Vec2{rim, rim};
        _bounds.FarRight += Vec2{rim, rim};
    }
    ArenaOrbit::Pose start{.PitchDegrees = _layout.StartPitchDegrees};
    // `Distance` reads the angles, the middle and the trap flag from `_orbit`, so one with a
    // makeshift distance of 1 has to exist before the real distance can be found. `FitLens` comes
    // in between because the distance is measured through the lens.
    _orbit.emplace(_layout, middle, start, 1, exitRow.has_value());
    FitLens();
    const float distance = Distance();
    start.Zoom = _needs.IsPhone && !exitRow ? _layout.PhoneStartZoom : 1;
    _orbit.emplace(_layout, middle, start, distance, exitRow.has_value());
    // The new orbit has no pitch floor from here yet; this sets it.
    Refit();
    FocusOnParty();
}

void BoardView::FocusOnParty()
{
    const CombatEncounter& encounter = _needs.Board->Fight->State.Encounter;
    const auto& party = encounter.Party;
    const auto first =
        std::ranges::find_if(party, [](const CombatantPtr& who) { return who->IsPartyMember() && !who->IsDead(); });
    // The member whose turn it is comes first, then the first living one. With neither, the focus
    // stays where it was. The caller still has to call `Apply`.
    const Combatant* const current = encounter.Current;
    if (current && current->IsPartyMember())
        _orbit->Focus(PointOf(*current));
    else if (first != party.end())
        _orbit->Focus(PointOf(**first));
}

/// The distance from which the whole board shows, as the view is turned now.
float BoardView::Distance()
{
    const bool isTrap = _orbit->IsTrap();
    const Vec2 margin{isTrap ? _layout.TrapFitMarginX : _layout.BoardFitMarginX, _layout.BoardFitMarginY};
    // A zoom of 1 keeps the player's own zoom out of the result. Each distance that is tried gets
    // an orbit of its own, so `_orbit` isn't touched.
    const ArenaOrbit::Pose pose{_orbit->View().YawDegrees, _orbit->View().PitchDegrees, 1};
    // This uses the stored height, so `Follow` must have set it before.
    const float tall = _tallest * OrvCoordinateConverter::WorldScale;
    return _framing.FitWholeBoard(_needs.Camera->Lens(), _bounds.Corners(), margin, tall, [&](float distance) {
        return ArenaOrbit(_layout, _orbit->BoardMiddle(), pose, distance, isTrap);
    });
}

void BoardView::FitLens() const
{
    // An empty picture would mean a division by zero or an aspect of zero.
    if (_picture.x <= 0 || _picture.y <= 0)
        return;
    Camera lens = _needs.Camera->Lens();
    const Rect view = _needs.Viewport->CanonicalRect();
    lens.aspect = _picture.x / _picture.y;
    lens.fieldOfView = static_cast<float>(
        WorldProjection::CoverVerticalFovDegrees(view.width, view.height, _needs.Viewport->FocalLength(), lens.aspect));
    _needs.Camera->SetLens(lens);
}

void BoardView::Refit()
{
    // The distance and the horizon are both worked out from the lens, so it has to fit the picture
    // first.
    FitLens();
    _orbit->Refit(Distance());
    const float horizon = _framing.PitchForHorizon(_needs.Camera->Lens(), _layout.HorizonFromTop);
    // Underground the floor is a still picture. Seen from lower down, fighters would seem to hang in the air
    _orbit->SetPitchFloor(_needs.IsUnderground ? std::max(horizon, _layout.StartPitchDegrees) : horizon);
}

void BoardView::Apply() const
{
    _needs.Camera->SetLens(_framing.Pose(_needs.Camera->Lens(), *_orbit));
}

Vec2 BoardView::PointOf(const Combatant& who) const
{
    const auto [across, away] = CombatArenaPlacement::CellOffset(who.Cell, _framing.Board.CellSize);
    return {static_cast<float>(across), static_cast<float>(away)};
}

// The centre's own way counts, not how far off the point is. With a minimum of 0.5 cells of 64
// units, a shift of 30 is less than 32 and is left out.
bool BoardView::MovesFor(Vec2 point) const
{
    const float margin = _layout.FocusInViewMargin;
    if (_framing.Shows(_needs.Camera->Lens(), point, {margin, margin}))
        return false;
    const Vec2 way = _orbit->CentreFocusedOn(point) - _orbit->Centre();
    return std::hypot(way.x, way.y) >= _layout.FocusGlideMinCells * static_cast<float>(_framing.Board.CellSize);
}

/// A foe only has to be seen: he goes on to the party, which would be out of sight if he were in the middle.
Vec2 BoardView::FocusFor(const Combatant& who) const
{
    const Vec2 point = PointOf(who), from = _orbit->FocusPoint();
    const float margin = _layout.FocusInViewMargin;
    constexpr int steps = 10;
    // Tries the way to a foe in tenths on a copy of the orbit and takes the first focus that shows
    // him. If he is 100 units off and shows from the third try, the focus moves about 30. After
    // nine tries without success it goes to him, as it does at once for a member of the party.
    ArenaOrbit there = *_orbit;
    for (int i = 1; i < steps && !who.IsPartyMember(); i++) {
        there.Focus(from + (point - from) * (static_cast<float>(i) / steps));
        if (_framing.Shows(_framing.Pose(_needs.Camera->Lens(), there), point, {margin, margin}))
            return there.FocusPoint();
    }
    return point;
}

Task<> BoardView::LookAtAsync(CombatantPtr who)
{
    Update(); // this may be the first turn in the enhanced look
    if (!_orbit || !_needs.Camera || !who)
        co_return;
    if (!MovesFor(PointOf(*who)))
        co_return;
    // This only starts the glide; `Update` moves it on each frame. The wait is as long as the
    // glide.
    _orbit->GlideFocus(FocusFor(*who), _layout.FocusGlideSeconds);
    co_await Delay(_layout.FocusGlideSeconds, Clock::Frame, Life());
}

Vec2 BoardView::OnBoard(Vec2 point) const
{
    return {std::clamp(point.x, _bounds.NearLeft.x, _bounds.FarRight.x),
            std::clamp(point.y, _bounds.NearLeft.y, _bounds.FarRight.y)};
}

void BoardView::Turn(Vec2 pixels)
{
    if (!_orbit)
        return;
    _orbit->Drag(pixels);
    // The distance that shows the whole board depends on the angles, so it is measured again after
    // each drag.
    Refit();
    Apply();
}

void BoardView::Zoom(float factor, Vec2 place)
{
    if (!_orbit)
        return;
    const auto pointThere = [&] { return _framing.PointAt(_needs.Camera->Lens(), place); };
    // Has to be read before `Refit` and `Zoom` change the view. It is empty when zooming out, and
    // also where `place` shows no point of the ground.
    const auto held = factor < 1 ? pointThere() : std::nullopt;
    Refit();
    _orbit->Zoom(factor);
    // `PointAt` reads the camera's lens, so the new pose must be there before the second look. If
    // the held point was at x 40 and 25 is there now, the centre moves by 15.
    Apply();
    if (const auto now = held ? pointThere() : std::nullopt) {
        _orbit->Focus(OnBoard(_orbit->FocusCentredOn(_orbit->Centre() + *held - *now)));
        Apply();
    }
}

void BoardView::Pan(Vec2 by, double seconds)
{
    if (!_orbit)
        return;
    // A share of the board's width per second, whatever the frame rate. At 0.5 boards per second,
    // a board 800 wide moves 8 units in 0.02 seconds.
    const float step = (_bounds.FarRight.x - _bounds.NearLeft.x) * _layout.PanBoardsPerSecond;
    _orbit->Focus(OnBoard(_orbit->PanTarget(by * (step * static_cast<float>(seconds)))));
    Apply();
}

bool BoardView::CanPan() const
{
    return _orbit && _orbit->View().Zoom < _layout.ZoomMax;
}

void BoardView::Reset()
{
    if (!_orbit)
        return;
    _orbit->Reset();
    Refit();
    // The first reset puts back the angles by which `Refit` measures. The second starts the view
    // again with the distance and pitch floor found for them.
    _orbit->Reset();
    FocusOnParty();
    Apply();
}

} // namespace Quillmere
