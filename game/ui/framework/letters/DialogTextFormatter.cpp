/*
 * Cleans a raw text of tabs and trailing white space, and cuts a text with control codes into runs
 * for a label. The two functions keep no state.
 */
#include "game/ui/framework/letters/DialogTextFormatter.hpp"

#include "engine/base/Text.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"

namespace Quillmere::DialogTextFormatter {

namespace {

constexpr std::string_view Blanks = " \t", WhiteSpace = " \t\r\n\v\f";

// If the text holds nothing but these letters, npos + 1 wraps to 0 and the result is empty.
std::string_view WithoutEnd(std::string_view text, std::string_view letters)
{
    return text.substr(0, text.find_last_not_of(letters) + 1);
}

// True if blanks follow a line feed at the end, with or without one more line feed: "a\n \n"
// counts, "a\n\n" doesn't.
bool EndsInBlankLine(std::string_view text)
{
    if (text.ends_with('\n'))
        text.remove_suffix(1);
    const std::string_view rest = WithoutEnd(text, Blanks);
    return rest.size() < text.size() && rest.ends_with('\n');
}

} // namespace

std::string Prepare(std::string_view raw, bool centered, int blankWidth)
{
    constexpr int tabWidth = 20; // old pixels
    // Whole blanks only: a blank 6 wide gives 20 / 6 = 3 of them. Centred texts and a width of 0
    // lose their tabs.
    const std::string tab(static_cast<std::size_t>(!centered && blankWidth > 0 ? tabWidth / blankWidth : 0), ' ');
    std::string text;
    for (const char letter : raw) {
        if (letter == '\t')
            text += tab;
        else
            text += letter;
    }
    // A text of blanks alone becomes empty, since npos erases all of it.
    if (centered)
        text.erase(0, text.find_first_not_of(' '));
    const bool keepsHeight = !centered && EndsInBlankLine(text);
    // "a\n \n" keeps "a\n ", so the blank line still takes up height; otherwise it would shrink to
    // "a".
    return std::string(WithoutEnd(text, keepsHeight ? "\r\n" : WhiteSpace));
}

std::vector<Ui::TextRun> Format(std::string_view text, std::span<const Rgba> palette, int bodyPen)
{
    const std::u32string letters = CodePoints(text);
    std::vector<Ui::TextRun> runs;
    for (const auto& run : DialogTextRuns::Decode(letters, 0, static_cast<int>(letters.size()), bodyPen))
        runs.push_back({
            .text = Utf8(std::u32string_view(letters).substr(static_cast<std::size_t>(run.Start),
                                                             static_cast<std::size_t>(run.Length))),
            .color = run.Pen == bodyPen ? std::nullopt : std::optional(PaletteColors::ResolvePen(palette, run.Pen)),
            .italic = run.Italic,
        });
    return runs;
}

} // namespace Quillmere::DialogTextFormatter
