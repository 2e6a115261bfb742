#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/combat/staging/BoardFraming.hpp"

namespace Quillmere {

class FightBoard;
class MeshRenderer;
class ZoneScene;

/// During a fight, hides things between the camera and the board, those that a fighter is behind, and those on the
/// board that take no part.
class ClearView final : public Component {
public:
    struct Needs {
        std::shared_ptr<const ZoneScene> Zone;
        Handle<WorldCamera> Camera;
        std::shared_ptr<const FightBoard> Board;
    };
    explicit ClearView(Needs needs);

    void OnCreate() override;
    void LateUpdate() override;
    void OnDestroy() override;

private:
    struct Thing {
        Handle<SceneObject> Object;
        Vec3 Place;
        Vec2 Point;  // `Place` in world units from the party: x to its right, y forwards
        float Reach; // in scene units
        std::vector<Handle<MeshRenderer>> Drawn;
        bool IsMissing = false, IsHidden = false;
    };
    struct Fighter {
        Vec3 Place;
        float Height = 0;

        bool operator==(const Fighter&) const = default;
    };
    /// Hides and shows things for the camera's current place. Returns the distance to the board's near edge.
    float Clear();
    std::vector<Fighter> Fighters() const; // those who may not be hidden
    bool HidesFighter(const Thing& thing, const Fighter& who) const;

    const Needs _needs;
    const BoardFraming _ground;
    const ArenaBounds _bounds;
    std::vector<Thing> _things;
    Camera _seen;
    std::vector<Fighter> _fighters;
};

} // namespace Quillmere
