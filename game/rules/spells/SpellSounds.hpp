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
/// WintersLament is silent for a target that doesn't mind it.
std::optional<int> ForCombatSpell(int spellId, bool targetIsSusceptible);
/// Whether the spell is known not to have a sound.
bool IsSilent(int spellId);
/// Whether the spell's sound is known, on the road or in a fight.
bool IsEstablished(int spellId);
/// The sound for each target that the spell strikes hard.
std::optional<int> PerTarget(int spellId);
/// The sound of the caster's gesture, which also decides whether his figure aims or swings.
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

/// Whether the effect is heard before it strikes.
constexpr bool HasSequence(int animationEffectType)
{
    return animationEffectType == StormFlashKind || animationEffectType == WalkWithSoundKind ||
           animationEffectType == ParticleBlastKind;
}

/// The time between two flashes of a storm, in ticks of the old computer's timer. Draws a roll of 40.
int FlashGapTicks(const Dice& rnd);

} // namespace SpellEffectArmSound

} // namespace Quillmere
