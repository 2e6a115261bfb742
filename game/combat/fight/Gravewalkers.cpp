#include "game/combat/fight/Gravewalkers.hpp"

#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/records/creatures/CreatureIds.hpp"

namespace Quillmere {

namespace {

bool CanRise(const Combatant& fallen)
{
    const bool isOne = fallen.Creature == CreatureIds::Gravewalker || fallen.Creature == CreatureIds::RisingGravewalker;
    return isOne && !fallen.IsPartyMember() && !fallen.Has(CombatantFlags::Fleeing);
}

void Rise(Combatant& fallen, CombatGrid& grid)
{
    fallen.Creature = CreatureIds::Gravewalker;
    if (fallen.Stats) {
        fallen.Health = (*fallen.Stats)[ActorAttribute::Health].Max;
        fallen.Stamina = (*fallen.Stats)[ActorAttribute::Stamina].Max;
    }
    fallen.Flags = CombatantFlags::Ready;
    fallen.RevivalCountdown = -1;
    fallen.Death = {};
    fallen.Staging.DeathShown = false;
    grid.SetOccupied(fallen.Cell, true);
}

} // namespace

void Gravewalkers::Arm(Combatant& fallen, const Dice& rnd)
{
    if (CanRise(fallen))
        fallen.RevivalCountdown = 4 + rnd(7);
}

std::vector<Combatant*> Gravewalkers::EndRound(CombatEncounter& fight, CombatGrid& grid)
{
    std::vector<Combatant*> risen;
    const auto all = fight.AllCombatants();
    if (std::ranges::find(all, CreatureIds::Gravewalker, &Combatant::Creature) == all.end())
        return risen;
    for (Combatant* fallen : all) {
        if (fallen->RevivalCountdown < 0 || !fallen->IsDead() || !CanRise(*fallen))
            continue;
        if (fallen->RevivalCountdown > 0 || !CombatGrid::InBounds(fallen->Cell)) {
            fallen->RevivalCountdown--;
        } else if (!fight.LiveCombatantAt(fallen->Cell)) {
            Rise(*fallen, grid);
            risen.push_back(fallen);
        }
    }
    return risen;
}

} // namespace Quillmere
