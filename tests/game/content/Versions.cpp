/*
 * Checks how version texts are read, ordered and matched against ranges. Tables of texts go
 * through TryParse, and the results are written back with ToText, compared with IsNewerThan or
 * tested with Satisfies.
 */
#include "game/content/names/SemVersion.hpp"
#include "game/content/names/VersionRange.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
SemVersion Version(std::string_view text)
{
    // A text that can't be read makes value() throw, so a slip in a table fails the test.
    return SemVersion::TryParse(text).value();
}
} // namespace

TEST(SemVersion, ReadsNothingButThreeNumbersAndAPrerelease)
{
    // 2147483647 is the largest 32-bit int. One more is refused below.
    for (const char* text : {"0.0.0", "1.2.3", "1.2.3-0", "1.2.3-alpha.1", "1.2.3-x-y", "2147483647.0.0"})
        EXPECT_EQ(Version(text).ToText(), text);
    EXPECT_EQ(Version("1.2.3-x-y"), (SemVersion{1, 2, 3, "x-y"}));

    for (const char* text :
         {"", "1.2", "1.2.3.4", "01.2.3", "1.02.3", "1.2.3-", "1.2.3-alpha..1", "1.2.3-01", "1.2.3-a_b", "1.2.3+build",
          "1.2.3-beta+exp", "v1.2.3", " 1.2.3", "2147483648.0.0", "1..3"})
        EXPECT_EQ(SemVersion::TryParse(text), std::nullopt) << text;
}

TEST(SemVersion, KnowsTheNewerOne)
{
    const struct {
        std::string_view version, other;
        bool isNewer;
    } cases[] = {
        {"1.0.1", "1.0.0", true},
        {"2.0.0", "1.9.9", true},
        {"1.0.0", "1.0.0-rc", true},
        {"1.0.0-rc", "1.0.0", false},
        {"1.0.0", "1.0.0", false},
        {"1.0.0-beta", "1.0.0-alpha", true},
        {"1.0.0-rc.10", "1.0.0-rc.9", false}, // as texts
    };
    for (const auto& c : cases)
        EXPECT_EQ(Version(c.version).IsNewerThan(Version(c.other)), c.isNewer) << c.version << " " << c.other;
}

TEST(VersionRange, AcceptsWhatItAsksFor)
{
    // A prerelease satisfies a range that names its release, although IsNewerThan ranks it lower.
    // The caret holds the major number alone, so ^0.3.0 takes 0.4.0 and refuses 1.0.0.
    const struct {
        std::string_view range, accepted, refused;
    } cases[] = {
        {">=1.0.0", "1.0.0 3.0.0 1.0.0-rc", "0.9.9"},
        {"^1.2.0", "1.2.0 1.9.9 1.2.0-beta", "1.1.9 2.0.0"},
        {"^0.3.0", "0.4.0", "1.0.0"},
        {"1.0.0", "1.0.0 1.0.0-rc", "1.0.1"},
    };
    for (const auto& c : cases) {
        const auto range = VersionRange::TryParse(c.range);
        ASSERT_TRUE(range) << c.range;
        EXPECT_EQ(range->ToText(), c.range);
        for (const bool isAccepted : {true, false}) {
            // The versions are separated by spaces, and reading by words splits them.
            std::istringstream versions{std::string(isAccepted ? c.accepted : c.refused)};
            for (std::string version; versions >> version;)
                EXPECT_EQ(range->Satisfies(Version(version)), isAccepted) << c.range << " " << version;
        }
    }
    for (const char* text : {"", " ", ">= 1.0.0", ">=", "^1", ">1.0.0"})
        EXPECT_FALSE(VersionRange::TryParse(text)) << text;
}
