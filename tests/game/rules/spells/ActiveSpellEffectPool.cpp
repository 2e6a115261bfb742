/*
 * Tests the fixed pool of spell effects that actors share. Register takes a slot and hangs it at
 * the end of the owner's chain, while Remove, TickActor and ClearActor give slots back. The
 * owner's ActiveEffectSlot is -1 while its chain is empty, and its Incapacitated flag has to
 * follow the effects that come and go.
 */
#include "game/rules/spells/ActiveSpellEffectPool.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

constexpr int Veil = 1, GloomSight = 3, Shield = 6, WyrmHide = 23;

std::vector<int> SpellsOn(const ActiveSpellEffectPool& pool, const SpellEffectOwner& actor)
{
    std::vector<int> spells;
    for (const ActiveSpellEffect* effect : pool.EffectsOf(actor))
        spells.push_back(effect->SpellNumber);
    return spells;
}

TEST(ActiveSpellEffectPool, TakesAnyEffectOutOfAChain)
{
    for (const int gone : {0, 2, 4}) { // first, middle, last
        SCOPED_TRACE(gone);
        ActiveSpellEffectPool pool;
        SpellEffectOwner actor, other;
        // Registering in turns gives actor the slots 0, 2 and 4 and other 1, 3 and 5, so neither
        // chain is a run of neighbours.
        for (const int spell : {10, 20, 30}) {
            pool.Register(actor, spell, 1, 9);
            pool.Register(other, spell, 1, 9);
        }
        pool.Remove(other, gone);
        EXPECT_EQ(pool.InUse(), 6) << "it is somebody else's";

        std::vector<int> left{10, 20, 30};
        // Half the slot number is the place in the actor's chain: slot 4 held the third spell, 30.
        left.erase(left.begin() + gone / 2);
        pool.Remove(actor, gone);
        EXPECT_EQ(SpellsOn(pool, actor), left);
        EXPECT_EQ(SpellsOn(pool, other), (std::vector{10, 20, 30}));

        EXPECT_EQ(pool.Register(actor, 40, 1, 9), gone) << "the lowest free slot, at the end of the chain";
        left.push_back(40);
        EXPECT_EQ(SpellsOn(pool, actor), left);
    }
}

TEST(ActiveSpellEffectPool, HasRoomForTwenty)
{
    ActiveSpellEffectPool pool;
    SpellEffectOwner first, late;
    for (int i = 0; i < 20; i++)
        EXPECT_EQ(pool.Register(first, WyrmHide, i, 9), i);
    // A spell that finds no room must leave no trace: no slot taken, no chain begun, no flag set.
    EXPECT_EQ(pool.Register(first, GloomSight, 1, 9), ActiveSpellEffectPool::None);
    EXPECT_EQ(pool.Register(late, GloomSight, 1, 9), ActiveSpellEffectPool::None);
    EXPECT_EQ(pool.InUse(), 20);
    EXPECT_EQ(late.ActiveEffectSlot, -1);
    EXPECT_FALSE(first.Incapacitated);

    pool.ClearActor(first);
    EXPECT_EQ(pool.InUse(), 0);
    EXPECT_EQ(first.ActiveEffectSlot, -1);
}

TEST(ActiveSpellEffectPool, RoundsPass)
{
    ActiveSpellEffectPool pool;
    SpellEffectOwner actor;
    // The last argument counts rounds. The first tick ends the Veil with 1 and the WyrmHide with
    // 0, the second the Shield with 2, and the third the Veil with 3.
    pool.Register(actor, Shield, 4, 2);
    pool.Register(actor, Veil, 4, 1);
    const int second = pool.Register(actor, Veil, 7, 3);
    pool.Register(actor, WyrmHide, 4, 0);
    EXPECT_TRUE(actor.Incapacitated);
    EXPECT_EQ(pool[pool.Find(actor, Veil)]->InvestedCost, 4) << "the older of two";

    EXPECT_TRUE(pool.TickActor(actor)) << "a veil has lifted";
    EXPECT_EQ(SpellsOn(pool, actor), (std::vector{Shield, Veil}));
    EXPECT_EQ(pool.Find(actor, Veil), second);
    // A second Veil still runs, so the flag must not fall with the first one that ends.
    EXPECT_TRUE(actor.Incapacitated);

    EXPECT_FALSE(pool.TickActor(actor)) << "only the shield has ended";
    EXPECT_TRUE(pool.TickActor(actor));
    EXPECT_FALSE(actor.Incapacitated);
    EXPECT_EQ(pool.Find(actor, Veil), ActiveSpellEffectPool::None);
    EXPECT_EQ(pool.InUse(), 0);
}

} // namespace
