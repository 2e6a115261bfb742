/*
 * Plays real dialogues in a headless game and reads them by mouse and by keyboard. A dialogue is
 * started as a task, some frames are played so that its panel can appear, and then input is sent;
 * finishing the task yields the result of the talk. Other tests follow a page past its own task,
 * clear or cancel it, and destroy the game while one is open.
 */
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LeaveAtEachWait.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

class PlainPages : public testing::Test {
protected:
    PlainPages() { game.Finish(game.services.Get<IGameStateLoader>().LoadNewGameAsync()); }

    // Has to stay the first member, since the two references below are taken from its services
    // while the fixture is being built.
    HeadlessGame game;
    GameSession& session = game.services.Get<GameSession>();
    IDialogManager& dialogs = game.services.Get<IDialogManager>();
};

TEST_F(PlainPages, AreReadWithTheMouse)
{
    const Task<int> talk = dialogs.ShowById(100010);
    game.Frames(2);
    EXPECT_TRUE(game.hand.Sees("Caraway"));
    game.hand.Click("#OrvDialogPanel");
    game.hand.Click("salt");
    game.hand.Click("#OrvDialogPanel");
    game.hand.Click("Farewell");
    EXPECT_EQ(game.Finish(talk), 1);
    EXPECT_FALSE(game.hand.Sees("#OrvDialogPanel"));
}

TEST_F(PlainPages, AreReadWithKeys)
{
    const Task<int> talk = dialogs.ShowById(100010);
    // Two frames pass before each key and two after the last, so every key meets the page that the
    // one before it led to.
    const auto tap = [&](std::initializer_list<const char*> keys) {
        for (const char* key : keys) {
            game.Frames(2);
            game.Tap(fmt::format("<Keyboard>/{}", key));
        }
        game.Frames(2);
    };
    tap({"enter", "rightArrow", "enter"});
    EXPECT_TRUE(game.hand.Sees("Caraway")) << game.panel.Describe();
    tap({"space", "x", "y"}); // nothing begins with x, but Yarrow with y
    // The value shows that the key y chose an answer with an effect on the story, not merely that
    // a page was turned.
    EXPECT_TRUE(session.Story.GetGlobalValue(300)) << game.panel.Describe();
    tap({"escape", "escape"});
    EXPECT_EQ(game.Finish(talk), 2);
    EXPECT_FALSE(game.hand.Sees("#OrvDialogPanel"));
}

TEST_F(PlainPages, AreReadToTheEnd)
{
    std::string text;
    for (int line = 1; line <= 60; line++)
        text += fmt::format("Line {}.\n", line);
    // Sixty lines don't fit on one page: two clicks leave the task running, and the third ends it.
    const Task<> page = dialogs.ShowEntry(std::make_shared<DialogEntry>(DialogEntry().WithText(text)));
    game.Frames(2);
    for (int click = 0; click < 2; click++) {
        game.hand.Click("#OrvDialogPanel");
        game.Frames(2);
        EXPECT_FALSE(page.IsDone());
    }
    game.hand.Click("#OrvDialogPanel");
    game.Finish(page);
}

TEST_F(PlainPages, StayUntilTheNextOne)
{
    // DisplayEntry finishes although its page stays on screen; the question that follows takes the
    // page away when it is answered.
    game.Finish(dialogs.DisplayEntry(game.Finish(dialogs.ResolveById(100010))));
    game.Frames(2);
    EXPECT_TRUE(game.hand.Sees("#OrvDialogPanel"));
    EXPECT_NE(game.panel.WhyNoClick(*game.hand.Find("#OrvDialogPanel")), ""); // clicks go through it
    const Task<bool> question = dialogs.ShowAcceptOrCancelById(100015);
    game.Frames(2);
    game.hand.Click("Yes");
    EXPECT_TRUE(game.Finish(question));
    EXPECT_FALSE(game.hand.Sees("#OrvDialogPanel"));
}

TEST_F(PlainPages, GoWhenTheyAreCleared)
{
    // ClearDialog ends a talk in the ordinary way, with 0 as its result, while cancelling the
    // token makes Finish throw.
    const Task<int> talk = dialogs.ShowById(100100);
    game.Frames(2);
    dialogs.ClearDialog();
    EXPECT_EQ(game.Finish(talk), 0);

    CancelSource given;
    const Task<int> page = dialogs.ShowById(100010, given.Token());
    game.Frames(2);
    given.Cancel();
    EXPECT_THROW(game.Finish(page), Errors::Cancelled);
    EXPECT_FALSE(game.hand.Sees("#OrvDialogPanel"));
}

TEST(PlainPagesOfAGame, EndWithIt)
{
    // Lives outside the scenario because the end step destroys it while the dialogue may still be
    // waiting.
    std::unique_ptr<HeadlessGame> game;
    LeaveAtEachWait([&] {
        game = std::make_unique<HeadlessGame>();
        game->Finish(game->services.Get<IGameStateLoader>().LoadNewGameAsync());
        const auto dialogs = game->services.Share<IDialogManager>();
        // Copies dialogs, a local of the enclosing lambda that is gone once the scenario has been
        // returned.
        return Scenario{Start([=]() -> Task<> { co_await dialogs->ShowById(100010); }), [&] { game.reset(); }};
    });
}

} // namespace

} // namespace Quillmere
