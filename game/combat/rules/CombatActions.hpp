#pragma once

#include "game/combat/rules/CombatCommands.hpp"
#include "game/records/party/ActorCondition.hpp"

#include <span>

namespace Quillmere {

struct Combatant;

/// Whoever has nothing left can't swing; and whoever swings pays a point of it.
constexpr bool HasReservesFor(MeleeAttack attack, int healthAndStamina)
{
    return attack != MeleeAttack::Swing || healthAndStamina > 1;
}

namespace DefendAction {

/// A click on oneself defends when one is fresh. Else it rests.
bool LeftClickDefends(int pool, int maxPool);
void Apply(Combatant& actor);

} // namespace DefendAction

namespace RestAction {

inline constexpr int HealCapPercent = 80; // of health and stamina

/// What keeps somebody from recovering, by the ranks of all conditions. None for the healthy, and without ranks.
std::optional<ActorCondition> FirstBlockingCondition(std::span<const int> conditionRanks);
int HealAmount(int maxHealth, int maxStamina);
void Apply(Combatant& actor);

} // namespace RestAction

} // namespace Quillmere
