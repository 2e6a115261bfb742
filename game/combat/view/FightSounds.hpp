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

inline constexpr int FiringCue = 68;     // a crossbow shoots, whether it hits or not
inline constexpr int RockImpactCue = 73; // when a thrown rock lands, also on the ground

std::span<const int> HitCues(int quarrelKind);

} // namespace RangedShotSound

namespace SpellProjectileSound {

inline constexpr int LaunchCue = 1;
inline constexpr int ImpactCue = 29;

} // namespace SpellProjectileSound

} // namespace Quillmere
