/*
 * Checks the texts a player reads during a fight: why a command is refused, what a blow or shot
 * promises, and what an inspection tells. Asking for panels must leave a fighter's stats alone,
 * whereas inspecting writes what it found into the fight's knowledge. The reasons follow from
 * terrain, neighbours and conditions, so the tests change these and ask again.
 */
#include "game/core/session/PartyMembers.hpp"
#include "tests/game/combat/fight/FightScene.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

struct FightPanelsTest : testing::Test, FightScene {
    FightPanelsTest() { Open(); }

    // Looks the command up with at, so one the panel doesn't list fails loudly and can't pass for
    // one without a reason.
    std::string WhyNot(Combatant& who, CombatCommand command)
    {
        return Fight->Panels.AvailabilityFor(who).at(command).Reason;
    }
};

TEST_F(FightPanelsTest, CommandsSayWhyTheyAreRefused)
{
    using enum CombatCommand;
    Combatant& shooter = Member(1);
    Put(shooter, {3, 1});
    Put(Enemy(0), {3, 6});
    Put(Enemy(1), {4, 6});
    const std::string name = Fight->Fighters.NameOf(shooter);
    EXPECT_EQ(WhyNot(shooter, Shoot), "");
    EXPECT_EQ(WhyNot(shooter, Cast), "knows no magic");
    EXPECT_EQ(WhyNot(Member(2), Cast), "");
    EXPECT_EQ(WhyNot(shooter, Rest), "");
    EXPECT_EQ(WhyNot(shooter, BackOrRetreat), "");

    // Column 4, row 2 only touches the shooter's cell at a corner, and that is near enough to stop
    // a shot.
    Put(Enemy(0), {4, 2});
    EXPECT_EQ(WhyNot(shooter, Shoot), "foe beside " + name);
    // The foe still stands beside him, but the ground is now named first, as only one reason is
    // given.
    Fight->State.Board.Grid.SetTerrain(shooter.Cell, CombatTerrain::Burning);
    EXPECT_EQ(WhyNot(shooter, Shoot), "not from where " + name + " stands");
    EXPECT_EQ(WhyNot(shooter, Cast), "knows no magic") << "wherever he stands";
    Session->Party.ConditionsOf(shooter.Character)->Set(ActorCondition::Poisoned, 10);
    EXPECT_TRUE(Fight->Panels.AvailabilityFor(shooter).at(Rest).Enabled) << "it only helps little";
    // A reason can stand beside an enabled command, so whether it is enabled must not be derived
    // from the text.
    EXPECT_EQ(WhyNot(shooter, Rest), "no healing: Poisoned");
    Fight->Harm.Kill(Member(0), CombatEncounter::Fall::Shown);
    EXPECT_EQ(WhyNot(shooter, BackOrRetreat), Fight->Fighters.NameOf(Member(0)) + " is down");
}

TEST_F(FightPanelsTest, NobodyActsAloneOnATrapsBoard)
{
    const TrapElement exit[] = {{-static_cast<int>(CombatTerrain::Exit), 3, 9}}, crystal[] = {{7, 0, 5}};
    // std::pair turns the literals into plain pointers, so both pairs have one type and fit in the
    // list although the texts differ in length.
    for (const auto& [board, why] : {std::pair(TrapPuzzle(exit, false), "Auto can't find the way out"),
                                     std::pair(TrapPuzzle(crystal, false), "a beam in the way")}) {
        Open({.Encounter = TwoNewts, .Address = Address, .Board = board});
        EXPECT_EQ(WhyNot(Member(0), CombatCommand::AutoResolve), why);
    }
}

TEST_F(FightPanelsTest, LookingAtPanelsChangesNothing)
{
    const ActorStats before = *Fight->Fighters.StatsOf(Member(1));
    Put(Member(1), {3, 3});
    Put(Enemy(0), {3, 4});
    EXPECT_EQ(Fight->Panels.MeleeAgainst(Member(1), Enemy(0)).Rules.empty(), false);
    EXPECT_FALSE(Fight->Panels.ShotAt(Member(1), &Enemy(0), 0, 0).Lines.empty());
    EXPECT_FALSE(Fight->Panels.ShotAt(Member(1), nullptr, 0, 0).Lines.empty());
    EXPECT_FALSE(Fight->Panels.StatsOf(Member(1)).Lines.empty());
    Fight->Panels.AvailabilityFor(Member(1));
    EXPECT_EQ(*Fight->Fighters.StatsOf(Member(1)), before);
}

TEST_F(FightPanelsTest, WhatWasFoundOutIsRemembered)
{
    Roll({0});
    EXPECT_FALSE(Fight->Panels.Inspect(Member(0), Enemy(1)).empty());
    EXPECT_TRUE(Fight->State.Knowledge.Knows(EnemyIndex(1), ActorAttribute::Health));
    EXPECT_FALSE(Fight->State.Knowledge.Inspected(EnemyIndex(0)));
}
