/*
 * Checks what a fight leaves in the session once it is stored or left. The tests open a scene,
 * hurt or kill through `Fight->Harm`, call `Aftermath.Store` or `Leave`, and then read the session
 * or open the same scene again. `Session` outlives the single fight, so whatever a later `Open`
 * shows must have passed through it.
 */
#include "tests/game/combat/fight/FightScene.hpp"

#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

#include <gtest/gtest.h>
#include <set>

using namespace Quillmere;

struct FightAftermathTest : testing::Test, FightScene {
    const EncounterObjectStates::Entry& StateOf(RosterPlace place) const
    {
        // The entry is found by the scene's address plus the enemy's roster place, so it can still
        // be looked up when the fighter has left the board.
        return Session->EncounterActorStates[EncounterActorPersistence::StateIndex(Address.RefPair, Address.RecordIndex,
                                                                                   static_cast<int>(place))];
    }
};

TEST_F(FightAftermathTest, BodiesStayAndWhoRanIsGone)
{
    Open();
    const RosterPlace body = *Enemy(0).RosterPlace;
    const RosterPlace runner = *Enemy(1).RosterPlace;
    Fight->Harm.Hurt(Enemy(0), 1000);
    Fight->Harm.Kill(Enemy(1), CombatEncounter::Fall::Unseen);
    // The runner is put on the body's own cell on purpose. If `Store` still counted it as lying
    // there, the body would have to make way and the cell compared below would change.
    Enemy(1).Cell = Enemy(0).Cell;
    EXPECT_EQ(StateOf(runner).Kind(), EncounterObjectStates::KindRemoved);
    const BoardCell cell = Enemy(0).Cell;
    Fight->Aftermath.Store();

    EXPECT_EQ(StateOf(body).Kind(), EncounterObjectStates::KindBody);
    EXPECT_EQ(Enemy(0).Cell, cell) << "who left no body takes no place";
    EXPECT_EQ(StateOf(runner).Kind(), EncounterObjectStates::KindRemoved);
    EXPECT_EQ(Session->FoughtTimes.FoughtAt(TwoNewts), Session->Progress.GameTimeIn2Seconds);
    EXPECT_EQ(Session->Roster.DirtyRosterActorEdits().size(), 2u);
    EXPECT_TRUE(Session->Roster.RosterActorIsFlaggedDead(*Enemy(0).ActorSlot));
}

TEST_F(FightAftermathTest, WoundsHealByTheHour)
{
    Open();
    const int fresh = Enemy(0).Health + Enemy(0).Stamina;
    Fight->Harm.Hurt(Enemy(0), 20);
    const int wounded = Enemy(0).Health + Enemy(0).Stamina;
    ASSERT_LT(wounded, fresh);
    Fight->Aftermath.Store();
    Fight->Leave();

    Open();
    EXPECT_EQ(Enemy(0).Health + Enemy(0).Stamina, wounded);
    Session->Clock.AdvanceHours(5);
    // Opened again without another `Store`, so healing is counted from the stored wounds: one
    // point an hour, 5 hours giving `wounded + 5`. The 1000 hours further down would overshoot by
    // far, and the pool stops at `fresh`.
    Open();
    EXPECT_EQ(Enemy(0).Health + Enemy(0).Stamina, wounded + 5);
    Session->Clock.AdvanceHours(1000);
    Open();
    EXPECT_EQ(Enemy(0).Health + Enemy(0).Stamina, fresh);
}

/// Saves may leave an enemy's abilities to the first fight with it.
TEST_F(FightAftermathTest, AbilitiesAreRolledOnlyOnce)
{
    constexpr int crabOnItsRound = 5, potCrab = 30;
    // Speed and move pattern have equal bounds and come out the same with any seed. Health has a
    // real range, so a second roll under another seed would most likely put a second value into
    // `rolled`.
    Files.MonsterTemplates[potCrab] = {.Health = {20, 40}, .Speed = {4, 4}, .MeleeMovePattern = {3, 3}};
    std::set<int> rolled;
    for (std::uint64_t seed = 1; seed < 4; seed++) {
        Open({.Encounter = crabOnItsRound, .Address = Address, .Seed = seed});
        rolled.insert(Enemy(0).Health);
        EXPECT_EQ(Enemy(0).Speed, 4);
        EXPECT_EQ(Enemy(0).AiPatterns->MeleeMove, 3);
        Fight->Aftermath.Store();
        Fight->Leave();
    }
    EXPECT_EQ(rolled.size(), 1u);
    EXPECT_GE(*rolled.begin(), 20);
}

TEST_F(FightAftermathTest, OnlyWhatWasUsedLosesWhatLayOnIt)
{
    Open();
    const auto pack = Fight->Fighters.PackOf(Member(0));
    ASSERT_GE(pack->Items.size(), 2u);
    RuntimeItem& used = *pack->Items[0];
    RuntimeItem& spared = *pack->Items[1];
    // Both items glow, but `Unknown4` is set on the first alone, and that decides which one loses
    // its glow on `Leave`. The blessing shows that the other flags of a used item are kept.
    used.Set(ItemFlags::IronBlazed | ItemFlags::Unknown4 | ItemFlags::Blessed1);
    spared.Set(ItemFlags::IronBlazed);
    Session->Party.AddSpellStatusEffect(Member(0).Character, ActorAttribute::Strength, 5);
    Fight->Leave();
    EXPECT_FALSE(used.Has(ItemFlags::IronBlazed | ItemFlags::Unknown4));
    EXPECT_TRUE(used.Has(ItemFlags::Blessed1));
    EXPECT_TRUE(spared.Has(ItemFlags::IronBlazed));
    EXPECT_TRUE(
        std::ranges::all_of(Session->Party.StatModifiersOf(Member(0).Character), &ActorStatModifiers::Slot::IsEmpty));
}
