/*
 * Checks what a fighter is judged able to do and how a creature's figures are rolled.
 * MonsterProfile::Of combines the combatant with facts handed in from outside, where the template
 * of its kind, if there is one, goes before its own stats. MonsterStatRoll turns the ranges of
 * such a template into stats and patterns.
 */
#include "game/combat/rules/monsters/MonsterProfile.hpp"
#include "game/combat/rules/monsters/MonsterStatRoll.hpp"
#include "game/records/creatures/CreatureIds.hpp"
#include "game/records/creatures/Creatures.hpp"
#include "tests/support/ScriptedDice.hpp"

using namespace Quillmere;

namespace {

// The percentages further down are reckoned from 5 of 20 and 6 of 20. The two accuracies stand for
// what somebody has learned, with 0 for nothing.
ActorStats Stats(int crossbow, int casting)
{
    ActorStats stats;
    stats[ActorAttribute::Health] = {.Base = 5, .Max = 20};
    stats[ActorAttribute::Stamina] = {.Base = 6, .Max = 20};
    stats[ActorAttribute::AccuracyCrossbow].Base = static_cast<std::uint8_t>(crossbow);
    stats[ActorAttribute::AccuracyCasting].Base = static_cast<std::uint8_t>(casting);
    return stats;
}

TEST(MonsterProfile, WhatSomebodyCanDo)
{
    const MonsterStats shooter{.AccuracyCrossbow = {40, 50}, .FleeThreshold = {8, 8}};
    const MonsterStats caster{.AccuracyCasting = {40, 50}, .FleeThreshold = {8, 8}};
    const ActorStats learned = Stats(30, 30);
    const ActorStats unlearned = Stats(0, 0);
    // With a template the learned stats don't count: the caster casts with an accuracy of 0, and
    // the shooter doesn't cast with 30. Without one they decide. A summoned fighter gets neither
    // the spells nor the flee threshold of its template, and FenDrossik shoots with no loaded
    // crossbow. MagicFlows counts as true when left out, or the member couldn't cast.
    const struct {
        const char* what;
        int partySlot, creature;
        MonsterProfile::Facts facts;
        bool casts, shoots;
        int fleeThreshold = 0;
    } cases[] = {
        {"a caster", 0, 1, {.Stats = &unlearned, .Template = &caster, .HasLoadedCrossbow = true}, true, false, 8},
        {"one that was called", 0, 1, {.Stats = &learned, .Template = &caster, .IsSummoned = true}, false, false},
        {"a shooter", 0, 1, {.Stats = &learned, .Template = &shooter, .HasLoadedCrossbow = true}, false, true, 8},
        {"without quarrels", 0, 1, {.Stats = &learned, .Template = &shooter}, false, false, 8},
        {"needs none", 0, CreatureIds::FenDrossik, {.Stats = &learned, .Template = &shooter}, false, true, 8},
        {"a kind that nobody knows", 0, 1, {.Stats = &learned, .HasLoadedCrossbow = true}, true, true},
        {"the same, unlearned", 0, 1, {.Stats = &unlearned, .HasLoadedCrossbow = true}, false, false},
        {"a member", 1, 1, {.Stats = &learned, .HasLoadedCrossbow = true}, true, true},
        {"where no magic flows", 1, 1, {.Stats = &learned, .MagicFlows = false}, false, false},
        {"a decoy", 0, -1, {}, false, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Combatant who;
        who.PartySlot = c.partySlot;
        who.Creature = c.creature;
        const auto profile = MonsterProfile::Of(who, c.facts);
        EXPECT_EQ(profile.CanCastSpells, c.casts);
        EXPECT_EQ(profile.CanShoot, c.shoots);
        EXPECT_EQ(profile.FleeThreshold, c.fleeThreshold);
    }
}

TEST(MonsterProfile, InPercent)
{
    const ActorStats stats = Stats(0, 0);
    Combatant who;
    const auto profile = MonsterProfile::Of(who, {.Stats = &stats});
    EXPECT_EQ(profile.HealthPercent, 25);
    EXPECT_EQ(profile.StaminaPercent, 30);
    // Both together are 11 of 40, or 27.5 percent, and the fraction is dropped.
    EXPECT_EQ(profile.PoolPercent, 27);
    EXPECT_EQ(MonsterProfile::Of(who, {}).PoolPercent, 100) << "who has no such thing is fresh";
}

TEST(MonsterProfile, ItsOwnPatternsComeFirst)
{
    const MonsterStats kind{.SpellcastPattern = {1, 9}, .CrossbowPattern = {2, 9}, .MeleeMovePattern = {3, 9}};
    Combatant who;
    // The lower end of each range in the template counts, so {1, 9} gives 1. Patterns set on the
    // combatant itself win over them.
    EXPECT_EQ(MonsterProfile::Of(who, {.Template = &kind}).Patterns, (MonsterPatterns{1, 2, 3}));
    who.AiPatterns = {4, 5, 6};
    EXPECT_EQ(MonsterProfile::Of(who, {.Template = &kind}).Patterns, (MonsterPatterns{4, 5, 6}));
}

TEST(MonsterStatRoll, DrawsOnlyWhereThereIsAChoice)
{
    const MonsterStats kind{
        .Health = {10, 20}, .Stamina = {5, 5}, .Speed = {7, 3}, .Defense = {300, 310}, .CrossbowPattern = {1, 8}};
    // The 10 lifts Health from its lower end of 10 to 20, and the 7 lifts the crossbow pattern
    // from 1 to 8. Equal ends use no roll. Speed, with its ends reversed, comes out as 3, and
    // Defense stops at 255, the most that a byte holds.
    ScriptedDice dice({10, 0, 7});
    const ActorStats stats = MonsterStatRoll::Abilities(kind, dice);
    EXPECT_EQ(stats[ActorAttribute::Health], (ActorStat{.Base = 20, .Max = 20}));
    EXPECT_EQ(stats[ActorAttribute::Stamina].Base, 5);
    EXPECT_EQ(stats[ActorAttribute::Speed].Base, 3);
    EXPECT_EQ(stats[ActorAttribute::Defense].Base, 255);
    EXPECT_EQ(MonsterStatRoll::Patterns(kind, dice), (MonsterPatterns{0, 8, 0}));
}

} // namespace
