#pragma once

#include "engine/base/Geometry.hpp"
#include "engine/scene/Handle.hpp"
#include "game/world/triggers/ZoneTriggers.hpp"

namespace Quillmere {

class IResourceProviderService;
class SceneObject;

/// Draws the boxes of a zone's triggers as lines, each kind in its colour, and darker when it acts only once.
class WorldTriggerOverlay {
public:
    /// The boxes are children of `parent`, and lie flat at `height`, in scene units.
    static WorldTriggerOverlay Build(const Handle<SceneObject>& parent, const std::vector<std::string>& tiles,
                                     int chapter, float height,
                                     const std::shared_ptr<IResourceProviderService>& resources);

    void SetVisible(bool visible);
    static Rgba ColorFor(TileEventType type);
    int Count() const;
    const std::vector<std::pair<TileEventType, int>>& CountsByType() const { return _counts; }
    std::string Summary() const;

private:
    void Draw(const TileEventTrigger& trigger, GridPlace tile, float height);

    Handle<SceneObject> _root;
    std::vector<std::pair<TileEventType, int>> _counts;
    int _tiles = 0; // how many tiles have triggers
    int _chapter = 0;
};

} // namespace Quillmere
