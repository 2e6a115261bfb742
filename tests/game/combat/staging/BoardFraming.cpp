/*
 * Tries a range of screen shapes, camera angles and heights of figures to see that the distance
 * from FitWholeBoard is as short as it may be: a little farther off, the corners and heads are all
 * in view, a little nearer, something is lost. The camera posed at that distance then takes a
 * place on the board into the view and back, so PlaceOf and PointAt must agree.
 */
#include "game/combat/staging/BoardFraming.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

TEST(BoardFraming, TheWholeBoardLiesInTheFreePartOfAnyWindow)
{
    const EnhancedCombatLayout layout;
    const ArenaBounds bounds = ArenaBounds::Of(300, false, {});
    const struct {
        const char* what;
        float aspect, bottom, top, yaw, pitch, tall;
    } cases[] = {
        {"an old screen", 4.f / 3, 0.27f, 1, 0, 40, 0},
        {"a wide one", 16.f / 9, 0.27f, 1, 0, 40, 330},
        {"from the side", 16.f / 9, 0.27f, 1, 70, 40, 330},
        {"from behind the foes, steeply", 16.f / 9, 0.27f, 1, 180, 55, 330},
        {"a phone held sideways", 2340.f / 1080, 0.3f, 0.86f, 0, 40, 330},
        {"with giants", 16.f / 9, 0.27f, 1, 0, 40, 1000},
        {"with giants, from the side", 4.f / 3, 0.27f, 1, 70, 40, 1000},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        BoardFraming framing{{640000, 320000, 0x2345, 300}, c.bottom, c.top, c.top - 0.06f};
        const Camera lens{.fieldOfView = 35, .aspect = c.aspect};
        const auto at = [&](float distance) {
            return ArenaOrbit(layout, bounds.Middle(), {c.yaw, c.pitch, 1}, distance, false);
        };
        const Vec2 margin{0.1f, 0.02f};
        const float distance = framing.FitWholeBoard(lens, bounds.Corners(), margin, c.tall, at);
        const auto areSeen = [&](float from) {
            const Camera posed = framing.Pose(lens, at(from));
            // Heads are tested apart from the corners of the ground: something c.tall high on each
            // corner cell must stay 0.06 below the top, the limit given to the framing above, so
            // at 0.94 for a top of 1.
            const bool areHeads = std::ranges::all_of(CombatArenaPlacement::Corners, [&](BoardCell cell) {
                const auto [across, away] = CombatArenaPlacement::CellOffset(cell, 300);
                const Vec2 point{static_cast<float>(across), static_cast<float>(away)};
                return posed.ToView(framing.PlaceOf(point, c.tall)).y <= c.top - 0.06f;
            });
            return areHeads && std::ranges::all_of(bounds.Corners(),
                                                   [&](Vec2 corner) { return framing.Shows(posed, corner, margin); });
        };
        // An error of 0.1 percent is forgiven, but 2 percent nearer must already lose something.
        EXPECT_TRUE(areSeen(distance * 1.001f));
        EXPECT_FALSE(areSeen(distance * 0.98f)) << "it is as large as it can be";
        EXPECT_GT(framing.Pose(lens, at(distance)).position.y, 1);

        // What one points at is found again
        const Camera posed = framing.Pose(lens, at(distance));
        const Vec3 seen = posed.ToView(framing.PlaceOf({450, 5000}));
        const auto point = framing.PointAt(posed, {seen.x, seen.y});
        ASSERT_TRUE(point);
        EXPECT_NEAR(point->x, 450, 2);
        EXPECT_NEAR(point->y, 5000, 2);
    }
}

} // namespace Quillmere
