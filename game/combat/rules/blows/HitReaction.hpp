#pragma once

#include "game/combat/rules/Combatant.hpp"

/// Marks a fighter who was hit, so that the board shows him in another colour for a moment.
namespace Quillmere::HitReaction {

// Colours, with the numbers of SpellVisual::Tint
inline constexpr int BlowRemap = 1;
inline constexpr int PoisonRemap = 2;
inline constexpr int StormRemap = 3;
inline constexpr int HealRemap = 4;

inline void Begin(Combatant& struck, int remap)
{
    struck.Set(CombatantFlags::Knockback);
    struck.Staging.HitReactionTimer = 2;
    struck.Staging.HitReactionRemap = remap;
}

inline void End(Combatant& struck)
{
    struck.Clear(CombatantFlags::Knockback);
    struck.Staging.HitReactionTimer = 0;
}

/// Unused: the old game did this at each drawing of the board, this game calls End instead.
inline void Tick(Combatant& struck)
{
    if (struck.Has(CombatantFlags::Knockback) && --struck.Staging.HitReactionTimer == 0)
        End(struck);
}

} // namespace Quillmere::HitReaction
