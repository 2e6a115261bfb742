/*
 * Checks the rules behind the menus, closing words, log and sounds of a fight. Most of them are
 * plain functions from numbers to numbers; the closing dialog reads a whole encounter, with its
 * flags, its order of deaths and whoever acted last. The log keeps its own lines but obeys a
 * switch of the options that is shared by the whole program.
 */
#include "game/combat/rules/CombatEncounter.hpp"
#include "game/combat/view/CombatMenuSlots.hpp"
#include "game/combat/view/CombatOutcomeDialog.hpp"
#include "game/combat/view/FightLog.hpp"
#include "game/combat/view/FightSounds.hpp"
#include "game/options/GameOptions.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(CombatMenuSlots, Quarrels)
{
    using namespace CombatMenuSlots;
    // The index is the kind, so this is five of kind 1 and two of kind 4. They are packed without
    // gaps into cells 3 and 6, and -1 fills the rest.
    const QuarrelCounts some{0, 5, 0, 0, 2};
    EXPECT_EQ(PackCells(some), (std::array{3, 6, -1, -1, -1, -1, -1, -1}));
    EXPECT_EQ(PageOfKind(4, some), 1);
    EXPECT_EQ(PageOfKind(2, some), 1);
    EXPECT_EQ(InitialQuarrelKind(1, some), 1);
    // The choice moves on to 4, which is neither the first kind in stock nor the one with the most
    // left.
    EXPECT_EQ(InitialQuarrelKind(3, some), 4) << "that one has run out";
    EXPECT_EQ(InitialQuarrelKind(3, {}), -1);

    // With all kinds in stock they no longer fit on one page: kind 3 is on the first, kind 5 on
    // the second.
    const QuarrelCounts all{1, 1, 1, 1, 1, 1, 1, 1};
    EXPECT_EQ(PackCells(all)[5], 8);
    EXPECT_EQ(PageOfKind(3, all), 1);
    EXPECT_EQ(PageOfKind(5, all), 2);
    EXPECT_EQ(PageOfKind(-1, all), 1);
    EXPECT_EQ(QuarrelKindFor(7), 7);
    EXPECT_EQ(QuarrelKindFor(50), std::nullopt);
    // The first capability decides when both are there.
    EXPECT_EQ(CapabilitySlot(true, true), 31);
    EXPECT_EQ(CapabilitySlot(false, true), 46);
    EXPECT_EQ(CapabilitySlot(false, false), 14);
}

TEST(CombatOutcomeDialog, SaysHowItEnded)
{
    using enum CombatantFlags;
    using enum DeathOutcome;
    struct Enemy {
        int Creature;
        CombatantFlags Flags;
        DeathOutcome Death = LeavesCorpse;
    };
    // The rows show which rule goes first. Flight says nothing, and defeat goes before the
    // encounter's own words: 545 gives 336 only when it is won. A fallen companion goes before the
    // count of enemies. Enemies removed from the field aren't counted, so one dead and one gone is
    // still "one", while a fleeing one that left a corpse makes two. In encounter 151 vanished
    // creatures go before the words about friends.
    const struct {
        const char* what;
        std::vector<CombatantFlags> party;
        std::vector<Enemy> enemies;
        int encounter;
        bool isTrap, fled;
        std::optional<int> dialog;
    } cases[] = {
        {"lost", {Dead, Dead}, {{1, Ready}}, 545, false, false, 33},
        {"lost in a trap", {Dead}, {}, 7, true, false, 107},
        {"fled", {Ready}, {{1, Ready}}, 545, false, true, {}},
        {"the great one", {Ready}, {{1, Dead}}, 545, false, false, 336},
        {"somebody fell", {Ready, Dead}, {{1, Dead}}, 7, false, false, 131},
        {"out of a trap", {Ready}, {}, 7, true, false, 31},
        {"they ran off", {Ready}, {{1, Dead | Fleeing, RemovedFromField}}, 7, false, false, 130},
        {"one", {Ready}, {{1, Dead}, {1, Dead | Fleeing, RemovedFromField}}, 7, false, false, 129},
        {"one, and one who ran", {Ready}, {{1, Dead}, {1, Dead | Fleeing}}, 7, false, false, 32},
        {"one that vanished", {Ready}, {{56, Dead}}, 7, false, false, 306},
        {"some", {Ready}, {{1, Dead}, {56, Dead}}, 7, false, false, 32},
        {"some that vanished", {Ready}, {{49, Dead}, {56, Dead}}, 151, false, false, 305},
        {"some with friends", {Ready}, {{1, Dead}, {1, Dead}}, 151, false, false, 322},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        CombatEncounter fight;
        if (c.isTrap)
            fight.ObjectiveExitRow = 12;
        for (const CombatantFlags flags : c.party) {
            fight.Party.push_back(std::make_shared<Combatant>());
            // The size is read after the push, so slots count from 1; 0 would mean somebody who
            // was only called.
            fight.Party.back()->PartySlot = static_cast<int>(fight.Party.size());
            fight.Party.back()->Flags = flags;
        }
        for (const auto& [creature, flags, death] : c.enemies) {
            fight.Enemies.push_back(std::make_shared<Combatant>());
            fight.Enemies.back()->Creature = creature;
            fight.Enemies.back()->Flags = flags;
            fight.Enemies.back()->Death = death;
        }
        const auto said = CombatOutcomeDialog::For(fight, c.encounter, c.fled);
        EXPECT_EQ(said ? std::optional(said->Id) : std::nullopt, c.dialog);
    }
}

