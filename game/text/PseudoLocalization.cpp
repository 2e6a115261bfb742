/*
 * Makes a mock translation out of English: letters get accents, brackets show where a text begins
 * and ends, and tildes make it longer. Of sets aside the prefix and the blanks at the end, then
 * goes through the rest, copying whole tokens as TokenLength measures them and changing single
 * letters in between. The helpers return lengths, and 0 from TokenLength means an ordinary
 * character.
 */
#include "game/text/PseudoLocalization.hpp"

#include "engine/base/Text.hpp"

#include <unicode/uchar.h>

namespace Quillmere::PseudoLocalization {

namespace {

// A letter is replaced by the one at the same place in the second list, so both must be changed
// together.
constexpr std::u32string_view Plain = U"aeiouycnszAEIOUCN";
constexpr std::u32string_view Replaced = U"àéïöüýçñšžÅÉÎØÜÇÑ";
static_assert(Plain.size() == Replaced.size());

constexpr std::size_t LettersPerTilde = 3;

bool IsDigit(char32_t c)
{
    return c >= U'0' && c <= U'9';
}
bool IsBlank(char32_t c)
{
    return u_isUWhiteSpace(static_cast<UChar32>(c));
}
bool IsLetter(char32_t c)
{
    return u_isalpha(static_cast<UChar32>(c));
}

char32_t Foreign(char32_t letter)
{
    const std::size_t at = Plain.find(letter);
    return at != Plain.npos ? Replaced[at] : letter;
}

// Expects a '%' at the beginning. "%1$ld" gives 5 and "%%" gives 2; without a known letter at the
// end it is 0.
std::size_t CodeLength(std::u32string_view code)
{
    std::size_t at = 1;
    const auto skip = [&](auto&& accepts) {
        while (at < code.size() && accepts(code[at]))
            at++;
    };
    if (code.starts_with(U"%%"))
        return 2;
    skip(IsDigit);
    at += code.substr(at).starts_with(U'$');
    skip([](char32_t c) { return c == U'l' || c == U'F' || c == U'h'; });
    return at < code.size() && std::u32string_view(U"dscu").find(code[at]) != code.npos ? at + 1 : 0;
}

// Counts nested brackets, so a plural with its branches is one token: "{a {b}} c" gives 7. A group
// that never closes gives 0.
std::size_t GroupLength(std::u32string_view group)
{
    int open = 0;
    for (std::size_t at = 0; at < group.size(); at++) {
        open += group[at] == U'{';
        open -= group[at] == U'}';
        if (open == 0)
            return at + 1;
    }
    return 0;
}

/// The blanks at the beginning, and after them a mark such as "#12#" with the blanks that follow it.
std::size_t PrefixLength(std::u32string_view text)
{
    const auto skipBlanks = [&](std::size_t at) {
        while (at < text.size() && IsBlank(text[at]))
            at++;
        return at;
    };
    const std::size_t begin = skipBlanks(0);
    if (!text.substr(begin).starts_with(U'#'))
        return begin;
    // In " #12# Hi" the text begins at 6. Without a second '#' the first one is ordinary text.
    const std::size_t second = text.find(U'#', begin + 1);
    return second != text.npos ? skipBlanks(second + 1) : begin;
}

} // namespace

std::u32string_view Letters()
{
    return Replaced;
}

std::size_t TokenLength(std::u32string_view text, std::size_t i, std::size_t end)
{
    constexpr std::size_t longest = 4096; // a text full of open brackets would take ages
    // Cutting at end first keeps a token from reaching into the blanks behind the text. i must not
    // lie beyond end, or substr throws.
    const std::u32string_view rest = text.substr(0, end).substr(i, longest);
    switch (rest.empty() ? U'\0' : rest.front()) {
    case U'%':
        return CodeLength(rest);
    case U'<':
        return rest.find(U'>') + 1; // 0 when there is none
    case U'@':
        return rest.size() > 1 && IsDigit(rest[1]) ? 2 : 1;
    case U'{':
        return GroupLength(rest);
    default:
        return 0;
    }
}

std::string Of(std::string_view english)
{
    const std::u32string text = CodePoints(english);
    const std::size_t begin = PrefixLength(text);
    std::size_t end = text.size();
    while (end > begin && IsBlank(text[end - 1]))
        end--;
    if (begin == end)
        return std::string(english);

    std::u32string foreign = text.substr(0, begin) + U'[';
    std::size_t letters = 0;
    for (std::size_t i = begin; i < end;) {
        if (const std::size_t token = TokenLength(text, i, end)) {
            foreign += text.substr(i, token);
            i += token;
        } else {
            letters += IsLetter(text[i]);
            foreign += Foreign(text[i++]);
        }
    }
    // One tilde for every three letters, rounded up, and at least one: the 5 letters of "Hello"
    // give (5 + 2) / 3 = 2. Letters inside tokens don't count.
    const std::size_t tildes = std::max<std::size_t>(1, (letters + LettersPerTilde - 1) / LettersPerTilde);
    foreign += U' ' + std::u32string(tildes, U'~') + U']' + text.substr(end);
    return Utf8(foreign);
}

} // namespace Quillmere::PseudoLocalization
