/*
 * Writes the definition files that triggers refer to, and a trigger file for each tile that has
 * triggers. Records are filled from the blocks of the sources line by line, and a line with an
 * unknown name throws. An entry is known by its position, so gaps are filled and not closed:
 * DefinitionsOf leaves default entries in them, and AddTrigger puts Never there. The "does" line
 * of a trigger joins the two sides, with a kind and the number of an entry.
 */
#include "game/resources/state/GlobalRef.hpp"
#include "sample/world/Place.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Triggers.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// Makes the triggers of each tile, and the files of what they do.

namespace {

// The sources count chapters from 1, the list in TileEventTile from 0.
constexpr int Chapters = 10;
constexpr std::size_t MostTriggers = 10;

/// The entries of a definition file, by the numbers of their blocks. A gap is an empty one.
template <class Entry>
DefFamilyFile<Entry> DefinitionsOf(const Sources& sources, std::string_view kind, void (*read)(Entry&, const Field&))
{
    DefFamilyFile<Entry> file;
    for (const Block* block : sources.Of(kind)) {
        const auto number = static_cast<std::size_t>(block->Number());
        // Blocks can come in any order, so the list grows but doesn't shrink: block 4 makes room
        // for 0 to 4, and block 1 after it leaves the size alone. Two blocks with the same number
        // write to one entry.
        file.Records.resize(std::max(file.Records.size(), number + 1));
        for (const Field& line : block->fields)
            read(file.Records[number].Payload, line);
    }
    return file;
}

// Serves towns and buildings, whose entries share these fields.
template <class Entry>
void ReadScene(Entry& entry, const Field& line)
{
    if (line.name == "scene") {
        entry.GdsSceneNumber = static_cast<std::uint16_t>(line.Number(0));
    } else if (line.name == "asks") {
        entry.DialogId = line.Number(0);
    } else if (line.name == "walks") {
        const auto [x, y] = ParsePair(line.Word(0), ",", line.place);
        entry.DoApproachWalk = 1;
        // The row goes in the high byte and the column in the low one: "3,5" gives 5 * 256 + 3, or
        // 1283. A column above 255 would spill into the row.
        entry.ApproachTileOffset = static_cast<std::uint16_t>(y << 8 | x);
        entry.ApproachHeading = static_cast<std::uint16_t>(HeadingTo(line.Word(1), line.place));
    } else {
        throw line.Unknown();
    }
}

// The question goes to DialogId1, which the check of crossings wants to be other than 0.
void ReadCrossing(DefZoneEntry& entry, const Field& line)
{
    if (line.name == "to")
        entry.Location = Place::Parse(line.Word(0), line.place).WithHeading(HeadingTo(line.Word(1), line.place));
    else if (line.name == "asks")
        entry.DialogId1 = line.Number(0);
    else if (line.name == "then")
        entry.DialogId2 = line.Number(0);
    else
        throw line.Unknown();
}

template <class Entry>
void ReadWords(Entry& entry, const Field& line)
{
    if (line.name != "says")
        throw line.Unknown();
    entry.DialogId = line.Number(0);
}

// Serves both "raises" and "lowers". The entries look alike, and which of the two is meant shows
// in the file they go to and in the type of the trigger.
template <class Entry>
void ReadFlag(Entry& entry, const Field& line)
{
    if (line.name == "flag")
        entry.GlobalKey = static_cast<std::uint16_t>(line.Number(0));
    else if (line.name == "chance")
        entry.Chance = static_cast<std::uint8_t>(line.Number(0));
    else
        throw line.Unknown();
}

/// "encounter 3" is the entry 3 of fights.
std::pair<TileEventType, std::uint32_t> Deed(const Field& line)
{
    constexpr std::pair<std::string_view, TileEventType> deeds[] = {
        {"building", TileEventType::Bkgr}, {"encounter", TileEventType::Comb}, {"talk", TileEventType::Dial},
        {"town", TileEventType::Town},     {"trap", TileEventType::Trap},      {"crossing", TileEventType::Zone},
        {"lowers", TileEventType::Disa},   {"raises", TileEventType::Enab},    {"barrier", TileEventType::Bloc},
    };
    const auto* const deed = std::ranges::find(deeds, line.Word(0), [](const auto& named) { return named.first; });
    if (deed == std::end(deeds))
        throw line.Unknown();
    // The number is a position in the definition file of that type, as DefinitionsOf lays it out.
    return {deed->second, line.Number(1)};
}

/// A trigger that never happens, to fill a place in a chapter's list.
const TileEventTrigger Never{.Type = TileEventType::Comm, .StartX = 255, .StartY = 255};

/// Adds a trigger to a tile. Its number must be the same in all chapters, for the program remembers triggers by these.
void AddTrigger(TileEventTile& tile, const Block& block, std::size_t number)
{
    // Put together once, then copied to each chapter in which it applies.
    TileEventTrigger trigger;
    // Both ends count. Without a "chapters" line the trigger is in all ten.
    std::pair<int, int> chapters{1, Chapters};
    for (const Field& line : block.fields) {
        if (line.name == "chapters") {
            chapters = {line.Number(0), line.Number(1)};
        } else if (line.name == "cells") {
            // Columns before the comma, rows after it, both ends included: "3..7,2..4" covers
            // columns 3 to 7 and rows 2 to 4.
            const std::string& box = line.Word(0);
            const auto [left, right] = ParsePair(box.substr(0, box.find(',')), "..", line.place);
            const auto [bottom, top] = ParsePair(box.substr(box.find(',') + 1), "..", line.place);
            trigger.StartX = static_cast<std::uint8_t>(left);
            trigger.EndX = static_cast<std::uint8_t>(right);
            trigger.StartY = static_cast<std::uint8_t>(bottom);
            trigger.EndY = static_cast<std::uint8_t>(top);
        } else if (line.name == "once") {
            trigger.FireOnce = 1;
        } else if (line.name == "again") {
            trigger.Repeatable = 1;
        } else if (line.name == "if") {
            trigger.Requires = GlobalRef::DecodeCondition(line.Number(0), 1);
        } else if (line.name == "unless") {
            trigger.Forbids = GlobalRef::DecodeCondition(line.Number(0), 1);
        } else if (line.name == "sets") {
            trigger.OnFire = DefEffect::ForKey(line.Number(0), true);
        } else if (line.name == "does") {
            std::tie(trigger.Type, trigger.EntryNumber) = Deed(line);
        } else {
            throw line.Unknown();
        }
    }
    // Tested before the lists grow. Numbers start at 0, so the last one is 9.
    if (number >= MostTriggers)
        throw Errors::InvalidData(fmt::format("{}: a tile has at most {} triggers", block.place, MostTriggers));
    for (int chapter = chapters.first; chapter <= chapters.second; chapter++) {
        // A chapter outside 1 to 10 makes at throw.
        auto& triggers = tile.Chapters.at(chapter - 1).Triggers;
        // Free places before this one get Never, which holds the number steady where earlier
        // triggers are absent: trigger 3 in an empty list follows three of them. If the block for
        // such a place comes later, it replaces the filler.
        triggers.resize(std::max(triggers.size(), number + 1), Never);
        triggers[number] = trigger;
    }
}

} // namespace

