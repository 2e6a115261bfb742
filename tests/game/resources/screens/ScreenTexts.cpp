/*
 * Feeds small handmade files to the extractors for credits, labels, keywords and input forms. A
 * test writes counts, offsets and texts into a ByteWriter, and Read wraps the bytes in a stream
 * for the extractor given as template argument. The expected values show how stored numbers and
 * offsets are understood.
 */
#include "engine/base/ByteWriter.hpp"
#include "engine/base/Errors.hpp"
#include "game/resources/screens/ScreenTextExtractors.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

template <auto Extract>
auto Read(const ByteWriter& file)
{
    Stream stream = Stream::Over(file.Result());
    return Extract("FILE.DAT", stream);
}

// Takes each offset before its text joins the pool, so offsets count from the pool's start:
// "Title" lies at 0 and "LOaf" at 6, after five letters and a zero.
CreditsData Credits(const std::vector<std::string>& texts)
{
    ByteWriter file, pool;
    file.U16(static_cast<int>(texts.size()));
    for (const std::string& text : texts) {
        file.U16(static_cast<int>(pool.Size()));
        pool.TextAndZero(text);
    }
    return Read<CredExtractor::Extract>(file.U16(static_cast<int>(pool.Size())).Bytes(pool.Result()));
}

TEST(CredExtractor, PairsRolesWithNames)
{
    const CreditsData credits = Credits({"Title", "LOaf", "Nettle", "Lodge", "N....B", "End"});
    EXPECT_EQ(credits.Title, "Title");
    EXPECT_EQ(credits.Frame.Width, 1600);
    const std::vector<CreditLine> expected{
        {.Role = "LOaf", .Name = "Nettle", .RareReveal = true},
        {.Role = "Lodge", .Name = "N....B", .Centered = true, .Sparkle = true},
        {.Role = "End", .Centered = true},
    };
    EXPECT_EQ(credits.Lines, expected);
    EXPECT_TRUE(Credits({"Title", "a", "b", "c"}).Lines[0].Centered);
    EXPECT_EQ(Credits({}).Title, "");
}

TEST(LabelExtractor, FindsTextsBehindTheLabels)
{
    ByteWriter file;
    // The texts stand in the other order than their labels, so offset 3 skips "in" and its zero to
    // reach "out". Positions are scaled by 5 across and 6 down: 10 becomes 50, and -20 becomes
    // -120.
    file.U16(2).U16(3).U16(10).U16(-20).U16(3).U8(10).U8(0);
    file.U16(0).U16(1).U16(2).U16(0).U8(11).U8(0).U16(0).TextAndZero("in").TextAndZero("out");
    const LabelSet set = Read<LabelExtractor::Extract>(file);
    EXPECT_EQ(set.Labels[0].Text, "out");
    EXPECT_EQ(std::pair(set.Labels[0].XPosition, set.Labels[0].YPosition), std::pair(50, -120));
    EXPECT_EQ(ToText(set.Labels[0].Attributes), "Shadowed, Centered");
    EXPECT_EQ(set.Labels[0].Role, LabelRole::Title);
    EXPECT_EQ(set.Labels[1].Text, "in");
    EXPECT_EQ(set.Labels[1].Role, LabelRole::Caption);
}

TEST(KeywordExtractor, SeveralNumbersMayShareAText)
{
    // These offsets count from the start of the file: five words take 10 bytes, and "one" with its
    // zero puts "two" at 14.
    const KeywordList list = Read<KeywordExtractor::Extract>(
        ByteWriter().U16(0).U16(3).U16(10).U16(14).U16(10).TextAndZero("one").TextAndZero("two"));
    EXPECT_EQ(list.Keywords, (std::map<int, std::string>{{0, "one"}, {1, "two"}, {2, "one"}}));
    EXPECT_THROW(Read<KeywordExtractor::Extract>(ByteWriter().U16(0).U16(-1)), Errors::ArgumentOutOfRange);
}

TEST(InExtractor, LabelsAreOptional)
{
    const auto field = [](ByteWriter& file, int label) {
        file.U16(1).U16(33).U16(130).U16(85).Zeros(5).U16(label).U16(2).U16(3).U16(4);
    };
    ByteWriter file;
    file.U16(5).TextAndZero("Name").U16(3);
    field(file, 0);
    field(file, 0xFFFF);
    // Offset 5 lies just past "Name" and its zero, which gives an empty label and no error.
    field(file, 5);
    const InputForm form = Read<InExtractor::Extract>(file);
    ASSERT_EQ(form.Fields.size(), 3u);
    EXPECT_EQ(ToText(form.Fields[0]), "InputField { ItemCount = 1, X = 165, Y = 780, Width = 425, LabelX = 10, LabelY "
                                      "= 18, AllocateFlag = 4, Label = Name }");
    EXPECT_EQ(form.Fields[1].Label, "");
    EXPECT_EQ(form.Fields[2].Label, "");
}

} // namespace
