/*
 * Describes one item as an id, a byte whose meaning depends on the kind of item, and a set of
 * state bits. Has, Set and Clear work on the bits named in their argument and leave the others as
 * they are.
 */
#pragma once

#include "engine/base/Records.hpp"
#include <memory>

namespace Quillmere {

// The sixteen flags use up every bit of the 16-bit type, so another flag needs a wider one.
enum class ItemFlags : std::uint16_t {
    Lit = 0x0001,
    SoldByParty = 0x0002,
    Unknown4 = 0x0004,
    Unknown8 = 0x0008,
    Broken = 0x0010,
    Repairable = 0x0020,
    Equipped = 0x0040,
    Poisoned = 0x0080,
    Flaming = 0x0100,
    IronBlazed = 0x0200,
    Frosted = 0x0400,
    Enhanced1 = 0x0800,
    Enhanced2 = 0x1000,
    Blessed1 = 0x2000,
    Blessed2 = 0x4000,
    Blessed3 = 0x8000,
};
BOOST_DESCRIBE_ENUM(ItemFlags, Lit, SoldByParty, Unknown4, Unknown8, Broken, Repairable, Equipped, Poisoned, Flaming,
                    IronBlazed, Frosted, Enhanced1, Enhanced2, Blessed1, Blessed2, Blessed3)
template <>
inline constexpr bool IsFlags<ItemFlags> = true;

struct RuntimeItem {
    std::uint8_t ObjectId = 0;
    std::uint8_t Variable = 0; // by kind of item: an amount, a condition in percent, uses left, a spell or a map
    Quillmere::ItemFlags ItemFlags{};

    // One common bit is enough: asked for Blessed1 | Blessed2, it is true when either is set.
    bool Has(Quillmere::ItemFlags flag) const { return (ItemFlags & flag) != Quillmere::ItemFlags{}; }
    void Set(Quillmere::ItemFlags flag) { ItemFlags = ItemFlags | flag; }
    void Clear(Quillmere::ItemFlags flag) { ItemFlags = ItemFlags & ~flag; }

    bool operator==(const RuntimeItem&) const = default;
};
BOOST_DESCRIBE_STRUCT(RuntimeItem, (), (ObjectId, Variable, ItemFlags))

using RuntimeItemPtr = std::shared_ptr<RuntimeItem>;

} // namespace Quillmere
