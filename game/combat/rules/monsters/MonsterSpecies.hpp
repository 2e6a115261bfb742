#pragma once

#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"
#include "game/records/creatures/CreatureIds.hpp"
#include "game/records/creatures/Creatures.hpp"

namespace Quillmere {

/// How creatures with rules of their own spend a turn.
enum class SpeciesRoutine {
    MeleeAdjacentElseCastOrShoot,
    WalkRandomTileThenAttackOrBrace,
    RangedAttackTurn,
    RangedKnockbackElseCloseIn, // steps back from an opponent beside it
    ShootAtRangeElseDelegate,
    RandomRangedVariantBeyondTwoTiles,
    RangedPoisonAttack,
};

constexpr std::optional<SpeciesRoutine> SpeciesRoutineOf(int creature)
{
    switch (creature) {
    case CreatureIds::VorrGash:
        return SpeciesRoutine::MeleeAdjacentElseCastOrShoot;
    case CreatureIds::Dread:
        return SpeciesRoutine::WalkRandomTileThenAttackOrBrace;
    case CreatureIds::BulldrakeWyvern:
    case CreatureIds::GrandsireWyvern:
    case CreatureIds::HatchlingWyvern:
    case CreatureIds::ConjuredShooter:
        return SpeciesRoutine::RangedAttackTurn;
    case CreatureIds::ConjuredStriker:
        return SpeciesRoutine::RangedKnockbackElseCloseIn;
    case CreatureIds::TorGiant:
    case CreatureIds::DeepGiant:
    case CreatureIds::CaveGiant:
    case CreatureIds::RimeGiant:
        return SpeciesRoutine::ShootAtRangeElseDelegate;
    case CreatureIds::ServitorOfMorvalde:
        return SpeciesRoutine::RandomRangedVariantBeyondTwoTiles;
    case CreatureIds::WindElemental:
        return SpeciesRoutine::RangedPoisonAttack;
    default:
        return {};
    }
}

/// Whether creatures with this routine fight like others when they don't strike from afar.
constexpr bool HandsOffToMeleeRow(SpeciesRoutine routine)
{
    return routine >= SpeciesRoutine::RangedAttackTurn;
}

/// The damage of attacks that weaken as their creature loses health.
constexpr int ScaleByHealth(int damage, int healthPercent)
{
    return (damage * healthPercent + 90) / 100;
}

/// A MonsterStrike whose damage isn't rolled yet.
struct MonsterStrikeKind {
    StatRange Damage;
    MonsterStrike Strike;
};

/// What creatures with rules of their own do from afar. None when they fight at close range instead. `sees` is whether
/// the way to the opponent is clear.
namespace MonsterTurnRoutines {

/// `roll` is from 0 to 9.
std::optional<MonsterDecision> CloseOrRanged(int distance, int roll);
/// `roll` is from 0 to 99.
std::optional<MonsterDecision> AfterWandering(int distance, int roll, int halfHealth, bool sees);
/// `abortRoll` is from 0 to 99, `heavyRoll` from 0 to 3.
std::optional<MonsterStrikeKind> ChooseRangedTurn(bool sees, int abortRoll, int heavyRoll, int creature);
/// None for creatures that have only light shots.
std::optional<MonsterStrikeKind> HeavyShotFor(int creature);
MonsterStrikeKind LightShot();
/// One of the three strikes of a Servitor of Morvalde. `roll` is from 0 to 2.
MonsterStrikeKind VariantFor(int roll);

} // namespace MonsterTurnRoutines

} // namespace Quillmere
