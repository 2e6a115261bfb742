/*
 * Fills the game session from the new-game file, a save among the resources or a save on disk, and
 * moves a running session on to another chapter. The ways of loading meet in Hydrate, which checks
 * the save and loads all it needs before it changes the session, so a refused save leaves the
 * session as it was. New games and chapter changes then share SetUpChapter. Bad data is logged and
 * answered with false, while a blank key or path throws.
 */
#include "game/core/saves/GameStateLoader.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/combat/view/CombatPanelLayout.hpp"
#include "game/content/mods/ModItemCatalogSource.hpp"
#include "game/core/saves/BookmarkSave.hpp"
#include "game/core/session/ChapterBelongings.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IChapterSetup.hpp"
#include "game/records/ChapterData.hpp"
#include "game/records/FixedObjectSet.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/rules/items/ObjectInfoCatalog.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/text/UiStringLoader.hpp"

namespace Quillmere {

namespace {

void RequireText(std::string_view text, std::string_view parameter, std::string message)
{
    // Nothing but blanks counts as no text, and so does an empty string.
    if (text.find_first_not_of(" \t\r\n") == text.npos)
        throw Errors::Argument(std::string(parameter), std::move(message));
}

} // namespace

bool GameStateLoader::LoadNewGame()
{
    const std::string key(SaveGameExtractor::NewGame);
    _logger.LogInformation("Loading {Key} for a new game.", key);
    if (!LoadByKey(key, GameSessionSource::NewGame))
        return false;
    // Hydrate has just filled the session, so this is the chapter the new game starts in.
    const int chapter = _session->Progress.Chapter;
    ChapterBelongings::BeforeChapterData(*_session, chapter);
    SetUpChapter(chapter);
    // False here comes after the session was replaced, so the caller can't count on the earlier
    // game still being there.
    return !_session->Marching.ActivePartyIndices.empty();
}

bool GameStateLoader::LoadFromSave(const std::string& saveGameAddressableKey)
{
    RequireText(saveGameAddressableKey, "saveGameAddressableKey", "Save key must be provided.");
    _logger.LogInformation("Loading save game {Key}.", saveGameAddressableKey);
    return LoadByKey(saveGameAddressableKey, GameSessionSource::LoadSave);
}

bool GameStateLoader::LoadFromFile(const std::string& filePath)
{
    RequireText(filePath, "filePath", "File path must be provided.");
    _logger.LogInformation("Loading save game from {Path}.", filePath);
    const Path file = filePath;
    // Read before the contents, so that if the file is rewritten meanwhile, the noted time isn't
    // newer than what was loaded.
    const auto writtenAt = BookmarkSave::WrittenAt(file);
    SavePtr save;
    try {
        // Files above the size limit are no saves and shall not fill the memory.
        const Data bytes = ReadFile(file, BookmarkSave::MostBytes);
        Stream stream = Stream::Over(bytes);
        save = SaveGameExtractor::ExtractShared(file.filename().string(), stream);
    } catch (const Error&) {
        _logger.LogError(std::current_exception(), "Exception loading save game from {Path}.", filePath);
        return false;
    }
    if (!Hydrate(save, filePath, GameSessionSource::LoadSave))
        return false;
    // Only the name of the last folder: "Games/SAVE07.GAM" gives "Games" and slot 7. A file with
    // another name still loads, but no save location is set for it.
    const std::string folder = file.parent_path().filename().string();
    const auto slot = BookmarkSave::ParseSlot(file.filename().string());
    if (slot && !folder.empty())
        _session->SetSaveLocation(folder, *slot, writtenAt);
    // An empty slot never equals 0, so only SAVE00.GAM becomes the bookmark. SavedAt is read after
    // the location has been set above.
    if (slot == BookmarkSave::Slot)
        _session->Bookmark = _session->SavedAt();
    return true;
}

bool GameStateLoader::ApplyChapterStart(int chapterNumber)
{
    // Loaded before anything is changed, so a missing chapter leaves the session untouched.
    const auto chapter = LoadChapterStart(chapterNumber);
    if (!chapter)
        return false;
    // Must run while the session still has the old chapter's state, which the next call replaces.
    ChapterBelongings::BeforeChapterData(*_session, chapterNumber);
    _session->ApplyChapterStart(*chapter);
    // Comes before the setup, or globals set there for the new chapter would be wiped again.
    _session->Story.ClearChapterGlobals();
    SetUpChapter(chapterNumber);
    return true;
}

// The end of every chapter start, for a new game as for a later chapter. It expects the chapter's
// data to be in the session already.
void GameStateLoader::SetUpChapter(int chapterNumber)
{
    ChapterBelongings::AfterChapterData(*_session, chapterNumber);
    _chapters->RunChapterSetup(chapterNumber);
    // After the setup, so that it judges the party as the setup has left it.
    _session->Party.HealIfNobodyStands();
    // Last, so that changes made by the steps above don't remain marked.
    _session->Marching.PartyDirtyFlags = 0;
}

bool GameStateLoader::LoadByKey(const std::string& key, GameSessionSource source)
{
    // A missing resource arrives as null, which Validate reports.
    return Hydrate(_resources->Load<const SaveGame>(key), key, source);
}

/// Asks less of the file of a new game: its header means nothing, and the first chapter says who travels.
bool GameStateLoader::Validate(const SaveGame* save, const std::string& name, GameSessionSource source) const
{
    const bool isNew = source == GameSessionSource::NewGame;
    // The order matters: the save must exist before its version is read, and Data before the party
    // inside it.
    if (!save)
        _logger.LogError("Failed to load {Key}: resource not found.", name);
    else if (!isNew && !save->IsSupportedVersion())
        _logger.LogError("Save {Key} has unsupported version {Version} (expected {Expected}).", name, save->Version,
                         SaveGame::SupportedVersion);
    else if (!save->Data)
        _logger.LogError("Save {Key} has no parsed StateData.", name);
    else if (!isNew && !save->Data->StateData.HasParty())
        _logger.LogError("Save {Key} has nobody in its party.", name);
    else
        return true;
    return false;
}

std::shared_ptr<const ChapterStartData> GameStateLoader::LoadChapterStart(int chapterNumber)
{
    // Chapter 3 is read from "CHAP3.DAT", without padding, unlike the zone tables.
    const std::string key = fmt::format("CHAP{}.DAT", chapterNumber);
    auto chapter = _resources->Load<const ChapterStartData>(key);
    if (!chapter)
        _logger.LogError("Failed to load chapter data {Key}: resource not found or malformed.", key);
    return chapter;
}

/// The items, as this run's mods change them.
static std::shared_ptr<const ObjectInfoSet> WithMods(std::shared_ptr<const ObjectInfoSet> objects, const Logger& logger)
{
    auto sources = ModItemCatalogSource::FromLayers(*objects, logger);
    // Without mods the loaded set itself is handed on, and nothing is copied.
    if (sources.empty())
        return objects;
    // The game's own items join the merge as the first source, so that items no mod touches are
    // kept.
    sources.insert(sources.begin(), ObjectInfoCatalog::BaseSource(*objects));
    const MergedCatalog<ObjectInfo> merged(sources);
    if (const auto changed = merged.Overrides().size())
        logger.LogInformation("Item catalog: {Count} entr(ies) overridden by a mod source.", changed);
    // The loaded set is shared and const, so the merged items go into a copy. Whatever else the
    // set holds is kept; only its items are replaced.
    auto all = std::make_shared<ObjectInfoSet>(*objects);
    all->Items.clear();
    for (const auto& winner : merged.Entries())
        all->Items.push_back(winner.Value);
    return all;
}

bool GameStateLoader::Hydrate(SavePtr save, const std::string& name, GameSessionSource source)
{
    if (!Validate(save.get(), name, source))
        return false;
    // Stays null for a loaded save, which brings its own state; the zone below and Initialize both
    // depend on that.
    std::shared_ptr<const ChapterStartData> chapter;
    if (source == GameSessionSource::NewGame) {
        chapter = LoadChapterStart(save->Data->StateData.ChapterNumber);
        if (!chapter)
            return false;
    }
    // A new game begins where its first chapter says, not where the file says. Zone 4 gives
    // "Z04.TBL".
    const int zone = chapter ? chapter->StartLocation.ZoneNumber : save->Data->StateData.CurrentZoneNumber;
    const std::string table = fmt::format("Z{:02}.TBL", zone);
    // Loaded only to learn whether the zone exists; the table itself isn't used here.
    if (!_resources->Load<const ZoneTable>(table)) {
        _logger.LogError("{Key} can't be played: there is no zone {Table}.", name, table);
        return false;
    }
    const std::string objectInfo = "OBJINFO.DAT";
    auto objects = _resources->Load<const ObjectInfoSet>(objectInfo);
    // Items are required, while the names and fixed objects below may be missing: those give a
    // warning and are passed on as null.
    if (!objects) {
        _logger.LogError("Failed to load object info {Key}: resource not found or malformed.", objectInfo);
        return false;
    }
    objects = WithMods(std::move(objects), _logger);
    const std::string creatureNames = "MNAMES.DAT";
    auto names = _resources->Load<const CreatureNames>(creatureNames);
    if (!names)
        _logger.LogWarning("Creature names {Key} not found; dialog creature tokens will resolve to nothing.",
                           creatureNames);
    auto fixedObjects = _resources->Load<const FixedObjectSet>("OBJFIXED.DAT");
    if (!fixedObjects)
        _logger.LogWarning("OBJFIXED.DAT did not load; fixed-object placements fall back to the save alone.");

    // From here on nothing fails.
    GameSession& session = *_session;
    // The items, fixed objects and names go in before Initialize, so they are in place when the
    // save is taken over.
    session.Containers.SetObjectInfo(std::move(objects));
    session.Containers.FixedObjects = std::move(fixedObjects);
    session.Roster.SetCreatureNames(std::move(names));
    // The save is moved away here and mustn't be used below, so the log takes its values from the
    // session. The chapter is lent as a plain pointer, and this function holds it until it
    // returns.
    session.Initialize(std::move(save), source, chapter.get());
    UiStringLoader::Install(*_resources, *LanguagePacks::Current(), _logger);
    CombatPanelLayout::Install(_resources);

    _logger.LogInformation("GameSession hydrated from {Key}: chapter {Chapter}, zone {Zone}, world ({WX},{WY}), gold "
                           "{Gold}, mapMarker ({MX}%,{MY}% icon {Icon} vis {Vis}), party [{Party}].",
                           name, session.Progress.Chapter, session.Place.CurrentZone, session.Place.WorldX(),
                           session.Place.WorldY(), session.Progress.PartyGold, session.Place.MapMarker.XPercent,
                           session.Place.MapMarker.YPercent, session.Place.MapMarker.IconIndex,
                           session.Place.MapMarker.Visible,
                           fmt::format("{}", fmt::join(session.Party.ActivePartyMemberNames(), ", ")));
    return true;
}

} // namespace Quillmere
