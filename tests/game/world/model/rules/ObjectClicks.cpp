/*
 * Checks what a click on doors, fixed objects, tunnels, graves, ropes and the map leads to. Nearly
 * all of it is pure functions that turn a few numbers and flags into a decision, a dialog number
 * or a position. Tables of cases and pairs of neighbouring values pin down which condition wins
 * and where a limit lies.
 */
#include "game/world/model/rules/ObjectClicks.hpp"

#include "game/world/model/rules/DoorMechanics.hpp"
#include "game/world/model/rules/MapRules.hpp"
#include "game/world/model/rules/Pits.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(DoorMechanics, AnOpenDoorShutsOnNobody)
{
    using namespace DoorMechanics;
    constexpr int state = SeedState(3, true);
    EXPECT_EQ(state, 2079);
    EXPECT_EQ(DoorIdOf(state), 3);
    EXPECT_TRUE(IsOpenState(state));
    // Shutting the door at frame 8 must give exactly the state that a closed door starts with.
    EXPECT_EQ(WithOpen(WithFrame(state, 8), false), SeedState(3, false));
    const struct {
        const char* what;
        int state, lock;
        bool isOpen;
        int dx, dy;
        DoorDecision decision;
    } cases[] = {
        {"in the doorway", state, 9, true, 800, -800, {DoorAction::TooCloseToClose, 3, 0}},
        {"beside it", state, 9, true, 801, 0, {DoorAction::Close, 3, 0}},
        {"locked", state, 9, false, 0, 0, {DoorAction::Locked, 3, 9}},
        {"shut", state, 0, false, 0, 0, {DoorAction::Open, 3, 0}},
        {"without a number", 0, 9, true, 0, 0, {}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Decide(c.state, c.lock, c.isOpen, c.dx, c.dy), c.decision) << c.what;
}

TEST(FixedObjectClick, ComesToOneEnd)
{
    using enum FixedObjectClick::Outcome;
    const struct {
        int lock;
        bool message, warp;
        int flags, event;
        FixedObjectClick::Outcome outcome;
    } cases[] = {
        {5, false, true, 3, 1, NothingToDo},    {5, true, true, 3, 0, Locked},
        {5, true, false, 3, 1, OpensInventory}, {5, true, false, 0, 1, Locked},
        {0, true, true, 1, 0, Refused},         {0, true, true, 2, 0, EntersTownScene},
        {0, true, false, 2, 0, OpensInventory}, {0, true, false, 0, 0, MessageOnly},
    };
    for (const auto& c : cases)
        EXPECT_EQ(FixedObjectClick::Resolve(c.lock, c.message, c.warp, c.flags, c.event), c.outcome)
            << c.lock << c.message << c.warp << c.flags << c.event;
}

TEST(ObjectClicks, HaveTheirWords)
{
    EXPECT_EQ(TraversalClick::DialogFor(false, true, true, 5), 174);
    EXPECT_EQ(TraversalClick::DialogFor(true, true, false, 5), 0);
    EXPECT_EQ(TraversalClick::DialogFor(true, true, true, 0), 154);
    using enum TunnelClick::Outcome;
    EXPECT_EQ(TunnelClick::For(true, true, true, true, 5), DispatchHotspot);
    EXPECT_EQ(TunnelClick::For(true, true, true, false, 5), PlayMessage);
    EXPECT_EQ(TunnelClick::For(false, false, true, true, 5), OutOfReach);
    EXPECT_EQ(GraveDigging::OutcomeFor(6), GraveDigging::Contents::Loot);
    EXPECT_FALSE(GraveDigging::IsDiggable(1));
    // The upper byte stays from the first word and the lower one comes from the second: 0x12 and
    // 0x01.
    EXPECT_EQ(CatapultUse::FrameWord(0x1234, 0x101), 0x1201);
    EXPECT_TRUE(CampRefusal::Watches(true, 9000, false));
    EXPECT_FALSE(CampRefusal::Watches(true, 9000, true));
}

TEST(PitRopeCrossing, SagsInTheMiddle)
{
    using namespace PitRopeCrossing;
    EXPECT_EQ(SagHeightAt(0), -138);
    EXPECT_EQ(SagHeightAt(-599), 540);
    // At 600 from the middle the rope has ended and there is no height to add; 599 still counts.
    EXPECT_EQ(SagHeightAt(600), 0);
    EXPECT_TRUE(CanOffer(1, AxisOf(0x8000), 299, 0));
    EXPECT_FALSE(CanOffer(1, AxisOf(0x8000), 300, 0));
    // A heading halfway between two axes offers no crossing, even right at the middle.
    EXPECT_FALSE(CanOffer(1, AxisOf(0x2000), 0, 0));
    // From the positive side the party lands beyond the pit on the negative one.
    EXPECT_EQ(LandingPosition(10, 0), -900);
    EXPECT_EQ(CrossingHeading(false, 0, 900), 0xC000);
}

TEST(MapRules, StopAtTheEnds)
{
    using namespace LocalMapScreen;
    using enum MapAction;
    EXPECT_EQ(ActionFor(81), ZoomDownOneStep);
    EXPECT_EQ(ActionFor(2), None);
    EXPECT_EQ(DescribeDialogFor(ZoomDownFiveSteps), 233);
    EXPECT_TRUE(HasButton(ZoomDownOneStep) && HasButton(Close));
    EXPECT_FALSE(HasButton(ZoomDownFiveSteps) || HasButton(ToggleNonRotating));
    // A step down to 90 would pass the limit of 95; the step up to 110 just reaches its limit and
    // is allowed.
    EXPECT_FALSE(CanZoomDown(100, 10, 95));
    EXPECT_TRUE(CanZoomUp(100, 10, 110));
    // One step goes to 70, past the limit of 95, so CanZoomDown is what keeps a single step in
    // range. Five steps are held at the limits: 95 below, and 500 instead of 550 above.
    EXPECT_EQ(CameraZAfter(ZoomDownOneStep, 100, 30, 95, 500), 70);
    EXPECT_EQ(CameraZAfter(ZoomDownFiveSteps, 100, 30, 95, 500), 95);
    EXPECT_EQ(CameraZAfter(ZoomUpFiveSteps, 400, 30, 95, 500), 500);
    // Sixteen directions of 4096 each, centred on their heading: half of one is added before
    // dividing, so 2047 is still 0 and 2048 is 1. The sum wraps at 65536, which brings 63488 back
    // to 0 and turns -4096 into 15.
    for (const auto& [yaw, direction] : std::map<int, int>{{2047, 0}, {2048, 1}, {63487, 15}, {63488, 0}, {-4096, 15}})
        EXPECT_EQ(OverheadMapMarker::DirectionFor(yaw), direction) << yaw;
    // The marker is centred in the map's area with whole numbers: 13 + (294 - 8) / 2 = 156 and 11
    // + (101 - 7) / 2 = 58.
    EXPECT_EQ(OverheadMapMarker::TopLeftFor(13, 11, 294, 101, 8, 7), std::pair(156, 58));
}

} // namespace
