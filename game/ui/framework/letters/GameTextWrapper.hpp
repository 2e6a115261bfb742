#pragma once

#include <span>
#include <string_view>
#include <vector>

namespace Quillmere::GameTextWrapper {

inline constexpr int MaxLines = 90; // any further text is never shown

/// Start and end of a line in the text. Line feeds, and blanks at a break, belong to no line.
struct Line {
    int Start = 0;
    int End = 0;

    bool operator==(const Line&) const = default;
};

/// Breaks lines where the old game does: at blanks, and between "..." and a letter. Cuts a word that is longer than a
/// line. `advances` has the width of each character.
std::vector<Line> Wrap(std::u32string_view text, float maxWidth, std::span<const float> advances,
                       int maxLines = MaxLines);

} // namespace Quillmere::GameTextWrapper
