/*
 * Tests whether the fights and traps placed in the world fit the ground where they are triggered.
 * The check at the end walks through the triggers and hands each new fight or trap to one of the
 * two See methods of Battlefields. See first remembers the trigger in `_placed`, from which the
 * helpers take tile, zone and names, so none of them may run before it. Problems don't stop the
 * run: Fault adds a line to the findings, and the checks go on.
 */
#include "game/records/rules/FightTables.hpp"
#include "game/records/world/DefFamily.hpp"
#include "game/records/world/ProximityMath.hpp"
#include "game/resources/world/TriggerSearch.hpp"
#include "sample/world/Ground.hpp"
#include "sample/world/Place.hpp"
#include "sample/writer/Check.hpp"

#include <set>

namespace Quillmere::Sample {

namespace {

constexpr int Cell = 300; // of a board
// How far before the party the first row of the board lies.
constexpr int Ahead = 3200;

/// The number of open cells on the board of a fight here, with the party's back to one side.
int RoomToFight(const Ground& ground, int x, int y, int heading)
{
    constexpr int columns = 8, rows = 13;
    int open = 0;
    for (int column = 0; column < columns; column++) {
        for (int row = 0; row < rows; row++) {
            // Shifts the columns so that the board lies evenly to both sides: their middles run
            // from -1050 to 1050. The rows run from 3200 to 6800 ahead, and Rotate then turns the
            // offset to the heading.
            const auto [dx, dy] =
                ProximityMath::Rotate(column * Cell + Cell / 2 - columns * Cell / 2, row * Cell + Ahead, heading);
            // True counts as 1, so the sum is at most 8 * 13 = 104.
            open += ground.IsWalkable(x + dx, y + dy);
        }
    }
    return open;
}

/// Checks the ground of each fight, at the place of its trigger.
class Battlefields {
public:
    Battlefields(const IResourceProvider& files, Findings& found)
        : _cameraBelow(files.GetResource<StartData>("START.DAT")->CombatCameraHeightUnderground), _found(found)
    {
        // Both grounds are loaded once and shared by all checks. A trigger in another zone would
        // make `at` in GroundHere throw.
        for (const int zone : {1, 2})
            _grounds.emplace(zone, Ground(files, zone));
    }

    void See(const FoundTrigger& placed, const DefCombEntry& fight)
    {
        _placed = &placed;
        for (const EnemySlot& enemy : fight.EnemySetup.Slots) {
            // Number 0 is an empty slot, as `enemy nobody` leaves it, and its coordinates mean
            // nothing.
            if (enemy.CreatureNumber == 0)
                continue;
            ExpectOpen("an enemy", enemy.PrimarySpawnX, enemy.PrimarySpawnY);
            for (std::size_t i = 0; i < enemy.AltSpawnX.size(); i++)
                if (enemy.AltSpawnX[i] != 0)
                    ExpectOpen("an enemy", enemy.AltSpawnX[i], enemy.AltSpawnY[i]);
        }
        ExpectWayOut(fight);
        const TileEventTrigger& box = placed.Trigger;
        // The middle cell of the trigger's box, rounded down: columns 4 to 7 give cell 5. Half a
        // cell more leads to that cell's centre.
        const int x = WorldX((box.StartX + box.EndX) / 2 * Place::CellSize + Place::CellSize / 2);
        const int y = WorldY((box.StartY + box.EndY) / 2 * Place::CellSize + Place::CellSize / 2);
        // A fight can be entered from several sides, so one heading with room is enough. A full
        // turn is 0x10000, which makes these four quarter turns.
        if (std::ranges::none_of(std::array{0, 0x4000, 0x8000, 0xC000},
                                 [&](int heading) { return HasRoom(x, y, heading); }))
            Fault("there is no room to fight");
        constexpr int forTests = 8;
        // Tests the boards only for triggers of chapters below 8. The other checks apply to all
        // chapters.
        if (placed.Chapter < forTests)
            ExpectFreeBoards();
    }

    void See(const FoundTrigger& placed, const DefTrapEntry& trap)
    {
        _placed = &placed;
        const LandingPosition& at = trap.LandingPrimary;
        ExpectOpen("the party", at.FineX, at.FineY);
        ExpectWayOut(trap);
        // Unlike a fight, a trap puts the party at a given place with a given heading, so only
        // that one is tried.
        if (!HasRoom(WorldX(at.FineX), WorldY(at.FineY), at.RotationZ))
            Fault("there is no room for the trap");
    }

private:
    // Places in the records count from the corner of their tile, while Ground is asked in world
    // coordinates. These two convert from one to the other.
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
        // 24 of the 104 cells have to be open, wherever on the board they are.
        constexpr int least = 24;
        return RoomToFight(GroundHere(), x, y, heading) >= least;
    }

    void ExpectOpen(std::string_view who, int x, int y) const
    {
        // The test uses the exact point, but the message names its cell, as the sources do.
        if (!GroundHere().IsWalkable(WorldX(x), WorldY(y)))
            Fault(fmt::format("{} can't stand at {},{}", who, x / Place::CellSize, y / Place::CellSize));
    }

