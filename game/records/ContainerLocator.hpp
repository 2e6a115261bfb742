#pragma once

#include <span>

namespace Quillmere {

struct FixedObjectSet;
struct SaveGameContainerData;
struct SaveGameZoneContainerStateData;

/// Finds a container by its place, in world units. Null when there is none in this chapter.
namespace ContainerLocator {

/// Looks first in `state`, from the save, then in `shipped`, with which the world begins. Both may be null.
const SaveGameContainerData* FindContainerAtLocation(const SaveGameZoneContainerStateData* state,
                                                     const FixedObjectSet* shipped, int zone, int x, int y,
                                                     int chapter);

const SaveGameContainerData* FindAt(std::span<const SaveGameContainerData> containers, int zone, int x, int y,
                                    int chapter);

} // namespace ContainerLocator

} // namespace Quillmere
