/*
 * Checks that one step takes the cursor to the neighbour lying nearest to the arrow's direction on
 * the screen, for boards seen from several sides.
 */
#include "game/ui/travel/fight/BoardCursor.hpp"

#include "game/combat/rules/board/CombatGrid.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

TEST(BoardCursor, GoesWhereTheArrowPoints)
{
    const struct {
        const char* what;
        BoardCell from;
        Vec2 column, row; // how they lie on the screen
        Vec2 arrow;
        BoardCell to;
    } cases[] = {
        {"up is away from the party", {3, 4}, {1, 0}, {0, 1}, {0, 1}, {3, 5}},
        {"left", {3, 4}, {1, 0}, {0, 1}, {-1, 0}, {2, 4}},
        {"not over the edge", {7, 4}, {1, 0}, {0, 1}, {1, 0}, {7, 4}},
        {"seen from the side, up is along the columns", {3, 4}, {0, 1}, {-1, 0}, {0, 1}, {4, 4}},
        {"a slanted board takes what lies nearest", {3, 4}, {0.8f, 0.6f}, {-0.6f, 0.8f}, {0, 1}, {3, 5}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        BoardCursor cursor(c.from, [&](BoardCell cell) {
            // On the slanted board the arrow {0, 1} agrees with a column by 0.6 and with a row by
            // 0.8, so the row grows: {3, 4} becomes {3, 5}.
            return std::optional(c.column * static_cast<float>(cell.Column) + c.row * static_cast<float>(cell.Row));
        });
        cursor.Step(c.arrow);
        EXPECT_EQ(cursor.Cell, c.to);
    }
    // With no cell on the screen there is no direction to compare, and the cursor stays.
    BoardCursor unseen({1, 1}, [](BoardCell) { return std::optional<Vec2>(); });
    unseen.Step({0, 1});
    EXPECT_EQ(unseen.Cell, (BoardCell{1, 1}));
}

} // namespace Quillmere