    /// From wherever the party walks into the fight.
    void ExpectFreeBoards() const
    {
        const TileEventTrigger& box = _placed->Trigger;
        std::set<std::string> things;
        for (int column = box.StartX; column <= box.EndX; column++) {
            for (int row = box.StartY; row <= box.EndY; row++) {
                for (const int heading : {0, 0x4000, 0x8000, 0xC000}) {
                    // One cell's step in the heading; subtracting it gives the cell from which the
                    // party comes.
                    const auto [dx, dy] = ProximityMath::Rotate(0, Place::CellSize, heading);
                    const int x = WorldX(column * Place::CellSize + Place::CellSize / 2);
                    const int y = WorldY(row * Place::CellSize + Place::CellSize / 2);
                    // Keeps only real ways in: the cell before must lie outside the box, and both
                    // cells must be walkable. With rows 4 to 6 and a step of one row up, row 4
                    // counts because row 3 is outside, while row 5 is reached from inside and is
                    // skipped.
                    if (!box.Covers(column - dx / Place::CellSize, row - dy / Place::CellSize) &&
                        GroundHere().IsWalkable(x - dx, y - dy) && GroundHere().IsWalkable(x, y))
                        things.merge(ThingsOnBoard(x - dx / 2, y - dy / 2, heading));
                }
            }
        }
        for (const std::string& thing : things)
            Fault(thing + " on its board");
    }

    /// What stands between the party and the row where enemies begin.
    std::set<std::string> ThingsOnBoard(int x, int y, int heading) const
    {
        constexpr int side = 900;           // the outermost cells may touch something
        constexpr int rows = 7, step = 150; // a trunk is wider
        // Below ground, a picture from a lower camera lies behind the board: it shows nearer ground
        constexpr int lower = 612;
        const bool isBelow = _placed->Zone == 2;
        // The part of the distance at which the ground is tested. A camera height equal to `lower`
        // would halve it, so 3200 ahead would be looked up at 1600. Above ground the fraction is
        // 1.
        const int seen = isBelow ? _cameraBelow : 1, of = isBelow ? _cameraBelow + lower : 1;
        std::set<std::string> things;
        // 13 points across and 15 ahead, from 3200 to 5300. Each blocked one adds its kind and
        // cell, so a thing hit several times in one cell gives one entry.
        for (int across = -side; across <= side; across += step) {
            for (int away = Ahead; away <= Ahead + rows * Cell; away += step) {
                const auto [dx, dy] = ProximityMath::Rotate(across * seen / of, away * seen / of, heading);
                if (GroundHere().IsWalkable(x + dx, y + dy))
                    continue;
                // Blocked ground where no thing is found is reported as a wall.
                const auto kind = GroundHere().KindAt(x + dx, y + dy);
                // Brings the world position back to a cell of its tile. That may be a neighbour of
                // the trigger's tile, as the board reaches far ahead.
                things.insert(fmt::format("{} at {},{}", kind ? ToText(*kind) : "Wall",
                                          (x + dx) % Place::TileSize / Place::CellSize,
                                          (y + dy) % Place::TileSize / Place::CellSize));
            }
        }
        return things;
    }

    template <class Fight>
    void ExpectWayOut(const Fight& fight) const
    {
        // One landing place for each side from which the party may have come; all four must be set
        // and open.
        for (const auto* place : {&fight.LandingDir1, &fight.LandingDir2, &fight.LandingDir4, &fight.LandingDir8}) {
            ExpectOpen("whoever flees", place->FineX, place->FineY);
            // A landing place inside the trigger's own box would lead straight back into the
            // fight.
            if (_placed->Trigger.Covers(place->FineX / Place::CellSize, place->FineY / Place::CellSize))
                Fault("whoever flees must fight again");
        }
    }

    std::map<int, Ground> _grounds;
    const int _cameraBelow; // its height
    Findings& _found;
    // Points to the trigger that See was given, so it is good only during that call.
    const FoundTrigger* _placed = nullptr;
};

} // namespace

// There is room for each fight, nothing stands on its board, and there is a way out of it
CHECKS(Battlefields)
{
    const auto fights = folder.files->GetResource<DefFamilyFile<DefCombEntry>>("DEF_COMB.DAT");
    const auto traps = folder.files->GetResource<DefFamilyFile<DefTrapEntry>>("DEF_TRAP.DAT");
    Battlefields battlefields(*folder.files, found);
    std::set<std::tuple<std::string, TileEventType, std::uint32_t>> seen; // seen in an earlier chapter
    ForEachTrigger(*folder.files, [&](const FoundTrigger& placed) {
        const auto& [type, number] = std::pair(placed.Trigger.Type, placed.Trigger.EntryNumber);
        // Emplace fails for a fight already seen in this file, so each is tested once, with the
        // chapter in which it first came up. That chapter is also the one See compares with its
        // limit.
        if (!seen.emplace(placed.File, type, number).second)
            return;
        // The entry number is the index of the record. Numbers beyond the table are passed over
        // here without a finding.
        if (type == TileEventType::Comb && number < fights->Records.size())
            battlefields.See(placed, fights->Records[number].Payload);
        if (type == TileEventType::Trap && number < traps->Records.size())
            battlefields.See(placed, traps->Records[number].Payload);
    });
}

} // namespace Quillmere::Sample
