/*
 * Applies the passing of time to a character: rest, exhaustion, meals, recovery from near death
 * and slow growth. Each function handles one step, and the caller decides when it is due.
 * Conditions change through ConditionEngine and health through the shared pool of StatEngine, so a
 * loss that empties the pool leads to near death there. The order within an hour matters, because
 * the cure, the conditions and the healing build on each other.
 */
#include "game/rules/party/UpkeepEngine.hpp"

#include "game/records/items/ItemIds.hpp"
#include "game/rules/items/InventoryConsume.hpp"
#include "game/rules/party/ConditionEngine.hpp"
#include "game/rules/party/StatEngine.hpp"

namespace Quillmere::UpkeepEngine {

using enum ActorCondition;

namespace {

constexpr int Unit = 256; // parts of a point

constexpr int RegenerationPerCharacter[] = {1, 1, 1, 1, 1, 1};
constexpr int ExhaustionDrainPerCharacter[] = {-2, -1, -2, -2, -2, -3};

/// Another number counts as the first character's.
int At(std::span<const int, 6> table, int characterIndex)
{
    return table[characterIndex >= 0 && characterIndex < 6 ? static_cast<std::size_t>(characterIndex) : 0];
}

} // namespace

void ApplyHour(ActorStat& health, ActorStat& stamina, ActorConditions& conditions, int characterIndex, int restQuality)
{
    constexpr int sicknessCuredByRest = 3;
    int targetPercent = FullRestCapPercent;
    int gain = 0;
    if (restQuality != 0) {
        // Rest eases sickness before the loop applies the hour's effects, so a sickness cured here
        // no longer acts in this hour.
        ConditionEngine::Apply(conditions, Sick, -sicknessCuredByRest, &health, &stamina);
        // Whole points only: a rate of 1 at quality 100 gives 1, at quality 50 nothing.
        gain = restQuality * RegenerationFor(characterIndex) / 100;
        if (conditions.Has(Healing))
            gain *= 2;
        // Only this exact quality stops at 80 percent; any other rest can fill the pool.
        if (restQuality == PartialRestQuality)
            targetPercent = PartialRestCapPercent;
    }
    for (const ActorCondition condition : AllActorConditions) {
        if (conditions.Has(condition))
            ConditionEngine::Apply(conditions, condition, ConditionEngine::HourlyDelta(condition, conditions), &health,
                                   &stamina);
    }
    // The bonus, like the near-death rank below, is read after the loop and so reflects the
    // conditions as the hour left them.
    gain += ConditionEngine::RegenBonus(conditions);
    // A change of 0 must not reach the pool, where it is handled as a loss and would make an empty
    // pool collapse.
    if (gain != 0)
        StatEngine::ModifyHealthPool(health, stamina, gain * Unit, targetPercent, conditions[NearDeath], &conditions);
}

int RegenerationFor(int characterIndex)
{
    return At(RegenerationPerCharacter, characterIndex);
}

int ExhaustionDrainFor(int characterIndex)
{
    return At(ExhaustionDrainPerCharacter, characterIndex);
}

ExhaustionLevel ExhaustionAfter(std::int64_t ticksSinceRest)
{
    // The higher threshold is tested first. At 1800 ticks an hour, draining starts after 18 hours.
    if (ticksSinceRest >= ExhaustionDrainTicks)
        return ExhaustionLevel::Draining;
    return ticksSinceRest >= ExhaustionWarningTicks ? ExhaustionLevel::Tired : ExhaustionLevel::Rested;
}

bool ApplyExhaustion(ActorStat& health, ActorStat& stamina, int characterIndex, ActorConditions& conditions)
{
    const int drain = ExhaustionDrainFor(characterIndex) * Unit;
    // The drain is negative, so the percentage and the rank of 0, which only limit gains, have no
    // effect.
    return StatEngine::ModifyHealthPool(health, stamina, drain, FullRestCapPercent, 0, &conditions).Pool != 0;
}

Meal ConsumeRations(RuntimeContainer* inventory, ActorConditions& conditions, const ObjectInfoSet& objects)
{
    const auto eat = [&](int objectId) {
        // Without an inventory nothing can be eaten, and the character goes hungry.
        return inventory && InventoryConsume::TryConsumeOne(*inventory, objectId, objects);
    };
    if (eat(ItemIds::Rations)) {
        ConditionEngine::Apply(conditions, Starving, -100);
        return Meal::Rations;
    }
    if (eat(ItemIds::SpoiledRations)) {
        ConditionEngine::Apply(conditions, Starving, -100);
        ConditionEngine::Apply(conditions, Sick, 3);
        return Meal::SpoiledRations;
    }
    if (eat(ItemIds::PoisonedRations)) {
        // Poisoned rations neither ease hunger nor add to it.
        ConditionEngine::Apply(conditions, Poisoned, 4);
        return Meal::PoisonedRations;
    }
    ConditionEngine::Apply(conditions, Starving, 5);
    return Meal::WentHungry;
}

void ApplyDailyNearDeathRecovery(ActorConditions& conditions)
{
    const int rank = conditions[NearDeath];
    if (rank == 0)
        return;
    // Recovery speeds up as the rank falls: 1 a day at rank 100, 6 at 50 and 10 at 1, doubled
    // while healing.
    const int recovery = (100 - rank) / 10 + 1;
    ConditionEngine::Apply(conditions, NearDeath, conditions.Has(Healing) ? -2 * recovery : -recovery);
}

bool ApplyPeriodicGrowth(ActorStat& health, ActorStat& stamina)
{
    bool grew = false;
    for (ActorStat* stat : {&health, &stamina}) {
        // Each maximum stops on its own, so one may still grow after the other is full. The points
        // held now don't rise.
        if (stat->Max >= GrowthCeiling)
            continue;
        stat->Max++;
        grew = true;
    }
    return grew;
}

int CampRegenerationPerHour(int characterIndex, const ActorConditions& conditions)
{
    // Mirrors the gain of ApplyHour at a rest quality of 100, but from the present conditions,
    // without their change over the hour.
    const int rest = RegenerationFor(characterIndex) * (conditions.Has(Healing) ? 2 : 1);
    return rest + ConditionEngine::RegenBonus(conditions);
}

bool IsAbovePercent(int current, int max, int percent)
{
    // Reaching the mark is enough: 44 of 55 passes for 80 percent. A maximum of 0 passes too.
    return max == 0 || current >= max * percent / 100;
}

} // namespace Quillmere::UpkeepEngine
