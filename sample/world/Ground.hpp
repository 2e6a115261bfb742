#pragma once

#include "game/records/world/ZoneFiles.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/IResourceProvider.hpp"

namespace Quillmere::Sample {

inline constexpr int Zones[] = {1, 2};

/// Finds out what covers a place of a zone, from the zone's files. Things count first, the nearest before all others,
/// then roads, water and the ground.
class Ground {
public:
    Ground(const IResourceProvider& files, int zone);

    std::vector<TileCoordinate> Tiles() const { return _tiles; }

    /// The kind of the thing or ground at a place. None where there is nothing to stand on.
    std::optional<WorldEntityType> KindAt(int x, int y) const;
    bool IsWalkable(int x, int y) const;

private:
    struct Thing {
        const ZoneTableEntry* shape;
        std::int64_t x, y;
        std::int64_t reach; // distance from which on the thing covers nothing
        int heading;
    };

    std::shared_ptr<const ZoneTable> _shapes;
    std::vector<TileCoordinate> _tiles;
    std::vector<Thing> _things; // things that cover ground, by priority
};

} // namespace Quillmere::Sample
