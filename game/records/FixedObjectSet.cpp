/*
 * Passes the search to ContainerLocator, so shipped containers are matched by the same rule as
 * saved ones.
 */
#include "game/records/FixedObjectSet.hpp"

#include "game/records/ContainerLocator.hpp"

namespace Quillmere {

const SaveGameContainerData* FixedObjectSet::FindAtLocation(int zone, int x, int y, int chapter) const
{
    return ContainerLocator::FindAt(Containers, zone, x, y, chapter);
}

template const TypeInfo& TypeOf<FixedObjectSet>();

} // namespace Quillmere
