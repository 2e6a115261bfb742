#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/items/RuntimeItem.hpp"

#include <optional>

/// Finds the weapons and the armour that a fighter wears.
namespace Quillmere::EquippedGear {

struct Equipped {
    const ObjectInfo* Info = nullptr; // belongs to the table that Find has searched
    int Condition = 0;                // percent; 100 for what doesn't wear out, 0 for what is broken
    Quillmere::ItemFlags Flags{};
};

/// The first item of a category that is worn and not broken, or else the first that is worn. `pack` may be null.
std::optional<Equipped> FindWorn(const RuntimeContainer* pack, ObjectType category, const ObjectInfoSet& objects);
/// The same, but nothing that is broken.
std::optional<Equipped> Find(const RuntimeContainer* pack, ObjectType category, const ObjectInfoSet& objects);

/// Whether an item counts for a category. A staff also counts as a sword.
constexpr bool Serves(ObjectType item, ObjectType category)
{
    return item == category || (item == ObjectType::Staff && category == ObjectType::Sword);
}

} // namespace Quillmere::EquippedGear
