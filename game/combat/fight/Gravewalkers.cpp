/*
 * Brings fallen Gravewalkers back into the fight after a delay. Arm starts the countdown when a
 * blow has killed one, EndRound lowers it round by round, and Revive undoes what
 * CombatEncounter::Kill did to him. A negative countdown means that none is running.
 */
#include "game/combat/fight/Gravewalkers.hpp"

#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/records/creatures/CreatureIds.hpp"

namespace Quillmere {

static bool RisesAgain(const Combatant& who)
{
    return (who.Creature == CreatureIds::Gravewalker || who.Creature == CreatureIds::RisingGravewalker) &&
           !who.Has(CombatantFlags::Fleeing);
}

int Gravewalkers::RollCountdown(const Dice& rnd)
{
    return 4 + rnd(7);
}

bool Gravewalkers::IsCandidate(const Combatant& fallen)
{
    return fallen.IsDead() && RisesAgain(fallen);
}

bool Gravewalkers::RisesThisTick(const Combatant& fallen)
{
    return fallen.RevivalCountdown == 0 && CombatGrid::InBounds(fallen.Cell);
}

void Gravewalkers::Revive(Combatant& fallen, CombatGrid& grid)
{
    // A RisingGravewalker comes back as a plain Gravewalker.
    fallen.Creature = CreatureIds::Gravewalker;
    if (fallen.Stats) {
        fallen.Health = (*fallen.Stats)[ActorAttribute::Health].Max;
        fallen.Stamina = (*fallen.Stats)[ActorAttribute::Stamina].Max;
    }
    // A plain assignment, so Dead and whatever other flags he had are dropped together.
    fallen.Flags = CombatantFlags::Ready;
    fallen.RevivalCountdown = -1;
    fallen.DamageSeen = 0;
    fallen.Death = {};
    fallen.Staging.DeathShown = false;
    // Kill freed the cell, so it has to be taken again.
    grid.SetOccupied(fallen.Cell, true);
}

void Gravewalkers::Arm(Combatant& fallen, const Dice& rnd)
{
    if (RisesAgain(fallen) && !fallen.IsPartyMember())
        fallen.RevivalCountdown = RollCountdown(rnd);
}

std::vector<Combatant*> Gravewalkers::EndRound(CombatEncounter& fight, CombatGrid& grid)
{
    std::vector<Combatant*> risen;
    const auto all = fight.AllCombatants();
    if (std::ranges::find(all, CreatureIds::Gravewalker, &Combatant::Creature) == all.end())
        return risen;
    for (Combatant* fallen : all) {
        if (fallen->RevivalCountdown < 0 || !IsCandidate(*fallen))
            continue;
        // A countdown of 2 falls to 1, then to 0, and he rises at the end of the third round. At
        // 0, a body off the board drops to -1 and is skipped from then on.
        if (!RisesThisTick(*fallen)) {
            fallen->RevivalCountdown--;
        } else if (!fight.LiveCombatantAt(fallen->Cell)) {
            // If somebody stands on the body, the countdown stays at 0 and the next round tries
            // again.
            Revive(*fallen, grid);
            risen.push_back(fallen);
        }
    }
    return risen;
}

} // namespace Quillmere