MAKES(Definitions, "town", "building", "crossing", "barrier", "talk", "raises", "lowers")
{
    // Block kind, entry type and file must agree with the table in Deed, for a trigger stores no
    // more than a type and a number.
    files.Archive("DEF_TOWN.DAT", EncodeDefinitions(DefinitionsOf<DefTownEntry>(sources, "town", ReadScene)));
    files.Archive("DEF_BKGR.DAT", EncodeDefinitions(DefinitionsOf<DefBkgrEntry>(sources, "building", ReadScene)));
    files.Archive("DEF_ZONE.DAT", EncodeDefinitions(DefinitionsOf<DefZoneEntry>(sources, "crossing", ReadCrossing)));
    files.Archive("DEF_BLOC.DAT", EncodeDefinitions(DefinitionsOf<DefBlocEntry>(sources, "barrier", ReadWords)));
    files.Archive("DEF_DIAL.DAT", EncodeDefinitions(DefinitionsOf<DefDialEntry>(sources, "talk", ReadWords)));
    files.Archive("DEF_ENAB.DAT", EncodeDefinitions(DefinitionsOf<DefEnabEntry>(sources, "raises", ReadFlag)));
    files.Archive("DEF_DISA.DAT", EncodeDefinitions(DefinitionsOf<DefDisaEntry>(sources, "lowers", ReadFlag)));
}

MAKES(Triggers, "trigger")
{
    // The triggers of a tile can be spread over the sources, but its file needs them together.
    // They are gathered by file name and written at the end.
    std::map<std::string, TileEventTile> tiles;
    for (const Block* block : sources.Of("trigger")) {
        // The block's number is a tile and, after the blank, a trigger in it: "1/10,16 2" is
        // trigger 2 of T011016.DAT.
        const std::size_t blank = block->number.find(' ');
        const Place place = Place::Parse(block->number.substr(0, blank), block->place);
        TileEventTile& tile = tiles[fmt::format("T{:02}{:02}{:02}.DAT", place.zone, place.tileX, place.tileY)];
        // Needed before AddTrigger, which looks up chapters that must already exist. For a tile
        // met before it changes nothing.
        tile.Chapters.resize(Chapters);
        AddTrigger(tile, *block, std::stoul(block->number.substr(blank + 1)));
    }
    for (const auto& [name, tile] : tiles)
        files.Archive(name, EncodeTileEvents(tile));
}
