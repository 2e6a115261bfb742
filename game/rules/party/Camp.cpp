/*
 * Tells what a camp would do for a character by testing the cases in order, so the first that fits
 * wins: a full pool counts as rested even near death.
 */
#include "game/rules/party/Camp.hpp"

#include "game/rules/party/StatEngine.hpp"
#include "game/rules/party/UpkeepEngine.hpp"

namespace Quillmere {

CampOutlook CampOutlookRule::For(const ActorStat& health, const ActorStat& stamina, const ActorConditions& conditions,
                                 int characterIndex)
{
    const int pool = StatEngine::HealthPool(health, stamina);
    const int poolMax = StatEngine::HealthPoolMax(health, stamina);
    if (pool >= poolMax)
        return CampOutlook::FullyRested;
    if (conditions.Has(ActorCondition::NearDeath))
        return CampOutlook::NearDeath;
    const int gain = UpkeepEngine::CampRegenerationPerHour(characterIndex, conditions);
    if (gain <= 0)
        return gain < 0 ? CampOutlook::LosesGround : CampOutlook::NoGain;
    // With a maximum of 55 the limit is 44: a pool of 43 can still heal, one of 44 can't.
    if (!CampOutlookRule::IsWounded(pool, poolMax))
        return CampOutlook::BeyondCamp;
    return health.Base < health.Max ? CampOutlook::HealthFirst : CampOutlook::StaminaNext;
}

} // namespace Quillmere
