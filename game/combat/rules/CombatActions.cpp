/*
 * Holds the rules for defending and resting. Both Apply methods use up the turn by clearing Ready,
 * and differ in the flag they leave behind.
 */
#include "game/combat/rules/CombatActions.hpp"

#include "game/combat/rules/Combatant.hpp"

namespace Quillmere {

bool DefendAction::LeftClickDefends(int pool, int maxPool)
{
    // Without a maximum there is nothing to divide by, so he defends. 39 of 50 points are 78
    // percent, and the click rests.
    return maxPool < 1 || pool * 100 / maxPool >= RestAction::HealCapPercent;
}

void DefendAction::Apply(Combatant& actor)
{
    actor.Clear(CombatantFlags::Ready);
    actor.Set(CombatantFlags::Parry);
}

std::optional<ActorCondition> RestAction::FirstBlockingCondition(std::span<const int> conditionRanks)
{
    for (std::size_t i = 0; i < conditionRanks.size(); i++) {
        // The ranks share their index with AllActorConditions. Healing is no obstacle to rest.
        if (conditionRanks[i] != 0 && AllActorConditions[i] != ActorCondition::Healing)
            return AllActorConditions[i];
    }
    return {};
}

int RestAction::HealAmount(int maxHealth, int maxStamina)
{
    // 90 points in total give 3; totals below 30 still give 1.
    return std::max((maxHealth + maxStamina) / 30, 1);
}

void RestAction::Apply(Combatant& actor)
{
    actor.Clear(CombatantFlags::Ready);
    actor.Set(CombatantFlags::DefendCommand);
}

} // namespace Quillmere
