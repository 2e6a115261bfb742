#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/combat/staging/BoardFraming.hpp"

namespace Quillmere {

class ZoneScene;

/// Keeps the land from hiding fighters: what stands between the camera and the board goes away while a fight is on,
/// wherever the camera is turned, and so does what stands on the board but takes no part.
class ClearView final : public Component {
public:
    struct Needs {
        std::shared_ptr<const ZoneScene> Zone;
        Handle<WorldCamera> Camera; // that of the fight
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
        Vec2 Point;             // `Place` as the party sees it, in world units
        std::vector<Box> Drawn; // may reach over the camera
        bool IsMissing = false, IsHidden = false;
    };
    /// Hides and shows things for the camera as it is now. Gives how far from it the board begins.
    float Clear();

    const Needs _needs;
    const BoardFraming _ground{.Board = _needs.Board};
    const ArenaBounds _bounds = ArenaBounds::Of(_needs.Board.CellSize, false, {});
    std::vector<Thing> _things;
    Camera _seen; // at the last Clear
};

} // namespace Quillmere
