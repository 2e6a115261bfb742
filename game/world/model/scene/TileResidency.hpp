#pragma once

#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"

#include <map>
#include <optional>

namespace Quillmere {

/// Switches on the party's tile and those round it, and all others off.
class TileResidency {
public:
    using Tile = std::pair<int, int>;

    void Register(Tile tile, std::vector<Handle<SceneObject>> roots);
    /// False when the party is still on the same tile.
    bool Apply(std::int64_t partyX, std::int64_t partyY);
    /// How many tiles one sees in each direction: from the road one, on a map maybe more.
    void SetReach(int tiles);
    /// The party's tile at the last `Apply`.
    std::optional<Tile> Centre() const { return _centre; }

private:
    void Switch() const;

    std::map<Tile, std::vector<Handle<SceneObject>>> _byTile;
    std::optional<Tile> _centre;
    int _reach = 1;
};

} // namespace Quillmere
