/*
 * Runs the rules of an encounter on hand-made fighters: who acts next, what a new round resets,
 * what a death leaves behind, when the fight is over and where fighters look. Within a round,
 * PickNext and EndTurn alternate until nobody is left to pick; BeginRound then makes fighters
 * ready again. Kill does more than empty the health, as it also settles effects, death order and
 * the occupied cell. Two smaller tests cover what is known of enemies and how long a hit reaction
 * lasts.
 */
#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/rules/EnemyKnowledge.hpp"
#include "game/combat/rules/blows/HitReaction.hpp"
#include "game/combat/rules/board/CombatGrid.hpp"
#include "game/records/creatures/CreatureIds.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// A fight of members and enemies with these speeds.
struct Fight : CombatEncounter {
    // Members get slots from 1 upward and enemies get none. A fighter added to Party later isn't
    // given a slot either, and IsOver doesn't count him.
    Fight(std::initializer_list<int> members, std::initializer_list<int> enemies)
    {
        int slot = 0;
        for (const int speed : members)
            Add(Party, speed).PartySlot = ++slot;
        for (const int speed : enemies)
            Add(Enemies, speed);
    }

    // The reference stays good when the vector grows, because the fighter himself lives behind a
    // shared pointer.
    Combatant& Add(std::vector<CombatantPtr>& side, int speed)
    {
        side.push_back(std::make_shared<Combatant>());
        side.back()->Speed = speed;
        side.back()->Health = 10;
        return *side.back();
    }
};

// Speeds tie at 5 and at 3, and both times the enemy goes before the member. Speed 0 still gets a
// turn, at the very end. Parry, set beforehand, must be gone once its owner is picked.
TEST(CombatEncounter, TheFastestActsFirstAndOfTwoTheLater)
{
    Fight fight({5, 3}, {5, 0, 3});
    fight.Enemies[1]->Set(CombatantFlags::Parry);
    std::vector<const Combatant*> order;
    while (Combatant* next = fight.PickNext()) {
        EXPECT_FALSE(next->Has(CombatantFlags::Parry));
        order.push_back(next);
        fight.EndTurn();
    }
    EXPECT_EQ(order,
              (std::vector<const Combatant*>{fight.Enemies[0].get(), fight.Party[0].get(), fight.Enemies[2].get(),
                                             fight.Party[1].get(), fight.Enemies[1].get()}));
    EXPECT_TRUE(fight.RoundComplete());
}

TEST(CombatEncounter, ARoundBegins)
{
    Fight fight({4, 4, 4}, {4, 4});
    CombatGrid grid;
    Combatant& decoy = fight.Add(fight.Party, 0);
    decoy.Cell = {2, 2};
    grid.SetOccupied(decoy.Cell, true);
    fight.Effects.Register(decoy, 1, 5, 1);
    fight.Kill(*fight.Party[0], CombatEncounter::Fall::Shown, nullptr);
    fight.Party[1]->Set(CombatantFlags::Fleeing);
    fight.Enemies[0]->Set(CombatantFlags::DefendCommand);
    fight.Enemies[0]->Target = fight.Party[0].get();
    // Fleeing keeps a member from being made ready, but not an enemy.
    fight.Enemies[1]->Set(CombatantFlags::Fleeing);
    // With Ready cleared on all of them, any Ready seen below was set by BeginRound.
    for (Combatant* combatant : fight.AllCombatants())
        combatant->Clear(CombatantFlags::Ready);

    // The grid is handed over so that the decoy, dying as its effect runs out, gives up its cell.
    fight.BeginRound(&grid);
    EXPECT_FALSE(fight.Party[0]->Has(CombatantFlags::Ready)) << "dead";
    EXPECT_FALSE(fight.Party[1]->Has(CombatantFlags::Ready)) << "flees";
    EXPECT_TRUE(fight.Party[2]->CanTakeTurn());
    EXPECT_TRUE(fight.Enemies[1]->CanTakeTurn()) << "flees on";
    EXPECT_FALSE(fight.Enemies[0]->Has(CombatantFlags::DefendCommand));
    EXPECT_EQ(fight.Enemies[0]->Target, nullptr) << "it's dead";
    EXPECT_TRUE(decoy.IsDead()) << "its time is over";
    EXPECT_FALSE(grid.IsOccupied(decoy.Cell));
}

