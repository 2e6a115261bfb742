/*
 * Checks whom a monster walks to, shoots at or casts at under its numbered patterns, and which
 * action comes out. A table row gives the pattern, the scripted dice and the party member
 * expected. Each row builds a new scene, sets one pattern in the monster's profile, hands the
 * rolls to Decide and compares the decision. Rows share no scene, because Decide writes its choice
 * into the monster and would colour the next one.
 */
#include "tests/game/combat/rules/monsters/MonsterScene.hpp"

using namespace Quillmere;

namespace {

/// Nobody of this party is like another one, so that each pattern has its favourite.
struct MixedParty : MonsterScene {
    // The initialisers run from top to bottom once the base scene stands, so the members are added
    // in the order written.
    Combatant* Near = &AddMember({4, 5});
    Combatant* Caster = &AddMember({0, 3}, {.PoolPercent = 100, .CanCastSpells = true});
    Combatant* Weak = &AddMember({1, 3}, {.PoolPercent = 50});
    Combatant* Shooter = &AddMember({2, 3}, {.PoolPercent = 100, .CanShoot = true});
    Combatant* Winner = &AddMember({3, 3});
    Combatant* Threatening = &AddMember({5, 3});
    Combatant* Fighting = &AddMember({6, 3});

    MixedParty()
    {
        // Winner points at a dead enemy and Fighting at a living one; besides their cells, that is
        // what tells these two apart.
        Combatant& fallen = Add(Fight.Enemies, {7, 12});
        fallen.Set(CombatantFlags::Dead);
        Winner->Target = &fallen;
        Threatening->Target = &Monster;
        Fighting->Target = &Add(Fight.Enemies, {7, 11});
        Profile.CastingSkill = Profile.CrossbowAccuracy = 100; // aims between friends, too
        // Slot 0 is the one spell in Castable, so the casting test can expect SpellId 0 in each
        // row.
        Spells.Spells[0] = {.IsMartial = true};
        Castable = {0};
    }
};
using Choice = Combatant* MixedParty::*;

TEST(MonsterPatterns, WhomTheyWalkTo)
{
    const struct {
        int pattern;
        // A pointer to member names somebody before there is a scene; scene.*c.favourite then
        // finds that one in the row's own party.
        Choice favourite;
        std::vector<int> rolls; // one who is fresh thinks of a rest, and goes on
        Choice next;            // when the first has fallen
        std::vector<int> rollsForNext;
    } cases[] = {
        {1, &MixedParty::Threatening, {0}, &MixedParty::Fighting, {0}},
        {2, &MixedParty::Near, {}, &MixedParty::Weak, {}},
        {3, &MixedParty::Caster, {}, &MixedParty::Threatening, {}},
        {4, &MixedParty::Weak, {}, &MixedParty::Winner, {}},
        {5, &MixedParty::Winner, {}, &MixedParty::Weak, {}},
        {6, &MixedParty::Threatening, {}, &MixedParty::Near, {0}},
        {7, &MixedParty::Shooter, {}, &MixedParty::Winner, {}},
        {8, &MixedParty::Threatening, {}, &MixedParty::Fighting, {}},
        {9, &MixedParty::Near, {}, &MixedParty::Caster, {}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.pattern);
        MixedParty scene;
        scene.Profile.Patterns.MeleeMove = c.pattern;
        const MonsterDecision decision = scene.Decide(c.rolls);
        EXPECT_EQ(decision.Action, AiAction::MeleeOrMove);
        EXPECT_EQ(decision.Target, scene.*c.favourite) << decision.Why;
        EXPECT_EQ(scene.Monster.Target, decision.Target);

        // The monster still holds this target, so the second decision has to let go of a dead one.
        // Under pattern 4 that is Weak, and Winner comes next.
        decision.Target->Set(CombatantFlags::Dead);
        EXPECT_EQ(scene.Decide(c.rollsForNext).Target, scene.*c.next);
    }
}

TEST(MonsterPatterns, WhomTheyShootAt)
{
    const struct {
        int pattern;
        // Some rolls stand on both sides of a limit: pattern 1 picks Weak at 90 but Threatening at
        // 91, and pattern 2 shoots at Fighting with 74 but defends with 75.
        std::vector<int> rolls;
        Choice target;
        // Rows that name no action expect a shot.
        AiAction action = AiAction::Shoot;
    } cases[] = {
        {1, {90}, &MixedParty::Weak},
        {1, {91, 0}, &MixedParty::Threatening},
        {2, {0, 75}, &MixedParty::Caster, AiAction::Defend},
        {2, {0, 74}, &MixedParty::Fighting}, // of two the later
        {3, {0}, &MixedParty::Threatening},
        {4, {0}, &MixedParty::Near},
        {5, {0, 75}, &MixedParty::Caster, AiAction::Defend},
        {6, {0}, &MixedParty::Caster},
        {7, {0}, &MixedParty::Caster},
        {8, {0}, &MixedParty::Threatening},
        {9, {0}, &MixedParty::Near, AiAction::MeleeOrMove},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.pattern);
        MixedParty scene;
        // It can shoot in each row, so under pattern 9 it walks or strikes by choice and not for
        // want of a weapon.
        scene.Profile.CanShoot = true;
        scene.Profile.Patterns.Crossbow = c.pattern;
        const MonsterDecision decision = scene.Decide(c.rolls);
        EXPECT_EQ(decision.Action, c.action);
        EXPECT_EQ(decision.Target, scene.*c.target) << decision.Why;
    }
}

TEST(MonsterPatterns, WhomTheyCastAt)
{
    const struct {
        int pattern;
        std::vector<int> rolls; // whether it tries, and a coin for the spell
        // The first roll can change the victim: under pattern 2, 90 leads to Near and 91 to
        // Caster.
        Choice target;
    } cases[] = {
        {1, {0, 79, 0, 0, 0}, &MixedParty::Threatening}, // it would help somebody first, but can't
        {2, {90, 0}, &MixedParty::Near},
        {2, {91, 0, 0, 0, 0}, &MixedParty::Caster},
        {3, {0, 0}, &MixedParty::Caster},
        {4, {0, 0}, &MixedParty::Weak},
        {5, {0, 0}, &MixedParty::Fighting},
        {6, {0, 0}, &MixedParty::Threatening},
        {7, {0, 0}, &MixedParty::Shooter},
        {8, {0, 0, 0}, &MixedParty::Near},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.pattern);
        MixedParty scene;
        scene.Profile.CanCastSpells = true;
        scene.Profile.Patterns.Spellcast = c.pattern;
        const MonsterDecision decision = scene.Decide(c.rolls);
        EXPECT_EQ(decision.Action, AiAction::Cast);
        EXPECT_EQ(decision.Target, scene.*c.target) << decision.Why;
        EXPECT_EQ(decision.SpellId, 0);
        // Whichever pattern chose the victim, the spell leaves no lasting target and needs no roll
        // to hit.
        EXPECT_TRUE(decision.ForgetsTarget);
        EXPECT_FALSE(decision.RollsToHit);
    }
}

} // namespace
