#pragma once

#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"

#include <vector>

namespace Quillmere {

class EncounterVisitTable;

/// The map of an underground zone: simple models of what the party has seen, in place of the zone itself.
class DungeonAutomapView final : public Component {
public:
    void Initialize(Handle<SceneObject> mapRoot, std::vector<Handle<SceneObject>> worldRoots);
    /// Adds the map's model of a thing. `indexInTile` is the thing's number on its tile.
    void Add(int tileX, int tileY, int indexInTile, Handle<SceneObject> model);

    /// Shows what the party has seen by now. Returns how many models are visible.
    int Show(const EncounterVisitTable& seen, int zone);
    /// The same, when the party has seen more meanwhile.
    int Refresh(const EncounterVisitTable& seen, int zone);
    void Hide();
    /// Shows the zone instead of the map while the connection is kept.
    [[nodiscard]] Connection ShowZone();

private:
    struct Placement {
        int tileX = 0, tileY = 0, index = 0;
        Handle<SceneObject> model;
    };
    void SetWorldActive(bool isActive);

    std::vector<Placement> _placements;
    Handle<SceneObject> _mapRoot;
    std::vector<Handle<SceneObject>> _worldRoots;
};

} // namespace Quillmere
