/*
 * Checks the texts in which layout values are stored, and the arithmetic that fits a picture into
 * a field. Lengths and aspect ratios each have a Parse that throws and a TryParse that returns
 * nothing on bad text. A LayoutHint passes through Json by way of these same texts.
 */
#include "engine/base/Errors.hpp"
#include "game/records/FieldFit.hpp"
#include "game/records/LayoutHint.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(LayoutLength, ReadsAndWritesTexts)
{
    // Reading forgives outer and inner spaces, letter case, a plus sign and exponents; writing
    // settles on one form, so \" 12.50PX \" comes back as 12.5px. A number needs its unit and must
    // be finite.
    const struct {
        const char* text;
        const char* written; // null when it is no length
    } cases[] = {
        {" 12.50PX ", "12.5px"}, {"10 px", "10px"}, {"-4.5%", "-4.5%"}, {"1e2px", "100px"}, {"AUTO ", "auto"},
        {"+3px", "3px"},         {"10", nullptr},   {"px", nullptr},    {"10pt", nullptr},  {"1,5px", nullptr},
        {"NaNpx", nullptr},      {"inf%", nullptr}, {" % ", nullptr},   {"", nullptr},      {"+-3px", nullptr},
    };
    for (const auto& c : cases) {
        const auto length = LayoutLength::TryParse(c.text);
        ASSERT_EQ(length.has_value(), c.written != nullptr) << c.text;
        if (length)
            EXPECT_EQ(length->ToText(), c.written);
    }
    // Writing rounds to four decimals.
    EXPECT_EQ(LayoutLength::Px(3.14159f).ToText(), "3.1416px");
    try {
        LayoutLength::Parse("12");
        FAIL();
    } catch (const Errors::Format& error) {
        EXPECT_STREQ(error.what(), "'12' is not a layout length. Expected \"<number>px\", \"<number>%\", or \"auto\".");
    }
}

TEST(LayoutAspectRatio, IsTwoPositiveNumbers)
{
    EXPECT_EQ(LayoutAspectRatio::Parse(" 4 : 3.5").ToText(), "4:3.5");
    EXPECT_FLOAT_EQ(LayoutAspectRatio::Parse("16:9").Ratio(), 16.f / 9);
    for (const char* text : {"16:0", "-4:3", "16", "16:9:1", "a:b", ""})
        EXPECT_FALSE(LayoutAspectRatio::TryParse(text)) << text;
    EXPECT_THROW(LayoutAspectRatio(1, 0), Errors::ArgumentOutOfRange);
    // A ratio made without numbers can exist but has no value to give, so asking for it throws.
    EXPECT_THROW(LayoutAspectRatio().Ratio(), Errors::InvalidOperation);
}

TEST(LayoutHint, StandsInDocumentsAsTexts)
{
    LayoutHint hint = LayoutHint::PxRect(10, 20, 300, 40);
    hint.AspectRatio = LayoutAspectRatio(4, 3);
    // Flow is optional; filling it makes the round trip cover the nested part too.
    hint.Flow.emplace();
    const Json document = ToJson(hint);
    EXPECT_EQ(document.Find("Left")->AsString(), "10px");
    EXPECT_EQ(document.Find("Right")->AsString(), "auto");
    EXPECT_EQ(FromJson<LayoutHint>(document), hint);
    try {
        // A bare number is refused, not taken as pixels, and the message names the kind of value
        // that was found.
        FromJson<LayoutHint>(Json::Parse(R"({"Left": 12})"));
        FAIL();
    } catch (const Errors::Serialization& error) {
        EXPECT_NE(std::string_view(error.what()).find("Expected a layout length string, found Number."),
                  std::string_view::npos);
    }
}

} // namespace

TEST(FieldFit, FillsTheFieldFromTheMiddle)
{
    const Rect field{10, 0, 400, 400};
    // The scale is the smaller of 400 / 100 and 400 / 50, so 4. The height becomes 200, which
    // leaves 100 above and below.
    EXPECT_EQ(FieldFit::Fit({0, 0, 100, 50}, field), (FieldFit{4, {10, 100}}));
    // The content's own origin is scaled and taken off: 10 - 5 * 4 = -10 and 100 - 5 * 4 = 80.
    EXPECT_EQ(FieldFit::Fit({5, 5, 100, 50}, field), (FieldFit{4, {-10, 80}}));
    // Without a width there is nothing to divide by, so the scale stays 1 and the origins are just
    // subtracted.
    EXPECT_EQ(FieldFit::Fit({5, 5, 0, 50}, field), (FieldFit{1, {5, -5}}));
}
