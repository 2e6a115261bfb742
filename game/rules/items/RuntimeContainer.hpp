#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/records/saves/SaveGameContainerData.hpp"

#include <functional>
#include <memory>

namespace Quillmere {

/// The state of an item or a stack.
enum class ItemFlags : std::uint16_t {
    Lit = 0x0001,
    Unknown2 = 0x0002, // the party sold it to a shop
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
BOOST_DESCRIBE_ENUM(ItemFlags, Lit, Unknown2, Unknown4, Unknown8, Broken, Repairable, Equipped, Poisoned, Flaming,
                    IronBlazed, Frosted, Enhanced1, Enhanced2, Blessed1, Blessed2, Blessed3)
template <>
inline constexpr bool IsFlags<ItemFlags> = true;

constexpr ItemFlags operator|(ItemFlags a, ItemFlags b)
{
    return static_cast<ItemFlags>(static_cast<int>(a) | static_cast<int>(b));
}
constexpr ItemFlags operator&(ItemFlags a, ItemFlags b)
{
    return static_cast<ItemFlags>(static_cast<int>(a) & static_cast<int>(b));
}
constexpr ItemFlags operator~(ItemFlags flags)
{
    return static_cast<ItemFlags>(~static_cast<int>(flags));
}

/// An item, or a stack of them.
struct RuntimeItem {
    std::uint8_t ObjectId = 0;
    std::uint8_t Variable = 0; // by kind: how many, the condition in percent, uses left, a spell, a map
    Quillmere::ItemFlags ItemFlags{};

    bool Has(Quillmere::ItemFlags flag) const { return (ItemFlags & flag) != Quillmere::ItemFlags{}; }
    void Set(Quillmere::ItemFlags flag) { ItemFlags = ItemFlags | flag; }
    void Clear(Quillmere::ItemFlags flag) { ItemFlags = ItemFlags & ~flag; }

    bool operator==(const RuntimeItem&) const = default;
};
BOOST_DESCRIBE_STRUCT(RuntimeItem, (), (ObjectId, Variable, ItemFlags))

using RuntimeItemPtr = std::shared_ptr<RuntimeItem>;

/// Whatever holds items in the running game: a pack, the key ring, a shop, a chest, a bag on the ground. Rules change
/// `Items` and then call MarkDirty.
class RuntimeContainer {
public:
    std::vector<RuntimeItemPtr> Items; // as they are shown; no nulls
    int Capacity = 0;                  // the most entries
    SaveGameContainerType ContainerType = SaveGameContainerType::Free;
    std::int16_t OwnerActorNumber = 0; // 0: nobody
    bool Unlocked = false;
    bool TrapDisarmed = false;
    std::function<int()> TouchClock;      // the game's time
    std::function<void()> ContentChanged; // may be absent
    int Zone = 0;
    int X = 0;
    int Y = 0;
    std::int16_t WorldItemId = 0; // the object that shows it
    int MinChapter = 0;
    int MaxChapter = 0;
    SaveGameContainerDataType DataTypes{};
    std::optional<std::uint32_t> DialogId;
    std::optional<int> Timestamp;
    bool HeaderDirty = false; // not only its goods have changed
    bool IsShop = false;
    std::optional<SaveGameContainerShopData> Shop;
    std::optional<SaveGameContainerLockData> Params;

    static std::shared_ptr<RuntimeContainer> FromSnapshot(const SaveGameContainerData& snap);

    bool IsPack() const { return ContainerType == SaveGameContainerType::Inventory; }
    bool Dirty() const { return _dirty; }
    /// To be called after every change: the next save writes it.
    void MarkDirty();
    void ClearDirty() { _dirty = HeaderDirty = false; }
    /// The trap has gone off, or somebody took it apart.
    void SpendTrap();

private:
    bool _dirty = false;
};

using RuntimeContainerPtr = std::shared_ptr<RuntimeContainer>;

/// The picture that stands for a kind of thing in the inventory.
namespace ContainerImage {
inline constexpr int DeadBodyIndex = 4;
inline constexpr int ShopIndex = 7;
inline constexpr int MemberInventoryIndex = 11;
inline constexpr int MemberInventorySelectedIndex = 0;

int IndexForWorldEntityType(int type);
} // namespace ContainerImage

/// The bags of a zone in which the party leaves things on the ground. There are only so many: a new one takes the place
/// of the one that was touched longest ago, those with protected items last.
namespace GroundContainerPool {
inline constexpr int BagWorldItemId = 166;
inline constexpr int UndergroundBagWorldItemId = 137;
inline constexpr int BagMinChapter = 0;
inline constexpr int BagMaxChapter = 10;

constexpr int BagWorldItemIdFor(bool underground)
{
    return underground ? UndergroundBagWorldItemId : BagWorldItemId;
}

struct Slot {
    RuntimeContainerPtr container; // null: none is left
    bool recycled = false;         // what it holds now gets lost
};

Slot SelectSlot(std::span<const RuntimeContainerPtr> zoneContainers);
void Claim(RuntimeContainer& slot, int zone, int x, int y, int gameTime, bool underground);
void Touch(RuntimeContainer& container, int gameTime);
/// Gives an empty bag back. False when it isn't one.
bool ReleaseIfEmpty(RuntimeContainer& container);
void RecomputeHoldsProtectedItem(RuntimeContainer& container, const ObjectInfoSet& objects);
} // namespace GroundContainerPool

namespace InventoryTransfer {
/// The last item takes its place.
void RemoveAt(RuntimeContainer& container, std::size_t index);
} // namespace InventoryTransfer

namespace InventoryConsume {
inline constexpr int TorchObjectId = 84; // burns down instead

/// Takes one of an object: a unit of a stack, a use, or the whole item.
bool TryConsumeOne(RuntimeContainer& inventory, int objectId, const ObjectInfoSet& objects);
} // namespace InventoryConsume

} // namespace Quillmere
