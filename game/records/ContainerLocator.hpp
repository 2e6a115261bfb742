#pragma once

#include <span>

namespace Quillmere {

struct FixedObjectSet;
struct SaveGameContainerData;
struct SaveGameZoneContainerStateData;

/// Finds a container by its place, first in the save, then among those with which the world begins. Both may be null.
namespace ContainerLocator {

const SaveGameContainerData* FindContainerAtLocation(const SaveGameZoneContainerStateData* state,
                                                     const FixedObjectSet* shipped, int zone, int x, int y,
                                                     int chapter);

const SaveGameContainerData* FindAt(std::span<const SaveGameContainerData> containers, int zone, int x, int y,
                                    int chapter);

} // namespace ContainerLocator

} // namespace Quillmere
