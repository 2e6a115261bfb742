/*
 * Holds the rules for how conditions change and what they do to a character. Apply is the way to
 * change a rank with its consequences: it stores the rank, works out whether the condition began
 * or ended, raises the signals, and handles falling near death and recovering from it. The other
 * functions read the table for the hourly change of ranks, the effect on regeneration and the loss
 * of abilities.
 */
#include "game/rules/party/ConditionEngine.hpp"

#include "engine/base/Errors.hpp"
#include "game/rules/party/StatEngine.hpp"

namespace Quillmere::ConditionEngine {

using enum ActorCondition;

namespace {

// Bits 0, 2 and 3 are clear, so stamina, bit 1, is among the attributes that drink lowers.
constexpr int AllButHealthSpeedStrength = static_cast<int>(0xFFFFFFF2);

// Info uses the condition's number as the index, so the rows must stay in the order of
// ActorCondition.
constexpr ConditionInfo Table[ActorConditions::Count] = {
    {"Sick", 1, -1},    {"Plagued", 1, -2},  {"Poisoned", 1, -3},  {"Drunk", -2, 0, AllButHealthSpeedStrength, -60},
    {"Healing", -3, 1}, {"Starving", 0, -2}, {"Near-death", 0, 0},
};

/// A character near death has no other condition, and about a point of health.
void Collapse(ActorConditions& conditions, ActorStat* health, ActorStat* stamina)
{
    constexpr int everything = 32767;
    for (const ActorCondition condition : AllActorConditions) {
        // Set raises no signal, so the conditions that end here end silently.
        if (condition != NearDeath)
            conditions.Set(condition, 0);
    }
    if (!health || !stamina)
        return;
    // Emptied first, so that what is left depends on the refill at the near-death rank and not on
    // the points held before.
    health->Base = stamina->Base = 0;
    StatEngine::ModifyHealthPool(*health, *stamina, everything, 100, conditions[NearDeath]);
}

} // namespace

ConditionChange Apply(ActorConditions& conditions, ActorCondition condition, int amount, ActorStat* health,
                      ActorStat* stamina, bool inCombat)
{
    const int before = conditions[condition];
    // Adding nothing has no effects at all, not even a collapse for NearDeath.
    if (amount == 0)
        return {.Rank = before};
    conditions.Set(condition, before + amount);
    ConditionChange change{.Rank = conditions[condition]};
    change.Appeared = before == 0 && change.Rank > 0;
    change.Cleared = before > 0 && change.Rank == 0;
    // These two change without any signal, though the result still says whether they appeared or
    // cleared.
    if (condition == Drunk || condition == Healing)
        return change;

    // Only crossing zero counts: from 0 to 20 raises the event, from 20 to 40 doesn't. In combat
    // NearDeath skips this event, but NearDeathChanged is still raised below.
    change.RaisesEvent = (change.Appeared || change.Cleared) && !(condition == NearDeath && inCombat);
    if (change.RaisesEvent)
        conditions.EventRaised.Raise(condition, change.Appeared);
    if (condition == NearDeath) {
        conditions.NearDeathChanged.Raise();
        // Depends on the amount and not on the rank, so a further rise while already near death
        // collapses the character again.
        change.Collapsed = amount > 0;
        if (change.Collapsed)
            Collapse(conditions, health, stamina);
        else if (change.Cleared && health && stamina && StatEngine::HealthPool(*health, *stamina) == 0)
            health->Base = 1; // whoever has just fallen has none until the next hour
    }
    return change;
}

const ConditionInfo& Info(ActorCondition condition)
{
    const int index = static_cast<int>(condition);
    if (index < 0 || index >= ActorConditions::Count)
        throw Errors::ArgumentOutOfRange("condition");
    return Table[index];
}

int HourlyDelta(ActorCondition condition, const ActorConditions& conditions)
{
    // Healing speeds recovery: Sick goes from +1 to -2 an hour, Plagued and Poisoned from +1 to
    // -1, and Drunk from -2 to -4.
    const int delta = Info(condition).HourlyDelta;
    if (!conditions.Has(Healing))
        return delta;
    switch (condition) {
    case Sick:
        return delta - 3;
    case Plagued:
    case Poisoned:
    case Drunk:
        return delta - 2;
    default:
        return delta;
    }
}

int RegenBonus(const ActorConditions& conditions)
{
    int bonus = 0;
    for (const ActorCondition condition : AllActorConditions) {
        // A condition counts in full at any rank above 0. Plagued with Healing gives -2 + 1 = -1.
        if (conditions.Has(condition))
            bonus += Info(condition).RegenDelta;
    }
    return bonus;
}

int ApplyAttributePenalties(int value, ActorAttribute attribute, const ActorConditions& conditions)
{
    const int index = static_cast<int>(attribute);
    for (const ActorCondition condition : AllActorConditions) {
        const int rank = conditions[condition];
        const ConditionInfo& info = Info(condition);
        // The loss grows with the rank. Drunk at 50 gives 50 * -60 / 100 = -30, so an ability of
        // 40 falls to 40 * 70 / 100 = 28. Each further penalty works on the value already reduced
        // and rounded.
        if (rank > 0 && AppliesTo(info.FirstMask, index))
            value = value * (rank * info.FirstPercent / 100 + 100) / 100;
        if (rank > 0 && AppliesTo(info.SecondMask, index))
            value = value * (rank * info.SecondPercent / 100 + 100) / 100;
    }
    return value;
}

bool AppliesTo(int mask, int statIndex)
{
    // statIndex has to be from 0 to 31 for the shift to be defined.
    return (mask >> statIndex & 1) != 0;
}

} // namespace Quillmere::ConditionEngine
