#pragma once

#include "game/core/session/HoldCount.hpp"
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

/// The running game: all that a save keeps, while it changes. There is one for the life of the process; loading fills
/// it anew. Its parts have headers of their own, for those who use them.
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

    /// Raised before a save: whoever moves the world's monsters notes where they stand.
    Signal<> SnapshotEncounterActors;

    bool IsActive() const { return _source != GameSessionSource::Unloaded; }
    GameSessionSource Source() const { return _source; }

    /// Another game has taken the place of the one before.
    Signal<> Loaded;
    /// With the chapter, the game is at its beginning. Throws Argument for a save that was not read whole; nothing has
    /// changed then.
    void Initialize(std::shared_ptr<const SaveGame> saveGame, GameSessionSource source,
                    const ChapterStartData* chapter = nullptr);
    /// There is no running game any more. Nobody hears of it.
    void Clear();

    // Who leads the party
    /// Whoever occupies the party keeps this meanwhile: a town, a camp, a thing that answers a click.
    Connection HoldParty() { return _holds.Begin(); }
    /// Ends all holds. So does another game.
    void LetPartyGo() { _holds = {}; }
    /// Whether the player may lead it on: it stands, nobody holds it, and no dialogue plays.
    bool PartyIsFree() const;
    /// Nobody is left standing. When the chapter ends, the next one heals them.
    bool PartyIsDown() const;

    /// Where the game was last saved or restored; a new game has no such place. Setting a bookmark doesn't change it.
    struct SaveLocation {
        std::string Directory;
        int Slot = -1;
        // What lies there is another game when another computer has played on in it since.
        std::optional<std::filesystem::file_time_type> WrittenAt;

        bool operator==(const SaveLocation&) const = default;
    };
    const std::optional<SaveLocation>& SavedAt() const { return _savedAt; }
    void SetSaveLocation(std::string directoryName, int slot,
                         std::optional<std::filesystem::file_time_type> writtenAt = {})
    {
        _savedAt = {std::move(directoryName), slot, writtenAt};
    }
    /// The bookmark that this game has set, or was restored from.
    std::optional<SaveLocation> Bookmark;

    /// The body of the save that was loaded. The next save is a patched copy of it.
    std::span<const std::byte> BackingBody() const;
    bool HasBackingBody() const;

    /// What the save, or else the world's beginning, says of a thing at a place: its words, its lock, its door. Null
    /// for nothing; good until another game is loaded.
    const SaveGameContainerData* FixedRecordAt(int zone, int x, int y) const;

    void PlaceAt(const Location& location);
    void ApplyChapterStart(const ChapterStartData& chapter);
    /// Puts the party's mark where it belongs on the full map.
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
