#include "engine/input/Devices.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/menus/PreferencesMenu.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

struct UprightWindow : testing::Test {
    HeadlessGame game{{}, 1080, 2340};
    HiddenWindow& window = static_cast<HiddenWindow&>(game.services.Get<IWindow>());

    UprightWindow()
    {
        window.dotsPerInch = 420;
        auto& devices = game.services.Get<Devices>();
        devices.hasMouse = false;
        devices.hasTouch = true;
    }

    template <class T>
    void Open()
    {
        game.Finish(game.services.Get<IScreenNavigator>().ResetTo(game.services.Share<T>()));
        game.Play(0.5);
    }
};

} // namespace

TEST_F(UprightWindow, LeadsThePadToWhereThePlacesAreNowAndTurnsBack)
{
    Open<MainMenu>();
    const auto focused = [&] { return game.panel.Focused(); };
    const auto pointer = [&] { return game.panel.FromScreen(game.services.Get<Devices>().position); };
    for (int i = 0; i < 4; i++) {
        game.Tap("<Gamepad>/dpad/down");
        game.Frames(2);
        ASSERT_TRUE(focused());
        EXPECT_TRUE(focused()->Bound().Contains(pointer())) << focused()->Name();
    }
    const float high = game.hand.Find("#button_49")->Bound().height;
    window.Resize(1600, 1200);
    game.Frames(3);
    EXPECT_LT(game.hand.Find("#button_49")->Bound().height, high);
    EXPECT_EQ(game.hand.Find("#OrvStage")->Bound(), (Rect{0, 0, 1600, 1200}));
}

/// Twenty switches are higher than a wide phone.
TEST_F(UprightWindow, TurnedWideItsPreferencesCanBePulledAlong)
{
    window.Resize(2340, 1080);
    game.Frames(2);
    Open<PreferencesMenu>();
    const Rect all = game.panel.Root().Bound();
    const auto isSeen = [&](const Ui::Element& place) { return place.Bound().Bottom() <= all.height + 1; };
    EXPECT_FALSE(isSeen(*game.hand.Find("OK")));
    game.finger.Move({800, 1000});
    game.finger.Press();
    for (float y = 1000; y > 0; y -= 100)
        game.finger.Move({800, y});
    game.finger.Release();
    EXPECT_TRUE(isSeen(*game.hand.Find("OK")));
    EXPECT_EQ(game.panel.WhyNoClick(*game.hand.Find("OK")), "");

    for (int i = 0; i < 12; i++) {
        game.Tap(i < 6 ? "<Gamepad>/dpad/up" : "<Gamepad>/dpad/down");
        game.Frames(2);
        const Rect place = game.panel.Focused()->Bound();
        EXPECT_GE(place.y, -1) << game.panel.Focused()->Name();
        EXPECT_TRUE(isSeen(*game.panel.Focused())) << game.panel.Focused()->Name();
        EXPECT_TRUE(place.Contains(game.panel.FromScreen(game.services.Get<Devices>().position)));
    }

    window.Resize(1600, 1200);
    game.hand.Move({800, 600});
    game.Frames(3);
    EXPECT_EQ(game.hand.Find("#OrvStage")->Bound(), (Rect{0, 0, 1600, 1200}));
    game.hand.Click("Cancel");
}
