/*
 * Checks decoding and encoding of UTF-8, letter case beyond ASCII and the strict reading of
 * integers.
 */
#include "engine/base/Text.hpp"

#include "engine/base/Errors.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(Text, BrokenBytesBecomeOneMarkEach)
{
    // A sequence that begins well and breaks off gets one mark as a whole, as with E2 82. Where
    // the second byte cannot follow the first, as A0 after ED, the bytes are marked one by one.
    const struct {
        std::string_view bytes;
        std::u32string_view text;
    } cases[] = {
        {"a\u00E4\u20AC\U0001F3B2", U"a\u00E4\u20AC\U0001F3B2"},
        {"\xE2\x82x", U"\uFFFDx"},                         // cut off
        {"\xC0\xAF", U"\uFFFD\uFFFD"},                     // a "/" in two bytes
        {"\xED\xA0\x80", U"\uFFFD\uFFFD\uFFFD"},           // half of a pair
        {"\xF4\x90\x80\x80", U"\uFFFD\uFFFD\uFFFD\uFFFD"}, // beyond the last code point
        {"\x80\xF0", U"\uFFFD\uFFFD"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(CodePoints(c.bytes), c.text);
    EXPECT_EQ(Utf8(U"a\u00E4\u20AC\U0001F3B2"), "a\u00E4\u20AC\U0001F3B2");
    // A surrogate and a number above 10FFFF have no UTF-8 form, so the mark is encoded instead.
    EXPECT_EQ(Utf8(std::u32string{0xD800, 0x110000}), "\uFFFD\uFFFD");
}

TEST(Text, CaseIsOverlookedInEveryAlphabet)
{
    EXPECT_TRUE(SameIgnoringCase("Options0.SCX", "OPTIONS0.scx"));
    EXPECT_TRUE(SameIgnoringCase("\u00C9t\u00E9 \u042F", "\u00E9T\u00C9 \u044F"));
    EXPECT_FALSE(SameIgnoringCase("stra\u00DFe", "STRASSE")); // one letter for one
    EXPECT_FALSE(SameIgnoringCase("a", "ab"));
    EXPECT_EQ(Upper("na\u00EFve 7"), "NA\u00CFVE 7");
    EXPECT_EQ(Lower("\u0416UK"), "\u0436uk");
}

TEST(Text, NumbersReadWithSignAndBlanks)
{
    EXPECT_EQ(ParseInt(" +12\t"), 12);
    // Has no positive counterpart in int, so the sign must count before the range is checked.
    EXPECT_EQ(ParseInt("-2147483648"), std::numeric_limits<int>::min());
    // The last text is too large as well, but a wrong character outranks the overflow.
    for (const std::string_view text : {"", " ", "+", "-", "+-5", "- 5", "5x", "0x10", "1.0", "99999999999x"})
        EXPECT_THROW(ParseInt(text), Errors::Format) << text;
    EXPECT_THROW(ParseInt("2147483648"), Errors::Overflow);
    EXPECT_THROW(ParseInt("-99999999999999999999"), Errors::Overflow);
}
