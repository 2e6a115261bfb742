#pragma once

#include "engine/base/Random.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"

/// Kinds of missiles. Eight are quarrels for crossbows; two more need no weapon.
namespace Quillmere::Quarrels {

inline constexpr int None = -1;
inline constexpr int AnyKind = -1; // asks for any kind that is left
inline constexpr int FlamingKind = 3;
inline constexpr int ThrownRockKind = 8;
inline constexpr int InnateKind = 9; // what a Fen Drossik shoots
inline constexpr std::array<int, 8> ObjectIdByKind{36, 37, 38, 42, 39, 40, 41, 43};

constexpr bool Spends(int kind)
{
    return kind >= 0 && kind < static_cast<int>(ObjectIdByKind.size());
}
int Count(const RuntimeContainer* container, int kind);
/// The requested kind, or for AnyKind the highest one that is left. None when there are no such quarrels.
int SelectKind(int creature, int requestedKind, const std::function<int(int kind)>& countOfKind);
/// What a missile adds to the accuracy of its shot: mostly that of a plain quarrel.
int AccuracyOf(int kind, const ObjectInfoSet& objects);

constexpr bool IsPoisoned(int kind) // unused
{
    return kind >= 4 && kind <= 6;
}
constexpr int KnockbackFor(int kind) // unused
{
    return IsPoisoned(kind) ? 2 : 1;
}
/// Bits of CombatDamageMask. Unused.
constexpr int DamageFlagsFor(int kind)
{
    return 0x540 | (kind == FlamingKind ? 0x08 : 0) | (IsPoisoned(kind) ? 0x01 : 0);
}
constexpr int EffectiveSkill(int crossbowSkill, int bowAccuracy, int bowConditionPercent)
{
    return crossbowSkill + bowAccuracy * bowConditionPercent / 100;
}
/// Only kinds that need no weapon use `rnd`. For the others the result is empty without a `quarrelBase`.
std::optional<int> RangedDamage(int kind, int crossbowBase, std::optional<int> quarrelBase, const Dice& rnd);

} // namespace Quillmere::Quarrels
