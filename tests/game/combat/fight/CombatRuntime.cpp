/*
 * Plays whole fights from opening to leaving and checks who acts, when, and what is left behind. A
 * test opens a fight through the fixture and calls AdvanceToPartyTurnAsync, which runs the
 * monsters' turns through the callback it is given and hands back the member whose turn it is, or
 * null once there is nothing left to play. The test then spends that turn through Orders and
 * advances again. Most of them set a newt's Speed to 9 first, so that a monster's turn comes
 * before a member's.
 */
#include "tests/game/combat/fight/FightScene.hpp"

#include "engine/tasks/Wait.hpp"
#include "game/combat/rules/monsters/MonsterTurnResolver.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/records/spells/Spells.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

struct CombatRuntimeTest : testing::Test, FightScene {};

TEST_F(CombatRuntimeTest, TheEncounterComesAsItWasLeft)
{
    const auto roster = Session->Roster.RosterOf(TwoNewts);
    ASSERT_EQ(roster.size(), 3u);
    ASSERT_LT(roster[1], 0) << "nobody";
    SaveGameCombatData dead = *Session->Roster.CombatRecordOf(ActorSlot(roster[0]));
    // Bit 2 of CombatStatus is what the fight reads as dead. The record is changed as a copy and
    // staged before Open, because the fighters are made from the roster there.
    dead.CombatStatus |= 2;
    Session->Roster.StageCombatantEdits(std::vector{DirtyCombatantEdit{ActorSlot(roster[0]), dead}});

    const CombatRuntime& fight = Open();
    // The roster has three places with nobody in the middle one, and that makes no combatant. So
    // list index and roster place differ: Enemy(1) stands at place 2.
    ASSERT_EQ(fight.State.Encounter.Enemies.size(), 2u);
    EXPECT_TRUE(Enemy(0).IsDead());
    // Somebody who was dead beforehand counts as already seen falling and leaves the cell free for
    // others.
    EXPECT_TRUE(Enemy(0).Staging.DeathShown);
    EXPECT_FALSE(fight.State.Board.Grid.IsOccupied(Enemy(0).Cell));
    EXPECT_EQ(Enemy(1).RosterPlace, RosterPlace(2));
    EXPECT_TRUE(fight.State.Board.Grid.IsOccupied(Enemy(1).Cell));
    EXPECT_EQ(fight.State.Encounter.EnemiesAlive(), 1);
}

TEST_F(CombatRuntimeTest, CrystalsKeepTheirGround)
{
    const TrapElement beam[] = {{TrapElementIds::RedCrystal, 2, 6}, {TrapElementIds::RedCrystal, 5, 6}};
    Open({.Encounter = TwoNewts, .Address = Address, .Board = TrapPuzzle(beam, false)});
    EXPECT_FALSE(Ear->HasLaidOutGround) << "though there is no way out to win";
    // The host outlives the fight and its flag is never cleared, so the board without crystals has
    // to come second.
    Open();
    EXPECT_TRUE(Ear->HasLaidOutGround);
}

TEST_F(CombatRuntimeTest, TheFastestActsFirstAndMonstersInBetween)
{
    CombatRuntime& fight = Open();
    Stat(Enemy(0), ActorAttribute::Speed).Base = 9;
    std::vector<Combatant*> acted;
    // The callback gives back a task that is already finished, so the monster's turn passes at
    // once and Result() needs no turn of the loop.
    const auto note = [&](CombatantPtr who) {
        acted.push_back(who.get());
        return Task<>();
    };
    const CombatantPtr first = fight.AdvanceToPartyTurnAsync(note).Result();
    ASSERT_TRUE(first);
    EXPECT_EQ(acted, std::vector{&Enemy(0)});
    EXPECT_EQ(fight.Orders.Acting(), first.get());

    // Defending spends the turn, and nobody acts until the next advance picks the following
    // fighter.
    fight.Orders.Defend();
    EXPECT_EQ(fight.Orders.Acting(), nullptr) << "one order a turn";
    const CombatantPtr second = fight.AdvanceToPartyTurnAsync(note).Result();
    EXPECT_NE(second, first);
}

