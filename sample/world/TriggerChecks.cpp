/*
 * Checks that what triggers, towns, buildings and flights point to is there, and adds a line to
 * found.faults where it isn't. Deeds counts the entries of the definition files and then holds the
 * triggers against them, while Houses looks for scene files by name. A fault doesn't end the
 * check, so one run can list many.
 */
#include "game/records/TeleportDestination.hpp"
#include "game/records/rules/FightTables.hpp"
#include "game/records/world/DefFamily.hpp"
#include "game/resources/world/TriggerSearch.hpp"
#include "sample/writer/Check.hpp"

namespace Quillmere::Sample {

// What a trigger does is defined
CHECKS(Deeds)
{
    const auto fights = folder.files->GetResource<DefFamilyFile<DefCombEntry>>("DEF_COMB.DAT");
    const auto traps = folder.files->GetResource<DefFamilyFile<DefTrapEntry>>("DEF_TRAP.DAT");
    const auto boards = folder.files->GetResource<TrapData>("TRAPS.DAT");
    std::map<TileEventType, std::size_t> counts;
    const auto count = [&]<class Entry>(const Entry&) {
        // The argument serves for its type alone, which gives the kind of trigger and the file to
        // count.
        counts[Entry::Kind.Trigger] = folder.files->GetResource<DefFamilyFile<Entry>>(Entry::Kind.File)->Records.size();
    };
    std::apply([&](const auto&... entry) { (count(entry), ...); }, DefEntries());
    const auto isDefined = [&](const TileEventTrigger& trigger) {
        const std::size_t number = trigger.EntryNumber;
        const auto defined = counts.find(trigger.Type);
        if (defined == counts.end())
            return true; // triggers of this type need no definition
        // This must precede the lookups below, which index Records without a test. Numbers start
        // at 0, so a file of 5 entries has 0 to 4.
        if (number >= defined->second)
            return false;
        const auto hasEnemies = [](const auto& entry) { return entry.EnemySetup.Slots[0].CreatureNumber > 0; };
        if (trigger.Type == TileEventType::Comb)
            return hasEnemies(fights->Records[number].Payload);
        // A trap can do without enemies if its board, which has the same number, holds any
        // elements. For types other than fights and traps the number is enough.
        return trigger.Type != TileEventType::Trap || hasEnemies(traps->Records[number].Payload) ||
               !boards->Encounters.at(number).Elements.empty();
    };
    ForEachTrigger(*folder.files, [&](const FoundTrigger& placed) {
        if (!isDefined(placed.Trigger))
            found.faults.push_back(fmt::format("{}: in chapter {} nothing defines {} {}", placed.File, placed.Chapter,
                                               ToText(placed.Trigger.Type), placed.Trigger.EntryNumber));
    });
}

// Whoever enters a house or flies to a temple finds its scene
CHECKS(Houses)
{
    const auto expect = [&](std::string_view file, int scene, int letter) {
        // '@' comes just before 'A', so letter 1 is A, and scene 5 with letter 3 is GDS5C.DAT.
        // Scene 0 stands for no scene and is passed over.
        const std::string name = fmt::format("GDS{}{}.DAT", scene, static_cast<char>('@' + letter));
        if (scene > 0 && !folder.files->CanProvideResource(name))
            found.faults.push_back(fmt::format("{}: it leads to {}, which isn't there", file, name));
    };
    const auto towns = folder.files->GetResource<DefFamilyFile<DefTownEntry>>("DEF_TOWN.DAT");
    for (const auto& town : towns->Records)
        expect("DEF_TOWN.DAT", town.Payload.GdsSceneNumber, 1);
    const auto houses = folder.files->GetResource<DefFamilyFile<DefBkgrEntry>>("DEF_BKGR.DAT");
    for (const auto& house : houses->Records)
        expect("DEF_BKGR.DAT", house.Payload.GdsSceneNumber, 1);

    const auto flights = folder.files->GetResource<TeleportDestinationSet>("TELEPORT.DAT");
    std::map<std::pair<int, int>, int> columns; // the scene of each zone and column
    for (const TeleportDestination& flight : flights->Destinations) {
        expect("TELEPORT.DAT", flight.GdsNumber, flight.GdsLetter);
        if (flight.Id > TeleportDestinationSet::LastTempleDestinationId)
            continue;
        const std::pair column(flight.Location.ZoneNumber, flight.Location.X);
        // try_emplace keeps the scene that came first and hands it back, so a second flight to the
        // same temple passes and one to another is a fault. The zone is part of the key, so equal
        // columns in two zones don't clash.
        if (columns.try_emplace(column, flight.GdsNumber).first->second != flight.GdsNumber)
            found.faults.push_back(fmt::format(
                "TELEPORT.DAT: two temples stand in column {}, so nobody flies between them", column.second));
    }
}

} // namespace Quillmere::Sample
