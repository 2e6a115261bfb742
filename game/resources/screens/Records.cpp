/*
 * Ties the file name patterns of the screens' texts and layouts to their extractors. A row may
 * hold several patterns with blanks between them, as the last does.
 */
#include "game/resources/Records.hpp"
#include "game/resources/screens/ScreenTextExtractors.hpp"
#include "game/resources/screens/UserInterfaceExtractor.hpp"

namespace Quillmere {

std::vector<RecordType> Records::OfScreens()
{
    return {
        Row<CredExtractor::Extract>("CRED.DAT"),
        Row<InExtractor::Extract>("IN_*.DAT"),
        Row<KeywordExtractor::Extract>("KEYWORD.DAT"),
        Row<LabelExtractor::Extract>("LBL_*.DAT"),
        Row<UserInterfaceExtractor::Extract>("REQ_*.DAT SPELL.DAT"),
    };
}

} // namespace Quillmere
