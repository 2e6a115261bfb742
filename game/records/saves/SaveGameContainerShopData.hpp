#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

/// A shop, an inn, a mender, a stage or a temple behind a scene. The fields are named for shops; what some of them mean
/// elsewhere has a name of its own below.
struct SaveGameContainerShopData {
    std::uint8_t ShopType = 0;
    std::uint8_t MarkupPercentage = 0;
    std::uint8_t MaxHagglingDiscount = 0;
    std::uint8_t MarkDownPercentage = 0;
    std::uint8_t ShopkeeperSkill = 0;
    std::uint8_t TeleportParam = 0;
    std::uint8_t BardingDifficulty = 0;
    std::uint8_t BardingReward = 0; // what is left for players of today
    std::uint8_t BaseBardingReward = 0;
    std::uint8_t LastRestockChapter = 0;
    std::uint8_t InnRestHours = 0;
    std::uint8_t InnCostPerNight = 0;
    std::uint8_t RepairCategories = 0;
    std::uint8_t RepairCostMarkup = 0;
    std::uint16_t ShopCategories = 0;

    int RefusalPercent() const
    {
        return TeleportParam;
    } // a shopkeeper who was haggled with in vain may not sell at all

    // A temple
    int TempleNumber() const { return ShopType; }
    int CurePercent() const { return ShopkeeperSkill; }         // of the usual price
    int BlessingTier() const { return MarkDownPercentage; }     // 1 to 3
    int BlessingPercent() const { return MaxHagglingDiscount; } // of what the thing is worth
    int BlessingSurcharge() const { return MarkupPercentage; }  // in crowns
    int FlightBaseFare() const { return ShopCategories; }
    int FlightFarePerUnit() const { return TeleportParam; } // of distance

    SaveGameContainerShopData WithInnCostPerNight(int cost) const;
    SaveGameContainerShopData WithBardingReward(int reward) const;
    /// This shop with a full fund for players, which it gets once a chapter.
    SaveGameContainerShopData WithBardingFundRestockedFor(int chapter) const;

    bool operator==(const SaveGameContainerShopData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameContainerShopData, (),
                      (ShopType, MarkupPercentage, MaxHagglingDiscount, MarkDownPercentage, ShopkeeperSkill,
                       TeleportParam, BardingDifficulty, BardingReward, BaseBardingReward, LastRestockChapter,
                       InnRestHours, InnCostPerNight, RepairCategories, RepairCostMarkup, ShopCategories))

} // namespace Quillmere
