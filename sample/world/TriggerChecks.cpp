#include "game/records/TeleportDestination.hpp"
#include "game/records/rules/FightTables.hpp"
#include "game/records/world/DefFamily.hpp"
#include "sample/world/TileTriggers.hpp"
#include "sample/writer/Check.hpp"

namespace Quillmere::Sample {

namespace {

template <class Entry>
std::size_t CountOf(const CheckedFolder& folder, const std::string& file)
{
    return folder.files->GetResource<DefFamilyFile<Entry>>(file)->Records.size();
}

} // namespace

// What a trigger does is defined
CHECKS(Deeds)
{
    const auto fights = folder.files->GetResource<DefFamilyFile<DefCombEntry>>("DEF_COMB.DAT");
    const auto traps = folder.files->GetResource<TrapData>("TRAPS.DAT");
    const std::map<TileEventType, std::size_t> counts = {
        {TileEventType::Bkgr, CountOf<DefBkgrEntry>(folder, "DEF_BKGR.DAT")},
        {TileEventType::Bloc, CountOf<DefBlocEntry>(folder, "DEF_BLOC.DAT")},
        {TileEventType::Comb, fights->Records.size()},
        {TileEventType::Dial, CountOf<DefDialEntry>(folder, "DEF_DIAL.DAT")},
        {TileEventType::Disa, CountOf<DefDisaEntry>(folder, "DEF_DISA.DAT")},
        {TileEventType::Enab, CountOf<DefEnabEntry>(folder, "DEF_ENAB.DAT")},
        {TileEventType::Town, CountOf<DefTownEntry>(folder, "DEF_TOWN.DAT")},
        {TileEventType::Trap, CountOf<DefTrapEntry>(folder, "DEF_TRAP.DAT")},
        {TileEventType::Zone, CountOf<DefZoneEntry>(folder, "DEF_ZONE.DAT")},
    };
    const auto isDefined = [&](const TileEventTrigger& trigger) {
        const std::size_t number = trigger.EntryNumber;
        const auto count = counts.find(trigger.Type);
        if (count == counts.end())
            return true; // it needs no definition
        if (number >= count->second)
            return false;
        if (trigger.Type == TileEventType::Comb)
            return fights->Records[number].Payload.EnemySetup.SlotCount > 0;
        return trigger.Type != TileEventType::Trap || !traps->Encounters.at(number).Elements.empty();
    };
    ForEachTrigger(*folder.files, [&](const PlacedTrigger& placed) {
        if (!isDefined(placed.trigger))
            found.faults.push_back(fmt::format("{}: in chapter {} nothing defines {} {}", placed.file, placed.chapter,
                                               ToText(placed.trigger.Type), placed.trigger.EntryNumber));
    });
}

// Who enters a house or flies to a temple finds its scene
CHECKS(Houses)
{
    const auto expect = [&](std::string_view file, int scene, int letter) {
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
    std::map<std::pair<int, int>, int> columns; // by zone and column: the scene there
    for (const TeleportDestination& flight : flights->Destinations) {
        expect("TELEPORT.DAT", flight.GdsNumber, flight.GdsLetter);
        if (flight.Id > TeleportDestinationSet::LastTempleDestinationId)
            continue;
        const std::pair column(flight.Location.ZoneNumber, flight.Location.X);
        if (columns.try_emplace(column, flight.GdsNumber).first->second != flight.GdsNumber)
            found.faults.push_back(fmt::format(
                "TELEPORT.DAT: two temples stand in column {}, so nobody flies between them", column.second));
    }
}

} // namespace Quillmere::Sample
