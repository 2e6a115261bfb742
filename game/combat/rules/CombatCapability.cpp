#include "game/combat/rules/CombatCapability.hpp"

#include "game/records/creatures/CreatureIds.hpp"

namespace Quillmere {

auto CombatCapability::WhyNotShoot(const Shooter& shooter) -> ShootRefusal
{
    if (shooter.Terrain == CombatTerrain::Burning)
        return ShootRefusal::Terrain;
    if (shooter.Creature != CreatureIds::FenDrossik) {
        if (!shooter.HasCrossbow)
            return ShootRefusal::NoCrossbow;
        if (shooter.Quarrels == 0)
            return ShootRefusal::NoQuarrels;
    }
    if (!RangeIsClear(shooter.NearestOpponent))
        return ShootRefusal::FoeAdjacent;
    return shooter.CrossbowSkill == 0 ? ShootRefusal::NoSkill : ShootRefusal::None;
}

auto CombatCapability::WhyNotCast(CombatTerrain terrain, int nearestOpponent, int castingSkill, int health)
    -> CastRefusal
{
    if (terrain == CombatTerrain::Burning)
        return CastRefusal::Terrain;
    if (health <= 0)
        return CastRefusal::NoHealth;
    if (castingSkill == 0)
        return CastRefusal::NotACaster;
    return RangeIsClear(nearestOpponent) ? CastRefusal::None : CastRefusal::FoeAdjacent;
}

} // namespace Quillmere
