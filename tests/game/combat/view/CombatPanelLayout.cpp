/*
 * Checks how the columns of the combat panels are read from JSON and put in force for all through
 * Install and Current. A value that can't be used costs a log line and leaves its default, so a
 * bad file never stops the game.
 */
#include "game/combat/view/CombatPanelLayout.hpp"

#include "tests/support/LogLines.hpp"
#include "tests/support/ScriptedResources.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(CombatPanelLayout, FollowsAFileOfThePlayer)
{
    const auto files = std::make_shared<ScriptedResources>();
    files->Serve("combatpanels.json", std::string(R"({"StatsLabelX": "400px"})"));
    CombatPanelLayout::Install(files);
    EXPECT_EQ(CombatPanelLayout::Current().StatsLabelX, LayoutLength::Px(400));
    // Resources without the file bring the defaults back, which later readers of the shared layout
    // rely on.
    CombatPanelLayout::Install(std::make_shared<ScriptedResources>());
    EXPECT_EQ(CombatPanelLayout::Current(), CombatPanelLayout());
}

TEST(CombatPanelLayout, ColumnsAreInPixels)
{
    const LogLines log;
    const CombatPanelLayout read =
        CombatPanelLayout::Read(R"({"StatsLabelX": "400px", "StatsValueX": "50%", "TargetLabelX": "auto"})");
    CombatPanelLayout expected;
    expected.StatsLabelX = LayoutLength::Px(400);
    EXPECT_EQ(read, expected);
    // The percentage and "auto" cost one line each; the index below needs this to hold.
    ASSERT_EQ(log.All().size(), 2u);
    EXPECT_EQ(log.All()[0], "Error: combatpanels.json StatsValueX cannot be resolved as authored (50%): the original's "
                            "column is kept. Author it in design-frame px to get the original behaviour back.");

    EXPECT_EQ(CombatPanelLayout::Read("columns"), CombatPanelLayout());
    EXPECT_EQ(CombatPanelLayout::Read(R"({"StatsLabelX": "wide"})"), CombatPanelLayout());
    EXPECT_EQ(log.All().size(), 4u);
}
