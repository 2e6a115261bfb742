/*
 * Runs the counting, repairing, sorting and equipping rules over small packs and compares the
 * whole contents afterwards. An item is written as kind, number and flags, and the rules look its
 * kind up in the Objects table, which lacks Unheard on purpose. The number is a condition for some
 * kinds and a unit count for others. Rules that alter a pack must also mark it as changed, and
 * those that find nothing to do must leave the mark alone, so HasChanged is checked along with the
 * goods.
 */
#include "game/rules/items/InventoryQuery.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/rules/items/InventoryEquip.hpp"
#include "game/rules/items/InventoryOrder.hpp"
#include "tests/support/Containers.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum ItemFlags;

namespace {

enum : std::uint8_t {
    Staff = 1,
    Sword = 22,
    Axe = 23,
    Bow = 30,
    Mail = 45,
    Robe = 46,
    Rations = 72,
    Rope = 82,
    // Has no entry in Objects, so it shows what the rules do with a kind they can't look up.
    Unheard = 200
};

// Flags and slots steer the tests below: Degradable makes the number a condition, Stackable with
// MaxAmount 20 lets rations merge, and the 3 slots of the axe outrank the 2 of the sword.
const ObjectInfoSet Objects{
    .Items = {
        {.Flags = ObjectFlags::Degradable, .ObjectType = ObjectType::Staff, .Number = Staff},
        {.Flags = ObjectFlags::Degradable,
         .ChapterNumber = 3,
         .InventorySlots = 2,
         .ObjectType = ObjectType::Sword,
         .Number = Sword},
        {.Flags = ObjectFlags::Degradable, .InventorySlots = 3, .ObjectType = ObjectType::Sword, .Number = Axe},
        {.ObjectType = ObjectType::Crossbow, .Number = Bow},
        {.ObjectType = ObjectType::Armor, .Number = Mail},
        {.Flags = ObjectFlags::SpellcastersOnly, .ObjectType = ObjectType::Armor, .Number = Robe},
        {.Flags = ObjectFlags::Stackable, .MaxAmount = 20, .Number = Rations},
        {.Number = Rope},
    }};

TEST(InventoryQuery, CountsUnitsAcrossTheParty)
{
    // A stack of 0 counts as one unit, so this pack has 1 + 1 + 3 = 5 rations.
    const auto some = MakePack({{Rations, 0}, {Rope, 9}, {Rations, 1}, {Rations, 3}});
    const auto none = MakePack({{Rope, 1}});
    const RuntimeContainerPtr packs[] = {some, none, some, nullptr};
    using InventoryQuery::Holding;

    EXPECT_EQ(InventoryQuery::CountByKind(some.get(), Rations), 5);
    EXPECT_EQ(InventoryQuery::CountByKind(nullptr, Rations), 0);
    // The extra container is added to the packs: 5 + 5 from the two entries of the same pack and 5
    // more from the argument make 15. The null entry is skipped.
    EXPECT_EQ(InventoryQuery::CountAcrossParty(packs, some.get(), Rations), (Holding{15, 2}));
    EXPECT_EQ(InventoryQuery::CountAcrossParty(packs, nullptr, Sword), (Holding{0, 0}));
    // With no packs the extra container still counts, but the second number is -1 and not 0.
    EXPECT_EQ(InventoryQuery::CountAcrossParty({}, some.get(), Rations), (Holding{5, -1}));
    EXPECT_TRUE(InventoryQuery::AnyHolds(packs, Rope));
    EXPECT_FALSE(InventoryQuery::AnyHolds(packs, Sword));
    // Counts entries and not units: the stacks of 1 and 3 qualify in both entries of the pack,
    // which makes 4. The stack of 0 is taken at its bare number here.
    EXPECT_EQ(InventoryQuery::CountAtConditionAtLeast(packs, Rations, 1), 4);
}

TEST(InventoryQuery, RepairsArmourAndBlessesSwords)
{
    const auto worn =
        MakePack({{Mail, 99, Repairable | Broken | Equipped}, {Sword, 50, Broken | Equipped | Blessed1 | Blessed2}});
    const auto fine = MakePack({{Mail, 100, Repairable}, {Sword, 50}, {Unheard, 50, Equipped}});
    const RuntimeContainerPtr packs[] = {worn, nullptr, fine};

    // Counting must come before the repair. The mail at 99 counts; the mail at 100 doesn't,
    // although it is Repairable, nor does the broken sword, which is no armour.
    EXPECT_EQ(InventoryQuery::CountNeedingRepair(packs, Objects), 1);
    EXPECT_FALSE(HasChanged(*worn));
    EXPECT_EQ(InventoryQuery::RepairArmour(packs, Objects), 1);
    EXPECT_EQ(InventoryQuery::BlessEquippedSwords(packs, Objects), 1);
    // Repair sets 100 and drops Repairable and Broken but keeps Equipped. The blessing also lifts
    // the sword to 100, clears Broken and puts Blessed3 in place of the two older blessings.
    EXPECT_EQ(GoodsOf(*worn), (std::vector<RuntimeItem>{{Mail, 100, Equipped}, {Sword, 100, Equipped | Blessed3}}));
    // The sword here isn't worn and the worn thing is unknown to the table, so neither is blessed.
    EXPECT_EQ(GoodsOf(*fine),
              (std::vector<RuntimeItem>{{Mail, 100, Repairable}, {Sword, 50}, {Unheard, 50, Equipped}}));
    EXPECT_TRUE(HasChanged(*worn));
    EXPECT_FALSE(HasChanged(*fine));
}

TEST(InventoryOrder, SortsAndMerges)
{
    const auto pack = SaveGameContainerType::Inventory;
    const auto chest = SaveGameContainerType::Chest;
    // Merging fills one stack to its maximum and puts the rest before it: 15 + 12 = 27 becomes 7
    // and 20. In a pack size leads, so the axe precedes the sword; in the shop cases the order
    // follows the kind's number, 22 before 23.
    const struct {
        const char* what;
        SaveGameContainerType type;
        // Set for a shop. Its own goods of a later chapter go last: the sword of chapter 3 is
        // behind everything in chapter 2 and back in its place in chapter 3.
        std::optional<int> shopChapter;
        std::vector<RuntimeItem> before, after;
    } cases[] = {
        {"what is worn, then the large ones",
         pack,
         {},
         {{Rope}, {Sword, 5}, {Axe}, {Bow, 0, Equipped}, {Staff, 0, Equipped}, {Mail, 0, Equipped}},
         {{Mail, 0, Equipped}, {Staff, 0, Equipped}, {Bow, 0, Equipped}, {Axe}, {Sword, 5}, {Rope}}},
        {"nobody wears what lies in a chest",
         chest,
         {},
         {{Rope}, {Staff, 0, Equipped}},
         {{Staff, 0, Equipped}, {Rope}}},
        {"conditions don't matter", pack, {}, {{Sword, 90}, {Sword, 10}}, {{Sword, 90}, {Sword, 10}}},
        {"numbers do", pack, {}, {{Rope, 9}, {Rope, 1}}, {{Rope, 1}, {Rope, 9}}},
        {"the rest of a merged stack comes first",
         pack,
         {},
         {{Rations, 15}, {Rations, 12}},
         {{Rations, 7}, {Rations, 20}}},
        {"until nothing is left to merge",
         pack,
         {},
         {{Rations, 5}, {Rations, 6}, {Rations, 9}, {Rations, 3}},
         {{Rations, 3}, {Rations, 20}}},
        {"a stack burns on, whatever joins it", pack, {}, {{Rations, 2}, {Rations, 5, Lit}}, {{Rations, 7, Lit}}},
        {"a stack of none is one", pack, {}, {{Rations, 0}, {Rations, 3}}, {{Rations, 4}}},
        {"unheard-of things stay", pack, {}, {{Rope}, {Unheard}, {Axe}, {Sword}}, {{Rope}, {Unheard}, {Axe}, {Sword}}},
        {"a shop shows what it was sold last, and hides its own goods of later chapters behind that",
         chest,
         2,
         {{Sword}, {Sword, 5, SoldByParty}, {Rope}, {Mail}, {Axe}},
         {{Axe}, {Mail}, {Rope}, {Sword, 5, SoldByParty}, {Sword}}},
        {"of its own goods it has as many as it had",
         chest,
         2,
         {{Rations, 1}, {Rations, 4, SoldByParty}, {Rations, 2, SoldByParty}},
         {{Rations, 1}, {Rations, 6, SoldByParty}}},
        {"until its chapter", chest, 3, {{Sword}, {Axe}}, {{Sword}, {Axe}}},
    };
    for (const auto& c : cases) {
        const auto container = MakeContainer(c.type, c.before);
        // The return value must say whether anything moved or merged, so it is compared with the
        // difference between the two lists.
        EXPECT_EQ(InventoryOrder::Consolidate(*container, Objects, c.shopChapter), c.before != c.after) << c.what;
        EXPECT_EQ(GoodsOf(*container), c.after) << c.what;
    }
}

TEST(InventoryEquip, OneOfEachType)
{
    using InventoryEquip::CanAutoEquip;
    const auto pack = MakePack({{Sword, 50, Equipped}, {Axe, 70}, {Mail, 80, Equipped}, {Unheard, 1}});
    // The worn sword already fills its type, so a second one isn't put on by itself.
    EXPECT_FALSE(CanAutoEquip(*pack, {Sword}, false, Objects));
    EXPECT_TRUE(CanAutoEquip(*pack, {Bow}, false, Objects));
    // A caster isn't given the crossbow but does take the staff; the rope has no type that can be
    // worn.
    EXPECT_FALSE(CanAutoEquip(*pack, {Bow}, true, Objects));
    EXPECT_TRUE(CanAutoEquip(*pack, {Staff}, true, Objects));
    EXPECT_FALSE(CanAutoEquip(*pack, {Rope}, false, Objects));
    for (const bool isCaster : {false, true})
        EXPECT_EQ(CanAutoEquip(*MakePack({}), {Robe}, isCaster, Objects), isCaster);
    EXPECT_FALSE(CanAutoEquip(*MakeContainer(SaveGameContainerType::Chest), {Bow}, false, Objects));

    // A kind without an entry has no type to equip, so the call leaves the pack as it was.
    InventoryEquip::Equip(*pack, *pack->Items[3], Objects);
    EXPECT_FALSE(HasChanged(*pack));
    InventoryEquip::Equip(*pack, *pack->Items[1], Objects);
    EXPECT_TRUE(HasChanged(*pack));
    // Putting on the axe takes off the sword, which shares its type, and leaves the mail alone.
    EXPECT_EQ(GoodsOf(*pack),
              (std::vector<RuntimeItem>{{Sword, 50}, {Axe, 70, Equipped}, {Mail, 80, Equipped}, {Unheard, 1}}));
    EXPECT_EQ(InventoryEquip::FindEquipped(*pack, ObjectType::Sword, Objects), pack->Items[1]);
    EXPECT_EQ(InventoryEquip::FindEquipped(*pack, ObjectType::Staff, Objects), nullptr);
}

} // namespace
