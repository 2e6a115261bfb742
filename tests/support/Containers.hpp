#pragma once

#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

inline RuntimeContainerPtr MakeContainer(SaveGameContainerType type, const std::vector<RuntimeItem>& items = {},
                                         int capacity = 20)
{
    auto container = std::make_shared<RuntimeContainer>();
    container->ContainerType = type;
    container->Capacity = capacity;
    for (const RuntimeItem& item : items)
        container->Items.push_back(std::make_shared<RuntimeItem>(item));
    return container;
}

inline RuntimeContainerPtr MakePack(const std::vector<RuntimeItem>& items = {}, int capacity = 20)
{
    return MakeContainer(SaveGameContainerType::Inventory, items, capacity);
}

/// What a container holds, to be compared.
inline std::vector<RuntimeItem> GoodsOf(const RuntimeContainer& container)
{
    std::vector<RuntimeItem> goods;
    for (const RuntimeItemPtr& item : container.Items)
        goods.push_back(*item);
    return goods;
}

} // namespace Quillmere
