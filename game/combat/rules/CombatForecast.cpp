/*
 * Prepares what a forecast shows. Commands that need no target are matched with their forecast
 * actions in both directions through one table, and hit chances and damage are reduced to coarse
 * steps whose limits come from the layout.
 */
#include "game/combat/rules/CombatForecast.hpp"

#include "engine/base/Errors.hpp"
#include "game/records/fights/EnhancedCombatLayout.hpp"

namespace Quillmere {

namespace {

struct UntargetedAction {
    CombatCommand Command;
    ForecastAction Action;
};
// No command or action appears twice, so ActionOf and CommandOf undo each other.
constexpr UntargetedAction WithoutTarget[] = {
    {CombatCommand::Defend, ForecastAction::Defend},         {CombatCommand::Rest, ForecastAction::Rest},
    {CombatCommand::BackOrRetreat, ForecastAction::Retreat}, {CombatCommand::AutoResolve, ForecastAction::Auto},
    {CombatCommand::CharacterScreen, ForecastAction::Pack},
};

} // namespace

std::optional<ForecastAction> ActionOf(CombatCommand command)
{
    const auto found = std::ranges::find(WithoutTarget, command, &UntargetedAction::Command);
    return found == std::end(WithoutTarget) ? std::nullopt : std::optional(found->Action);
}

CombatCommand CommandOf(ForecastAction action)
{
    const auto found = std::ranges::find(WithoutTarget, action, &UntargetedAction::Action);
    // ActionOf answers an unknown command with nothing, but here an action without a row is a
    // caller's mistake.
    if (found == std::end(WithoutTarget))
        throw Errors::Argument("action", "not a no-target action");
    return found->Command;
}

int CombatForecast::HitPipsFor(int hitChance, const EnhancedCombatLayout& layout)
{
    // Each limit reached adds 1, which gives 1 to 3 pips.
    return 1 + (hitChance >= layout.HitPipEvenAtLeast) + (hitChance >= layout.HitPipLikelyAtLeast);
}

std::pair<int, int> CombatForecast::DamageBandOf(int damage, const EnhancedCombatLayout& layout)
{
    const auto& edges = layout.DamageBandEdges;
    // The edges must ascend, and there must be at least one. Starting at the second keeps next - 1
    // valid. With edges 0, 5 and 10, a damage of 7 gives 5 to 9, and 12 gives 10 to NoLimit.
    const auto next =
        std::upper_bound(edges.begin() + 1, edges.end(), damage); // lower damage belongs to the first band, too
    return {*(next - 1), next == edges.end() ? NoLimit : *next - 1};
}

} // namespace Quillmere
