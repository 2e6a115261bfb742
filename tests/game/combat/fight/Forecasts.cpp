/*
 * Holds forecasts against what the same order then does. A test asks Forecasts about a move, a
 * blow or a command, reads the answer, then often gives that very order through Orders with chosen
 * dice and compares. An order spends the turn, so Give comes again before the next one. The last
 * test does this on a thousand random boards, where the forecast path must match the cells walked
 * one by one.
 */
#include "game/text/UiTemplates.hpp"
#include "tests/game/combat/fight/FightScene.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

struct FightForecastsTest : testing::Test, FightScene {
    FightForecastsTest()
    {
        Open();
        Give(Member(0));
        Put(Member(0), {3, 2});
        Member(0).Speed = 3;
    }
    const FightForecasts& Forecasts() { return Fight->Forecasts; }
    CombatForecast Melee(MeleeAttack attack) { return Forecasts().Melee(Member(0), Enemy(0), attack); }
};

TEST_F(FightForecastsTest, OfBlows)
{
    using Way = std::vector<BoardCell>;
    // The hero stands in row 2 with Speed 3. To strike a foe in row 6 he would need three steps to
    // row 5, which is too far; for a foe in row 5 two steps to row 4 are enough.
    Put(Enemy(0), {3, 6});
    EXPECT_EQ(Melee(MeleeAttack::Thrust).ReasonKey, UiTemplates::EnhancedForecastOutOfReach);
    Put(Enemy(0), {3, 5});
    EXPECT_EQ(Melee(MeleeAttack::Thrust).Path.back(), (BoardCell{3, 4}));
    EXPECT_EQ(Melee(MeleeAttack::Swing).ReasonKey, UiTemplates::EnhancedForecastSwingNeedsFoeBeside);
    Put(Enemy(0), {3, 3});
    // Without a step to take, the path holds the cell he stands on and isn't empty.
    EXPECT_EQ(Melee(MeleeAttack::Thrust).Path, (Way{{3, 2}}));

    const CombatForecast guessed = Melee(MeleeAttack::Swing);
    EXPECT_TRUE(guessed.Allowed);
    EXPECT_EQ(guessed.TargetSlot, 0);
    EXPECT_EQ(guessed.StaminaCost, 1);
    EXPECT_EQ(guessed.HitPercentAbout, std::nullopt);
    EXPECT_LT(guessed.DamageLow, guessed.DamageHigh);

    // Until Defense is known the forecast gives no chance to hit and only a range of damage.
    // Afterwards there is a percentage, and both ends of the range are the same.
    Fight->State.Knowledge.Learn(EnemyIndex(0), ActorAttribute::Defense);
    // With no Stamina left, the cost of 1 is taken from Health.
    Member(0).Stamina = 0;
    const CombatForecast known = Melee(MeleeAttack::Swing);
    EXPECT_EQ(known.HealthCost, 1);
    EXPECT_EQ(known.DamageLow, known.DamageHigh);
    const int before = Enemy(0).Health + Enemy(0).Stamina;
    // A blow hits when the roll is below the percentage. At 60, a 59 is the highest roll that hits
    // and a 60 misses.
    Roll({*known.HitPercentAbout - 1});
    EXPECT_EQ(Fight->Orders.Swing(Enemy(0)), FightOrders::Result::Done);
    EXPECT_EQ(before - Enemy(0).Health - Enemy(0).Stamina, known.DamageAbout);
    // Enough for the enemy to outlive the blows of the loop.
    Enemy(0).Health = 200;
    for (const bool guards : {false, true}) {
        if (guards)
            Enemy(0).Set(CombatantFlags::Parry);
        for (const auto& [more, result] :
             {std::pair(0, FightOrders::Result::Missed), std::pair(-1, FightOrders::Result::Done)}) {
            Give(Member(0));
            // The forecast is asked anew each time, so that the percentage takes the enemy's guard
            // into account.
            Roll({*Melee(MeleeAttack::Swing).HitPercentAbout + more});
            EXPECT_EQ(Fight->Orders.Swing(Enemy(0)), result);
        }
    }

    Member(0).Health = 1;
    // The blow would cost the last point of Health, so it isn't allowed.
    EXPECT_FALSE(Melee(MeleeAttack::Swing).Allowed) << "worn out";
    Fight->State.Encounter.Kill(Enemy(0), CombatEncounter::Fall::Shown, &Fight->State.Board.Grid);
    EXPECT_EQ(Melee(MeleeAttack::Thrust).ReasonKey, UiTemplates::EnhancedForecastOutOfReach);
    EXPECT_FALSE(Forecasts().Inspect(Enemy(0)).Allowed);
    EXPECT_EQ(Forecasts().Inspect(Enemy(1)).TargetSlot, 1);
}

