#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/items/RuntimeItem.hpp"

#include <optional>

/// The weapons and the armour of a fighter.
namespace Quillmere::EquippedGear {

struct Equipped {
    const ObjectInfo* Info = nullptr; // belongs to the table that was searched
    int Condition = 0;                // percent; 100 for what doesn't wear out
    Quillmere::ItemFlags Flags{};
};

/// The first such item of a pack that is worn and whole. A staff serves as a sword. None without a pack.
std::optional<Equipped> Find(const RuntimeContainer* pack, ObjectType category, const ObjectInfoSet& objects);

/// Whether an item serves as another kind.
constexpr bool Serves(ObjectType item, ObjectType category)
{
    return item == category || (item == ObjectType::Staff && category == ObjectType::Sword);
}

} // namespace Quillmere::EquippedGear
