/*
 * Keeps the things placed in the world and answers what is drawn from a place, what ground lies
 * there and how high it is. The constructor sorts placements into _standing, _hills and
 * _onAutomap. From picks the things in range out of _standing and puts them, in drawing order,
 * into a View, which then answers questions about the ground. Views share _standing and refer to
 * it by index, so SetEntryAt replaces the list instead of changing it.
 */
#include "game/world/model/rules/ProximityWorld.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/rules/TravelTables.hpp"
#include "game/records/world/ProximityMath.hpp"
#include "game/world/model/rules/EncounterTables.hpp"
#include "game/world/model/rules/ProximityScan.hpp"
#include "game/world/model/rules/Steps.hpp"

namespace Quillmere {

// Widens before subtracting, since the difference of two distant ints may not fit in an int.
static std::int64_t DistanceTo(const ProximityRecord& record, int x, int y)
{
    return ProximityMath::OctagonalDistance(std::int64_t{x} - record.X, std::int64_t{y} - record.Y);
}

ProximityWorld::ProximityWorld(std::vector<ProximityRecord> placements, std::shared_ptr<const FilterData> filter)
    : _placements(std::move(placements)), _filter(std::move(filter))
{
    for (const ProximityRecord& record : _placements) {
        AddStanding(record);
        if (record.IndexInTile >= 0 && ProximityScan::AppearsOnAutomap(record.Kind()))
            _onAutomap.push_back(record);
    }
}

// Changes _standing in place, so no View may still share the list: SetEntryAt copies it first.
// Things without regions are left out, and so From doesn't list them either.
void ProximityWorld::AddStanding(const ProximityRecord& record)
{
    const TableGidInfo& ground = record.Entry->Gid;
    if (ground.Regions.empty())
        return;
    // The sum of both radii is at least as long as the diagonal, so the reach holds at any angle:
    // 300 and 400 give 700, the diagonal 500. The mask keeps the shift within 0 to 31.
    const std::int64_t radii = std::abs(int{ground.XRadius}) + std::abs(int{ground.YRadius});
    _standing->push_back({record, radii << (record.Entry->Dat.VertexScale & 31)});
    if (!_standing->back().IsFlat() && IsWalkableKind(record.Kind()))
        _hills.push_back(_standing->back());
}

// Keeps a pointer to the table, which must outlive the calls of RecordAutomapVisits.
void ProximityWorld::EnableAutomapRecording(EncounterVisitTable& seen, int zone, int zoneKind)
{
    _seen = &seen;
    _zone = zone;
    _zoneKind = zoneKind;
}

int ProximityWorld::ThresholdFor(WorldEntityType kind, DetailLevel detailLevel) const
{
    const auto* const distances = _filter ? _filter->DrawDistancesFor(detailLevel) : nullptr;
    const auto index = static_cast<std::size_t>(kind);
    // Without a filter, or for a kind beyond its list, the thing is drawn at any distance.
    return distances && index < distances->size() ? (*distances)[index] : ProximityScan::AlwaysVisibleThreshold;
}

bool ProximityWorld::IsThere(WorldEntityType kind, DetailLevel detailLevel) const
{
    return ThresholdFor(kind, detailLevel) != ProximityScan::DisabledThreshold;
}

auto ProximityWorld::From(int x, int y, DetailLevel detailLevel) -> std::shared_ptr<const View>
{
    const Place from{x, y, detailLevel};
    // The detail level is part of the key because it changes the thresholds.
    if (_latest && _latestFrom == from)
        return _latest;

    constexpr int unscaled = 0, noLimit = 0;
    std::vector<DrawOrder::Thing> things;
    for (int i = 0; i < RecordCount(); i++) {
        const ProximityRecord& record = (*_standing)[i].record;
        const TableDatInfo& model = record.Entry->Dat;
        const std::int64_t distance = DistanceTo(record, x, y);
        // A thing of extent 300 at distance 1000 counts as 700 away and joins at a threshold of
        // 800. Passing 0 as the number seen so far keeps MaxVisibleEntries from cutting the list.
        if (ProximityScan::JoinsVisibleList(record.Kind(), distance, std::abs(std::int64_t{model.Extent}), unscaled,
                                            ThresholdFor(record.Kind(), detailLevel), noLimit))
            things.push_back({i, model.DrawPriority, distance});
    }
    DrawOrder::Sort(things);
    _latestFrom = from;
    _latest = std::make_shared<View>(_standing, std::move(things));
    return _latest;
}

void ProximityWorld::RecordAutomapVisits(int partyX, int partyY, DetailLevel detailLevel)
{
    if (!_seen || _zoneKind != ProximityScan::AutomapZoneKind)
        return;
    for (const ProximityRecord& record : _onAutomap) {
        if (IsThere(record.Kind(), detailLevel) &&
            DistanceTo(record, partyX, partyY) < ProximityScan::AutomapProximityRange)
            _seen->MarkSeen(_zone, record.TileX, record.TileY, record.IndexInTile);
    }
}

std::optional<ProximityWorld::Ground> ProximityWorld::Standing::Under(int x, int y) const
{
    const std::int64_t dx = std::int64_t{x} - record.X, dy = std::int64_t{y} - record.Y;
    // A cheap test on a square spares most calls of HeightOn, which may still find no ground
    // within it.
    if (std::max(std::abs(dx), std::abs(dy)) > reach)
        return {};
    const auto height = ProximityMath::HeightOn(*record.Entry, record.Angle, dx, dy);
    if (!height)
        return {};
    return Ground{record.Kind(), IsFlat() ? 0 : WrapAdd(record.ZBase, *height)};
}

auto ProximityWorld::View::Scan(int x, int y) const -> std::optional<Ground>
{
    // Goes from the end of the order, so where grounds overlap, the later one wins.
    for (const DrawOrder::Thing& thing : _inOrder | std::views::reverse) {
        if (const auto ground = (*_things)[thing.index].Under(x, y))
            return ground;
    }
    return {};
}

int ProximityWorld::HeightAt(int x, int y) const
{
    int height = 0;
    std::int64_t nearest = std::numeric_limits<std::int64_t>::max();
    for (const Standing& hill : _hills) {
        const std::int64_t distance = DistanceTo(hill.record, x, y);
        // Of the hills under the point, the one whose own position is nearest wins, not the
        // highest. Hills no nearer than the best so far are skipped, so the first wins a tie.
        // Without a hill the height stays 0.
        const auto ground = distance < nearest ? hill.Under(x, y) : std::nullopt;
        if (ground)
            std::tie(height, nearest) = std::pair(ground->Z, distance);
    }
    return height;
}

auto ProximityWorld::View::ProbeWalkable(int x, int y, std::uint16_t heading, int step) const -> std::optional<Ground>
{
    const auto [dx, dy] = MovementMath::StepDelta(heading, step);
    const auto ground = Scan(WrapAdd(x, dx), WrapAdd(y, dy));
    // Only the first ground that Scan finds counts: if it isn't walkable, the answer is empty even
    // when a road lies beneath it.
    return ground && IsWalkableKind(ground->Kind) ? ground : std::nullopt;
}

bool ProximityWorld::IsWalkableKind(WorldEntityType kind)
{
    using enum WorldEntityType;
    return kind == Ground || kind == Road || kind == Bridge || kind == MineCorridor || kind == Pit || kind == Door;
}

std::optional<RoadTravel::Offset> ProximityWorld::NearestPit(int x, int y) const
{
    // The list holds just the pits given to the constructor with an index in their tile. Without
    // any, the result is empty.
    auto pits = _onAutomap | std::views::filter([](const auto& thing) { return thing.Kind() == WorldEntityType::Pit; });
    const auto nearest = std::ranges::min_element(pits, {}, [=](const auto& pit) { return DistanceTo(pit, x, y); });
    return nearest == pits.end() ? std::nullopt : std::optional(RoadTravel::Offset{nearest->X, nearest->Y});
}

void ProximityWorld::SetEntryAt(int x, int y, std::uint16_t angle, int zBase,
                                std::shared_ptr<const ZoneTableEntry> entry)
{
    if (!entry)
        return;
    _standing = std::make_shared<std::vector<Standing>>(*_standing); // views keep the old one
    for (auto* const all : {_standing.get(), &_hills}) {
        // Removes only things of the same kind at exactly this place; others there stay. This must
        // come before the entry is moved away below, as the test reads its kind.
        std::erase_if(*all, [&](const Standing& standing) {
            return standing.record.X == x && standing.record.Y == y && standing.record.Kind() == entry->Dat.EntityType;
        });
    }
    AddStanding({.Entry = std::move(entry), .X = x, .Y = y, .ZBase = zBase, .Angle = angle});
    // Otherwise From would go on returning the old view while the party stands still.
    _latest = nullptr;
}

} // namespace Quillmere
