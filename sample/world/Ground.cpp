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
            std::ranges::copy_if(tile->Items, std::back_inserter(_items), [&](const WorldItem& item) {
                return item.TypeId < _shapes->Entries.size() && !_shapes->Entries[item.TypeId].Gid.Regions.empty();
            });
        }
    }
    std::ranges::stable_sort(_items, {},
                             [&](const WorldItem& item) { return _shapes->Entries[item.TypeId].Dat.DrawPriority; });
}

std::optional<WorldEntityType> Ground::KindAt(int x, int y) const
{
    for (const WorldItem& item : _items) {
        const ZoneTableEntry& shape = _shapes->Entries[item.TypeId];
        const std::int64_t dx = x - std::int64_t{item.Position.X};
        const std::int64_t dy = y - std::int64_t{item.Position.Y};
        const std::int64_t reach = (std::abs(shape.Gid.XRadius) + std::abs(shape.Gid.YRadius))
                                   << (shape.Dat.VertexScale & 31);
        if (std::abs(dx) <= reach && std::abs(dy) <= reach && ProximityMath::RegionAt(shape, item.Rotation.Z, dx, dy))
            return shape.Dat.EntityType;
    }
    return {};
}

bool Ground::IsWalkable(int x, int y) const
{
    using enum WorldEntityType;
    constexpr WorldEntityType walkable[] = {Quillmere::WorldEntityType::Ground, Road, Bridge, MineCorridor, Pit, Door};
    return std::ranges::find(walkable, KindAt(x, y)) != std::end(walkable);
}

} // namespace Quillmere::Sample
