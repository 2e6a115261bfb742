/*
 * Walks, turns and glides the party through zones of the sample game and checks the place,
 * heading, clock and sounds that come of it. The fixture gives the game four services of its own,
 * three that record what they are told and one that answers for the tests. A test writes a place
 * into the session, builds the zone, moves the party through PartyMovement and reads the outcome
 * from the same session. The function a test sets as the triggers' answer runs in the midst of a
 * step, so it can refuse or hold that step, or look at the session before it is finished.
 */
#include "game/world/play/PartyMovement.hpp"
#include "game/options/GameOptions.hpp"

#include "engine/scene/Scene.hpp"
#include "game/audio/IAmbientSoundDriver.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

/// Refuses, holds or lets stand what the party steps on.
class Triggers final : public IHotspotService {
public:
    // With no answer set the step stands, so a test that sets none meets no resistance from
    // triggers. False refuses the step, and tests that hold a step return it as well.
    bool ActivateAtPartyPosition(int x, int y, std::optional<StepTaken>) override { return !answer || answer(x, y); }

    // Tests capture their locals here by reference, so nothing may step once the body of such a
    // test has ended.
    std::function<bool(int, int)> answer;
};

class Sounds final : public IMenuSoundService {
public:
    // Keeps the sounds in the order of their cues. Nothing empties the list, so a test that
    // expects silence has to check for it before it provokes a sound.
    void Cue(int sound, int) override { heard.push_back(sound); }

    std::vector<int> heard;
};

/// Sing in each zone that was entered and not left.
class Birds final : public IAmbientSoundDriver {
public:
    void EnterZone(bool) override { zones++; }
    void LeaveZone() override { zones--; }

    // A balance rather than a flag: two zones entered and one left show as 1, and the excess grows
    // with each visit that isn't closed.
    int zones = 0;
};

class Encounters final : public IEncounters {
public:
    bool OnStepSizeChanged(int, int) override
    {
        told++;
        return false;
    }

    int told = 0;
};

class PartyMovementTest : public testing::Test {
protected:
    PartyMovementTest()
        : game([this](Services& s) {
              s.Put<IAmbientSoundDriver>(birds);
              s.Put<IEncounters>(encounters);
              s.Put<IHotspotService>(triggers);
              s.Put<IMenuSoundService>(sounds);
          })
    {
        BeginSampleGame(*session);
    }

    // The place goes into the session first, because the build starts from there. A full circle
    // has 0x10000 parts and the session keeps headings signed: 0xC000 is stored as -16384, which
    // is why tests cast the rotation to an unsigned type before they compare it.
    void Enter(std::string_view place, int heading = 0)
    {
        const auto at = Sample::Place::Parse(place, "test");
        session->Place.CurrentZone = static_cast<std::uint8_t>(at.zone);
        session->Place.PositionX = at.X();
        session->Place.PositionY = at.Y();
        session->Place.Rotation = static_cast<std::int16_t>(heading);
        game.Finish(world->BuildAsync());
    }
    // Needs a built zone, so Enter comes first. It asks the world anew at each call, so after a
    // second Enter the tests don't hold on to the movement of the first zone.
    PartyMovement& Party() { return *world->Party(); }
    std::pair<int, int> Place() { return {session->Place.PositionX, session->Place.PositionY}; }

    // Members are initialised in the order in which they stand. These four come before the game,
    // whose set-up callback reads them, and session and world come after it, as they are taken
    // from its services. Moving one across the game would use it before it exists.
    std::shared_ptr<Triggers> triggers = std::make_shared<Triggers>();
    std::shared_ptr<Sounds> sounds = std::make_shared<Sounds>();
    std::shared_ptr<Birds> birds = std::make_shared<Birds>();
    std::shared_ptr<Encounters> encounters = std::make_shared<Encounters>();
    HeadlessGame game;
    std::shared_ptr<GameSession> session = game.services.Share<GameSession>();
    std::shared_ptr<WorldRuntime> world = game.services.Share<WorldRuntime>();
};

