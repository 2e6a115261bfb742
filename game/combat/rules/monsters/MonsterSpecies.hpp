#pragma once

#include "game/records/creatures/CreatureIds.hpp"

#include <optional>

namespace Quillmere {

/// How creatures with rules of their own spend a turn.
enum class SpeciesRoutine {
    MeleeAdjacentElseCastOrShoot,
    WalkRandomTileThenAttackOrBrace,
    // With these routines, creatures fight hand to hand when they don't strike from afar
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

/// The damage of attacks that weaken as their creature loses health.
constexpr int ScaleByHealth(int damage, int healthPercent)
{
    return (damage * healthPercent + 90) / 100;
}

} // namespace Quillmere