// Creature, flags and fall decide together. An unseen troll leaves no corpse, a Dread is removed
// even with AiSummon set, and creature 56 is Unsummoned with that flag but merely removed without
// it.
TEST(CombatEncounter, Deaths)
{
    const struct {
        const char* what;
        int creature;
        CombatantFlags flags;
        CombatEncounter::Fall fall;
        DeathOutcome outcome;
    } cases[] = {
        {"a body", CreatureIds::Troll, {}, CombatEncounter::Fall::Shown, DeathOutcome::LeavesCorpse},
        {"unseen", CreatureIds::Troll, {}, CombatEncounter::Fall::Unseen, DeathOutcome::RemovedFromField},
        {"vanishes", CreatureIds::Dread, CombatantFlags::AiSummon, CombatEncounter::Fall::Shown,
         DeathOutcome::RemovedFromField},
        {"was called", 56, CombatantFlags::AiSummon, CombatEncounter::Fall::Shown, DeathOutcome::Unsummoned},
        {"came by itself", 56, {}, CombatEncounter::Fall::Shown, DeathOutcome::RemovedFromField},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Fight fight({1}, {1, 1});
        Combatant& dying = *fight.Enemies[0];
        dying.Creature = c.creature;
        dying.Flags = c.flags;
        fight.Effects.Register(dying, 3, 1, 5);
        EXPECT_EQ(fight.Kill(dying, c.fall, nullptr), c.outcome);
        EXPECT_EQ(dying.Health, 0);
        EXPECT_EQ(fight.Effects.InUse(), 0);
        EXPECT_EQ(dying.Staging.DeathShown, c.fall == CombatEncounter::Fall::Unseen);

        fight.Kill(*fight.Enemies[1], c.fall, nullptr);
        // A second Kill must not hand out a new number: this one keeps 1, and the other enemy has
        // 2.
        fight.Kill(dying, c.fall, nullptr);
        EXPECT_EQ(dying.Staging.DeathOrder, 1) << "one dies once";
        EXPECT_EQ(fight.Enemies[1]->Staging.DeathOrder, 2);
        EXPECT_TRUE(fight.IsOver());
        EXPECT_EQ(fight.LastFallenMember, nullptr);
    }
}

TEST(CombatEncounter, ABodyTakesNoRoomFromWhoStandsOnIt)
{
    Fight fight({1}, {1});
    CombatGrid grid;
    const BoardCell cell{3, 3};
    fight.Enemies[0]->Cell = cell;
    fight.Kill(*fight.Enemies[0], CombatEncounter::Fall::Shown, &grid);
    fight.Party[0]->Cell = cell;
    grid.SetOccupied(cell, true);
    // The first Kill came before the member stepped here. Repeating it for the same body must not
    // clear the mark that is now his.
    fight.Kill(*fight.Enemies[0], CombatEncounter::Fall::Shown, &grid);
    EXPECT_TRUE(grid.IsOccupied(cell));
}

