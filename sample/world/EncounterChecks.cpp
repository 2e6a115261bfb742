#include "game/records/world/DefFamily.hpp"
#include "game/records/world/ProximityMath.hpp"
#include "game/resources/world/TriggerSearch.hpp"
#include "sample/world/Ground.hpp"
#include "sample/world/Place.hpp"
#include "sample/writer/Check.hpp"

#include <set>

namespace Quillmere::Sample {

namespace {

/// The number of open cells on the board of a fight here, with the party's back to one side.
int RoomToFight(const Ground& ground, int x, int y, int heading)
{
    constexpr int columns = 8, rows = 13, cell = 300, ahead = 3200;
    int open = 0;
    for (int column = 0; column < columns; column++) {
        for (int row = 0; row < rows; row++) {
            const auto [dx, dy] =
                ProximityMath::Rotate(column * cell + cell / 2 - columns * cell / 2, row * cell + ahead, heading);
            open += ground.IsWalkable(x + dx, y + dy);
        }
    }
    return open;
}

/// Checks the ground of each fight, at the place of its trigger.
class Battlefields {
public:
    Battlefields(const IResourceProvider& files, Findings& found) : _found(found)
    {
        for (const int zone : {1, 2})
            _grounds.emplace(zone, Ground(files, zone));
    }

    void See(const FoundTrigger& placed, const DefCombEntry& fight)
    {
        _placed = &placed;
        for (const EnemySlot& enemy : fight.EnemySetup.Slots) {
            if (enemy.CreatureNumber == 0)
                continue;
            ExpectOpen("an enemy", enemy.PrimarySpawnX, enemy.PrimarySpawnY);
            for (std::size_t i = 0; i < enemy.AltSpawnX.size(); i++)
                if (enemy.AltSpawnX[i] != 0)
                    ExpectOpen("an enemy", enemy.AltSpawnX[i], enemy.AltSpawnY[i]);
        }
        ExpectWayOut(fight);
        const TileEventTrigger& box = placed.Trigger;
        const int x = WorldX((box.StartX + box.EndX) / 2 * Place::CellSize + Place::CellSize / 2);
        const int y = WorldY((box.StartY + box.EndY) / 2 * Place::CellSize + Place::CellSize / 2);
        if (std::ranges::none_of(std::array{0, 0x4000, 0x8000, 0xC000},
                                 [&](int heading) { return HasRoom(x, y, heading); }))
            Fault("there is no room to fight");
    }

    void See(const FoundTrigger& placed, const DefTrapEntry& trap)
    {
        _placed = &placed;
        const LandingPosition& at = trap.LandingPrimary;
        ExpectOpen("the party", at.FineX, at.FineY);
        ExpectWayOut(trap);
        if (!HasRoom(WorldX(at.FineX), WorldY(at.FineY), at.RotationZ))
            Fault("there is no room for the trap");
    }

private:
    int WorldX(int offset) const { return _placed->TileX * Place::TileSize + offset; }
    int WorldY(int offset) const { return _placed->TileY * Place::TileSize + offset; }
    const Ground& GroundHere() const { return _grounds.at(_placed->Zone); }

    void Fault(const std::string& what) const
    {
        _found.faults.push_back(fmt::format("{}: {} {}: {}", _placed->File, ToText(_placed->Trigger.Type),
                                            _placed->Trigger.EntryNumber, what));
    }

    bool HasRoom(int x, int y, int heading) const
    {
        constexpr int least = 24;
        return RoomToFight(GroundHere(), x, y, heading) >= least;
    }

    void ExpectOpen(std::string_view who, int x, int y) const
    {
        if (!GroundHere().IsWalkable(WorldX(x), WorldY(y)))
            Fault(fmt::format("{} can't stand at {},{}", who, x / Place::CellSize, y / Place::CellSize));
    }

    template <class Fight>
    void ExpectWayOut(const Fight& fight) const
    {
        for (const auto* place : {&fight.LandingDir1, &fight.LandingDir2, &fight.LandingDir4, &fight.LandingDir8}) {
            ExpectOpen("whoever flees", place->FineX, place->FineY);
            if (_placed->Trigger.Covers(place->FineX / Place::CellSize, place->FineY / Place::CellSize))
                Fault("whoever flees must fight again");
        }
    }

    std::map<int, Ground> _grounds;
    Findings& _found;
    const FoundTrigger* _placed = nullptr;
};

} // namespace

// There is room for each fight, and a way out of it
CHECKS(Battlefields)
{
    const auto fights = folder.files->GetResource<DefFamilyFile<DefCombEntry>>("DEF_COMB.DAT");
    const auto traps = folder.files->GetResource<DefFamilyFile<DefTrapEntry>>("DEF_TRAP.DAT");
    Battlefields battlefields(*folder.files, found);
    std::set<std::tuple<std::string, TileEventType, std::uint32_t>> seen; // seen in an earlier chapter
    ForEachTrigger(*folder.files, [&](const FoundTrigger& placed) {
        const auto& [type, number] = std::pair(placed.Trigger.Type, placed.Trigger.EntryNumber);
        if (!seen.emplace(placed.File, type, number).second)
            return;
        if (type == TileEventType::Comb && number < fights->Records.size())
            battlefields.See(placed, fights->Records[number].Payload);
        if (type == TileEventType::Trap && number < traps->Records.size())
            battlefields.See(placed, traps->Records[number].Payload);
    });
}

} // namespace Quillmere::Sample
