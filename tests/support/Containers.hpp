#pragma once

#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

RuntimeContainerPtr MakeContainer(SaveGameContainerType type, const std::vector<RuntimeItem>& items = {},
                                  int capacity = 20);
RuntimeContainerPtr MakePack(const std::vector<RuntimeItem>& items = {}, int capacity = 20);
RuntimeContainerPtr MakeChest(int capacity);

/// Hears of changes, in the place of a screen. Those that are made here have one.
struct ChangeListener {
    bool HasHeard = false;

    void operator()() { HasHeard = true; }
};
bool HasChanged(const RuntimeContainer& container);

/// What a container holds, to be compared.
std::vector<RuntimeItem> GoodsOf(const RuntimeContainer& container);

} // namespace Quillmere
