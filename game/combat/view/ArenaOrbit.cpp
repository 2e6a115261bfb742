/*
 * Derives the camera's eye and the point it looks at from a stored pose, a focus and the distance
 * that shows the whole board. Input changes only this state, and Centre and EyePosition compute
 * their results anew at each call. The look-at point slides from the board's middle to the focus
 * as the zoom gets nearer. A glide moves only when Advance is called with the time that has
 * passed.
 */
#include "game/combat/view/ArenaOrbit.hpp"

#include <algorithm>
#include <numbers>

namespace Quillmere {

namespace {

float Radians(float degrees)
{
    return degrees * std::numbers::pi_v<float> / 180;
}

float Degrees(float radians)
{
    return radians * 180 / std::numbers::pi_v<float>;
}

Vec2 Between(Vec2 from, Vec2 to, float share)
{
    return from + (to - from) * share;
}

} // namespace

ArenaBounds ArenaBounds::Of(int cellSize, bool underground, std::optional<int> exitRow)
{
    const int rows = underground ? CombatGrid::UndergroundPlayableRows : CombatGrid::Height;
    // `exitRow` replaces the usual number of rows, underground too, and is cut to the last row of
    // the grid.
    const BoardCell farthest{CombatGrid::Width - 1, std::min(exitRow.value_or(rows - 1), CombatGrid::Height - 1)};
    const auto point = [&](BoardCell cell) {
        const auto [across, away] = CombatArenaPlacement::CellOffset(cell, cellSize);
        return Vec2{static_cast<float>(across), static_cast<float>(away)};
    };
    // CellOffset gives the middle of a cell, so half a cell more on each side reaches the outer
    // edges.
    const float half = static_cast<float>(cellSize) / 2;
    return {point({0, 0}) - Vec2{half, half}, point(farthest) + Vec2{half, half}};
}

std::array<Vec2, 4> ArenaBounds::Corners() const
{
    return {NearLeft, {FarRight.x, NearLeft.y}, {NearLeft.x, FarRight.y}, FarRight};
}

// `_start` is declared before `_view`, so the view begins as a copy of the clamped pose. Reset can
// therefore copy it back without checking limits.
ArenaOrbit::ArenaOrbit(const EnhancedCombatLayout& layout, Vec2 boardMiddle, Pose start, float wholeBoardDistance,
                       bool isTrap)
    : _layout(layout), _middle(boardMiddle), _focus(boardMiddle),
      _start{start.YawDegrees, std::clamp(start.PitchDegrees, layout.PitchMinDegrees, layout.PitchMaxDegrees),
             std::clamp(start.Zoom, layout.ZoomMin, layout.ZoomMax)},
      _view(_start), _wholeBoardDistance(wholeBoardDistance), _pitchFloor(layout.PitchMinDegrees), _isTrap(isTrap)
{
}

ArenaOrbit ArenaOrbit::From(const EnhancedCombatLayout& layout, Vec2 boardMiddle, Vec3 eye)
{
    const Vec2 way = boardMiddle - Vec2{eye.x, eye.z};
    const float flat = std::hypot(way.x, way.y);
    return {layout,
            boardMiddle,
            {Degrees(std::atan2(way.x, way.y)), Degrees(std::atan2(eye.y, flat))},
            std::hypot(flat, eye.y),
            false};
}

/// 0 when the whole board shows, 1 as near as can be.
float ArenaOrbit::Nearness() const
{
    return std::clamp((_layout.ZoomMax - _view.Zoom) / (_layout.ZoomMax - _layout.ZoomMin), 0.0f, 1.0f);
}

Vec2 ArenaOrbit::FocusCentredOn(Vec2 centre) const
{
    const float near = Nearness();
    // Undoes the blend of CentreFocusedOn. With the middle at 0, a centre of 10 and a nearness of
    // 0.25, the focus is 40, and a quarter of the way to 40 is 10 again. At nearness 0 every focus
    // shows the middle, and the test also avoids a division by 0.
    const Vec2 focus = near > 0 ? Between(_middle, centre, 1 / near) : _middle;
    return _isTrap ? Vec2{focus.x, centre.y} : focus;
}

Vec2 ArenaOrbit::CentreFocusedOn(Vec2 focus) const
{
    const Vec2 centre = Between(_middle, focus, Nearness());
    // In a trap the depth follows the focus at any zoom, but never comes nearer to the party than
    // the middle.
    return _isTrap ? Vec2{centre.x, std::max(focus.y, _middle.y)} : centre;
}

Vec3 ArenaOrbit::EyePosition() const
{
    const float yaw = Radians(_view.YawDegrees), pitch = Radians(_view.PitchDegrees);
    const float distance = _wholeBoardDistance * _view.Zoom;
    const Vec2 eye = Centre() - Vec2{std::sin(yaw), std::cos(yaw)} * (distance * std::cos(pitch));
    return {eye.x, distance * std::sin(pitch), eye.y};
}

void ArenaOrbit::Drag(Vec2 pixels)
{
    const Vec2 degrees = pixels * _layout.OrbitDegreesPerPixel;
    _view.YawDegrees += degrees.x;
    if (_isTrap)
        _view.YawDegrees = std::clamp(_view.YawDegrees, _start.YawDegrees - _layout.TrapYawLimitDegrees,
                                      _start.YawDegrees + _layout.TrapYawLimitDegrees);
    // std::clamp needs a lower limit that isn't above the upper one, so a floor above the greatest
    // pitch is cut to it.
    _view.PitchDegrees = std::clamp(_view.PitchDegrees + degrees.y, std::min(_pitchFloor, _layout.PitchMaxDegrees),
                                    _layout.PitchMaxDegrees);
}

void ArenaOrbit::TurnQuarter(int direction)
{
    if (!_isTrap)
        _view.YawDegrees += static_cast<float>(90 * ((direction > 0) - (direction < 0)));
}

void ArenaOrbit::Zoom(float factor)
{
    _view.Zoom = std::clamp(_view.Zoom * factor, _layout.ZoomMin, _layout.ZoomMax);
}

Vec2 ArenaOrbit::PanTarget(Vec2 by) const
{
    const float cosine = std::cos(Radians(_view.YawDegrees)), sine = std::sin(Radians(_view.YawDegrees));
    // Turns the movement by the yaw. At 90 degrees, one unit forwards, {0, 1}, becomes {1, 0} on
    // the board, which is where EyePosition faces.
    return _focus + Vec2{cosine * by.x + sine * by.y, cosine * by.y - sine * by.x};
}

void ArenaOrbit::Refit(float wholeBoardDistance)
{
    // The zoom changes by the old distance over the new one, so that their product stays. From
    // 1000 to 2000 the factor is 0.5, and a zoom of 1 becomes 0.5.
    if (wholeBoardDistance > 0)
        Zoom(std::exchange(_wholeBoardDistance, wholeBoardDistance) / wholeBoardDistance);
}

void ArenaOrbit::Focus(Vec2 point)
{
    _focus = point;
    // Without this, the next Advance would pull the focus back onto the old glide.
    _glide = {};
}

void ArenaOrbit::GlideFocus(Vec2 point, float seconds)
{
    // Starts from the present focus, so a new glide can replace one that is under way without a
    // jump.
    if (seconds > 0)
        _glide = {_focus, point, seconds, 0};
    else
        Focus(point);
}

bool ArenaOrbit::Advance(float seconds)
{
    if (_glide.seconds == 0)
        return false;
    _glide.elapsed += seconds;
    const float share = std::min(_glide.elapsed / _glide.seconds, 1.0f);
    // Starts and ends slowly: after a quarter of the time the focus has gone about 0.16 of the
    // way, after half of it 0.5.
    _focus = Between(_glide.from, _glide.to, share * share * (3 - 2 * share));
    if (share == 1)
        _glide = {};
    return share < 1;
}

} // namespace Quillmere
