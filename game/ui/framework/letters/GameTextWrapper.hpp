#pragma once

#include <span>
#include <string_view>
#include <vector>

/// Breaks a running game's text into lines where the old game breaks it.
namespace Quillmere::GameTextWrapper {

inline constexpr int MaxLines = 90; // what follows is never seen

/// A line by the places of its characters. Blanks at a break and line feeds are in no line.
struct Line {
    int Start = 0;
    int End = 0;

    bool operator==(const Line&) const = default;
};

/// Breaks at blanks, and before a word that is glued to an ellipsis. A longer word is cut. `advances` has how far each
/// character reaches.
std::vector<Line> Wrap(std::u32string_view text, float maxWidth, std::span<const float> advances,
                       int maxLines = MaxLines);

} // namespace Quillmere::GameTextWrapper
