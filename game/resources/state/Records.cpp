/*
 * Pairs the extractors of the starting state with their files. Chapter files need two patterns,
 * for numbers of one and of two digits.
 */
#include "game/resources/Records.hpp"
#include "game/resources/state/StartExtractors.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfState()
{
    return {
        Row<ChapterSongMapExtractor::Extract>("CHAPSONG.DAT"),
        Row<ChapterDataExtractor::Extract>("CHAP#.DAT CHAP##.DAT"),
        Row<PartyExtractor::Extract>(""),
        Row<PreferencesExtractor::Extract>("DEFAULT.DAT"),
        Row<StartDataExtractor::Extract>("START.DAT"),
    };
}

} // namespace Quillmere
