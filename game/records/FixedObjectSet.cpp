#include "game/records/FixedObjectSet.hpp"
#include "game/records/saves/SaveGameContainerData.hpp"

namespace Quillmere {

static const SaveGameContainerData* FindAt(std::span<const SaveGameContainerData> containers, int zone, int x, int y,
                                           int chapter)
{
    const auto found = std::ranges::find_if(containers, [&](const SaveGameContainerData& container) {
        const SaveGameContainerLocationData& place = container.Location;
        return place.Zone == zone && place.X == x && place.Y == y && place.MinChapter <= chapter &&
               chapter <= place.MaxChapter;
    });
    return found != containers.end() ? &*found : nullptr;
}

const SaveGameContainerData* FixedObjectSet::FindAtLocation(int zone, int x, int y, int chapter) const
{
    return FindAt(Containers, zone, x, y, chapter);
}

const SaveGameContainerData* ContainerLocator::FindContainerAtLocation(const SaveGameZoneContainerStateData* state,
                                                                       const FixedObjectSet* shipped, int zone, int x,
                                                                       int y, int chapter)
{
    if (state) {
        for (const SaveGameZoneContainerEntryData& entry : state->Zones) {
            const auto* const found =
                entry.ZoneNumber == zone ? FindAt(entry.Containers, zone, x, y, chapter) : nullptr;
            if (found)
                return found;
        }
    }
    return shipped ? shipped->FindAtLocation(zone, x, y, chapter) : nullptr;
}

std::optional<int> FixedObjectAccess::DoorVariant(const SaveGameContainerData* container)
{
    return container && container->GlobalStateIndex ? std::optional<int>(*container->GlobalStateIndex) : std::nullopt;
}

int FixedObjectAccess::LockValue(const SaveGameContainerData* container)
{
    return container && container->LockData ? container->LockData->Difficulty : 0;
}

std::optional<int> FixedObjectAccess::ExamineMessageIndex(const SaveGameContainerData* container)
{
    return container && container->DialogData ? std::optional<int>(container->DialogData->ExamineMessageIndex)
                                              : std::nullopt;
}

template const TypeInfo& TypeOf<FixedObjectSet>();

} // namespace Quillmere
