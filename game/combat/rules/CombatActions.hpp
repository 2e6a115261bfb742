#pragma once

#include "game/combat/rules/CombatCommands.hpp"
#include "game/records/party/ActorCondition.hpp"

#include <span>

namespace Quillmere {

struct Combatant;

/// A swing costs a point of stamina or health, and the last point can't be spent.
constexpr bool HasReservesFor(MeleeAttack attack, int healthAndStamina)
{
    return attack != MeleeAttack::Swing || healthAndStamina > 1;
}

namespace DefendAction {

/// Whether a left click on the acting member makes him defend, not rest. `pool` is his health and stamina.
bool LeftClickDefends(int pool, int maxPool);
void Apply(Combatant& actor);

} // namespace DefendAction

namespace RestAction {

inline constexpr int HealCapPercent = 80; // rest heals up to this share of health and stamina

/// The condition that keeps a fighter from recovering.
std::optional<ActorCondition> FirstBlockingCondition(std::span<const int> conditionRanks);
int HealAmount(int maxHealth, int maxStamina);
void Apply(Combatant& actor);

} // namespace RestAction

} // namespace Quillmere
