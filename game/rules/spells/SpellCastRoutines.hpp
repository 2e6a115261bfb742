#pragma once

#include "game/records/creatures/CreatureIds.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"

#include <algorithm>
#include <array>

namespace Quillmere {

class ActorConditions;

namespace SpellCastRoutines {

// VigourLeech takes strength from the target and gives a part of it to the caster.

constexpr int CasterGain(int actualDrain)
{
    return actualDrain / 2;
}
/// What VigourLeech gives to a caster who doesn't belong to the party.
constexpr int PermanentCasterGainPoints(int actualDrain)
{
    return actualDrain / 4;
}
/// A wind elemental dies when it loses all its strength.
constexpr bool DrainKillsOutright(int creatureType, int targetCurrentStrength, int drain)
{
    return creatureType == CreatureIds::WindElemental && drain >= targetCurrentStrength;
}

/// Sets the sword ablaze that the target wields. False when he wields none; the caster pays all the same.
bool ApplyIronblaze(RuntimeContainer& target, const ObjectInfoSet& objects);

inline constexpr int EmberlashSplashRadius = 2;
/// The damage to fighters near the target. Below 1 nothing happens to them.
constexpr int EmberlashSplashDamage(int magnitude, int distance)
{
    return (magnitude >> 2) - distance;
}

// Malhunt hops from target to target, until no power is left

inline constexpr int MalhuntFalloffPercent = 80; // what a hop leaves of the power
inline constexpr int MalhuntVisitedCapacity = 7;
constexpr int MalhuntInitialPower(int spellCost)
{
    return spellCost * 2;
}

// HarrowGale pushes its victim away, a cell for each point of power. Directions are eighths of a turn: 0 leads to lower
// rows, 2 to higher columns.

/// The direction of a step across the board; -1 when it goes nowhere.
int KnockbackDirection(int dx, int dy);
constexpr int KnockbackDx(int direction)
{
    return direction >= 1 && direction <= 3 ? 1 : direction >= 5 && direction <= 7 ? -1 : 0;
}
/// Direction 0 pushes nobody: it gives 0, not -1.
constexpr int KnockbackDy(int direction)
{
    return direction >= 3 && direction <= 5 ? 1 : direction == 1 || direction == 7 ? -1 : 0;
}
constexpr bool KnockbackIsInert(int direction)
{
    return KnockbackDx(direction) == 0 && KnockbackDy(direction) == 0;
}

// Spells that heal

inline constexpr int HealTargetPercent = 80; // spells heal no further
/// False for a member of the party who is ill. For creatures, the number is 0 and `conditions` null.
bool HealApplies(int targetActorNumber, const ActorConditions* conditions);

// TempestOfWrath goes through the fighters on the target's side, again and again, while the caster has power left.

inline constexpr int TempestOfWrathCostPerActorPerRound = 3; // what each strike costs
inline constexpr int TempestOfWrathExplosionOneIn = 3;
bool TempestOfWrathGoesRoundAgain(bool anyoneEligible, int casterPool, int casterMaxPool);
bool TempestOfWrathStrikes(int combatActorCount, int rollUnderActorCount);
int TempestOfWrathDamage(bool surcharged, int rollUnder5, bool exploded);

} // namespace SpellCastRoutines

namespace SpellPerSpellHandlers {

inline constexpr int GloomSightAccuracyPenalty = -20;
inline constexpr std::array GloomSightAttributes{ActorAttribute::AccuracyCrossbow, ActorAttribute::AccuracyMelee,
                                                 ActorAttribute::AccuracyCasting};

/// Whether the usual calculation of damage is left out: the spell has its own, or doesn't hurt this target.
bool ZeroesMagnitude(int spellId, bool targetIsGravewalker);
/// The strength that VigourLeech takes: the cost divided by `damage`, whose sign doesn't matter.
int VigourLeeched(int spellCost, int damage);
bool WintersLamentAffects(int creatureType);
constexpr int DuskHaloChancePercent(int effectiveCost)
{
    return effectiveCost * 7 + 10;
}
constexpr bool DuskHaloSucceeds(int rollUnder100, int effectiveCost)
{
    return rollUnder100 < DuskHaloChancePercent(effectiveCost);
}

} // namespace SpellPerSpellHandlers

/// A spell that puts wyverns to flight. So does any spell whose AnimationEffectType is EffectKind.
namespace BindingVow {

inline constexpr int EffectKind = 18;

constexpr bool Affects(int creatureType)
{
    return creatureType >= 41 && creatureType <= 43;
}

} // namespace BindingVow

} // namespace Quillmere
