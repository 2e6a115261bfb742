#pragma once

#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

RuntimeContainerPtr MakeContainer(SaveGameContainerType type, const std::vector<RuntimeItem>& items = {},
                                  int capacity = 20);
RuntimeContainerPtr MakePack(const std::vector<RuntimeItem>& items = {}, int capacity = 20);
RuntimeContainerPtr MakeChest(int capacity);

/// Notes whether a container has changed. Each container that is made here has one.
struct ChangeListener {
    bool HasHeard = false;

    void operator()() { HasHeard = true; }
};
bool HasChanged(const RuntimeContainer& container);

std::vector<RuntimeItem> GoodsOf(const RuntimeContainer& container);

} // namespace Quillmere
