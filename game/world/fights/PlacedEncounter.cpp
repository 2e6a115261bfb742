#include "game/world/fights/PlacedEncounter.hpp"

namespace Quillmere {

std::vector<PlacedEncounter> PlacedEncounter::On(const ZoneTriggers& zone,
                                                 const std::shared_ptr<const TileTriggers>& tile)
{
    std::vector<PlacedEncounter> encounters;
    for (int i = 0; tile && i < std::ssize(*tile->All); i++) {
        const PlacedTrigger trigger{tile, i};
        const auto entry = zone.EncounterOf(*trigger);
        const int record = static_cast<int>(encounters.size());
        if (entry && record < EncounterActorPersistence::RecordsPerRefPair)
            encounters.push_back({trigger, *entry, {tile->Reference, record}});
    }
    return encounters;
}

} // namespace Quillmere
