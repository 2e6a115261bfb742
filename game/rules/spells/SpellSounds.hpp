#pragma once

#include "engine/base/Random.hpp"

#include <optional>

namespace Quillmere {

/// Which sounds go with a cast, by their numbers in the old game.
namespace SpellCastSound {

inline constexpr int ThrownBackCue = 10; // a wall throws the spell back
inline constexpr int RangedWindupCue = 18;
inline constexpr int MeleeSwingCue = 19;
inline constexpr int ResistedCue = 59;
inline constexpr int PoolDeliveryCue = 63; // a spell heals
inline constexpr int HoarShacklesCue = 77;

/// The sound of a spell that is cast on the road.
std::optional<int> ForCast(int spellId);
/// The spell's own sound when it takes effect in a fight. `targetIsSusceptible` matters only for WintersLament.
std::optional<int> ForCombatSpell(int spellId, bool targetIsSusceptible);
/// Whether the old game plays no sound for the spell. Unused.
bool IsSilent(int spellId);
/// Whether it is known what the old game plays for the spell, even if that is nothing. Unused.
bool IsEstablished(int spellId);
/// The sound of each explosion that the spell causes.
std::optional<int> PerTarget(int spellId);
/// The sound of the caster's gesture: RangedWindupCue if he aims, MeleeSwingCue if he swings. None for free casts,
/// and for spells that put or call something onto the board.
std::optional<int> ForCombatCast(int targetingType, bool costWasNegated);

} // namespace SpellCastSound

/// The sounds of a spell's effect, by its animation.
namespace SpellEffectArmSound {

inline constexpr int StormFlashKind = 4;
inline constexpr int WalkWithSoundKind = 11;
inline constexpr int ParticleBlastKind = 13;
inline constexpr int BlastCue = 6;
inline constexpr int StaticCue = 17;
inline constexpr int ThunderCue = 21;
inline constexpr int TouchCue = 80;
inline constexpr int StormFlashCount = 4;

/// Whether the effect has a sound. Unused.
constexpr bool HasSequence(int animationEffectType)
{
    return animationEffectType == StormFlashKind || animationEffectType == WalkWithSoundKind ||
           animationEffectType == ParticleBlastKind;
}

/// A random time between two flashes of a storm: 0 to 39 ticks of the old computer's timer.
int FlashGapTicks(const Dice& rnd);

} // namespace SpellEffectArmSound

} // namespace Quillmere
