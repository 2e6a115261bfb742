/*
 * Feeds raw dialogue text to the two steps that make it drawable: Prepare tidies the whitespace of
 * a page, and Format splits text into runs by slant and colour.
 */
#include "game/ui/framework/letters/DialogTextFormatter.hpp"

#include "game/records/dialogue/DialogTextRuns.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

TEST(DialogTextFormatter, CleansPagesUp)
{
    // Without centring, the leading tab becomes four blanks; with it, leading blanks go. One
    // closing newline is dropped, but the blanks before it stay.
    const struct {
        const char* raw;
        bool centered;
        const char* clean;
    } cases[] = {
        {"\tOnce \t\r\n", false, "    Once"},
        {"  \tOnce ", true, "Once"},
        {"Once\n  \n  ", false, "Once\n  \n  "}, // they keep the page's height
        {"Once\n  \n", false, "Once\n  "},
        {"Once  ", false, "Once"},
        {" \n ", true, ""},
    };
    for (const auto& c : cases)
        EXPECT_EQ(DialogTextFormatter::Prepare(c.raw, c.centered, 5), c.clean);
}

TEST(DialogTextFormatter, GivesEmphasisItsPen)
{
    // Index 1 colours the shifted word.
    const std::vector<Rgba> pens{Black, White};
    const std::string text = DialogTextRuns::FromMarkup("See <i/>this and <shift/>that.");
    const std::vector<Ui::TextRun> runs{
        {.text = "See "}, {.text = "this", .italic = true}, {.text = " and "}, {.text = "that.", .color = White}};
    EXPECT_EQ(DialogTextFormatter::Format(text, pens, 0), runs);
}

} // namespace

} // namespace Quillmere
