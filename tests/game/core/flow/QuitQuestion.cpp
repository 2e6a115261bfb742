/*
 * Closes the window of a headless game at many moments and checks whether the game ends at once or
 * first asks "Leave the Larder?". `Close` raises the window's flag, runs one frame and takes back
 * `IsWanted`, so one game can be closed again and again. `CloseAndStay` builds on it: it expects
 * the question, dismisses it with Escape, and compares picture and waiting flows before and after.
 * The `TEST_P` cases run with `GameOptions::Enhanced` off and on; the plain tests cover the places
 * where no question may come, or only one.
 */
#include "engine/base/Files.hpp"
#include "engine/platform/HiddenWindow.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/core/GameExit.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "tests/game/world/fights/FightInZone.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

#include <regex>

namespace Quillmere {

namespace {

/// A game whose player closes the window.
struct ClosableGame : HeadlessGame {
    explicit ClosableGame(const Path& copy = {}) : HeadlessGame({}, 400, 300, copy) {}

    // The title menu's Quit shows the same words, so this can't tell who asked.
    bool IsAsked() const { return hand.Sees("Leave the Larder?"); }
    /// Whether the game ends at once.
    bool Close()
    {
        window.isBeingClosed = true;
        Frames(1);
        // Reading the wish also clears it; left standing, it would count for the next closing too.
        return std::exchange(services.Get<GameExit>().IsWanted, false);
    }
    // An ASSERT in here leaves only this method, so the loops of the tests go on to their next
    // closing.
    void CloseAndStay()
    {
        const auto now = [this] {
            // Waiting times run on between the two descriptions. A part such as ", 0.63 s" is cut
            // out, so that only the flows themselves are compared.
            static const std::regex times(", [0-9.]+ s");
            return std::pair(Picture().pixels, std::regex_replace(FrameLoop::Current().Describe(), times, ""));
        };
        const auto before = now();
        ASSERT_FALSE(Close());
        Play(2);
        ASSERT_TRUE(IsAsked()) << before.second;
        // Held rather than tapped: the second snapshot is taken while the key is down, before its
        // release can change anything.
        Hold("<Keyboard>/escape"); // would skip a film, or leave a screen
        const auto after = now();
        EXPECT_TRUE(before.first == after.first) << "it looks as before: " << before.second;
        EXPECT_EQ(before.second, after.second) << "the same flows wait";
        LetGo("<Keyboard>/escape");
        EXPECT_FALSE(IsAsked() || services.Get<GameExit>().IsWanted);
    }
};

struct ClosedWindow : testing::TestWithParam<bool> {
    // `game` is built before this body runs, so the option changes in a game that exists but has
    // not begun a story.
    ClosedWindow() { GameOptions::Enhanced.Set(GetParam()); }

