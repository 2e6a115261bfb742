/*
 * Covers the field spells: their event, dialog, light and sound, where they are refused and how
 * long they last. Three of them are locators, which carry a LocatorTarget instead of an event.
 * LocatorSucceeds decides whether such a cast works, and LocatorMap answers what gets marked and
 * whether the contents of a thing match the target. SpellEffectCaption turns a mask of events into
 * signs.
 */
#include "game/rules/spells/FieldSpells.hpp"

#include "game/rules/spells/LocatorMap.hpp"
#include "game/rules/spells/SpellEffectCaption.hpp"
#include "game/rules/spells/SpellSounds.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using FieldSpells::LocatorTarget;

namespace {

TEST(FieldSpells, EachHasItsEvent)
{
    using enum LocatorTarget;
    // -1 stands for none. The dialog is 199 plus the event, and a light key is the event plus one.
    // The locators have just a target and a sound.
    const struct {
        int spell, event, dialog, lightKey;
        LocatorTarget target;
        int cue;
    } cases[] = {
        {0, 0, 199, 1, None, 58},        {2, 1, 200, 2, None, 58},   {26, 2, 201, 3, None, 58},
        {35, 3, 202, -1, None, 81},      {34, 4, 203, -1, None, 81}, {8, 5, 204, -1, None, 12},
        {11, -1, -1, -1, Valuables, 12}, {17, -1, -1, -1, Food, 13}, {18, -1, -1, -1, Magic, 13},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.spell);
        EXPECT_TRUE(FieldSpells::IsFieldSpell(c.spell));
        EXPECT_EQ(FieldSpells::EventIdOf(c.spell), c.event);
        EXPECT_EQ(FieldSpells::DialogFor(c.spell), c.dialog);
        EXPECT_EQ(FieldSpells::LightTimerKeyOf(c.spell), c.lightKey);
        EXPECT_EQ(FieldSpells::TargetOf(c.spell), c.target);
        EXPECT_EQ(SpellCastSound::ForCast(c.spell), c.cue);
    }
    int fieldSpells = 0;
    // Runs one past either end of the spell numbers 0 to 47, so a count of 9 proves the table
    // above complete.
    for (int spell = -1; spell <= 48; spell++)
        fieldSpells += FieldSpells::IsFieldSpell(spell);
    EXPECT_EQ(fieldSpells, 9);
}

TEST(FieldSpells, PlaceAndTime)
{
    // The flag agrees with IsUnderground in the SpellCasting tests: spell 2 is refused above
    // ground and 26 below it.
    EXPECT_TRUE(FieldSpells::RefusedInZone(2, false));
    EXPECT_FALSE(FieldSpells::RefusedInZone(2, true));
    EXPECT_FALSE(FieldSpells::RefusedInZone(26, false));
    EXPECT_TRUE(FieldSpells::RefusedInZone(26, true));
    EXPECT_FALSE(FieldSpells::RefusedInZone(0, true));
    // 3 * 5 * 30 = 450. With the flag off the 5 doesn't count, which leaves 3 * 30 = 90.
    EXPECT_EQ(FieldSpells::DurationTicks(3, 5, true), 450);
    EXPECT_EQ(FieldSpells::DurationTicks(3, 5, false), 90);
}

TEST(FieldSpells, LocatorsCanFail)
{
    EXPECT_TRUE(FieldSpells::LocatorSucceeds(18, 0, 4));
    EXPECT_FALSE(FieldSpells::LocatorSucceeds(18, 1, 4)) << "magic is harder to find";
    // For spell 17 the limit is ten times the 4 and belongs to the range, so 40 passes and 41
    // fails.
    EXPECT_TRUE(FieldSpells::LocatorSucceeds(17, 40, 4));
    EXPECT_FALSE(FieldSpells::LocatorSucceeds(17, 41, 4));
    EXPECT_TRUE(FieldSpells::LocatorSucceeds(11, 99, 10));
}

TEST(LocatorMap, MarksWhatIsLookedFor)
{
    using enum LocatorTarget;
    using enum WorldEntityType;
    // The extent is taken off the distance, and the rest must stay below 64000: 70000 - 7000 =
    // 63000 is marked, 71000 - 7000 = 64000 isn't. A StoneSlab counts as magic by its type,
    // without the content flags.
    const struct {
        const char* what;
        LocatorTarget target;
        WorldEntityType type;
        int distance, extent;
        bool food, magic, marked;
    } cases[] = {
        {"a large stone reaches into range", Magic, StoneSlab, 70000, 7000, false, false, true},
        {"but not from everywhere", Magic, StoneSlab, 71000, 7000, false, false, false},
        {"a chest with something magic", Magic, Container, 100, 0, false, true, true},
        {"a chest with a loaf", Magic, Container, 100, 0, true, false, false},
        {"which is food", Food, Container, 100, 0, true, false, true},
        {"any chest may hold valuables", Valuables, Container, 100, 0, false, false, true},
        {"a grave doesn't", Valuables, Grave, 100, 0, true, true, false},
        {"nobody looks", None, Container, 100, 0, true, true, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(LocatorMap::Marks(c.target, c.type, c.distance, c.extent, c.food, c.magic), c.marked);
    }
    EXPECT_TRUE(LocatorMap::MarksFixedObject(Food, 63999, true, false));
    EXPECT_FALSE(LocatorMap::MarksFixedObject(Food, 64000, true, false));
    EXPECT_FALSE(LocatorMap::MarksFixedObject(Magic, 0, true, false));
    EXPECT_FALSE(LocatorMap::MarksFixedObject(Valuables, 0, true, true));
}

TEST(LocatorMap, LooksIntoThings)
{
    using enum LocatorTarget;
    const std::vector rations{3, 72}, staffAndSword{22, 1};
    EXPECT_TRUE(LocatorMap::ContentsSatisfy(Food, rations));
    EXPECT_FALSE(LocatorMap::ContentsSatisfy(Magic, rations));
    EXPECT_TRUE(LocatorMap::ContentsSatisfy(Magic, staffAndSword));
    EXPECT_FALSE(LocatorMap::ContentsSatisfy(Food, staffAndSword));
    // Contents don't decide about valuables; Marks accepts a Container for them even with both
    // flags off.
    EXPECT_FALSE(LocatorMap::ContentsSatisfy(Valuables, staffAndSword));
    EXPECT_FALSE(LocatorMap::ContentsSatisfy(Food, {}));
}

TEST(SpellEffectCaption, ShowsASignForEachEvent)
{
    EXPECT_EQ(SpellEffectCaption::Glyphs(0), std::vector<int>{});
    // 17 is bits 0 and 4. The signs follow the bits, except that bit 3 shows 34 and bit 4 shows
    // 33.
    EXPECT_EQ(SpellEffectCaption::Glyphs(17), (std::vector{30, 33}));
    EXPECT_EQ(SpellEffectCaption::Glyphs(-1), (std::vector{30, 31, 32, 34, 33, 35, 36, 37, 38}));
}

} // namespace
