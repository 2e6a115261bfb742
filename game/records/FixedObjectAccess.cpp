/*
 * Reads optional parts of a container's record. A missing container and a missing part give the
 * same fallback, so the result of a failed search can be passed straight in.
 */
#include "game/records/FixedObjectAccess.hpp"

#include "game/records/saves/SaveGameContainerData.hpp"

namespace Quillmere {

std::optional<int> FixedObjectAccess::DoorVariant(const SaveGameContainerData* container)
{
    return container && container->GlobalStateIndex ? std::optional<int>(*container->GlobalStateIndex) : std::nullopt;
}

int FixedObjectAccess::LockValue(const SaveGameContainerData* container)
{
    // Lock data with a difficulty of 0 gives the same result as no lock data.
    return container && container->LockData ? container->LockData->Difficulty : 0;
}

bool FixedObjectAccess::IsLocked(const SaveGameContainerData* container)
{
    return LockValue(container) != 0;
}

std::optional<std::uint32_t> FixedObjectAccess::InteractDialogId(const SaveGameContainerData* container)
{
    // A DialogId of 0 is still a value; only missing dialog data leaves the result unset.
    return container && container->DialogData ? std::optional(container->DialogData->DialogId) : std::nullopt;
}

std::optional<int> FixedObjectAccess::ExamineMessageIndex(const SaveGameContainerData* container)
{
    return container && container->DialogData ? std::optional<int>(container->DialogData->ExamineMessageIndex)
                                              : std::nullopt;
}

} // namespace Quillmere