TEST(CombatEncounter, IsOverWhenASideHasLost)
{
    Fight fight({1, 1}, {1});
    fight.Add(fight.Party, 1); // a creature that was called doesn't count
    EXPECT_FALSE(fight.IsOver());
    fight.ObjectiveExitRow = 12;
    fight.Kill(*fight.Enemies[0], CombatEncounter::Fall::Shown, nullptr);
    EXPECT_FALSE(fight.IsOver()) << "the exit is far";
    // Party[2] has no slot, so his reaching row 12 doesn't end the fight; a single member with a
    // slot is enough.
    fight.Party[2]->Cell.Row = 12;
    EXPECT_FALSE(fight.IsOver());
    fight.Party[1]->Cell.Row = 12;
    EXPECT_TRUE(fight.IsOver());

    fight.Party[1]->Cell.Row = 0;
    fight.Kill(*fight.Party[1], CombatEncounter::Fall::Shown, nullptr);
    EXPECT_FALSE(fight.IsOver());
    // The called creature is still alive and on the exit row, yet the fight ends once both members
    // are dead.
    fight.Kill(*fight.Party[0], CombatEncounter::Fall::Shown, nullptr);
    EXPECT_TRUE(fight.IsOver());
    EXPECT_EQ(fight.LastFallenMember, fight.Party[0].get());
}

TEST(CombatEncounter, TheyFaceTheirTarget)
{
    Fight fight({1}, {1, 1, 1});
    Combatant& hero = *fight.Party[0];
    hero.Cell = {3, 3};
    fight.Enemies[0]->Cell = {7, 4};
    fight.Enemies[1]->Cell = {1, 2};
    fight.Enemies[2]->Cell = {5, 1}; // as near as the one before
    // Without a target he turns to the nearest enemy, and of two equally near to the first: 2
    // columns and 1 row back gives octant 7. A target comes before nearness, so the far enemy at 4
    // columns and 1 row onward then gives 3.
    fight.FaceTarget(hero);
    EXPECT_EQ(hero.FacingOctant, 7);
    hero.Target = fight.Enemies[0].get();
    fight.FaceTarget(hero);
    EXPECT_EQ(hero.FacingOctant, 3);
    // This enemy lies exactly on a diagonal, and Quarters turns that into the straight direction
    // 0.
    CombatEncounter::FaceToward(hero, *fight.Enemies[2], CombatEncounter::Facing::Quarters);
    EXPECT_EQ(hero.FacingOctant, 0);
    CombatEncounter::FaceToward(hero, hero, CombatEncounter::Facing::Octants);
    EXPECT_EQ(hero.FacingOctant, 0);
}

TEST(CombatEncounter, WhoOutlivesItPointsAtNobody)
{
    // The inner scope destroys the fight while this fighter lives on. His plain pointers to an
    // enemy must be null by then, or they would dangle.
    CombatantPtr kept;
    {
        Fight fight({1}, {1});
        kept = fight.Party[0];
        kept->Target = kept->Staging.DamageFloatBy = fight.Enemies[0].get();
    }
    EXPECT_EQ(kept->Target, nullptr);
    EXPECT_EQ(kept->Staging.DamageFloatBy, nullptr);
}

TEST(EnemyKnowledge, KeepsEnemiesApart)
{
    EnemyKnowledge knowledge;
    knowledge.Learn(EnemyIndex{1}, ActorAttribute::Defense);
    EXPECT_TRUE(knowledge.Knows(EnemyIndex{1}, ActorAttribute::Defense));
    EXPECT_FALSE(knowledge.Knows(EnemyIndex{1}, ActorAttribute::Speed));
    EXPECT_FALSE(knowledge.Knows(EnemyIndex{0}, ActorAttribute::Defense));
    EXPECT_FALSE(knowledge.Inspected(EnemyIndex{0}));
}

// Two ticks end the reaction and leave only Ready; a third must not push the timer below 0.
TEST(HitReaction, LastsForTwoDrawings)
{
    Combatant struck;
    HitReaction::Begin(struck, HitReaction::StormRemap);
    HitReaction::Tick(struck);
    EXPECT_TRUE(struck.Has(CombatantFlags::Knockback));
    HitReaction::Tick(struck);
    EXPECT_EQ(struck.Flags, CombatantFlags::Ready);
    HitReaction::Tick(struck);
    EXPECT_EQ(struck.Staging.HitReactionTimer, 0);
}

} // namespace
