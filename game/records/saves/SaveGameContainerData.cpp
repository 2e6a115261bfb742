#include "game/records/saves/SaveGameContainerData.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/base/Text.hpp"
#include "game/records/locations/GdsSceneRules.hpp"

namespace Quillmere {

SaveGameContainerShopData SaveGameContainerShopData::WithInnCostPerNight(int cost) const
{
    SaveGameContainerShopData shop = *this;
    shop.InnCostPerNight = Wrap<std::uint8_t>(cost);
    return shop;
}

SaveGameContainerShopData SaveGameContainerShopData::WithBardingReward(int reward) const
{
    SaveGameContainerShopData shop = *this;
    shop.BardingReward = Wrap<std::uint8_t>(reward);
    return shop;
}

SaveGameContainerShopData SaveGameContainerShopData::WithBardingFundRestockedFor(int chapter) const
{
    if (LastRestockChapter >= chapter)
        return *this;
    SaveGameContainerShopData shop = WithBardingReward(GdsSceneRules::RestockedBardingFund(BaseBardingReward, chapter));
    shop.LastRestockChapter = Wrap<std::uint8_t>(chapter);
    return shop;
}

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
