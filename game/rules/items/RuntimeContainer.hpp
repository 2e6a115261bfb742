#pragma once

#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/items/RuntimeItem.hpp"

#include <functional>
#include <memory>
#include <optional>
#include <vector>

namespace Quillmere {

enum class SaveGameContainerDataType : std::uint8_t;
enum class SaveGameContainerType : std::uint8_t;
struct SaveGameContainerData;
struct SaveGameContainerLockData;
struct SaveGameContainerShopData;

/// Anything with items: a pack, a shop, a chest, a bag on the ground. Rules change `Items`, then call Changed.
class RuntimeContainer {
public:
    RuntimeContainer();
    RuntimeContainer(RuntimeContainer&&) noexcept;
    ~RuntimeContainer();

    std::vector<RuntimeItemPtr> Items; // in the order of the screen; never null
    int Capacity = 0;                  // how many items fit in
    SaveGameContainerType ContainerType{};
    std::int16_t OwnerActorNumber = 0; // 0: nobody
    bool Unlocked = false;
    bool TrapDisarmed = false;
    std::function<int()> TouchClock;      // gives the game's time; set for bags on the ground
    std::function<void()> ContentChanged; // may be absent
    int Zone = 0;
    int X = 0;
    int Y = 0;
    std::int16_t WorldItemId = 0; // the object in the world that shows the container
    int MinChapter = 0;
    int MaxChapter = 0;
    SaveGameContainerDataType DataTypes{};
    std::optional<std::uint32_t> DialogId;
    std::optional<int> Timestamp;
    bool HeaderDirty = false; // a save has to write more than the items
    bool IsShop = false;
    std::unique_ptr<SaveGameContainerShopData> Shop;   // null unless something is sold or done here for money
    std::unique_ptr<SaveGameContainerLockData> Params; // null without a lock or a trap

    static std::shared_ptr<RuntimeContainer> FromSnapshot(const SaveGameContainerData& snap);

    bool IsPack() const;
    /// To be called after every change: a bag remembers the time, and the running game hears of it.
    void Changed();
    /// Takes an item out. The last one moves to its place.
    void RemoveAt(std::size_t index);
    /// The trap has gone off, or the party has disarmed it.
    void SpendTrap();
};

} // namespace Quillmere
