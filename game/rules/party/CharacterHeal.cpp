/*
 * Heals by filling the pool of health and stamina completely, then taking a part back when the
 * amount is below 100.
 */
#include "game/rules/party/CharacterHeal.hpp"

#include "game/rules/party/ConditionEngine.hpp"
#include "game/rules/party/StatEngine.hpp"

namespace Quillmere {

bool CharacterHeal::Apply(ActorStats& stats, ActorConditions* conditions, int amount)
{
    const bool isFullCure = amount == FullHealAmount;
    if (conditions && isFullCure) {
        // Ended before the near-death rank is read below, so a full cure fills the pool with rank
        // 0. Ranks stop at 100, so this amount ends any of them.
        for (const ActorCondition condition : AllActorConditions)
            ConditionEngine::Apply(*conditions, condition, -FullHealAmount);
    }
    ActorStat& health = stats[ActorAttribute::Health];
    ActorStat& stamina = stats[ActorAttribute::Stamina];
    const int before = StatEngine::HealthPool(health, stamina);
    const int nearDeathRank = conditions ? (*conditions)[ActorCondition::NearDeath] : 0;
    const int filled = StatEngine::ModifyHealthPool(health, stamina, FillDelta, 100, nearDeathRank).Pool;
    // Never takes more than was gained. Filled to 50 from 20, it gives back 10 and leaves 40; from
    // 45, it gives back 5 and leaves 45.
    const int takenBack = std::min(filled / 5, filled - before);
    if (amount < FullHealAmount && takenBack > 0)
        StatEngine::ModifyHealthPool(health, stamina, -256 * takenBack, 100, nearDeathRank);
    return isFullCure;
}

} // namespace Quillmere
