/*
 * Chooses the turn of a monster with a crossbow. ToShoot hands over to ToFight when the range
 * isn't clear; otherwise Try walks the crossbow pattern, and Otherwise advances or rests when
 * nothing came of it. The searches change the monster's own target as they go, so a failed attempt
 * can still affect what follows.
 */
#include "game/combat/rules/monsters/MonsterView.hpp"

namespace Quillmere {

namespace {

std::optional<MonsterDecision> Shoot(const MonsterView& view, const MonsterAttempt& attempt)
{
    const int clearance = TargetChoice::AllyClearanceForAccuracy(view.Profile.CrossbowAccuracy);
    Combatant* target = view.FindFromAfar({attempt.Role, attempt.Radius, clearance});
    // Stored before the check, so a failed search clears the old target, and a target not clearly
    // seen is kept.
    view.Self.Target = target;
    if (!target || !view.SeesClearly(*target))
        return {};
    return MonsterDecision{.Action = AiAction::Shoot, .Target = target, .Why = MonsterChoices::WhyOf(attempt.Role)};
}

/// Waits for opponents who come near, and for casters.
std::optional<MonsterDecision> Engage(const MonsterView& view)
{
    Combatant& self = view.Self;
    for (const CombatantPtr& opponent : view.Fight.OpponentsOf(self)) {
        // A monster of speed 6 reacts to opponents within 3 cells. Such an opponent isn't examined
        // as a caster, even if the roll fails.
        if (CombatGrid::ChebyshevDistance(self.Cell, opponent->Cell) <= self.Speed - 3) {
            if (view.Rnd(100) > 49)
                return MonsterDecision{.Action = AiAction::Defend, .Target = self.Target, .Why = "they come near"};
        } else if (view.Knowledge.ProfileOf(*opponent).CanCastSpells) {
            // Changed before the roll, so the monster keeps this caster as its target even if it
            // doesn't defend.
            self.Target = opponent.get();
            if (view.Rnd(100) > 74 && view.SeesClearly(*opponent))
                return MonsterDecision{.Action = AiAction::Defend, .Target = self.Target, .Why = "expects a spell"};
        }
    }
    return {};
}

std::optional<MonsterDecision> Try(const MonsterView& view)
{
    if (view.Self.Health < 5)
        return {};
    for (const MonsterAttempt& attempt : MonsterAttempts::ForCrossbow(view.Profile.Patterns.Crossbow)) {
        if (!MonsterAttempts::CommitsToAttempt(view.Rnd(100)))
            continue;
        std::optional<MonsterDecision> decision;
        if (attempt.Kind == MonsterAttempt::Kind::Engage)
            decision = Engage(view);
        // An Engage attempt that came to nothing goes on as a shot with the same role and radius.
        if (!decision)
            decision = attempt.Kind == MonsterAttempt::Kind::Follow
                           ? MonsterChoices::ToFollow(view, attempt.Role, attempt.Radius)
                           : Shoot(view, attempt);
        if (decision)
            return decision;
    }
    return {};
}

MonsterDecision Otherwise(const MonsterView& view)
{
    // A fully fresh monster always advances; any other rests on rolls from 75 to 99.
    if (MonsterAttempts::CrossbowFallbackAdvances(view.Rnd(100), view.Profile.PoolPercent))
        return {.Target = view.TargetOrAnybody(), .Why = "has no good shot"};
    return {.Action = AiAction::Rest, .Why = "has no good shot"};
}

} // namespace

MonsterDecision MonsterChoices::ToShoot(const MonsterView& view)
{
    if (MonsterAttempts::ForCrossbow(view.Profile.Patterns.Crossbow).empty())
        return Otherwise(view);
    if (!view.RangeIsClear())
        return ToFight(view);
    std::optional<MonsterDecision> decision = Try(view);
    if (!decision)
        decision = Otherwise(view);
    // Only decisions made here forget the target. The two early returns above pass theirs on
    // unchanged.
    decision->ForgetsTarget = true;
    return *decision;
}

} // namespace Quillmere
