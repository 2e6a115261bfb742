#pragma once

#include <optional>
#include <string>
#include <string_view>

/// The large capitals with which pages of books begin. They are pictures; the text begins with the next letter.
namespace Quillmere::BookDropCaps {

/// None for a picture that shows no letter.
std::optional<char> LetterOf(int imageNumber);
/// None for small letters, and for capitals without a picture.
std::optional<int> ImageFor(char32_t letter);
/// Puts a capital before the rest of the text. In one book the capital is a whole word, so a blank follows.
std::string Join(std::string_view bookId, char capital, std::string_view rest);

} // namespace Quillmere::BookDropCaps
