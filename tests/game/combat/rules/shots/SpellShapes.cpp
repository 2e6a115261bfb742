/*
 * Checks how spells spread over the board: the splash around a target, the hops along one side,
 * the cell a victim is blown to and the wall that a line meets. Splash and hops take a callback
 * for who resists and return victims with their damage. The fixture writes these as text, so their
 * order is checked together with the numbers.
 */
#include "game/combat/rules/shots/SpellShapes.hpp"
#include "game/combat/rules/CombatEncounter.hpp"
#include "tests/support/Boards.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

class SpellShape : public testing::Test {
protected:
    CombatEncounter fight;

    // The combatant has its own allocation, so the reference outlasts further additions to the
    // side.
    Combatant& Add(std::vector<CombatantPtr>& side, BoardCell cell)
    {
        side.push_back(std::make_shared<Combatant>());
        side.back()->Cell = cell;
        return *side.back();
    }
    /// "3:10 4:8": who is hit in which column, and how hard.
    static std::string Shown(const std::vector<SpellShapes::Harm>& harm)
    {
        std::string shown;
        for (const auto& [victim, damage] : harm)
            shown += fmt::format("{}:{} ", victim->Cell.Column, damage);
        return shown;
    }
};

TEST_F(SpellShape, EmberlashSpillsOnEverybodyNear)
{
    Add(fight.Party, {1, 5});
    Add(fight.Party, {0, 5});
    const Combatant& target = Add(fight.Enemies, {3, 5});
    Add(fight.Enemies, {4, 6});
    Add(fight.Enemies, {5, 5}).Set(CombatantFlags::Dead);
    const Combatant& resisting = Add(fight.Enemies, {2, 5});
    const auto splash = [&](int magnitude) {
        return Shown(SpellShapes::EmberlashSplash(fight, target, magnitude,
                                                  [&](const Combatant& who) { return &who == &resisting; }));
    };
    // The target itself is not listed. One cell away costs 2 and two cells cost 1, on either side.
    // Column 0 is three cells off, column 2 resists and column 5 is dead.
    EXPECT_EQ(splash(12), "1:1 4:2 ");
    EXPECT_EQ(splash(7), "");
}

TEST_F(SpellShape, MalhuntHopsOnUntilItIsSpent)
{
    const Combatant& caster = Add(fight.Party, {0, 1});
    Add(fight.Party, {1, 1});
    for (int column = 0; column < 7; column++)
        Add(fight.Enemies, {column, 9});
    fight.Enemies[1]->Set(CombatantFlags::Dead);
    const auto hops = [&](const Combatant* from, Combatant& target, int power) {
        return Shown(SpellShapes::MalhuntHops(fight, from, target, power,
                                              [&](const Combatant& who) { return &who == fight.Enemies[2].get(); }));
    };
    // The harm falls to four fifths, rounded down: 10, 8, 6, 4, 3, 2. The one who resists takes 0
    // but uses up the 6, and the dead one is passed over.
    EXPECT_EQ(hops(&caster, *fight.Enemies[3], 5), "3:10 0:8 2:0 4:4 5:3 6:2 ");
    EXPECT_EQ(hops(&caster, *fight.Enemies[3], 1), "3:2 0:1 ");
    EXPECT_EQ(hops(nullptr, *fight.Party[0], 5), "0:10 1:8 ") << "thrown back, it stays on the caster's side";
}

TEST(SpellShapes, OverTheBoard)
{
    // Rows are written from the top, so the wall is at {5, 4}.
    const TrapPuzzle board = Board("........ .....#.. ........ ........ ........ ........");
    const struct {
        const char* what;
        BoardCell caster, victim;
        int power;
        BoardCell end;
    } cases[] = {
        {"as far as it is strong", {3, 0}, {3, 1}, 2, {3, 3}},
        {"to the wall", {1, 4}, {2, 4}, 9, {4, 4}},
        {"at an angle", {4, 0}, {3, 1}, 2, {1, 3}},
        {"never straight to its own side", {3, 3}, {3, 2}, 9, {3, 2}},
        {"nowhere", {3, 3}, {3, 3}, 9, {3, 3}},
    };
    // The victim moves on along the line from the caster, one cell for each point of power, and
    // stops at {4, 4} before the wall. With both in one cell there is no direction, and nobody
    // moves.
    for (const auto& c : cases)
        EXPECT_EQ(SpellShapes::BlownTo(board.Grid, c.caster, c.victim, c.power), c.end) << c.what;

    EXPECT_EQ(SpellShapes::ReflectorBetween(board.Grid, {1, 4}, {7, 4}), (BoardCell{5, 4}));
    EXPECT_EQ(SpellShapes::ReflectorBetween(board.Grid, {1, 4}, {5, 4}), std::nullopt) << "the wall itself is the goal";
    EXPECT_EQ(SpellShapes::ReflectorBetween(board.Grid, {1, 3}, {7, 3}), std::nullopt);
}

} // namespace
