/*
 * Builds live containers from saved ones and changes their contents. A snapshot is copied into
 * fresh items and fresh shop and lock data, so later play leaves it as it was. Removing an item or
 * spending a trap ends in Changed, which passes the news to the hooks that are set.
 */
#include "game/rules/items/RuntimeContainer.hpp"

#include "game/records/saves/SaveGameContainerData.hpp"
#include "game/rules/items/GroundContainerPool.hpp"

namespace Quillmere {

// Defined here because the header only declares the shop and lock types, and unique_ptr needs them
// complete to delete them.
RuntimeContainer::RuntimeContainer() = default;
RuntimeContainer::RuntimeContainer(RuntimeContainer&&) noexcept = default;
RuntimeContainer::~RuntimeContainer() = default;

std::shared_ptr<RuntimeContainer> RuntimeContainer::FromSnapshot(const SaveGameContainerData& snap)
{
    auto container = std::make_shared<RuntimeContainer>();
    container->Capacity = snap.Capacity;
    container->ContainerType = snap.ContainerType;
    container->OwnerActorNumber = snap.Location.ActorNumber;
    container->Zone = snap.Location.Zone;
    container->X = snap.Location.X;
    container->Y = snap.Location.Y;
    container->WorldItemId = snap.Location.WorldItemId;
    container->MinChapter = snap.Location.MinChapter;
    container->MaxChapter = snap.Location.MaxChapter;
    container->DataTypes = snap.DataTypes;
    if (snap.DialogData)
        container->DialogId = snap.DialogData->DialogId;
    container->Timestamp = snap.Timestamp;
    container->IsShop = snap.ShopData.has_value();
    if (snap.ShopData)
        container->Shop = std::make_unique<SaveGameContainerShopData>(*snap.ShopData);
    if (snap.LockData)
        container->Params = std::make_unique<SaveGameContainerLockData>(*snap.LockData);
    // The smaller count rules: 3 items declared with 5 stored gives 3, and a count beyond the list
    // cannot read past its end.
    const auto filled = std::min<std::size_t>(snap.NumberOfItems, snap.Items.size());
    for (const SaveGameInventoryItemData& item : std::span(snap.Items).first(filled))
        container->Items.push_back(std::make_shared<RuntimeItem>(
            RuntimeItem{item.ObjectId, item.Variable, Quillmere::ItemFlags{item.ItemFlags}}));
    return container;
}

bool RuntimeContainer::IsPack() const
{
    return ContainerType == SaveGameContainerType::Inventory;
}

void RuntimeContainer::Changed()
{
    // The time is noted first, so a listener runs after the bag has been touched.
    if (TouchClock)
        GroundContainerPool::Touch(*this, TouchClock());
    if (ContentChanged)
        ContentChanged();
}

void RuntimeContainer::SpendTrap()
{
    TrapDisarmed = true;
    // Only the damage is cleared; Params stays, as it may also describe a lock.
    if (Params)
        Params->TrapDamage = 0;
    Changed();
}

void RuntimeContainer::RemoveAt(std::size_t index)
{
    // Taking index 1 from a, b, c, d leaves a, d, c, so a forward loop must look at the same index
    // again.
    Items.at(index) = Items.back();
    Items.pop_back();
    Changed();
}

} // namespace Quillmere
