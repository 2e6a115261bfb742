/*
 * Checks how a caster picks its spell and its target. It has eight tries, each begun by a roll
 * that may turn it down, and a try that is taken up can use further rolls of its own. If all fail,
 * a last roll decides between a few steps nearer and a rest. The scripted rolls follow this order,
 * so a change to the number of tries or rolls shifts everything after it.
 */
#include "game/records/creatures/CreatureIds.hpp"
#include "tests/game/combat/rules/monsters/MonsterScene.hpp"

using namespace Quillmere;

namespace {

/// A caster who tries whatever its rolls allow: help first, then something else, then whoever casts.
struct CasterScene : MonsterScene {
    CasterScene()
    {
        // Profile refers to the entry in Profiles, so these settings reach the resolver.
        Profile.CanCastSpells = true;
        Profile.CastingSkill = 100;
        Profile.Patterns.Spellcast = 2; // at anyone, help, at casters, ...
    }
};

TEST(MonsterSpells, TooNear)
{
    CasterScene scene;
    // This is diagonally beside the monster at {4, 9}, which draws back before any spell is rolled
    // for.
    scene.AddMember({5, 8});
    EXPECT_EQ(scene.Decide({}).Action, AiAction::Retreat);
}

TEST(MonsterSpells, WhichOne)
{
    CasterScene scene;
    Combatant& opponent = scene.AddMember({4, 5});
    // Spell 4 can't be cast and 2 isn't martial, so neither comes up. Of the rest 3 is tried
    // first, then 0, and 1 with its TargetingType comes last.
    scene.Spells.Spells = {
        {0, {.IsMartial = true}},  {1, {.IsMartial = true, .TargetingType = 1}},
        {2, {.IsMartial = false}}, {3, {.IsMartial = true}},
        {4, {.IsMartial = true}},
    };
    scene.Castable = {0, 1, 2, 3};
    const struct {
        const char* what;
        std::vector<int> coins;
        int spell;
    } cases[] = {
        {"from the last on, and each that flies has a coin", {0, 0}, 3},
        {"the next", {0, 1, 0, 0}, 0},
        {"then one that needs no aim", {1, 1, 1, 1, 0}, 1},
    };
    for (const auto& c : cases) {
        std::vector<int> rolls = c.coins;
        // The 0 in front takes up the first try, and the coins come after it.
        rolls.insert(rolls.begin(), 0);
        EXPECT_EQ(scene.Decide(rolls).SpellId, c.spell) << c.what;
    }
    scene.Fight.Effects.Register(opponent, 3, 1, 5);
    EXPECT_EQ(scene.Decide({0, 0, 0, 0, 0}).SpellId, 0) << "the other one lies on him already";
}

TEST(MonsterSpells, AimedWhereFriendsStand)
{
    CasterScene scene;
    scene.Profile.CastingSkill = 25; // keeps 3 cells away from friends
    scene.AddMember({4, 5});
    // The friend stands one cell from the opponent, well within those 3, so spell 0 is left out
    // and spell 1 with its TargetingType is cast instead.
    scene.Add(scene.Fight.Enemies, {3, 5});
    scene.Spells.Spells = {{0, {.IsMartial = true}}, {1, {.IsMartial = true, .TargetingType = 1}}};
    scene.Castable = {0, 1};
    const MonsterDecision decision = scene.Decide({0, 0});
    EXPECT_EQ(decision.SpellId, 1);
    EXPECT_TRUE(decision.RollsToHit);
}

TEST(MonsterSpells, WhoeverItStruckBeforeStaysItsTargetWhenAllAreTooFar)
{
    CasterScene scene;
    scene.AddMember({4, 1});
    Combatant& struck = scene.AddMember({0, 0});
    scene.Monster.Target = &struck;
    scene.Profile.PoolPercent = 41;
    // Nothing is castable, so the 0 begins a try that finds no spell, the seven 99s turn down the
    // others, and 11 is the last roll.
    EXPECT_EQ(scene.Decide({0, 99, 99, 99, 99, 99, 99, 99, 11}).Target, &struck);
}

TEST(MonsterSpells, HelpForAFriend)
{
    const struct {
        const char* what;
        std::set<int> castable;
        int opponentsHealth, roll, friendsHealth;
        bool isWarded;
        int spell;
    } cases[] = {
        {"heals while the party is weak", {6, 7}, 10, 11, 50, false, 7},
        {"else protects", {6, 7}, 10, 10, 50, false, 6},
        {"what can't be done", {6}, 10, 79, 50, false, 6},
        {"its side is protected", {6}, 10, 79, 50, true, -1},
        {"nobody is hurt", {6, 7}, 10, 79, 100, false, -1},
    };
    for (const auto& c : cases) {
        CasterScene scene;
        scene.AddMember({4, 5}).Health = c.opponentsHealth;
        Combatant& hurt =
            scene.Add(scene.Fight.Enemies, {7, 12}, {.HealthPercent = c.friendsHealth, .PoolPercent = 50});
        scene.Castable = c.castable;
        // The ward lies on the monster and not on the hurt friend, yet it keeps the friend from
        // being protected as well.
        if (c.isWarded)
            scene.Fight.Effects.Register(scene.Monster, SpellIds::WardensRefuge, 5, 5);
        // The 91 turns down the first try and the 0 takes up the second, the one for help. When
        // that yields no spell, six more refusals make up the eight tries before the last roll.
        std::vector<int> rolls{91, 0, c.roll};
        if (c.spell == -1)
            rolls.insert(rolls.end(), {91, 91, 91, 91, 91, 91, 11});
        const MonsterDecision decision = scene.Decide(rolls);
        EXPECT_EQ(decision.SpellId, c.spell) << c.what;
        EXPECT_EQ(decision.Target == &hurt, c.spell != -1) << c.what;
    }
}

TEST(MonsterSpells, AFriendWhomNothingHealsIsPassedOver)
{
    for (const int spell : {SpellIds::DawnBlessing, SpellIds::WardensRefuge}) {
        CasterScene scene;
        scene.AddMember({4, 5}).Health = 10;
        constexpr MonsterProfile hurt{.HealthPercent = 50, .PoolPercent = 50};
        MonsterProfile sick = hurt;
        sick.CanBeHealed = false;
        // The sick friend comes first in the list. Healing skips it for the second one, but
        // protection doesn't ask whether it can be healed and stays with the first.
        Combatant& first = scene.Add(scene.Fight.Enemies, {7, 12}, sick);
        Combatant& second = scene.Add(scene.Fight.Enemies, {6, 12}, hurt);
        scene.Castable = {spell};
        EXPECT_EQ(scene.Decide({91, 0, 11}).Target, spell == SpellIds::DawnBlessing ? &second : &first) << spell;
    }
}

TEST(MonsterSpells, ForThoseWhoFearThemMost)
{
    // An 11 lets the special spell through and a 10 lets it go. Gravewalker draws 9 while it
    // stands and 32 once it has fallen.
    const struct {
        const char* what;
        int creature;
        CombatantFlags flags;
        std::vector<int> rolls; // after the one that begins
        int spell;
    } cases[] = {
        {"a Gravewalker", CreatureIds::Gravewalker, {}, {11}, 9},
        {"let go once", CreatureIds::Gravewalker, {}, {10}, -1},
        {"one that has fallen", CreatureIds::Gravewalker, CombatantFlags::Dead, {11}, 32},
        {"one that rises", CreatureIds::RisingGravewalker, {}, {11}, -1},
        {"an elemental", CreatureIds::WindElemental, {}, {11}, 42},
        {"a wyvern", CreatureIds::HatchlingWyvern, {}, {11}, 41},
        {"one that flees", CreatureIds::HatchlingWyvern, CombatantFlags::Fleeing, {11}, -1},
    };
    for (const auto& c : cases) {
        CasterScene scene;
        Combatant& opponent = scene.AddMember({4, 5});
        opponent.Creature = c.creature;
        opponent.Set(c.flags);
        scene.Castable = {9, 32, 41, 42};
        std::vector<int> rolls = c.rolls;
        rolls.insert(rolls.begin(), 0);
        // One try is used up by now, so seven refusals follow before the last roll.
        if (c.spell == -1)
            rolls.insert(rolls.end(), {91, 91, 91, 91, 91, 91, 91, 11});
        EXPECT_EQ(scene.Decide(rolls).SpellId, c.spell) << c.what;
    }
}

TEST(MonsterSpells, WithoutOneItComesALittleNearer)
{
    const struct {
        const char* what;
        int pool, roll;
        BoardCell opponent;
        std::optional<int> steps; // none: it rests
    } cases[] = {
        {"near", 100, 11, {4, 5}, 1},
        {"far", 100, 11, {4, 0}, 3},
        {"weak", 40, -1, {4, 0}, {}},
        {"no mood", 100, 10, {4, 0}, {}},
    };
    for (const auto& c : cases) {
        CasterScene scene;
        scene.AddMember(c.opponent);
        scene.Profile.PoolPercent = c.pool;
        // Eight refusals use up the tries. At a pool of 40 it then rests and no further roll is
        // scripted; at 100 an 11 brings it nearer and a 10 doesn't. It goes 1 step towards
        // somebody 4 rows away, and 3 steps when it is 9 rows.
        std::vector<int> rolls(8, 99);
        if (c.roll >= 0)
            rolls.push_back(c.roll);
        const MonsterDecision decision = scene.Decide(rolls);
        EXPECT_EQ(decision.Action, c.steps ? AiAction::MeleeOrMove : AiAction::Rest) << c.what;
        EXPECT_EQ(decision.MaxSteps, c.steps) << c.what;
    }
}

} // namespace
