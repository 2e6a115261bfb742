/*
 * Decides which things get a mark on a locator's map, by distance, type and contents. The target
 * picks a list of types; for food and magic the contents count too. ContentsSatisfy answers that
 * question from item numbers, and Marks and MarksFixedObject take such answers as flags.
 */
#include "game/rules/spells/LocatorMap.hpp"

#include "game/records/items/ItemIds.hpp"

#include <algorithm>

namespace Quillmere::LocatorMap {

using enum WorldEntityType;

namespace {

constexpr WorldEntityType Valuables[] = {Container, Building,    Dirt,     StoneSlab, TreeStump,
                                         Well,      SiegeEngine, Catapult, Bag};
constexpr WorldEntityType Food[] = {Container,   Building,  Grave, Corpse,      Dirt,       Bush, BushPoison,
                                    BushHealing, TreeStump, Well,  SiegeEngine, DeadAnimal, Bag};
constexpr WorldEntityType Magic[] = {Container, RiftMachine, Building,   Grave,       Corpse,    Dirt,
                                     Crystals,  Bush,        BushPoison, BushHealing, StoneSlab, TreeStump,
                                     Well,      SiegeEngine, DeadAnimal, Pillar,      Bag};
// Marked for magic even when they hold none. A type must stand in Magic as well, because Marks
// tests that list first.
constexpr WorldEntityType MagicalInThemselves[] = {RiftMachine, StoneSlab, Pillar};

constexpr int MagicItemIds[] = {1, 2, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 43, 88, 90, 119, 133};

template <class T>
bool IsOneOf(std::span<const T> list, T value)
{
    return std::ranges::find(list, value) != list.end();
}

} // namespace

std::span<const WorldEntityType> MarkedTypesFor(LocatorTarget target)
{
    switch (target) {
    case LocatorTarget::Valuables:
        return Valuables;
    case LocatorTarget::Food:
        return Food;
    case LocatorTarget::Magic:
        return Magic;
    case LocatorTarget::None:
        break;
    }
    // The empty list makes Marks turn down every type for None.
    return {};
}

bool ChecksContents(LocatorTarget target)
{
    return target == LocatorTarget::Food || target == LocatorTarget::Magic;
}

bool ContentsSatisfy(LocatorTarget target, std::span<const int> itemIds)
{
    // Valuables are marked by type alone, so their contents never satisfy anything here.
    if (!ChecksContents(target))
        return false;
    // The explicit span gives both branches one type, whatever the lengths of the two lists.
    const std::span<const int> wanted =
        target == LocatorTarget::Food ? std::span<const int>(ItemIds::AllRations) : MagicItemIds;
    return std::ranges::any_of(itemIds, [&](int id) { return IsOneOf(wanted, id); });
}

bool Marks(LocatorTarget target, WorldEntityType type, std::int64_t groundDistance, std::int64_t extent, bool holdsFood,
           bool holdsMagic)
{
    // Taking off the extent lets a large thing count from its edge: at 65000 with an extent of
    // 2000 it is 63000 away and in range. Exactly 64000 is out.
    if (groundDistance - extent >= MarkerRange || !IsOneOf(MarkedTypesFor(target), type))
        return false;
    switch (target) {
    case LocatorTarget::Food:
        return holdsFood;
    case LocatorTarget::Magic:
        return holdsMagic || IsOneOf<WorldEntityType>(MagicalInThemselves, type);
    // Only Valuables get this far, since None has already failed the type test.
    default:
        return true;
    }
}

bool MarksFixedObject(LocatorTarget target, std::int64_t groundDistance, bool holdsFood, bool holdsMagic)
{
    // Neither type nor size counts here, and Valuables and None never give a mark.
    return groundDistance < MarkerRange &&
           ((target == LocatorTarget::Food && holdsFood) || (target == LocatorTarget::Magic && holdsMagic));
}

} // namespace Quillmere::LocatorMap
