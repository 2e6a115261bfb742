#pragma once

#include <span>
#include <vector>

/// The sounds of blows, shots and spells, by their numbers in the old archive.
namespace Quillmere {

namespace MeleeSwingSound {

inline constexpr int MissCue = 19;

int Hit(int attackerCreature, bool attackerHasStaff);
int Parried(int defenderCreature, bool defenderHasStaff, bool attackerHasStaff);

} // namespace MeleeSwingSound

namespace RangedShotSound {

inline constexpr int FiringCue = 68;
inline constexpr int RockImpactCue = 73;

std::span<const int> HitCues(int quarrelKind);

} // namespace RangedShotSound

namespace SpellProjectileSound {

inline constexpr int LaunchCue = 1;
inline constexpr int ImpactCue = 29;

} // namespace SpellProjectileSound

} // namespace Quillmere
