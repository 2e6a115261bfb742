/*
 * Plays scenes through a StoryPlayer and checks what presses of a hand do to things in the world,
 * to words on the screen and to the screens themselves. The Clicks tests run twice, once for each
 * value of the bool parameter that picks mouse or finger, while the DoubleClicks tests make their
 * own player with the mouse and vary the pause between two clicks. A test points first, then
 * presses, lets time pass with Wait, and reads the outcome from story flags, the text shown or the
 * current screen.
 */
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/world/triggers/IWorldInteractionHandler.hpp"
#include "sample/world/Place.hpp"
#include "tests/game/core/flow/StoryPlayer.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// In the running game, with the mouse or with a finger.
class Clicks : public testing::TestWithParam<bool> {
protected:
    /// Once more where the hand is, whatever lies there.
    void Click()
    {
        hand.Press();
        hand.Release();
    }
    void ClickThingAt(std::string_view place)
    {
        player.PointAtThing(place, hand);
        Click();
    }
    void StandBeforeTheOpenDoor()
    {
        // The flag goes up before the zone is built again, so the door already stands open in the
        // scene the test clicks on.
        player.Load(4);
        player.session.Story.SetGlobalFlag(isOpen, true);
        player.game.Finish(player.world.BuildAsync());
        player.Wait(1);
    }
    // A flag that was never set has no value and counts as shut.
    bool DoorIsOpen() { return player.session.Story.GetGlobalValue(isOpen).value_or(0) != 0; }

    static constexpr std::string_view door = "2/20,20:18,20";
    static constexpr int isOpen = 7001;

    StoryPlayer player;
    // Refers into player, so it has to be declared after it; members are made in the order of
    // their declaration.
    Hand& hand = GetParam() ? player.game.finger : player.game.hand;
};

// Claims the behaviour of doors and throws out of the call itself. HandleAsync is no coroutine, so
// the caller gets an exception instead of a task that has failed.
class BrokenHandler final : public IWorldInteractionHandler {
public:
    std::string Behavior() const override { return "door"; }
    Task<> HandleAsync(Handle<WorldEntity>, bool) override { throw Errors::InvalidOperation("It is stuck."); }
};

} // namespace

TEST_P(Clicks, AreAnsweredOneAtATime)
{
    StandBeforeTheOpenDoor();
    ClickThingAt(door);
    EXPECT_FALSE(DoorIsOpen());
    Click(); // while it swings
    player.game.Tap("<Keyboard>/escape");
    // The second click and Escape both fall into the swing. Had that click been answered too, the
    // flag would have changed again by now.
    player.Wait(2);
    EXPECT_TRUE(player.Travels()) << "nor does the menu open";
    EXPECT_FALSE(DoorIsOpen());
    // The swing is over, so clicks count again, and the door that is now shut answers with a
    // question.
    Click();
    player.Wait(2);
    EXPECT_TRUE(player.IsAsked()) << "whether to try the lock";
}

TEST_P(Clicks, LeaveLaterWordsInTheirPlace)
{
    constexpr int words = 64; // "You need sleep."
    StandBeforeTheOpenDoor();
    // Shows the words, measures the middle of their panel after a second, then closes them with
    // the space bar, so that each call starts and ends without words on the screen.
    const auto placeOfWords = [&] {
        Forget(player.game.services.Get<IDialogManager>().ShowById(words));
        player.Wait(1);
        const Vec2 place = player.game.panel.Root().Find("OrvDialogPanel")->Bound().Centre();
        player.game.Tap("<Keyboard>/space");
        player.Wait(1);
        return place;
    };
    const Vec2 usual = placeOfWords();
    ClickThingAt(door); // it says nothing
    player.Wait(2);
    EXPECT_EQ(placeOfWords(), usual);
}

TEST_P(Clicks, GoOnAfterAThingThatFails)
{
    StandBeforeTheOpenDoor();
    auto& handlers = player.game.services.Get<WorldInteractionHandlers>().All;
    // Goes in front of the other handlers so that the click reaches it first. The iterator is kept
    // for the erase below, which counts on the list staying as it is in between.
    const auto broken = handlers.insert(handlers.begin(), std::make_shared<BrokenHandler>());
    ClickThingAt(door);
    EXPECT_TRUE(DoorIsOpen());
    handlers.erase(broken);
    // The same spot is clicked without pointing anew; the door must shut now, which shows that the
    // failure has not left the earlier click unfinished.
    Click();
    player.Wait(2);
    EXPECT_FALSE(DoorIsOpen());
}

TEST_P(Clicks, DescribeThingsWithTheOtherButton)
{
    player.Load(1);
    player.PointAtThing("1/10,16:14,14", hand);
    // The finger holds the primary button and the mouse its secondary one. Both stay down equally
    // long, so one script serves both runs.
    const PointerButton other = GetParam() ? PointerButton::Primary : PointerButton::Secondary;
    hand.Press(other);
    player.Wait(1.5); // a finger that stays
    hand.Release(other);
    player.Wait(0.5);
    EXPECT_EQ(player.Read(), "It is open. ");
    Click();
    player.Wait(1);
    EXPECT_EQ(player.Read(), "The lid swings up. ");
    player.Wait(1);
    EXPECT_TRUE(player.game.hand.Sees("#item_slot_0"));
}

