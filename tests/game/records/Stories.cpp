/*
 * Checks the rules for telling a story: marked-up dialogue text, commands of cutscene frames,
 * chapters, book pages and credits. Dialogue text goes from old bytes or markup to private
 * characters, which are then decoded into runs of letters with one look. The rest are small
 * independent rules, tested mostly by tables of input and expected result.
 */
#include "game/records/ChapterData.hpp"
#include "game/records/ChapterScenes.hpp"
#include "game/records/books/BookDropCaps.hpp"
#include "game/records/books/BookPageNumeral.hpp"
#include "game/records/books/PageSpine.hpp"
#include "game/records/cutscenes/CreditsData.hpp"
#include "game/records/cutscenes/FrameCommands.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/dialogue/DialogTextRuns.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

// The signs for E3 and F3 turn into the same tag, as do those for E1 and E2, while the one for E6
// is dropped.
TEST(DialogTextRuns, EmphasisTakesThreeForms)
{
    // The letters of the bytes E3, F3, E6, E1 and E2.
    EXPECT_EQ(DialogTextRuns::FromCp437("Soup πone ≤two µthree ßfour Γfive"),
              "Soup <i/>one <i/>two three <hi/>four <hi/>five");
    // Known tags become single private characters; an unknown one like <b> stays in the text as it
    // is.
    EXPECT_EQ(DialogTextRuns::FromMarkup("<hi/>hot<reset/> <b>soup"), "\uE001hot\uE000 <b>soup");

    Dialog dialog{.Entries = {DialogEntry(), DialogEntry{.Text = "<shift/>x"}}};
    // This changes the dialogue in place, and an empty text stays empty.
    DialogTextRuns::ToRuntime(dialog);
    EXPECT_EQ(dialog.Entries[0].Text, "");
    EXPECT_EQ(dialog.Entries[1].Text, "\uE005x");
}

TEST(DialogTextRuns, EmphasisLastsToTheEndOfTheWord)
{
    using DialogTextRuns::Run;
    // A run holds start, length, a style flag and pen. Control characters take up a position but
    // belong to no run, so the letters after a leading one start at 1. The pen depends on both the
    // control and the body pen: E004 turns 3 into 0 but 10 into 11.
    const struct {
        const char32_t* text;
        int bodyPen;
        std::vector<Run> runs;
    } cases[] = {
        {U"\uE001ab cd", 10, {{1, 2, true, 10}, {3, 3, false, 10}}},
        {U"\uE005ab", 3, {{1, 2, false, 1}}},
        {U"\uE004ab", 3, {{1, 2, false, 0}}},
        {U"\uE004ab", 10, {{1, 2, false, 11}}},
        {U"\uE001ab", 3, {{1, 2, true, 5}}},
        {U"\uE001ab", 1, {{1, 2, true, 0}}},
        {U"\uE003a\uE000b", 3, {{1, 1, true, 3}, {3, 1, false, 3}}},
        {U"a\uE000b", 3, {{0, 1, false, 3}, {2, 1, false, 3}}},
        {U"a\uE001\uE003", 3, {{0, 1, false, 3}}},
        {U"", 3, {}},
    };
    for (const auto& c : cases) {
        const std::u32string_view text = c.text;
        EXPECT_EQ(DialogTextRuns::Decode(text, 0, static_cast<int>(text.size()), c.bodyPen), c.runs);
    }
    // The range is given by start and end, with the end left out: 1 to 3 covers two letters. An
    // end past the text is cut back to it.
    EXPECT_EQ(DialogTextRuns::Decode(U"soup", 1, 3, 2), (std::vector<Run>{{1, 2, false, 2}}));
    EXPECT_EQ(DialogTextRuns::Decode(U"é", 0, 2, 2), (std::vector<Run>{{0, 1, false, 2}})) << "it has two bytes";
    // The space has closed the first emphasis, so at 6 the second one alone is still open.
    EXPECT_EQ(DialogTextRuns::OpenAt(U"\uE003hot \uE001走到", 6), U"\uE001") << "a word may go on in the next line";
}

