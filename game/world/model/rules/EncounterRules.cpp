/*
 * Answers questions about encounters from fixed lists and small formulas: the odds of sneaking
 * past, what a finished fight leads to, and which text a click on the monsters gets. The functions
 * keep no state of their own; the few that change something do so through the references and
 * callbacks they are given.
 */
#include "game/world/model/rules/EncounterRules.hpp"

#include "game/records/state/GameTime.hpp"
#include "game/records/world/WorldPlacement.hpp"

namespace Quillmere {

namespace {

bool Contains(std::span<const int> list, int value)
{
    return std::ranges::find(list, value) != list.end();
}

constexpr int SpeakingEncounter = 74;

// Read by both IsWhitelisted and ReArmsWhenDefeated, so a number added here also bars the party
// from sneaking past.
constexpr int ReArmingEncounters[] = {235, 245, 291, 293, 335, 337, 338, 375, 410, 429, 430};

} // namespace

bool CombatEncounterAvoidance::IsWhitelisted(int encounter)
{
    return encounter == 151 || encounter == 152 || Contains(ReArmingEncounters, encounter);
}

int CombatEncounterAvoidance::Chance(int partyStealth, bool avoidable, bool wyrmlightActive)
{
    constexpr int ceiling = 90;
    constexpr int bonusPercent = 30;
    int chance = partyStealth;
    // The bonus lifts a stealth to 90 at most, while a higher one stays as it is: 60 gives 60 + 18
    // = 78, 75 gives 90 and 95 stays 95. For an avoidable encounter, Wyrmlight then halves the gap
    // to 100, so 78 becomes 89.
    if (chance < ceiling)
        chance = std::min(chance + chance * bonusPercent / 100, ceiling);
    return avoidable && wyrmlightActive ? chance + (100 - chance) / 2 : chance;
}

bool CombatEncounterOpening::WasRecentlyVisited(std::int64_t gameTime, std::int64_t visitedTime)
{
    constexpr int ticksPerMinute = 30;
    constexpr int minutes = 30;
    const std::int64_t since = gameTime - visitedTime;
    // The division drops the remainder, so 929 ticks still count as 30 minutes and 930 don't. A
    // visit later than the game time doesn't count.
    return since >= 0 && since / ticksPerMinute <= minutes;
}

EncounterAftermath::Outcome EncounterAftermath::OutcomeFor(int enemiesAlive, int partyAlive, bool partyFled)
{
    if (partyFled)
        return Outcome::PartyMoved;
    return enemiesAlive == 0 && partyAlive > 0 ? Outcome::Resolved : Outcome::Nothing;
}

int EncounterAftermath::ApproachDirection(const TileEventTrigger* trigger, int partyTileX, int partyTileY,
                                          std::int64_t partyWorldX, std::int64_t partyWorldY)
{
    using WorldPlacement::CornerOf;
    // North is tested first, then west, then south, so a party off a corner gets the earlier of
    // its two sides, and east is all that remains.
    if (!trigger || partyWorldY > CornerOf(partyTileY, trigger->EndY))
        return 1;
    if (partyWorldX < CornerOf(partyTileX, trigger->StartX + 1))
        return 2;
    return partyWorldY < CornerOf(partyTileY, trigger->StartY + 1) ? 4 : 8;
}

Landing EncounterAftermath::LandingFor(int direction)
{
    switch (direction) {
    case 2:
        return Landing::Direction2;
    case 4:
        return Landing::Direction4;
    case 8:
        return Landing::Direction8;
    default:
        return Landing::Direction1;
    }
}

int EncounterCompletion::DialogAfterDefeat(int encounter)
{
    constexpr int lastWords = 1900017;
    return encounter == SpeakingEncounter ? lastWords : 0;
}

bool EncounterCompletion::ReArmsWhenDefeated(int encounter)
{
    return Contains(ReArmingEncounters, encounter);
}

std::span<const EncounterCompletion::Group> EncounterCompletion::Groups()
{
    // The arrays are static because the groups hold only spans of them, which must stay valid
    // after the call.
    static constexpr int first[] = {131, 132, 133, 134, 135};
    static constexpr int second[] = {610, 613, 615, 618, 619, 621};
    static constexpr Group groups[] = {{56092, first}, {7447, second}};
    return groups;
}

int EncounterCompletion::GroupOf(int encounter)
{
    const auto groups = Groups();
    const auto found = std::ranges::find_if(groups, [&](const Group& g) { return Contains(g.Members, encounter); });
    return found == groups.end() ? -1 : static_cast<int>(found - groups.begin());
}

int EncounterCompletion::GroupFlagEarnedBy(int encounter, const std::function<bool(int encounter)>& isFought)
{
    const int index = GroupOf(encounter);
    if (index < 0)
        return 0;
    const Group& group = Groups()[index];
    // The encounter itself is among the members, so isFought must already answer true for it when
    // this is called.
    return std::ranges::all_of(group.Members, isFought) ? group.Flag : 0;
}

bool EncounterCompletion::HasFollowup(int encounter)
{
    return DialogAfterDefeat(encounter) != 0 || ReArmsWhenDefeated(encounter) || GroupOf(encounter) >= 0;
}

EncounterDefeat::Result EncounterDefeat::ApplyToRecord(EncounterObjectStates& states, int refPair, int recordIndex,
                                                       std::span<const std::int16_t> roster,
                                                       const std::function<bool(int rosterSlot)>& isAlive,
                                                       const std::function<void(int rosterSlot)>& kill)
{
    // Roaming monsters become bodies before anyone is killed. The record counts as marked even
    // when no one in it was alive.
    Result result{.RecordsMarked = 1, .ActorsStopped = states.StopRoaming(refPair, recordIndex)};
    for (const int actor :
         roster.first(std::min<std::size_t>(roster.size(), EncounterActorPersistence::SlotsPerRecord))) {
        // A slot of -1 names nobody. The dead are skipped, so ActorsKilled lists only those who
        // die now.
        if (actor == -1 || !isAlive(actor))
            continue;
        kill(actor);
        result.ActorsKilled.push_back(actor);
    }
    return result;
}

bool EncounterRearm::HealToFull(ActorStats& stats)
{
    bool healed = false;
    for (ActorStat* const half : {&stats[ActorAttribute::Health], &stats[ActorAttribute::Stamina]}) {
        // Compared before it is overwritten. Only Base decides the answer, though Effective is
        // filled up as well.
        healed |= half->Base != half->Max;
        half->Base = half->Effective = half->Max;
    }
    return healed;
}

SaveGameCombatData EncounterRearm::WithStatusReset(SaveGameCombatData record)
{
    record.CombatStatus = 1;
    return record;
}

EncounterGroupHint::Outcome EncounterGroupHint::Resolve(bool isPrimary, int record, bool gatesPass,
                                                        std::int64_t visitedAt, std::int64_t now)
{
    constexpr int tooManyRecord = 63;
    constexpr int recordDialogRecord = 64;
    if (!isPrimary)
        return Outcome::NotNoticed;
    // Both special records are settled before the gates, so their answers don't depend on
    // gatesPass.
    if (record == tooManyRecord)
        return Outcome::TooMany;
    if (record == recordDialogRecord)
        return Outcome::RecordDialog;
    if (!gatesPass)
        return Outcome::Nothing;
    // A visit time of 0 means that there was none. Once a full day has passed, the monsters are
    // picked out anew.
    return visitedAt != 0 && now - visitedAt < GameTime::UnitsPerDay ? Outcome::AlreadyPicked : Outcome::PickedOut;
}

int EncounterGroupHint::DialogFor(Outcome outcome)
{
    switch (outcome) {
    case Outcome::NotNoticed:
        return 250;
    case Outcome::TooMany:
        return 304;
    case Outcome::PickedOut:
        return 251;
    case Outcome::AlreadyPicked:
        return 252;
    default:
        return 0;
    }
}

} // namespace Quillmere