// A place is written as zone/tile X,tile Y:cell X,cell Y, so this is zone 1, tile 10,16, cell
// 12,10. At heading 0 the party looks towards greater Y.
constexpr const char* Meadow = "1/10,16:12,10";
constexpr const char* Road = "1/10,15:20,30";

} // namespace

TEST_F(PartyMovementTest, StepsCostTimeAndTurnsDont)
{
    Enter(Meadow);
    const auto [x, y] = Place();
    const std::int64_t before = session->Progress.GameTimeIn2Seconds;
    // The two turns cancel each other, so the step that follows still leads along heading 0 and
    // has to raise Y.
    Party().TurnLeft();
    Party().TurnRight();
    EXPECT_EQ(session->Progress.GameTimeIn2Seconds, before);
    EXPECT_TRUE(Party().MoveForward());
    EXPECT_GT(session->Place.PositionY, y);
    // The first step sets the price, and the way back has to cost the same: with a cost of 15 the
    // clock stands at before + 30 in the end.
    const std::int64_t cost = session->Progress.GameTimeIn2Seconds - before;
    EXPECT_GT(cost, 0);
    EXPECT_TRUE(Party().MoveBackward());
    EXPECT_EQ(Place(), std::pair(x, y));
    EXPECT_EQ(session->Progress.GameTimeIn2Seconds, before + 2 * cost);
}

TEST_F(PartyMovementTest, StepsAreAsLongAsThePlayerWants)
{
    auto& preferences = game.services.Get<IPreferencesService>();
    for (const StepSize size : {StepSize::Small, StepSize::Medium, StepSize::Large}) {
        // Changing a copy of the current preferences leaves the others as they were. The size is
        // applied before the zone is built, and the start is read after that, because Enter resets
        // the position.
        Preferences chosen = preferences.Current();
        chosen.StepSize = size;
        preferences.Apply(chosen);
        Enter(Meadow);
        const std::int64_t y = session->Place.PositionY, time = session->Progress.GameTimeIn2Seconds;
        EXPECT_TRUE(Party().MoveForward());
        const MovementData& sizes = Party().Place().Steps();
        EXPECT_EQ(session->Place.PositionY - y, sizes.StepDistances[static_cast<std::size_t>(size)]);
        // The clock counts in units of two seconds while the table holds seconds, so the
        // difference is doubled: a step of 30 seconds would move the clock by 15.
        EXPECT_EQ(2 * (session->Progress.GameTimeIn2Seconds - time),
                  sizes.SecondsPerStep[static_cast<std::size_t>(size)]);
    }
}

TEST_F(PartyMovementTest, WallsStopThePartyAndNarrowWaysTurnIt)
{
    constexpr int bump = 49, east = 0xC000;
    // Starts 0x1000, a sixteenth of the circle or 22.5 degrees, off the line of the corridor. The
    // walls have to turn the party to within 0x400, about 5.6 degrees, of east without a bump.
    // Single steps may fail, as the test judges the end of the walk.
    Enter("2/20,20:4,20", east + 0x1000);
    const int x = session->Place.PositionX;
    for (int i = 0; i < 20; i++)
        Party().MoveForward();
    EXPECT_NEAR(static_cast<std::uint16_t>(session->Place.Rotation), east, 0x400) << "along the corridor";
    EXPECT_GT(session->Place.PositionX, x + 1600);
    EXPECT_TRUE(sounds->heard.empty());

    // The chest is two cells ahead, in cell 14. Here the party faces it squarely, so it has to
    // stop short of that cell with its heading unchanged to the last unit, and the last sound has
    // to be the bump.
    Enter("1/10,16:12,14", east);
    for (int i = 0; i < 5; i++)
        Party().MoveForward();
    EXPECT_LT(session->Place.PositionX, Sample::Place::Parse("1/10,16:14,14", "test").X())
        << "a chest stands in the way";
    EXPECT_EQ(static_cast<std::uint16_t>(session->Place.Rotation), east);
    EXPECT_EQ(sounds->heard.back(), bump);
}

