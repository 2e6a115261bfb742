#pragma once

#include "engine/base/HoldCount.hpp"
#include "game/core/session/IPartyAnswers.hpp"
#include "game/rules/ChapterTransition.hpp"
#include "game/world/model/rules/EncounterTables.hpp"

#include <filesystem>
#include <memory>
#include <string>

namespace Quillmere {

class EncounterRoster;
class GameClock;
class PartyMembers;
class PendingTeleport;
class SessionContainers;
class StoryValues;
struct ChapterStartData;
struct FullMapPositions;
struct GameState;
struct Location;
struct MarchingParty;
struct PartySpells;
struct SaveGame;
struct SaveGameContainerData;
struct SessionPlace;
struct StoryProgress;
struct TalkState;
struct ZoneRef;

enum class GameSessionSource { Unloaded, NewGame, LoadSave };

/// The state of the running game, as saves store it. This object lives as long as the process, and loading refills it.
/// Include the headers of the parts that you use.
class GameSession final : public IPartyAnswers {
    struct Parts;
    const std::unique_ptr<Parts> _parts;

public:
    GameSession();
    ~GameSession() override;

    StoryProgress& Progress;
    SessionPlace& Place;
    MarchingParty& Marching;
    PartySpells& Spells;
    PendingTeleport& Teleport;
    GameState& State;
    TalkState& Talk;
    StoryValues& Story;
    GameClock& Clock;
    SessionContainers& Containers;
    PartyMembers& Party;
    EncounterRoster& Roster;
    EncounterVisitTable AutomapVisits;
    EncounterObjectStates EncounterActorStates;
    EncounterFoughtTimes FoughtTimes;
    EncounterVisitedTimes VisitedTimes;
    ChapterFinishingGold FinishingGold;

    /// Raised before a save, so that the world notes where its monsters stand.
    Signal<> SnapshotEncounterActors;

    bool IsActive() const { return _source != GameSessionSource::Unloaded; }
    GameSessionSource Source() const { return _source; }

    /// Raised when another game has been loaded or begun.
    Signal<> Loaded;
    /// With `chapter`, the party begins that chapter. Throws Argument for an incomplete save, before anything changes.
    void Initialize(std::shared_ptr<const SaveGame> saveGame, GameSessionSource source,
                    const ChapterStartData* chapter = nullptr);
    /// Ends the running game without raising `Loaded`.
    void Clear();

    /// Keeps the player from moving the party while the connection lives.
    Connection HoldParty() { return _holds.Begin(); }
    /// Ends all holds that HoldParty has begun.
    void LetPartyGo() { _holds = {}; }
    /// Whether the player can move the party: no hold, no dialogue, and someone is conscious.
    bool PartyIsFree() const;
    /// Whether all members are near death, which ends the game. False at a chapter's end: the next one heals them.
    bool PartyIsDown() const;
    /// Whether the chapter or the game is over. Rooms and packs close then, and the road leads on.
    bool HasEnded() const;

    /// Where the game was last saved or loaded; none for a new game. Setting a bookmark doesn't change it.
    struct SaveLocation {
        std::string Directory;
        int Slot = -1;
        // The file's time, to notice that another computer has changed the save.
        std::optional<std::filesystem::file_time_type> WrittenAt;

        bool operator==(const SaveLocation&) const = default;
    };
    const std::optional<SaveLocation>& SavedAt() const { return _savedAt; }
    void SetSaveLocation(std::string directoryName, int slot,
                         std::optional<std::filesystem::file_time_type> writtenAt = {})
    {
        _savedAt = {std::move(directoryName), slot, writtenAt};
    }
    /// The bookmark that this game has set or was loaded from.
    std::optional<SaveLocation> Bookmark;

    /// The body of the save that was loaded. The next save is a patched copy of it.
    std::span<const std::byte> BackingBody() const;
    bool HasBackingBody() const;

    /// The record of a chest, door or sign at this place: from the save, else from OBJFIXED.DAT. Null when there is
    /// none. Valid until another game is loaded.
    const SaveGameContainerData* FixedRecordAt(int zone, int x, int y) const;

    void PlaceAt(const Location& location);
    void ApplyChapterStart(const ChapterStartData& chapter);
    void PlaceMapMarker(const FullMapPositions& map, const ZoneRef& zoneRef);

    std::optional<int> PartyCheckValue(int check) override;
    int CountCarriedAcrossParty(int objectId) override;
    bool PartyCarriesNote(int note) override;

private:
    void BurnLightsDown();

    Connection _lightSpent;
    HoldCount _holds;
    GameSessionSource _source = GameSessionSource::Unloaded;
    std::shared_ptr<const SaveGame> _loaded;
    std::optional<SaveLocation> _savedAt;
};

} // namespace Quillmere
