#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeItem.hpp"

namespace Quillmere::ShopRepair {

enum class Categories { None = 0, Swords = 1, Armour = 2, Crossbows = 4 };
enum class Outcome { CannotMend, NeedsNoRepair, Quote };

inline constexpr int QuoteDialogId = 1800035;
inline constexpr int CannotMendDialogId = 1800036;
inline constexpr int NeedsNoRepairDialogId = 1800037;
inline constexpr int HeavyBowstringId = 76;
inline constexpr int LightBowstringId = 77;
inline constexpr int MollyThumperId = 32; // mended with two heavy strings

Categories CategoryOf(ObjectType objectType);
bool Mends(int repairCategories, ObjectType objectType);
Outcome OutcomeFor(const RuntimeItem& item, const ObjectInfo& record, int repairCategories);

/// In groats. A crossbow costs two new strings, whatever its condition.
std::int64_t PriceFor(const RuntimeItem& item, const ObjectInfo& record, int repairCostMarkup,
                      const ObjectInfoSet& objects);

/// The hours for mending an item: 2, 4 or 8. Join the hours of several items with `|`: two swords take as long as one.
int TimeBitFor(ObjectType objectType);
constexpr int HoursFor(int accumulatedTimeMask)
{
    return accumulatedTimeMask < 0 ? 0 : accumulatedTimeMask;
}

void Apply(RuntimeItem& item);

struct Sound {
    int Id = 0; // 0: none
    int ExtraRepeats = 0;

    bool operator==(const Sound&) const = default;
};
Sound SoundFor(ObjectType objectType);

} // namespace Quillmere::ShopRepair
