/*
 * Finds out why a fighter can't shoot or cast. The checks run in a fixed order and the first that
 * fails is returned, so their order decides which reason is told when several apply.
 */
#include "game/combat/rules/CombatCapability.hpp"

#include "game/records/creatures/CreatureIds.hpp"

namespace Quillmere {

auto CombatCapability::WhyNotShoot(const Shooter& shooter) -> ShootRefusal
{
    if (shooter.Terrain == CombatTerrain::Burning)
        return ShootRefusal::Terrain;
    // This creature skips the checks for crossbow and quarrels, but still needs a clear range and
    // some skill.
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

bool CombatCapability::ClearsAnyThreshold(int health, std::span<const int> thresholds)
{
    // The comparison is strict: 10 points don't clear a threshold of 10, but 1 point clears the 0
    // in HealthThresholds. An empty list is never cleared.
    return std::ranges::any_of(thresholds, [=](int threshold) { return threshold < health; });
}

auto CombatCapability::WhyNotCast(const Caster& caster, std::span<const int> thresholds) -> CastRefusal
{
    if (caster.Terrain == CombatTerrain::Burning)
        return CastRefusal::Terrain;
    if (caster.LacksStaff)
        return CastRefusal::ChapterGate;
    if (!ClearsAnyThreshold(caster.Health, thresholds))
        return CastRefusal::NoHealth;
    if (caster.CastingSkill == 0)
        return CastRefusal::NotACaster;
    return RangeIsClear(caster.NearestOpponent) ? CastRefusal::None : CastRefusal::FoeAdjacent;
}

} // namespace Quillmere
