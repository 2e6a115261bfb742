#include "game/combat/rules/CombatForecast.hpp"

#include "game/records/fights/EnhancedCombatLayout.hpp"

namespace Quillmere {

int CombatForecast::HitPipsFor(int hitChance, const EnhancedCombatLayout& layout)
{
    return 1 + (hitChance >= layout.HitPipEvenAtLeast) + (hitChance >= layout.HitPipLikelyAtLeast);
}

std::pair<int, int> CombatForecast::DamageBandOf(int damage, const EnhancedCombatLayout& layout)
{
    const auto& edges = layout.DamageBandEdges;
    const auto next =
        std::upper_bound(edges.begin() + 1, edges.end(), damage); // the first band has what is below it, too
    return {*(next - 1), next == edges.end() ? NoLimit : *next - 1};
}

} // namespace Quillmere