TEST_P(Clicks, OpenWordsOrCloseThemAlsoWhenTheyAreDouble)
{
    player.Load(3);
    const auto place = Sample::Place::Parse("1/12,16:18,13", "test");
    player.session.Place.PositionX = place.X();
    player.session.Place.PositionY = place.Y();
    player.game.Finish(player.world.BuildAsync());
    player.Wait(1);
    player.PointAtThing("1/12,16:18,10", hand); // a scarecrow
    for (const double pause : {0.1, 0.3, 0.4}) {
        SCOPED_TRACE(pause);
        // Each pair of clicks must count as one. The first pair leaves the words open and the
        // second leaves them closed; counted singly, the first pair would open and close them at
        // once.
        for (const bool opens : {true, false}) {
            Click();
            player.Wait(pause);
            Click();
            player.Wait(1.5);
            EXPECT_EQ(player.IsSpokenTo(), opens);
        }
    }
}

TEST_P(Clicks, GoPastWhatIsTooNearToBeSeen)
{
    player.Load(4);
    const auto slab = Sample::Place::Parse("2/21,20:14,10", "test");
    player.session.Place.PositionX = slab.X() + 500; // the chest lies right behind it
    player.session.Place.PositionY = slab.Y() - 500;
    player.game.Finish(player.world.BuildAsync());
    player.Wait(1);
    // The click is aimed at the chest past the slab, and the words about the lid tell that it got
    // there.
    ClickThingAt("2/21,20:12,12");
    player.Wait(1);
    EXPECT_EQ(player.Read(), "The lid swings up. ");
}

TEST(DoubleClicks, PressNothingBeneathWhatTheyClose)
{
    constexpr int words = 64; // "You need sleep."
    for (const bool isEnhanced : {false, true}) {
        StoryPlayer player(ByMouse, isEnhanced);
        player.Load(1);
        Hand& hand = player.game.hand;
        const auto clickTwice = [&](double pause) {
            // Waits for the given pause after the first click and 1.5 seconds after the second, so
            // that whatever the pair sets off has ended before the check.
            for (const double then : {pause, 1.5}) {
                hand.Press();
                hand.Release();
                player.Wait(then);
            }
        };
        const auto& screens = player.game.services.Get<ScreenNavigator>();
        for (const bool isOnMap : {true, false}) {
            // The first round opens the map with this key and the second closes it again, so the
            // three pauses are tried both over the map and without it.
            player.game.Tap("<Keyboard>/m");
            player.Wait(1.5);
            for (const double pause : {0.1, 0.3, 0.4}) {
                SCOPED_TRACE(fmt::format("enhanced: {}, map: {}, {} s", isEnhanced, isOnMap, pause));
                // Taken before the pack opens. The double click has to lead back to this screen
                // and no further, although its second half falls where the pack's button was.
                const ScreenPtr before = screens.Current();
                hand.Click("#hotspot_2");
                player.Wait(1.5);
                hand.PointAt("#imagebutton_1");
                clickTwice(pause);
                EXPECT_EQ(screens.Current(), before) << "the pack's way out lies over other buttons";
            }
        }
        if (isEnhanced)
            continue; // it has no arrows for a mouse
        const int heading = player.session.Place.Rotation;
        // The hand lies on the arrow before the words cover it. Two clicks may close the words but
        // not turn the party; the single click afterwards proves that the arrow does turn it.
        hand.PointAt("#imagebutton_75");
        Forget(player.game.services.Get<IDialogManager>().ShowById(words));
        player.Wait(1);
        clickTwice(0.2);
        EXPECT_EQ(player.session.Place.Rotation, heading);
        hand.Click("#imagebutton_75");
        player.Wait(1);
        EXPECT_NE(player.session.Place.Rotation, heading);
    }
}

TEST(DoubleClicks, DontHoldUpWhoClicksBeforeTheRoadIsThere)
{
    StoryPlayer player(ByMouse);
    player.Load(1);
    player.game.hand.PointAt("#hotspot_3");
    player.game.Tap("<Keyboard>/m");
    player.Wait(1.5);
    player.game.Tap("<Keyboard>/escape");
    // The pauses add up, so the clicks come about 0.2 and 0.5 seconds after Escape, while the map
    // is going away.
    for (const double pause : {0.2, 0.3}) {
        player.Wait(pause);
        player.game.hand.Press();
        player.game.hand.Release();
    }
    player.Wait(1);
    EXPECT_TRUE(player.game.hand.Sees("#item_slot_0")) << "the second click has opened a pack";
}

INSTANTIATE_TEST_SUITE_P(, Clicks, testing::Values(false, true),
                         [](const auto& info) { return info.param ? "ByFinger" : "ByMouse"; });
