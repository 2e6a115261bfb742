#pragma once

#include <string>

namespace Quillmere::BookPageNumeral {

/// The number of a page in the book's own Roman numerals: 4 is IV and 45 is VL. Empty for 0 and less.
std::string For(int value);

} // namespace Quillmere::BookPageNumeral
