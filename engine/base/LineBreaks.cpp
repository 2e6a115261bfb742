/*
 * Decides whether a line may break between two neighbouring letters where no blank stands, as
 * Chinese and Japanese text allows.
 */
#include "engine/base/LineBreaks.hpp"

#include <string_view>

namespace Quillmere {

/// Chinese characters and Japanese syllables, with their punctuation.
static bool IsEastAsian(char32_t c)
{
    // Korean syllables, from U+AC00 on, lie outside these ranges.
    return (c >= 0x2E80 && c <= 0x30FF) || (c >= 0x3400 && c <= 0x9FFF) || (c >= 0xF900 && c <= 0xFAFF) ||
           (c >= 0xFF01 && c <= 0xFF60) || (c >= 0x20000 && c <= 0x3FFFF);
}

bool BreaksWithoutBlank(char32_t letter, char32_t next)
{
    constexpr std::u32string_view opening = U" \"'([{‘“〈《「『【〔（［｛";
    constexpr std::u32string_view closing =
        U" \n\"',.:;!?)]}%’”…—、。〉》」』】〕・ーぁぃぅぇぉっゃゅょァィゥェォッャュョ々！），．：；？］｝";
    // One East Asian neighbour is enough. An opening bracket never ends a line and closing
    // punctuation never starts one; blanks are in both lists, so beside them the answer is false.
    return (IsEastAsian(letter) || IsEastAsian(next)) && opening.find(letter) == opening.npos &&
           closing.find(next) == closing.npos;
}

} // namespace Quillmere
