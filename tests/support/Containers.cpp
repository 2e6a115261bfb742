/*
 * Builds containers from plain items, with a listener as the change callback, and reads goods and
 * listener back as plain values.
 */
#include "tests/support/Containers.hpp"

#include "game/records/saves/SaveGameContainerType.hpp"

namespace Quillmere {

RuntimeContainerPtr MakeContainer(SaveGameContainerType type, const std::vector<RuntimeItem>& items, int capacity)
{
    auto container = std::make_shared<RuntimeContainer>();
    container->ContainerType = type;
    container->Capacity = capacity;
    container->ContentChanged = ChangeListener();
    // Each item becomes a shared copy, so what happens in the container doesn't reach the caller's
    // list.
    for (const RuntimeItem& item : items)
        container->Items.push_back(std::make_shared<RuntimeItem>(item));
    return container;
}

RuntimeContainerPtr MakePack(const std::vector<RuntimeItem>& items, int capacity)
{
    return MakeContainer(SaveGameContainerType::Inventory, items, capacity);
}

RuntimeContainerPtr MakeChest(int capacity)
{
    return MakeContainer(SaveGameContainerType::Chest, {}, capacity);
}

bool HasChanged(const RuntimeContainer& container)
{
    // The callback holds its own copy of the listener, so the flag is read inside it. This needs a
    // container from MakeContainer whose callback hasn't been replaced.
    return container.ContentChanged.target<ChangeListener>()->HasHeard;
}

std::vector<RuntimeItem> GoodsOf(const RuntimeContainer& container)
{
    std::vector<RuntimeItem> goods;
    for (const RuntimeItemPtr& item : container.Items)
        goods.push_back(*item);
    return goods;
}

} // namespace Quillmere
