/*
 * Owns the state of the running game and refills it in place, so the references that GameSession
 * offers stay bound for its whole life. Initialize checks the save, replaces the values as a
 * whole, loads the tables and timers, applies a chapter's start if there is one, and brings in the
 * party last. Clear resets the values except for a few that outlive a game. The other functions
 * judge whether the party can move or the game is over, place the party, and answer the story's
 * questions through IPartyAnswers.
 */
#include "game/core/session/GameSession.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Numbers.hpp"
#include "game/core/saves/SavedValues.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionValues.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/ChapterData.hpp"
#include "game/records/ContainerLocator.hpp"
#include "game/records/items/ItemIds.hpp"
#include "game/records/rules/FullMap.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/items/InventoryUse.hpp"

namespace Quillmere {

// The members are built in this order and destroyed in reverse, and later ones take references to
// earlier ones. Values has to stay first, and Party after Story and Containers.
struct GameSession::Parts {
    // `party` is the GameSession itself, still under construction at this point. Story may keep
    // the reference but must not ask it anything yet.
    explicit Parts(IPartyAnswers& party) : Story(Values, party) {}

    SessionValues Values;
    StoryValues Story;
    GameClock Clock{Values, Story};
    SessionContainers Containers{Values};
    PartyMembers Party{Values, Story, Containers};
    EncounterRoster Roster;
};

// The references bind to objects inside _parts, which is therefore declared first in the class.
// _lightSpent is declared later and so is destroyed before the clock it is connected to.
GameSession::GameSession()
    : _parts(std::make_unique<Parts>(*this)), Progress(_parts->Values.Progress), Place(_parts->Values.Place),
      Marching(_parts->Values.Marching), Spells(_parts->Values.Spells), Teleport(_parts->Values.Teleport),
      State(_parts->Values.State), Talk(_parts->Values.Talk), Story(_parts->Story), Clock(_parts->Clock),
      Containers(_parts->Containers), Party(_parts->Party), Roster(_parts->Roster),
      _lightSpent(Clock.ItemLightSpent.Connect([this] { BurnLightsDown(); }))
{
}

// Defined here because the unique_ptr can only delete Parts where that type is complete.
GameSession::~GameSession() = default;

void GameSession::Initialize(std::shared_ptr<const SaveGame> saveGame, GameSessionSource source,
                             const ChapterStartData* chapter)
{
    if (!saveGame)
        throw Errors::ArgumentNull("saveGame");
    if (!saveGame->Data)
        throw Errors::Argument("saveGame", "SaveGame has no parsed StateData; cannot hydrate session.");
    const SaveGameData& saved = *saveGame->Data;
    // Points at the state data but shares ownership of the whole save, so the data lives as long
    // as Story keeps the pointer. It has to be made before saveGame is moved away below.
    const std::shared_ptr<const SaveGameStateData> state(saveGame, &saved.StateData);

    _loaded = std::move(saveGame);
    _source = source;
    _savedAt = {}; // GameStateLoader sets it afterwards
    Bookmark.reset();
    const bool underground = Place.CurrentZoneUnderground; // known to the world, not to saves
    // Assigns into the existing objects, which keeps the references of the constructor valid.
    // Everything in Values that has to survive a load must be saved before this line and put back
    // after it, as the underground flag is.
    _parts->Values = SavedValues::Read(*_loaded);
    Place.CurrentZoneUnderground = underground;
    Story.Load(state);
    // Holds taken during the last game must not keep the new party from moving.
    LetPartyGo();

    AutomapVisits.Load(BackingBody());
    EncounterActorStates.Load(BackingBody());
    FoughtTimes.Load(BackingBody());
    VisitedTimes.Load(BackingBody());
    FinishingGold.Load(BackingBody(), SaveGameOffsets::ChapterGoldAmounts);
    Roster.Load(saved.ActorStateData, saved.CombatStateData, saved.WorldStateData.EnemyPartyActorSlots);
    Containers.Load(saved.ZoneContainerStateData);
    Clock.LoadTimers(state->Timers, state->CurrentTimerAmount);
    // Comes after the loads, because it overwrites the chapter, place, time and gold of the save
    // and works out the new time and gold from the loaded ones.
    if (chapter)
        ApplyChapterStart(*chapter);
    Party.Load(*state, BackingBody()); // last: its signal announces the new party
    Loaded.Raise();
}

void GameSession::Clear()
{
    // The event actor and the requests in State outlive the game: they are taken before the calls
    // below and written back at the end.
    const int actor = Marching.EventActor;
    const GameState requests = State;
    _source = GameSessionSource::Unloaded;
    Story.Load(nullptr);
    Party.Clear();
    Containers.Clear();
    Containers.SetObjectInfo(std::make_shared<ObjectInfoSet>());
    // Fields that aren't named here go back to their defaults. The old value is read before the
    // assignment, so it can be carried over.
    Progress = {.LastRestTicks = Progress.LastRestTicks};
    // The same holds here: a new field of SessionPlace is reset by Clear unless it is added to
    // this list.
    Place = {.CurrentZoneUnderground = Place.CurrentZoneUnderground,
             .IsAutoTravelling = Place.IsAutoTravelling,
             .LastSeenStepSpeed = Place.LastSeenStepSpeed,
             .LastSeenGridStride = Place.LastSeenGridStride,
             .MapCameraZ = Place.MapCameraZ,
             .MapCameraZone = Place.MapCameraZone,
             .HeaderWorldX = Place.HeaderWorldX,
             .HeaderWorldY = Place.HeaderWorldY};
    Marching.EventActor = actor;
    State = requests;
}

void GameSession::BurnLightsDown()
{
    for (int character = 0; character < Party.Count(); character++) { // a character who has left may carry a torch, too
        if (const RuntimeContainerPtr pack = Containers.GetActorInventory(character))
            ItemLight::BurnDown(*pack);
    }
}

std::span<const std::byte> GameSession::BackingBody() const
{
    // Empty before the first load. The span looks into _loaded, so it ends when Initialize
    // replaces that save.
    return _loaded ? std::span<const std::byte>(_loaded->TempGameData) : std::span<const std::byte>{};
}

bool GameSession::HasBackingBody() const
{
    return BackingBody().size() == SaveGameOffsets::BodySize;
}

const SaveGameContainerData* GameSession::FixedRecordAt(int zone, int x, int y) const
{
    // Testing _loaded alone is enough, as Initialize refuses a save without Data.
    return ContainerLocator::FindContainerAtLocation(_loaded ? &_loaded->Data->ZoneContainerStateData : nullptr,
                                                     Containers.FixedObjects.get(), zone, x, y, Progress.Chapter);
}

bool GameSession::PartyIsFree() const
{
    return _holds == 0 && Talk.DialogsPlaying == 0 && !PartyIsDown();
}

bool GameSession::PartyIsDown() const
{
    // A pending chapter change takes precedence: with everyone down and a transition waiting, this
    // gives false and the game goes on.
    return Progress.EveryoneIsDown() && Progress.ChapterTransitionPending == 0;
}

bool GameSession::HasEnded() const
{
    // A pending transition alone doesn't end the chapter; Advances decides which values do.
    return PartyIsDown() || ChapterTransition::Advances(Progress.ChapterTransitionPending);
}

void GameSession::PlaceAt(const Location& location)
{
    Place.CurrentZone = Wrap<std::uint8_t>(location.ZoneNumber);
    Place.PositionX = static_cast<int>(WorldPlacement::CentreOf(location.X, location.XOffset));
    Place.PositionY = static_cast<int>(WorldPlacement::CentreOf(location.Y, location.YOffset));
    Place.Rotation = Wrap<std::int16_t>(location.ZRotation);
}

void GameSession::ApplyChapterStart(const ChapterStartData& chapter)
{
    Progress.Chapter = chapter.ChapterNumber;
    PlaceAt(chapter.StartLocation);
    // Replaces the centred position that PlaceAt has just set, so these lines have to follow it.
    // Zone and rotation stay from PlaceAt.
    Place.PositionX = chapter.PositionX;
    Place.PositionY = chapter.PositionY;
    Place.PositionZ = 0;
    Progress.GameTimeIn2Seconds =
        ChapterTransition::NextChapterStart(Progress.GameTimeIn2Seconds) + chapter.GameTimeIn2Seconds;
    // Set after the new time, so that the party begins the chapter as if it had just rested.
    Progress.LastRestTicks = Progress.GameTimeIn2Seconds;
    Place.EnteredZone = 0; // so that monsters begin anew, also in the zone where the last chapter ended
    Progress.PartyGold = ChapterTransition::GoldAfter(Progress.PartyGold, chapter.Gold);
    Spells.CastMenuCasterSlot = Spells.CastMenuSchool = -1;
    Place.MapMarker = chapter.FullMapIcon;
}

void GameSession::PlaceMapMarker(const FullMapPositions& map, const ZoneRef& zoneRef)
{
    // Uses the zone, position and rotation as they stand, so the party has to be placed first.
    Place.MapMarker = map.MarkerFor(Place.CurrentZone, zoneRef, Place.PositionX, Place.PositionY, Place.Rotation);
}

int GameSession::CountCarriedAcrossParty(int objectId)
{
    std::vector<RuntimeContainerPtr> packs;
    // Adds one entry for each active member, even a null one, because HolderSlot is a position in
    // this list. With active characters 0 and 2, slot 1 means character 2.
    for (const int character : Marching.ActivePartyIndices)
        packs.push_back(Containers.GetActorInventory(character));
    const auto holding = InventoryQuery::CountAcrossParty(packs, Containers.SharedKeysInventory().get(), objectId);
    // Asking also has an effect: the holder becomes the event actor. When nobody holds the object,
    // the event actor stays as it was.
    if (holding.HolderSlot >= 0)
        Marching.EventActor = Marching.ActivePartyIndices[holding.HolderSlot];
    return holding.Units;
}

bool GameSession::PartyCarriesNote(int note)
{
    return Containers.PartyCarriesNote(note);
}

// Most checks give 1 or 0, and check 12 gives an amount. A number without a case, such as 7, gives
// none, which callers can tell from a 0.
std::optional<int> GameSession::PartyCheckValue(int check)
{
    using enum ActorCondition;
    constexpr int pass = 89;
    constexpr int plateArmour = 48;
    constexpr int goodCondition = 70;
    constexpr int enoughArmour = 5;
    constexpr std::array stash{3, 1308000, 1002400}; // zone, x, y
    constexpr std::array poisonedStashes{std::array{5, 1487611, 1119559}, std::array{5, 1487611, 1117984},
                                         std::array{5, 1487674, 1116220}};

    const auto& party = Marching.ActivePartyIndices;
    // all_of is true for an empty list, so without the first test checks 1 and 11 would pass with
    // no party at all.
    const auto everyone = [&](auto holds) { return !party.empty() && std::ranges::all_of(party, holds); };
    const auto countAt = [&](const std::array<int, 3>& place, int object) {
        return Containers.ContainerCountOf(place[0], place[1], place[2], object);
    };
    switch (check) {
    case 1:
        return everyone([&](int character) { return Party.RankOf(character, Starving) > 0; });
    case 2:
        return std::ranges::any_of(party, [&](int character) { return Party.RankOf(character, Plagued) > 0; });
    case 3:
        // The comparison is strict: five pieces in good condition aren't enough, six are.
        return InventoryQuery::CountAtConditionAtLeast(Containers.ActivePartyPacks(), plateArmour, goodCondition) >
               enoughArmour;
    case 4:
        return InventoryQuery::CountNeedingRepair(Containers.ActivePartyPacks(), *Containers.ObjectInfo()) > 0;
    case 5:
        // All three stashes must hold poisoned rations; two of three give 0.
        return std::ranges::all_of(poisonedStashes,
                                   [&](const auto& at) { return countAt(at, ItemIds::PoisonedRations) > 0; });
    case 6:
        return Containers.EquippedOfType(2, ObjectType::Staff) && Containers.EquippedOfType(1, ObjectType::Sword);
    case 9:
        return Party.AnyoneAfflicted(party);
    case 10:
        // Any difference between a member's pool and its maximum is enough, even when nobody is
        // afflicted.
        return Party.AnyoneAfflicted(party) || std::ranges::any_of(party, [&](int character) {
                   return Party.EffectivePool(character) != Party.EffectivePoolMax(character);
               });
    case 11:
        return everyone([&](int character) { return Containers.CountCarriedBy(character, pass) > 0; });
    case 12:
        // Returns the count itself, so 7 rations give 7, while the next check gives 1 for any
        // amount.
        return countAt(stash, ItemIds::Rations);
    case 13:
        return countAt(stash, ItemIds::PoisonedRations) > 0 || countAt(stash, ItemIds::SpoiledRations) > 0;
    default:
        return {};
    }
}

} // namespace Quillmere
