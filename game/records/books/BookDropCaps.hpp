#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Capitals that open a page are pictures of the book's set; the text goes on behind them.
namespace Quillmere::BookDropCaps {

/// None for a picture that shows no letter.
std::optional<char> LetterOf(int imageNumber);
/// None for a letter without a picture, and for small ones.
std::optional<int> ImageFor(char32_t letter);
/// The capital and the rest of its word. In some books it is a word of its own.
std::string Join(std::string_view bookId, char capital, std::string_view rest);

} // namespace Quillmere::BookDropCaps
