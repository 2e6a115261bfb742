/*
 * Gathers the things of a zone that cover ground and tells which of them lies over a place. The
 * constructor reads the shape table, the map and the tiles once; later questions go through the
 * sorted list alone. KindAt relies on that order, and IsWalkable on KindAt. Each thing points into
 * the shape table, so the table has to live as long as the list.
 */
#include "sample/world/Ground.hpp"

#include "game/records/world/ProximityMath.hpp"

namespace Quillmere::Sample {

Ground::Ground(const IResourceProvider& files, int zone)
    : _shapes(files.GetResource<ZoneTable>(fmt::format("Z{:02}.TBL", zone)))
{
    const auto map = files.GetResource<ZoneMap>(fmt::format("Z{:02}MAP.DAT", zone));
    for (std::uint8_t y = 0; y < ZoneMap::Height; y++) {
        for (std::uint8_t x = 0; x < ZoneMap::Width; x++) {
            if (!map->IsTileInZone(x, y))
                continue;
            _tiles.push_back({x, y});
            const auto tile = files.GetResource<WorldTile>(fmt::format("T{:02}{:02}{:02}.WLD", zone, x, y));
            for (const WorldItem& item : tile->Items) {
                if (item.TypeId >= _shapes->Entries.size())
                    continue;
                const ZoneTableEntry& shape = _shapes->Entries[item.TypeId];
                // However a thing is turned, it reaches no farther along an axis than both radii
                // together. Radii of 100 and 50 with a VertexScale of 2 give 150 << 2 = 600.
                const std::int64_t reach = (std::abs(shape.Gid.XRadius) + std::abs(shape.Gid.YRadius))
                                           << (shape.Dat.VertexScale & 31);
                if (!shape.Gid.Regions.empty())
                    _things.push_back({&shape, item.Position.X, item.Position.Y, reach, item.Rotation.Z});
            }
        }
    }
    std::ranges::stable_sort(_things, {}, [](const Thing& thing) { return thing.shape->Dat.DrawPriority; });
}

std::optional<WorldEntityType> Ground::KindAt(int x, int y) const
{
    const Thing* nearest = nullptr;
    std::int64_t distance = 0;
    for (const Thing& thing : _things) {
        const int priority = thing.shape->Dat.DrawPriority;
        // Things with a priority of 0 or less compete by distance; above that the first hit in the
        // list wins.
        if (nearest && priority > 0)
            break;
        const std::int64_t dx = x - thing.x, dy = y - thing.y;
        if (std::abs(dx) > thing.reach || std::abs(dy) > thing.reach ||
            !ProximityMath::RegionAt(*thing.shape, thing.heading, dx, dy))
            continue;
        const std::int64_t away = ProximityMath::OctagonalDistance(dx, dy);
        if (!nearest || away < distance) {
            nearest = &thing;
            distance = away;
        }
    }
    return nearest ? std::optional(nearest->shape->Dat.EntityType) : std::nullopt;
}

bool Ground::IsWalkable(int x, int y) const
{
    using enum WorldEntityType;
    // A place without a kind equals no entry, so it isn't walkable.
    constexpr WorldEntityType walkable[] = {Quillmere::WorldEntityType::Ground, Road, Bridge, MineCorridor, Pit, Door};
    return std::ranges::find(walkable, KindAt(x, y)) != std::end(walkable);
}

} // namespace Quillmere::Sample
