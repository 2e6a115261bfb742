/*
 * Gives orders to one party member on a small board and checks the result, where he ends up, and
 * whether his turn is over. The fixture opens a scene, hands the turn to Member(0) at column 3,
 * row 2, and sets his speed to 3. A refused thrust or swing leaves him acting, while a rest or a
 * failed retreat ends his turn. Rolls are scripted before the order that needs them.
 */
#include "game/core/session/PartyMembers.hpp"
#include "tests/game/combat/fight/FightScene.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum FightOrders::Result;

struct FightOrdersTest : testing::Test, FightScene {
    FightOrdersTest()
    {
        Open();
        Give(Member(0));
        Put(Member(0), {3, 2});
        Member(0).Speed = 3;
    }
    FightOrders& Orders() { return Fight->Orders; }
};

TEST_F(FightOrdersTest, AThrustWalksToItsTargetFirst)
{
    // From row 2, three steps would end at row 5, right beside this foe, and still the thrust is
    // refused. With the foe itself on row 5, three rows away, it is accepted.
    Put(Enemy(0), {3, 6});
    EXPECT_EQ(Orders().Thrust(Enemy(0)), Refused) << "four cells away";
    EXPECT_TRUE(Orders().Acting());

    Put(Enemy(0), {3, 5});
    Roll({0});
    EXPECT_EQ(Orders().Thrust(Enemy(0)), Done);
    EXPECT_TRUE(CombatGrid::OrthogonallyAdjacent(Member(0).Cell, Enemy(0).Cell));
    EXPECT_LT(Enemy(0).Health + Enemy(0).Stamina,
              Stat(Enemy(0), ActorAttribute::Health).Max + Stat(Enemy(0), ActorAttribute::Stamina).Max);
    EXPECT_FALSE(Orders().Acting());
}

TEST_F(FightOrdersTest, TheGroundMayEndAThrustBeforeTheBlow)
{
    Put(Enemy(0), {3, 5});
    // The trap lies on the first cell of the straight way. He dies on the walk, the order still
    // counts as Done, and his cell is freed.
    Fight->State.Board.Grid.SetTileEffect({3, 3}, CombatTerrain::Trap, 1000);
    EXPECT_EQ(Orders().Thrust(Enemy(0)), Done);
    EXPECT_TRUE(Member(0).IsDead());
    EXPECT_FALSE(Fight->State.Board.Grid.IsOccupied(Member(0).Cell));
    EXPECT_FALSE(Enemy(0).Staging.DamageFloat);
}

TEST_F(FightOrdersTest, ASwingNeedsAFoeInFrontAndStrength)
{
    Put(Enemy(0), {4, 3});
    EXPECT_EQ(Orders().Swing(Enemy(0)), Refused) << "at an angle";
    Put(Enemy(0), {3, 3});
    // Health and stamina together are 1 here, which can't pay for a swing; one more point of
    // stamina makes it possible.
    Member(0).Health = 1;
    Member(0).Stamina = 0;
    EXPECT_EQ(Orders().Swing(Enemy(0)), Refused);
    Member(0).Stamina = 1;
    const int speed = std::exchange(Member(0).Speed, 0);
    EXPECT_EQ(Orders().Swing(Enemy(0)), Refused) << "he can't move";
    Member(0).Speed = speed;
    Roll({99});
    EXPECT_EQ(Orders().Swing(Enemy(0)), Missed);
    EXPECT_EQ(Member(0).Stamina, 0) << "it costs a point";
    EXPECT_EQ(Enemy(0).Staging.DamageFloat, 0);
}

TEST_F(FightOrdersTest, NobodyStrikesFriends)
{
    Put(Member(1), {3, 3});
    for (Combatant* friendly : {&Member(0), &Member(1)}) {
        EXPECT_EQ(Orders().Thrust(*friendly), Refused);
        EXPECT_EQ(Orders().Swing(*friendly), Refused);
        EXPECT_FALSE(Fight->Forecasts.Melee(Member(0), *friendly, MeleeAttack::Thrust).Allowed);
    }
    EXPECT_TRUE(Orders().Acting());
}

TEST_F(FightOrdersTest, MovesGoAsFarAsTheyCan)
{
    EXPECT_EQ(Orders().MoveTo({3, 2}), Refused);
    EXPECT_EQ(Orders().MoveTo({3, 13}), Refused);
    // Row 10 is out of reach, so he walks three steps, from row 2 to 5, and takes his occupied
    // mark along.
    EXPECT_EQ(Orders().MoveTo({3, 10}), Done);
    EXPECT_EQ(Member(0).Cell, (BoardCell{3, 5}));
    EXPECT_TRUE(Fight->State.Board.Grid.IsOccupied({3, 5}));
    EXPECT_FALSE(Fight->State.Board.Grid.IsOccupied({3, 2}));
}

TEST_F(FightOrdersTest, RestHelpsTheHealthyUpToFourFifths)
{
    const int most = Stat(Member(0), ActorAttribute::Health).Max + Stat(Member(0), ActorAttribute::Stamina).Max;
    const auto rest = [&](int pool) {
        // A rest ends the turn, so he must get it back before the next one.
        Give(Member(0));
        Member(0).Health = pool;
        Member(0).Stamina = 0;
        Orders().Rest();
        EXPECT_FALSE(Orders().Acting());
        return Member(0).Health + Member(0).Stamina - pool;
    };
    EXPECT_EQ(rest(20), most / 30);
    EXPECT_EQ(Stat(Member(0), ActorAttribute::Health).Base, Member(0).Health) << "the session knows at once";
    Session->Party.ConditionsOf(Member(0).Character)->Set(ActorCondition::Sick, 5);
    // Sickness stops the healing, but the rest still uses up his turn.
    EXPECT_EQ(rest(20), 0);
}

TEST_F(FightOrdersTest, NobodyIsLeftBehind)
{
    const struct {
        const char* what;
        int roll;
        bool allowed, isDown, escapes;
        int dialog;
    } cases[] = {
        {"luck", 49, true, false, true, 34},
        {"no luck", 50, true, false, false, 303},
        {"no way out", 0, false, false, false, 303},
        {"somebody lies there", 0, true, true, false, 35},
    };
    // The rows share one scene. A failed retreat takes the turn, hence the Give in each pass, and
    // the row that kills Member(1) must come last because he stays dead.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Give(Member(0));
        Roll({c.roll});
        Fight->State.Encounter.EscapeAllowed = c.allowed;
        if (c.isDown)
            Fight->Harm.Kill(Member(1), CombatEncounter::Fall::Shown);
        const auto outcome = Orders().Retreat();
        EXPECT_EQ(outcome.Escaped, c.escapes);
        EXPECT_EQ(outcome.DialogRecord, c.dialog);
        EXPECT_EQ(Orders().Acting() == nullptr, !c.escapes);
    }
}
