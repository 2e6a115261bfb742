/*
 * Goes through the embedded UI catalog: no text may be empty, and each message template must
 * format in English without an error and leave some text.
 */
#include "game/text/MessageFormatter.hpp"
#include "game/text/UiStringCatalog.hpp"

#include <gtest/gtest.h>

#include <regex>

using namespace Quillmere;

TEST(Texts, EveryPatternCanBeWritten)
{
    // Takes a name with a comma or closing brace right after it, so "{n}" and "{n, plural" both
    // yield n.
    static const std::regex argument(R"(\{(\w+)[,}])");
    for (const auto& [key, text] : UiStringCatalog::Embedded()->Entries()) {
        SCOPED_TRACE(key);
        EXPECT_NE(text, "");
        if (!key.starts_with("port:template:"))
            continue;
        TextArguments arguments;
        for (std::sregex_iterator found(text.begin(), text.end(), argument), end; found != end; ++found)
            arguments.push_back({(*found)[1].str(), 2});
        EXPECT_NO_THROW(EXPECT_NE(FormatMessage(text, arguments, Culture::Of("en")), ""));
    }
}
