/*
 * Splits UTF-8 into code points and joins them again, changes and compares case, and reads whole
 * numbers. TakeCodePoint decodes and AppendUtf8 encodes, and both put U+FFFD in place of what
 * isn't valid, so changing the case of a broken text also gives valid UTF-8. Case beyond ASCII
 * comes from a fixed C library locale, kinds of letters and their marks from ICU.
 */
#include "engine/base/Text.hpp"

#include "engine/base/Errors.hpp"

#include <charconv>
#include <clocale>
#include <cwctype>
#include <unicode/normalizer2.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

namespace Quillmere {

namespace {
constexpr char32_t Replacement = 0xFFFD;

/// Takes one code point off the front. A broken sequence counts as one, up to where it breaks.
char32_t TakeCodePoint(std::string_view& text)
{
    const auto first = static_cast<unsigned char>(text.front());
    text.remove_prefix(1);
    if (first < 0x80)
        return first;
    // 0xC0 and 0xC1 could only start long forms of ASCII, and bytes from 0xF5 up start nothing.
    // Like stray continuation bytes, each of them is taken alone.
    const int more = first >= 0xC2 && first < 0xE0   ? 1
                     : first >= 0xE0 && first < 0xF0 ? 2
                     : first >= 0xF0 && first < 0xF5 ? 3
                                                     : 0;
    if (more == 0)
        return Replacement;
    // Keeps the value bits of the first byte. For "é", 0xC3 0xA9, that is 0xC3 & 0x1F = 3, and the
    // loop makes it 3 << 6 | 0x29 = 0xE9.
    char32_t value = first & (0x3F >> more);
    for (int i = 0; i < more; i++) {
        // At the end of the text 0 stands in, which is below every lower bound, so a cut sequence
        // counts as broken.
        const auto next = text.empty() ? 0 : static_cast<unsigned char>(text.front());
        // The second byte also rules out long forms, surrogates and what lies past U+10FFFF.
        const int low = i > 0 ? 0x80 : first == 0xE0 ? 0xA0 : first == 0xF0 ? 0x90 : 0x80;
        const int high = i > 0 ? 0xBF : first == 0xED ? 0x9F : first == 0xF4 ? 0x8F : 0xBF;
        // The byte that doesn't fit stays in the text and starts the next code point: 0xE2 0x41
        // gives U+FFFD, then "A".
        if (next < low || next > high)
            return Replacement;
        value = value << 6 | (next & 0x3F);
        text.remove_prefix(1);
    }
    return value;
}

/// Null where the system lacks the locale: then only ASCII letters change.
locale_t PlainLocale()
{
    static const locale_t plain = newlocale(LC_CTYPE_MASK, "C.UTF-8", nullptr);
    return plain;
}

template <class Map>
std::string Mapped(std::string_view text, Map map)
{
    std::string result;
    // Only a first guess: a single broken byte grows to the three bytes of U+FFFD.
    result.reserve(text.size());
    while (!text.empty())
        AppendUtf8(result, map(TakeCodePoint(text)));
    return result;
}
} // namespace

std::u32string CodePoints(std::string_view utf8)
{
    std::u32string result;
    result.reserve(utf8.size());
    while (!utf8.empty())
        result += TakeCodePoint(utf8);
    return result;
}

void AppendUtf8(std::string& to, char32_t c)
{
    // Surrogates and values past the last code point have no valid UTF-8 form.
    if (c > 0x10FFFF || (c >= 0xD800 && c < 0xE000))
        c = Replacement;
    if (c < 0x80) {
        to += static_cast<char>(c);
    } else if (c < 0x800) {
        to += {static_cast<char>(0xC0 | c >> 6), static_cast<char>(0x80 | (c & 0x3F))};
    } else if (c < 0x10000) {
        to += {static_cast<char>(0xE0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 0x3F)),
               static_cast<char>(0x80 | (c & 0x3F))};
    } else {
        to += {static_cast<char>(0xF0 | c >> 18), static_cast<char>(0x80 | (c >> 12 & 0x3F)),
               static_cast<char>(0x80 | (c >> 6 & 0x3F)), static_cast<char>(0x80 | (c & 0x3F))};
    }
}

