/*
 * Checks the rules and figures of casting that need no running game: which caster and school are
 * taken, what the ring shows and where it is hit, how one figure of the sigil turns into another,
 * and the lines of the spell's panel and of the book. The functions are called with plain values,
 * and tables of cases hold the edges of each range beside what lies within.
 */
#include "game/rules/spells/CastMenuSelection.hpp"
#include "game/ui/party/SpellBookPageLayout.hpp"
#include "game/ui/spells/CastRingLayout.hpp"
#include "game/ui/spells/CastRingSigil.hpp"
#include "game/ui/spells/SpellInfoPanel.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(CastMenuSelection, RemembersCasterAndSchool)
{
    // The flags tell who can cast, by slot. The remembered slot stays if its member can; otherwise
    // the first who can is taken, and nobody gives -1. Slot 3 lies past the list of three and
    // gives 1.
    EXPECT_EQ(CastMenuSelection::ResolveCasterSlot(2, {true, false, false}), 0);
    EXPECT_EQ(CastMenuSelection::ResolveCasterSlot(2, {true, false, true}), 2);
    EXPECT_EQ(CastMenuSelection::ResolveCasterSlot(3, {false, true, true}), 1);
    EXPECT_EQ(CastMenuSelection::ResolveCasterSlot(0, {false, false}), -1);

    // Schools 0, 4 and 5 stay as they are, while -1 and 6, just outside, both become 5.
    for (const auto& [remembered, school] : {std::pair{-1, 5}, {0, 0}, {4, 4}, {5, 5}, {6, 5}})
        EXPECT_EQ(CastMenuSelection::ResolveSchool(remembered), school) << remembered;
}

TEST(CastMenuSelection, Buttons)
{
    // The school is the action less two, from 2 to 7; their neighbours 1 and 8 give -1.
    for (const auto& [action, school] : {std::pair{1, -1}, {2, 0}, {7, 5}, {8, -1}})
        EXPECT_EQ(CastMenuSelection::SchoolForAction(action), school) << action;
    for (const auto& [action, slot] : {std::pair{127, -1}, {128, 0}, {130, 2}, {131, -1}})
        EXPECT_EQ(CastMenuSelection::PartySlotForAction(action), slot) << action;
}

TEST(CastRingLayout, EmptiesAndFills)
{
    // The whole ring in the figures of its pictures: 3 and 4 are anchors.
    const struct {
        // In these cases the ring first empties from its end, one place a frame: frame 1 has
        // cleared position 28, and frame 28 leaves only position 0. Then it fills forwards, from
        // position 2 for the 3 passed below, and by frame 35 it has reached position 6, with the
        // anchor at 4 lit on the way.
        int frame;
        const char* icons;
    } cases[] = {
        {0, "111111111111111111111111111114"},  {1, "111111111111111111111111111124"},
        {28, "122242222422224222242222422224"}, {29, "222242222422224222242222422224"},
        {31, "221242222422224222242222422224"}, {35, "221131122422224222242222422224"},
    };
    for (const auto& c : cases) {
        std::string icons;
        for (int position = 0; position < CastRingLayout::PositionCount; position++)
            icons += std::to_string(CastRingLayout::FillIconAt(c.frame, position, 3));
        EXPECT_EQ(icons, c.icons) << c.frame;
    }
    // Twenty-nine frames and one for each point: 29 + 7 = 36, so the last has the number 35. A
    // power of -1 adds none.
    EXPECT_EQ(CastRingLayout::FillFrameCount(7), 36) << "the last frame shows the power 7";
    EXPECT_EQ(CastRingLayout::FillFrameCount(-1), 29);
    // Five places make a group, whose anchor is its last: 9 / 5 = 1, and 1 * 5 + 4 = 9.
    EXPECT_EQ(CastRingLayout::CategoryOf(9), 1);
    EXPECT_EQ(CastRingLayout::AnchorPositionOf(1), 9);
}

