#pragma once

#include "game/records/spells/Spells.hpp"

namespace Quillmere {

namespace SpellCostModifiers {

/// The cost that counts for the effect. An object that strengthens spells adds half (`surcharged`), and a target that
/// is weak against the spell doubles it.
int Effective(int cost, bool surcharged, bool targetIsWeak);

} // namespace SpellCostModifiers

namespace SpellEffectMagnitude {

inline constexpr int TempestOfWrathMagnitude = 1000; // stands for an unknown amount, which isn't shown

/// The damage, or the points healed. 0 for a spell that works by a rule of its own, or by a lasting effect.
int Calculate(const Spell& spell, int spellId, int spellCost, bool targetHasMetalGear);

/// When a spell's damage or duration is below 0, the cost is divided by this number.
constexpr int Divisor(int effect)
{
    return effect == -32768 ? 32767 : -effect;
}

} // namespace SpellEffectMagnitude

/// How long effects last, how strong they are, and whether the caster learns.
namespace SpellEffectApplication {

/// How many rounds an effect lasts.
int DurationMagnitude(int cost, int duration);
/// A target that has acted in this round gets one round more.
constexpr int AdjustDurationForTarget(int duration, bool targetIsReady)
{
    return targetIsReady ? duration : duration + 1;
}
/// The strength of what a spell puts on the board. Below 1 nothing appears.
constexpr int GridElementStrength(int cost, int duration)
{
    return cost * duration;
}
/// Whether the cast trains the caster's skill. Only such casts have the sound and the gesture of casting.
constexpr bool AwardsCastingSkill(int targetingType)
{
    return targetingType == 0 || targetingType == 2 || targetingType == 3 || targetingType == 7 || targetingType == 8;
}

} // namespace SpellEffectApplication

namespace SpellHitResolution {

/// A spell can miss if it is aimed at a fighter like a shot, and the cast costs something.
constexpr bool CanMiss(int targetingType, bool costWasNegated, bool hasTarget)
{
    return targetingType == 0 && !costWasNegated && hasTarget;
}
/// Whether the spell does the same when it has missed.
constexpr bool WorksOnAMiss(int spellId)
{
    return spellId == SpellIds::TempestOfWrath || spellId == SpellIds::HarrowGale || spellId == SpellIds::VigourLeech ||
           spellId == SpellIds::Malhunt;
}

} // namespace SpellHitResolution

} // namespace Quillmere