std::string Utf8(std::u32string_view text)
{
    std::string result;
    result.reserve(text.size());
    for (const char32_t c : text)
        AppendUtf8(result, c);
    return result;
}

char32_t Upper(char32_t c)
{
    if (c < 0x80)
        return c >= 'a' && c <= 'z' ? c - 32 : c;
    // One code point gives one code point, so "ß" can't become "SS".
    return PlainLocale() ? static_cast<char32_t>(towupper_l(static_cast<wint_t>(c), PlainLocale())) : c;
}

char32_t Lower(char32_t c)
{
    if (c < 0x80)
        return c >= 'A' && c <= 'Z' ? c + 32 : c;
    return PlainLocale() ? static_cast<char32_t>(towlower_l(static_cast<wint_t>(c), PlainLocale())) : c;
}

std::string Upper(std::string_view text)
{
    return Mapped(text, [](char32_t c) { return Upper(c); });
}

std::string Lower(std::string_view text)
{
    return Mapped(text, [](char32_t c) { return Lower(c); });
}

bool SameIgnoringCase(std::string_view a, std::string_view b)
{
    // Compares code points, not bytes, so texts of different byte lengths can match. The loop
    // stops with the shorter text, and they are the same only if both ended there.
    while (!a.empty() && !b.empty()) {
        if (Upper(TakeCodePoint(a)) != Upper(TakeCodePoint(b)))
            return false;
    }
    return a.empty() && b.empty();
}

bool IsLetterOrDigit(char32_t letter)
{
    return u_isalnum(static_cast<UChar32>(letter));
}

std::u32string Decomposed(char32_t letter)
{
    UErrorCode error = U_ZERO_ERROR;
    const icu::Normalizer2* const canonical = icu::Normalizer2::getNFDInstance(error);
    icu::UnicodeString parts;
    // A failure leaves no normalizer to call, so it is tested first. The call returns false for a
    // letter that has no decomposition.
    if (U_FAILURE(error) || !canonical->getDecomposition(static_cast<UChar32>(letter), parts))
        return {letter};
    std::u32string split;
    // ICU holds UTF-16, so the index moves by whole code points and may step over two units.
    for (int i = 0; i < parts.length(); i = parts.moveIndex32(i, 1))
        split += static_cast<char32_t>(parts.char32At(i));
    return split;
}

std::string Composed(std::string_view text)
{
    UErrorCode error = U_ZERO_ERROR;
    const icu::Normalizer2* const canonical = icu::Normalizer2::getNFCInstance(error);
    const auto letters = icu::UnicodeString::fromUTF8({text.data(), static_cast<int32_t>(text.size())});
    // Text that is already composed comes back with its bytes unchanged.
    if (U_FAILURE(error) || canonical->isNormalized(letters, error))
        return std::string(text);
    std::string composed;
    canonical->normalize(letters, error).toUTF8String(composed);
    return composed;
}

int ParseInt(std::string_view text)
{
    constexpr std::string_view blanks = " \t\r\n\v\f";
    const std::size_t start = text.find_first_not_of(blanks);
    if (start == text.npos)
        throw Errors::Format();
    text = text.substr(start, text.find_last_not_of(blanks) + 1 - start);
    // from_chars accepts a minus but no plus, so the plus is dropped here. In "+-5" it stays and
    // makes the text fail instead of reading as -5.
    if (text.size() > 1 && text[0] == '+' && text[1] != '-')
        text.remove_prefix(1);

    int value = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    // Tested before the range, because from_chars reads all digits even when they are too many:
    // "99999999999x" throws Format, "99999999999" Overflow.
    if (error == std::errc::invalid_argument || end != text.data() + text.size())
        throw Errors::Format();
    if (error == std::errc::result_out_of_range)
        throw Errors::Overflow();
    return value;
}

} // namespace Quillmere
