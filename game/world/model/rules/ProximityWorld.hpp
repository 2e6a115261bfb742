#pragma once

#include "game/records/party/Preferences.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/world/model/rules/DrawOrder.hpp"
#include "game/world/model/rules/RoadTravel.hpp"

#include <memory>
#include <vector>

namespace Quillmere {

struct FilterData;
class EncounterVisitTable;

/// Something that stands in a zone.
struct ProximityRecord {
    std::shared_ptr<const ZoneTableEntry> Entry;
    int X = 0; // world units
    int Y = 0;
    int ZBase = 0;
    std::uint16_t Angle = 0; // 65536 is a full turn
    std::uint8_t TileX = 0;
    std::uint8_t TileY = 0;
    int IndexInTile = -1; // -1: added while the game runs

    WorldEntityType Kind() const { return Entry->Dat.EntityType; }
};

/// Where the party can stand in a zone. Many things cover an area, and where areas overlap, the thing drawn last
/// counts: `From` gives the ground as it is for somebody at one place.
class ProximityWorld {
    struct Standing;

public:
    /// `filter` says from how far away each kind of thing counts; without it, all count everywhere.
    ProximityWorld(std::vector<ProximityRecord> placements, std::shared_ptr<const FilterData> filter);

    const std::vector<ProximityRecord>& Placements() const { return _placements; }
    /// How many placements cover an area.
    int RecordCount() const { return static_cast<int>(_standing->size()); }
    /// Whether things of this kind exist at a level of detail.
    bool IsThere(WorldEntityType kind, DetailLevel detailLevel) const;

    struct Ground {
        WorldEntityType Kind{};
        int Z = 0;

        bool operator==(const Ground&) const = default;
    };
    /// The ground as seen from one place. It never changes.
    class View {
    public:
        View(std::shared_ptr<const std::vector<Standing>> things, std::vector<DrawOrder::Thing> inOrder)
            : _things(std::move(things)), _inOrder(std::move(inOrder))
        {
        }

        /// What lies under a point, if anything.
        std::optional<Ground> Scan(int x, int y) const;
        /// The ground one step ahead, if the party can stand there.
        std::optional<Ground> ProbeWalkable(int x, int y, std::uint16_t heading, int step) const;

    private:
        const std::shared_ptr<const std::vector<Standing>> _things;
        const std::vector<DrawOrder::Thing> _inOrder; // the last is asked first
    };
    std::shared_ptr<const View> From(int x, int y, DetailLevel detailLevel);
    static bool IsWalkableKind(WorldEntityType kind);
    /// How high the ground is for somebody who stands at a point. 0 where nobody can stand.
    int HeightAt(int x, int y) const;

    /// The middle of the nearest pit. None without any.
    std::optional<RoadTravel::Offset> NearestPit(int x, int y) const;

    /// The table will have what the party has seen underground. It must outlive this object.
    void EnableAutomapRecording(EncounterVisitTable& seen, int zone, int zoneKind);
    /// To be called when the party has moved.
    void RecordAutomapVisits(int partyX, int partyY, DetailLevel detailLevel);

    /// Replaces a thing by another one of the same kind, such as a shut door by an open one.
    void SetEntryAt(int x, int y, std::uint16_t angle, int zBase, std::shared_ptr<const ZoneTableEntry> entry);

private:
    struct Standing {
        ProximityRecord record;
        std::int64_t reach = 0; // how far the ground reaches from its middle, on each axis

        bool IsFlat() const { return record.Entry->Dat.DrawPriority != 0; } // it lies at height 0 then
        std::optional<Ground> Under(int x, int y) const;
    };
    struct Place {
        int x = 0, y = 0;
        DetailLevel detailLevel{};

        bool operator==(const Place&) const = default;
    };

    void AddStanding(const ProximityRecord& record);
    int ThresholdFor(WorldEntityType kind, DetailLevel detailLevel) const;

    std::vector<ProximityRecord> _placements;
    std::shared_ptr<const FilterData> _filter;
    std::shared_ptr<std::vector<Standing>> _standing = std::make_shared<std::vector<Standing>>();
    std::vector<Standing> _hills;            // those on which the party can stand higher or lower; also bridges
    std::vector<ProximityRecord> _onAutomap; // what the map underground can show
    std::shared_ptr<const View> _latest;     // null: none, or things have changed since
    Place _latestFrom;

    EncounterVisitTable* _seen = nullptr;
    int _zone = 0;
    int _zoneKind = -1;
};

} // namespace Quillmere
