/*
 * Gives the party's table its name colours, its health and stamina text and its ration counts.
 */
#include "game/locations/CampPartyStats.hpp"

#include "game/records/items/ItemIds.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere::CampPartyStats {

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
    // An empty countOf counts as owning none, so the sum stays 0 instead of the call throwing.
    for (const int object : ItemIds::AllRations)
        rations += countOf ? countOf(object) : 0;
    return rations;
}

} // namespace Quillmere::CampPartyStats
