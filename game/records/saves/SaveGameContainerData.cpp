/*
 * Finds a container's owner; the index builds on the actor number, so both are empty together.
 */
#include "game/records/saves/SaveGameContainerData.hpp"

namespace Quillmere {

std::optional<int> SaveGameContainerData::OwnerActorNumber() const
{
    // NpcInventory gives none even with a number set, as just Inventory counts.
    return IsActorInventoryContainer() && Location.ActorNumber >= 1 ? std::optional<int>(Location.ActorNumber)
                                                                    : std::nullopt;
}

std::optional<int> SaveGameContainerData::OwnerCharacterIndex() const
{
    const auto owner = OwnerActorNumber();
    return owner ? std::optional(*owner - 1) : std::nullopt;
}

} // namespace Quillmere
