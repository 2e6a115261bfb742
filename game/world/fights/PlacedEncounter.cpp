/*
 * Walks a tile's triggers in order and pairs each one that leads to an encounter with the address
 * of its stored states; a null tile gives an empty list.
 */
#include "game/world/fights/PlacedEncounter.hpp"

#include "game/records/world/WorldPlacement.hpp"

namespace Quillmere {

std::vector<PlacedEncounter> PlacedEncounter::On(const ZoneTriggers& zone,
                                                 const std::shared_ptr<const TileTriggers>& tile)
{
    std::vector<PlacedEncounter> encounters;
    int record = 0;
    for (int i = 0; tile && i < std::ssize(*tile->All); i++) {
        const PlacedTrigger trigger{tile, i};
        const auto entry = zone.EncounterOf(*trigger);
        if (!entry)
            continue;
        // The record number rises for repeated encounters too, though they take the first one's
        // address: encounters 7, 7, 9 get records 0, 0, 2.
        EncounterActorPersistence::RecordAddress address{
            tile->Reference, record++, WorldPlacement::CornerOf(tile->X, 0), WorldPlacement::CornerOf(tile->Y, 0)};
        const auto first = std::ranges::find(encounters, static_cast<int>(entry->Number), &PlacedEncounter::Number);
        if (first != encounters.end())
            address = first->Address;
        encounters.push_back({trigger, *entry, address});
    }
    return encounters;
}

} // namespace Quillmere
