#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Quillmere {

struct Dialog;

/// Emphasis in dialogues: italics or another colour, which last to the end of the word. Old files hold it as bytes,
/// records and mods as tags such as "<hi/>", and texts of the running game as one private character each.
namespace DialogTextRuns {

inline constexpr char32_t Reset = 0xE000;           // <reset/>
inline constexpr char32_t ItalicHighlight = 0xE001; // <hi/>
inline constexpr char32_t Italic = 0xE003;          // <i/>
inline constexpr char32_t RemapTwice = 0xE004;      // <shift2/>
inline constexpr char32_t RemapOnce = 0xE005;       // <shift/>

/// A stretch of text that looks alike. Places count characters, not bytes.
struct Run {
    int Start = 0;
    int Length = 0;
    bool Italic = false;
    int Pen = 0;

    bool operator==(const Run&) const = default;
};

/// Turns the emphasis bytes, which arrive as letters of code page 437, into tags. Bytes without a meaning vanish.
std::string FromCp437(std::string_view decoded);
/// Turns tags into the characters of the running game.
std::string FromMarkup(std::string_view markup);
/// FromMarkup for all texts of a file.
void ToRuntime(Dialog&);

/// A running game's text without its emphasis.
std::string Plain(std::string_view text);

/// Empty for a character that is no emphasis.
std::string_view TagFor(char32_t code);
bool IsControlCode(char32_t);
/// The emphasis of the word in whose midst a line begins at this place.
std::u32string OpenAt(std::u32string_view text, int place);

/// Splits a part of a running game's text where its look changes. No run holds the emphasis characters.
std::vector<Run> Decode(std::u32string_view text, int start, int end, int bodyPen);

} // namespace DialogTextRuns

} // namespace Quillmere
