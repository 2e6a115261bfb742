#pragma once

#include "game/records/saves/SaveGameActorData.hpp"
#include "game/records/world/DefFamily.hpp"
#include "game/records/world/TileEventTile.hpp"
#include "game/rules/party/ActorStat.hpp"
#include "game/world/model/rules/EncounterTables.hpp"

/// What happens before and after a fight, and when its monsters are clicked. Rolls are from 0 to 99.
namespace Quillmere {

/// Whether the party sneaks past an encounter.
namespace CombatEncounterAvoidance {

inline constexpr int Stat = static_cast<int>(ActorAttribute::Stealth);
inline constexpr int TrainingOnSuccess = 1;

/// Whether the party can never sneak past the encounter.
bool IsWhitelisted(int encounter);
/// An avoidable encounter must have been scouted. For any other, the spell Wyrmlight must be active.
constexpr bool MayAttempt(bool avoidable, bool scouted, bool wyrmlightActive, bool whitelisted)
{
    return !whitelisted && (avoidable ? scouted : wyrmlightActive);
}
int Chance(int partyStealth, bool avoidable, bool wyrmlightActive);

} // namespace CombatEncounterAvoidance

/// Which side of a fight strikes first.
namespace CombatEncounterOpening {

inline constexpr int TrainingOnSurprise = 1;

enum class Opening { PartySurprises, NoSurprise, NotRecent };

/// Whether the player has clicked the monsters from afar within the last half hour.
bool WasRecentlyVisited(std::int64_t gameTime, std::int64_t visitedTime);
constexpr Opening Resolve(bool recentlyVisited, int rollUnder100, int partyStealth)
{
    if (!recentlyVisited)
        return Opening::NotRecent;
    // As in the old game, even a stealth of 0 succeeds once in a hundred times
    return partyStealth >= rollUnder100 ? Opening::PartySurprises : Opening::NoSurprise;
}
constexpr bool PartyHasTheDrop(Opening opening)
{
    return opening == Opening::PartySurprises;
}

} // namespace CombatEncounterOpening

/// What the end of a fight means, and where a party that has fled comes to stand.
namespace EncounterAftermath {

enum class Outcome { Nothing, Resolved, PartyMoved, Unhandled };
BOOST_DESCRIBE_ENUM(Outcome, Nothing, Resolved, PartyMoved, Unhandled)

Outcome OutcomeFor(int enemiesAlive, int partyAlive, bool partyFled);
/// The side from which the party came to the trigger: north is 1, west 2, south 4, east 8. 1 without a trigger.
int ApproachDirection(const TileEventTrigger* trigger, int partyTileX, int partyTileY, std::int64_t partyWorldX,
                      std::int64_t partyWorldY);
Landing LandingFor(int direction);

} // namespace EncounterAftermath

/// What a victory changes in the story.
namespace EncounterCompletion {

/// Encounters that count together: a party that has fought them all earns the flag.
struct Group {
    int Flag;
    std::span<const int> Members;
};

/// The dialogue to show after the victory; 0 for none.
int DialogAfterDefeat(int encounter);
bool ReArmsWhenDefeated(int encounter);
std::span<const Group> Groups();
/// The first group that lists the encounter, or -1.
int GroupOf(int encounter);
/// The flag of the encounter's group once the party has fought them all; else 0.
int GroupFlagEarnedBy(int encounter, const std::function<bool(int encounter)>& isFought);
bool HasFollowup(int encounter); // unused

} // namespace EncounterCompletion

/// Counts an encounter as beaten without a fight.
namespace EncounterDefeat {

inline constexpr int AllEncounters = 0;

struct Result {
    int RecordsMarked = 0;
    int ActorsStopped = 0;
    std::vector<int> ActorsKilled; // actor slots in the save
};

constexpr bool Matches(int filterEncounterId, int recordEncounterId)
{
    return filterEncounterId == AllEncounters || filterEncounterId == recordEncounterId;
}
Result ApplyToRecord(EncounterObjectStates& states, int refPair, int recordIndex, std::span<const std::int16_t> roster,
                     const std::function<bool(int rosterSlot)>& isAlive,
                     const std::function<void(int rosterSlot)>& kill);

} // namespace EncounterDefeat

/// Restores the monsters of an encounter that comes back.
namespace EncounterRearm {

/// False when there was nothing to heal.
bool HealToFull(ActorStats& stats);
SaveGameCombatData WithStatusReset(SaveGameCombatData record);

} // namespace EncounterRearm

namespace EncounterReset {

constexpr bool CarriesEncounter(TileEventType type)
{
    return type == TileEventType::Comb || type == TileEventType::Trap;
}

} // namespace EncounterReset

/// Searching the bodies that a fight has left. `slot` counts the monsters of all encounters on a tile.
namespace EncounterCorpseLoot {

constexpr int RecordIndexOf(int slot) // unused
{
    return slot / EncounterActorPersistence::SlotsPerRecord;
}
constexpr int RosterSlotOf(int slot) // unused
{
    return slot % EncounterActorPersistence::SlotsPerRecord;
}
/// How far away a searched body may lie, in world units.
constexpr int Reach(bool underground)
{
    return underground ? 2500 : 7000;
}
constexpr int LootDialogFor(int ownDialog)
{
    return ownDialog != 0 ? ownDialog : 78;
}

} // namespace EncounterCorpseLoot

/// What the player is told on clicking an encounter's monsters from afar.
namespace EncounterGroupHint {

enum class Outcome { Nothing, NotNoticed, TooMany, RecordDialog, PickedOut, AlreadyPicked };

Outcome Resolve(bool isPrimary, int record, bool gatesPass, std::int64_t visitedAt, std::int64_t now);
int DialogFor(Outcome outcome);

} // namespace EncounterGroupHint

} // namespace Quillmere
