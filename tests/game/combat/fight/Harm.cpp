/*
 * Follows harm from where it starts, in blows, quarrels and spells, to the fighter who bears it.
 * The points are gone at once, while sounds and floating numbers wait in Staging until the cues
 * play or the number is noted as seen, and the log line is written only then. Tests set the dice
 * before they strike: a 0 hits and a 99 misses. The constructor puts the first member and the
 * first enemy side by side, so that blows need no walk.
 */
#include "tests/game/combat/fight/FightScene.hpp"

#include "game/combat/fight/Gravewalkers.hpp"
#include "game/combat/rules/shots/Quarrels.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/creatures/CreatureIds.hpp"
#include "game/records/spells/Spells.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/party/ConditionAnnouncements.hpp"
#include "game/rules/party/ConditionEngine.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

struct FightHarmTest : testing::Test, FightScene {
    FightHarmTest()
    {
        Open();
        Put(Member(0), {3, 3});
        Put(Enemy(0), {3, 4});
    }
    // Harm can come off Stamina as well as Health, so tests compare the sum of both.
    int PoolOf(Combatant& who) { return who.Health + who.Stamina; }
    /// All of an object that somebody has, and how worn they are.
    std::vector<std::pair<int, int>> PackOf(Combatant& who)
    {
        const RuntimeContainerPtr pack = Fight->Fighters.PackOf(who);
        std::vector<std::pair<int, int>> all;
        for (const RuntimeItemPtr& item : pack->Items)
            all.emplace_back(item->ObjectId, item->Variable);
        return all;
    }
};

TEST_F(FightHarmTest, ABlowIsFeltAtOnce)
{
    const int before = PoolOf(Enemy(0));
    // This is a copy of the stat, so that it can be compared after the blow has taught the member
    // something.
    const auto learnt = Stat(Member(0), ActorAttribute::AccuracyMelee);
    Roll({0});
    const auto result = Fight->Blows.Strike(Member(0), Enemy(0), MeleeAttack::Thrust);
    ASSERT_TRUE(result.Hit);
    EXPECT_EQ(PoolOf(Enemy(0)), before - result.Damage.Lost);
    // The stats behind the fighter are written along with his own numbers, without waiting for the
    // end of the fight.
    EXPECT_EQ(Stat(Enemy(0), ActorAttribute::Stamina).Base, Enemy(0).Stamina);
    EXPECT_NE(Stat(Member(0), ActorAttribute::AccuracyMelee), learnt);

    const CombatantStaging& seen = Enemy(0).Staging;
    EXPECT_EQ(seen.DamageFloat, result.Damage.DamageDealt);
    EXPECT_EQ(seen.DamageFloatBy, &Member(0));
    EXPECT_EQ(seen.DamageFloatCause, FloatCause::Thrust);
    // The swing is only marked as pending; PlaySwings makes the sound.
    EXPECT_TRUE(Member(0).Staging.SwingPending);
    EXPECT_TRUE(Ear->Sounds.empty()) << "it isn't seen yet";
    Fight->Cues.PlaySwings();
    EXPECT_EQ(Ear->Sounds.size(), 1u);
}

TEST_F(FightHarmTest, WeaponsSufferUnlessTheBlowIsParried)
{
    // The wear of each item is in the list too, so a worn weapon makes it differ though nothing
    // has left the pack.
    const auto whole = PackOf(Member(0));
    Roll({99, 0}); // misses, and whatever is used suffers
    Enemy(0).Set(CombatantFlags::Parry);
    Fight->Blows.Strike(Member(0), Enemy(0), MeleeAttack::Swing);
    EXPECT_EQ(PackOf(Member(0)), whole);
    // The same dice and the same swing again, so the guard is all that differs.
    Enemy(0).Clear(CombatantFlags::Parry);
    Roll({99, 0});
    Fight->Blows.Strike(Member(0), Enemy(0), MeleeAttack::Swing);
    EXPECT_NE(PackOf(Member(0)), whole);
}

TEST_F(FightHarmTest, ABrokenSwordIsLeftAtTheSide)
{
    const auto pack = Fight->Fighters.PackOf(Member(0));
    const auto sword = std::ranges::find_if(pack->Items, [&](const RuntimeItemPtr& item) {
        return Session->Containers.ObjectInfo()->KindOf(item->ObjectId).ObjectType == ObjectType::Sword;
    });
    ASSERT_NE(sword, pack->Items.end());
    (*sword)->Set(ItemFlags::Broken);
    (*sword)->Variable = 0;
    // The whole item is copied, so the comparison covers its flags as well as its wear.
    const RuntimeItem before = **sword;
    Roll({0});
    ASSERT_TRUE(Fight->Blows.Strike(Member(0), Enemy(0), MeleeAttack::Thrust).Hit);
    EXPECT_EQ(**sword, before);
}