TEST(DialogEntry, AnotherTextLeavesTheEntryAlone)
{
    // The copy shares its actions with the original, which the equal addresses below prove, so a
    // change to an action shows in both entries. The resize action is found although another comes
    // first.
    const auto resize = std::make_shared<ResizeDialogAction>();
    const DialogEntry entry{.Text = "one", .Actions = {std::make_shared<HealAction>(), resize}};
    const DialogEntry other = entry.WithText("two");
    EXPECT_EQ(entry.Text, "one");
    EXPECT_EQ(other.Text, "two");
    EXPECT_EQ(other.TryGetResizeAction(), resize.get());
    EXPECT_EQ(DialogEntry().TryGetResizeAction(), nullptr);
}

TEST(FrameCommands, PrintAsCalls)
{
    using namespace FrameCommands;
    const auto text = [](auto command, auto... values) {
        // Values gives pointers to the fields of this copy of the command. A value must have
        // exactly the type of its field, or std::get throws, and at() throws when there are too
        // many.
        auto all = command.Values();
        std::size_t i = 0;
        ((*std::get<decltype(values)*>(all.at(i++)) = values), ...);
        return command.ToText();
    };
    EXPECT_EQ(text(StoreScreen()), "StoreScreen();");
    EXPECT_EQ(text(DrawImage(), 100, 60, 2, 0), "DrawImage(100, 60, 2, 0);");
    EXPECT_EQ(text(CopyAreaBetweenBuffers(), 1, 2, 3, 4, 5, 6), "CopyAreaBetweenBuffers(1, 2, 3, 4, 5, 6);");
    EXPECT_EQ(text(LoadPaletteResource(), std::string("G2A.PAL")), "LoadPaletteResource('G2A.PAL');");
    // The space before the semicolon is part of the expected text, as is False for a flag that was
    // never set.
    EXPECT_EQ(text(TagFrame(), 3), "TagFrame(3, False) ;");
    // Ranges is a set of bits: 5 is 1 + 4, so the first and third are named.
    EXPECT_EQ(text(StartPaletteCycle(), static_cast<Ranges>(5), -1), "StartPaletteCycle(Range1, Range3, -1);");
    EXPECT_EQ(text(DrawImageRotated(), 1, 2, 3, 4, 5, 6, 22.5f), "DrawImageRotated(1, 2, 3, 4, 5, 6, 22.5);");

    const GotoFrame jump;
    EXPECT_EQ(jump.ToText(), "GotoFrame(0);");
    EXPECT_EQ(jump.TargetKey, "");
    EXPECT_EQ(jump.Id, "Unknown");
    EXPECT_FALSE(DialogCommand().TargetKey);
}

TEST(FrameCommands, AnglesGoTheOtherWayRound)
{
    using FrameCommands::DrawImageRotated;
    // The angle is 360 less the raw share of a full turn: 0xC000 is three quarters, which leaves
    // 90. Raw 0 therefore reads as 360, and 0 degrees wraps back to raw 0.
    EXPECT_EQ(DrawImageRotated::DegreesFromRaw(0), 360.f);
    EXPECT_EQ(DrawImageRotated::DegreesFromRaw(0x8000), 180.f);
    EXPECT_EQ(DrawImageRotated::DegreesFromRaw(0xC000), 90.f);
    EXPECT_EQ(DrawImageRotated::DegreesFromRaw(0xFFF0), 0.087890625f);
    EXPECT_EQ(DrawImageRotated::RawFromDegrees(90), 0xC000);
    EXPECT_EQ(DrawImageRotated::RawFromDegrees(0), 0);
}

TEST(BookDropCaps, PicturesStandForLetters)
{
    // Not every picture is a letter and not every letter has a picture. Letters are matched
    // exactly, so a small one or a lookalike from another alphabet finds nothing.
    EXPECT_EQ(BookDropCaps::LetterOf(5), 'A');
    EXPECT_FALSE(BookDropCaps::LetterOf(7));
    EXPECT_EQ(BookDropCaps::ImageFor('S'), 18);
    EXPECT_FALSE(BookDropCaps::ImageFor('s'));
    EXPECT_FALSE(BookDropCaps::ImageFor('X'));
    EXPECT_FALSE(BookDropCaps::ImageFor(U'с')) << "a Russian one";
    // Here the letter is a word of its own and needs a space; below it is the start of one and
    // mustn't get any.
    EXPECT_EQ(BookDropCaps::Join("c21.BOK", 'A', "long time"), "A long time");
    EXPECT_EQ(BookDropCaps::Join("C11.BOK", 'T', "he"), "The");
}

