#pragma once

#include "game/records/world/WorldEntityType.hpp"
#include "game/rules/spells/FieldSpells.hpp"

#include <span>

/// What the map of a locator spell marks.
namespace Quillmere::LocatorMap {

using FieldSpells::LocatorTarget;

inline constexpr const char* Layout = "REQ_CMAP.DAT";
inline constexpr int MarkerRange = 64000; // in the world's units
inline constexpr int MarkerWidth = 20;    // in pixels of 1600 x 1200
inline constexpr int MarkerHeight = 24;

std::span<const WorldEntityType> MarkedTypesFor(LocatorTarget target);

/// Whether the marks depend on what things contain.
bool ChecksContents(LocatorTarget target);
bool ContentsSatisfy(LocatorTarget target, std::span<const int> itemIds);

/// Distances are measured on the ground, to the middle of the thing. `extent` is its size.
bool Marks(LocatorTarget target, WorldEntityType type, std::int64_t groundDistance, std::int64_t extent, bool holdsFood,
           bool holdsMagic);

// Unused: the old game's map also marked containers that can't be seen in the world.
inline bool ScansFixedObjects(LocatorTarget target)
{
    return ChecksContents(target);
}
bool MarksFixedObject(LocatorTarget target, std::int64_t groundDistance, bool holdsFood, bool holdsMagic);

} // namespace Quillmere::LocatorMap