    ClosableGame game;
};
INSTANTIATE_TEST_SUITE_P(, ClosedWindow, testing::Bool());

} // namespace

TEST_P(ClosedWindow, CostsNothingOfAStory)
{
    const Task<> beginning = game.services.Get<IGameFlow>().StartNewGame(true);
    // The opening has to end within 100 closings; otherwise the check after the loop fails.
    for (int closed = 0; closed < 100 && !beginning.IsDone(); closed++) { // films, a book, the map, words, the land
        game.Play(0.63);
        game.CloseAndStay();
        // On rounds 2, 5, 8 and so on space moves the story along, or a page that waits for a key
        // would use up the closings.
        if (closed % 3 == 2) {
            game.Play(1);
            game.Tap("<Keyboard>/space");
        }
    }
    EXPECT_TRUE(beginning.IsDone());
}

TEST_P(ClosedWindow, CostsNoTurnInAFight)
{
    GameSession& session = game.services.Get<GameSession>();
    FightInView& fights = game.services.Get<FightInView>();
    BeginSampleGame(session);
    StandAt(session, "1/12,15:20,20");
    game.Finish(game.services.Get<WorldRuntime>().BuildAsync());
    game.services.Get<WorldRuntime>().Party()->SyncToCamera();
    game.Finish(game.services.Get<ScreenNavigator>().Push(game.services.Share<InGameScreen>()));
    game.Frames(2);
    // Two cells further east. The party is set there and doesn't walk, so the hotspot is set off
    // by hand below.
    StandAt(session, "1/12,15:22,20");
    game.services.Get<IHotspotService>().ActivateAtPartyPosition(session.Place.PositionX, session.Place.PositionY);
    // `Current` is null until a fight begins, so it is tested before the hand.
    const auto isOurTurn = [&] { return fights.Current && fights.Current->Hand->Waiting(); };
    for (int closed = 0; closed < 100 && !isOurTurn(); closed++) {
        game.Play(0.63);
        game.CloseAndStay();
        if (closed % 3 == 2) {
            game.Play(1);
            game.Tap("<Keyboard>/space");
        }
    }
    ASSERT_TRUE(isOurTurn());
    // The two looks have different controls for it. From here the fight plays itself, and the ten
    // closings fall among its moves.
    game.hand.Click(GetParam() ? "#ec-stone-AutoResolve" : "#imagebutton_30");
    for (int closed = 0; closed < 10; closed++) {
        game.Play(0.43);
        game.CloseAndStay();
    }
}

TEST(QuitQuestion, IsAskedOnce)
{
    ClosableGame game;
    IGameFlow& flow = game.services.Get<IGameFlow>();
    const Task<> boot = flow.Boot();
    game.Play(2);
    EXPECT_TRUE(game.Close()) << "in the film before the title";
    game.Tap("<Keyboard>/space");
    game.Finish(boot);
    game.Play(2);
    EXPECT_TRUE(game.Close()) << "at the title";
    game.hand.Click("Quit");
    game.Play(1);
    EXPECT_TRUE(game.IsAsked());
    // A question is open already, so closing the window now counts as the answer.
    EXPECT_TRUE(game.Close()) << "while the menu asks";
    game.hand.Click("No");

    BeginSampleGame(game.services.Get<GameSession>());
    game.Finish(flow.EnterWorld());
    game.Play(2);
    game.window.isMinimised = true;
    EXPECT_FALSE(game.Close());
    EXPECT_FALSE(game.window.isMinimised) << "or nobody sees what it asks";
    game.Play(1);
    EXPECT_EQ(game.panel.Layers().back().Name, "cursor") << "keys and pads lead it to the answers";
    game.hand.Click("Yes");
    game.Frames(1);
    EXPECT_TRUE(std::exchange(game.services.Get<GameExit>().IsWanted, false));
    // The earlier Yes has been cleared, so this closing raises a new question; the next two leave
    // it open and don't end the game.
    EXPECT_FALSE(game.Close());
    EXPECT_FALSE(game.Close()) << "a double click";
    game.Play(1);
    EXPECT_FALSE(game.Close()) << "nobody may have seen the question";
    game.hand.Click("No");

    game.Frames(3);
    game.Finish(flow.ShowMainMenu());
    game.Play(2);
    EXPECT_TRUE(game.Close()) << "the game has been given up";
}

TEST(QuitQuestion, HoldsUpNoGameThatEnds)
{
    // Outlives the game below, because it is set while that game is being destroyed and read
    // afterwards.
    bool isTidy = false;
    {
        ClosableGame game;
        BeginSampleGame(game.services.Get<GameSession>());
        game.Finish(game.services.Get<WorldRuntime>().BuildAsync());
        // Waits until the game quits, then needs five more updates to tidy up. `isTidy` becomes
        // true only if the ending game still grants them.
        Forget([&]() -> Task<> {
            co_await Finally([]() -> Task<> { co_await Delay(60, Clock::Real, FrameLoop::Current().Quitting()); },
                             [&]() -> Task<> {
                                 co_await NextUpdate(5);
                                 isTidy = true;
                             });
        });
        game.services.Get<GameExit>().IsWanted = true;
        game.window.isBeingClosed = true; // once more
    }
    EXPECT_TRUE(isTidy);
}

// With this dialogue file damaged, closing ends the game at once, though a session is under way
// and the world is built.
TEST(QuitQuestion, IsNeededByNobodyToLeave)
{
    const TestFolder damaged;
    std::filesystem::copy(SampleGame(), damaged, std::filesystem::copy_options::recursive);
    WriteFile(damaged / "DIAL_Z00.DDX", std::string_view("damaged")); // takes the place of the one in the archive
    ClosableGame game(damaged);
    BeginSampleGame(game.services.Get<GameSession>());
    game.Finish(game.services.Get<WorldRuntime>().BuildAsync());
    EXPECT_TRUE(game.Close());
}

} // namespace Quillmere
