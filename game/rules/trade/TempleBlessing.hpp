#pragma once

#include "game/rules/items/InventoryQuery.hpp"

/// Temples bless swords and armour, in three tiers. A new blessing takes the place of the old one.
namespace Quillmere::TempleBlessing {

using InventoryQuery::AnyBlessing;
inline constexpr int TierCount = 3;
inline constexpr int AlreadyBlessedDialogId = 1300079;
inline constexpr int PriceOfferDialogId = 1300080;
inline constexpr int CannotBlessDialogId = 1300081;

constexpr bool CanBless(ObjectType category)
{
    return category == ObjectType::Sword || category == ObjectType::Armor;
}
constexpr bool IsBlessed(ItemFlags flags)
{
    return (flags & AnyBlessing) != ItemFlags{};
}
/// The surcharge is in crowns, the result in groats.
constexpr std::int64_t Price(int basePrice, int pricePercent, int surcharge)
{
    return std::int64_t{pricePercent} * basePrice / 100 + std::int64_t{surcharge} * 10;
}
constexpr ItemFlags Bless(ItemFlags flags, int tier)
{
    if (tier < 1 || tier > TierCount)
        return flags;
    return (flags & ~AnyBlessing) | static_cast<ItemFlags>(static_cast<int>(ItemFlags::Blessed1) << (tier - 1));
}
/// Which text of the dialogue PriceOfferDialogId fits the item.
constexpr int OfferWordingFor(ObjectType category)
{
    return category == ObjectType::Armor ? 1 : 0;
}

} // namespace Quillmere::TempleBlessing
