/*
 * Gives the picture numbers of things in flight. ForShot and ForSpell choose a shape, and
 * ShadowFor takes a shape and finds the shadow that belongs to it.
 */
#pragma once

#include "game/combat/rules/shots/Quarrels.hpp"
#include "game/records/creatures/CreatureIds.hpp"
#include "game/records/spells/Spells.hpp"

/// The pictures in COMBAT.TBL of missiles and spells that fly, and of their shadows.
namespace Quillmere::CombatEffectSprite {

inline constexpr int None = -1;
inline constexpr int Arrow = 1;
inline constexpr int Emberlash = 2;
inline constexpr int GravewalkersDoom = 3;
inline constexpr int FlatShadow = 6;
inline constexpr int ArrowShadow = 14;
inline constexpr int Rock = 20;
inline constexpr int GenericSpell = 50;
inline constexpr int Sling = 60;

// A kind of animation, not a picture like the numbers above.
inline constexpr int ProjectileAnimationType = 3; // Spell::AnimationEffectType of spells that fly

constexpr int ShadowFor(int shape)
{
    // Rocks, slings and spells all share the flat shadow; shape 4 has none.
    return shape == 4 ? None : shape == Arrow ? ArrowShadow : FlatShadow;
}

constexpr int ForShot(int quarrelKind, int creature)
{
    // The quarrel kind is tested first, so a thrown rock looks the same whoever throws it.
    return quarrelKind == Quarrels::ThrownRockKind ? Rock : creature == CreatureIds::FenDrossik ? Sling : Arrow;
}

constexpr int ForSpell(int spellId)
{
    // Spells without a picture of their own share the generic one.
    return spellId == SpellIds::Emberlash          ? Emberlash
           : spellId == SpellIds::GravewalkersDoom ? GravewalkersDoom
                                                   : GenericSpell;
}

} // namespace Quillmere::CombatEffectSprite
