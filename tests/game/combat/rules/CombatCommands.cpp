/*
 * Checks the rules behind a player's commands without opening a fight: menu numbers become
 * commands, commands either spend the turn or wait for a target, and a click is then resolved into
 * a shot, a spell or nothing. The functions get plain values and return plain answers, so tables
 * of cases are enough. Where several things forbid an action, the order of the checks decides
 * which reason comes back.
 */
#include "game/combat/rules/CombatActions.hpp"
#include "game/combat/rules/CombatCapability.hpp"
#include "game/combat/rules/CombatTargetSelection.hpp"
#include "game/records/creatures/CreatureIds.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

// Command and help record are independent answers. Number 33 has both, 7 and 50 have only a help
// record, 22 has only a command, and 21 has neither.
TEST(CombatCommands, ForTheOldMenus)
{
    const struct {
        int action;
        CombatCommand command;
        std::optional<int> help;
    } cases[] = {
        {22, CombatCommand::CharacterScreen, {}},
        {33, CombatCommand::BackOrRetreat, 269},
        {30, CombatCommand::AutoResolve, 268},
        {14, CombatCommand::CapabilityLabel, {}},
        {7, CombatCommand::None, 261},
        {50, CombatCommand::None, 262},
        {21, CombatCommand::None, {}},
        {1, CombatCommand::Escape, {}},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(CombatCommands::For(c.action), c.command) << c.action;
        EXPECT_EQ(CombatCommands::HelpRecordFor(c.action), c.help) << c.action;
    }
}

// Shoot and Inspect don't spend the turn when chosen, because a target has to be picked first.
// BackOrRetreat doesn't either, though a retreat that fails takes the turn later.
TEST(CombatCommands, WhatFollows)
{
    using enum CombatTargetSelection::PendingMode;
    const struct {
        CombatCommand command;
        bool spendsTheTurn;
        CombatTargetSelection::PendingMode mode;
    } cases[] = {
        {CombatCommand::None, false, None},
        {CombatCommand::Rest, true, None},
        {CombatCommand::Defend, true, None},
        {CombatCommand::AutoResolve, true, None},
        {CombatCommand::Shoot, false, TargetSelection},
        {CombatCommand::Cast, false, None}, // first the player chooses a spell
        {CombatCommand::Inspect, false, InspectTarget},
        {CombatCommand::BackOrRetreat, false, None},
        {CombatCommand::Escape, false, None},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(CombatCommands::SpendsTheTurn(c.command), c.spendsTheTurn) << ToText(c.command);
        EXPECT_EQ(CombatTargetSelection::ModeFor(c.command), c.mode) << ToText(c.command);
    }
}

// The roll must be below 50, escape must be allowed, and nobody may be down; even a roll of 0
// doesn't outweigh the other two.
TEST(CombatRetreat, LeavesNobodyBehind)
{
    EXPECT_TRUE(CombatRetreat::Succeeds(49, true, false));
    EXPECT_FALSE(CombatRetreat::Succeeds(50, true, false));
    EXPECT_FALSE(CombatRetreat::Succeeds(0, false, false));
    EXPECT_FALSE(CombatRetreat::Succeeds(0, true, true));
}

// For a shot the order is terrain, crossbow, quarrels, a foe beside the shooter, skill. A row may
// break several rules at once: with a crossbow, no quarrels and a foe at distance 1 the answer is
// NoQuarrels. FenDrossik passes without crossbow or quarrels.
TEST(CombatCapability, TheFirstReasonCounts)
{
    using enum CombatCapability::ShootRefusal;
    const struct {
        const char* what;
        CombatCapability::Shooter shooter;
        CombatCapability::ShootRefusal refusal;
    } cases[] = {
        {"can", {.NearestOpponent = 2, .Quarrels = 1, .HasCrossbow = true, .CrossbowSkill = 1}, None},
        {"stands in fire", {.Terrain = CombatTerrain::Burning}, Terrain},
        {"has nothing", {.NearestOpponent = 1}, NoCrossbow},
        {"has no quarrels, though a foe is near", {.NearestOpponent = 1, .HasCrossbow = true}, NoQuarrels},
        {"a foe is near", {.NearestOpponent = 1, .Quarrels = 1, .HasCrossbow = true}, FoeAdjacent},
        {"never learnt it", {.Quarrels = 1, .HasCrossbow = true}, NoSkill},
        {"needs no weapon", {.NearestOpponent = 3, .Creature = CreatureIds::FenDrossik, .CrossbowSkill = 40}, None},
    };
    for (const auto& c : cases)
        EXPECT_EQ(CombatCapability::WhyNotShoot(c.shooter), c.refusal) << c.what;

    using CombatCapability::CastRefusal;
    using CombatCapability::WhyNotCast;
    // Each line down to the allowed one takes away the obstacle just named, so that the next in
    // order shows.
    EXPECT_EQ(WhyNotCast({CombatTerrain::Burning, 1, 0, 0, true}), CastRefusal::Terrain);
    EXPECT_EQ(WhyNotCast({CombatTerrain::Open, 1, 0, 0, true}), CastRefusal::ChapterGate);
    EXPECT_EQ(WhyNotCast({CombatTerrain::Open, 1, 0, 0}), CastRefusal::NoHealth);
    EXPECT_EQ(WhyNotCast({CombatTerrain::Open, 1, 0, 5}), CastRefusal::NotACaster);
    EXPECT_EQ(WhyNotCast({CombatTerrain::Open, 1, 9, 5}), CastRefusal::FoeAdjacent);
    EXPECT_EQ(WhyNotCast({CombatTerrain::Open, 2, 9, 5}), CastRefusal::None);
    // The same caster was allowed without the list. Now its smallest number is 5, and 5 health is
    // not enough for that.
    EXPECT_EQ(WhyNotCast({CombatTerrain::Open, 2, 9, 5}, std::array{5, 6}), CastRefusal::NoHealth);
}

