/*
 * Checks the rules of single spells, largely as small calculations on numbers and flags:
 * knockback, drains, healing, storms, who is touched and which sound is heard. ApplyIronblaze
 * works on a pack instead, where it sets a flag on an item and lets the pack's listener know. The
 * sound functions return no value where nothing is to be heard, and IsEstablished tells a known
 * silence, such as that of 44, from a spell about which nothing is known.
 */
#include "game/rules/spells/SpellCastRoutines.hpp"

#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/rules/party/ActorConditions.hpp"
#include "game/rules/spells/SpellSounds.hpp"
#include "tests/support/Containers.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(SpellCastRoutines, Knockback)
{
    // Just the signs of dx and dy count, so (3, -2) goes the same way as (1, -1). Direction 0 is
    // -y, 2 is +x, 4 is +y and 6 is -x, with the diagonals between them.
    const struct {
        int dx, dy, direction;
    } cases[] = {{3, -2, 1}, {1, 0, 2}, {1, 5, 3}, {0, 2, 4}, {-1, 1, 5}, {-4, 0, 6}, {-1, -1, 7}};
    const auto sign = [](int n) { return (n > 0) - (n < 0); };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.direction);
        EXPECT_EQ(SpellCastRoutines::KnockbackDirection(c.dx, c.dy), c.direction);
        EXPECT_EQ(SpellCastRoutines::KnockbackDx(c.direction), sign(c.dx));
        EXPECT_EQ(SpellCastRoutines::KnockbackDy(c.direction), sign(c.dy));
        EXPECT_FALSE(SpellCastRoutines::KnockbackIsInert(c.direction));
    }
    EXPECT_EQ(SpellCastRoutines::KnockbackDirection(0, -1), 0);
    EXPECT_EQ(SpellCastRoutines::KnockbackDirection(0, 0), -1);
    // Direction 0 is a regular answer of KnockbackDirection, but it counts as inert, like -1 for
    // no offset and 8 past the end.
    for (const int inert : {-1, 0, 8})
        EXPECT_TRUE(SpellCastRoutines::KnockbackIsInert(inert)) << inert;
}

TEST(SpellCastRoutines, VigourLeech)
{
    // A 0 gives 0. The other values fit 9 divided by the size of the second number, with the
    // fraction dropped: 9 / 4 is 2 and 9 / 3 is 3.
    EXPECT_EQ(SpellPerSpellHandlers::VigourLeeched(9, 0), 0);
    EXPECT_EQ(SpellPerSpellHandlers::VigourLeeched(9, -4), 2);
    EXPECT_EQ(SpellPerSpellHandlers::VigourLeeched(9, 3), 3);
    EXPECT_TRUE(SpellCastRoutines::DrainKillsOutright(54, 9, 9));
    EXPECT_FALSE(SpellCastRoutines::DrainKillsOutright(54, 10, 9));
    EXPECT_FALSE(SpellCastRoutines::DrainKillsOutright(53, 9, 9));
}

TEST(SpellCastRoutines, Ironblaze)
{
    constexpr int sword = 22, staff = 1;
    const ObjectInfoSet objects{.Items = {{.ObjectType = ObjectType::Staff, .Number = staff},
                                          {.ObjectType = ObjectType::Sword, .Number = sword}}};
    const auto packed = std::make_shared<RuntimeItem>(RuntimeItem{.ObjectId = sword});
    // A copy with flags of its own, so equipping it leaves packed alone. As packed comes first in
    // the pack, the spell has to look past a sword that isn't equipped.
    const auto held = std::make_shared<RuntimeItem>(*packed);
    RuntimeContainer pack;
    pack.ContentChanged = ChangeListener();
    pack.Items = {packed, std::make_shared<RuntimeItem>(RuntimeItem{staff, 1, ItemFlags::Equipped}), held};
    EXPECT_FALSE(SpellCastRoutines::ApplyIronblaze(pack, objects)) << "no sword in hand";
    // A cast without effect must not report a change.
    EXPECT_FALSE(HasChanged(pack));

    held->Set(ItemFlags::Equipped);
    EXPECT_TRUE(SpellCastRoutines::ApplyIronblaze(pack, objects));
    EXPECT_EQ(held->ItemFlags, ItemFlags::Equipped | ItemFlags::IronBlazed);
    EXPECT_EQ(packed->ItemFlags, ItemFlags{});
    EXPECT_TRUE(HasChanged(pack));
}

TEST(SpellCastRoutines, Emberlash)
{
    EXPECT_EQ(SpellCastRoutines::EmberlashSplashDamage(15, 1), 2);
    // The result isn't held at 0, so a caller can get a negative amount.
    EXPECT_EQ(SpellCastRoutines::EmberlashSplashDamage(7, 2), -1);
}

