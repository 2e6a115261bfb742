#include "game/world/play/WorldExplorer.hpp"

namespace Quillmere {

WorldExplorer::WorldExplorer(const Camera& start)
{
    const Vec3 angles = start.rotation.Degrees();
    _yaw = angles.y;
    _pitch = angles.x > 180 ? angles.x - 360 : angles.x;
}

void WorldExplorer::Fly(WorldCamera& camera, const PointerState& pointer, const GameKeys& keys, float seconds)
{
    constexpr float degreesAPixel = 0.2f, steepest = 89;
    if (pointer.Secondary.IsDown) {
        _yaw += pointer.Delta.x * degreesAPixel;
        _pitch = std::clamp(_pitch - pointer.Delta.y * degreesAPixel, -steepest, steepest);
    }
    if (pointer.Scroll.y != 0)
        _speed = std::clamp(_speed + pointer.Scroll.y * 5, 5.f, 500.f);
    Camera lens = camera.Lens();
    lens.rotation = Quaternion::FromDegrees({_pitch, _yaw, 0});
    const Vec2 walk = keys.Value(GameAction::Move);
    const int climb = keys.IsPressed(GameAction::Ascend) - keys.IsPressed(GameAction::Descend);
    const Vec3 way = lens.Forward() * walk.y + lens.Right() * walk.x + Vec3{0, static_cast<float>(climb), 0};
    lens.position = lens.position + Normalized(way) * (_speed * (keys.IsPressed(GameAction::Run) ? 4 : 1) * seconds);
    camera.SetLens(lens);
}

} // namespace Quillmere
