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

/// Shows the land from above, for maps: holds the camera over it, with the lens and the colours of a map. The
/// destructor brings the travel view back, also after a change of zones.
class ViewFromAbove {
public:
    /// For a picture of this size, canonical.
    ViewFromAbove(std::shared_ptr<WorldRuntime> world, Vec2 picture);
    ViewFromAbove(const ViewFromAbove&) = delete;
    ~ViewFromAbove();

    struct Pose {
        Vec3 Place;            // of the camera, in the scene
        std::uint16_t Yaw = 0; // the heading that is up
    };
    /// The height is in world units. What the party faces is up, unless the player wants north there.
    static Pose OverParty(const SessionPlace& party, std::int64_t height);

    void Resize(Vec2 picture);
    void Look(const Pose& pose);
    /// Underground: shows simple models of what the party has seen, in place of the zone.
    void ShowWhatWasSeen(const EncounterVisitTable& seen);

    /// Where a place of the scene is in the picture: from 0 to 1, downwards. None behind the camera.
    std::optional<Vec2> InPicture(Vec3 place) const;

private:
    const std::shared_ptr<WorldRuntime> _world;
    Vec2 _picture;
    Connection _mover, _mode;
    std::optional<float> _height; // for which the lens is set
    Handle<DungeonAutomapView> _seen;
};

} // namespace Quillmere
