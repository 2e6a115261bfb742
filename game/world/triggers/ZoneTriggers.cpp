/*
 * Gathers what the triggers of a zone need: the triggers of its tiles for one chapter, and the
 * definition records that their entry numbers point to. Load fills both, and the result is
 * read-only afterwards. A caller takes a trigger from a tile and resolves it through Find, which
 * matches the trigger's type with the record file of that kind. Files that don't load become null
 * pointers, so lookups come back empty instead of failing.
 */
#include "game/world/triggers/ZoneTriggers.hpp"

#include "engine/base/Errors.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/log/Logger.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/resources/world/TileFileName.hpp"

namespace Quillmere {

namespace {

// Gives null both when the provider returns nothing and when it throws an Errors::Error, with a
// warning in either case, so one missing file doesn't stop the others from loading.
template <class T>
std::shared_ptr<const T> LoadRecord(IResourceProviderService& resources, const std::string& file)
{
    const Logger logger = Logger::For<ZoneTriggers>();
    try {
        auto record = resources.Load<const T>(file);
        if (!record)
            logger.LogWarning("Hotspots: REQUIRED resource {Address} did not load. The feature that reads it will run "
                              "degraded and silent.",
                              file);
        return record;
    } catch (const Errors::Error& error) {
        logger.LogWarning("Hotspots: REQUIRED resource {Address} did not load ({Message}). The feature that reads it "
                          "will run degraded and silent.",
                          file, error.what());
        return nullptr;
    }
}

// The tuple argument serves only to deduce the entry types; its values aren't used. Each type
// names its own file through Kind.File.
template <class... Entry>
std::tuple<std::shared_ptr<const DefFamilyFile<Entry>>...> LoadDefinitions(IResourceProviderService& resources,
                                                                           std::tuple<Entry...>)
{
    return std::tuple{LoadRecord<DefFamilyFile<Entry>>(resources, std::string(Entry::Kind.File))...};
}

} // namespace

// Unlike LoadRecord, this logs a failure only as a debug message, and passes on a null from the
// provider without a word.
std::shared_ptr<const TileEventTile> LoadTile(IResourceProviderService& resources, const std::string& file,
                                              std::string_view reader)
{
    try {
        return resources.Load<const TileEventTile>(file);
    } catch (const Errors::Error& error) {
        Logger::For<ZoneTriggers>().LogDebug("{Reader}: {Address} not available ({Message}).", reader, file,
                                             error.what());
        return nullptr;
    }
}

std::shared_ptr<const std::vector<TileEventTrigger>> TriggersFor(const std::shared_ptr<const TileEventTile>& tile,
                                                                 int chapter)
{
    if (!tile)
        return nullptr;
    const auto found = std::ranges::find(tile->Chapters, chapter, &TileEventChapter::ChapterNumber);
    if (found == tile->Chapters.end() || found->Triggers.empty())
        return nullptr;
    // Shares ownership of the tile but points at the list inside it, so whoever holds the list
    // keeps the whole tile alive. No triggers are copied.
    return {tile, &found->Triggers};
}

std::shared_ptr<const ZoneTriggers> ZoneTriggers::Load(IResourceProviderService& resources, int zone,
                                                       const std::vector<std::string>& tiles, int chapter)
{
    auto loaded = std::make_shared<ZoneTriggers>();
    std::map<GridPlace, int> references;
    // A tile's position in this file becomes its reference, counted from 0. The zone number is
    // padded to two digits, so zone 1 reads Z01REF.DAT.
    if (const auto known = LoadRecord<ZoneRef>(resources, fmt::format("Z{:02}REF.DAT", zone))) {
        for (std::size_t i = 0; i < known->Tiles.size(); i++)
            references[{known->Tiles[i].X, known->Tiles[i].Y}] = static_cast<int>(i);
    }
    loaded->_definitions = LoadDefinitions(resources, DefEntries());
    for (const std::string& name : tiles) {
        const auto tile = LoadTile(resources, name + ".DAT", "Hotspots");
        const auto triggers = TriggersFor(tile, chapter);
        // Tiles without triggers get no entry, which is why On can give null for a tile of this
        // zone.
        if (!triggers)
            continue;
        const auto file =
            TileFileName::Parse(name); // a mod's file may still hold the place of the tile that it was copied from
        const GridPlace place{file.X, file.Y};
        const auto reference = references.find(place);
        loaded->_tiles[place] = std::make_shared<const TileTriggers>(
            TileTriggers{zone, reference == references.end() ? 0 : reference->second, place.X, place.Y, triggers});
    }
    return loaded;
}

std::shared_ptr<const TileTriggers> ZoneTriggers::On(GridPlace tile) const
{
    const auto found = _tiles.find(tile);
    return found == _tiles.end() ? nullptr : found->second;
}

// The result points into the loaded file, so it must not outlive the owner of that file.
template <class Entry>
const Entry* ZoneTriggers::Find(const TileEventTrigger& trigger) const
{
    const File<Entry>& file = std::get<File<Entry>>(_definitions);
    // The file is tested before its records are, as it is null when it failed to load. With 5
    // records, entry numbers 0 to 4 are accepted.
    const bool isDefined = trigger.Type == Entry::Kind.Trigger && file && trigger.EntryNumber < file->Records.size();
    return isDefined ? &file->Records[trigger.EntryNumber].Payload : nullptr;
}

int ZoneTriggers::DialogOf(const TileEventTrigger& trigger) const
{
    // A trigger has one type, so at most one of the two lookups succeeds.
    if (const DefBlocEntry* const block = Find<DefBlocEntry>(trigger))
        return static_cast<int>(block->DialogId);
    const DefDialEntry* const speech = Find<DefDialEntry>(trigger);
    return speech ? static_cast<int>(speech->DialogId) : 0;
}

const DefBkgrEntry* ZoneTriggers::SceneOf(const TileEventTrigger& trigger) const
{
    // A town's entry also serves as a DefBkgrEntry, so callers can treat towns and buildings
    // alike.
    const DefTownEntry* const town = Find<DefTownEntry>(trigger);
    return town ? town : Find<DefBkgrEntry>(trigger);
}

const DefZoneEntry* ZoneTriggers::ZoneExitOf(const TileEventTrigger& trigger) const
{
    return Find<DefZoneEntry>(trigger);
}

const DefDisaEntry* ZoneTriggers::ChanceOf(const TileEventTrigger& trigger) const
{
    const DefEnabEntry* const sets = Find<DefEnabEntry>(trigger);
    return sets ? sets : Find<DefDisaEntry>(trigger);
}

auto ZoneTriggers::EncounterOf(const TileEventTrigger& trigger) const -> std::optional<Encounter>
{
    // Fills the fields that traps and fights have in common. The entry captured by reference is
    // the record in the loaded file, not a local, so FleeLanding still works after this method has
    // returned. Its return type is spelled out because the lambda would otherwise return a copy,
    // and the caller would get a reference to a temporary.
    const auto of = [](const auto& entry) {
        return Encounter{
            .Number = entry.EncounterNumber,
            .OpeningDialog = static_cast<int>(entry.DialogId1),
            .NoticedDialog = static_cast<int>(entry.DialogId2),
            .Avoidable = entry.Avoidable,
            .Enemies = &entry.EnemySetup,
            .FleeLanding = [&entry](Landing side) -> const LandingPosition& { return entry.LandingFor(side); },
        };
    };
    if (const DefTrapEntry* const trap = Find<DefTrapEntry>(trigger)) {
        auto encounter = of(*trap);
        encounter.TrapLanding = &trap->LandingPrimary;
        return encounter;
    }
    // Triggers of other kinds, and those whose entry isn't defined, end up as nullopt.
    const DefCombEntry* const fight = Find<DefCombEntry>(trigger);
    return fight ? std::optional(of(*fight)) : std::nullopt;
}

} // namespace Quillmere