TEST(CastRingLayout, FindsWhatIsPointedAt)
{
    // The first two stand 30 apart, so their boxes overlap. A box ends 25 to the side and 30 below
    // its middle, and the edge itself no longer counts.
    const std::vector<RingPosition> ring{{100, 100}, {130, 100}, {400, 100}, {600, 100}};
    const struct {
        const char* what;
        // Both ends of the range count; from 2 to 1 there is nothing, and -5 to 99 reaches past
        // the four places on either side.
        int x, y, min, max, hit, nearest;
    } cases[] = {
        {"the first of two boxes", 115, 100, 0, 3, 0, 1},
        {"one that counts", 115, 100, 1, 3, 1, 1},
        {"the other one that counts", 115, 100, 0, 0, 0, 0},
        {"none that counts", 115, 100, 2, 1, -1, -1},
        {"an edge belongs to nobody", 425, 100, 0, 3, -1, 2},
        {"neither does the other one", 400, 130, 0, 3, -1, 2},
        {"just inside", 424, 129, 0, 3, 2, 2},
        {"of two equally near the later", 500, 100, 0, 3, -1, 3},
        {"a finger reaches this far", 760, 100, -5, 99, -1, 3},
        {"and no further", 761, 100, -5, 99, -1, -1},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        EXPECT_EQ(CastRingLayout::PositionAt(ring, c.x, c.y, c.min, c.max), c.hit);
        EXPECT_EQ(CastRingLayout::NearestPositionInBand(ring, c.x, c.y, c.min, c.max), c.nearest);
    }
    const std::vector<SpellSymbolNode> signs{{.SpellId = 7, .X = 100, .Y = 100}, {.SpellId = 3, .X = 300, .Y = 100}};
    // The answer is a place in the list and not a SpellId: the second sign gives 1, though its
    // spell is 3.
    EXPECT_EQ(CastRingLayout::SymbolAt(signs, 310, 90), 1);
    EXPECT_EQ(CastRingLayout::SymbolAt(signs, 200, 90), -1);
}

TEST(CastRingSigil, ChangesWithATrail)
{
    const auto& from = CastRingSigil::FigureOf(0);
    const auto& to = CastRingSigil::FigureOf(6);
    const auto trails = CastRingSigil::Morph(0, 6);
    // Thirty-one steps for the leading figure, from 0 to 30, and six more for the trail to catch
    // up. The leader is the last of each step and the hindmost the first.
    ASSERT_EQ(trails.size(), 37u);
    for (const auto& figure : trails.front())
        EXPECT_EQ(figure, from);
    EXPECT_EQ(trails[1].back().X, (std::array{71, 95, 123, 20, 49, 58})) << "a thirtieth of the way, towards zero";
    EXPECT_NE(trails[29].back(), to);
    EXPECT_EQ(trails[30].back(), to);
    EXPECT_NE(trails[35].front(), to) << "the trail still follows";
    for (const auto& figure : trails.back())
        EXPECT_EQ(figure, to);

    EXPECT_FALSE(CastRingSigil::Has(7));
    EXPECT_FALSE(CastRingSigil::Has(-1));
}

TEST(SpellInfoPanel, TellsFigures)
{
    EXPECT_EQ(SpellInfoPanel::CostLine(12), "Cost: 12 Health+Stamina");
    EXPECT_EQ(SpellInfoPanel::DamageLine(30), "Damage: 30");
    EXPECT_EQ(SpellInfoPanel::HealthStaminaLine(7, 80), "Health/Stamina:  7 of 80");
    for (const auto& [magnitude, replaced] : {std::pair{0, false}, {1000, false}, {30, true}})
        EXPECT_EQ(SpellInfoPanel::DamageLineIsReplaced(magnitude), replaced) << magnitude;
}

TEST(SpellBookPageLayout, ListsWhatIsKnown)
{
    const SpellBookGroup group{.Spells = {{"Lamp", 2}, {"Mist", 40}, {"Tea", 7}}};
    KnownSpells known{};
    EXPECT_EQ(SpellBookPageLayout::Line(group, known), "");
    // Learnt in the other order on purpose: the line has to follow the group's order.
    SpellBook::Learn(known, 7);
    SpellBook::Learn(known, 2);
    EXPECT_EQ(SpellBookPageLayout::Line(group, known), "Lamp, Tea");
}

} // namespace