/// An old save may have put it there, or a mod that has built something on its place.
TEST_F(PartyMovementTest, APartyInsideAHouseWalksOut)
{
    Enter("1/11,15:24,20");
    const auto glide = [this](int way) {
        for (int i = 0; i < 20; i++)
            Party().Glide(way, 0.1, 10);
        return session->Place.PositionY;
    };
    // Two seconds of gliding bring the party as far towards the house as it gets. Adding 400 to
    // that Y then sets it down beyond the point where it was stopped, which no walk could have
    // done.
    const int before = glide(1);
    session->Place.PositionY += 400;
    const std::int64_t time = session->Progress.GameTimeIn2Seconds;
    // A small step backwards is asked for, yet the clock has to show the last entry of the table,
    // that of the long step. Gliding back must then end before the point where the house first
    // stopped the party.
    EXPECT_TRUE(Party().Steps().Step(false, StepSize::Small));
    EXPECT_EQ(2 * (session->Progress.GameTimeIn2Seconds - time), Party().Place().Steps().SecondsPerStep.back())
        << "by a long step";
    EXPECT_LT(glide(-1), before);
}

/// Where two hills overlap, the nearer one counts: a step may lead from a gentle one right into a steep one.
TEST_F(PartyMovementTest, BetweenTwoHillsThereIsAWayBack)
{
    Enter("1/12,16:7,31", 0x3000);
    const auto glide = [this](int way) {
        for (int i = 0; i < 60; i++)
            Party().Glide(way, 0.1, 10);
        return session->Place.PositionX;
    };
    // The start is read before the glide, as declarators are evaluated from left to right. Heading
    // 0x3000 points mostly west, so going ahead lowers X.
    const int before = session->Place.PositionX, between = glide(1);
    // Makes sure that the party really is stuck. Were the way ahead still open, coming back would
    // prove nothing about the two hills.
    ASSERT_FALSE(Party().MoveForward());
    EXPECT_LT(between, before);
    EXPECT_GE(glide(-1), before);
}

TEST_F(PartyMovementTest, TheLandRefusesHoldsAndCharges)
{
    Enter(Meadow);
    const auto from = Place();
    const std::int64_t before = session->Progress.GameTimeIn2Seconds;
    // First of three cases that share one clock. A refused step puts the party back but charges
    // it, and the cost measured here is the measure for the other two: one cost after this case,
    // two after the held step, three after the deferred one.
    triggers->answer = [](int, int) { return false; };
    EXPECT_FALSE(Party().MoveForward());
    EXPECT_EQ(Place(), from);
    const std::int64_t cost = session->Progress.GameTimeIn2Seconds - before;
    EXPECT_GT(cost, 0) << "it took its time";

    std::shared_ptr<PartyStep> held;
    triggers->answer = [&](int, int) {
        // A step can be held while the trigger is being asked. The party then stays at its goal
        // and the clock stands still until the step is settled, although the answer is false.
        held = Party().HoldStep();
        return false;
    };
    EXPECT_FALSE(Party().MoveForward());
    ASSERT_TRUE(held);
    EXPECT_NE(Place(), from) << "the party is seen where it wants to go";
    EXPECT_EQ(session->Progress.GameTimeIn2Seconds, before + cost);
    Party().Steps().Settle(*held);
    // Settling a second time must change nothing, neither the place nor the clock.
    Party().Steps().Settle(*held);
    EXPECT_EQ(Place(), from);
    EXPECT_EQ(session->Progress.GameTimeIn2Seconds, before + 2 * cost) << "and that once";
    EXPECT_FALSE(Party().HoldStep()) << "nobody looks at a step now";

    // Here the step stands at once and just its time waits, until ChargeDeferredStep adds it.
    triggers->answer = [&](int, int) {
        Party().DeferStepTime();
        return true;
    };
    EXPECT_TRUE(Party().MoveForward());
    EXPECT_EQ(session->Progress.GameTimeIn2Seconds, before + 2 * cost);
    Party().ChargeDeferredStep();
    EXPECT_EQ(session->Progress.GameTimeIn2Seconds, before + 3 * cost);
}

