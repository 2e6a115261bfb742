/*
 * Works out whether a spell can be cast, how much power may go into it, and collects the price.
 * IsCastable and GetPowerRange both build on TryGetPowerBudget, but only IsCastable insists on a
 * staff in the hand in PowerSourceChapter. A range that isn't empty is therefore no proof that the
 * spell can be cast.
 */
#include "game/rules/spells/SpellCasting.hpp"

#include "game/records/state/GameTime.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere::SpellCasting {

namespace {

bool PlaceAndTimeAllow(int spellId, const SpellCastContext& context)
{
    // Returns before the hour is looked at, so Gloamveil is refused underground at any time.
    if (context.IsUnderground)
        return spellId != SpellIds::Cloudbrand && spellId != SpellIds::TempestOfWrath && spellId != SpellIds::Gloamveil;
    if (spellId == SpellIds::Gloamveil) {
        const int hour = GameTime::HourOfDay(context.GameTimeIn2Seconds);
        // Refused from hour 8 through hour 16, allowed again from 17.
        return hour < GloamveilBlockedFromHour || hour >= GloamveilBlockedUntilHour;
    }
    return spellId != SpellIds::WickShine;
}

bool AddsCombatant(int spellId, const Spell& spell)
{
    return SpellCastTail::PlacesDecoy(spellId) || spell.TargetingType == Spell::SummonKind;
}

} // namespace

std::optional<int> TryGetPowerBudget(const SpellCastContext& context, bool requireReadyFlag)
{
    if (context.Chapter != PowerSourceChapter)
        return context.HealthStaminaPool;
    // The smaller one limits the caster: a pool of 60 with 25 charges gives 25.
    if (const auto staff = FindPowerSource(context, requireReadyFlag))
        return std::min<int>(context.HealthStaminaPool, staff->Variable);
    // Without a staff, the strict question gets no budget at all and the lenient one the whole
    // pool.
    return requireReadyFlag ? std::nullopt : std::optional(context.HealthStaminaPool);
}

RuntimeItemPtr FindPowerSource(const SpellCastContext& context, bool requireReadyFlag)
{
    RuntimeItemPtr spare;
    if (!context.Inventory)
        return spare;
    for (const RuntimeItemPtr& item : context.Inventory->Items) {
        if (item->ObjectId != PowerSourceObjectId)
            continue;
        // An equipped staff wins even when a spare was found earlier, which is why the loop
        // doesn't stop at a spare.
        if (item->Has(ItemFlags::Equipped))
            return item;
        if (!spare && !requireReadyFlag)
            spare = item;
    }
    return spare;
}

bool IsCastable(int spellId, const Spell& spell, const SpellCastContext& context)
{
    const std::optional<int> budget = TryGetPowerBudget(context, true);
    const bool hasItem =
        spell.ObjectId == -1 || InventoryQuery::CountByKind(context.Inventory.get(), spell.ObjectId) != 0;
    // The budget is tested before it is read. The strict comparison leaves a point over: a minimum
    // cost of 5 needs a budget of 6.
    return budget && spell.MinimumCost < *budget && hasItem && PlaceAndTimeAllow(spellId, context) &&
           !(AddsCombatant(spellId, spell) && context.CombatActorCount == CombatActorSlots) &&
           SpellBook::IsKnown(context.KnownSpells, spellId);
}

PowerRange GetPowerRange(const Spell& spell, const SpellCastContext& context)
{
    // Never empty here, because the lenient question always gets a number.
    const int budget = TryGetPowerBudget(context, false).value();
    // The minimum isn't lowered to fit: a minimum of 5 with a budget of 4 gives 5 to 3, which
    // IsEmpty reports.
    return {spell.MinimumCost, std::min(spell.MaximumCost, budget - 1)};
}

StatEngine::HealthPoolChange ApplyCost(const SpellCastContext& context, int cost, ActorStat& health, ActorStat& stamina,
                                       ActorConditions* conditions)
{
    // A negative cost would otherwise become a positive change below.
    if (cost < 1)
        return {};
    // The loss is passed as 256 for each point of cost, widened first so that the product can't
    // overflow an int.
    const auto paid =
        StatEngine::ModifyHealthPool(health, stamina, std::int64_t{cost} * -256, 100, 0, conditions, false);
    // Only a staff in the hand loses charges; health and stamina are paid either way. DrainStaff
    // stops at 0, so 3 charges and a cost of 5 leave 0 and nothing wraps around.
    const auto staff = context.Chapter == PowerSourceChapter ? FindPowerSource(context, true) : nullptr;
    if (staff) {
        staff->Variable = static_cast<std::uint8_t>(SpellCastTail::DrainStaff(staff->Variable, cost));
        context.Inventory->Changed();
    }
    return paid;
}

} // namespace Quillmere::SpellCasting
