#include "game/world/triggers/ZoneTriggers.hpp"

#include "game/assets/IResourceProviderService.hpp"
#include "game/log/Logger.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/resources/world/TileFileName.hpp"

namespace Quillmere {

namespace {

template <class T>
Task<std::shared_ptr<const T>> Load(std::shared_ptr<IResourceProviderService> resources, std::string file)
{
    const Logger logger = Logger::For<ZoneTriggers>();
    try {
        auto record = co_await resources->LoadAssetAsync<const T>(file);
        if (!record)
            logger.LogWarning("Hotspots: REQUIRED resource {Address} did not load. The feature that reads it will run "
                              "degraded and silent.",
                              file);
        co_return record;
    } catch (const Errors::Error& error) {
        logger.LogWarning("Hotspots: REQUIRED resource {Address} did not load ({Message}). The feature that reads it "
                          "will run degraded and silent.",
                          file, error.what());
        co_return nullptr;
    }
}

Task<std::shared_ptr<const TileEventTile>> LoadTile(std::shared_ptr<IResourceProviderService> resources,
                                                    std::string file)
{
    try {
        co_return co_await resources->LoadAssetAsync<const TileEventTile>(file);
    } catch (const Errors::Error& error) {
        Logger::For<ZoneTriggers>().LogDebug("Hotspots: {Address} not available ({Message}).", file, error.what());
        co_return nullptr;
    }
}

} // namespace

std::shared_ptr<const std::vector<TileEventTrigger>> TriggersFor(std::shared_ptr<const TileEventTile> tile, int chapter)
{
    if (!tile)
        return nullptr;
    const auto found = std::ranges::find(tile->Chapters, chapter, &TileEventChapter::ChapterNumber);
    if (found == tile->Chapters.end() || found->Triggers.empty())
        return nullptr;
    return {tile, &found->Triggers};
}

Task<std::shared_ptr<const ZoneTriggers>> ZoneTriggers::LoadAsync(std::shared_ptr<IResourceProviderService> resources,
                                                                  int zone, std::vector<std::string> tiles, int chapter)
{
    auto loaded = std::make_shared<ZoneTriggers>();
    std::map<GridPlace, int> references;
    if (const auto known = co_await Load<ZoneRef>(resources, fmt::format("Z{:02}REF.DAT", zone))) {
        for (std::size_t i = 0; i < known->Tiles.size(); i++)
            references[{known->Tiles[i].X, known->Tiles[i].Y}] = static_cast<int>(i);
    }
    loaded->_blocks.File = co_await Load<DefFamilyFile<DefBlocEntry>>(resources, "DEF_BLOC.DAT");
    loaded->_fights.File = co_await Load<DefFamilyFile<DefCombEntry>>(resources, "DEF_COMB.DAT");
    loaded->_traps.File = co_await Load<DefFamilyFile<DefTrapEntry>>(resources, "DEF_TRAP.DAT");
    loaded->_dialogs.File = co_await Load<DefFamilyFile<DefDialEntry>>(resources, "DEF_DIAL.DAT");
    loaded->_clears.File = co_await Load<DefFamilyFile<DefDisaEntry>>(resources, "DEF_DISA.DAT");
    loaded->_sets.File = co_await Load<DefFamilyFile<DefEnabEntry>>(resources, "DEF_ENAB.DAT");
    loaded->_towns.File = co_await Load<DefFamilyFile<DefTownEntry>>(resources, "DEF_TOWN.DAT");
    loaded->_buildings.File = co_await Load<DefFamilyFile<DefBkgrEntry>>(resources, "DEF_BKGR.DAT");
    loaded->_ways.File = co_await Load<DefFamilyFile<DefZoneEntry>>(resources, "DEF_ZONE.DAT");
    for (const std::string& name : tiles) {
        const auto tile = co_await LoadTile(resources, name + ".DAT");
        const auto triggers = TriggersFor(tile, chapter);
        if (!triggers)
            continue;
        const auto file = TileFileName::Parse(name); // what a mod's tile says of itself may be left from another one
        const GridPlace place{file.X, file.Y};
        const auto reference = references.find(place);
        loaded->_tiles[place] = std::make_shared<const TileTriggers>(
            TileTriggers{zone, reference == references.end() ? 0 : reference->second, place.X, place.Y, triggers});
    }
    co_return loaded;
}

std::shared_ptr<const TileTriggers> ZoneTriggers::On(GridPlace tile) const
{
    const auto found = _tiles.find(tile);
    return found == _tiles.end() ? nullptr : found->second;
}

template <class Entry>
const Entry* ZoneTriggers::Table<Entry>::Find(const TileEventTrigger& trigger) const
{
    return File && trigger.EntryNumber < File->Records.size() ? &File->Records[trigger.EntryNumber].Payload : nullptr;
}

int ZoneTriggers::DialogOf(const TileEventTrigger& trigger) const
{
    if (trigger.Type == TileEventType::Bloc) {
        const DefBlocEntry* const block = _blocks.Find(trigger);
        return block ? static_cast<int>(block->DialogId) : 0;
    }
    const DefDialEntry* const speech = trigger.Type == TileEventType::Dial ? _dialogs.Find(trigger) : nullptr;
    return speech ? static_cast<int>(speech->DialogId) : 0;
}

const DefBkgrEntry* ZoneTriggers::SceneOf(const TileEventTrigger& trigger) const
{
    if (trigger.Type == TileEventType::Town)
        return _towns.Find(trigger);
    return trigger.Type == TileEventType::Bkgr ? _buildings.Find(trigger) : nullptr;
}

const DefZoneEntry* ZoneTriggers::WayOf(const TileEventTrigger& trigger) const
{
    return trigger.Type == TileEventType::Zone ? _ways.Find(trigger) : nullptr;
}

const DefDisaEntry* ZoneTriggers::ChanceOf(const TileEventTrigger& trigger) const
{
    if (trigger.Type == TileEventType::Enab)
        return _sets.Find(trigger);
    return trigger.Type == TileEventType::Disa ? _clears.Find(trigger) : nullptr;
}

auto ZoneTriggers::EncounterOf(const TileEventTrigger& trigger) const -> std::optional<Encounter>
{
    const auto of = [](const auto* entry) -> std::optional<Encounter> {
        if (!entry)
            return {};
        return Encounter{
            .Number = entry->EncounterNumber,
            .OpeningDialog = static_cast<int>(entry->DialogId1),
            .NoticedDialog = static_cast<int>(entry->DialogId2),
            .Avoidable = entry->Avoidable,
            .Enemies = &entry->EnemySetup,
            .Flights = {&entry->LandingDir1, &entry->LandingDir2, &entry->LandingDir4, &entry->LandingDir8},
        };
    };
    if (trigger.Type == TileEventType::Trap) {
        const DefTrapEntry* const trap = _traps.Find(trigger);
        auto encounter = of(trap);
        if (encounter)
            encounter->Springs = &trap->LandingPrimary;
        return encounter;
    }
    return trigger.Type == TileEventType::Comb ? of(_fights.Find(trigger)) : std::nullopt;
}

} // namespace Quillmere
