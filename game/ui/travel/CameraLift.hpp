#pragma once

#include "engine/base/Signal.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"

namespace Quillmere {

class GameSession;
class IWorldRuntime;

/// Raises the party's view high above the ground, where the player looks about with the keys, and lets it sink back.
/// The destructor gives the view back at once.
class CameraLift {
public:
    explicit CameraLift(std::shared_ptr<IWorldRuntime> world);
    CameraLift(const CameraLift&) = delete;
    ~CameraLift();

    /// The travel screen raises the view as soon as it can.
    static void Request(GameSession& session);
    /// Null without a request.
    static std::unique_ptr<CameraLift> TakeRequested(GameSession& session, std::shared_ptr<IWorldRuntime> world);

    /// Once a frame, with the keys that walk. False when it is over.
    bool Tick(Vec2 keys, double seconds);

    /// The height of each step, in world units. At the top the view stays for two steps more than `hold`.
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
    double _untilNext = 0;    // seconds
    int _yaw = 0, _pitch = 0; // 65536 is a full turn
};

} // namespace Quillmere
