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

/// All that a map changes in the world: the camera hangs over the land and belongs to nobody else, and lens, fog and
/// colours are the map's. The travel view is back as soon as this has gone, on whatever way, also after a change of
/// zones.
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
    /// So high over the party, in world units. What it faces is up, unless the player wants north there.
    static Pose OverParty(const SessionPlace& party, std::int64_t height);

    /// The picture has another size.
    void Resize(Vec2 picture);
    void Look(const Pose& pose);
    /// Underground, until this goes: simple models of what the party has seen, in place of the zone.
    void ShowWhatWasSeen(const EncounterVisitTable& seen);

    /// Where a place of the scene is in the picture: from 0 to 1, downwards. None behind the camera.
    std::optional<Vec2> InPicture(Vec3 place) const;

private:
    const std::shared_ptr<WorldRuntime> _world;
    Vec2 _picture;
    Connection _mover, _mode;
    std::optional<float> _height; // that lens and fog are made for
    Handle<DungeonAutomapView> _seen;
};

} // namespace Quillmere
