/*
 * Checks the small rules behind rooms, talks and flights by plain calls, without a running game.
 * They turn packed numbers into rooms, action codes into kinds of service, answers into other
 * actions, and distances into fares and steps of a flight.
 */
#include "game/locations/rules/GdsActionDispatch.hpp"
#include "game/locations/rules/GdsSceneInteraction.hpp"
#include "game/locations/rules/TeleportCost.hpp"
#include "game/locations/rules/TeleportMenu.hpp"
#include "game/records/locations/GdsSceneRules.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(GdsSceneRules, FindTheRoom)
{
    using namespace GdsSceneRules;
    // The low byte is the number and the high byte the letter, so 0x0302 is room 2/3 and the 9 is
    // ignored. With an empty high byte the second argument gives the letter.
    EXPECT_EQ(UnpackScene(0x0302, 9), (Room{2, 3}));
    EXPECT_EQ(UnpackScene(12, 2), (Room{12, 2}));
    EXPECT_EQ(ResourceName({12, 2}), "GDS12B.DAT");

    const auto read = [](int set) { return [set](int key) { return key == set ? 1 : 0; }; };
    constexpr int night = 30009, later = 7302;
    EXPECT_EQ(ResolveSubScene({1, 1}, read(night)), (Room{1, 4}));
    EXPECT_EQ(ResolveSubScene({1, 1}, read(later)), (Room{1, 1}));
    EXPECT_EQ(ResolveSubScene({64, 1}, read(later)), (Room{64, 7}));
    EXPECT_EQ(ResolveSubScene({2, 1}, read(night)), (Room{2, 1}));
}

TEST(GdsSceneRules, TheLastHotspotOfTheChapterActsByItself)
{
    GdsScene scene;
    scene.Hotspots = {{.CanBeDefaultTarget = true}, {}, {.HiddenInChapters = {3}, .CanBeDefaultTarget = true}};
    // Hotspots 0 and 2 may act, and the last one wins. Chapter 3 hides 2, which leaves 0.
    EXPECT_EQ(GdsSceneRules::ArrivalHotspot(scene, 1), 2);
    EXPECT_EQ(GdsSceneRules::ArrivalHotspot(scene, 3), 0);
    scene.Hotspots.resize(2);
    scene.Hotspots[0].CanBeDefaultTarget = false;
    EXPECT_EQ(GdsSceneRules::ArrivalHotspot(scene, 1), std::nullopt);
}

TEST(GdsActionDispatch, Kinds)
{
    using namespace GdsActionDispatch;
    using enum ActionKind;
    // The index is the action code: 7 is an inn, 11 a teleport. Codes outside the table, such as
    // -1 and 255, are unhandled.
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
    // Answers from -5 to -1 replace the action, so -2 turns it into 5, a container. The others
    // keep the 2 that was passed in.
    const std::pair<int, int> answers[] = {{-5, 10}, {-4, 3}, {-3, 7}, {-2, 5}, {-1, 0}, {0, 2}, {1, 2}, {-6, 2}};
    for (const auto& [answer, code] : answers)
        EXPECT_EQ(GdsActionDispatch::OutcomeFor(answer, 2), code) << answer;
    // The lowest int has no positive counterpart, so a lookup by the negated answer would overflow
    // here.
    EXPECT_EQ(GdsActionDispatch::OutcomeFor(std::numeric_limits<int>::min(), 2), 2);
}

TEST(GdsSceneInteraction, ADescriptionMayBeginWithASign)
{
    using GdsSceneInteraction::Description;
    // The sign stands between two # marks. Without the second mark the rest is all sign, and the
    // description stays empty.
    const std::pair<std::string, Description> texts[] = {{"#Smith#A forge.", {"Smith", "A forge."}},
                                                         {"#Smith", {"Smith", ""}},
                                                         {"A forge.", {"", "A forge."}},
                                                         {"", {}}};
    for (const auto& [text, parts] : texts)
        EXPECT_EQ(GdsSceneInteraction::SplitExamineText(text), parts) << text;
}

TEST(TeleportCost, CountsOldPixels)
{
    EXPECT_EQ(TeleportCost::PriceCanonical(504, 600, 4, 0, 100, 2), 374);
    // Five units make a pixel: 10 becomes 2 and 9 becomes 1, which leaves 1 to pay for. Cutting
    // the difference instead would give 0.
    EXPECT_EQ(TeleportCost::PriceCanonical(10, 0, 9, 0, 0, 1), 1) << "each end is cut to whole pixels";
    // 1600 units are 320 pixels, and their price no longer fits in 32 bits.
    EXPECT_EQ(TeleportCost::PriceCanonical(0, 0, 1600, 0, 0, 1 << 30), std::int64_t{320} << 30);
}

TEST(TeleportMenu, LeadToTemplesThatOneKnows)
{
    using namespace TeleportMenu;
    // The temple is the action less 128, from 1 to 12, and 0 means none.
    const std::pair<int, int> places[] = {{128, 0}, {129, 1}, {140, 12}, {141, 0}};
    for (const auto& [place, temple] : places)
        EXPECT_EQ(TempleForAction(place), temple) << place;
    EXPECT_TRUE(ChapelIsClosed(6, false));
    EXPECT_FALSE(ChapelIsClosed(6, true) || ChapelIsClosed(5, false));
}

TEST(TeleportMenu, GoInABow)
{
    using namespace TeleportMenu;
    // The longer side decides. The results fit 5 units to a step across and 6 down: 500 / 5 and
    // 600 / 6 are both 100, and 12.5 / 5 = 2.5 becomes 2.
    EXPECT_EQ(FlightSteps(500, 120), 100);
    EXPECT_EQ(FlightSteps(30, -600), 100);
    EXPECT_EQ(FlightSteps(12.5f, 0), 2) << "halves go to the even neighbour";
    const auto bow = [](int step, int steps, bool across) {
        const Vec2 by = FlightBow(step, steps, across);
        return std::pair(by.x, by.y);
    };
    // Halfway the bow is 16 old pixels wide: 16 * 6 = 96 in y, or 16 * 5 = 80 in x. It is back to
    // 0 at the end, and a flight without steps must not divide by 0.
    EXPECT_EQ(bow(50, 100, true), std::pair(0.f, -96.f));
    EXPECT_EQ(bow(50, 100, false), std::pair(-80.f, 0.f));
    EXPECT_EQ(bow(100, 100, true), std::pair(0.f, 0.f));
    EXPECT_EQ(bow(1, 0, true), std::pair(0.f, 0.f));
}
