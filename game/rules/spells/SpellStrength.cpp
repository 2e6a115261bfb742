/*
 * Turns the cost of a cast into the size and the length of its effect. Most of it rests on one
 * rule: a factor from 0 up multiplies the cost, and one below 0 divides it.
 */
#include "game/rules/spells/SpellStrength.hpp"

#include "engine/base/Numbers.hpp"
#include "game/rules/spells/SpellCastTail.hpp"

namespace Quillmere {

namespace {

/// A factor below 0 divides.
int Scale(int cost, int factor)
{
    // With a cost of 20, a factor of 3 gives 60, and -4 gives 20 / 4 = 5.
    return factor >= 0 ? cost * factor : TruncDiv(cost, SpellEffectMagnitude::Divisor(factor));
}

} // namespace

int SpellCostModifiers::Effective(int cost, bool surcharged, bool targetIsWeak)
{
    // Half of an odd cost is rounded down: 15 becomes 15 + 7 = 22, and 44 against a weak target.
    const int effective = std::abs(surcharged ? cost + (cost >> 1) : cost);
    return targetIsWeak ? effective * 2 : effective;
}

int SpellEffectMagnitude::Calculate(const Spell& spell, int spellId, int spellCost, bool targetHasMetalGear)
{
    if (spellId == SpellIds::TempestOfWrath)
        return TempestOfWrathMagnitude;
    switch (spell.Calculation) {
    case SpellCalculation::FixedAmount:
        return SpellCastTail::CloudbrandEndsTheCast(spellId, targetHasMetalGear) ? 0 : spell.Damage;
    case SpellCalculation::CostTimesDamage:
        return Scale(spellCost, spell.Damage);
    case SpellCalculation::CombatGridElement:
        // Not Scale: here a negative damage makes the result negative and doesn't divide.
        return spellCost * spell.Damage;
    default:
        return 0;
    }
}

int SpellEffectApplication::DurationMagnitude(int cost, int duration)
{
    return Scale(cost, duration);
}

} // namespace Quillmere
