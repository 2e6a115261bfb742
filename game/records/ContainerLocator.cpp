/*
 * Searches containers in order and returns the first whose zone, position and chapter range all
 * match. The saved state is asked before the shipped set, so a saved container hides a shipped one
 * at the same place.
 */
#include "game/records/ContainerLocator.hpp"

#include "game/records/FixedObjectSet.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"

namespace Quillmere {

const SaveGameContainerData* ContainerLocator::FindAt(std::span<const SaveGameContainerData> containers, int zone,
                                                      int x, int y, int chapter)
{
    const auto found = std::ranges::find_if(containers, [&](const SaveGameContainerData& container) {
        const SaveGameContainerLocationData& place = container.Location;
        // Both ends of the range count: 2 to 4 matches chapters 2, 3 and 4.
        return place.Zone == zone && place.X == x && place.Y == y && place.MinChapter <= chapter &&
               chapter <= place.MaxChapter;
    });
    // Points into the caller's storage, so it is valid only as long as that is.
    return found != containers.end() ? &*found : nullptr;
}

const SaveGameContainerData* ContainerLocator::FindContainerAtLocation(const SaveGameZoneContainerStateData* state,
                                                                       const FixedObjectSet* shipped, int zone, int x,
                                                                       int y, int chapter)
{
    if (state) {
        for (const SaveGameZoneContainerEntryData& entry : state->Zones) {
            const auto* const found =
                entry.ZoneNumber == zone ? FindAt(entry.Containers, zone, x, y, chapter) : nullptr;
            // Without a match the loop goes on, as a later entry may have the same zone number.
            if (found)
                return found;
        }
    }
    return shipped ? shipped->FindAtLocation(zone, x, y, chapter) : nullptr;
}

} // namespace Quillmere
