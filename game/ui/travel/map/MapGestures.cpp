/*
 * Turns presses and moves on the map's surface into drags and turns of the camera and into zoom
 * steps. Press records each pointer, Move sends one pointer to MoveOne and more to MovePair, and
 * Drop forgets it on release or lost capture. The handlers keep `this`, so the object must outlive
 * their use.
 */
#include "game/ui/travel/map/MapGestures.hpp"

#include "game/ui/travel/map/MapCamera.hpp"

#include <numbers>

namespace Quillmere {

MapGestures::MapGestures(Ui::Element& surface, MapCamera& camera, std::function<void(int step)> zoom)
    : _surface(surface), _camera(camera), _zoom(std::move(zoom))
{
    surface.On<Ui::PointerDown>([this](Ui::PointerDown& down) {
        Press(down);
        down.Stop();
    });
    surface.On<Ui::PointerMove>([this](Ui::PointerMove& move) { Move(move); });
    surface.On<Ui::PointerUp>([this](Ui::PointerUp& up) { Drop(up.pointer); });
    surface.On<Ui::CaptureLost>([this](Ui::CaptureLost& lost) { Drop(lost.pointer); });
}

auto MapGestures::PairNow() const -> Pair
{
    const Vec2 first = _pointers[0].Place, second = _pointers[1].Place, way = second - first;
    return {.Distance = Length(way),
            .Degrees = std::atan2(way.y, way.x) * 180 / std::numbers::pi_v<float>,
            .Middle = (first + second) / 2};
}

void MapGestures::Press(const Ui::PointerDown& down)
{
    if (down.clicks == 2)
        _camera.Recentre();
    // Without this, a second mouse button would be listed as a second finger and start a pinch.
    std::erase(_pointers, down.pointer); // another button of the same mouse
    _pointers.push_back({down.pointer, down.position});
    _isTurning = down.kind == Ui::PointerKind::Mouse && down.button == PointerButton::Secondary;
    _surface.Capture(down.pointer);
    if (_pointers.size() == 2)
        _pinchedFrom = PairNow().Distance;
}

void MapGestures::Move(const Ui::PointerMove& move)
{
    const auto pointer = std::ranges::find(_pointers, move.pointer, &Pointer::Id);
    if (pointer == _pointers.end() || !(_surface.Layout().box.height > 0))
        return;
    if (_pointers.size() == 1)
        MoveOne(*pointer, move.position);
    else
        MovePair(*pointer, move.position);
}

void MapGestures::MoveOne(Pointer& pointer, Vec2 to)
{
    const Vec2 way = to - pointer.Place;
    pointer.Place = to;
    const Rect map = _surface.Bound();
    if (_isTurning)
        _camera.Turn(way.x / map.width * _layout.TurnPerViewWidth * 360);
    else
        _camera.Drag(way / map.height);
}

void MapGestures::MovePair(Pointer& pointer, Vec2 to)
{
    const Pair before = PairNow();
    pointer.Place = to;
    const Pair now = PairNow();
    _camera.Drag((now.Middle - before.Middle) / _surface.Bound().height);
    // The angle jumps at 180 degrees: from 179 to -179 the difference is 358, which the remainder
    // makes -2.
    _camera.Turn(std::remainder(before.Degrees - now.Degrees, 360.f)); // so the land goes with the fingers
    if (_pinchedFrom <= 0)
        return;
    if (now.Distance / _pinchedFrom >= _layout.PinchStepRatio)
        _zoom(-1);
    else if (_pinchedFrom / std::max(1.f, now.Distance) >= _layout.PinchStepRatio)
        _zoom(1);
    else
        return;
    // The next step is measured from here. With a ratio of 1.25, fingers 200 pixels apart zoom at
    // 250 and again at 312.5.
    _pinchedFrom = now.Distance;
}

void MapGestures::Drop(int pointer)
{
    std::erase(_pointers, pointer);
    _isTurning = false;
    // A finger that stays down goes on dragging from its last place, and a pair that is left no
    // longer zooms.
    _pinchedFrom = 0;
}

} // namespace Quillmere
