/*
 * Checks a monster's whole turn as the resolver settles it: whether its courage breaks, whom it
 * picks, and whether it rests, shoots or walks. Small scenes pin the borders with rolls on both
 * sides of them, and a thousand random fights then hold the rules that a decision must keep
 * whatever the scene. Decisions can leave a target or a flight on the monster, so the order of
 * calls on one scene matters.
 */
#include "game/records/creatures/CreatureIds.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "tests/game/combat/rules/monsters/MonsterScene.hpp"

using namespace Quillmere;

namespace {

TEST(MonsterMorale, Breaks)
{
    // The expected figures fit the place stamina / 10 + 7 - fleeThreshold in this list, rounded
    // down and held within its ends. With 59 and 5 that is 5 + 7 - 5 = 7, where 6 stands. With 0
    // and 8 it is -1, held to the first, 90, and with 100 and 5 it is 12, held to the last, 0. A
    // threshold of 200 fits when read as a signed byte, -56.
    const int thresholds[] = {90, 75, 60, 45, 30, 20, 12, 6, 2, 0};
    const struct {
        int stamina, fleeThreshold, breaksBelow; // the roll
    } cases[] = {
        {100, 0, 0},                                                     // never
        {100, 255, 0},                                                   // never
        {100, 5, 0},                                                     // a brave one is fresh, then worn out
        {59, 5, 6},    {0, 5, 60}, {100, 8, 0}, {59, 8, 30}, {0, 8, 90}, // a coward
        {100, 17, 90},                                                   // runs at the sight of the party
        {0, 200, 0},                                                     // reads as far below 0
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(fmt::format("{} {}", c.stamina, c.fleeThreshold));
        // The roll must lie below the figure: an equal one doesn't break it, one less does.
        EXPECT_FALSE(MonsterMorale::Breaks(c.stamina, c.fleeThreshold, c.breaksBelow, thresholds));
        if (c.breaksBelow > 0)
            EXPECT_TRUE(MonsterMorale::Breaks(c.stamina, c.fleeThreshold, c.breaksBelow - 1, thresholds));
    }
    // The last place is now the third, so 60 counts where the full list gives 0.
    EXPECT_TRUE(MonsterMorale::Breaks(100, 5, 59, std::span(thresholds).first(3))) << "a short list ends early";
    EXPECT_FALSE(MonsterMorale::Breaks(0, 9, 0, {}));
}

TEST(MonsterTurn, WhoHasLostHeartRunsOn)
{
    MonsterScene scene;
    scene.AddMember({4, 8});
    scene.Profile.FleeThreshold = 9;
    // All ten are alike, so the roll alone matters: 50 holds and 49 breaks.
    scene.FleeThresholds.assign(10, 50);
    EXPECT_EQ(scene.Decide({}, 50).Action, AiAction::MeleeOrMove);
    EXPECT_EQ(scene.Decide({}, 49).Action, AiAction::Flee);
    EXPECT_EQ(scene.Monster.Target, nullptr);
    // Once it flees it goes on, though a 99 wouldn't have broken it.
    EXPECT_EQ(scene.Decide({}, 99).Action, AiAction::Flee);

    MonsterScene below;
    // The new board has to come before the member is added, as its grid doesn't know which cells
    // were taken on the old one.
    below.Board = TrapPuzzle(true);
    below.AddMember({4, 8});
    below.Profile.FleeThreshold = 9;
    below.FleeThresholds.assign(10, 100);
    EXPECT_EQ(below.Decide({}).Action, AiAction::MeleeOrMove) << "there is no way out";
}

TEST(MonsterTurn, TheyShareOutTheirOpponents)
{
    MonsterScene scene;
    Combatant& near = scene.AddMember({4, 6});
    Combatant& far = scene.AddMember({4, 3});
    Combatant& friendOfIt = scene.Add(scene.Fight.Enemies, {0, 6});
    friendOfIt.Target = &near;
    EXPECT_EQ(scene.Decide({}).Target, &far) << "one each";
    EXPECT_EQ(scene.Decide({}).Target, &far) << "it doesn't count itself";

    // Only the fighter's own cell changes here; the grid still holds {4, 6} as taken.
    near.Cell = {4, 8};
    scene.Monster.Target = &near;
    EXPECT_EQ(scene.Decide({}).Target, &near) << "who stands beside it stays its target";

    near.Cell = {4, 6};
    friendOfIt.Target = nullptr;
    // With {3, 6} taken the monster can still come to {4, 7}. Once that is taken too, it turns to
    // the other opponent.
    scene.Board.Grid.SetOccupied({3, 6}, true);
    EXPECT_EQ(scene.Decide({}).Target, &near);
    scene.Board.Grid.SetOccupied({4, 7}, true);
    EXPECT_EQ(scene.Decide({}).Target, &far) << "the cells are taken from which it would strike";
}

TEST(MonsterTurn, WhoIsWornOutRests)
{
    // A pool of 74 with pattern 1 rests on 79 and goes on with 80 while the opponent is 3 rows
    // away; at 2 rows even a 0 doesn't make it rest. At a pool of 9 the border lies between 24 and
    // 25, and with somebody beside it a second roll decides: 20 retreats, 21 rests.
    const struct {
        const char* what;
        int pool;
        int pattern;
        BoardCell opponent;
        std::vector<int> rolls;
        AiAction action;
    } cases[] = {
        {"tired, with time", 74, 1, {4, 6}, {79}, AiAction::Rest},
        {"tired, and goes on", 74, 1, {4, 6}, {80}, AiAction::MeleeOrMove},
        {"no time", 74, 1, {4, 7}, {0}, AiAction::MeleeOrMove},
        {"at its end", 9, 0, {4, 6}, {24, 0}, AiAction::Rest},
        {"at its end, and goes on", 9, 0, {4, 6}, {25}, AiAction::MeleeOrMove},
        {"at its end, and somebody comes", 9, 0, {5, 8}, {24, 20}, AiAction::Retreat},
        {"at its end, and it doesn't care", 9, 0, {5, 8}, {24, 21}, AiAction::Rest},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        MonsterScene scene;
        scene.AddMember(c.opponent);
        scene.Profile.PoolPercent = c.pool;
        scene.Profile.Patterns.MeleeMove = c.pattern;
        EXPECT_EQ(scene.Decide(c.rolls).Action, c.action);
    }
}

TEST(MonsterTurn, Shots)
{
    // An accuracy of 0 shoots from 6 rows away but not from 3, where 1 is enough. The last row
    // lowers the monster's health in points, 4 in place of 20, while its profile still says 100
    // percent.
    const struct {
        const char* what;
        BoardCell opponent;
        int accuracy, health;
        std::vector<int> rolls;
        AiAction action;
    } cases[] = {
        {"a clear shot", {4, 3}, 0, 20, {0}, AiAction::Shoot},
        {"a bad shooter never aims near himself", {4, 6}, 0, 20, {0, 0, 0, 0, 0}, AiAction::MeleeOrMove},
        {"a better one does", {4, 6}, 1, 20, {0}, AiAction::Shoot},
        {"beside him he strikes", {5, 8}, 100, 20, {}, AiAction::MeleeOrMove},
        {"one who hardly stands", {4, 3}, 100, 4, {75}, AiAction::MeleeOrMove},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        MonsterScene scene;
        scene.AddMember(c.opponent);
        scene.Monster.Health = c.health;
        scene.Profile.CanShoot = true;
        scene.Profile.CrossbowAccuracy = c.accuracy;
        scene.Profile.Patterns.Crossbow = 4;
        EXPECT_EQ(scene.Decide(c.rolls).Action, c.action);
    }
}

TEST(MonsterTurn, NobodyShootsThroughAFriend)
{
    MonsterScene scene;
    Combatant& opponent = scene.AddMember({4, 3});
    // This is the cell right in front of the monster, in line with the opponent.
    scene.Add(scene.Fight.Enemies, {4, 8});
    scene.Profile.CanShoot = true;
    scene.Profile.CrossbowAccuracy = 100;
    scene.Profile.PoolPercent = 99;
    scene.Profile.Patterns.Crossbow = 4;
    // Only the last roll differs between the two decisions: 75 rests and gives up the target, 74
    // keeps to the opponent.
    const MonsterDecision decision = scene.Decide({0, 0, 0, 0, 0, 0, 0, 75});
    EXPECT_EQ(decision.Action, AiAction::Rest);
    EXPECT_TRUE(decision.ForgetsTarget);
    EXPECT_EQ(scene.Monster.Target, nullptr) << "nobody fits the last thing it tried";
    EXPECT_EQ(scene.Decide({0, 0, 0, 0, 0, 0, 0, 74}).Target, &opponent);
}

TEST(MonsterTurn, MakesSenseInAThousandFights)
{
    // The fixed seed lets a failing fight be run again, and the trace names its number.
    Random random(33);
    for (int i = 0; i < 1000; i++) {
        MonsterScene scene;
        const auto anybody = [&] {
            return MonsterProfile{.FleeThreshold = random.Next(20),
                                  .HealthPercent = random.Next(101),
                                  .PoolPercent = random.Next(101),
                                  .CanCastSpells = random.Next(2) == 0,
                                  .CanShoot = random.Next(2) == 0,
                                  .CrossbowAccuracy = random.Next(256),
                                  .CastingSkill = random.Next(256),
                                  .Patterns = {random.Next(12) - 1, random.Next(12) - 1, random.Next(256)}};
        };
        const auto anywhere = [&] { return BoardCell{random.Next(9), random.Next(14)}; }; // also beside the board
        for (int n = random.Next(7); n > 0; n--)
            scene.AddMember(anywhere(), anybody()).Creature = random.Next(64) - 1;
        for (int n = random.Next(6); n > 0; n--)
            scene.Add(scene.Fight.Enemies, anywhere(), anybody()).Creature = random.Next(64) - 1;
        scene.Profile = anybody();
        scene.FleeThresholds = {50, 40, 30};
        scene.Spells.Spells = {{0, {.IsMartial = true}}, {9, {.IsMartial = true, .TargetingType = 1}}};
        scene.Castable = {0, 4, 7, 9, 32};
        for (Combatant* who : scene.Fight.AllCombatants()) {
            if (random.Next(4) == 0 && who != &scene.Monster)
                who->Set(CombatantFlags::Dead);
            const auto& opponents = scene.Fight.OpponentsOf(*who);
            // Targets are handed out without regard to who is dead, so a decision may start from a
            // fallen one.
            who->Target = opponents.empty() ? nullptr : opponents.front().get();
        }

        const MonsterDecision decision = scene.Resolve(random.AsDice());
        SCOPED_TRACE(fmt::format("fight {}: {}, {}", i, ToText(decision.Action), decision.Why));
        EXPECT_FALSE(decision.Why.empty());
        const bool acts = decision.Action == AiAction::Shoot || decision.Action == AiAction::Cast;
        // Between two bools this reads as "if it acts, it has a target".
        EXPECT_LE(acts, decision.Target != nullptr);
        const bool goesThere = decision.Action == AiAction::MeleeOrMove && decision.Target;
        // Stillsleep may be aimed at the fallen, but shots, other spells and walks may not.
        if ((acts || goesThere) && decision.SpellId != SpellIds::Stillsleep)
            EXPECT_FALSE(decision.Target->IsDead());
        EXPECT_NE(decision.Target, &scene.Monster);
    }
}

} // namespace
