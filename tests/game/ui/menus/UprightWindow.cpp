#include "engine/input/Devices.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "game/ui/framework/FingerSize.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/menus/LoadGameMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/menus/PreferencesMenu.hpp"
#include "game/ui/menus/SaveGameMenu.hpp"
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
    bool IsHit(const Ui::Element& place, Vec2 finger) const
    {
        const Ui::ElementPtr found = game.panel.Pick(finger);
        const Ui::Element* one = found.get();
        while (one && one != &place)
            one = one->Parent();
        return one;
    }
    void ExpectPlacesForFingers(std::string_view screen, int least)
    {
        const float reach = FingerSize(game.panel) / 2 - 1;
        int places = 0;
        for (const Ui::ElementPtr& place : game.panel.Root().FindAll([&](const Ui::Element& element) {
                 return game.panel.CanFocus(element) || element.HasClass("text-button");
             })) {
            places++;
            const Vec2 middle = place->Bound().Centre();
            for (const Vec2 slip : {Vec2{0, reach}, Vec2{0, -reach}, Vec2{reach, 0}, Vec2{-reach, 0}})
                EXPECT_TRUE(IsHit(*place, middle + slip)) << screen << ": " << place->Name();
        }
        EXPECT_GE(places, least) << screen;
    }
};

} // namespace

TEST_F(UprightWindow, HasMenusForFingers)
{
    Open<MainMenu>();
    ExpectPlacesForFingers("title", 5);
    Open<InGameMenu>();
    ExpectPlacesForFingers("menu", 7);
    Open<LoadGameMenu>();
    ExpectPlacesForFingers("restore", 2);
    Open<SaveGameMenu>();
    ExpectPlacesForFingers("save", 4);
    Open<PreferencesMenu>();
    ExpectPlacesForFingers("preferences", 20);
    game.finger.Click("#enhanced-choice");
    game.Play(0.5);
    for (const char* const page : {"display", "combat", "game-files"}) {
        game.finger.Click(fmt::format("#bookmark-{}", page));
        game.Frames(2);
        ExpectPlacesForFingers(page, 9);
    }
}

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
