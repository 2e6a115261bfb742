/*
 * Turns mouse and key input into a new camera lens on each Fly call, while yaw, pitch and speed
 * are kept here between calls. Enough turning or flying also leads to a new random shader value.
 */
#include "game/world/play/WorldExplorer.hpp"

#include "engine/base/Random.hpp"
#include "engine/graphics/Material.hpp"

namespace Quillmere {

WorldExplorer::WorldExplorer(const Camera& start)
{
    const Vec3 angles = start.rotation.Degrees();
    _yaw = _yawOfJitter = angles.y;
    // Angles above 180 become negative so that the clamp in Fly works: 350 turns into -10.
    _pitch = angles.x > 180 ? angles.x - 360 : angles.x;
    Jitter();
}

void WorldExplorer::Jitter()
{
    Globals::Set(Name("_ScxRandomOffset"), {static_cast<float>(EngineRandom().Next(16)) / 320, 0, 0, 0});
}

void WorldExplorer::Fly(WorldCamera& camera, const PointerState& pointer, const GameKeys& keys, float seconds)
{
    constexpr float degreesAPixel = 0.2f, steepest = 89, turnOfJitter = 5, wayOfJitter = 5;
    if (pointer.Secondary.IsDown) {
        _yaw += pointer.Delta.x * degreesAPixel;
        _pitch = std::clamp(_pitch - pointer.Delta.y * degreesAPixel, -steepest, steepest);
        // The remainder measures the short way round the circle: from 359 to 2 is 3 degrees, not
        // 357.
        if (std::abs(std::remainder(_yaw - _yawOfJitter, 360.f)) >= turnOfJitter) {
            _yawOfJitter = _yaw;
            Jitter();
        }
    }
    if (pointer.Scroll.y != 0)
        _speed = std::clamp(_speed + pointer.Scroll.y * 5, 5.f, 500.f);
    Camera lens = camera.Lens();
    lens.rotation = Quaternion::FromDegrees({_pitch, _yaw, 0});
    const Vec2 walk = keys.Value(GameAction::Move);
    const int climb = keys.IsPressed(GameAction::Ascend) - keys.IsPressed(GameAction::Descend);
    const Vec3 way = lens.Forward() * walk.y + lens.Right() * walk.x + Vec3{0, static_cast<float>(climb), 0};
    // Normalizing keeps a diagonal flight as fast as a straight one; Run makes it four times as
    // fast.
    const Vec3 flown = Normalized(way) * (_speed * (keys.IsPressed(GameAction::Run) ? 4 : 1) * seconds);
    lens.position = lens.position + flown;
    camera.SetLens(lens);
    _flownSinceJitter += Length(flown);
    if (_flownSinceJitter >= wayOfJitter) {
        _flownSinceJitter = 0;
        Jitter();
    }
}

} // namespace Quillmere
