/*
 * Picks the action of a monster that fights at close range. ToFight walks the melee pattern and
 * takes the first rest or target that comes of it; ToFollow does the searching and also serves
 * shooters.
 */
#include "game/combat/rules/monsters/MonsterView.hpp"

namespace Quillmere {

namespace {

MonsterDecision Rest(const MonsterView& view)
{
    return {.Action = AiAction::Rest, .Target = view.Self.Target, .Why = "worn out"};
}

} // namespace

std::optional<MonsterDecision> MonsterChoices::ToFollow(const MonsterView& view, TargetRole role, int radius)
{
    // A reference into the monster itself: each assignment below changes its own target, even when
    // the search then finds nobody.
    Combatant*& target = view.Self.Target;
    if (target && !target->IsDead() && CombatGrid::OrthogonallyAdjacent(view.Self.Cell, target->Cell))
        return MonsterDecision{.Target = target, .Why = "who is at arm's length"};
    target = nullptr; // the monster no longer counts among its target's attackers
    target = view.FindToStrike(role, radius);
    if (!target)
        return {};
    return MonsterDecision{.Target = target, .Why = WhyOf(role)};
}

MonsterDecision MonsterChoices::ToFight(const MonsterView& view)
{
    const int pool = view.Profile.PoolPercent;
    for (const MonsterAttempt& attempt : MonsterAttempts::ForMelee(view.Profile.Patterns.MeleeMove)) {
        if (attempt.Kind == MonsterAttempt::Kind::RestWhenWorn) {
            if (MonsterAttempts::LowHealthRests(pool, view.OpponentDistance(), view.Rnd(100)))
                return Rest(view);
        } else if (const auto decision = ToFollow(view, attempt.Role, attempt.Radius)) {
            return *decision;
        }
    }
    // Above 9 percent no die is rolled here. At 9 or less, 75 rolls in 100 still look for anybody,
    // and the others retreat or rest.
    if (pool > 9 || view.Rnd(100) > 24)
        return ToFollow(view, TargetRole::Anyone, Anywhere).value_or(MonsterDecision{.Why = "finds nobody"});
    if (view.Rnd(100) <= 20 && !view.RangeIsClear())
        return {.Action = AiAction::Retreat, .Target = view.Self.Target, .Why = "worn out"};
    return Rest(view);
}

} // namespace Quillmere
