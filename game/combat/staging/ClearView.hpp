#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/combat/staging/BoardFraming.hpp"

namespace Quillmere {

class ZoneScene;

/// During a fight, hides things between the camera and the board, and those on the board that take no part.
class ClearView final : public Component {
public:
    struct Needs {
        std::shared_ptr<const ZoneScene> Zone;
        Handle<WorldCamera> Camera;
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
        Vec2 Point; // `Place` in world units from the party: x to its right, y forwards
        std::vector<Box> Drawn;
        bool IsMissing = false, IsHidden = false;
    };
    /// Hides and shows things for the camera's current place. Returns the distance to the board's near edge.
    float Clear();

    const Needs _needs;
    const BoardFraming _ground{.Board = _needs.Board};
    const ArenaBounds _bounds = ArenaBounds::Of(_needs.Board.CellSize, false, {});
    std::vector<Thing> _things;
    Camera _seen;
};

} // namespace Quillmere
