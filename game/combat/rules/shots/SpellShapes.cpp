/*
 * Works out whom a spell reaches beyond its target and where it moves them. The functions only
 * return lists and cells; the caller applies the damage and the moves. Resistance comes in as a
 * callback: in a splash it leaves a fighter out, while in a chain of hops it keeps him in with no
 * damage.
 */
#include "game/combat/rules/shots/SpellShapes.hpp"

#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/shots/CombatLineOfFire.hpp"
#include "game/rules/spells/SpellCastRoutines.hpp"

namespace Quillmere {

auto SpellShapes::EmberlashSplash(const CombatEncounter& fight, const Combatant& target, int magnitude,
                                  const ResistTest& resists) -> std::vector<Harm>
{
    std::vector<Harm> splash;
    for (Combatant* other : fight.AllCombatants()) {
        const int distance = CombatGrid::ChebyshevDistance(target.Cell, other->Cell);
        const int damage = SpellCastRoutines::EmberlashSplashDamage(magnitude, distance);
        // `resists` is asked last, so only about fighters who would otherwise be harmed.
        if (other != &target && !other->IsDead() && distance <= SpellCastRoutines::EmberlashSplashRadius &&
            damage > 0 && !resists(*other))
            splash.push_back({other, damage});
    }
    return splash;
}

auto SpellShapes::MalhuntHops(const CombatEncounter& fight, const Combatant* caster, Combatant& target, int power,
                              const ResistTest& resists) -> std::vector<Harm>
{
    using namespace SpellCastRoutines;
    // A spell thrown back has no caster, so the side is taken from the target instead.
    const auto& side = caster ? fight.OpponentsOf(*caster) : fight.AlliesOf(target);
    const std::size_t most = std::min<std::size_t>(side.size(), MalhuntVisitedCapacity);
    std::vector<Harm> hops;
    Combatant* next = &target;
    // Power falls with each hop, past a fighter who resists too, and is rounded down. The chain
    // ends when the power is used up, nobody is left or the limit is reached.
    for (power = MalhuntInitialPower(power); next && power > 0 && hops.size() < most;
         power = power * MalhuntFalloffPercent / 100) {
        hops.push_back({next, resists(*next) ? 0 : power});
        // The next victim is the first living fighter in the side's order who isn't in the list
        // yet, not the nearest one.
        const auto found = std::ranges::find_if(side, [&](const CombatantPtr& other) {
            return !other->IsDead() && std::ranges::find(hops, other.get(), &Harm::Victim) == hops.end();
        });
        next = found == side.end() ? nullptr : found->get();
    }
    return hops;
}

BoardCell SpellShapes::BlownTo(const CombatGrid& grid, BoardCell caster, BoardCell victim, int power)
{
    using namespace SpellCastRoutines;
    const BoardStep away = victim - caster;
    const int direction = KnockbackDirection(away.Columns, away.Rows);
    const BoardStep step{KnockbackDx(direction), KnockbackDy(direction)};
    // The direction is fixed before the first step. With a power of 3 and the second cell blocked,
    // the victim moves one cell and stays there.
    for (; power > 0 && !KnockbackIsInert(direction) && !grid.IsBlocked(victim + step); power--)
        victim = victim + step;
    return victim;
}

std::optional<BoardCell> SpellShapes::ReflectorBetween(const CombatGrid& grid, BoardCell from, BoardCell to)
{
    return CombatLineOfFire::FirstBetween(from, to,
                                          [&](BoardCell cell) { return grid.TerrainAt(cell) == CombatTerrain::Wall; });
}

} // namespace Quillmere
