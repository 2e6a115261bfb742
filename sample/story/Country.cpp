/*
 * Works out which cells the party can reach on foot in zones 1 and 2, and what it runs into on the
 * way. The constructor loads both grounds and notes their pits and doors. RegionOf then spreads
 * out from the party's cell through Enter, which asks IsOpen about the ground and TriggersAt about
 * the events. Regions, steps and trigger files are kept once found, and a region is filed under
 * the chapter, zone and open doors that shaped it.
 */
#include "sample/story/Country.hpp"

namespace Quillmere::Sample {

namespace {

/// Towns, buildings, crossings and barriers send the party back, whatever it answers.
bool SendsBack(const TileEventTrigger* trigger)
{
    using enum TileEventType;
    return trigger->Type == Town || trigger->Type == Bkgr || trigger->Type == Zone || trigger->Type == Bloc;
}

} // namespace

Country::Country(const IResourceProvider& files) : _files(files)
{
    for (const int zone : {1, 2}) {
        const Ground& ground = _grounds.emplace(zone, Ground(files, zone)).first->second;
        const auto shapes = files.GetResource<ZoneTable>(fmt::format("Z{:02}.TBL", zone));
        for (const TileCoordinate& at : ground.Tiles()) {
            const auto tile = files.GetResource<WorldTile>(fmt::format("T{:02}{:02}{:02}.WLD", zone, at.X, at.Y));
            // Only pits and doors are kept, by cell. If two share a cell, the later one replaces
            // the earlier.
            for (const WorldItem& item : tile->Items)
                if (const auto kind = shapes->Entries.at(item.TypeId).Dat.EntityType;
                    kind == WorldEntityType::Pit || kind == WorldEntityType::Door)
                    _holes[{zone, CellAt(item.Position.X, item.Position.Y)}] = {kind, item.Rotation.Z};
        }
    }
}

bool Country::Region::Reaches(Cell thing) const
{
    // The square includes its corners: a thing at (10, 10) is in reach of a region that has any
    // cell with x and y from 7 to 13.
    constexpr int reach = 3;
    for (int x = thing.first - reach; x <= thing.first + reach; x++)
        for (int y = thing.second - reach; y <= thing.second + reach; y++)
            if (cells.contains({x, y}))
                return true;
    return false;
}

const Country::Region& Country::RegionOf(const Moment& from)
{
    std::list<Region>& regions = _regions[{from.chapter, from.zone, from.open}];
    // Steps work both ways, so a known region that holds this cell serves for it too. A list keeps
    // references to earlier regions valid when another is added.
    const auto known =
        std::ranges::find_if(regions, [&](const Region& region) { return region.cells.contains(from.cell); });
    if (known != regions.end())
        return *known;
    Region& region = regions.emplace_back();
    region.cells.insert(from.cell);
    std::vector<Cell> cells{from.cell};
    for (std::size_t i = 0; i < cells.size(); i++) {
        // A copy, since push_back below can move the vector's contents.
        const auto [x, y] = cells[i];
        for (const Cell next : {Cell(x + 1, y), Cell(x - 1, y), Cell(x, y + 1), Cell(x, y - 1)})
            if (!region.cells.contains(next) && Enter(from, region, cells[i], next))
                cells.push_back(next);
    }
    return region;
}

/// Steps into a cell. False when the party can't, or is sent back.
bool Country::Enter(const Moment& now, Region& region, Cell from, Cell to)
{
    const auto hole = _holes.find({now.zone, to});
    const bool isHole = hole != _holes.end() && !now.open.contains(to);
    // The pit is noted with the cell beside it before the step is refused. A pit reached from two
    // sides is listed twice.
    if (isHole && hole->second.kind == WorldEntityType::Pit)
        region.pits.emplace_back(from, to);
    // A shut door ends the search here. Once its cell is in `open`, it no longer counts as a hole.
    if (isHole || !IsOpen(now.zone, from, to))
        return false;
    const auto triggers = TriggersAt(now.chapter, now.zone, to);
    // Triggers are noted even if they send the party back. The first cell where one is met stays.
    for (const TileEventTrigger* trigger : triggers)
        region.met.try_emplace(trigger, to);
    return std::ranges::none_of(triggers, SendsBack) && region.cells.insert(to).second;
}

std::optional<Cell> Country::AcrossPit(int zone, Cell from, Cell pit) const
{
    constexpr int halfTurn = 0x8000;
    // Headings 0 and 0x8000 run along y, others along x. The far cell mirrors the near one: from
    // (10, 4) over a pit at (10, 5) to (10, 6).
    const bool alongY = _holes.at({zone, pit}).heading % halfTurn == 0;
    if (alongY ? from.first != pit.first : from.second != pit.second)
        return {};
    return Cell(2 * pit.first - from.first, 2 * pit.second - from.second);
}

bool Country::IsDoor(int zone, Cell cell) const
{
    const auto hole = _holes.find({zone, cell});
    return hole != _holes.end() && hole->second.kind == WorldEntityType::Door;
}

std::vector<const TileEventTrigger*> Country::TriggersAt(int chapter, int zone, Cell cell)
{
    const std::string name =
        fmt::format("T{:02}{:02}{:02}.DAT", zone, cell.first / CellsPerTile, cell.second / CellsPerTile);
    // A missing file leaves a null entry, so it is looked for only once. The pointers returned
    // lead into tiles that this map keeps alive.
    const auto [tile, isNew] = _triggers.try_emplace(name);
    if (isNew && _files.CanProvideResource(name))
        tile->second = _files.GetResource<TileEventTile>(name);
    std::vector<const TileEventTrigger*> found;
    if (!tile->second)
        return found;
    const int x = cell.first % CellsPerTile;
    const int y = cell.second % CellsPerTile;
    // Chapters count from 1, and both ends of a trigger's range belong to it.
    for (const TileEventTrigger& trigger : tile->second->Chapters.at(static_cast<std::size_t>(chapter) - 1).Triggers)
        if (x >= trigger.StartX && x <= trigger.EndX && y >= trigger.StartY && y <= trigger.EndY)
            found.push_back(&trigger);
    return found;
}

bool Country::IsOpen(int zone, Cell from, Cell to)
{
    // The smaller cell comes first, so both directions share one answer. It doesn't depend on open
    // doors, as door cells pass here and Enter turns back from shut ones.
    const auto [way, isNew] = _steps.try_emplace({zone, std::min(from, to), std::max(from, to)}, true);
    constexpr int parts = 4;
    // Tests five points from centre to centre, so that an obstacle between two free centres can
    // block the step. Stops at the first blocked point.
    for (int part = 0; isNew && part <= parts && way->second; part++) {
        const auto along = [&](int a, int b) {
            return a * Place::CellSize + Place::CellSize / 2 + (b - a) * Place::CellSize * part / parts;
        };
        const int x = along(from.first, to.first);
        const int y = along(from.second, to.second);
        way->second = _grounds.at(zone).IsWalkable(x, y) || IsDoor(zone, CellAt(x, y));
    }
    return way->second;
}

} // namespace Quillmere::Sample
