#include "game/records/saves/SaveGameContainerData.hpp"

#include "engine/base/Text.hpp"

namespace Quillmere {

std::optional<std::string> SaveGameContainerEncounterData::GdsFilename() const
{
    if (GdsNumber == 0 || GdsLetter == 0)
        return {};
    const char32_t letter = U'A' + GdsLetter - 1;
    return fmt::format("GDS{}{}.DAT", GdsNumber, Utf8({&letter, 1}));
}

std::optional<int> SaveGameContainerData::OwnerActorNumber() const
{
    return IsActorInventoryContainer() && Location.ActorNumber >= 1 ? std::optional<int>(Location.ActorNumber)
                                                                    : std::nullopt;
}

std::optional<int> SaveGameContainerData::OwnerCharacterIndex() const
{
    const auto owner = OwnerActorNumber();
    return owner ? std::optional(*owner - 1) : std::nullopt;
}

} // namespace Quillmere
