/*
 * Checks how long a dialogue page stays up before it closes by itself, and how many characters of
 * a text count as drawn. An empty deadline means that the page waits for the reader.
 */
#include "game/dialogue/rules/DialogTextSpeed.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum TextSpeed;

TEST(DialogTextSpeed, ClosesTextsThatWereRead)
{
    constexpr auto staysOpen = DialogEntryFlags::KeepAcceptingKeyboard, closes = DialogEntryFlags::AutoAdvanceTimer;
    constexpr auto both = static_cast<DialogEntryFlags>(0x60);
    // All cases have 100 characters. With both flags even a slow reader gets 337 ticks in chapter
    // 7, and 450 in chapter 1 with the closing flag alone.
    const struct {
        const char* what;
        TextSpeed speed;
        DialogEntryFlags flags;
        int chapter;
        bool lastPage;
        bool paged;
        std::optional<int> ticks;
    } cases[] = {
        {"slow readers close it themselves", Slow, {}, 7, true, false, std::nullopt},
        {"others have time enough", Medium, {}, 7, true, false, 1012},
        {"or less", Fast, {}, 7, true, false, 675},
        {"some texts wait for everybody", Fast, staysOpen, 7, true, false, std::nullopt},
        {"some for nobody", Slow, both, 7, true, false, 337},
        {"and hurry less at first", Slow, closes, 1, true, false, 450},
        {"a page that isn't the last one", Fast, staysOpen, 7, false, true, 675},
        {"the last of several", Slow, closes, 7, true, true, std::nullopt},
    };
    for (const auto& c : cases) {
        const auto seconds =
            DialogTextSpeed::PageDeadlineSeconds(100, c.speed, c.flags, c.chapter, c.lastPage, c.paged);
        // Stops the test on a mismatch, so the ticks are not read below when there are none.
        ASSERT_EQ(seconds.has_value(), c.ticks.has_value()) << c.what;
        if (seconds)
            EXPECT_DOUBLE_EQ(*seconds, *c.ticks / 59.17385770019177) << c.what;
    }
    // Five letters and five more: tags, line ends and the second byte of the umlaut don't count.
    EXPECT_EQ(DialogTextSpeed::DrawnCharacters("Hällo<i>there</i>\r\n"), 10);
    // The < before a space is text, so 12 characters come before the tag and 2 after it.
    EXPECT_EQ(DialogTextSpeed::DrawnCharacters("3 < 5, says <hi/>he"), 14);
}