/// A fight at the bend has to be laid out and drawn the same way.
TEST_F(PartyMovementTest, WhereTheRoadBendsThePartyLooksAlongItBeforeTheLandAnswers)
{
    Enter(Road, 0x8000);
    ASSERT_TRUE(Party().TryEngageTravel());
    // Includes the rotation, because a refused step at a bend has to undo the turn as well as the
    // move.
    const auto pose = [this] { return std::pair(Place(), session->Place.Rotation); };
    std::int16_t seen = 0;
    bool lets = false;
    // Notes the heading at the moment the land is asked. Each round takes the same step twice,
    // first refused and then allowed, and the allowed one must end with the heading that was seen
    // here.
    triggers->answer = [&](int, int) {
        seen = session->Place.Rotation;
        return lets;
    };
    int bends = 0;
    for (int steps = 0; steps < 100; steps++) {
        const auto before = pose();
        lets = false;
        EXPECT_FALSE(Party().MoveForward());
        EXPECT_EQ(pose(), before);
        lets = true;
        EXPECT_TRUE(Party().MoveForward());
        EXPECT_EQ(session->Place.Rotation, seen);
        // Adds 1 for each round in which the party had already turned when the land was asked.
        // Without a bend in a hundred steps the checks above would say nothing, hence the last
        // line.
        bends += seen != before.second;
    }
    EXPECT_GT(bends, 0);
}

TEST_F(PartyMovementTest, WhoLooksOffARoadsEndIsNotLedBack)
{
    for (const bool enhanced : {false, true}) {
        GameOptions::Enhanced.Set(enhanced);
        Enter("1/11,15:16,23"); // a lane that ends before a wall
        const auto end = Place();
        // Puts the party on the road by hand. With either setting the step fails and the place
        // stays, but with Enhanced set the travelling ends too, so the next step may leave the
        // road.
        session->Place.IsAutoTravelling = true;
        EXPECT_FALSE(Party().MoveForward());
        EXPECT_EQ(Place(), end);
        EXPECT_EQ(session->Place.IsAutoTravelling, !enhanced) << "there one may leave the road";
    }
}

TEST_F(PartyMovementTest, AtACrossingOneTurnsOffWhereOneLooks)
{
    constexpr int stride = 0x1000;
    GameOptions::Enhanced.Set(true);
    // Eight offsets from -800 to 600 with three headings each make 24 starts, up to 22.5 degrees
    // to either side of heading 0. From each of them eight small steps along the road must lead to
    // greater Y and not back.
    for (int beside = -800; beside < 800; beside += 200) { // a glide stops anywhere
        for (const int heading : {-stride, 0, stride}) {
            SCOPED_TRACE(fmt::format("{} {}", beside, heading));
            Enter("1/11,15:20,20", heading);
            session->Place.PositionX += beside;
            session->Place.IsAutoTravelling = true;
            const int y = session->Place.PositionY;
            for (int i = 0; i < 8; i++)
                Party().Steps().Step(true, StepSize::Small);
            EXPECT_GT(session->Place.PositionY, y);
        }
    }
}

