#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace Quillmere {

struct Dialog;

/// Emphasis in dialogues. It lasts to the end of the word and takes three forms: bytes in the old files, tags such as
/// "<hi/>" in records and whatever people write, and one private character each while the game runs.
namespace DialogTextRuns {

inline constexpr char32_t Reset = 0xE000;           // <reset/>
inline constexpr char32_t ItalicHighlight = 0xE001; // <hi/>
inline constexpr char32_t Italic = 0xE003;          // <i/>
inline constexpr char32_t RemapTwice = 0xE004;      // <shift2/>
inline constexpr char32_t RemapOnce = 0xE005;       // <shift/>

/// Text of one look. Places count characters, not bytes.
struct Run {
    int Start = 0;
    int Length = 0;
    bool Italic = false;
    int Pen = 0;

    bool operator==(const Run&) const = default;
};

/// Turns the letters that code page 437 has for the emphasis bytes into tags. Some of those bytes mean nothing and
/// vanish.
std::string FromCp437(std::string_view decoded);
/// Turns tags into the characters of the running game.
std::string FromMarkup(std::string_view markup);
/// Does so with all texts of a file.
void ToRuntime(Dialog&);

/// A running game's text without its emphasis.
std::string Plain(std::string_view text);

/// Empty for any other character.
std::string_view TagFor(char32_t code);
bool IsControlCode(char32_t);

/// Cuts a part of a running game's text where its look changes. The emphasis itself is in no run.
std::vector<Run> Decode(std::u32string_view text, int start, int end, int bodyPen);

} // namespace DialogTextRuns

} // namespace Quillmere
