/*
 * Lists the picture formats for the table of extractors; each row ties a file pattern to an
 * extractor, whose return type decides the kind of record.
 */
#include "game/resources/Records.hpp"
#include "game/resources/BitmapExtractor.hpp"
#include "game/resources/FontExtractor.hpp"
#include "game/resources/PaletteExtractor.hpp"
#include "game/resources/RemapExtractor.hpp"
#include "game/resources/ScreenExtractor.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfPictures()
{
    return {
        Row<ScreenExtractor::Extract>("*.SCX"), Row<FontExtractor::Extract>("*.FNT"),
        Row<BitmapExtractor::Extract>("*.BMX"), Row<PaletteExtractor::Extract>("*.PAL"),
        Row<RemapExtractor::Extract>("*.RMP"),
    };
}

} // namespace Quillmere
