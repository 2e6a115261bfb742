/*
 * Pairs each spell extractor with the files it can read. SPELLRES.DAT and SPELLWEA.DAT share a row
 * because one extractor reads both, and `#` leaves room for the symbol file's number.
 */
#include "game/resources/Records.hpp"
#include "game/resources/spells/SpellExtractors.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfSpells()
{
    return {
        Row<CastRingExtractor::Extract>("RING.DAT"),
        Row<SpellAffinityExtractor::Extract>("SPELLRES.DAT SPELLWEA.DAT"),
        Row<SpellBookPageExtractor::Extract>("INVSPELL.DAT"),
        Row<SpellDocExtractor::Extract>("SPELLDOC.DAT"),
        Row<SpellExtractor::Extract>("SPELLS.DAT"),
        Row<SpellSymbolExtractor::Extract>("SYMBOL#.DAT"),
    };
}

} // namespace Quillmere
