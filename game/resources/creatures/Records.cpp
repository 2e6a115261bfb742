/*
 * Pairs each creature extractor with the file name patterns it is registered for, in a list that
 * is built anew on each call. One row can hold several patterns, separated by spaces.
 */
#include "game/resources/Records.hpp"
#include "game/resources/creatures/ColorRemapTableExtractor.hpp"
#include "game/resources/creatures/CombatAffinityReader.hpp"
#include "game/resources/creatures/CreatureExtractors.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfCreatures()
{
    return {
        Row<ColorRemapTableExtractor::Extract>("CS#.DAT CS##.DAT CS###.DAT"),
        Row<CombatAffinityExtractor::Extract>("*.EXE"),
        Row<BNamesExtractor::Extract>("BNAMES.DAT"),
        Row<MnamesExtractor::Extract>("MNAMES.DAT"),
        Row<MonsterStatsExtractor::Extract>("MONST#.DAT MONST##.DAT"),
        Row<PartyCombatEntryExtractor::Extract>("P1.DAT"),
    };
}

} // namespace Quillmere
