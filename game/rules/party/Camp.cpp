#include "game/rules/party/Camp.hpp"

#include "game/rules/party/StatEngine.hpp"
#include "game/rules/party/UpkeepEngine.hpp"
#include "game/text/UiTemplates.hpp"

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
    if (!CampPartyStats::IsWounded(pool, poolMax))
        return CampOutlook::BeyondCamp;
    return health.Base < health.Max ? CampOutlook::HealthFirst : CampOutlook::StaminaNext;
}

namespace CampPartyStats {

int NameColour(const ActorConditions& conditions)
{
    return conditions.IsAfflicted() ? AfflictedTextColour : HealthyTextColour;
}

std::string HealthStaminaText(int current, int maximum)
{
    return UiTemplates::Format(UiTemplates::CurrentOfMax, {{"current", current}, {"max", maximum}});
}

int RationsFor(const std::function<int(int objectId)>& countOf)
{
    int rations = 0;
    for (const int object : RationObjectIds)
        rations += countOf ? countOf(object) : 0;
    return rations;
}

} // namespace CampPartyStats

} // namespace Quillmere
