/*
 * Derives a text's time on screen from its length, the reader's speed setting and the entry's
 * flags. DrawnCharacters supplies the length, AutoDismissTicks turns it into ticks, and
 * PageDeadlineSeconds adjusts the flags for pages before AutoDismissSeconds decides whether to
 * wait.
 */
#include "game/dialogue/rules/DialogTextSpeed.hpp"

#include "engine/base/Text.hpp"
#include "engine/ui/drawing/Font.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"

#include <algorithm>

namespace Quillmere::DialogTextSpeed {

using enum DialogEntryFlags;

static constexpr int ScalePercent[] = {100, 75, 50}; // by TextSpeed

std::int64_t AutoDismissTicks(int characters, TextSpeed speed)
{
    const int index = static_cast<int>(speed);
    const int percent = ScalePercent[index >= 0 && index < 3 ? index : 0];
    // 100 characters at 75 percent give 1350 * 75 / 100 = 1012 ticks, about 17 seconds.
    return (std::int64_t{std::max(characters, 0)} * 12 + 150) * percent / 100;
}

std::optional<double> AutoDismissSeconds(int characters, TextSpeed speed, DialogEntryFlags flags, int chapter)
{
    const std::int64_t ticks = AutoDismissTicks(characters, speed);
    // Checked before the speed, so a timed entry closes even at Slow. 1350 ticks are divided by 3
    // in chapter 1, giving 450, and by 4 in chapter 5, giving 337.
    if ((flags & AutoAdvanceTimer) != None) // the sooner, the later the chapter
        return static_cast<double>(ticks / (std::max(chapter, 0) / 5 + 3)) / TicksPerSecond;
    if (speed == TextSpeed::Slow || (flags & KeepAcceptingKeyboard) != None)
        return {};
    return static_cast<double>(ticks) / TicksPerSecond;
}

std::optional<double> PageDeadlineSeconds(int pageCharacters, TextSpeed speed, DialogEntryFlags flags, int chapter,
                                          bool lastPage, bool paged)
{
    // Earlier pages ignore the flags and wait just at Slow. The last of several pages loses its
    // timer but can still wait for the keyboard.
    if (!lastPage)
        flags = None;
    else if (paged)
        flags = flags & ~AutoAdvanceTimer;
    return AutoDismissSeconds(pageCharacters, speed, flags, chapter);
}

int DrawnCharacters(std::string_view text)
{
    const auto isDrawn = [](char32_t c) {
        return c != '\r' && c != '\n' && c != '\t' && !DialogTextRuns::IsControlCode(c);
    };
    std::ptrdiff_t count = 0;
    for (const Ui::TextRun& run : Ui::RunsFromTags(DialogTextRuns::FromMarkup(text)))
        count += std::ranges::count_if(CodePoints(run.text), isDrawn);
    return static_cast<int>(count);
}

} // namespace Quillmere::DialogTextSpeed
