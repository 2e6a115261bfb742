/*
 * Checks that content keys are built and read back consistently, and that references to absent
 * content are reported.
 */
#include "game/content/names/ContentKey.hpp"

#include "game/content/names/ReferenceValidator.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(ContentKey, ReadsBackWhatItMade)
{
    EXPECT_EQ(ContentKey::ForBase("tbl:z05", 3), "base:tbl:z05:3");
    // The kind may contain a colon itself, so the number is what follows the whole kind.
    EXPECT_EQ(ContentKey::TryParseBase("base:tbl:z05:3", "tbl:z05"), 3);
    EXPECT_EQ(ContentKey::TryParseBase("base:objinfo:0012", "objinfo"), 12);
    // Signs, spaces, further parts, a different letter case and numbers beyond a 32-bit int are
    // refused.
    for (const char* key : {"base:objinfo:12:name", "base:objinfo:+1", "base:objinfo: 1", "base:objinfo:-1",
                            "base:objinfo:", "base:objinfo:2147483648", "BASE:objinfo:1", "base:objinfo2:5", ""})
        EXPECT_EQ(ContentKey::TryParseBase(key, "objinfo"), std::nullopt) << key;
}

TEST(ContentKey, BelongsToANamespace)
{
    // A namespace is reported as soon as one colon follows it, but a valid key needs a second
    // colon: "a:" belongs to "a" and is still invalid.
    const struct {
        std::string_view key, space;
        bool isValid;
    } cases[] = {
        {"mod:a:b", "mod", true}, {"a::", "a", true}, {"a:", "a", false},
        {":x", "", false},        {"x", "", false},   {"", "", false},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(ContentKey::NamespaceOf(c.key), c.space) << c.key;
        EXPECT_EQ(ContentKey::IsValid(c.key), c.isValid) << c.key;
    }
    EXPECT_EQ(ContentKey::ForMod("herbs", "rope"), "herbs:rope");
}

TEST(ReferenceValidator, ListsWhatLeadsNowhere)
{
    const ContentReference good = {"a", "items", "rope"};
    const ContentReference missing = {"b", "items", "lamp"};
    const ContentReference elsewhere = {"c", "spells", "rope"};
    // The order of the input and its duplicates are kept. "rope" exists among the items, which
    // doesn't help a reference to the spells.
    const std::vector<BrokenReference> broken = {
        {"b", "items", "lamp"}, {"c", "spells", "rope"}, {"b", "items", "lamp"}};
    EXPECT_EQ(ReferenceValidator::Validate({{"items", {"rope"}}}, std::vector{missing, good, elsewhere, missing}),
              broken);
}