TEST(ChapterScenes, AreThoseOfTheModeAsFarAsThereAreAny)
{
    using enum ChapterScenesMode;
    // A range is a first part and a number of parts. EndOnly leaves out part 0, so three parts
    // give {1, 1} and a single part gives an empty range, though PartCount still returns 3 and 1
    // for them.
    const struct {
        std::size_t parts;
        ChapterScenesMode mode;
        std::size_t count;
        ChapterScenes::Range range;
    } cases[] = {
        {0, Full, 0, {0, 0}},      {3, Full, 3, {0, 3}},    {0, StartOnly, 0, {0, 0}},
        {3, StartOnly, 1, {0, 1}}, {1, EndOnly, 1, {1, 0}}, {3, EndOnly, 3, {1, 1}},
    };
    for (const auto& c : cases) {
        const Chapter chapter{.Parts = std::vector<ChapterPart>(c.parts)};
        EXPECT_EQ(ChapterScenes::PartCount(&chapter, c.mode), c.count);
        EXPECT_EQ(ChapterScenes::PartRange(&chapter, c.mode), c.range);
    }
    EXPECT_EQ(ChapterScenes::PartCount(nullptr, Full), 0u);
}

TEST(BookPageNumeral, SubtractsInItsOwnWay)
{
    // Smaller signs may stand before much larger ones, so 45 is VL and 999 is IM. The largest such
    // pair is taken first: 469 is LD for 450 and then XIX for 19. Zero and below give no numeral.
    const std::pair<int, const char*> cases[] = {
        {0, ""},        {-3, ""},        {1, "I"},       {4, "IV"},       {9, "IX"},   {14, "XIV"},
        {40, "XL"},     {44, "XLIV"},    {45, "VL"},     {49, "IL"},      {90, "XC"},  {95, "VC"},
        {99, "IC"},     {400, "CD"},     {495, "VD"},    {900, "CM"},     {990, "XM"}, {999, "IM"},
        {469, "LDXIX"}, {1994, "MXMIV"}, {4000, "MMMM"}, {476, "LDXXVI"},
    };
    for (const auto& [number, numeral] : cases)
        EXPECT_EQ(BookPageNumeral::For(number), numeral) << number;
}

TEST(PageSpine, LiesWhereThePaperIsCutStraight)
{
    const auto column = [](int opaque) {
        std::vector<bool> rows(100);
        std::fill_n(rows.begin(), opaque, true);
        return rows;
    };
    // The edge with more opaque pixels is the spine, even by one. Equal or empty edges decide
    // nothing.
    EXPECT_EQ(PageSpine::Of(column(90), column(89)), SpineSide::Left);
    EXPECT_EQ(PageSpine::Of(column(0), column(100)), SpineSide::Right);
    EXPECT_EQ(PageSpine::Of(column(90), column(90)), SpineSide::NotAPage);
    EXPECT_EQ(PageSpine::Of({}, {}), SpineSide::NotAPage);
}

TEST(PageSpine, TornAwayIsWhatTheBorderReaches)
{
    // The picture is five wide and four high, drawn with # for dark pixels, and the result is
    // drawn the same way.
    const auto torn = [](std::string_view dark) {
        std::vector<bool> pixels;
        for (const char pixel : dark)
            pixels.push_back(pixel == '#');
        std::string marked;
        for (const bool mark : PageSpine::TornAway(pixels, 5, 4))
            marked += mark ? '#' : '.';
        return marked;
    };
    EXPECT_EQ(torn("....." // a blot in the middle
                   ".##.."
                   ".##.."
                   "....."),
              "....................");
    // The dark patch touches the right border, so all that hangs together with it is marked, as
    // far in as the second column.
    EXPECT_EQ(torn("....."
                   ".##.#"
                   ".####"
                   "#...."),
              "....."
              ".##.#"
              ".####"
              "#....");
}

TEST(CreditsLayout, DotsStandInColumns)
{
    // Dots stand at multiples of 20, at least 10 after the start: 35 + 10 = 45 moves on to 60,
    // which is 25 away, while 30 + 10 = 40 fits already. Without a spacing the least distance is
    // used.
    EXPECT_EQ(CreditsLayout::FirstDotOffset(35, 10, 20), 25);
    EXPECT_EQ(CreditsLayout::FirstDotOffset(30, 10, 20), 10);
    EXPECT_EQ(CreditsLayout::FirstDotOffset(35, 10, 0), 10);
}

} // namespace
