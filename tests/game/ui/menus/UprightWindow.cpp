/*
 * Lays out menus, preferences and the character sheet in a tall window of 1080 by 2340, and turns
 * it to other shapes while they are open. The fixture makes the hidden window dense and gives it
 * touch without a mouse, and Open brings up a screen and lets half a second pass. After each
 * Resize a few frames are played before anything is measured, and then places, focus and pointer
 * are compared with each other or with the window.
 */
#include "engine/input/Devices.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/menus/PreferencesMenu.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

struct UprightWindow : testing::Test {
    HeadlessGame game{{}, 1080, 2340};
    // Taken from the game, so it has to be declared after it. The cast is unchecked and relies on
    // the headless game using a HiddenWindow.
    HiddenWindow& window = static_cast<HiddenWindow&>(game.services.Get<IWindow>());

    UprightWindow()
    {
        // Set before a test opens its screen, so that the screen meets these devices from its
        // first layout.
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
    // Measured while upright, where the button has to be higher than in the wide window.
    const float high = game.hand.Find("#button_49")->Bound().height;
    window.Resize(1600, 1200);
    game.Frames(3);
    EXPECT_LT(game.hand.Find("#button_49")->Bound().height, high);
    EXPECT_EQ(game.hand.Find("#OrvStage")->Bound(), (Rect{0, 0, 1600, 1200}));
}

TEST_F(UprightWindow, WordsStayBesideWhatTheyName)
{
    Open<PreferencesMenu>();
    // A distance and not a place, so it stays comparable when the whole page is moved.
    const auto below = [&] { return game.hand.Find("small")->Bound().y - game.hand.Find("#toggle_192")->Bound().y; };
    const float upright = below();
    window.Resize(1600, 1200);
    game.Frames(3);
    EXPECT_NEAR(upright, below(), 6);
}

TEST_F(UprightWindow, SkillsStandWhereOnePressesThem)
{
    game.Finish(game.services.Get<IGameStateLoader>().LoadNewGameAsync());
    const Task<> showing = game.services.Get<IPartyScreens>().ShowSheetAsync(2); // who casts spells
    game.Play(0.5);
    const auto expectRows = [&](std::string_view when) {
        // Looked up at each call, because a click may have replaced the rows.
        const auto rows =
            game.panel.Root().FindAll([](const Ui::Element& e) { return e.Name() == "OrvCharacterSheetRow"; });
        ASSERT_EQ(rows.size(), 12u) << when;
        for (std::size_t i = 0; i < rows.size(); i++) {
            // Row and hotspot go by the same order: row 3 is held against #hotspot_131, the one
            // pressed below.
            const float place = game.hand.Find(fmt::format("#hotspot_{}", 128 + i))->Bound().Centre().y;
            EXPECT_NEAR(rows[i]->Bound().Centre().y, place, 10) << when << ", skill " << i;
        }
    };
    // The first size is the one the window already has, so the upright sheet is checked before it
    // is turned.
    for (const Vec2 size : {Vec2{1080, 2340}, Vec2{2340, 1080}, Vec2{1600, 1200}}) {
        window.Resize(static_cast<int>(size.x), static_cast<int>(size.y));
        game.Frames(3);
        expectRows("turned");
        game.finger.Click("#hotspot_131");
        game.Frames(1);
        expectRows("drawn anew");

        game.panel.Focus(game.hand.Find("#button_31"));
        game.Frames(2);
        game.finger.Click("#button_31");
        game.Frames(3);
        const Rect page = game.hand.Find("#OrvSpellBook")->Bound(), all = game.panel.Root().Bound();
        EXPECT_GE(page.y, 0);
        EXPECT_LE(page.Bottom(), all.height + 1) << "the book of spells isn't spread";
        // Shuts the book, which would otherwise lie over the skills in the next round.
        game.Tap("<Keyboard>/escape");
        game.Frames(2);
    }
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
    // The finger goes from 1000 up to 100 in steps of a hundred, as the loop ends before 0, and so
    // pulls the page by 900.
    for (float y = 1000; y > 0; y -= 100)
        game.finger.Move({800, y});
    game.finger.Release();
    EXPECT_TRUE(isSeen(*game.hand.Find("OK")));
    EXPECT_EQ(game.panel.WhyNoClick(*game.hand.Find("OK")), "");

    for (int i = 0; i < 12; i++) {
        // Six steps up and six down: the page has to follow the focus, and the pointer has to go
        // with it.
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
    // Nothing of the pulling may be left once the page fits: the stage begins at 0 again.
    EXPECT_EQ(game.hand.Find("#OrvStage")->Bound(), (Rect{0, 0, 1600, 1200}));
    game.hand.Click("Cancel");
}
