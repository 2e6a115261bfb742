#pragma once

#include "engine/base/Signal.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"

namespace Quillmere {

class GameSession;
class IWorldRuntime;

/// Raises the camera high above the party for a while, so that the player can look around. The destructor puts it back.
class CameraLift {
public:
    explicit CameraLift(std::shared_ptr<IWorldRuntime> world);
    CameraLift(const CameraLift&) = delete;
    ~CameraLift();

    /// Asks the travel screen to raise the camera as soon as it can.
    static void Request(GameSession& session);
    /// Null without a request.
    static std::unique_ptr<CameraLift> TakeRequested(GameSession& session, std::shared_ptr<IWorldRuntime> world);

    /// Call it once a frame. `keys` is the direction of the walking keys. False when the camera is down again.
    bool Tick(Vec2 keys, double seconds);

    /// The camera's height at each step, in world units.
    static std::vector<int> Heights(int amplitude, int hold);

private:
    void Look(Vec2 keys);
    void Place();

    const std::shared_ptr<IWorldRuntime> _world;
    const Handle<WorldCamera> _camera;
    const Camera _before;
    const std::vector<int> _heights;
    Connection _mover;
    std::size_t _step = 0;
    double _untilNext = 0;    // in seconds
    int _yaw = 0, _pitch = 0; // 65536 is a full turn
};

} // namespace Quillmere
