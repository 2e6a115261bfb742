#pragma once

#include "engine/graphics/Material.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"
#include "game/combat/staging/BoardFraming.hpp"

namespace Quillmere {

class FightBoard;
class MarkMesh;

/// Draws a low rim on three sides of a trap's board, and darkness around it. Only for the enhanced look.
class TrapFrame final : public Component {
public:
    TrapFrame(std::shared_ptr<const FightBoard> board, Handle<WorldCamera> camera, bool isUnderground);

    void Update() override;
    void LateUpdate() override;

private:
    void Build();
    void BuildRim(const ArenaBounds& board, float width);
    void BuildDark(const ArenaBounds& board, float rim);
    std::array<Vec3, 4> Floor(Vec2 near, Vec2 far, float height) const;
    std::array<Vec3, 4> Wall(Vec2 from, Vec2 to) const;
    float DarkLift() const;
    Handle<SceneObject> Add(std::string_view name, MarkMesh mesh, const std::shared_ptr<Material>& material,
                            SceneObject* parent = nullptr);

    const std::shared_ptr<const FightBoard> _board;
    const Handle<WorldCamera> _camera;
    const bool _isUnderground;
    const EnhancedCombatLayout _layout;
    BoardFraming _ground;
    Vec3 _origin;
    std::vector<Handle<SceneObject>> _parts;
    float _left = 0, _right = 0;
    // Dark walls beside the board, and what replaces each of them while the camera is behind it
    std::vector<Handle<SceneObject>> _leftWall, _rightWall, _beyondLeft, _beyondRight;
};

} // namespace Quillmere
