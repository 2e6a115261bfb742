/*
 * Spells a single letter or digit in plain Latin ones through ICU's transliterator, which is built
 * once and shared by later calls.
 */
#include "game/text/LatinSpelling.hpp"

#include "engine/base/Text.hpp"

#include <unicode/translit.h>

namespace Quillmere {

std::string LatinSpelling(char32_t letter)
{
    static const std::unique_ptr<const icu::Transliterator> latin = [] {
        UErrorCode error = U_ZERO_ERROR;
        return std::unique_ptr<const icu::Transliterator>(
            icu::Transliterator::createInstance("Russian-Latin/BGN; Any-Latin; Latin-ASCII", UTRANS_FORWARD, error));
    }();
    std::string spelling;
    // `latin` is null when ICU couldn't create it; then the result is empty for every letter.
    if (!latin || !IsLetterOrDigit(letter))
        return spelling;
    icu::UnicodeString text(static_cast<UChar32>(letter));
    latin->transliterate(text);
    text.toUTF8String(spelling);
    std::erase_if(spelling, [](unsigned char one) { return one > 127; }); // letters without a Latin spelling come back
    // 'Œ' skips the lowering below, so the rest of its spelling keeps its case.
    if (spelling.empty() || letter == U'Œ')
        return spelling;
    return spelling.front() + Lower(spelling.substr(1)); // a large letter gives "ZH"
}

} // namespace Quillmere