TEST_F(CombatRuntimeTest, WhoIsSurprisedLosesTurnsUntilAMemberActs)
{
    CombatRuntime& fight = Open({.Encounter = TwoNewts, .PartyHasTheDrop = true});
    Stat(Enemy(0), ActorAttribute::Speed).Base = 9;
    int acted = 0;
    const auto count = [&](CombatantPtr) {
        acted++;
        return Task<>();
    };
    // The newt with Speed 9 comes before any member in round 1 and loses that turn; the slow one
    // comes after a member has acted and keeps it. The last pass crosses into round 2, where the
    // fast newt acts before the member, which makes two.
    while (fight.State.Log.Round == 1) {
        ASSERT_TRUE(fight.AdvanceToPartyTurnAsync(count).Result());
        EXPECT_FALSE(fight.State.PartyHasTheDrop);
        fight.Orders.EndTurn();
    }
    EXPECT_EQ(acted, 2) << "the slow one in the first round, the fast one in the second";
}

TEST_F(CombatRuntimeTest, WhileAMonsterActsNobodyElseDoes)
{
    CombatRuntime& fight = Open();
    Stat(Enemy(0), ActorAttribute::Speed).Base = 9;
    // The wait for an update leaves the advance hanging in the middle of the monster's turn, which
    // is the state looked at below.
    const auto slowly = [](CombatantPtr) -> Task<> { co_await NextUpdate(); };
    const auto advance = fight.AdvanceToPartyTurnAsync(slowly);
    ASSERT_FALSE(advance.IsDone());
    // A second advance throws while the first one waits, whereas orders are merely refused and
    // leave the fight as it was.
    EXPECT_THROW(fight.AdvanceToPartyTurnAsync().Result(), Errors::InvalidOperation);
    EXPECT_EQ(fight.Orders.MoveTo({0, 4}), FightOrders::Result::Refused);
    EXPECT_FALSE(fight.Orders.Retreat().Escaped);
    EXPECT_TRUE(Finish(advance));
    EXPECT_TRUE(fight.Orders.Acting());
}

TEST_F(CombatRuntimeTest, AnErrorCostsOneTurn)
{
    const LogLines log;
    CombatRuntime& fight = Open();
    Stat(Enemy(0), ActorAttribute::Speed).Base = 9;
    // The error is thrown after the wait, so it comes out of the awaited task and not out of the
    // call that starts it.
    const auto fails = [](CombatantPtr) -> Task<> {
        co_await NextUpdate();
        throw Errors::InvalidData("no such sprite");
    };
    EXPECT_TRUE(Finish(fight.AdvanceToPartyTurnAsync(fails)));
    // The failed turn still counts as spent: Ready is gone, the error is in the log, and the next
    // member gets the turn.
    EXPECT_FALSE(Enemy(0).Has(CombatantFlags::Ready));
    EXPECT_NE(log.Text().find("no such sprite"), std::string::npos);
}

TEST_F(CombatRuntimeTest, ALoadedGameEndsItAndStaysAsItIs)
{
    CombatRuntime& fight = Open();
    Stat(Enemy(0), ActorAttribute::Speed).Base = 9;
    const auto strikes = [&fight](CombatantPtr who) -> Task<> {
        co_await NextUpdate();
        fight.Monsters.TakeTurn(*who);
    };
    // The advance starts and waits before the blow. The session is then begun again in place, so
    // when the monster's turn goes on, its fight belongs to a game that is gone.
    const auto advance = fight.AdvanceToPartyTurnAsync(strikes);
    Member(0).Health = 3;
    BeginSampleGame(*Session);
    const ActorStats loaded = *Session->Party.StatsOf(0);
    EXPECT_EQ(Finish(advance), nullptr);
    // Both closing steps run against the newly loaded session and must leave no trace there: the
    // same stats, no staged edits, and no time at which this encounter was fought.
    fight.Aftermath.Store();
    fight.Leave();
    EXPECT_EQ(*Session->Party.StatsOf(0), loaded);
    EXPECT_TRUE(Session->Roster.DirtyRosterActorEdits().empty());
    EXPECT_EQ(Session->FoughtTimes.FoughtAt(TwoNewts), 0u);
}

