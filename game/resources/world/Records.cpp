/*
 * Lists the record types of the world, pairing each extractor with a pattern for its file names,
 * as WorldItemExtractor with "T######.WLD". The extractors are template arguments, so a new kind
 * of file needs its own row in this list.
 */
#include "game/resources/Records.hpp"
#include "game/resources/world/TileEventExtractor.hpp"
#include "game/resources/world/ZoneFileExtractors.hpp"
#include "game/resources/world/ZoneTableExtractor.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfTheWorld()
{
    return {
        Row<TileEventExtractor::Extract>("T######.DAT"),  Row<WorldItemExtractor::Extract>("T######.WLD"),
        Row<ZoneAppearanceExtractor::Extract>("Z##.DAT"), Row<ZoneBoundsExtractor::Extract>(""),
        Row<ZoneDefExtractor::Extract>("Z##DEF.DAT"),     Row<ZoneMapExtractor::Extract>("Z##MAP.DAT"),
        Row<ZoneRefExtractor::Extract>("Z##REF.DAT"),     Row<ZoneShapeExtractor::Extract>(""),
        Row<ZoneTableExtractor::Extract>("*.TBL"),
    };
}

} // namespace Quillmere
