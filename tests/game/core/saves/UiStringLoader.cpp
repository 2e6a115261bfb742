/*
 * Checks that UI strings come from the language first and from override documents laid over it,
 * and that panel columns are read from such a document. The fixture stands in for the resource
 * service with a map of texts, answers each load one update later, and runs the whole install to
 * its end on the test loop. Results are read back through static state, so a second install in the
 * same test shows what an override replaces.
 */
#include "game/core/saves/UiStringLoader.hpp"

#include "game/assets/IResourceProviderService.hpp"
#include "game/text/LanguagePack.hpp"
#include "game/text/UiStrings.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {
constexpr const char* Key = "base:uistring:money.gold_only";

/// Documents that a player has laid over the game.
class Overrides final : public IResourceProviderService {
public:
    void ReleaseAssets(AssetOwner) override { held--; }

    // A key that is missing here loads as null, which is how a game without that override looks.
    std::map<std::string, std::string> texts;
    // Goes up with every load, even one that finds nothing, and down with every release, so zero
    // after an install means that each load was matched by one release.
    int held = 0;

protected:
    Task<std::shared_ptr<void>> LoadAsync(std::string key, const TypeInfo&, AssetOwner) override
    {
        held++;
        return Load(texts.contains(key) ? std::make_shared<std::string>(texts[key]) : nullptr);
    }

private:
    // Takes the text by value so that the coroutine itself keeps it alive while it waits; the map
    // has been read before that.
    static Task<std::shared_ptr<void>> Load(std::shared_ptr<void> text)
    {
        co_await NextUpdate();
        co_return text;
    }
};

class UiStringOverrides : public testing::Test, public TestLoop {
protected:
    void Install()
    {
        Finish(UiStringLoader::InstallAsync(&overrides, language, Logger("Loader")));
        EXPECT_EQ(overrides.held, 0);
    }

    Overrides overrides;
    std::shared_ptr<const LanguagePack> language =
        std::make_shared<const LanguagePack>("xx", LanguagePack::Texts{{Key, "%ld Taler"}});
    LogLines log;
};
} // namespace

TEST_F(UiStringOverrides, CountBeforeTheLanguage)
{
    Install();
    EXPECT_EQ(UiStrings::Get(Key), "%ld Taler");
    EXPECT_EQ(UiStrings::Catalog()->Locale(), "xx");
    EXPECT_EQ(CombatPanelLayout::Current(), CombatPanelLayout());
    EXPECT_EQ(log.Text(), "");

    // The doubled braces come out of the format as single ones, so the document is one object that
    // maps Key to "%ld coins".
    overrides.texts = {{"uistrings.json", fmt::format(R"({{"{}": "%ld coins"}})", Key)},
                       {"combatpanels.json", R"({"StatsLabelX": "400px"})"}};
    Install();
    EXPECT_EQ(UiStrings::Get(Key), "%ld coins");
    EXPECT_EQ(CombatPanelLayout::Current().StatsLabelX, LayoutLength::Px(400));
    EXPECT_EQ(log.Text(), "Information Loader: UI string override applied.");
}

TEST_F(UiStringOverrides, ABrokenOneCostsOneLine)
{
    // A lone brace ends too early to be JSON. The panel document is absent here, which costs no
    // line of its own.
    overrides.texts = {{"uistrings.json", "{"}};
    Install();
    EXPECT_EQ(UiStrings::Get(Key), "%ld Taler");
    EXPECT_EQ(log.All().size(), 1u);
    EXPECT_TRUE(log.Text().starts_with("Warning Loader: uistrings.json skipped: ")) << log.Text();
}

TEST_F(UiStringOverrides, ColumnsOfPanelsAreInPixels)
{
    // Only the pixel value may change a column, so the result differs from the defaults in
    // StatsLabelX alone.
    const CombatPanelLayout read =
        UiStringLoader::ReadPanelLayout(R"({"StatsLabelX": "400px", "StatsValueX": "50%", "TargetLabelX": "auto"})");
    CombatPanelLayout expected;
    expected.StatsLabelX = LayoutLength::Px(400);
    EXPECT_EQ(read, expected);
    ASSERT_EQ(log.All().size(), 2u);
    EXPECT_EQ(log.All()[0], "Error: combatpanels.json StatsValueX cannot be resolved as authored (50%): the original's "
                            "column is kept. Author it in design-frame px to get the original behaviour back.");

    EXPECT_EQ(UiStringLoader::ReadPanelLayout("columns"), CombatPanelLayout());
    EXPECT_EQ(UiStringLoader::ReadPanelLayout(R"({"StatsLabelX": "wide"})"), CombatPanelLayout());
    // The two lines from above still count; these two calls add the other two.
    EXPECT_EQ(log.All().size(), 4u);
}

} // namespace Quillmere
