/*
 * Checks which source wins when UI strings are installed: an override file, then the language,
 * then the embedded catalog. Install puts its result into the catalog that UiStrings shares, so
 * each test installs first and then reads the text back through UiStrings::Get.
 */
#include "game/text/UiStringLoader.hpp"

#include "game/text/LanguagePack.hpp"
#include "game/text/UiStrings.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/ScriptedResources.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {
constexpr const char* Key = "base:uistring:money.gold_only";

class UiStringOverrides : public testing::Test {
protected:
    void Install() { UiStringLoader::Install(overrides, language, Logger("Loader")); }

    ScriptedResources overrides;
    const LanguagePack language{"xx", {{Key, "%ld Taler"}}};
    LogLines log;
};
} // namespace

// The same key is installed twice, first with no file served and then with one, so the second call
// also shows that a catalog already in place is replaced.
TEST_F(UiStringOverrides, CountBeforeTheLanguage)
{
    Install();
    EXPECT_EQ(UiStrings::Get(Key), "%ld Taler");
    EXPECT_EQ(UiStrings::Catalog()->Locale(), "xx");
    EXPECT_EQ(log.Text(), "Debug Loader: No UI string override present; using the embedded catalog.");

    overrides.Serve("uistrings.json", fmt::format(R"({{"{}": "%ld coins"}})", Key));
    Install();
    EXPECT_EQ(UiStrings::Get(Key), "%ld coins");
    EXPECT_EQ(log.All().back(), "Information Loader: UI string override applied.");
}

TEST_F(UiStringOverrides, ABrokenOneCostsOneLine)
{
    // An opened brace alone is not valid JSON. The file is skipped with a single warning, and the
    // language's text still applies.
    overrides.Serve("uistrings.json", std::string("{"));
    Install();
    EXPECT_EQ(UiStrings::Get(Key), "%ld Taler");
    EXPECT_EQ(log.All().size(), 1u);
    EXPECT_TRUE(log.Text().starts_with("Warning Loader: uistrings.json skipped: ")) << log.Text();
}

} // namespace Quillmere
