#include "game/locations/rules/GdsActionDispatch.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(GdsActionDispatch, Kinds)
{
    using namespace GdsActionDispatch;
    using enum ActionKind;
    const ActionKind kinds[] = {Unhandled, Unhandled,    DialogOnly, SubScene,   SubScene,   Container,
                                Container, Inn,          Container,  Barding,    Unhandled,  Teleport,
                                Unhandled, ShopServices, Unhandled,  EndChapter, ShopScreen, Unhandled};
    for (int code = 0; code < static_cast<int>(std::size(kinds)); code++)
        EXPECT_EQ(KindOf(code), kinds[code]) << code;
    EXPECT_EQ(KindOf(-1), Unhandled);
    EXPECT_EQ(KindOf(255), Unhandled);
}

TEST(GdsActionDispatch, ADialogueMayAnswerWithAnotherAction)
{
    const std::pair<int, int> answers[] = {{-5, 10}, {-4, 3}, {-3, 7}, {-2, 5}, {-1, 0}, {0, 2}, {1, 2}, {-6, 2}};
    for (const auto& [answer, code] : answers)
        EXPECT_EQ(GdsActionDispatch::OutcomeFor(answer, 2), code) << answer;
    EXPECT_EQ(GdsActionDispatch::OutcomeFor(std::numeric_limits<int>::min(), 2), 2);
}
