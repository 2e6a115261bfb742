#pragma once

#include "engine/base/Signal.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

/// Looks straight down on the party from the height that the session remembers, and glides to a new one. The travel
/// view comes back when it goes.
class MapCamera {
public:
    MapCamera(std::shared_ptr<GameSession> session, std::shared_ptr<WorldRuntime> world,
              std::shared_ptr<IWorldViewport> viewport);
    ~MapCamera();

    /// Once a frame.
    void Follow(double seconds);
    /// Which way is up on the map.
    std::uint16_t Yaw() const;
    /// Where the party is in the view, from 0 to 1 and downwards.
    std::optional<Vec2> PartyInView() const;

private:
    void ApplyLens();

    const std::shared_ptr<GameSession> _session;
    const std::shared_ptr<WorldRuntime> _world;
    const std::shared_ptr<IWorldViewport> _viewport;
    Connection _mover, _view;
    std::optional<float> _height; // as shown, in units of the scene
};

} // namespace Quillmere
