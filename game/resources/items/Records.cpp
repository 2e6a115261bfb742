/*
 * Lists the item record types: OBJINFO.DAT for object kinds, and the object names.
 */
#include "game/resources/Records.hpp"
#include "game/resources/items/ItemExtractors.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfItems()
{
    return {
        Row<ObjectInfoSetExtractor::Extract>("OBJINFO.DAT"),
        Row<OnamesExtractor::Extract>(""),
    };
}

} // namespace Quillmere
