/*
 * Translates picture numbers to capitals and back through one table, and joins a capital to the
 * text after it.
 */
#include "game/records/books/BookDropCaps.hpp"

#include "engine/base/Text.hpp"

#include <algorithm>
#include <filesystem>

namespace Quillmere {

namespace {

// No number or letter occurs twice, so both searches have one answer and undo each other.
constexpr std::pair<int, char> Letters[] = {
    {0, 'B'}, {1, 'P'}, {2, 'J'}, {3, 'L'}, {4, 'G'}, {5, 'A'}, {6, 'T'}, {15, 'O'}, {16, 'I'}, {17, 'D'}, {18, 'S'},
};

// The folder, extension and case do not matter: "c21.bok" matches too.
bool CapitalIsAWord(std::string_view bookId)
{
    return SameIgnoringCase(std::filesystem::path(bookId).stem().string(), "C21");
}

} // namespace

std::optional<char> BookDropCaps::LetterOf(int imageNumber)
{
    const auto* found = std::ranges::find(Letters, imageNumber, &std::pair<int, char>::first);
    return found == std::end(Letters) ? std::nullopt : std::optional(found->second);
}

std::optional<int> BookDropCaps::ImageFor(char32_t letter)
{
    const auto* found =
        std::ranges::find_if(Letters, [&](const auto& shown) { return letter == char32_t(shown.second); });
    return found == std::end(Letters) ? std::nullopt : std::optional(found->first);
}

std::string BookDropCaps::Join(std::string_view bookId, char capital, std::string_view rest)
{
    std::string text(1, capital);
    // With 'A' and "man", this book gives "A man"; the others give "Aman".
    if (CapitalIsAWord(bookId))
        text += ' ';
    return text.append(rest);
}

} // namespace Quillmere
