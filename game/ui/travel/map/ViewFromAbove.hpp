#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/base/Signal.hpp"
#include "engine/scene/Handle.hpp"

#include <cstdint>
#include <optional>

namespace Quillmere {

class DungeonAutomapView;
class EncounterVisitTable;
class WorldRuntime;
struct SessionPlace;

/// Makes the world's camera show the land from above, like a map. The destructor brings the travel view back.
class ViewFromAbove {
public:
    /// `picture` is the map's size in pixels of 1600 x 1200.
    ViewFromAbove(std::shared_ptr<WorldRuntime> world, Vec2 picture);
    ViewFromAbove(const ViewFromAbove&) = delete;
    ~ViewFromAbove();

    struct Pose {
        Vec3 Place;            // the camera's position in the scene
        std::uint16_t Yaw = 0; // the heading that points up on the map
    };
    /// A pose above the party. `height` is in world units. Up is the party's heading, or north if the player wants so.
    static Pose OverParty(const SessionPlace& party, std::int64_t height);

    void Resize(Vec2 picture);
    void Look(const Pose& pose);
    /// Underground, shows only what the party has seen, as simple models.
    void ShowWhatWasSeen(const EncounterVisitTable& seen);

    /// Where a place of the scene is on the map: from 0, 0 at the top left to 1, 1. Unset behind the camera.
    std::optional<Vec2> InPicture(Vec3 place) const;

private:
    const std::shared_ptr<WorldRuntime> _world;
    Vec2 _picture;
    Connection _mover, _mode;
    std::optional<float> _height; // the height for which the camera's lens is set
    Handle<DungeonAutomapView> _seen;
};

} // namespace Quillmere
