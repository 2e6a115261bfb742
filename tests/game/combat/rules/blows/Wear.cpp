/*
 * Checks what blows do to bodies and gear over time: whether a swing poisons, what a turn of
 * poison costs, how an item wears and which equipped item counts. The parts are tested apart from
 * each other, with rolls given in the order they are drawn. Wear depends on the chance, the amount
 * and the severity of the blow, and its outcome is a new condition with new flags. The search for
 * gear then passes over what is worn out or broken.
 */
#include "game/combat/rules/Combatant.hpp"
#include "game/combat/rules/blows/CombatPoison.hpp"
#include "game/combat/rules/blows/EquippedGear.hpp"
#include "game/combat/rules/blows/ItemDegradation.hpp"
#include "game/records/creatures/CreatureIds.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "tests/support/ScriptedDice.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum ItemFlags;

namespace {

TEST(PoisonOnHit, Applies)
{
    EXPECT_EQ(CombatDamageMask::ForSwing(Blessed2 | Frosted), 3458);
    const int poisoned = CombatDamageMask::ForSwing(Poisoned);
    // The 0x80 and Frosted show that other bits of the creature and the armour don't stop the
    // poison; further down, 1 and Poisoned do.
    EXPECT_TRUE(PoisonOnHit::Applies(5, poisoned, 0x80, Frosted));
    EXPECT_FALSE(PoisonOnHit::Applies(0, poisoned, 0, {}));
    EXPECT_FALSE(PoisonOnHit::Applies(5, CombatDamageMask::ForSwing({}), 0, {}));
    EXPECT_FALSE(PoisonOnHit::Applies(5, poisoned, 1, {})) << "the creature doesn't mind";
    EXPECT_FALSE(PoisonOnHit::Applies(5, poisoned, 0, Poisoned)) << "the armour keeps it off";
}

TEST(PoisonTick, HurtsAPointOrTwo)
{
    Combatant victim;
    victim.Health = 10;
    // A tick hurts by one point more than the roll: 1 gives 2 and 0 gives 1. The healthy victim
    // mustn't draw, or the poisoned one would get the 0 and lose 1, not 2.
    ScriptedDice dice({1, 0, 1, 0});
    EXPECT_FALSE(PoisonTick::Apply(victim, {}, dice)) << "healthy";
    victim.Set(CombatantFlags::Poisoned);
    EXPECT_EQ(PoisonTick::Apply(victim, {.ArmorRating = 98}, dice)->Lost, 2) << "armour doesn't help";
    EXPECT_EQ(PoisonTick::Apply(victim, {.AbsorbPool = 1}, dice)->AbsorbPool, 0);
    EXPECT_EQ(PoisonTick::Apply(victim, {.AbsorbPool = 1}, dice)->Lost, 1);
    victim.Creature = CreatureIds::WindElemental;
    // The elemental still gets a result, which says that nothing landed, whereas the healthy and
    // the dead get no result at all.
    EXPECT_FALSE(PoisonTick::Apply(victim, {}, dice)->Landed);
    victim.Set(CombatantFlags::Dead);
    EXPECT_FALSE(PoisonTick::Apply(victim, {}, dice));
}

TEST(ItemDegradation, WearsOut)
{
    const struct {
        const char* what;
        ObjectType type;
        int chance, most, minimum;
        int condition;
        ItemFlags flags;
        // Wear is (roll + 1) * severity / 256, cut to a whole number: 4 * 512 / 256 takes 8 off
        // 80, while 1 * 128 / 256 takes nothing, though the item becomes Repairable all the same.
        int severity;
        // First comes the chance, where 49 passes against 50 and 50 doesn't, then the amount,
        // unless it can be no more than 1. A crossbow draws once more: with 25 left, a 25 snaps it
        // and a 24 doesn't.
        std::vector<int> rolls;
        // Condition, flags, and last whether it snapped: an item that merely wears down to 0 is
        // Broken, but this stays false. Unknown4 is set even when nothing wears.
        ItemDegradation::Result result;
    } cases[] = {
        {"not this time", ObjectType::Sword, 50, 5, 0, 80, Equipped, 256, {50}, {80, Equipped | Unknown4, false}},
        {"never, though it was used", ObjectType::Sword, 0, 5, 0, 0, Broken, 256, {0}, {0, Broken | Unknown4, false}},
        {"by as much as it was hard",
         ObjectType::Sword,
         50,
         5,
         0,
         80,
         {},
         512,
         {49, 3},
         {72, Unknown4 | Repairable, false}},
        {"a thrust does half", ObjectType::Sword, 50, 5, 0, 80, {}, 128, {49, 0}, {80, Unknown4 | Repairable, false}},
        {"always alike, without a roll",
         ObjectType::Armor,
         50,
         1,
         0,
         80,
         {},
         256,
         {49},
         {79, Unknown4 | Repairable, false}},
        {"breaks", ObjectType::Armor, 50, 1, 0, 1, {}, 256, {49}, {0, Unknown4 | Repairable | Broken, false}},
        {"never below its least", ObjectType::Armor, 50, 1, 10, 10, {}, 512, {49}, {10, Unknown4 | Repairable, false}},
        {"a crossbow snaps",
         ObjectType::Crossbow,
         50,
         6,
         0,
         30,
         {},
         256,
         {49, 4, 25},
         {0, Unknown4 | Repairable | Broken, true}},
        {"or holds", ObjectType::Crossbow, 50, 6, 0, 30, {}, 256, {49, 4, 24}, {25, Unknown4 | Repairable, false}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const ObjectInfo info{.ObjectType = c.type,
                              .DegradeChancePercent = c.chance,
                              .MaxWearPerDegrade = c.most,
                              .MinimumQuality = c.minimum};
        ScriptedDice dice(c.rolls);
        EXPECT_EQ(ItemDegradation::Apply(info, c.condition, c.flags, c.severity, dice), c.result);
    }
}

TEST(EquippedGear, IsWornAndWhole)
{
    const ObjectInfoSet objects{.Items = {
                                    {.Flags = ObjectFlags::Degradable, .ObjectType = ObjectType::Sword, .Number = 1},
                                    {.Flags = ObjectFlags::Degradable, .ObjectType = ObjectType::Staff, .Number = 2},
                                    {.ObjectType = ObjectType::Armor, .Number = 3},
                                }};
    RuntimeContainer pack;
    const auto add = [&](int object, int condition, ItemFlags flags) {
        pack.Items.push_back(std::make_shared<RuntimeItem>(
            RuntimeItem{static_cast<std::uint8_t>(object), static_cast<std::uint8_t>(condition), flags}));
    };
    add(99, 50, Equipped); // no such kind
    // Condition 0, Broken and not being equipped each rule out a sword on their own, so the search
    // finds none until the staff is added.
    add(1, 0, Equipped);
    add(1, 90, Equipped | Broken);
    add(1, 90, {});
    add(3, 0, Equipped);
    EXPECT_FALSE(EquippedGear::Find(&pack, ObjectType::Sword, objects));
    EXPECT_EQ(EquippedGear::Find(&pack, ObjectType::Armor, objects)->Condition, 100) << "it doesn't wear out";
    add(2, 1, Equipped);
    EXPECT_EQ(EquippedGear::Find(&pack, ObjectType::Sword, objects)->Info->Number, 2) << "a staff will do";
    EXPECT_FALSE(EquippedGear::Find(&pack, ObjectType::Crossbow, objects));
    EXPECT_FALSE(EquippedGear::Find(nullptr, ObjectType::Sword, objects));
}

} // namespace
