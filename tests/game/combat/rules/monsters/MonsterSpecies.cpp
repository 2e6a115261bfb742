/*
 * Checks the habits that belong to particular creatures, and the choice of a blow at close
 * quarters. A row sets the monster's kind and its distance from a single opponent, scripts the
 * rolls, and names the action with the figure that goes with it. The second test asks MonsterBlow
 * directly and needs no scene.
 */
#include "game/combat/rules/monsters/MonsterBlow.hpp"
#include "game/records/creatures/CreatureIds.hpp"
#include "tests/game/combat/rules/monsters/MonsterScene.hpp"

using namespace Quillmere;

namespace {

TEST(MonsterSpecies, WhatEachDoes)
{
    using enum AiAction;
    // Dread casts Cloudbrand on 49, Emberlash on 79 and waits on 80. For BulldrakeWyvern the
    // second roll picks the strike, 2 for the heavy and 3 for the light one, while ConjuredShooter
    // strikes heavily on 3 too. Both heavy figures fit 20 plus the last roll: 29 with a 9, 20 with
    // a 0.
    const struct {
        const char* what;
        int creature, distance;
        std::vector<int> rolls;
        AiAction action;
        int figure; // the damage of a strike, the kind of a quarrel, or the spell
    } cases[] = {
        {"in reach", CreatureIds::VorrGash, 1, {0}, MeleeOrMove, 0},
        {"throws a stone", CreatureIds::VorrGash, 4, {3}, Shoot, Quarrels::ThrownRockKind},
        {"or casts", CreatureIds::VorrGash, 4, {4}, Cast, SpellIds::Emberlash},
        {"in reach", CreatureIds::Dread, 1, {0}, MeleeOrMove, 0},
        {"casts", CreatureIds::Dread, 4, {49}, Cast, SpellIds::Cloudbrand},
        {"casts", CreatureIds::Dread, 4, {79}, Cast, SpellIds::Emberlash},
        {"waits", CreatureIds::Dread, 4, {80}, Rest, 0},
        {"a heavy strike", CreatureIds::BulldrakeWyvern, 4, {50, 2, 9}, Shoot, 29},
        {"a light one", CreatureIds::BulldrakeWyvern, 4, {50, 3, 4}, Shoot, 8},
        {"never a light one", CreatureIds::ConjuredShooter, 4, {50, 3, 0}, Shoot, 20},
        {"goes near", CreatureIds::BulldrakeWyvern, 4, {49, 0}, MeleeOrMove, 0},
        {"strikes from afar", CreatureIds::ConjuredStriker, 2, {19}, Shoot, 34},
        {"needs room for it", CreatureIds::ConjuredStriker, 1, {}, Retreat, 0},
        {"throws a stone", CreatureIds::TorGiant, 3, {5}, Shoot, Quarrels::ThrownRockKind},
        {"drops it", CreatureIds::TorGiant, 3, {4}, MeleeOrMove, 0},
        {"has no room for it", CreatureIds::TorGiant, 2, {5}, MeleeOrMove, 0},
        {"one of three strikes", CreatureIds::ServitorOfMorvalde, 3, {0, 19}, Shoot, 17}, // 34 at half its health
        {"another", CreatureIds::ServitorOfMorvalde, 3, {2, 0}, Shoot, 3},
        {"has no room for it", CreatureIds::ServitorOfMorvalde, 2, {}, MeleeOrMove, 0},
        {"poisons", CreatureIds::WindElemental, 2, {29}, Shoot, 74},
        {"in reach", CreatureIds::WindElemental, 1, {}, MeleeOrMove, 0},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(fmt::format("{}, {} cells away: {}", c.creature, c.distance, c.what));
        MonsterScene scene;
        // The monster stands at {4, 9}, so a distance of 4 puts the opponent at {4, 5}.
        Combatant& opponent = scene.AddMember({4, 9 - c.distance});
        scene.Monster.Creature = c.creature;
        // This halves the strike of ServitorOfMorvalde from 34 to 17, while ConjuredStriker still
        // does 34.
        scene.Profile.HealthPercent = 50;
        const MonsterDecision decision = scene.Decide(c.rolls);
        EXPECT_EQ(decision.Action, c.action);
        if (c.action != Retreat)
            EXPECT_EQ(decision.Target, &opponent);
        // A thrown stone comes without a Strike, so it is told by its quarrel kind.
        if (c.action == Shoot)
            EXPECT_EQ(decision.Strike ? decision.Strike->Damage : decision.QuarrelKind, c.figure);
        if (c.action == Cast)
            EXPECT_EQ(decision.SpellId, c.figure);
    }
}

TEST(MonsterBlow, Choose)
{
    // A first roll of 25 parries and 26 attacks. The second is held against both accuracies added
    // up: 40 and 10 let a 50 swing, while 51 thrusts. With a speed of 1 even a 0 doesn't swing.
    // Dread gets its swing from a single roll.
    const struct {
        const char* what;
        MonsterBlow::Striker striker;
        std::vector<int> rolls;
        MonsterBlow blow;
    } cases[] = {
        {"parries", {.Speed = 4}, {25}, {}},
        {"swings well", {.Speed = 4, .AccuracyMelee = 40, .SwingAccuracy = 10}, {26, 50}, {MeleeAttack::Swing}},
        {"doesn't", {.Speed = 4, .AccuracyMelee = 40, .SwingAccuracy = 10}, {26, 51}, {MeleeAttack::Thrust}},
        {"has no time", {.Speed = 1, .AccuracyMelee = 99}, {26, 0}, {MeleeAttack::Thrust}},
        {"needs no weapon", {.Creature = CreatureIds::Dread}, {24}, {MeleeAttack::Swing, 49}},
    };
    for (const auto& c : cases) {
        ScriptedDice dice(c.rolls);
        EXPECT_EQ(MonsterBlow::Choose(c.striker, dice), c.blow) << c.what;
    }
}

} // namespace
