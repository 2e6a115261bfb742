#include "game/combat/staging/BoardFraming.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

TEST(BoardFraming, TheWholeBoardLiesInTheFreePartOfAnyWindow)
{
    const EnhancedCombatLayout layout;
    const ArenaBounds bounds = ArenaBounds::Of(300, false, {});
    const struct {
        const char* what;
        float aspect, bottom, top, yaw, pitch;
    } cases[] = {
        {"an old screen", 4.f / 3, 0.27f, 1, 0, 40},
        {"a wide one", 16.f / 9, 0.27f, 1, 0, 40},
        {"from the side", 16.f / 9, 0.27f, 1, 70, 40},
        {"from behind the foes, steeply", 16.f / 9, 0.27f, 1, 180, 55},
        {"a phone held sideways", 2340.f / 1080, 0.3f, 0.86f, 0, 40},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const BoardFraming framing{{640000, 320000, 0x2345, 300}, c.bottom, c.top};
        const Camera lens{.fieldOfView = 35, .aspect = c.aspect};
        const auto at = [&](float distance) {
            return ArenaOrbit(layout, bounds.Middle(), {c.yaw, c.pitch, 1}, distance, false);
        };
        const Vec2 margin{0.1f, 0.02f};
        const float distance = framing.WholeBoardDistance(lens, bounds.Corners(), margin, at);
        const auto areSeen = [&](float from) {
            const Camera posed = framing.Pose(lens, at(from));
            return std::ranges::all_of(bounds.Corners(),
                                       [&](Vec2 corner) { return framing.Shows(posed, corner, margin); });
        };
        EXPECT_TRUE(areSeen(distance));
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