// One who can shoot still calls a helper, but a wall or a crystal spell falls back to moving. One
// who can't shoot casts at a crystal even with no target under the pointer.
TEST(CombatTargetSelection, WhatAClickDoes)
{
    using namespace CombatTargetSelection;
    using enum Resolution;
    constexpr int foe = 0, ground = 5, helper = 6, crystal = 8; // whom or what a spell seeks
    const struct {
        const char* what;
        bool canShoot, hasTarget;
        int targetingType;
        Resolution resolution;
    } cases[] = {
        {"a shot", true, true, foe, Shoot},
        {"a shot at nobody", true, false, foe, RevertToMove},
        {"a spell", false, true, foe, CastAtTarget},
        {"a spell at nobody", false, false, foe, RevertToMove},
        {"a spell for a crystal", false, false, crystal, CastAtTarget},
        {"which one who shoots doesn't cast", true, false, crystal, RevertToMove},
        {"a wall", false, false, ground, CastAtGround},
        {"the same", true, false, ground, RevertToMove},
        {"a call", true, false, helper, CastAtGround},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(ResolveOnField(c.canShoot, c.hasTarget, c.targetingType), c.resolution) << c.what;
        // This click lies on the board, so Resolve must agree with ResolveOnField for every row.
        // At 140 instead of 139 the menu begins.
        EXPECT_EQ(Resolve(true, 5, 139, c.canShoot, c.hasTarget, c.targetingType), c.resolution) << c.what;
    }
    EXPECT_EQ(Resolve(false, 5, 139, false, true, foe), Pending) << "the pointer only moves";
    EXPECT_EQ(Resolve(true, 5, 140, false, true, foe), Pending) << "on the menu";
    EXPECT_EQ(Resolve(true, 1000, 139, false, true, foe), Pending) << "beside the board";
}

TEST(CombatTargetSelection, WhatAClickInspects)
{
    using namespace CombatTargetSelection;
    EXPECT_EQ(Inspect(0, true, true), Inspection::Inspected);
    EXPECT_EQ(Inspect(0, false, true), Inspection::Ignored) << "the pointer only moves";
    EXPECT_EQ(Inspect(0, true, false), Inspection::Ignored) << "nobody is there";
    // Beside the board a click cancels an inspection, whereas Resolve stays Pending there.
    EXPECT_EQ(Inspect(1000, true, true), Inspection::Cancelled) << "beside the board";
}

// Health and stamina are added and divided by 30: 80 gives 2, while 29 would give 0 but is raised
// to 1.
TEST(RestAction, HealsTheHealthy)
{
    EXPECT_EQ(RestAction::HealAmount(20, 9), 1);
    EXPECT_EQ(RestAction::HealAmount(40, 40), 2);
    EXPECT_EQ(RestAction::FirstBlockingCondition({}), std::nullopt);
    const int healing[] = {0, 0, 0, 0, 50, 0, 0};
    EXPECT_EQ(RestAction::FirstBlockingCondition(healing), std::nullopt);
    const int drunk[] = {0, 0, 0, 9, 50, 9, 0};
    EXPECT_EQ(RestAction::FirstBlockingCondition(drunk), ActorCondition::Drunk);

    // A left click defends from four fifths upward: 80 of 100 does, 79 doesn't, and 0 of 0 counts
    // as enough.
    EXPECT_TRUE(DefendAction::LeftClickDefends(80, 100));
    EXPECT_FALSE(DefendAction::LeftClickDefends(79, 100));
    EXPECT_TRUE(DefendAction::LeftClickDefends(0, 0));
}

} // namespace
