/*
 * Splits text by adding up character widths until one no longer fits, then stepping back to a
 * place where a break is allowed. While measuring, Wrap asks MayBreak whether the line has such a
 * place at all; BreakBefore then finds the last one. Lines are index pairs into the text, so no
 * characters are copied.
 */
#include "game/ui/framework/letters/GameTextWrapper.hpp"

#include "engine/base/LineBreaks.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"

namespace Quillmere::GameTextWrapper {

namespace {

bool IsAsciiLetter(char32_t character)
{
    return (character >= 'A' && character <= 'Z') || (character >= 'a' && character <= 'z');
}

/// Whether a line of the old game may end before this place.
bool IsBreakPoint(std::u32string_view text, int lineStart, int at)
{
    constexpr std::u32string_view ellipsis = U"...";
    const auto place = static_cast<std::size_t>(at);
    if (place >= text.size())
        return false;
    // The distance test keeps substr from starting before the text. It also means that a line
    // beginning with "..." doesn't break right after the dots.
    return text[place] == ' ' || (IsAsciiLetter(text[place]) && at - lineStart > std::ssize(ellipsis) &&
                                  text.substr(place - ellipsis.size(), ellipsis.size()) == ellipsis);
}

/// The same in all languages. Emphasis before a letter goes with it to the next line.
bool MayBreak(std::u32string_view text, int lineStart, int at)
{
    if (IsBreakPoint(text, lineStart, at))
        return true;
    const std::u32string_view rest = text.substr(std::min(static_cast<std::size_t>(at), text.size()));
    const auto next = std::ranges::find_if_not(rest, DialogTextRuns::IsControlCode);
    // There is no break directly after a control code, so a run of codes stays together with the
    // letter behind it.
    return at > lineStart && next != rest.end() && !DialogTextRuns::IsControlCode(text[at - 1]) &&
           BreaksWithoutBlank(text[at - 1], *next);
}

/// Goes back from the first character that doesn't fit, to before the blanks of the last break.
int BreakBefore(std::u32string_view text, int start, int end)
{
    int at = end;
    while (at > start && !MayBreak(text, start, at))
        at--;
    while (at > start && IsBreakPoint(text, start, at - 1))
        at--;
    return std::max(at, start + 1);
}

} // namespace

std::vector<Line> Wrap(std::u32string_view text, float maxWidth, std::span<const float> advances, int maxLines)
{
    const int length = static_cast<int>(text.size());
    std::vector<Line> lines;
    for (int start = 0; start < length && std::ssize(lines) < maxLines;) {
        int end = start;
        bool canBreak = false;
        for (float width = 0; end < length && text[end] != '\n'; end++) {
            width += advances[end];
            if (width > maxWidth)
                break;
            canBreak |= MayBreak(text, start, end);
        }
        const bool isParagraph = end < length && text[end] == '\n';
        // With widths of 10 and a maximum of 35, "ab cd" overflows at index 3 and goes back to 2.
        // The line is 0 to 2, the blank is skipped below, and the next line starts at 3. Without a
        // break, the word is cut where it overflows.
        if (canBreak && end < length && !isParagraph)
            end = BreakBefore(text, start, end);
        lines.push_back({start, end});
        start = end + (isParagraph ? 1 : 0);
        while (!isParagraph && start < length && text[start] == ' ')
            start++;
    }
    return lines;
}

} // namespace Quillmere::GameTextWrapper
