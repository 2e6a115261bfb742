#include "game/content/names/ContentKey.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(ContentKey, ReadsBackWhatItMade)
{
    EXPECT_EQ(ContentKey::ForBase("tbl:z05", 3), "base:tbl:z05:3");
    EXPECT_EQ(ContentKey::TryParseBase("base:tbl:z05:3", "tbl:z05"), 3);
    EXPECT_EQ(ContentKey::TryParseBase("base:objinfo:0012", "objinfo"), 12);
    for (const char* key : {"base:objinfo:12:name", "base:objinfo:+1", "base:objinfo: 1", "base:objinfo:-1",
                            "base:objinfo:", "base:objinfo:2147483648", "BASE:objinfo:1", "base:objinfo2:5", ""})
        EXPECT_EQ(ContentKey::TryParseBase(key, "objinfo"), std::nullopt) << key;
}

TEST(ContentKey, BelongsToANamespace)
{
    const struct {
        std::string_view key;
        bool isValid;
    } cases[] = {
        {"mod:a:b", true}, {"a::", true}, {"a:", false}, {":x", false}, {"x", false}, {"", false},
    };
    for (const auto& c : cases)
        EXPECT_EQ(ContentKey::IsValid(c.key), c.isValid) << c.key;
}
