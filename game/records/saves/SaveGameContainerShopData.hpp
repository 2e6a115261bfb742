#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

/// Terms of a shop, inn, mender, stage or temple. Fields are named for shops; functions give their meaning for temples.
struct SaveGameContainerShopData {
    std::uint8_t ShopType = 0;
    std::uint8_t MarkupPercentage = 0;
    std::uint8_t MaxHagglingDiscount = 0;
    std::uint8_t MarkDownPercentage = 0;
    std::uint8_t ShopkeeperSkill = 0;
    std::uint8_t TeleportParam = 0;
    std::uint8_t BardingDifficulty = 0;
    std::uint8_t BardingReward = 0; // what musicians can still earn in this chapter
    std::uint8_t BaseBardingReward = 0;
    std::uint8_t LastRestockChapter = 0;
    std::uint8_t InnRestHours = 0;
    std::uint8_t InnCostPerNight = 0;
    std::uint8_t RepairCategories = 0;
    std::uint8_t RepairCostMarkup = 0;
    std::uint16_t ShopCategories = 0;

    int RefusalPercent() const { return TeleportParam; } // the chance that failed haggling ends the sale

    // For temples
    int TempleNumber() const { return ShopType; }
    int CurePercent() const { return ShopkeeperSkill; }         // 100 is the usual price
    int BlessingTier() const { return MarkDownPercentage; }     // 1 to 3
    int BlessingPercent() const { return MaxHagglingDiscount; } // in percent of the item's price
    int BlessingSurcharge() const { return MarkupPercentage; }  // in crowns
    int FlightBaseFare() const { return ShopCategories; }
    int FlightFarePerUnit() const { return TeleportParam; } // for each pixel of 320 x 200 on the map

    SaveGameContainerShopData WithInnCostPerNight(int cost) const;
    SaveGameContainerShopData WithBardingReward(int reward) const;
    /// This shop with a full fund for musicians, unless it was filled in this chapter already.
    SaveGameContainerShopData WithBardingFundRestockedFor(int chapter) const;

    bool operator==(const SaveGameContainerShopData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameContainerShopData, (),
                      (ShopType, MarkupPercentage, MaxHagglingDiscount, MarkDownPercentage, ShopkeeperSkill,
                       TeleportParam, BardingDifficulty, BardingReward, BaseBardingReward, LastRestockChapter,
                       InnRestHours, InnCostPerNight, RepairCategories, RepairCostMarkup, ShopCategories))

} // namespace Quillmere
