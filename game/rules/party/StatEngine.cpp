/*
 * Computes what abilities are worth at the moment and applies lasting changes to them. Reads start
 * from the stored value, add the item modifier and party effects, weaken the result by wounds and
 * clamp it to the attribute's row. Changes are scaled by mode to 256ths of a point, and the part
 * below a whole point waits in Experience for the next change. Health and stamina can also be
 * changed as one pool, which is split between them again after each change. Item modifiers are
 * rebuilt from the carried goods, and reads rely on them being up to date.
 */
#include "game/rules/party/StatEngine.hpp"

#include "engine/base/Numbers.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/party/ConditionEngine.hpp"

namespace Quillmere {

// The saved Current becomes Base, the value without modifiers. The modifier is signed here but an
// unsigned byte in the save, so -1 is stored as 255.
ActorStat ActorStat::FromSaveData(const SaveGameAttributeValuesData& saved)
{
    return {
        .Base = saved.Current,
        .Max = saved.Maximum,
        .Experience = saved.Experience,
        .Modifier = Wrap<std::int8_t>(saved.Modifier),
        .Effective = saved.CurrentEffective,
    };
}

SaveGameAttributeValuesData ActorStat::ToSaveData() const
{
    return {
        .Maximum = Max,
        .Current = Base,
        .CurrentEffective = Effective,
        .Experience = Experience,
        .Modifier = Wrap<std::uint8_t>(Modifier),
    };
}

namespace StatEngine {

namespace {

constexpr int Unit = 256; // parts of a point

// The limits and rates of one attribute. Peek clamps to the read limits and Modify to the stored
// ones, so modifiers can lift a reading above what can be stored.
struct Row {
    int readMin;
    int readMax;
    int storedMin;
    int storedMax;
    int healthRatio;     // how much wounds weaken the ability; 0: not at all
    int skillRateAtZero; // what one use teaches, in 256ths
    int skillRateAtHundred;
};

// By ActorAttribute.
constexpr Row Table[TableSize] = {
    {0, 500, 0, 250, 0, 51, 3},   // Health
    {0, 500, 0, 250, 0, 51, 3},   // Stamina
    {0, 500, 1, 250, 1, 8, 1},    // Speed
    {1, 500, 1, 250, 1, 8, 1},    // Strength
    {0, 200, 0, 100, 1, 8, 2},    // Defense
    {0, 200, 0, 100, 1, 51, 3},   // AccuracyCrossbow
    {0, 200, 0, 100, 1, 8, 1},    // AccuracyMelee
    {0, 200, 0, 100, 1, 51, 3},   // AccuracyCasting
    {0, 200, 0, 100, 1, 0, 16},   // Assessment
    {0, 200, 0, 100, 2, 128, 5},  // ArmorCraft
    {0, 200, 0, 100, 2, 128, 5},  // WeaponCraft
    {0, 200, 0, 100, 2, 128, 16}, // Barding
    {0, 200, 0, 100, 2, 32, 4},   // Haggling
    {0, 100, 0, 100, 2, 64, 4},   // LockPicking
    {0, 200, 0, 100, 2, 128, 16}, // Scouting
    {0, 200, 0, 100, 2, 64, 1},   // Stealth
    {0, 1000, 0, 244, 0, 0, 0},   // HealthStaminaCombo
};

// Table lookups go through this check, which is what makes the public functions throw for an
// unknown attribute.
const Row& RowOf(int index)
{
    if (index < 0 || index >= TableSize)
        throw Errors::ArgumentOutOfRange("attribute");
    return Table[index];
}

bool IsPoolHalf(ActorAttribute attribute)
{
    return attribute == ActorAttribute::Health || attribute == ActorAttribute::Stamina;
}

/// The nearer a character is to death, the less of the pool can be filled.
int PoolCap(int healTargetPercent, int nearDeathRank, int poolMax)
{
    // Any near-death rank replaces the percentage: rank 1 allows 30 points, rank 50 allows 16 and
    // rank 100 just 1. Without a rank, 80 percent of 90 is 72.
    return nearDeathRank != 0 ? (3000 - 30 * nearDeathRank) / 100 + 1 : healTargetPercent * poolMax / 100;
}

} // namespace

int Peek(const ActorStat& stat, ActorAttribute attribute, const ActorStat* health, StatReadMode mode,
         const PartyEffects& applyPartyEffects)
{
    const int index = static_cast<int>(attribute);
    const Row& row = RowOf(index);
    // These two modes return the raw fields, without modifiers, effects, scaling or clamping.
    if (mode == StatReadMode::Maximum)
        return stat.Max;
    if (mode == StatReadMode::Stored)
        return stat.Base;
    // A strong penalty stops at 0, so the party effects never receive a negative value.
    int value = std::max(stat.Base + stat.Modifier, 0);
    if (applyPartyEffects)
        value = applyPartyEffects(value);
    if (mode != StatReadMode::Unscaled)
        value = ApplyHealthScaling(value, index, health);
    // A maximum of 0 marks an ability that was never learnt, which no item or spell can lend. The
    // clamp still applies, so Strength reads 1.
    if (stat.Max == 0)
        value = 0;
    return std::clamp(value, row.readMin, row.readMax);
}

int Get(ActorStat& stat, ActorAttribute attribute, const ActorStat* health, StatReadMode mode,
        const PartyEffects& applyPartyEffects)
{
    // Readings can reach 1000 but Effective is a byte, so a reading of 300 is returned in full and
    // kept as 250.
    constexpr int largestKept = 250;
    const int value = Peek(stat, attribute, health, mode, applyPartyEffects);
    if (mode != StatReadMode::Maximum && mode != StatReadMode::Stored)
        stat.Effective = static_cast<std::uint8_t>(std::min(value, largestKept));
    return value;
}

int ApplyHealthScaling(int value, int index, const ActorStat* health)
{
    const int weight = RowOf(index).healthRatio;
    if (!health || weight == 0)
        return value;
    if (health->Max == 0)
        return 0;
    // Weight 1 scales by the health left, weight 2 by the average of that and full health. With
    // health 10 of 40, a value of 60 becomes 15 or 38.
    const int left = weight == 1 ? health->Base : ((weight - 1) * health->Max + health->Base) / weight;
    // Adding Max - 1 rounds up, so a positive value doesn't drop to 0 while some health is left.
    return (value * left + health->Max - 1) / health->Max;
}

std::int64_t ScaleDelta(std::int64_t delta, int index, int current, StatChangeMode mode)
{
    const Row& row = RowOf(index);
    switch (mode) {
    case StatChangeMode::PercentOfCurrent:
        return delta * current / 100;
    case StatChangeMode::PercentOfRemaining:
        return (100 - current) * delta;
    case StatChangeMode::SkillUse: {
        // The rate runs in a straight line between the row's two ends. LockPicking at 50 learns 64
        // - 30 = 34 per use, so eight uses make one point with 16 parts over. Assessment starts
        // from a rate of 0 and learns nothing by use below 7.
        const int rate = row.skillRateAtZero + (row.skillRateAtHundred - row.skillRateAtZero) * current / 100;
        // A delta of 0 counts as one use.
        return rate < 1 ? 0 : rate * (delta == 0 ? 1 : delta);
    }
    default:
        return delta;
    }
}

StatChange Modify(ActorStat& stat, ActorAttribute attribute, std::int64_t delta, StatChangeMode mode,
                  int studyBonusPer52)
{
    const int index = static_cast<int>(attribute);
    const Row& row = RowOf(index);
    // This also keeps use from teaching a skill that was never learnt, since Max would otherwise
    // rise with Base.
    if (stat.Max == 0)
        return {};
    const int current = stat.Base;
    std::int64_t total = ScaleDelta(delta, index, current, mode);
    // A bonus of 26 adds half: 34 parts become 51.
    total += total * studyBonusPer52 / 52;
    // The earlier remainder joins after the bonus, so it isn't raised twice. A total of 300 then
    // gives one point and keeps 44.
    total += stat.Experience;
    stat.Experience = Wrap<std::uint8_t>(total);

    // The clamp works in 64 bits, before the cast to int, so a huge delta ends at the limit
    // instead of overflowing.
    const auto value = static_cast<int>(std::clamp<std::int64_t>(current + total / Unit, row.storedMin, row.storedMax));
    stat.Base = static_cast<std::uint8_t>(value);
    // Growth past the maximum lifts it too, while a loss leaves it as it was.
    stat.Max = std::max(stat.Max, stat.Base);
    StatChange change{.Value = value, .Changed = value != current, .Increased = value > current};
    // Health and stamina signal only a gain; other attributes signal a loss as well.
    change.SignalsImprovement = IsPoolHalf(attribute) ? change.Increased : change.Changed;
    return change;
}

// Modifiers are replaced, not added to, so a repeated call with the same goods gives the same
// result.
void RecalculateItemModifiers(ActorStats& stats, std::span<const int> carried, const ObjectInfoSet& objects)
{
    std::array<int, ActorAttributeValues::Count> sums{};
    bool hasMarshtreaders = false;
    for (const int object : carried) {
        // The exchange runs only for this item and returns the old flag, so the first one counts
        // and later ones are skipped.
        if (object == MarshtreadersObjectId && std::exchange(hasMarshtreaders, true))
            continue;
        const ObjectInfo* kind = objects.GetById(object);
        const int mask = kind ? static_cast<int>(kind->EquipAttributeMask) : 0;
        for (std::size_t i = 0; i < sums.size(); i++) {
            // Bit i stands for attribute i: a mask of 5 changes Health and Speed. An unknown
            // object has mask 0, so its null `kind` isn't read.
            if ((mask >> i & 1) != 0)
                sums[i] += kind->EquipModifierAmount;
        }
    }
    // Clamping waits for the full sum: 100 + 100 - 100 gives 100, where clamping at each step
    // would give 27.
    for (std::size_t i = 0; i < sums.size(); i++)
        stats.All[i].Modifier = static_cast<std::int8_t>(std::clamp(sums[i], -128, 127));
}

ActorStats FromSaved(const SaveGameActorData& actor)
{
    ActorStats stats;
    for (std::size_t i = 0; i < stats.All.size(); i++)
        stats.All[i] = ActorStat::FromSaveData(*ActorAttributeValues::At(&actor, static_cast<int>(i)));
    return stats;
}

void FillBlankHealth(ActorStats& stats)
{
    ActorStat& health = stats[ActorAttribute::Health];
    ActorStat& stamina = stats[ActorAttribute::Stamina];
    // Both halves must be empty. A collapsed character's pool is 0 as well, so this would refill
    // it.
    if (HealthPool(health, stamina) > 0)
        return;
    health.Base = health.Max;
    stamina.Base = stamina.Max;
}

HealthPoolChange ModifyHealthPool(ActorStat& health, ActorStat& stamina, std::int64_t delta, int healTargetPercent,
                                  int nearDeathRank, ActorConditions* conditions, bool inCombat)
{
    std::int64_t pool = HealthPool(health, stamina);
    bool collapsed = false;
    if (delta > 0) {
        const int cap = PoolCap(healTargetPercent, nearDeathRank, HealthPoolMax(health, stamina));
        // A pool already above the cap keeps its points. Below it, 70 plus 5 under a cap of 72
        // gives 72.
        if (pool < cap)
            pool = std::min<std::int64_t>(pool + delta / Unit, cap);
    } else {
        // Parts below a point are dropped, so a loss of 300 takes one point. A delta of 0 also
        // comes here and counts as a collapse if the pool is empty.
        pool -= -delta / Unit;
        if (pool <= 0) {
            collapsed = true;
            // Both Base values are rewritten from `pool` below, so what Apply does to them doesn't
            // last.
            if (conditions)
                ConditionEngine::Apply(*conditions, ActorCondition::NearDeath, 100, &health, &stamina, inCombat);
            pool = 0;
        }
    }
    // Health fills first, so losses drain stamina first. With maxima of 40 and 30, a pool of 55
    // splits into 40 and 15.
    health.Base = static_cast<std::uint8_t>(std::min<std::int64_t>(pool, health.Max));
    stamina.Base = static_cast<std::uint8_t>(pool - health.Base);
    return {static_cast<int>(pool), collapsed};
}

int HealthPool(const ActorStat& health, const ActorStat& stamina)
{
    return health.Base + stamina.Base;
}

int HealthPoolMax(const ActorStat& health, const ActorStat& stamina)
{
    return health.Max + stamina.Max;
}

int HealthPoolDeficit(int effectivePool, int effectivePoolMax)
{
    return std::max(effectivePoolMax - effectivePool, 0);
}

} // namespace StatEngine

} // namespace Quillmere