TEST(CombatOutcomeDialog, NamesSomebodyOfTheParty)
{
    CombatEncounter fight;
    for (const int slot : {1, 2, 3, 0}) {
        fight.Party.push_back(std::make_shared<Combatant>());
        fight.Party.back()->PartySlot = slot;
    }
    const auto speaksOf = [&](int named, int other) {
        // Slot 0 stands for nobody here, and the others lie one place before their number.
        const auto at = [&](int slot) { return slot == 0 ? nullptr : fight.Party[slot - 1].get(); };
        const auto said = CombatOutcomeDialog::For(fight, 7, false);
        return said && said->Named == at(named) && said->Other == at(other);
    };
    fight.Current = fight.Party[3].get(); // was only called
    EXPECT_TRUE(speaksOf(1, 0)) << "who stands";
    fight.Current = fight.Party[1].get();
    EXPECT_TRUE(speaksOf(2, 0)) << "who acted last";
    // The order matters: slot 3 falls before slot 1, and the first to fall is named although his
    // slot is higher. Once slot 2 is dead as well, the last to fall is named instead. The called
    // one is still alive then, but doesn't count as standing by.
    fight.Kill(*fight.Party[2], CombatEncounter::Fall::Shown, nullptr);
    fight.Kill(*fight.Party[0], CombatEncounter::Fall::Shown, nullptr);
    EXPECT_TRUE(speaksOf(3, 2)) << "who fell, and who stands by";
    fight.Kill(*fight.Party[1], CombatEncounter::Fall::Shown, nullptr);
    fight.Current = nullptr;
    EXPECT_TRUE(speaksOf(2, 0)) << "all fell; this one last";
}

TEST(FightLog, ShowsTheLastLines)
{
    using Lines = std::vector<std::string>;
    FightLog log;
    GameOptions::Enhanced.Set(false);
    log.Add("nobody reads it");
    GameOptions::Enhanced.Set(true);
    // Blank lines are dropped, whether empty or of spaces, which leaves three of five.
    for (const char* line : {"a", "   ", "b", "", "c"})
        log.Add(line);
    EXPECT_EQ(log.Count(), 3u);
    // The second number is the end of the window, counted from the oldest line. 99 is held at the
    // three there are, and 2 ends the window before "c", with just two lines to give.
    EXPECT_EQ(log.Last(2, 99), (Lines{"b", "c"}));
    EXPECT_EQ(log.Last(3, 2), (Lines{"a", "b"}));
    EXPECT_EQ(log.Last(3, 0), Lines());
}

TEST(FightSounds, OfBlows)
{
    EXPECT_EQ(MeleeSwingSound::Hit(48, false), 74);
    EXPECT_EQ(MeleeSwingSound::Hit(44, true), 26);
    EXPECT_EQ(MeleeSwingSound::Hit(31, false), 66);
    EXPECT_EQ(MeleeSwingSound::Hit(24, false), 65);
    EXPECT_EQ(MeleeSwingSound::Parried(44, false, false), 67);
    EXPECT_EQ(MeleeSwingSound::Parried(24, false, true), 66);
    EXPECT_EQ(MeleeSwingSound::Parried(24, false, false), 7);
    EXPECT_EQ(RangedShotSound::HitCues(0).size(), 1u);
    EXPECT_EQ(RangedShotSound::HitCues(3).back(), 29);
}

} // namespace