TEST_F(FightForecastsTest, SayWhatABeamDoes)
{
    // The beam runs along row 5 between the crystals in columns 0 and 5. Whoever wants to cross
    // that row unharmed has to pass beyond column 5.
    const TrapElement crystals[] = {{TrapElementIds::RedCrystal, 0, 5}, {TrapElementIds::RedCrystal, 5, 5}};
    Open({.Encounter = TwoNewts, .Address = Address, .Board = TrapPuzzle(crystals, false)});
    Fight->Orders.ShortestRoutes = true;
    // The new fight knows nothing of what the constructor set up, so turn, Speed and place are
    // given again.
    Give(Member(0));
    Member(0).Speed = 4;
    Put(Member(0), {4, 4});
    // The beam's harm shows either as a crystal on the hero's cell or as his death.
    const auto isHarmed = [&] { return Fight->State.Board.Grid.IsCrystal(Member(0).Cell) || Member(0).IsDead(); };
    EXPECT_FALSE(Forecasts().Move(Member(0), {6, 6}).Warned);
    Put(Enemy(0), {5, 7});
    EXPECT_FALSE(Melee(MeleeAttack::Thrust).Warned);
    Fight->Orders.Thrust(Enemy(0));
    EXPECT_TRUE(CombatGrid::OrthogonallyAdjacent(Member(0).Cell, Enemy(0).Cell)) << "the way leads round the beam";
    EXPECT_FALSE(isHarmed());

    Give(Member(0));
    // From column 2 the way round is four columns off, which uses up a Speed of 4 before he could
    // come back to the target. Only the way through the beam is left, and both forecasts have to
    // say so.
    Put(Member(0), {2, 4});
    Put(Enemy(0), {2, 6});
    Put(Enemy(1), {7, 9});
    EXPECT_TRUE(Melee(MeleeAttack::Thrust).Warned);
    const CombatForecast through = Forecasts().Move(Member(0), {1, 6});
    EXPECT_EQ(through.ReasonKey, UiTemplates::EnhancedForecastBeam);
    Fight->Orders.MoveTo({1, 6});
    EXPECT_TRUE(isHarmed());
}

TEST_F(FightForecastsTest, OfOrdersWithoutATarget)
{
    const auto [health, stamina] = Fight->Fighters.PoolOf(Member(0));
    // Rest helps up to 80 percent of both maxima together. If they add up to 100, the limit is 80:
    // a pool of 20 gains 100 / 30 = 3, a pool of 79 gains the 1 that is missing, and 81 gains
    // nothing.
    const int most = (health.Max + stamina.Max) * 80 / 100;
    const auto gainAt = [&](int pool) {
        Member(0).Health = pool;
        Member(0).Stamina = 0;
        return Forecasts().Command(Member(0), ForecastAction::Rest).RestGain;
    };
    EXPECT_EQ(gainAt(20), (health.Max + stamina.Max) / 30);
    EXPECT_EQ(gainAt(most - 1), 1);
    EXPECT_EQ(gainAt(most + 1), 0);
    EXPECT_EQ(Forecasts().Command(Member(0), ForecastAction::Pack).ReasonKey, UiTemplates::EnhancedForecastPackNote);
    Fight->State.Encounter.EscapeAllowed = false;
    EXPECT_FALSE(Forecasts().Command(Member(0), ForecastAction::Retreat).Allowed);
    // A move needs a cell to go to, so asking for it as a plain command is an error and not a
    // refusal.
    EXPECT_THROW(Forecasts().Command(Member(0), ForecastAction::Move), Error);
}

TEST_F(FightForecastsTest, ComeTrueInAThousandFights)
{
    // The seed is fixed, so a fight number in a failure message can be found again.
    Random random(34);
    const auto anyCell = [&] { return CombatGrid::ByRow[random.Next(CombatGrid::ByRow.size())]; };
    int moves = 0, thrusts = 0;
    for (int i = 0; i < 1000; i++) {
        std::vector<TrapElement> elements;
        for (int n = random.Next(12); n > 0; n--) {
            const BoardCell cell = anyCell();
            elements.push_back({9 + random.Next(2), cell.Column, cell.Row}); // diamonds
        }
        Open({.Encounter = TwoNewts, .Address = Address, .Board = TrapPuzzle(elements, false)});
        CombatGrid& grid = Fight->State.Board.Grid;
        Combatant& hero = Member(0);
        for (Combatant* who : {&hero, &Enemy(0)}) {
            BoardCell cell = anyCell();
            // Cells are drawn until one is free, since the elements of the board were laid down
            // first.
            while (grid.IsBlocked(cell))
                cell = anyCell();
            Put(*who, cell);
        }
        hero.Speed = 1 + random.Next(6);
        Give(hero);
        Fight->Orders.ShortestRoutes = i % 2 == 0;
        hero.Staging.WalkedCells.clear();

        const CombatGrid before = grid;
        const BoardCell to = anyCell();
        const bool goes = random.Next(2) == 0;
        // While the forecast is made, any roll fails the test. The real dice have to be back
        // before the order is given.
        const Dice dice = std::exchange(Fight->State.Rnd, [](int) {
            ADD_FAILURE() << "asking draws no dice";
            return 0;
        });
        const CombatForecast forecast =
            goes ? Forecasts().Move(hero, to) : Forecasts().Melee(hero, Enemy(0), MeleeAttack::Thrust);
        Fight->State.Rnd = dice;
        ASSERT_EQ(grid, before) << "asking changes nothing";
        // Forecasts that refuse are passed over; the counts at the end make sure that enough of
        // both kinds were really carried out.
        if (!forecast.Allowed)
            continue;
        ASSERT_NE(goes ? Fight->Orders.MoveTo(to) : Fight->Orders.Thrust(Enemy(0)), FightOrders::Result::Refused)
            << "fight " << i;
        std::vector<BoardCell> walked = hero.Staging.WalkedCells;
        if (walked.empty())
            walked = {hero.Cell}; // he stood there already
        ASSERT_EQ(walked, forecast.Path) << "fight " << i;
        (goes ? moves : thrusts)++;
    }
    EXPECT_GT(moves, 100);
    EXPECT_GT(thrusts, 100);
}