TEST(SpellCastRoutines, TheIllAreNotHealed)
{
    ActorConditions conditions;
    // Healing alone doesn't stand in the way. Drunk does, though it stops 2 and not 0, and without
    // conditions nothing stops the heal.
    conditions.Set(ActorCondition::Healing, 10);
    EXPECT_TRUE(SpellCastRoutines::HealApplies(2, &conditions));
    conditions.Set(ActorCondition::Drunk, 1);
    EXPECT_FALSE(SpellCastRoutines::HealApplies(2, &conditions));
    EXPECT_TRUE(SpellCastRoutines::HealApplies(0, &conditions));
    EXPECT_TRUE(SpellCastRoutines::HealApplies(2, nullptr));
}

TEST(SpellCastRoutines, TempestOfWrath)
{
    // All four fit one rule: the second number lies below half of the first. 2 is below 2.5 and 3
    // isn't, and 0 isn't below half of 0.
    EXPECT_TRUE(SpellCastRoutines::TempestOfWrathStrikes(1, 0));
    EXPECT_FALSE(SpellCastRoutines::TempestOfWrathStrikes(0, 0));
    EXPECT_TRUE(SpellCastRoutines::TempestOfWrathStrikes(5, 2));
    EXPECT_FALSE(SpellCastRoutines::TempestOfWrathStrikes(5, 3));

    EXPECT_EQ(SpellCastRoutines::TempestOfWrathDamage(false, 4, false), 19);
    EXPECT_EQ(SpellCastRoutines::TempestOfWrathDamage(true, 4, true), 31);

    // 1 * 100 / 150 is cut to 0 and ends the storm, while 2 * 100 / 150 gives 1. A total of 0 ends
    // it too.
    EXPECT_FALSE(SpellCastRoutines::TempestOfWrathGoesRoundAgain(true, 1, 150)) << "less than a hundredth is left";
    EXPECT_TRUE(SpellCastRoutines::TempestOfWrathGoesRoundAgain(true, 2, 150));
    EXPECT_FALSE(SpellCastRoutines::TempestOfWrathGoesRoundAgain(false, 2, 150));
    EXPECT_FALSE(SpellCastRoutines::TempestOfWrathGoesRoundAgain(true, 2, 0));
}

TEST(SpellPerSpellHandlers, WhomASpellTouches)
{
    std::vector<int> harmless;
    // Collecting the whole list catches a spell that is wrongly added as well as one that is lost.
    for (int spell = 0; spell < 48; spell++) {
        if (SpellPerSpellHandlers::ZeroesMagnitude(spell, true))
            harmless.push_back(spell);
    }
    EXPECT_EQ(harmless, (std::vector{1, 21, 28, 42, 44}));
    EXPECT_TRUE(SpellPerSpellHandlers::ZeroesMagnitude(9, false));

    std::vector<int> unmoved;
    // Starts at -1 because a type outside the list of exceptions counts as affected, even a
    // negative one.
    for (int type = -1; type < 64; type++) {
        if (!SpellPerSpellHandlers::WintersLamentAffects(type))
            unmoved.push_back(type);
    }
    EXPECT_EQ(unmoved, (std::vector{28, 39, 41, 42, 43, 44, 46, 49, 54, 56, 57, 58}));

    // The limit is ten times the 3, and 30 itself still succeeds.
    EXPECT_TRUE(SpellPerSpellHandlers::DuskHaloSucceeds(30, 3));
    EXPECT_FALSE(SpellPerSpellHandlers::DuskHaloSucceeds(31, 3));
}

TEST(SpellSounds, InAFight)
{
    EXPECT_EQ(SpellCastSound::ForCombatSpell(13, true), 77);
    EXPECT_EQ(SpellCastSound::ForCombatSpell(13, false), std::nullopt);
    EXPECT_EQ(SpellCastSound::ForCombatSpell(20, false), 77);
    EXPECT_EQ(SpellCastSound::ForCombatSpell(44, true), std::nullopt);

    for (const int known : {0, 13, 44}) // on the road, in a fight, and never heard
        EXPECT_TRUE(SpellCastSound::IsEstablished(known)) << known;
    EXPECT_FALSE(SpellCastSound::IsEstablished(1));

    EXPECT_EQ(SpellCastSound::ForCombatCast(0, false), 18);
    EXPECT_EQ(SpellCastSound::ForCombatCast(4, false), 19);
    EXPECT_EQ(SpellCastSound::ForCombatCast(6, false), std::nullopt);
    EXPECT_EQ(SpellCastSound::ForCombatCast(0, true), std::nullopt) << "nobody casts what a wall throws back";
}

TEST(SpellSounds, GapsOfAStormAreDrawn)
{
    // This source answers the highest number it may, so 39 shows that the gap is drawn below 40.
    // Without a source the gap is 0.
    EXPECT_EQ(SpellEffectArmSound::FlashGapTicks([](int below) { return below - 1; }), 39);
    EXPECT_EQ(SpellEffectArmSound::FlashGapTicks({}), 0);
}

} // namespace
