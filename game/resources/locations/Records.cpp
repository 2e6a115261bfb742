/*
 * Lists the location record type: GdsSceneExtractor reads files matching GDS*.DAT.
 */
#include "game/resources/Records.hpp"
#include "game/resources/locations/GdsSceneExtractor.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfLocations()
{
    return {
        Row<GdsSceneExtractor::Extract>("GDS*.DAT"),
    };
}

} // namespace Quillmere
