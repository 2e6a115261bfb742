#pragma once

#include <span>

namespace Quillmere {

struct FixedObjectSet;
struct SaveGameContainerData;
struct SaveGameZoneContainerStateData;

/// Finds the container at a place of the world. What stands in the save wins over what the world began with; either may
/// be null.
namespace ContainerLocator {

const SaveGameContainerData* FindContainerAtLocation(const SaveGameZoneContainerStateData* state,
                                                     const FixedObjectSet* shipped, int zone, int x, int y,
                                                     int chapter);

/// Among containers of any zone.
const SaveGameContainerData* FindAt(std::span<const SaveGameContainerData> containers, int zone, int x, int y,
                                    int chapter);

} // namespace ContainerLocator

} // namespace Quillmere
