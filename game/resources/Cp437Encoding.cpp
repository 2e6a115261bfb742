/*
 * Converts text between code page 437 and UTF-8, one byte per character, with a single table for
 * the upper 128 codes that both directions share.
 */
#include "game/resources/Cp437Encoding.hpp"

#include "engine/base/Text.hpp"

namespace Quillmere {

namespace {
// The place in this string plus 0x80 is the code, so the order must not change: é stands at place
// 2 and has the code 0x82.
constexpr std::u32string_view High = U"ÇüéâäàåçêëèïîìÄÅÉæÆôöòûùÿÖÜ¢£¥₧ƒáíóúñÑªº¿⌐¬½¼¡«»"
                                     U"░▒▓│┤╡╢╖╕╣║╗╝╜╛┐└┴┬├─┼╞╟╚╔╩╦╠═╬╧╨╤╥╙╘╒╓╫╪┘┌█▄▌▐▀"
                                     U"αßΓπΣσµτΦΘΩδ∞φε∩≡±≥≤⌠⌡÷≈°∙·√ⁿ²■\u00A0";
static_assert(High.size() == 128);
} // namespace

char32_t Cp437Encoding::CharacterOf(std::byte b)
{
    const auto code = std::to_integer<std::size_t>(b);
    return code < 0x80 ? static_cast<char32_t>(code) : High[code - 0x80];
}

std::string Cp437Encoding::Decode(std::span<const std::byte> bytes)
{
    std::string text;
    text.reserve(bytes.size());
    for (const std::byte b : bytes)
        AppendUtf8(text, CharacterOf(b));
    return text;
}

std::string Cp437Encoding::Encode(std::string_view utf8)
{
    std::string bytes;
    for (const char32_t c : CodePoints(utf8)) {
        const std::size_t place = High.find(c);
        bytes += static_cast<char>(c < 0x80 ? c : place != High.npos ? 0x80 + place : '?');
    }
    return bytes;
}

} // namespace Quillmere
