/*
 * Makes changed copies of a shop's terms and leaves the original as it is, so the caller must keep
 * the result.
 */
#include "game/records/saves/SaveGameContainerShopData.hpp"

#include "engine/base/Numbers.hpp"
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
    // An earlier chapter leaves the fund alone, too.
    if (LastRestockChapter >= chapter)
        return *this;
    // Starts from the base reward, not from what is left, so funds don't add up over the chapters.
    SaveGameContainerShopData shop = WithBardingReward(GdsSceneRules::RestockedBardingFund(BaseBardingReward, chapter));
    shop.LastRestockChapter = Wrap<std::uint8_t>(chapter);
    return shop;
}

} // namespace Quillmere
