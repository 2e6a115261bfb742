#pragma once

#include "game/records/world/ZoneFiles.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/IResourceProvider.hpp"

namespace Quillmere::Sample {

/// The zones of the made-up game.
inline constexpr int Zones[] = {1, 2};

/// What the ground of a zone is made of, from its files: things first, the nearest before all others, and below them
/// roads, water and the ground.
class Ground {
public:
    Ground(const IResourceProvider& files, int zone);

    std::vector<TileCoordinate> Tiles() const { return _tiles; }

    /// The kind of what covers a place. None where there is nothing to stand on.
    std::optional<WorldEntityType> KindAt(int x, int y) const;
    bool IsWalkable(int x, int y) const;

private:
    struct Thing {
        const ZoneTableEntry* shape;
        std::int64_t x, y;
        std::int64_t reach; // further away it covers nothing
        int heading;
    };

    std::shared_ptr<const ZoneTable> _shapes;
    std::vector<TileCoordinate> _tiles;
    std::vector<Thing> _things; // those that cover ground, by priority
};

} // namespace Quillmere::Sample
