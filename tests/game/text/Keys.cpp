#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/text/MessageFormatter.hpp"
#include "game/text/UiStringCatalog.hpp"
#include "tests/support/TestFile.hpp"

#include <gtest/gtest.h>

#include <sstream>

using namespace Quillmere;

/// Each line of the file: a key that the game asks for, and the arguments that it passes.
TEST(Texts, EveryKeyIsWordedWithItsArguments)
{
    const UiStringCatalog& texts = *UiStringCatalog::Embedded();
    std::istringstream lines(ReadText(TestFile("game/text/keys.txt"), 1 << 20));
    std::size_t count = 0;
    for (std::string line; std::getline(lines, line); count++) {
        std::istringstream words(line);
        std::string key;
        words >> key;
        SCOPED_TRACE(key);
        const std::string text = texts.Get(key);
        EXPECT_NE(text, "");
        if (!key.starts_with("port:template:"))
            continue;

        std::vector<std::string> names;
        for (std::string name; words >> name;)
            names.push_back(name);
        const auto format = [&](std::string_view without) {
            TextArguments arguments;
            for (const std::string& name : names) {
                if (name != without)
                    arguments.push_back({name, 2});
            }
            return FormatMessage(text, arguments, Culture::Of("en"));
        };
        EXPECT_NE(format(""), "");
        for (const std::string& name : names)
            EXPECT_THROW(format(name), Errors::MissingKey) << "does without " << name;
    }
    EXPECT_EQ(count, texts.Entries().size()) << "texts that nobody asks for";
}
