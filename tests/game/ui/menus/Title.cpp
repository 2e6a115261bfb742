/*
 * Looks at what the main menu and the in-game menu do around their buttons: the notice of an
 * update, the version banner, the question before quitting, and somebody speaking over the title.
 * The fixture puts its own update check into a headless game, and Show brings up the main menu.
 * The tests then press keys, pad and mouse with measured pauses, and read the focus, the pointer,
 * what is seen, and whether GameExit is wanted.
 */
#include "game/core/GameExit.hpp"
#include "game/core/IUpdateCheck.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

struct Updates final : IUpdateCheck, OwnsFlows {
    std::optional<std::string> newer;
    int downloads = 0;

    Task<std::optional<std::string>> NewerReleaseAsync() override
    {
        // Reads the field when the lambda runs, so a test may set a version between two showings.
        return Start([this] { return newer; });
    }
    void OpenDownload() override { downloads++; }
};

struct Title : testing::Test {
    // Has to stand before the game, whose set-up lambda reads it: members are built in the order
    // in which they are declared.
    std::shared_ptr<Updates> updates = std::make_shared<Updates>();
    HeadlessGame game{[this](Services& s) { s.Put<IUpdateCheck>(updates); }};

    void Show()
    {
        game.Finish(game.services.Get<ScreenNavigator>().ResetTo(game.services.Share<MainMenu>()));
        game.Frames(2);
    }
};

} // namespace

TEST_F(Title, TellsOfANewerVersion)
{
    Show();
    EXPECT_FALSE(game.hand.Sees("#update-notice"));
    // Takes the menu away, so that the next Show is a new showing and asks again.
    game.Finish(game.services.Get<ScreenNavigator>().Clear());
    updates->newer = "9.5.0";
    Show();
    const auto notice = game.hand.Find("#update-notice");
    EXPECT_EQ(notice->Text(), "Update 9.5.0 available. Click to download.");
    // Heights count downwards, so a smaller bottom edge means that the notice ends before the
    // button begins.
    EXPECT_LT(notice->Bound().Bottom(), game.hand.Find("#button_49")->Bound().y) << "above the new game";
    const Rgba before = notice->Resolved().color;
    game.Play(1);
    EXPECT_NE(notice->Resolved().color, before) << "it glows";
    game.hand.Click("#update-notice");
    EXPECT_EQ(updates->downloads, 1);
}

TEST_F(Title, SaysItsVersionUntilTheNextClick)
{
    for (const ScreenPtr& menu :
         {ScreenPtr(game.services.Share<MainMenu>()), ScreenPtr(game.services.Share<InGameMenu>())}) {
        game.Finish(game.services.Get<ScreenNavigator>().ResetTo(menu));
        game.Frames(2);
        game.Tap("<Keyboard>/v");
        ASSERT_TRUE(game.hand.Sees("#version-banner"));
        game.Tap("<Keyboard>/escape");
        game.Tap("<Keyboard>/enter");
        EXPECT_TRUE(game.hand.Sees("#version-banner")) << "keys do nothing";
        // Pressed wherever the pointer happens to be, since a click anywhere has to take the
        // banner away.
        game.hand.Press();
        game.hand.Release();
        game.Frames(2);
        EXPECT_FALSE(game.hand.Sees("#version-banner"));
    }
}

/// "Yes" has the focus when the question appears.
TEST_F(Title, QuitPressedTwiceDoesNotAnswerItsOwnQuestion)
{
    const auto press = [&](std::string_view key, double secondsLater) {
        game.Tap(key);
        game.Play(secondsLater);
    };
    for (const std::string_view key : {"<Gamepad>/buttonSouth", "<Keyboard>/enter"}) {
        // The pause between the press that asks and the one that could answer. Up to 0.4 seconds
        // the second must not count as "Yes"; further down 0.6 is long enough.
        for (const double seconds : {0.1, 0.2, 0.3, 0.4}) {
            game.Finish(game.services.Get<ScreenNavigator>().ResetTo(game.services.Share<InGameMenu>()));
            game.hand.PointAt("Quit");
            for (int i = 0; i < 2; i++)
                press(key, seconds);
            game.Play(1);
            EXPECT_FALSE(game.services.Get<GameExit>().IsWanted) << key << " after " << seconds;
            // Escape is only for an open question; without one it would go to the menu itself.
            if (game.hand.Sees("#OrvDialogConfirmRow"))
                press("<Keyboard>/escape", 1);
        }
    }
    // The counterpart: two slower presses do quit, so the checks above can't pass merely because
    // the button is dead.
    game.hand.PointAt("Quit");
    press("<Keyboard>/enter", 0.6);
    press("<Keyboard>/enter", 0.6);
    EXPECT_TRUE(game.services.Get<GameExit>().IsWanted);
}

/// The keys of an answer have led the pointer away from what has asked.
TEST_F(Title, WhoeverStaysGoesOnFromWhatLooksChosen)
{
    game.Finish(game.services.Get<ScreenNavigator>().ResetTo(game.services.Share<InGameMenu>()));
    game.hand.PointAt("Quit");
    // The first button asks, the second goes from "Yes" to "No", the third answers.
    for (const char* const no : {"<Gamepad>/buttonSouth", "<Gamepad>/dpad/right", "<Gamepad>/buttonSouth"}) {
        game.Play(1);
        game.Tap(no);
    }
    game.Play(1);
    // The device counts in the window's units and Bound in the panel's, hence the conversion.
    const Vec2 pointer = game.panel.FromScreen(game.services.Get<Devices>().position);
    ASSERT_TRUE(game.hand.Find("Restore")->Bound().Contains(pointer));
    // The step starts from "Restore", under the pointer, and not from "Quit", which had asked.
    game.Tap("<Gamepad>/dpad/up");
    EXPECT_EQ(game.panel.Focused(), game.hand.Find("#button_31")) << "to save";
}

TEST_F(Title, ShowsWhatIsChosenWhenAQuestionHasGone)
{
    Show();
    game.Play(1);
    const auto press = [&](const char* button) {
        game.Tap(button);
        game.Play(0.5);
    };
    for (int i = 0; i < 5; i++)
        press("<Gamepad>/dpad/down");
    const Ui::ElementPtr quit = game.panel.Focused();
    // Stops the test here if five steps no longer lead to this button, before the answers go
    // astray.
    ASSERT_EQ(quit, game.hand.Find("#button_32"));
    for (const char* const no : {"<Gamepad>/buttonSouth", "<Gamepad>/dpad/right", "<Gamepad>/buttonSouth"})
        press(no);
    ASSERT_FALSE(game.hand.Sees("No"));
    EXPECT_EQ(game.panel.Focused(), quit) << "the lower button would ask again";
}

TEST_F(Title, HasNoWindowForWhoeverSpeaksOverIt)
{
    constexpr int borageSpeaks = 100098;
    Show();
    // Kept but not finished, as the test ends while he is still speaking.
    const Task<int> speech = game.services.Get<IDialogManager>().ShowById(borageSpeaks);
    game.PlayUntil([&] { return game.hand.Sees("#OrvDialogSpeakerFace"); });
    EXPECT_FALSE(game.hand.Sees("#OrvDialogViewportOutline")) << "its texts would be seen behind him";
}
