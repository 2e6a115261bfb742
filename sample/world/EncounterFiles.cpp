/*
 * Builds the tables of fights and traps from the blocks of the sources and archives them as two
 * files. Fight and Trap each go through a block line by line; ReadFight handles what both share
 * and tells by its result whether it knew the line. Lines about movement belong to the enemy named
 * last, so `enemy` has to come before its `walks` or `patrols`. Cells become positions inside a
 * tile on the way, and each block's number decides where its record lies.
 */
#include "sample/world/Encounters.hpp"
#include "sample/world/Place.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Triggers.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// Makes the encounters: who waits where, and to which place the party flees.

namespace {

/// The middle of a cell, counted from its tile's corner.
int InTile(int cell)
{
    // Dividing by CellSize gives the cell back, which is how the checks name it.
    return cell * Place::CellSize + Place::CellSize / 2;
}

/// `springs 29,6 north`: a cell, and where the party looks.
LandingPosition Landing(const std::string& cell, const std::string& side, const Field& line)
{
    const auto [x, y] = ParsePair(cell, ",", line.place);
    return {InTile(x), InTile(y), static_cast<std::uint16_t>(HeadingTo(side, line.place))};
}

/// `flees west 24,20`: a party that came from the west flees there. The first such line is for all other sides, too.
template <class Entry>
void ReadFlight(Entry& fight, const Field& line)
{
    // The two arrays run in parallel: 1 is north, 2 west, 4 south and 8 east. Their order must
    // stay the same.
    LandingPosition* const places[] = {&fight.LandingDir1, &fight.LandingDir2, &fight.LandingDir4, &fight.LandingDir8};
    constexpr std::string_view sides[] = {"north", "west", "south", "east"};
    const std::string& side = line.Word(0);
    // The party ends up looking to the side from which it came, since that side also gives the
    // heading.
    LandingPosition landing = Landing(line.Word(1), side, line);
    landing.FineX += 150; // beside the lines along which one follows a road
    landing.FineY += 100;
    for (std::size_t i = 0; i < std::size(places); i++)
        if (sides[i] == side || *places[i] == LandingPosition())
            *places[i] = landing;
}

/// `walks 23,22` is a way there and back; with three cells the enemy walks in a circle.
void Walk(EnemySlot& enemy, const Field& line)
{
    constexpr int thereAndBack = 1, clockwise = 2, anticlockwise = 3;
    // The walk begins where the enemy stands, so one cell in the line makes two corners and three
    // cells make four.
    std::vector<std::pair<int, int>> corners{{enemy.PrimarySpawnX, enemy.PrimarySpawnY}};
    for (const std::string& word : line.words) {
        const auto [x, y] = ParsePair(word, ",", line.place);
        corners.emplace_back(InTile(x), InTile(y));
    }
    // The leg from corner i to the next; behind the last corner it leads back to the first.
    const auto legs = [&](std::size_t i) {
        const auto& from = corners[i];
        const auto& to = corners[(i + 1) % corners.size()];
        return std::pair(to.first - from.first, to.second - from.second);
    };
    const auto [dx, dy] = legs(0);
    const auto [nextX, nextY] = legs(1);
    const bool isRound = corners.size() == 4;
    // The first leg has to run along exactly one axis: the test is true both for no movement at
    // all and for a slanting one. Other numbers of corners than two or four are refused as well.
    if ((dx == 0) == (dy == 0) || (!isRound && corners.size() != 2))
        throw Errors::InvalidData(
            fmt::format("{}: one walks straight to a cell, or round by three corners", line.place));
    // The sign of the cross product tells which way the first bend turns. East by 300 and then
    // north by 300 gives 90000, a left turn, so anticlockwise; east and then south gives a
    // negative number, so clockwise.
    enemy.MovementPattern = !isRound ? thereAndBack : dx * nextY - dy * nextX > 0 ? anticlockwise : clockwise;
    // The enemy first looks along its first leg; y grows to the north.
    enemy.PrimaryRotationZ = static_cast<std::int16_t>(HeadingTo(dy > 0   ? "north"
                                                                 : dy < 0 ? "south"
                                                                 : dx < 0 ? "west"
                                                                          : "east",
                                                                 line.place));
    // The first entry is the starting place itself, as in Patrol.
    for (std::size_t i = 0; i < corners.size(); i++)
        std::tie(enemy.AltSpawnX[i], enemy.AltSpawnY[i]) = corners[i];
}

/// `patrols 22,12 west`: along a road to that cell and back, first to the west.
void Patrol(EnemySlot& enemy, const Field& line)
{
    constexpr int alongRoad = 4;
    const auto [x, y] = ParsePair(line.Word(0), ",", line.place);
    enemy.MovementPattern = alongRoad;
    // The heading comes from the line, because a road may leave in another direction than straight
    // to the goal.
    enemy.PrimaryRotationZ = static_cast<std::int16_t>(HeadingTo(line.Word(1), line.place));
    enemy.AltSpawnX[0] = enemy.PrimarySpawnX;
    enemy.AltSpawnY[0] = enemy.PrimarySpawnY;
    enemy.AltSpawnX[1] = InTile(x);
    enemy.AltSpawnY[1] = InTile(y);
}

/// Reads what fights and traps have in common. False for a line that says something else.
template <class Entry>
bool ReadFight(const Sources& sources, Entry& fight, std::size_t& count, const Field& line)
{
    auto& enemies = fight.EnemySetup.Slots;
    if (line.name == "avoidable") {
        fight.Avoidable = true;
    } else if (line.name == "spotted") {
        fight.DialogId2 = line.Number(0);
    } else if (line.name == "says") {
        fight.DialogId1 = line.Number(0);
    } else if (line.name == "flees") {
        ReadFlight(fight, line);
    } else if (line.name == "walks" && count > 0) {
        Walk(enemies[count - 1], line);
    } else if (line.name == "patrols" && count > 0) {
        Patrol(enemies[count - 1], line);
    } else if (line.name == "enemy") {
        // Each `enemy` line takes the next slot, and `at` throws when there are more lines than
        // slots. `nobody` uses up its slot too, which leaves it empty and moves later enemies on
        // by one.
        EnemySlot& enemy = enemies.at(count++);
        if (line.text == "nobody")
            return true;
        const auto [x, y] = ParsePair(line.Word(0), ",", line.place);
        enemy.CreatureNumber = static_cast<std::uint16_t>(Creature(sources, line.text, line.place).Number());
        enemy.PrimarySpawnX = InTile(x);
        enemy.PrimarySpawnY = InTile(y);
    } else {
        // These lines are allowed in a block but store nothing here. For other names the caller
        // gets false and throws.
        return line.name == "is" || line.name == "holds" || line.name == "unrolled";
    }
    return true;
}

DefCombEntry Fight(const Sources& sources, const Block& block)
{
    DefCombEntry fight{.EncounterNumber = static_cast<std::uint32_t>(block.Number())};
    std::size_t count = 0;
    for (const Field& line : block.fields) {
        if (!ReadFight(sources, fight, count, line))
            throw line.Unknown();
    }
    return fight;
}

/// The trap's board is made elsewhere.
DefTrapEntry Trap(const Sources& sources, const Block& block)
{
    DefTrapEntry trap{.EncounterNumber = static_cast<std::uint32_t>(block.Number())};
    std::size_t count = 0;
    for (const Field& line : block.fields) {
        if (line.name == "springs")
            trap.LandingPrimary = Landing(line.Word(0), line.Word(1), line);
        else if (line.name != "element" && !ReadFight(sources, trap, count, line))
            throw line.Unknown();
    }
    return trap;
}

} // namespace

