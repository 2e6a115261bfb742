/*
 * Builds the small data tables of the rules and passes each, encoded, to the archive under its own
 * file name. Movement, towns, destinations and traps are read from source blocks; the others are
 * worked out from constants here. Each function returns a whole table and shares no changing state
 * with the rest. Screen positions are reckoned in old pixels and go through ScaleVgaX and
 * ScaleVgaY on their way into a table.
 */
#include "engine/base/Numbers.hpp"
#include "game/records/world/InteractionProfile.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "sample/art/Pens.hpp"
#include "sample/world/Place.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/RuleTables.hpp"

#include <numbers>

using namespace Quillmere;
using namespace Quillmere::Sample;
using AspectCorrection::ScaleVgaX;
using AspectCorrection::ScaleVgaY;

// The small tables that tune the world and its screens.

namespace {

// A line must give one number for each preset. Minutes are stored as seconds, so 5 becomes 300.
MovementData Movement(const Block& block)
{
    MovementData movement;
    for (const Field& line : block.fields) {
        for (int i = 0; i < MovementData::PresetCount; i++) {
            if (line.name == "steps")
                movement.StepDistances[i] = line.Number(i);
            else if (line.name == "turns")
                movement.TurnAngles[i] = line.Number(i);
            else if (line.name == "minutes")
                movement.SecondsPerStep[i] = 60 * line.Number(i);
            else
                throw line.Unknown();
        }
    }
    return movement;
}

/// Ground, roads, houses and doors are always drawn, other things up to a distance that grows with the detail.
FilterData Filter()
{
    constexpr int always = 1;
    constexpr int never = -1;
    FilterData filter;
    for (int level = 0; level < FilterData::DetailLevelCount; level++) {
        DetailLevelFilter row{.Level = level};
        // Levels 0 to 3 get 20000, 33000, 46000 and 60000, the last with 1000 on top of the even
        // step. This has to come before the special kinds below, as it overwrites the whole row.
        row.DrawDistances.fill(20'000 + 13'000 * level + (level == 3 ? 1000 : 0));
        using enum WorldEntityType;
        for (const WorldEntityType kind : {Ground, Road, Bridge, MineCorridor, Door})
            row.DrawDistances[static_cast<int>(kind)] = always;
        if (level == 0)
            row.DrawDistances[static_cast<int>(Fern)] = never;
        filter.DetailLevels.push_back(row);
    }
    return filter;
}

/// Sets from how far things can be found. The range counts to a thing's middle, and some are large.
DetectData Detect()
{
    constexpr int range = 6000;
    constexpr int rangeOfLargeThings = 10'000;
    DetectData detect{.Locations = std::vector<DetectLocationRanges>(DetectData::LocationCount)};
    for (DetectLocationRanges& location : detect.Locations) {
        // A kind without an interaction profile gets range 0.
        for (int kind = 0; kind < WorldEntityTypeCount; kind++)
            location.DetectRanges[kind] = InteractionProfileTable::Find(static_cast<WorldEntityType>(kind)) ? range : 0;
        // Set after the loop, so these two get the larger range whether or not they have a
        // profile.
        for (const auto kind : {WorldEntityType::Building, WorldEntityType::Tunnel})
            location.DetectRanges[static_cast<int>(kind)] = rangeOfLargeThings;
    }
    return detect;
}

/// A point of the sundial: midnight is at the bottom, noon at the top, and the hours go round with the sun.
EncampPoint OnDial(double hour, double size)
{
    // Before scaling, hour 0 gives (67, 102), hour 6 has x 19, hour 12 has y 22 and hour 18 has x
    // 115. A size below 1 draws the point towards the centre.
    constexpr int centreX = 67, centreY = 62; // old pixels
    constexpr int radiusX = 48, radiusY = 40;
    const double turn = hour / 12 * std::numbers::pi;
    return {ScaleVgaX(centreX - RoundAway(std::sin(turn) * radiusX * size)),
            ScaleVgaY(centreY + RoundAway(std::cos(turn) * radiusY * size))};
}

EncampData Camp()
{
    constexpr int width = 7, height = 6; // size of an hour's stone
    EncampData camp{.IconAnchorX = ScaleVgaX(width),
                    .IconAnchorY = ScaleVgaY(height),
                    .IconWidth = ScaleVgaX(width + 2),
                    .IconHeight = ScaleVgaY(height + 2)};
    for (int hour = 0; hour < 24; hour++) {
        // OnDial gives the middle of a stone, but the entry is its upper left corner, so half a
        // stone is taken off. In whole numbers 7 / 2 and 6 / 2 are both 3.
        const EncampPoint middle = OnDial(hour, 1);
        camp.ClockEntries.push_back({middle.X - ScaleVgaX(width / 2), middle.Y - ScaleVgaY(height / 2)});
    }
    camp.NeedleEntries = {OnDial(12, 0.18), OnDial(0, 0.18), OnDial(12, 0)}; // apex, pivot, and one without use
    // Half hours 12 to 36 are 6:00 to 18:00. Leaving out 24 makes 24 points, which follow the
    // three fixed entries above, so the list has 27.
    for (int halfHour = 12; halfHour <= 36; halfHour++) {
        if (halfHour != 24) // the needle has no shadow at noon
            camp.NeedleEntries.push_back(OnDial(halfHour / 2.0, 0.75));
    }
    return camp;
}

/// The place of a tile on the map of the Larder.
MapMarker MarkOf(int tileX, int tileY)
{
    // Tile (10, 16) lies at (116, 75). The map is aslant: a tile to the right adds 35 across and
    // 18 down, a tile down takes off 18 across and adds 36 down. Tile (12, 15) comes out at 116 +
    // 70 - 18 = 168 and 75 + 36 + 36 = 147, before scaling.
    const int right = tileX - 10, down = 16 - tileY;
    return {ScaleVgaX(116 + 35 * right - 18 * down), ScaleVgaY(75 + 18 * right + 36 * down)};
}

FullMapPositions Positions()
{
    FullMapPositions map{.Zones = std::vector<FullMapZone>(FullMapPositions::ZoneCount)};
    // Nine markers, row by row from tileY 16 to 14, and by rising tileX within a row.
    for (int y = 16; y >= 14; y--) {
        for (int x = 10; x <= 12; x++)
            map.Zones[0].Markers.push_back(MarkOf(x, y));
    }
    map.Zones[1].Markers.assign(2, MarkOf(12, 15)); // the Saltcellar lies under the quarry
    return map;
}

FullMapTowns Towns(const Sources& sources)
{
    FullMapTowns map{.IconWidth = ScaleVgaX(40), .IconHeight = ScaleVgaY(20)};
    for (const Block* block : sources.Of("maptown")) {
        // Only the first line of the block counts, whatever its name.
        const Field& at = block->fields.at(0);
        map.Towns.push_back({block->title, ScaleVgaX(at.Number(0)), ScaleVgaY(at.Number(1))});
    }
    return map;
}

/// Destinations without a block repeat the first one.
TeleportDestinationSet Destinations(const Sources& sources)
{
    TeleportDestinationSet set;
    for (const Block* block : sources.Of("destination")) {
        TeleportDestination destination{.Id = block->Number()};
        for (const Field& line : block->fields) {
            if (line.name == "to") {
                destination.Location =
                    Place::Parse(line.Word(0), line.place).WithHeading(HeadingTo(line.Word(1), line.place));
            } else if (line.name == "scene") {
                destination.GdsNumber = line.Number(0);
                destination.GdsLetter = line.Number(1);
            } else {
                throw line.Unknown();
            }
        }
        // Keeps each destination at the index that equals its Id. This needs blocks in rising
        // order, the first with number 0, since there must be an entry to repeat. With blocks 0, 1
        // and 4, entries 2 and 3 become copies of entry 0, its Id included.
        while (static_cast<int>(set.Destinations.size()) < destination.Id)
            set.Destinations.push_back(set.Destinations.front());
        set.Destinations.push_back(destination);
    }
    // The table has 20 entries however many blocks there are.
    set.Destinations.resize(20, set.Destinations.front());
    return set;
}

// The names that `element` lines may use, each with the number stored for it.
constexpr std::pair<std::string_view, int> TrapElements[] = {
    {"RedCrystal", 7},   {"GreenCrystal", 8}, {"DiamondSolid", 9},  {"DiamondPassthrough", 10}, {"Exit", -6},
    {"CannonWest", -10}, {"CannonEast", -11}, {"CannonNorth", -12}, {"CannonSouth", -13},       {"ActorSlot0", -15},
    {"ActorSlot1", -16}, {"ActorSlot2", -17}, {"RetreatLock", -18},
};

TrapData Traps(const Sources& sources)
{
    // All 75 records are written, and those without a block have no elements. A block's number
    // must be from 0 to 74.
    constexpr int records = 75;
    TrapData traps{.Encounters = std::vector<TrapEncounter>(records)};
    for (const Block* block : sources.Of("trap")) {
        TrapEncounter& encounter = traps.Encounters.at(block->Number());
        for (const Field& line : block->fields) {
            if (line.name != "element")
                continue; // the party's own place is set with the encounters
            const auto* const type =
                std::ranges::find(TrapElements, line.Word(0), [](const auto& named) { return named.first; });
            int x = 0;
            int y = 0;
            // The name is tested first, since type may be read only if it was found. `element Exit
            // 3,4` stores -6, 3 and 4, while a lone 3 is refused because both numbers are needed.
            if (type == std::end(TrapElements) || std::sscanf(line.Word(1).c_str(), "%d,%d", &x, &y) != 2)
                throw line.Unknown();
            encounter.Elements.push_back({type->second, x, y});
        }
        encounter.RawCount = static_cast<int>(encounter.Elements.size());
    }
    return traps;
}

} // namespace

MAKES(Rules, "movement", "destination", "maptown", "trap")
{
    // Only the first movement block is used, and there must be one.
    files.Archive("MOVEMENT.DAT", Encode(Movement(*sources.Of("movement").at(0))));
    files.Archive("FILTER.DAT", Encode(Filter()));
    files.Archive("DETECT.DAT", Encode(Detect()));
    files.Archive("ENCAMP.DAT", Encode(Camp()));
    files.Archive("FMAP_XY.DAT", Encode(Positions()));
    files.Archive("FMAP_TWN.DAT", Encode(Towns(sources)));
    files.Archive("TELEPORT.DAT", Encode(Destinations(sources)));
    files.Archive("GRID.DAT",
                  Encode(GridData{.ZoneBorderPens = std::vector<int>(GridData::ZoneCount, Pens::Straw.At(4))}));
    files.Archive("TRAPS.DAT", Encode(Traps(sources)));
}
