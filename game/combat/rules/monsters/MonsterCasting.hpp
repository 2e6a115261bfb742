#pragma once

#include "game/combat/rules/CombatCapability.hpp"
#include "game/combat/rules/Combatant.hpp"
#include "game/records/spells/Spells.hpp"

namespace Quillmere {

struct MonsterDecision;
struct MonsterView;

/// Which spells monsters cast, and on whom.
namespace MonsterCasting {

/// What a spell is for, in the order of CombatCapability::HealthThresholds.
enum class Purpose { Harm, HarmAmongFriends, Help };

constexpr bool HealthAllowsCasting(int health, Purpose purpose)
{
    return CombatCapability::HealthThresholds[static_cast<std::size_t>(purpose)] < health;
}

constexpr bool InMonsterRepertoire(int spellId, const Spell& spell)
{
    return spell.IsMartial && (spell.TargetingType == 0 || spell.TargetingType == 1) &&
           spellId != SpellIds::Beckoning && spellId != SpellIds::MistedMind;
}
/// The power of a monster's spell. `pool` is its health and stamina, of which a point must be left.
constexpr int AiCastPower(int maximumCost, int pool)
{
    return std::min(maximumCost, pool - 1);
}

/// The spell for an ally, if any. `roll` is from 0 to 79.
std::optional<int> ChooseHelp(const std::vector<CombatantPtr>& opponents, int roll, bool canRestore, bool canWard);
/// The first ally who is hurt, isn't the monster itself, and can be helped by the spell. Null when there is none.
Combatant* PickRecipient(const MonsterView& view, int spellId);
/// A spell for an opponent whom it harms more than others. None when there is no such opponent or spell.
std::optional<MonsterDecision> SeizeOpportunity(const MonsterView& view);

} // namespace MonsterCasting

} // namespace Quillmere
