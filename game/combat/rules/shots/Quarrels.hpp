#pragma once

#include "engine/base/Random.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"

/// What crossbows and some creatures shoot with. Eight kinds lie in packs, two more need no weapon.
namespace Quillmere::Quarrels {

inline constexpr int None = -1;
inline constexpr int AnyKind = -1; // in requests
inline constexpr int FlamingKind = 3;
inline constexpr int ThrownRockKind = 8;
inline constexpr int InnateKind = 9; // of a Fen Drossik
inline constexpr std::array<int, 8> ObjectIdByKind{36, 37, 38, 42, 39, 40, 41, 43};

constexpr bool Spends(int kind)
{
    return kind >= 0 && kind < static_cast<int>(ObjectIdByKind.size());
}
int Count(const RuntimeContainer* container, int kind);
/// The kind that is shot: the requested one; for AnyKind the last that is left. None when it has run out.
int SelectKind(int creature, int requestedKind, const std::function<int(int kind)>& countOfKind);
/// The object whose accuracy helps a shot of that kind. Some have none.
std::optional<int> AccuracyRecordOf(int kind);

constexpr bool IsPoisoned(int kind)
{
    return kind >= 4 && kind <= 6;
}
/// How hard a hit throws a fighter back.
constexpr int KnockbackFor(int kind)
{
    return IsPoisoned(kind) ? 2 : 1;
}
/// The kinds of damage, as CombatDamageMask has them.
constexpr int DamageFlagsFor(int kind)
{
    return 0x540 | (kind == FlamingKind ? 0x08 : 0) | (IsPoisoned(kind) ? 0x01 : 0);
}
constexpr int EffectiveSkill(int crossbowSkill, int bowAccuracy, int bowConditionPercent)
{
    return crossbowSkill + bowAccuracy * bowConditionPercent / 100;
}
/// Draws a roll for a kind that needs no weapon. None for a quarrel without damage of its own.
std::optional<int> RangedDamage(int kind, int crossbowBase, std::optional<int> quarrelBase, const Dice& rnd);

} // namespace Quillmere::Quarrels
