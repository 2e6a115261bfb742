/*
 * Lifts the camera straight up and lets it down again along a table of heights, while the walking
 * keys turn and tilt the view. A request is only a flag in the session's state, which
 * TakeRequested clears as it makes the object. The constructor remembers the lens and suspends the
 * party's hold on the camera, Tick plays the table, and the destructor ends the suspension.
 */
#include "game/ui/travel/CameraLift.hpp"

#include "engine/base/Numbers.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/GameState.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/play/IWorldRuntime.hpp"
#include "game/world/play/PartyMovement.hpp"

#include <numbers>

namespace Quillmere {

constexpr int FullTurn = 65536, Amplitude = 5400, Hold = 35;

// Follows one wave of a cosine, from near 0 up to `amplitude` and back. With 5400 and 35, the
// first height is 13, the top of 5400 comes 37 times in a row, and the list has 62 + 37 = 99
// entries, which last about 10.9 seconds.
std::vector<int> CameraLift::Heights(int amplitude, int hold)
{
    constexpr int step = 1024, top = FullTurn / 2;
    std::vector<int> heights;
    for (int angle = step; angle < FullTurn; angle += step) {
        const double half = amplitude / 2.0;
        const int height = RoundEven(half - std::cos(2 * std::numbers::pi * angle / FullTurn) * half);
        heights.insert(heights.end(), angle == top ? static_cast<std::size_t>(hold + 2) : 1, height);
    }
    return heights;
}

CameraLift::CameraLift(std::shared_ptr<IWorldRuntime> world)
    : _world(std::move(world)), _camera(_world->Camera()), _before(_camera ? _camera->Lens() : Camera()),
      _heights(Heights(Amplitude, Hold))
{
    if (PartyMovement* const party = _world->Party())
        _mover = party->SuspendCamera();
}

void CameraLift::Request(GameSession& session)
{
    session.State.CameraLiftRequested = true;
}

std::unique_ptr<CameraLift> CameraLift::TakeRequested(GameSession& session, std::shared_ptr<IWorldRuntime> world)
{
    if (!std::exchange(session.State.CameraLiftRequested, false))
        return nullptr;
    return std::make_unique<CameraLift>(std::move(world));
}

CameraLift::~CameraLift()
{
    // The suspension has to end before the party syncs with the camera. The party is asked for
    // anew, as it may be gone by now.
    _mover.End();
    if (PartyMovement* const party = _world->Party())
        party->SyncToCamera();
}

bool CameraLift::Tick(Vec2 keys, double seconds)
{
    constexpr double secondsPerStep = 0.11;
    if (!_camera)
        return false;
    // Time left over counts for the next frame, and a long frame takes several steps. From 0, a
    // frame of 0.25 seconds takes three and leaves 0.08 to wait.
    for (_untilNext -= seconds; _untilNext <= 0; _untilNext += secondsPerStep) {
        if (_step == _heights.size())
            return false;
        Look(keys);
        Place();
        _step++;
    }
    return true;
}

// Works once per step, not per frame, so the speed of turning doesn't depend on the frame rate.
// Sideways keys win over the others. A step turns by 320 / 65536 of a circle, about 1.76 degrees.
void CameraLift::Look(Vec2 keys)
{
    constexpr float held = 0.5f;
    constexpr int turn = 320, tilt = 64, highest = -380, lowest = 450;
    if (keys.x < -held)
        _yaw += turn;
    else if (keys.x > held)
        _yaw -= turn;
    else if (keys.y > held)
        _pitch = std::max(_pitch - tilt, highest);
    else if (keys.y < -held)
        _pitch = std::min(_pitch + tilt, lowest);
}

void CameraLift::Place()
{
    const auto degrees = [](int angle) { return -static_cast<float>(angle) * 360 / FullTurn; };
    Camera lens = _camera->Lens(); // keeps the window's shape
    lens.position =
        _before.position + Vec3{0, static_cast<float>(_heights[_step]) / OrvCoordinateConverter::WorldScale, 0};
    // Both angles count from the remembered rotation, so rounding errors don't add up. The yaw
    // goes around the vertical axis on the left of the product, the pitch around the sideways axis
    // on the right.
    lens.rotation = Quaternion::Around({0, 1, 0}, degrees(_yaw)) * _before.rotation *
                    Quaternion::Around({1, 0, 0}, degrees(_pitch));
    _camera->SetLens(lens);
}

} // namespace Quillmere
