/*
 * Drives what surrounds the pages of a book: the contents menu, the credits, the map note and the
 * pictures of the title. The fixture replaces the dialog manager with a scripted one and keeps the
 * services it asks most often. Tests start a screen, let the game play on until another becomes
 * current or a known element shows, and then check what is seen, which song plays or how the task
 * ended. Credits end with false when a key or button cuts them short and with true when they run
 * out.
 */
#include "engine/ui/widgets/Label.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/cutscenes/book/ContentsMenu.hpp"
#include "game/cutscenes/book/IBookScreens.hpp"
#include "game/records/cutscenes/CreditsData.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
/// What belongs to the book beside its pages.
class BookScreens : public testing::Test {
protected:
    // Waits until the shared screen of this type is the current one, then for another second, so
    // that it has settled before the test clicks on it.
    template <class T>
    void WaitFor()
    {
        const ScreenPtr screen = game.services.Share<T>();
        game.PlayUntil([&] { return game.services.Get<ScreenNavigator>().Current() == screen; });
        game.Play(1);
    }
    int Song() { return game.services.Get<IMidiPlaybackManager>().CurrentTrack(); }

    // Declared before `game`, because the function given to `game` hands these dialogs to the
    // services while it is being built. The two references below come out of the finished game and
    // must follow it.
    std::shared_ptr<ScriptedDialogs> dialogs = std::make_shared<ScriptedDialogs>();
    HeadlessGame game{[this](Services& s) { s.Put<IDialogManager>(dialogs); }, 640, 480};
    IBookScreens& books = game.services.Get<IBookScreens>();
    GameSession& session = game.services.Get<GameSession>();
};
} // namespace

TEST_F(BookScreens, OneWatchesAnEarlierChapterAgain)
{
    game.Finish(game.services.Get<IGameFlow>().StartNewGame(false));
    WaitFor<InGameScreen>();
    constexpr int song = 1101;
    // Starts a song that the test knows, so that the last check can tell whether replaying the
    // chapter gave it back.
    game.Finish(game.services.Get<IMidiPlaybackManager>().PlayTrackAsync(song));
    ASSERT_EQ(Song(), song);
    session.Progress.Chapter = 2;
    game.Tap("<Keyboard>/escape");
    WaitFor<InGameMenu>();
    game.hand.Click("Contents");
    WaitFor<ContentsMenu>();
    EXPECT_TRUE(game.hand.Sees("#cont2_reveal"));
    ASSERT_TRUE(game.hand.Sees("#hotspot_3")) << "the chapter that runs";
    // The hotspot is in sight but must refuse clicks; an empty answer would mean that it can be
    // clicked.
    EXPECT_NE(game.panel.WhyNoClick(*game.hand.Find("#hotspot_3")), "");

    game.hand.Click("#chapter_click_1");
    int pages = 0;
    // Each call lets one second pass. The contents menu is already current before the chapter
    // begins, so it only counts as the end once a page has been seen.
    const auto isOver = [&, contents = ScreenPtr(game.services.Share<ContentsMenu>())] {
        game.Play(1);
        return pages > 0 && game.services.Get<ScreenNavigator>().Current() == contents;
    };
    // What is not a page of a book is taken for a cutscene and cancelled. A hundred rounds are the
    // limit, so a chapter that does not lead back fails the test.
    for (int i = 0; i < 100 && !isOver(); i++) {
        if (game.hand.Sees("#book-page")) {
            pages++;
            game.Tap("<Keyboard>/space");
        } else {
            game.services.Get<ICutscenePresenter>().Cancel();
        }
    }
    EXPECT_GE(pages, 3);
    game.Tap("<Keyboard>/escape");
    WaitFor<InGameMenu>();
    game.Tap("<Keyboard>/escape");
    WaitFor<InGameScreen>();
    EXPECT_EQ(Song(), song);
}

TEST_F(BookScreens, TheEighthCreditsAreRare)
{
    struct Case {
        int round;
        bool isRare;
    };
    // Of these rounds 8 and 38 are rare and their neighbours 7 and 9 are not.
    for (const auto& [round, isRare] : {Case{7, false}, Case{8, true}, Case{9, false}, Case{38, true}}) {
        const Task<bool> credits = books.PlayCreditsAsync(round);
        game.Play(2);
        EXPECT_EQ(game.hand.Sees("LOST MITTENS"), isRare) << round;
        // In a rare round the colour of a name changes from one frame to the next; otherwise it
        // must stay the same.
        const Rgba name = game.hand.Find("Newt Bay")->Resolved().color;
        game.Frames(1);
        EXPECT_EQ(game.hand.Find("Newt Bay")->Resolved().color != name, isRare) << round;
        game.Tap("<Keyboard>/space");
        EXPECT_FALSE(game.Finish(credits));
    }
    EXPECT_TRUE(game.Finish(books.PlayCreditsAsync(1))) << "to the end";
    // No input layer may remain above the screens after the credits have gone.
    EXPECT_FALSE(game.services.Get<InputLayerStack>().Target());
}