TEST_F(CombatRuntimeTest, PoisonWorksOnceForEachTurn)
{
    CombatRuntime& fight = Open();
    const CombatantPtr member = fight.AdvanceToPartyTurnAsync().Result();
    ASSERT_TRUE(member);
    // With a roll of 1 the poison takes 2 points, counted over Health and Stamina together.
    Roll({1});
    member->Set(CombatantFlags::Poisoned);
    const int pool = member->Health + member->Stamina;
    // Advancing while the member still has the turn must not work the poison a second time.
    fight.AdvanceToPartyTurnAsync().Result();
    EXPECT_EQ(member->Health + member->Stamina, pool) << "the turn isn't over";
    const auto idle = [](CombatantPtr) { return Task<>(); };
    fight.Orders.Defend();
    fight.AdvanceToPartyTurnAsync(idle).Result();
    EXPECT_EQ(member->Health + member->Stamina, pool - 2);

    // The member gets the turn back so that Defend has one to end. With both newts dead the
    // advance finds the fight over, and the poison of that turn no longer works.
    Give(*member);
    fight.Harm.Hurt(Enemy(0), 1000);
    fight.Harm.Hurt(Enemy(1), 1000);
    fight.Orders.Defend();
    EXPECT_EQ(fight.AdvanceToPartyTurnAsync(idle).Result(), nullptr);
    EXPECT_EQ(member->Health + member->Stamina, pool - 2) << "the fight is won";
}

TEST_F(CombatRuntimeTest, NobodyIsSeenToLoseMoreByPoisonThanHeHas)
{
    CombatRuntime& fight = Open();
    const CombatantPtr member = fight.AdvanceToPartyTurnAsync().Result();
    Roll({1});
    member->Set(CombatantFlags::Poisoned);
    // One point is left where the poison would take 2, so the number shown must be the 1 that was
    // really lost.
    member->Health = 1;
    member->Stamina = 0;
    fight.Orders.Defend();
    fight.AdvanceToPartyTurnAsync([](CombatantPtr) { return Task<>(); }).Result();
    EXPECT_TRUE(member->IsDead());
    EXPECT_EQ(member->Staging.DamageFloat, 1);
}

TEST_F(CombatRuntimeTest, ACannonsShotIsHeardAgainWhereItEnds)
{
    CombatRuntime& fight = Open();
    Ear->Sounds.clear();
    // The diamond moves from row 3 to row 4 in column 3, in line with the cannon at column 0 of
    // row 4.
    CombatWalk::Shove shove{PushResult::Moved, TrapElementIds::DiamondSolid, {3, 3}, {3, 4}};
    shove.CannonShots = {{CombatTerrain::CannonEast, {0, 4}}};
    fight.Cannons.Follow(Member(0), shove);
    // Follow only notes the shot; it is heard once PlaySwings runs. The same sound then stands
    // first and last in the list.
    EXPECT_TRUE(Ear->Sounds.empty()) << "it isn't seen yet";
    fight.Cues.PlaySwings();
    EXPECT_EQ(Ear->Sounds, (std::vector{1, 10, 1}));
}

TEST_F(CombatRuntimeTest, WhoeverIsHeldFightsOnWhenTheSpellsEnd)
{
    CombatRuntime& fight = Open();
    const auto idle = [](CombatantPtr) { return Task<>(); };
    // The last number is how long the spell lasts, here 9 rounds, and it holds all three members.
    for (std::size_t i = 0; i < 3; i++)
        fight.State.Encounter.Effects.Register(Member(i), SpellIds::WintersLament, 1, 9);
    const int before = fight.State.Log.Round;
    // A single advance has to run through the nine rounds until a member is free again. That
    // nobody in the party can act meanwhile must not be taken for a defeat.
    EXPECT_TRUE(fight.AdvanceToPartyTurnAsync(idle).Result());
    EXPECT_GE(fight.State.Log.Round, before + 9);
    EXPECT_FALSE(fight.State.Encounter.IsOver());
}

TEST_F(CombatRuntimeTest, MembersWhoFellComeTo)
{
    CombatRuntime& fight = Open();
    fight.Harm.Hurt(Member(1), 1000);
    EXPECT_TRUE(Member(1).IsDead());
    EXPECT_EQ(Session->Party.RankOf(Member(1).Character, ActorCondition::NearDeath), 100);
    fight.Leave();
    // Leaving raises the fallen member to the least that is alive, 1 Health and no Stamina, in the
    // stats of the session. After that the fight gives out no more turns.
    EXPECT_EQ(Stat(Member(1), ActorAttribute::Health).Base, 1);
    EXPECT_EQ(Stat(Member(1), ActorAttribute::Stamina).Base, 0);
    EXPECT_EQ(fight.AdvanceToPartyTurnAsync().Result(), nullptr);
}
