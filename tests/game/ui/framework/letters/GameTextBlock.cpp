/*
 * Lays out game text at two levels: a wrapper that turns letters and their widths into line
 * ranges, and a block that shows such lines in a box, page by page. The wrapper is tried alone
 * with made-up widths. The block runs in a headless game, where Show puts it into a box of a known
 * number of lines. New content needs a frame before its lines can be read.
 */
#include "game/ui/framework/letters/GameTextBlock.hpp"

#include "game/ui/framework/TextOverflowReport.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

TEST(GameTextWrapper, BreaksWhereTheOldGameDoes)
{
    const struct {
        const char* what;
        std::u32string text;
        float width;
        std::vector<std::u32string> lines;
    } cases[] = {
        {"the blank at a break is in no line", U"hello world", 9, {U"hello", U"world"}},
        {"a line may be as wide as the room", U"hello world", 11, {U"hello world"}},
        {"a long word is cut", U"newts", 2, {U"ne", U"wt", U"s"}},
        {"a word may begin a line after an ellipsis", U"wait...then", 9, {U"wait...", U"then"}},
        {"paragraphs keep their blanks, also empty ones", U"a\n\n  b", 9, {U"a", U"", U"  b"}},
        {"many blanks at a break", U"one   two", 4, {U"one", U"two"}},
        {"Chinese breaks anywhere but before a full stop", U"Mab 走到桥上。停", 8, {U"Mab 走到桥", U"上。停"}},
        {"emphasis may end before the full stop", U"桥上\uE000。", 3, {U"桥", U"上\uE000。"}},
        {"emphasis stays with its word", U"走到\uE001桥上", 3, {U"走到", U"\uE001桥上"}},
        {"a letter wider than the room", U"w", 0.5f, {U"", U"", U""}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        // Every letter is 1 wide, so a width counts letters: "hello world" has 11 and fits in 11,
        // but breaks at 9. The emphasis marks count too, so the text with U+E000 is 4 wide and
        // must break at 3.
        const std::vector<float> advances(c.text.size(), 1);
        std::vector<std::u32string> lines;
        // The ranges are half open, and the blanks at a break lie between two of them. The 3
        // bounds the number of lines; a letter that never fits would otherwise give empty lines
        // without end.
        for (const auto [start, end] : GameTextWrapper::Wrap(c.text, c.width, advances, 3))
            lines.push_back(c.text.substr(start, end - start));
        EXPECT_EQ(lines, c.lines);
    }
}

class GameTextBlocks : public testing::Test {
protected:
    /// Shows `lines` lines in a box that has room for `room`.
    GameTextBlock& Show(int lines, int room)
    {
        std::string text;
        for (int i = 1; i <= lines; i++)
            text += fmt::format("{}{}", i > 1 ? "\n" : "", i);
        return Show(text, room);
    }
    GameTextBlock& Show(std::string_view text, int room)
    {
        const auto block =
            std::make_shared<GameTextBlock>(game.services.Share<GameFonts>(), game.services.Share<GameFontText>());
        block->SetContent(text, {}, 0);
        const auto box = std::make_shared<Ui::Element>();
        // The height is a whole number of line pitches, so that a room of 3 holds three lines.
        box->Style().Width(Ui::Px(500)).Height(Ui::Px(game.services.Get<GameFontText>().LinePitchPx(1) * room));
        box->Add(block);
        game.panel.Open("page", 0)->Add(box);
        game.Frames(1);
        // The reference stays valid because the panel's tree shares ownership of the block.
        return *block;
    }

    HeadlessGame game;
};

TEST_F(GameTextBlocks, TurnPages)
{
    // Five lines in a room of 4 would split 4 and 1, so the first page gives a line away. A blank
    // last line doesn't count as company: "4" with a blank after it would still be alone, so "3"
    // moves over as well.
    const struct {
        const char* text;
        int room;
        std::vector<std::string> pages;
    } cases[] = {
        {"1\n2\n3\n4\n5", 4, {"1\n2\n3", "4\n5"}}, // no page has a single leftover line
        {"1\n2\n3\n4\n5", 3, {"1\n2\n3", "4\n5"}},
        {"1\n2\n3\n4\n5", 6, {"1\n2\n3\n4\n5"}},
        {"1\n2", 1, {"1", "2"}},
        {"1\n2\n \n4\n5", 2, {"1\n2", "4\n5"}}, // nor does one begin between two paragraphs
        {"1\n2\n3\n \n ", 3, {"1\n2\n3"}},
        {"1\n2\n3\n ", 3, {"1\n2\n3"}},
        {"1\n2\n3\n4\n ", 3, {"1\n2", "3\n4\n "}},
    };
    for (const auto& c : cases) {
        GameTextBlock& block = Show(c.text, c.room);
        block.SetPaginate(true);
        std::vector<std::string> pages{block.PageText()};
        while (block.LinesRemaining() > 0) {
            block.AdvancePage();
            pages.push_back(block.PageText());
        }
        EXPECT_EQ(pages, c.pages) << c.text << ", room for " << c.room;
        // On the last page there is nothing to turn to, and the call says so.
        EXPECT_FALSE(block.AdvancePage());
    }
}

/// Such as a translation's, when it brings no font of its own.
TEST_F(GameTextBlocks, HoldLettersThatTheOldFontLacks)
{
    GameTextBlock& block = Show(1, 10);
    block.SetContent("Το λυχνάρι έκαιγε από τότε που θυμόταν ο καθένας, κι εκείνη τη νύχτα έσβησε.", {}, 0);
    game.Frames(1);
    EXPECT_GT(block.LinesDrawn(), 2);
    // The label measures its own text here. Lines wrapped by the widths of another font than the
    // one drawn would stick out of the box.
    for (const Ui::ElementPtr& line : block.Children())
        EXPECT_LE(static_cast<const Ui::Label&>(*line).Width(line->Text()), block.Layout().box.width) << line->Text();
}

TEST_F(GameTextBlocks, AreAlignedAndSpaced)
{
    GameTextBlock& block = Show(3, 10);
    block.SetContent("1\n2\n3", {}, 0, Ui::TextAnchor::Across::Right, 4);
    game.Frames(1);
    ASSERT_EQ(block.Children().size(), 3u);
    const Ui::Element& line = **block.Children().begin();
    EXPECT_EQ(line.Resolved().textAnchor.across, Ui::TextAnchor::Across::Right);
    // The 4 given to SetContent sets the pitch, so a line's height must follow it.
    EXPECT_EQ(line.Layout().box.height, game.services.Get<GameFontText>().LinePitchPx(4));
    block.SetPaginate(true);
    EXPECT_EQ(std::tuple(block.FirstLine(), block.LinesDrawn(), block.PageStartChar()), std::tuple(0, 3, 0));
}

TEST_F(GameTextBlocks, ReportWhatDoesNotFit)
{
    // The report is shared by the whole process, so entries of earlier tests must go first.
    TextOverflowReport::Clear();
    Show(12, 10);
    // Three lines fit, so this block must add no second entry.
    Show(3, 10);
    game.Play(1);
    ASSERT_EQ(TextOverflowReport::Entries().size(), 1);
    EXPECT_EQ(TextOverflowReport::Entries().front().Detail, "12 lines, the box holds 10");
}

} // namespace

} // namespace Quillmere