TEST_F(BookScreens, EitherMouseButtonEndsTheCredits)
{
    for (const char* button : {"<Mouse>/leftButton", "<Mouse>/rightButton"}) {
        const Task<bool> credits = books.PlayCreditsAsync(1);
        game.Play(2);
        game.Tap(button);
        game.Play(2);
        ASSERT_TRUE(credits.IsDone()) << button;
        EXPECT_FALSE(credits.Result());
    }
}

TEST_F(BookScreens, CreditsWithDotsUponDotsCanBeLeft)
{
    const auto credits = game.services.Get<IResourceProviderService>().Load<const CreditsData>("CRED.DAT");
    // Changes the loaded record itself, so it only works as long as the credits are given the same
    // object. At this pitch a gap of 100 pixels would ask for 1,000,000,000 dots, and the roll
    // must stay responsive all the same.
    const_cast<CreditsData&>(*credits).Layout.LeaderDotPitch = LayoutLength::Px(1e-7f);
    const Task<bool> roll = books.PlayCreditsAsync(1);
    for (int second = 0; second < 6; second++) {
        game.Play(1);
        // Draws a picture every second, so that the cost of drawing the dots is part of the test
        // too.
        game.Picture();
    }
    game.Tap("<Keyboard>/escape");
    EXPECT_FALSE(game.Finish(roll));
}

TEST_F(BookScreens, LongCreditsStayBesideEachOther)
{
    const auto credits = game.services.Get<IResourceProviderService>().Load<const CreditsData>("CRED.DAT");
    const std::string role = "Second assistant to the ladler", name = "Bartholomew Marjoram of Lower Skillet";
    // Puts a long role and a long name into the first line of the shared record, before the
    // credits are started.
    const_cast<CreditsData&>(*credits).Lines[0] = {.Role = role, .Name = name};
    const Task<bool> roll = books.PlayCreditsAsync(1);
    game.Play(2);
    const auto label = [&](const std::string& text) {
        return std::static_pointer_cast<Ui::Label>(game.hand.Find(text));
    };
    for (const std::string& text : {role, name})
        EXPECT_LE(label(text)->Width(text), label(text)->Layout().box.width) << text;
    EXPECT_LT(label(role)->Bound().Right(), label(name)->Bound().x);
    EXPECT_LE(label(name)->Bound().Right(), label(name)->Parent()->Bound().Right());
    game.Tap("<Keyboard>/escape");
    game.Finish(roll);
}

TEST_F(BookScreens, TheDrawnMapShowsThePartyWhereItIsDrawn)
{
    const auto mark = [&](int map, int zone) {
        bool isMarked = false;
        // The marker can only be looked for while the note is open, so the look happens inside the
        // dialog's callback and ShowMapNoteAsync is finished afterwards.
        dialogs->OnShown = [&](int) { isMarked = game.hand.Sees("#OrvRiftMapMarker"); };
        session.Place.CurrentZone = static_cast<std::uint8_t>(zone);
        session.Place.PositionX = session.Place.PositionY = 700000;
        game.Finish(books.ShowMapNoteAsync(map));
        return isMarked;
    };
    // Only map 32 in zone 9 is marked. The same map in another zone and another map in the same
    // zone are not, though the position is the same in all three.
    EXPECT_TRUE(mark(32, 9));
    EXPECT_FALSE(mark(32, 1));
    EXPECT_FALSE(mark(31, 9));
    // The same dialog is shown each time, with a marker or without.
    EXPECT_EQ(dialogs->Shown, (std::vector{1800050, 1800050, 1800050}));
    EXPECT_FALSE(game.services.Get<ScreenNavigator>().Current());
}

TEST_F(BookScreens, LeftAloneTheTitlesPicturesGoRound)
{
    const Task<> boot = game.services.Get<IGameFlow>().Boot();
    // Two rounds prove that the pictures begin again after the credits. The first wait asks for
    // the credits to be gone, so that the second round cannot be satisfied by those of the first.
    for (int round = 0; round < 2; round++) {
        game.PlayUntil([&] { return game.hand.Sees("#OrvCutScene") && !game.hand.Sees("#CreditsWindow"); });
        game.PlayUntil([&] { return game.hand.Sees("#CreditsWindow"); });
    }
    game.Tap("<Keyboard>/space");
    game.Finish(boot);
    WaitFor<MainMenu>();
}
