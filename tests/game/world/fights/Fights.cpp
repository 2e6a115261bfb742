#include "tests/game/world/fights/FightInZone.hpp"

namespace Quillmere {

namespace {

constexpr auto BeforeNewts = "1/12,15:20,20", AtNewts = "1/12,15:22,20";
constexpr int Newts = 2, FoughtNewts = 5220 + Newts;

} // namespace

struct FightsTest : testing::Test, FightInZone {};

TEST_F(FightsTest, AVictoryByBlows)
{
    Enter(BeforeNewts);
    StepTo(AtNewts);
    ASSERT_TRUE(fights.FightInProgress());
    EXPECT_EQ(dialogs->Shown, std::vector{100184});
    PlayToNextTurn();
    EXPECT_TRUE(arena->board);
    EXPECT_TRUE(fights.FightUnderWay());
    for (int turns = 0; fights.Current && turns < 200; turns++) {
        for (const CombatantPtr& enemy : Board().Enemies)
            if (!enemy->IsDead())
                Weaken(*enemy);
        const CombatantPtr acting = fights.Current->Hand->Acting();
        ASSERT_TRUE(acting);
        Combatant* const target = Board().NearestOpponent(*acting);
        ASSERT_TRUE(target);
        fights.ClickCombatant(Fight().Fighters.IdentityOf(*target), true);
        game.Frames(2);
        if (fights.Current && fights.Current->Hand->Acting() == acting)
            Command(CombatCommands::DefendId);
        PlayToNextTurn();
    }
    EXPECT_FALSE(fights.FightInProgress());
    EXPECT_FALSE(arena->board);
    EXPECT_FALSE(menu->isOpen);
    EXPECT_EQ(session.Story.GetGlobalValue(FoughtNewts), 1);
}

} // namespace Quillmere
