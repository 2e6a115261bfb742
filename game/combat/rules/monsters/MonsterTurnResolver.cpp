/*
 * Picks a monster's turn in a fixed order: flight, then the routine of its species, then casting,
 * shooting or fighting. The first case that applies wins, so a monster that can both cast and
 * shoot gets the casting choice. MonsterMorale turns stamina and the flee threshold into the
 * chance of flight.
 */
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"

#include "game/combat/rules/board/TrapPuzzle.hpp"
#include "game/combat/rules/monsters/MonsterView.hpp"

namespace Quillmere {

int MonsterMorale::IndexFor(int staminaPercent, int fleeThreshold)
{
    // The threshold is read as a signed byte. At 35 percent stamina, 5 gives 3 - 5 + 7 = 5, while
    // 250 counts as -6 and gives 16, cut to 9.
    return std::clamp(staminaPercent / 10 - static_cast<std::int8_t>(fleeThreshold) + 7, 0, 9);
}

bool MonsterMorale::Breaks(int staminaPercent, int fleeThreshold, int roll, std::span<const int> thresholds)
{
    if (fleeThreshold == 0 || fleeThreshold == 255 || thresholds.empty())
        return false;
    const auto index = static_cast<std::size_t>(IndexFor(staminaPercent, fleeThreshold));
    // A table with fewer than ten entries uses its last one for the higher indices.
    return roll < thresholds[std::min(index, thresholds.size() - 1)];
}

MonsterDecision MonsterTurnResolver::Resolve(Combatant& monster, const Dice& rnd) const
{
    const MonsterView view{_fight, _board, _knowledge, monster, rnd};
    const MonsterProfile& profile = view.Profile;
    // Drawn even when morale can't break, so this step takes one roll from the dice in every case.
    const int roll = rnd(100);
    if (MonsterMorale::ConsumesARoll(profile.FleeThreshold, _board.Grid.Underground()) &&
        MonsterMorale::Breaks(profile.StaminaPercent, profile.FleeThreshold, roll, _knowledge.FleeThresholds))
        monster.Set(CombatantFlags::Fleeing);
    // Also true for a monster marked before this turn, since nothing here clears the flag.
    if (monster.Has(CombatantFlags::Fleeing)) {
        monster.Target = nullptr;
        return {.Action = AiAction::Flee, .Why = "has lost heart"};
    }

    if (const auto routine = SpeciesRoutineOf(monster.Creature)) {
        MonsterDecision decision = MonsterChoices::OfSpecies(view, *routine);
        if (*routine == SpeciesRoutine::ShootAtRangeElseDelegate)
            decision.ForgetsTarget = true;
        return decision;
    }
    if (profile.CanCastSpells)
        return MonsterChoices::ToCast(view);
    return profile.CanShoot ? MonsterChoices::ToShoot(view) : MonsterChoices::ToFight(view);
}

} // namespace Quillmere
