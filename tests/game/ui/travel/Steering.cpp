/*
 * Checks what held keys and a tilted stick make the party do, by watching how its place in the
 * session changes over half a second. The suite runs in four ways: old or enhanced look, on the
 * road or on the map. Read() brings a text up and takes it away while an input is held, and the
 * tests then tell which inputs still count and which must be pressed anew.
 */
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/travel/map/OverheadMapScreen.hpp"
#include "tests/game/ui/travel/Journey.hpp"

namespace Quillmere {

/// In both looks, on the road and on the map from above.
struct Steering : Journey, testing::WithParamInterface<std::tuple<bool, bool>> {
    Steering() { GameOptions::Enhanced.Set(std::get<0>(GetParam())); }

    void SetUp() override
    {
        Load(OnTheLakeRoad);
        if (std::get<1>(GetParam())) {
            game.Tap("<Keyboard>/m");
            WaitFor<OverheadMapScreen>();
        }
    }
    /// What the party does now: "walks", "turns", both or neither.
    std::string Does()
    {
        game.Play(0.1); // until it has ended what it did before
        // A copy, while the one taken after playing is a reference to the live place. With two
        // references nothing would ever seem to move.
        const SessionPlace before = session.Place;
        game.Play(0.5);
        const SessionPlace& now = session.Place;
        const bool walks = now.PositionX != before.PositionX || now.PositionY != before.PositionY;
        // Each word brings its own trailing space, so both together give "walks turns " and a
        // party at rest gives an empty string.
        return std::string(walks ? "walks " : "") + (now.Rotation != before.Rotation ? "turns " : "");
    }
    // Layer and dialogue end with the scope. The keys are left alone, so what the caller holds is
    // still down when this returns.
    void Read()
    {
        const Connection text = game.services.Get<InputLayerStack>().Push({.Id = "text"});
        const Connection talk = session.Talk.DialogsPlaying.Begin();
        EXPECT_EQ(Does(), "");
    }
};

TEST_P(Steering, FollowsTheKeyThatWasPressedLast)
{
    constexpr const char *up = "<Keyboard>/upArrow", *left = "<Keyboard>/leftArrow", *a = "<Keyboard>/a";
    game.Hold(up);
    EXPECT_EQ(Does(), "walks ");
    // Both keys are down now. The later one rules alone, and letting it go hands the party back to
    // the older one.
    game.Hold(left);
    EXPECT_EQ(Does(), "turns ");
    game.LetGo(left);
    EXPECT_EQ(Does(), "walks ");
    game.Tap(a); // from the other hand
    EXPECT_EQ(Does(), "walks ");
    game.Hold(a);
    game.LetGo(up);
    EXPECT_EQ(Does(), "turns ");
    game.Hold(up);
    EXPECT_EQ(Does(), "walks ");
    game.LetGo(up);
    game.LetGo(a);
    EXPECT_EQ(Does(), "");
}

TEST_P(Steering, WalksWithAStickInItsCorner)
{
    // Both axes are tilted equally. Forward wins, and the party does not turn as it walks.
    game.Tilt("<Gamepad>/leftStick", {-0.86f, 0.86f});
    EXPECT_EQ(Does(), "walks ");
    game.Hold("<Keyboard>/leftArrow");
    EXPECT_EQ(Does(), "turns ");
}

TEST_P(Steering, ForgetsWhatIsHeldWhileATextComesUp)
{
    constexpr const char *up = "<Keyboard>/upArrow", *left = "<Keyboard>/leftArrow";
    game.Hold(up);
    EXPECT_EQ(Does(), "walks ");
    Read();
    // The key is still down but spent: it must be released and pressed again before it walks.
    EXPECT_EQ(Does(), "");
    game.Hold(left);
    EXPECT_EQ(Does(), "turns ");
    game.LetGo(left);
    game.LetGo(up);
    game.Hold(up);
    EXPECT_EQ(Does(), "walks ");
}

TEST_P(Steering, ForgetsWhereAStickPointedWhileATextCameUp)
{
    constexpr const char* stick = "<Gamepad>/leftStick";
    game.Tilt(stick, {0, 1});
    EXPECT_EQ(Does(), "walks ");
    Read();
    EXPECT_EQ(Does(), "");
    // Forward is still the stronger axis, 0.8 against 0.6, so this counts as the old direction and
    // stays ignored. Full left is a new one.
    game.Tilt(stick, {-0.6f, 0.8f}); // on the way from one side to the other
    EXPECT_EQ(Does(), "");
    game.Tilt(stick, {-1, 0});
    EXPECT_EQ(Does(), "turns ");
}

TEST_P(Steering, HearsAKeyThatIsPressedAnewInASlowFrameAfterAText)
{
    constexpr const char* up = "<Keyboard>/upArrow";
    game.Hold(up);
    Read();
    game.Frames(1);
    auto& devices = game.services.Get<Devices>();
    // Fed without a frame of its own, so release and new press fall into one frame. A look at the
    // key's state alone would find it down before and after.
    devices.Feed({.kind = DeviceEvent::Key, .index = devices.Find(up)->index, .down = false});
    game.Hold(up);
    EXPECT_EQ(Does(), "walks ");
}

/// Who leaves a town walks on as soon as the road is back, even if he came with a key held.
TEST_P(Steering, HearsAKeyThatWasPressedBeforeTheRoadIsBack)
{
    constexpr const char* up = "<Keyboard>/upArrow";
    auto& navigator = game.services.Get<ScreenNavigator>();
    const auto menu = game.services.Share<InGameMenu>();
    game.Hold(up);
    Read();
    game.Finish(navigator.Push(menu));
    game.LetGo(up);
    // The closing is started but not finished, so the key goes down while the menu is still on its
    // way out.
    const Task<> closes = navigator.Close(*menu);
    game.Hold(up);
    game.Finish(closes);
    EXPECT_EQ(Does(), "walks ");
}

INSTANTIATE_TEST_SUITE_P(OldAndNew, Steering, testing::Combine(testing::Bool(), testing::Bool()));

} // namespace Quillmere
