/*
 * Pairs the files of the rule tables with the extractors that read them. Each table has a full
 * file name here instead of a pattern, and a new table needs a row in this list.
 */
#include "game/resources/Records.hpp"
#include "game/resources/rules/RuleTableExtractors.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfRules()
{
    return {
        Row<DetectExtractor::Extract>("DETECT.DAT"),        Row<EncampExtractor::Extract>("ENCAMP.DAT"),
        Row<FilterExtractor::Extract>("FILTER.DAT"),        Row<FullMapPositionExtractor::Extract>("FMAP_XY.DAT"),
        Row<FullMapTownExtractor::Extract>("FMAP_TWN.DAT"), Row<GridExtractor::Extract>("GRID.DAT"),
        Row<MovementExtractor::Extract>("MOVEMENT.DAT"),    Row<TeleportExtractor::Extract>("TELEPORT.DAT"),
        Row<TrapExtractor::Extract>("TRAPS.DAT"),
    };
}

} // namespace Quillmere