TEST_F(FightHarmTest, SpellsTakeDamageOrUndoIt)
{
    ActiveSpellEffectPool& effects = Fight->State.Encounter.Effects;
    const int before = PoolOf(Enemy(0));
    // The refuge takes 30 points of harm before it ends. A hurt of 10 leaves 20; the next hurt of
    // 22 uses those up and lets 2 through.
    effects.Register(Enemy(0), SpellIds::WardensRefuge, 1, 30);
    Fight->Harm.Hurt(Enemy(0), 10);
    EXPECT_EQ(PoolOf(Enemy(0)), before);
    EXPECT_EQ(effects[Enemy(0).ActiveEffectSlot]->Duration, 20);
    Fight->Harm.Hurt(Enemy(0), 22);
    EXPECT_EQ(PoolOf(Enemy(0)), before - 2);
    EXPECT_EQ(Enemy(0).ActiveEffectSlot, -1) << "it is used up";

    // Numbers not yet seen add up, so the earlier ones have to go before the next hurt is looked
    // at.
    Enemy(0).Staging.DamageFloat.reset(); // it has been seen
    effects.Register(Enemy(0), SpellIds::WyrmHide, 1, 5);
    Fight->Harm.Hurt(Enemy(0), 22);
    EXPECT_EQ(PoolOf(Enemy(0)), before - 2);
    // A hurt that does nothing still shows a number, namely 0.
    EXPECT_EQ(Enemy(0).Staging.DamageFloat, 0);
}

TEST_F(FightHarmTest, NobodyIsToldOfThePoisonOfOneWhoHasFallen)
{
    ActorConditions& conditions = *Session->Party.ConditionsOf(Member(0).Character);
    const auto isToTell = [&] {
        return Session->Story.GetGlobalValue(
            ConditionAnnouncements::FlagFor(Member(0).Character, ActorCondition::Poisoned));
    };
    ConditionEngine::Apply(conditions, ActorCondition::Poisoned, 20, nullptr, nullptr, true);
    // The poison must really be waiting to be told, or the kill would have nothing to take back.
    ASSERT_EQ(isToTell(), 1);
    Fight->Harm.Kill(Member(0), CombatEncounter::Fall::Shown);
    EXPECT_EQ(isToTell(), 0);
    EXPECT_EQ(conditions[ActorCondition::NearDeath], ActorConditions::MaxRank);
}

TEST_F(FightHarmTest, AQuarrelIsSpentAndMayHitAnother)
{
    Combatant& shooter = Member(1);
    Put(shooter, {3, 0});
    const int quarrels = Fight->Fighters.QuarrelsOf(shooter, Quarrels::AnyKind);
    // Two quarrels are shot below.
    ASSERT_GT(quarrels, 1);
    const int kind = Fight->Shots.KindFor(shooter, Quarrels::AnyKind);

    // The first member leaves column 3, where he would stand between the shooter and the enemy.
    Put(Member(0), {0, 3});
    const int before = PoolOf(Enemy(0));
    Roll({0});
    EXPECT_TRUE(Fight->Shots.Shoot(shooter, Enemy(0), kind));
    EXPECT_LT(PoolOf(Enemy(0)), before);
    EXPECT_EQ(shooter.Staging.FlightTo, (RosterIdentity{0, false}));

    Put(Enemy(0), {3, 9});
    for (const int column : {0, 1, 2, 4, 5, 6, 7}) { // wherever it goes, somebody stands there
        // The party holds pointers, so the reference to the shooter stays good while the list
        // grows. Column 3 is left open, which keeps the straight line to the target clear.
        Fight->State.Encounter.Party.push_back(std::make_shared<Combatant>());
        Fight->State.Encounter.Party.back()->Cell = {column, 8};
    }
    const int still = PoolOf(Enemy(0));
    // The 99 misses the one aimed at, and the next 0 hits somebody else. Shoot still answers true,
    // though the enemy has lost nothing.
    Roll({99, 0, 0});
    EXPECT_TRUE(Fight->Shots.Shoot(Member(1), Enemy(0), kind));
    EXPECT_EQ(PoolOf(Enemy(0)), still);
    EXPECT_EQ(Fight->Fighters.QuarrelsOf(shooter, Quarrels::AnyKind), quarrels - 2);
}

