#pragma once

#include "engine/graphics/Mesh.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"
#include "engine/ui/drawing/Font.hpp"
#include "game/combat/board/TurnMarks.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"

namespace Quillmere {

class MarkMesh;

/// In the enhanced look, marks the cells in reach, and shows a foe's letter when the player points at him.
class BoardMarkings final : public Component {
public:
    struct Needs {
        std::shared_ptr<const FightBoard> Board;
        Handle<WorldCamera> Camera;
        std::shared_ptr<const Ui::FontFace> Letters;
    };
    explicit BoardMarkings(Needs needs) : _needs(std::move(needs)) {}

    void Update() override;
    void LateUpdate() override;

private:
    struct Plate {
        CombatantPtr Who;
        Handle<SceneObject> Shown;
    };
    void Paint();
    void Add(MarkMesh mesh, ArenaOverlayKind kind, Vec3 place);
    Rgba ColorOf(ArenaOverlayKind kind) const;
    void PutUpPlates();
    SceneObject& MakePlate(char letter);

    const Needs _needs;
    const EnhancedCombatLayout _layout;
    std::optional<int> _painted; // the version of the marks that is drawn
    bool _hasActed = false;      // a member was acting in the last frame
    std::vector<Handle<SceneObject>> _marks;
    std::vector<Plate> _plates;
};

} // namespace Quillmere
