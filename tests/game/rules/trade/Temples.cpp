/*
 * Checks what a temple asks for healing and blessings and what it does for the money. Whether a
 * temple treats wounds depends on its mode, and that mode runs through the opening, the bill, the
 * cure and the choice of the first member to show. The healing screen then goes from one needy
 * member to the next until none is left, while a blessing is a matter of item flags.
 */
#include "game/rules/trade/TempleBlessing.hpp"
#include "game/rules/trade/TempleHeal.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

constexpr int Ordinary = 1;
constexpr int TreatsWounds = 4;

TEST(TempleHeal, ChargesForEachConditionAndItsRank)
{
    EXPECT_EQ(TempleHeal::Price(ActorConditions({.Poisoned = 40, .Starving = 10}), 100), 440);
    EXPECT_EQ(TempleHeal::Price(ActorConditions({.Poisoned = 40, .Starving = 10}), 50), 220);
    EXPECT_EQ(TempleHeal::Price(ActorConditions({.NearDeath = 100}), 100), 3010);
}

TEST(TempleHeal, FewTemplesTreatWounds)
{
    using enum TempleHealOpening;
    // An affliction opens the screen in either mode. Wounds alone do so just where they are
    // treated, and Screen has no dialog, so its number is 0.
    const struct {
        bool afflicted, wounded;
        int mode;
        TempleHealOpening opening;
        int dialog;
    } cases[] = {
        {false, false, TreatsWounds, NothingIsWrong, 1300075},
        {false, true, Ordinary, WoundsAreNotOurBusiness, 1300083},
        {false, true, TreatsWounds, Screen, 0},
        {true, true, Ordinary, Screen, 0},
        {true, false, Ordinary, Screen, 0},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(TempleHealEntry::Decide(c.afflicted, c.wounded, c.mode), c.opening);
        EXPECT_EQ(TempleHealEntry::DialogFor(c.opening), c.dialog);
    }
    EXPECT_EQ(TempleHealMenu::BillFor(440, 30, Ordinary), 440);
    // The 30 for wounds is added to the bill in this mode alone.
    EXPECT_EQ(TempleHealMenu::BillFor(440, 30, TreatsWounds), 470);
}

TEST(TempleHeal, LeavesTheSickRecovering)
{
    for (const int mode : {Ordinary, TreatsWounds}) {
        ActorStats stats;
        stats[ActorAttribute::Health] = {.Base = 10, .Max = 60};
        stats[ActorAttribute::Stamina] = {.Max = 40};
        ActorConditions conditions({.Sick = 30, .Healing = 5, .Starving = 100});
        TempleHealMenu::Cure(stats, conditions, mode);
        // Both modes clear the sickness and the hunger, but an ordinary temple leaves health and
        // stamina at 10 in all. The other fills them up, 60 + 40 = 100.
        const int healing = mode == TreatsWounds ? 100 : 25;
        EXPECT_EQ(conditions.ToSaveData(),
                  (SaveGameActorStatusEffectsData{.Healing = static_cast<std::uint8_t>(healing)}));
        EXPECT_EQ(stats[ActorAttribute::Health].Base + stats[ActorAttribute::Stamina].Base,
                  mode == TreatsWounds ? 100 : 10);
    }
}

TEST(TempleHealMenu, GoesFromOneSickMemberToTheNext)
{
    const auto is = [](std::vector<int> slots) {
        // The inner function needs its own copy of slots, because the parameter is gone once the
        // outer one returns.
        return [=](int slot) { return std::ranges::count(slots, slot) > 0; };
    };
    using namespace TempleHealMenu;
    // The sick come before the wounded, even in a later slot. If nobody needs help, or the party
    // is empty, slot 0 is shown.
    EXPECT_EQ(OpeningSlot(3, is({2}), is({1}), TreatsWounds), 2);
    EXPECT_EQ(OpeningSlot(3, is({}), is({1}), TreatsWounds), 1);
    EXPECT_EQ(OpeningSlot(3, is({}), is({1}), Ordinary), 0);
    EXPECT_EQ(OpeningSlot(0, is({}), is({}), TreatsWounds), 0);
    EXPECT_EQ(NextNeedy(0, 3, is({0, 2})), 2);
    // The search doesn't start over at slot 0. It returns the party size instead, which is what
    // ClosesAfter waits for.
    EXPECT_EQ(NextNeedy(2, 3, is({0, 2})), 3);
    EXPECT_TRUE(ClosesAfter(3, 3));
    EXPECT_EQ(PartySlotForAction(4), 2);
    EXPECT_EQ(PartySlotForAction(5), -1);
}

TEST(TempleBlessing, TakesThePlaceOfTheOldOne)
{
    using enum ItemFlags;
    EXPECT_EQ(TempleBlessing::Bless(Equipped | Blessed1, 3), Equipped | Blessed3);
    EXPECT_EQ(TempleBlessing::Bless(Equipped, 1), Equipped | Blessed1);
    // Levels outside 1 to 3 leave the flags alone, so the old blessing isn't lost.
    for (const int nothing : {0, 4})
        EXPECT_EQ(TempleBlessing::Bless(Equipped | Blessed1, nothing), Equipped | Blessed1);
    EXPECT_TRUE(TempleBlessing::IsBlessed(Blessed2));
    EXPECT_FALSE(TempleBlessing::IsBlessed(Enhanced2));
    EXPECT_EQ(TempleBlessing::Price(250, 50, 7), 195);
    EXPECT_FALSE(TempleBlessing::CanBless(ObjectType::Staff));
}

} // namespace