// Gives a reference to the block inside the sources, so they must outlive it. An unknown name
// throws, with `where` to tell the line.
const Block& Quillmere::Sample::Creature(const Sources& sources, std::string_view name, std::string_view where)
{
    const auto creatures = sources.Of("creature");
    const auto found = std::ranges::find(creatures, name, &Block::title);
    if (found == creatures.end())
        throw Errors::InvalidData(fmt::format("{}: there is no creature \"{}\"", where, name));
    return **found;
}

MAKES(Encounters, "encounter", "trap")
{
    DefFamilyFile<DefCombEntry> fights;
    for (const Block* block : sources.Of("encounter")) {
        // The block's number is the index of its record: number 5 makes six records, and skipped
        // numbers stay default ones. The blocks have to come in rising order, because a lower
        // number after a higher one would cut the table short.
        fights.Records.resize(block->Number() + 1);
        fights.Records.back().Payload = Fight(sources, *block);
    }
    files.Archive("DEF_COMB.DAT", EncodeDefinitions(fights));

    DefFamilyFile<DefTrapEntry> traps;
    for (const Block* block : sources.Of("trap")) {
        // Numbered separately from the fights but in the same way, so traps need rising order too.
        traps.Records.resize(block->Number() + 1);
        traps.Records.back().Payload = Trap(sources, *block);
    }
    files.Archive("DEF_TRAP.DAT", EncodeDefinitions(traps));
}