TEST_F(FightHarmTest, WhatFloatsIsToldAndRemembered)
{
    GameOptions::Enhanced.Set(true); // or nobody reads it
    Fight->State.Log.Clear();
    const auto last = [&] {
        const auto lines = Fight->State.Log.Last(1, Fight->State.Log.Count());
        return lines.empty() ? "" : lines.back();
    };
    Roll({99});
    Fight->Blows.Strike(Member(0), Enemy(0), MeleeAttack::Swing);
    // The blow alone doesn't put this line in the log; it comes when the number is noted as seen,
    // and a 0 after a missed swing is told as a miss.
    Fight->Harm.NoteFloatedDamage(Enemy(0), 0);
    EXPECT_EQ(last(), Fight->Fighters.NameOf(Member(0)) + " swings at A: a miss");
    Fight->Harm.Hurt(Enemy(0), 500);
    Fight->Harm.NoteFloatedDamage(Enemy(0), 500);
    EXPECT_EQ(last(), Fight->Fighters.FullNameOf(Enemy(0)) + " falls");
    Fight->Harm.NoteFloatedDamage(Enemy(0), -9); // it is healed
    // Healing doesn't take anything off the damage that was seen: it stays 500 and doesn't become
    // 491.
    EXPECT_EQ(Enemy(0).DamageSeen, 500);
    // Both hurts fall within this one deed, so 3 and 4 are shown as a single 7.
    const DeedScope storm(Fight->State, &Member(0), FloatCause::Cast);
    Fight->Harm.Hurt(Enemy(1), 3);
    Fight->Harm.Hurt(Enemy(1), 4);
    EXPECT_EQ(Enemy(1).Staging.DamageFloat, 7) << "all that one deed does is one number";
    Fight->Harm.NoteFloatedDamage(Member(0), -4);
    EXPECT_EQ(last(), Fight->Fighters.NameOf(Member(0)) + " gains 4");
    Member(0).Staging.DamageFloatCause = FloatCause::Cast; // by a cannon
    Fight->Harm.NoteFloatedDamage(Member(0), 7);
    EXPECT_EQ(last(), Fight->Fighters.NameOf(Member(0)) + ": 7 damage");
}

TEST_F(FightHarmTest, OldMinersRiseWhenThereIsRoom)
{
    CombatEncounter& fight = Fight->State.Encounter;
    CombatGrid& grid = Fight->State.Board.Grid;
    Combatant& fallen = Enemy(0);
    // The kind is set before the blow, because the countdown of 4 starts when he falls.
    fallen.Creature = CreatureIds::RisingGravewalker;
    Roll({0});
    Fight->Blows.Strike(Member(0), fallen, MeleeAttack::Thrust, 1000);
    ASSERT_TRUE(fallen.IsDead());
    ASSERT_EQ(fallen.RevivalCountdown, 4);
    // This makes DamageSeen 1000, so the 0 further down shows that rising clears it.
    Fight->Harm.NoteFloatedDamage(fallen, 1000);
    EXPECT_TRUE(Gravewalkers::EndRound(fight, grid).empty());
    EXPECT_EQ(fallen.RevivalCountdown, 4) << "none of them is in the fight";

    Enemy(1).Creature = CreatureIds::Gravewalker;
    // With another of them in the fight the 4 is counted down over four rounds. In the fifth
    // somebody stands on the cell and he has to wait; in the sixth it is free and he rises.
    for (int i = 0; i < 4; i++)
        EXPECT_TRUE(Gravewalkers::EndRound(fight, grid).empty());
    Put(Member(0), fallen.Cell);
    EXPECT_TRUE(Gravewalkers::EndRound(fight, grid).empty());
    Put(Member(0), {0, 0});
    EXPECT_EQ(Gravewalkers::EndRound(fight, grid), std::vector{&fallen});
    // He comes back as the other kind, with full Health, and holds his cell again.
    EXPECT_EQ(fallen.Creature, CreatureIds::Gravewalker);
    EXPECT_EQ(fallen.Health, Stat(fallen, ActorAttribute::Health).Max);
    EXPECT_EQ(fallen.DamageSeen, 0) << "in this life";
    EXPECT_FALSE(fallen.Death);
    EXPECT_TRUE(grid.IsOccupied(fallen.Cell));
    EXPECT_EQ(fight.EnemiesAlive(), 2);
}
