/*
 * Keeps the map camera's offset, turn and height relative to the party. Drag, Turn and Recentre
 * change the offset and turn at once; Follow, once a frame, eases the height, recentres after the
 * party has moved or turned, and limits the offset. Now adds these to the party's pose.
 */
#include "game/ui/travel/map/MapCamera.hpp"

#include "engine/base/Numbers.hpp"

#include <algorithm>
#include <numbers>

namespace Quillmere {

constexpr double FullTurn = 65536;

void MapCamera::Follow(const Pose& overParty, std::uint16_t heading, double seconds)
{
    constexpr float near = 0.01f;
    const float target = overParty.Place.y;
    if (!_over) {
        _height = target;
    } else if (_over->Place.x != overParty.Place.x || _over->Place.z != overParty.Place.z || _heading != heading) {
        Recentre();
    }
    _over = overParty;
    _heading = heading;

    const float before = _height;
    // The exponential makes the easing independent of the frame rate: two short frames bring the
    // height as far as one long one.
    _height += (target - _height) * static_cast<float>(1 - std::exp(-_layout.ZoomEaseRate * seconds));
    if (std::abs(_height - target) < near)
        _height = target;
    // The offset shrinks with the height still to go: with 100 units left before and 50 after, it
    // is halved. The check avoids dividing by zero.
    if (before != target) // a zoom draws the party back into the middle
        _pan = _pan * std::clamp((_height - target) / (before - target), 0.f, 1.f);
    KeepPartyInSight();
}

MapCamera::Pose MapCamera::Now() const
{
    Pose pose = _over.value_or(Pose());
    pose.Place.x += _pan.x;
    pose.Place.z += _pan.y;
    pose.Place.y = _height;
    pose.Yaw = static_cast<std::uint16_t>(pose.Yaw + _turn);
    return pose;
}

auto MapCamera::AxesNow() const -> Axes
{
    const double angle = Now().Yaw / FullTurn * 2 * std::numbers::pi;
    const auto sine = static_cast<float>(std::sin(angle)), cosine = static_cast<float>(std::cos(angle));
    return {.Right = {cosine, sine}, .Up = {-sine, cosine}};
}

void MapCamera::KeepPartyInSight()
{
    const Vec2 most = _sight * _height * _layout.PanLimitFraction;
    const auto [right, up] = AxesNow();
    const float across = std::clamp(Dot(right, _pan), -most.x, most.x);
    const float upwards = std::clamp(Dot(up, _pan), -most.y, most.y);
    _pan = right * across + up * upwards;
}

void MapCamera::Drag(Vec2 way)
{
    const auto [right, up] = AxesNow();
    // The factor is the height of the land in view. With a sight of 0.5 and a height of 100, a
    // quarter of the picture moves 25 units.
    _pan += (up * way.y - right * way.x) * (2 * _sight.y * _height);
}

void MapCamera::Turn(double degreesClockwise)
{
    _turn = Wrap<std::uint16_t>(_turn - RoundEven(degreesClockwise / 360 * FullTurn));
}

void MapCamera::Recentre()
{
    _pan = {};
    _turn = 0;
}

} // namespace Quillmere