TEST_F(PartyMovementTest, WhoeverIsPutWhereTheRoadDoesntLeadOnWalksFreely)
{
    const struct {
        const char* what;
        int x, y;
        bool follows;
    } cases[] = {
        {"on the road's line", 500, 0, true},
        {"on the road, but beside its line", 500, 150, false},
        {"beside the road", 500, 1600, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        Enter("1/11,15:16,20");
        session->Place.IsAutoTravelling = true;
        session->Place.PositionX += c.x;
        session->Place.PositionY += c.y;
        // The party was moved behind the back of the movement, so this call is what makes it look
        // again whether the road leads on from here. 150 beside the line is already enough to end
        // the travelling.
        Party().SyncToCamera();
        EXPECT_EQ(Party().IsTravelling(), c.follows);
    }
}

/// Only a copy can tell which ground is open, and what we take for a cliff may be none.
TEST_F(PartyMovementTest, APartyInTheMiddleOfAHillGetsOut)
{
    for (const bool enhanced : {false, true}) {
        GameOptions::Enhanced.Set(enhanced);
        Enter("1/12,15:31,30");
        const auto before = Place();
        // Tries a step after each turn and stops at the first that leads away. With a stride of
        // 0x1000 sixteen turns make a full round.
        for (int turns = 0; turns < 16 && Place() == before; turns++) {
            Party().TurnLeft();
            Party().MoveForward();
        }
        EXPECT_NE(Place(), before);
        // Another spot inside the hill wouldn't do: the new place has to be open ground.
        EXPECT_TRUE(Party().Place().Ground()->ProbeWalkable(session->Place.PositionX, session->Place.PositionY, 0, 0));
    }
}

TEST_F(PartyMovementTest, ACornerInTheWayHoldsNobody)
{
    // Comes to 47877, while east is 0xC000 or 49152, so the party heads 7 degrees beside the
    // corridor and meets the corners where its width changes.
    constexpr int besideEast = 263 * 0x10000 / 360; // in a passage whose pieces aren't equally wide
    GameOptions::Enhanced.Set(true);
    Enter("2/20,20:6,20", besideEast);
    const int x = session->Place.PositionX;
    for (int i = 0; i < 100; i++) {
        game.Frames(1, 0.1);
        Party().Glide(1, 0.1, 4);
    }
    EXPECT_GT(session->Place.PositionX, x + 3 * 1600);
}

/// Pictures vanish before one reaches them, so they must not hold anybody. What stays in sight is as thick as it looks.
TEST_F(PartyMovementTest, NothingUnseenHoldsTheParty)
{
    // West lowers X. The party starts 2000 east of the thing and glides past it for ten seconds.
    constexpr int west = 0x4000, before = 2000;
    GameOptions::Enhanced.Set(true);
    const struct {
        const char* zone;
        std::string_view thing;
        int radius; // 0: a picture
    } cases[] = {{Meadow, "oak", 0},
                 {"1/11,15:20,20", "well", 0},
                 {"2/21,20:10,20", "crystals", 0},
                 {"2/21,20:10,20", "pillar", 300}};
    for (const auto& c : cases) {
        Enter(c.zone, west);
        const auto& things = Party().Place().Collision().Placements();
        const auto thing = std::ranges::find(things, c.thing, [](const auto& placed) { return placed.Entry->Name; });
        ASSERT_NE(thing, things.end()) << c.thing;
        // From head on to 270 beside the middle. The pillar has a radius of 300, so it stands in
        // the way of each of these four lines, and the party may come no nearer than that.
        for (const int aside : {0, 30, 130, 270}) {
            SCOPED_TRACE(fmt::format("{} {}", c.thing, aside));
            session->Place.PositionX = thing->X + before;
            session->Place.PositionY = thing->Y + aside;
            double nearest = before;
            for (int i = 0; i < 100; i++) {
                game.Frames(1, 0.1);
                Party().Glide(1, 0.1, 4);
                nearest = std::min(
                    nearest, std::hypot(session->Place.PositionX - thing->X, session->Place.PositionY - thing->Y));
            }
            EXPECT_GE(nearest, c.radius);
            // For a picture the radius is 0 and the distance proves nothing, so the party has to
            // come out on its far side.
            if (c.radius == 0)
                EXPECT_LT(session->Place.PositionX, thing->X);
        }
    }
}

TEST_F(PartyMovementTest, WhileOneStepIsHeldNobodyTakesAnother)
{
    Enter(Meadow);
    const auto from = Place();
    std::shared_ptr<PartyStep> held;
    triggers->answer = [&](int, int) {
        held = Party().HoldStep();
        return false;
    };
    while (!held) {
        game.Frames(1);
        Party().Glide(1, 1.0 / 60, 4);
    }
    // Triggers let steps stand again from here on, so the refusal below can come from nothing but
    // the step still held. Ending the glide doesn't free the party; rolling the step back does.
    triggers->answer = nullptr;
    EXPECT_TRUE(Party().IsGliding());
    const Connection map = Party().SuspendCamera(); // which shows no glides
    EXPECT_FALSE(Party().IsGliding());
    EXPECT_FALSE(Party().MoveForward());
    Party().Steps().RollBack(*held);
    EXPECT_EQ(Place(), from);
    EXPECT_TRUE(Party().MoveForward());
}

TEST_F(PartyMovementTest, AHeldStepOutlivesItsZone)
{
    Enter(Meadow);
    std::shared_ptr<PartyStep> held;
    triggers->answer = [&](int, int) {
        held = Party().HoldStep();
        return false;
    };
    Party().MoveForward();
    // The shared pointer keeps the step while its zone is replaced. Rolling back and settling it
    // may then charge its time, but must not write the old zone's position into the new one.
    Enter("2/20,20:10,10");
    const auto there = Place();
    const std::int64_t before = session->Progress.GameTimeIn2Seconds;
    Party().Steps().RollBack(*held);
    Party().Steps().Settle(*held);
    EXPECT_EQ(Place(), there) << "the old place is no place here";
    EXPECT_GT(session->Progress.GameTimeIn2Seconds, before);
}

TEST_F(PartyMovementTest, GlidesCoverTheSameWayAtAnyPace)
{
    std::vector<std::pair<std::int64_t, std::int64_t>> ways;
    for (const double frame : {1.0 / 60, 1.0 / 20}) {
        Enter(Meadow);
        const std::int64_t y = session->Place.PositionY, time = session->Progress.GameTimeIn2Seconds;
        for (double passed = 0; passed < 3; passed += frame) {
            game.Frames(1, frame);
            Party().Glide(1, frame, 4);
        }
        // Ends the glide before the way and the time are read, so both paces are measured from a
        // finished movement.
        Party().StopGlide();
        ways.emplace_back(session->Place.PositionY - y, session->Progress.GameTimeIn2Seconds - time);
    }
    EXPECT_GT(ways[0].first, 2000);
    EXPECT_NEAR(ways[0].first, ways[1].first, 400);
    // A tenth of the time, rounded down, plus one unit: 45 units at the fine pace allow a
    // difference of 5.
    EXPECT_NEAR(ways[0].second, ways[1].second, ways[0].second / 10 + 1);
}

TEST_F(PartyMovementTest, ATurnGoesTheWholeStride)
{
    Enter(Meadow);
    // A touch of a hundredth of a second starts the turn, and the second of frames without input
    // has to finish it. The party starts at heading 0, so its rotation is the angle turned.
    Party().GlideTurn(1, 0.01, 4);
    for (int i = 0; i < 60; i++)
        Party().GlideTurn(0, 1.0 / 60, 4);
    EXPECT_EQ(static_cast<std::uint16_t>(session->Place.Rotation), Party().Place().TurnStride());
}

TEST_F(PartyMovementTest, ZonesLeaveNothingBehind)
{
    std::size_t things = 0;
    for (int i = 0; i < 100; i++) {
        Enter(i % 2 == 0 ? Meadow : "2/20,20:10,10");
        Party().MoveForward();
        world->Teardown();
        game.Frames(1);
        const std::size_t left = game.services.Get<Scene>().All<Component>(true).size();
        // The first visit to each of the two zones sets the measure. From the third on the count
        // must equal what was left after the second, so a single component left behind per visit
        // shows.
        if (i < 2)
            things = left;
        EXPECT_EQ(left, things);
        EXPECT_EQ(birds->zones, 0);
    }
    Enter(Meadow);
    // Building zones may have told the service already, so the count starts afresh. One raise must
    // then be heard once: a second call would come from a listener of one of the hundred zones
    // torn down before.
    encounters->told = 0;
    game.services.Get<IPreferencesService>().Changed.Raise();
    EXPECT_EQ(encounters->told, 1) << "no zone but this one listens";
}

} // namespace Quillmere
