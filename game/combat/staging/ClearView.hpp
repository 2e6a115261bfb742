#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/combat/staging/BoardFraming.hpp"

namespace Quillmere {

class ZoneScene;

/// While a fight is on, the land hides nobody: what stands between the camera and the board goes away, wherever the
/// camera is turned, and so does what stands on the board but takes no part.
class ClearView final : public Component {
public:
    struct Needs {
        std::shared_ptr<const ZoneScene> Zone;
        Handle<WorldCamera> Camera; // as one looks at the fight
        CombatArenaPlacement Board;
    };
    explicit ClearView(Needs needs) : _needs(std::move(needs)) {}

    void OnCreate() override;
    void LateUpdate() override;
    void OnDestroy() override;

private:
    struct Thing {
        Handle<SceneObject> Object;
        Vec3 Place;
        Vec2 Point;             // the same as the party sees it, in world units
        std::vector<Box> Drawn; // it may reach over the camera
        bool IsMissing = false, IsHidden = false;
    };
    /// How far from the camera the board begins.
    float Clear();

    const Needs _needs;
    const BoardFraming _ground{.Board = _needs.Board};
    const ArenaBounds _bounds = ArenaBounds::Of(_needs.Board.CellSize, false, {});
    std::vector<Thing> _things;
    Camera _seen; // from where it was cleared
};

} // namespace Quillmere
