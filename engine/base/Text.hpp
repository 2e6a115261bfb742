#pragma once

#include <string>
#include <string_view>

/// Texts are UTF-8 throughout; what counts characters counts code points.
namespace Quillmere {

/// Bytes that are no valid UTF-8 become U+FFFD.
std::u32string CodePoints(std::string_view utf8);
std::string Utf8(std::u32string_view);
void AppendUtf8(std::string& to, char32_t);

// Upper and lower case, whatever the system's language.
char32_t Upper(char32_t);
char32_t Lower(char32_t);
std::string Upper(std::string_view);
std::string Lower(std::string_view);
bool SameIgnoringCase(std::string_view, std::string_view);

/// Knows the letters and digits of all scripts.
bool IsLetterOrDigit(char32_t);

/// A letter without its marks, and the marks after it: "é" gives "e" and U+0301. Any other letter gives itself.
std::u32string Decomposed(char32_t);
/// Joins letters with the marks after them where a joined letter exists: "e" and U+0301 become "é".
std::string Composed(std::string_view);

/// A whole number with an optional sign, blanks around it allowed. Throws Format or Overflow.
int ParseInt(std::string_view);

} // namespace Quillmere
