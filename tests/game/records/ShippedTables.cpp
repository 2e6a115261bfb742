/*
 * Checks the built-in tables for combat, creature animation and dialogue styles. Each is created
 * in code, tested for its shape and sent through Json and back, where it must come out equal. The
 * combat test with small made-up tables shows how lookups behave at and past the edges, and the
 * duration test pins the exact text that is read and written.
 */
#include "engine/base/Errors.hpp"
#include "game/records/creatures/CombatAffinityTables.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"
#include "game/records/dialogue/DialogStyleTable.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(CombatAffinityTables, HaveTheirShape)
{
    const CombatAffinityTables tables = CombatAffinityTables::CreateShipped("affinity.dat");
    EXPECT_EQ(tables.Id, "affinity.dat");
    EXPECT_EQ(tables.ClassGroupModifier,
              (std::vector<std::vector<int>>{{0, -1, -1, -2}, {-1, 0, -1, -2}, {-1, -1, 0, -2}}));
    EXPECT_EQ(tables.ClassCombatGroup.size(), 59U);
    EXPECT_EQ(tables.Creatures.size(), 64U);
    // The last of the 64 creatures carries its own index as its class.
    EXPECT_EQ(tables.Creatures[63].ClassId, 63);
    EXPECT_EQ(tables.StatCheckThresholds.size(), 9U);
    EXPECT_EQ(tables.AiFleeThresholds.size(), 10U);
    EXPECT_EQ(FromJson<CombatAffinityTables>(ToJson(tables)), tables);
    // A document that holds just null must throw instead of yielding empty tables.
    EXPECT_THROW(CombatAffinityTables::FromJson("null"), Errors::InvalidData);
}

TEST(CombatAffinityTables, ReadOnBehindARow)
{
    // Distinct numbers in the grid make it plain which cell a lookup has hit.
    const CombatAffinityTables tables{
        .ClassGroupModifier = {{1, 2, 3, 4}, {5, 6, 7, 8}, {9, 10, 11, 12}},
        .ClassCombatGroup = {1, 2, 0},
        .Creatures = {{0, 1, 0}, {1, 0, 0}},
    };
    // The cell is group * 4 + race, counted through the rows as one list, so (0, 5) is cell 5 and
    // gives 6. Past the twelve cells the list runs on into ClassCombatGroup: (2, 4) is cell 12 and
    // gives 1. Cells before the start or after the fifteenth value give 0, but (1, -1) is cell 3
    // and gives 4.
    const struct {
        int group, race, modifier;
    } cases[] = {{0, 0, 1}, {1, 3, 8}, {0, 5, 6}, {2, 4, 1}, {2, 5, 2}, {3, 3, 0}, {0, -1, 0}, {1, -1, 4}};
    for (const auto& c : cases)
        EXPECT_EQ(tables.FlatModifier(c.group, c.race), c.modifier) << c.group << ", " << c.race;
    // Class 1 belongs to group 2, so cell 2 * 4 + 2 = 10 gives 11. Class 200 is not in the list
    // and counts as group 0, which gives 3.
    EXPECT_EQ(tables.ModifierFor(1, 2), 11);
    EXPECT_EQ(tables.ModifierFor(200, 2), 3);

    EXPECT_EQ(tables.AffinityOf(-1), nullptr);
    EXPECT_EQ(tables.AffinityOf(2), nullptr);
    // The first number of a creature has no say in this: {1, 0, 0} is plain and {0, 1, 0} isn't.
    EXPECT_FALSE(tables.AffinityOf(0)->IsPlain());
    EXPECT_TRUE(tables.AffinityOf(1)->IsPlain());
}

TEST(CreatureAnimationRules, HaveARuleForEachKind)
{
    const CreatureAnimationRules rules = CreatureAnimationRules::CreateShipped();
    EXPECT_EQ(rules.Id, "CREATANI.DAT");
    EXPECT_EQ(rules.Animations.size(), 7U);
    for (const auto& [kind, rule] : rules.Animations)
        EXPECT_TRUE(rule.Duration.IsValid()) << ToText(kind);
    EXPECT_EQ(FromJson<CreatureAnimationRules>(ToJson(rules)), rules);
    EXPECT_THROW(CreatureAnimationRules::FromJson("null"), Errors::InvalidData);
}

TEST(AnimationDuration, IsANumberOrAnObject)
{
    // A lone Ms is written as a bare number, anything else here as an object without its unset
    // fields. The texts are compared as written, so the order of fields matters too.
    const std::pair<const char*, AnimationDuration> cases[] = {
        {"80", {.Ms = 80}},
        {R"({"Min":100,"Max":200})", {.Min = 100, .Max = 200}},
        {R"({"First":1,"Min":2,"Max":3})", {.First = 1, .Min = 2, .Max = 3}},
    };
    for (const auto& [text, duration] : cases) {
        EXPECT_EQ(FromJson<AnimationDuration>(Json::Parse(text)), duration) << text;
        EXPECT_EQ(ToJson(duration).Write(false), text);
    }
    EXPECT_EQ(FromJson<AnimationDuration>(Json::Parse(R"({"Ms":null})")), AnimationDuration());

    // Field names are matched by case, and a number in quotes is not a number.
    const std::pair<const char*, const char*> faults[] = {
        {R"({"ms":80})", "Unknown duration field 'ms'."},
        {R"("80")", "A duration is a number or an object."},
    };
    for (const auto& [text, message] : faults) {
        try {
            FromJson<AnimationDuration>(Json::Parse(text));
            // Unlike FAIL, this doesn't leave the test, so the next text is still tried.
            ADD_FAILURE() << text;
        } catch (const Errors::Serialization& error) {
            EXPECT_STREQ(error.what(), message);
        }
    }
}

TEST(DialogStyleTable, HasSixStyles)
{
    const DialogStyleTable table = DialogStyleTable::CreateShipped();
    // Styles are numbered 1 to 6 and row 0 is there but undefined. That is why Get(0) throws
    // another error than 7 or -1, which lie outside the table.
    ASSERT_EQ(table.Rows.size(), 7U);
    EXPECT_FALSE(table.IsDefined(0));
    EXPECT_TRUE(table.IsDefined(6));
    EXPECT_FALSE(table.IsDefined(7));
    EXPECT_THROW(table.Get(0), Errors::InvalidOperation);
    EXPECT_THROW(table.Get(7), Errors::ArgumentOutOfRange);
    EXPECT_THROW(table.Get(-1), Errors::ArgumentOutOfRange);
    EXPECT_EQ(FromJson<DialogStyleTable>(ToJson(table)), table);

    const DialogStyle& panel = table.Get(2);
    // Whether a frame is drawn depends on the area as well as the style: the same panel goes
    // without one at a left edge of 65 and has one at 100.
    EXPECT_FALSE(panel.DrawsFrame(LayoutHint::PxRect(65, 0, 1, 1)));
    EXPECT_TRUE(panel.DrawsFrame(LayoutHint::PxRect(100, 0, 1, 1)));
    EXPECT_TRUE(table.Get(1).DrawsFrame(table.Get(1).DefaultArea));
    EXPECT_EQ(table.Get(1).TextShadowPenColor(), 1);
}
