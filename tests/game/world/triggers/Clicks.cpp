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
        player.Load(4);
        player.session.Story.SetGlobalFlag(isOpen, true);
        player.game.Finish(player.world.BuildAsync());
        player.Wait(1);
    }
    bool DoorIsOpen() { return player.session.Story.GetGlobalValue(isOpen).value_or(0) != 0; }

    static constexpr std::string_view door = "2/20,20:18,20";
    static constexpr int isOpen = 7001;

    StoryPlayer player;
    Hand& hand = GetParam() ? player.game.finger : player.game.hand;
};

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
    player.Wait(2);
    EXPECT_TRUE(player.Travels()) << "nor does the menu open";
    EXPECT_FALSE(DoorIsOpen());
    Click();
    player.Wait(2);
    EXPECT_TRUE(player.IsAsked()) << "whether to try the lock";
}

TEST_P(Clicks, LeaveLaterWordsInTheirPlace)
{
    constexpr int words = 64; // "You need sleep."
    StandBeforeTheOpenDoor();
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
    const auto broken = handlers.insert(handlers.begin(), std::make_shared<BrokenHandler>());
    ClickThingAt(door);
    EXPECT_TRUE(DoorIsOpen());
    handlers.erase(broken);
    Click();
    player.Wait(2);
    EXPECT_FALSE(DoorIsOpen());
}

TEST_P(Clicks, DescribeThingsWithTheOtherButton)
{
    player.Load(1);
    player.PointAtThing("1/10,16:14,14", hand);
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

TEST_P(Clicks, GoPastWhatIsTooNearToBeSeen)
{
    player.Load(4);
    const auto slab = Sample::Place::Parse("2/21,20:14,10", "test");
    player.session.Place.PositionX = slab.X() + 500; // the chest lies right behind it
    player.session.Place.PositionY = slab.Y() - 500;
    player.game.Finish(player.world.BuildAsync());
    player.Wait(1);
    ClickThingAt("2/21,20:12,12");
    player.Wait(1);
    EXPECT_EQ(player.Read(), "The lid swings up. ");
}

INSTANTIATE_TEST_SUITE_P(, Clicks, testing::Values(false, true),
                         [](const auto& info) { return info.param ? "ByFinger" : "ByMouse"; });
