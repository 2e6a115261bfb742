// What happens is what the player saw, however quickly he presses.
#include "engine/tasks/FrameLoop.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/BookmarkSave.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/menus/LoadGameMenu.hpp"
#include "game/ui/menus/SaveGameMenu.hpp"
#include "game/ui/travel/BookmarkFlow.hpp"
#include "tests/support/HeadlessGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// In each of the three games the party has another sum of money. The last one is the running game's own.
struct QuickHands : testing::Test {
    // A game's place here gives its slot and its money: Soup is slot 1 with 1, Bread slot 2 with
    // 2, Cake slot 3 with 3. So the sum alone tells which game has been restored.
    static constexpr const char* Games[] = {"Soup", "Bread", "Cake"};
    // No saved game holds this sum. While the money is still 100, nothing has been restored.
    static constexpr int Unsaved = 100;

    // Must stay the first member, because the ones below are initialised from it in the order in
    // which they are declared.
    HeadlessGame game{{}, 800, 600};
    SaveGameDirectoryService& saves = game.services.Get<SaveGameDirectoryService>();
    ScreenNavigator& navigator = game.services.Get<ScreenNavigator>();
    Devices& devices = game.services.Get<Devices>();
    // A reference into the session, so a test both sets the running game's money and sees a
    // restored sum through it.
    int& money = game.services.Get<GameSession>().Progress.PartyGold;
    const std::string folder = saves.EnsureDefaultDirectory();

    void BeginAnew() { game.services.Get<IGameStateLoader>().LoadNewGame(); }
    void SetUp() override
    {
        BeginAnew();
        // The money itself counts the slots, so each game is saved with its own number in the
        // purse. The loop leaves 4 behind, which no saved game of the three holds.
        for (money = 1; money <= 3; money++)
            ASSERT_TRUE(game.Finish(game.services.Get<SaveGameService>().SaveAsync(folder, money, Games[money - 1])));
    }

    // Shows the screen afresh with a running game that differs from every saved one in money and
    // chapter. Both are set last, after the screen has had a second to come.
    template <class Screen>
    void Open()
    {
        game.Finish(navigator.ResetTo(game.services.Share<InGameMenu>())); // so that the next screen shows anew
        game.Finish(navigator.ResetTo(game.services.Share<Screen>()));
        game.Play(1);
        money = Unsaved;
        // The three games were saved in chapter 1. If a test saves the running game by mistake,
        // its line in Listed() shows a 2.
        game.services.Get<GameSession>().Progress.Chapter = 2;
    }
    // The element must be on the screen now, as the result of the search is used at once. The
    // place is in the panel's coordinates; what goes to the devices directly has to pass through
    // ToScreen first.
    Vec2 PlaceOf(std::string_view what) const { return game.hand.Find(what)->Bound().Centre(); }
    // Aims at a place and not at an element, so a test can click where something will only appear
    // later.
    void ClickAt(Vec2 place)
    {
        game.hand.Move(place);
        game.hand.Press();
        game.hand.Release();
    }
    // Steers as a player does, by looking where the pointer is and correcting the stick until it
    // is near enough. The button is left to the caller.
    void LeadTo(std::string_view what)
    {
        const Vec2 place = game.panel.ToScreen(PlaceOf(what));
        // The way is measured anew in each round, and the loop ends within 5 of the goal. Farther
        // off than 20 the stick is tilted fully: 60 / 60 = 1. Nearer it eases off, 10 / 20 = 0.5,
        // so that the pointer doesn't shoot past.
        for (Vec2 way; Length(way = place - devices.position) > 5;)
            game.Tilt("<Gamepad>/rightStick", way * (1 / std::max(Length(way), 20.f)));
        // Without this the stick would stay tilted and carry the pointer on.
        game.Tilt("<Gamepad>/rightStick", {});
    }
    /// Presses the keys one after the other, before the game shows another picture.
    void Feed(std::initializer_list<std::string_view> keys)
    {
        for (const std::string_view key : keys) {
            const Control control = devices.Find(key).value();
            // Indexed by the control's device, so the order here has to match the order of that
            // enumeration.
            constexpr DeviceEvent::Kind kinds[] = {DeviceEvent::Key, DeviceEvent::Button, DeviceEvent::Pad};
            for (const bool down : {true, false})
                devices.Feed({.kind = kinds[static_cast<int>(control.device)], .index = control.index, .down = down});
        }
    }
    /// The money of the game that has come. Its chapter's page is turned.
    int Restored()
    {
        game.PlayUntil([&] { return money != Unsaved; });
        // Kept before the pages are turned, so that the answer is the sum that came with the game.
        const int restored = money;
        // The flow may show more than one page. The limit ends the loop even if it stays busy.
        for (int pages = 0; pages < 5 && game.services.Get<IGameFlow>().Busy(); pages++) {
            game.Play(1);
            game.Tap("<Keyboard>/escape");
        }
        game.Play(1);
        return restored;
    }
    /// Restores the last game, and stands on the road.
    void GoOn()
    {
        // Cake was saved in chapter 1, so afterwards the running game is in chapter 1 again and
        // not in the 2 that Open has set. Saving it to its own place then leaves Listed() as it
        // was. A failed assertion in here ends only this helper, not the test that called it.
        Open<LoadGameMenu>();
        game.hand.Click("Cake");
        game.Tap("<Keyboard>/enter");
        ASSERT_EQ(Restored(), 3);
        game.Finish(navigator.Close(*game.services.Share<InGameMenu>())); // in case the last page was turned twice
        game.Play(1);
    }
    /// Whether the question for a bookmark still waits. One that is being written isn't listed yet.
    bool AsksForBookmark() const
    {
        // There may be no target at all, which counts as no question.
        const auto target = game.services.Get<InputLayerStack>().Target();
        return target && target->Id() == "dialog-accept-cancel";
    }
    /// Of the games that are there, each with the chapter in which it was saved.
    std::string Listed() const
    {
        std::string listed;
        // Each entry ends with a space, the last one too, so the expected strings need it at their
        // end.
        for (const SaveSlotInfo& slot : saves.ListSlots(folder))
            listed += fmt::format("{} {} ", slot.DisplayName, slot.ChapterNumber);
        return listed;
    }
};

// The list as SetUp leaves it. A removed game, a new one or one saved over in chapter 2 makes a
// difference.
constexpr const char* Untouched = "Soup 1 Bread 1 Cake 1 ";

} // namespace

/// Many know where their game stands before the list is there.
TEST_F(QuickHands, ChooseTheGameThatTheyAimAt)
{
    // Opened only to learn where the row and the button lie. Later they are clicked by place, in
    // the saving list as well as in the restoring one, so both must have them in the same spot.
    Open<SaveGameMenu>();
    const Vec2 soup = PlaceOf("Soup"), use = PlaceOf("#button_193");
    for (const double pause : {0.1, 0.2, 0.3, 0.5}) {
        SCOPED_TRACE(pause);
        // The round before ended with Soup restored. Saving over the running game's own place asks
        // nothing, so without a new game the question below wouldn't come.
        BeginAnew();
        const auto chooseSoup = [&](std::string_view list) {
            Open<InGameMenu>();
            ClickAt(PlaceOf(list));
            game.Play(pause);
            ClickAt(soup);
            game.Play(0.5);
            ClickAt(use);
            game.Play(1);
        };
        chooseSoup("#button_31");
        EXPECT_TRUE(game.hand.Sees("Save over \"Soup\"?"));
        // Refuses, so that Soup stays as it was for the second half and for the check at the end.
        game.Tap("<Keyboard>/escape");
        game.Play(1);
        chooseSoup("#button_19");
        EXPECT_EQ(Restored(), 1);
    }
    EXPECT_EQ(Listed(), Untouched);
}

/// A row that lies where the menu's button was.
TEST_F(QuickHands, ChooseAGameWithoutMovingThePointer)
{
    Open<InGameMenu>();
    const Vec2 button = PlaceOf("#button_31");
    for (const double pause : {0.2, 0.3, 0.5, 0.7}) {
        Open<InGameMenu>();
        // The first click opens the list, and the second must mark the row that has come under the
        // pointer.
        for (int i = 0; i < 2; i++) {
            ClickAt(button);
            game.Play(pause);
        }
        game.Play(0.5);
        // Asks for whatever lies at that place, since which game it is doesn't matter here.
        const Ui::ElementPtr row = game.panel.Pick(button);
        EXPECT_TRUE(row->HasClass("file-picker-row--selected")) << row->Text() << " after " << pause;
    }
}

TEST_F(QuickHands, GetNothingNewByPressingOn)
{
    for (const char* key : {"<Keyboard>/enter", "<Gamepad>/buttonSouth", "<Mouse>/leftButton"}) {
        for (const char* list : {"#button_31", "#button_19"}) {
            // The presses go on for about 0.4, 0.8, 1.2 and 1.5 seconds, so they fall before,
            // during and after the coming of the list.
            for (const auto& [pause, presses] : {std::pair(0.1, 4), {0.2, 4}, {0.3, 4}, {0.5, 3}}) {
                Open<InGameMenu>();
                game.hand.PointAt(list);
                for (int press = 0; press < presses; press++) {
                    game.Tap(key);
                    game.Play(pause);
                }
                game.Play(1);
                EXPECT_EQ(money, Unsaved) << key << " after " << pause;
                // A "Yes" would belong to the question whether to save over a game, which nobody
                // has asked for.
                EXPECT_FALSE(game.hand.Sees("Yes"));
            }
        }
    }
    EXPECT_EQ(Listed(), Untouched);
    // The last round used the mouse on the restoring list. That list is still open, and Enter
    // takes its marked row: Bread, with 2.
    game.Tap("<Keyboard>/enter"); // he has seen the list
    EXPECT_EQ(Restored(), 2) << "the clicks have marked the row where the menu's button was, and nothing more";
}

/// The second press waits for the list, and the third comes soon after that one was heard.
TEST_F(QuickHands, GetNothingNewByPressingOnUnevenly)
{
    Open<InGameMenu>();
    game.hand.PointAt("#button_19");
    // The presses come at about 0, 0.05 and 0.65 seconds.
    for (const double pause : {0.05, 0.6, 1.0}) {
        game.Tap("<Keyboard>/enter");
        game.Play(pause);
    }
    EXPECT_EQ(money, Unsaved);
    EXPECT_TRUE(game.hand.Sees("Soup"));
}

/// The taps of a double tap may be far apart.
TEST_F(QuickHands, RestoreNoGameByTappingWhereTheListWillBe)
{
    // Only to learn where the row will lie; the menu is opened anew in each round.
    Open<LoadGameMenu>();
    const Vec2 soup = PlaceOf("Soup");
    Hand finger(game.panel, devices, 0);
    for (const double pause : {0.03, 0.1, 0.2, 0.3}) {
        Open<InGameMenu>();
        game.hand.Click("#button_19");
        // The taps fall on either side of the row's centre, 1.5 + 1.5 = 3 times the finger's slack
        // apart. Even so the second must only mark the row and not restore it.
        for (const float aside : {-1.5f, 1.5f}) {
            finger.Move(soup + Vec2{aside * game.panel.FingerSlack(), 0});
            finger.Press();
            finger.Release();
            game.Play(pause);
        }
        game.Play(1);
        EXPECT_EQ(money, Unsaved) << pause;
        EXPECT_TRUE(game.hand.Find("Soup")->HasClass("file-picker-row--selected")) << pause;
    }
}

/// The wheel has marked another row in between.
TEST_F(QuickHands, ClickTwiceOnARowWithoutADoubleClick)
{
    Open<LoadGameMenu>();
    const Vec2 soup = PlaceOf("Soup");
    ClickAt(soup);
    game.hand.Wheel(1);
    // Nothing is played between the clicks, so they are close in time and in place. What parts
    // them is the row that was marked in between.
    ClickAt(soup);
    game.Play(1);
    EXPECT_EQ(money, Unsaved);
    EXPECT_TRUE(game.hand.Find("Soup")->HasClass("file-picker-row--selected"));
}

/// One hand is on the keys and one on the mouse, or the computer is slow.
TEST_F(QuickHands, AreHeardInTheirOrder)
{
    // Either of these would mark another row if it were heard before Enter. The pointer lies on
    // Bread, so the click would turn the expected 1 into a 2.
    const std::function<void()> others[] = {
        [&] { Feed({"<Mouse>/leftButton"}); },
        [&] { devices.Feed({.kind = DeviceEvent::Wheel, .value = {0, -1}}); },
    };
    for (const auto& other : others) {
        Open<LoadGameMenu>();
        game.hand.Click("Soup");
        game.Play(1);
        game.hand.PointAt("Bread");
        Feed({"<Keyboard>/enter"});
        other();
        game.Play(1);
        EXPECT_EQ(Restored(), 1) << "that was marked";
    }
    // The arrow goes from "Yes" to "No" and the next key takes it, both fed at once. If the second
    // were heard without the first, Soup would be removed and the list at the end would show it.
    const std::initializer_list<std::string_view> no[] = {{"<Keyboard>/rightArrow", "<Keyboard>/enter"},
                                                          {"<Gamepad>/dpad/right", "<Gamepad>/buttonSouth"}};
    for (const auto& keys : no) {
        Open<SaveGameMenu>();
        game.hand.Click("Soup");
        game.hand.Click("Remove Game");
        game.Play(1.5);
        ASSERT_TRUE(game.hand.Sees("No"));
        Feed(keys);
        game.Play(1);
        EXPECT_FALSE(game.hand.Sees("No"));
    }
    EXPECT_EQ(Listed(), Untouched);
}

/// The list has been there all the time.
TEST_F(QuickHands, ChooseAnotherGameRightAfterANo)
{
    Open<SaveGameMenu>();
    game.hand.Click("Soup");
    game.hand.Click("Remove Game");
    game.Play(1);
    // The pointer already waits over the list while the question is still open. The click right
    // after Escape has to mark Bread; if it were lost, "Remove Game" would take Soup and leave
    // "Bread 1 Cake 1 ".
    game.hand.PointAt("Bread");
    game.Tap("<Keyboard>/escape");
    game.hand.Press();
    game.hand.Release();
    game.Play(0.3);
    game.hand.Click("Remove Game");
    game.Play(0.3);
    game.hand.Click("Yes");
    game.Play(1);
    EXPECT_EQ(Listed(), "Soup 1 Cake 1 ");
}

/// Over the running game's own place there is nothing to decide.
TEST_F(QuickHands, SaveByHeart)
{
    int& chapter = game.services.Get<GameSession>().Progress.Chapter;
    for (const double pause : {0.05, 0.2, 0.4, 0.6}) {
        SCOPED_TRACE(pause);
        // Read before Open, which sets the chapter to 2. Each round saves one chapter further, 2,
        // 3, 4 and 5, so an earlier round's save can't pass for this one.
        const int before = chapter;
        Open<InGameMenu>();
        chapter = before + 1;
        game.Tap("<Keyboard>/s");
        game.Play(pause);
        game.Tap("<Keyboard>/enter");
        // This is the check: the save must appear under Cake, the running game's own place,
        // without a question.
        game.PlayUntil([&] { return Listed() == fmt::format("Soup 1 Bread 1 Cake {} ", chapter); });
    }
}

TEST_F(QuickHands, SaveByHeartFromTheRoad)
{
    GoOn();
    int saved = 0;
    // The list can't show these saves: Cake is written again with the same chapter 1. So they are
    // counted instead.
    const Connection counts = game.services.Get<SaveGameMenu>().Saved.Connect([&] { saved++; });
    for (const double pause : {0.03, 0.1, 0.2}) {
        SCOPED_TRACE(pause);
        const int before = saved;
        for (const char* key : {"<Keyboard>/escape", "<Keyboard>/s", "<Keyboard>/enter"}) {
            game.Tap(key);
            game.Play(pause);
        }
        game.PlayUntil([&] { return saved > before; });
        // Gives the menus time to go, so that the next Escape is pressed on the road again.
        game.Play(2);
    }
    EXPECT_EQ(Listed(), Untouched);
}

/// The running game keeps its own place.
TEST_F(QuickHands, SaveByHeartUnderANewName)
{
    GameOptions::Enhanced.Set(true); // here the menu shows while the page before it still turns
    GoOn();
    // No time is played between the steps, so the name is typed without waiting for the list.
    const auto save = [&](std::string_view name) {
        game.Tap("<Keyboard>/escape");
        game.Tap("<Keyboard>/s");
        game.Type(name);
        game.Tap("<Keyboard>/enter");
    };
    save("Pie");
    game.PlayUntil([&] { return Listed() == "Soup 1 Bread 1 Cake 1 Pie 1 "; });

    game.Play(1);
    game.Tap("<Keyboard>/escape");
    game.Play(1);
    game.Tap("<Keyboard>/c"); // "Contents"
    game.Play(1);
    // This time the keys start from where "C" has led, and not from the road.
    save("Tart");
    game.PlayUntil([&] { return Listed() == "Soup 1 Bread 1 Cake 1 Pie 1 Tart 1 "; });
}

/// Only "S" waits for the game menu.
TEST_F(QuickHands, ClickNothingInAMenuThatIsStillToCome)
{
    Open<InGameMenu>();
    const Vec2 preferences = PlaceOf("#button_25");
    GoOn();
    for (const char* key : {"<Keyboard>/space", "<Keyboard>/p"}) {
        // The key and the click follow at once, before the menu is there, and must be dropped. If
        // one were heard, the menu would have given way to something else, and its button couldn't
        // be seen a second later.
        game.Tap("<Keyboard>/escape");
        game.Tap(key);
        ClickAt(preferences);
        game.Play(1);
        EXPECT_TRUE(game.hand.Sees("#button_25")) << key;
        game.Tap("<Keyboard>/escape");
        game.Play(1);
    }
}

/// Only this game's own bookmark goes.
TEST_F(QuickHands, SetABookmarkByHeart)
{
    // Presses the key and starts the flow itself, then answers with Enter after the pause. The
    // task is handed back because the flow may still be waiting for an answer.
    const auto mark = [&](double pause) {
        game.Play(1);
        game.Tap("<Keyboard>/b");
        const Task<> marking = game.services.Get<BookmarkFlow>().RunAsync();
        game.Play(pause);
        game.Tap("<Keyboard>/enter");
        game.Play(1);
        return marking;
    };
    const Path bookmark = *saves.SlotFullPath(folder, BookmarkSave::Slot);
    for (const double pause : {0.05, 0.2, 0.4, 0.6}) {
        SCOPED_TRACE(pause);
        game.Finish(mark(pause));
        EXPECT_TRUE(std::filesystem::exists(bookmark));
        const auto before = std::filesystem::last_write_time(bookmark);
        // A changed time is enough to make the file count as not written by this game, so the next
        // mark has to ask in earnest.
        std::filesystem::last_write_time(bookmark, before + std::chrono::seconds(1)); // somebody else's
        // At most 0.2, so 0.4 and 0.6 are cut down. After a longer pause Enter could be a real
        // answer to the question.
        const Task<> marking = mark(std::min(pause, 0.2));
        EXPECT_TRUE(AsksForBookmark());
        game.Tap("<Keyboard>/escape");
        game.Play(1);
        game.Tap("<Keyboard>/escape");
        game.Finish(marking);
        // The next round must begin without a bookmark, as this one did.
        std::filesystem::remove(bookmark);
    }
}

TEST_F(QuickHands, ReadThatTheBookmarkIsSet)
{
    const auto& bookmark = game.services.Get<GameSession>().Bookmark;
    // The time of the frame loop, which is what the game plays by, and not that of the wall clock.
    const auto now = [] { return FrameLoop::Current().Now().seconds; };
    for (const bool isPatient : {true, false}) {
        SCOPED_TRACE(isPatient);
        // A copy, while the name above is a reference. Comparing the two shows when the new
        // bookmark has arrived.
        const auto before = bookmark;
        const Task<> marking = game.services.Get<BookmarkFlow>().RunAsync();
        game.Play(1.5);
        game.Tap("<Keyboard>/enter");
        game.PlayUntil([&] { return game.hand.Sees("Marked."); });
        const double start = now();
        if (!isPatient)
            game.Tap("<Keyboard>/upArrow");                                                // while the page still opens
        // A patient reader presses nothing, so the flow has to end by itself, and not before 0.9
        // seconds. For the other one it's enough to wait until the bookmark has changed; the page
        // must be gone shortly after.
        game.PlayUntil([&] { return isPatient ? marking.IsDone() : bookmark != before; }); // a worker writes
        if (isPatient)
            EXPECT_GT(now() - start, 0.9);
        game.Play(0.3);
        EXPECT_FALSE(game.hand.Sees("Marked."));
        EXPECT_TRUE(marking.IsDone());
    }
}

/// "D" lies next to "S".
TEST_F(QuickHands, TakeASlipBack)
{
    for (const double pause : {0.2, 0.3}) {
        Open<InGameMenu>();
        game.Tap("<Keyboard>/d");
        game.Play(pause);
        EXPECT_TRUE(game.hand.Sees("Yes"));
        // The question is only 0.2 or 0.3 seconds old, but taking it back must work at once,
        // unlike a hasty yes.
        game.Tap("<Keyboard>/escape");
        game.Play(1);
        EXPECT_FALSE(game.hand.Sees("Yes")) << pause;
    }
}

/// The second of two clicks on a pack's "Exit" asks for a bookmark. What comes next is meant for the road, opens the
/// next pack, or is a slow third click.
TEST_F(QuickHands, SetNoBookmarkByGoingOn)
{
    // The third click keeps the rhythm of the first two, 0.65 or 0.9 seconds after the request,
    // and must not answer.
    for (const double pause : {0.65, 0.9}) {
        ClickAt({600, 900});
        game.Play(pause);
        ClickAt({600, 900});
        const Task<> marking = game.services.Get<BookmarkFlow>().RunAsync();
        game.Play(pause);
        ClickAt({600, 900});
        game.Play(1);
        EXPECT_TRUE(AsksForBookmark()) << pause;
        game.Tap("<Keyboard>/escape");
        game.Play(1);
    }
    for (const double pause : {0.4, 0.8}) {
        SCOPED_TRACE(pause);
        ClickAt({600, 900});
        game.Play(pause);
        ClickAt({600, 900});
        const Task<> marking = game.services.Get<BookmarkFlow>().RunAsync();
        // Clicks on the road and the "2" come about 0.4 and 0.8 seconds after the request. Neither
        // may answer the question, which has to be open still when they are over.
        for (int clicks = 0; clicks < 2; clicks++) {
            game.Play(0.4);
            ClickAt({600, 300});
            game.Tap("<Keyboard>/2");
        }
        game.Play(1);
        EXPECT_TRUE(AsksForBookmark());
        ClickAt({600, 300}); // he has seen the question
        game.Finish(marking);
        EXPECT_NE(Listed(), Untouched);
        // Otherwise the bookmark would still be listed in the next round, and the check above
        // would hold whatever happened.
        std::filesystem::remove(saves.SlotFullPath(folder, BookmarkSave::Slot).value());
        game.Play(1);
    }

    ClickAt({600, 900});
    const Task<> again = game.services.Get<BookmarkFlow>().RunAsync();
    game.Play(0.5);
    // Only half a second has passed, less than the 0.65 that was too soon above. There two clicks
    // had come before the question, here just one.
    ClickAt({600, 300}); // one click has asked for it, so he has waited for the question
    game.Finish(again);
}

TEST_F(QuickHands, SetNoBookmarkByLookingAroundWithAFinger)
{
    Hand finger(game.panel, devices, 0);
    const Task<> marking = game.services.Get<BookmarkFlow>().RunAsync();
    game.Play(2);
    // Each touch begins at the same place, visits the given ones and lifts at the last.
    const auto touch = [&](std::initializer_list<Vec2> way) {
        finger.Move({600, 300});
        finger.Press();
        for (const Vec2 place : way)
            finger.Move(place);
        finger.Release();
        game.Play(1);
    };
    touch({{800, 300}});
    // Ends where it began, but it has been 200 away in between, so it's still no tap.
    touch({{800, 300}, {600, 300}});
    EXPECT_TRUE(AsksForBookmark());
    // Goes 0.9 of the slack, just within it, so this one counts and accepts.
    touch({{600 + 0.9f * game.panel.FingerSlack(), 300}}); // a tap may slip
    game.Finish(marking);
    EXPECT_NE(Listed(), Untouched);
}

/// One thumb has walked until now, and the other one looks around.
TEST_F(QuickHands, SetNoBookmarkByLiftingAnotherFinger)
{
    Hand walks(game.panel, devices, 0), looks(game.panel, devices, 1);
    walks.Move({300, 900});
    // Pressed before the question exists, so lifting this finger later can't be meant as an
    // answer.
    walks.Press();
    const Task<> marking = game.services.Get<BookmarkFlow>().RunAsync();
    game.Play(2);
    looks.Move({900, 300});
    looks.Press();
    // Lifted while the other finger is down. That one then moves on by 200 before it lifts, so
    // neither of them has tapped.
    walks.Release();
    looks.Move({1100, 300});
    looks.Release();
    game.Play(1);
    EXPECT_TRUE(AsksForBookmark());
}

/// In menus the same button takes what the pointer lies on.
TEST_F(QuickHands, TakeWhatTheyHaveLedThePadsPointerTo)
{
    const auto take = [&](std::string_view what) {
        LeadTo(what);
        game.Tap("<Gamepad>/buttonSouth");
        game.Play(1);
    };
    Open<LoadGameMenu>();
    // The first press only marks the row; the second one, without moving, restores it.
    take("Bread");
    EXPECT_EQ(money, Unsaved);
    game.Tap("<Gamepad>/buttonSouth");
    EXPECT_EQ(Restored(), 2);
    Open<LoadGameMenu>();
    // Two presses on each, since two are what restores a game when the pointer lies on a row.
    for (const char* const what : {"#filepicker_196_track", "SAVES"}) { // no game lies there
        take(what);
        game.Tap("<Gamepad>/buttonSouth");
        game.Play(1);
        EXPECT_EQ(money, Unsaved) << what;
    }
    take("Cancel");
    EXPECT_EQ(money, Unsaved);
    EXPECT_FALSE(game.hand.Sees("Soup"));
}

TEST_F(QuickHands, LeaveByThePadAfterAnExplanationOfCancel)
{
    for (const char* const close : {"<Gamepad>/buttonSouth", "<Gamepad>/buttonEast", "<Gamepad>/rightShoulder"}) {
        Open<LoadGameMenu>();
        game.hand.Click("Soup");
        game.Play(1);
        LeadTo("Cancel");
        // The first button brings the explanation, the second closes it, and the third takes
        // "Cancel", on which the pointer still lies. When the same button closes and cancels, its
        // first press must do only the former, so the list is checked before each one.
        for (const char* const key : {"<Gamepad>/buttonNorth", close, "<Gamepad>/buttonSouth"}) {
            EXPECT_TRUE(game.hand.Sees("Soup"));
            game.Tap(key);
            game.Play(1);
        }
        EXPECT_EQ(money, Unsaved) << close;
        EXPECT_FALSE(game.hand.Sees("Soup")) << close;
    }
}

/// The stick that leads the pointer also turns the view.
TEST_F(QuickHands, AnswerByThePadWhateverTheyLookedAtBefore)
{
    constexpr int reallyQuit = 110;
    // The stick is already tilted when the question comes and is let go only after it shows. That
    // movement belongs to the view and must not keep the button from answering.
    game.Tilt("<Gamepad>/rightStick", {0.8f, 0});
    const Task<bool> question = game.services.Get<IDialogManager>().ShowConfirmById(reallyQuit);
    game.PlayUntil([&] { return game.hand.Sees("Yes"); });
    game.Play(0.3);
    game.Tilt("<Gamepad>/rightStick", {});
    game.Play(1);
    game.Tap("<Gamepad>/buttonSouth");
    game.Play(1);
    EXPECT_TRUE(question.IsDone());
}

TEST_F(QuickHands, SayYesSoonAfterARightClick)
{
    Open<SaveGameMenu>();
    game.hand.Click("Soup");
    game.hand.Click("Remove Game");
    game.PlayUntil([&] { return game.hand.Sees("Yes"); });
    game.Play(0.4);
    game.hand.PointAt("Yes");
    game.Tap("<Mouse>/rightButton");
    // The left click follows a tenth of a second after the right one and still has to be heard as
    // the answer.
    game.Play(0.1);
    game.Tap("<Mouse>/leftButton");
    game.Play(1);
    EXPECT_EQ(Listed(), "Bread 1 Cake 1 ");
}

TEST_F(QuickHands, RestoreWhenEveryFrameIsLong)
{
    constexpr double frame = 0.3;
    Open<LoadGameMenu>();
    game.hand.Click("Soup");
    // Five frames make 1.5 seconds, but the game gets only five chances to look at its input.
    game.Frames(5, frame);
    Feed({"<Keyboard>/enter"});
    game.Frames(5, frame);
    EXPECT_EQ(Restored(), 1);
}

TEST_F(QuickHands, RestoreByADoubleClickOnASlowComputerToo)
{
    constexpr double frame = 0.1;
    Open<LoadGameMenu>();
    game.hand.PointAt("Soup");
    Feed({"<Mouse>/leftButton"});
    // One frame lies between the clicks, so they are 0.1 seconds apart and still make a double
    // click.
    game.Frames(1, frame);
    Feed({"<Mouse>/leftButton"}); // while the first click is still being heard
    game.Frames(5, frame);
    EXPECT_EQ(Restored(), 1);
}

/// The disk has slept, and he has clicked on a row of the old list until something happened.
TEST_F(QuickHands, RestoreNoGameThatCameWhileTheGameStoodStill)
{
    const std::string other = saves.CreateDirectory("Lunch").value();
    // SetUp has left the money at 4, so these games hold 4. Restoring one would change the 100
    // that Open sets.
    for (const int slot : {1, 2})
        ASSERT_TRUE(game.Finish(game.services.Get<SaveGameService>().SaveAsync(other, slot, "Pie")));
    Open<LoadGameMenu>();
    const Vec2 row = PlaceOf("Bread");
    game.hand.Click("LUNCH");
    // A single frame of two seconds: the game stands still while the other folder's list is
    // fetched.
    game.Frames(1, 2);
    devices.Feed({.kind = DeviceEvent::Move, .value = game.panel.ToScreen(row)});
    // Both clicks were aimed at the old list's row, and another game lies there now. They may mark
    // it but not restore it.
    Feed({"<Mouse>/leftButton", "<Mouse>/leftButton"});
    game.Play(1);
    EXPECT_EQ(money, Unsaved);
    EXPECT_TRUE(game.panel.Pick(row)->HasClass("file-picker-row--selected"));

    for (const char* const key : {"<Keyboard>/enter", "<Mouse>/leftButton"}) {
        Open<LoadGameMenu>();
        const Vec2 restore = game.panel.ToScreen(PlaceOf("#button_193"));
        game.hand.Click("LUNCH");
        devices.Feed({.kind = DeviceEvent::Move, .value = restore});
        // Fed before the long frame, so the press was made while the old list was still to be
        // seen.
        Feed({key});
        game.Frames(1, 2);
        game.Play(1);
        EXPECT_EQ(money, Unsaved) << key;
    }
}

TEST_F(QuickHands, TurnNoPageThatHasJustCome)
{
    constexpr int anyPage = 137;
    for (const char* const key : {"<Mouse>/leftButton", "<Mouse>/rightButton"}) {
        game.Play(2);
        game.hand.Move({600, 300});
        const Task<int> page = game.services.Get<IDialogManager>().ShowById(anyPage);
        game.PlayUntil([&] { return game.services.Get<InputLayerStack>().Target()->OnlyTells(); });
        // The page has only just become the input's target, so this press was meant for what came
        // before it. The same press a second later turns the page.
        game.Tap(key);
        game.Play(1);
        EXPECT_FALSE(page.IsDone()) << key;
        game.Tap(key);
        game.Play(1);
        EXPECT_TRUE(page.IsDone()) << key;
    }
}

/// The stick isn't let go while the list comes, and the pointer lies on the row of the latest game.
TEST_F(QuickHands, RestoreNothingByPressingOnWithATiltedStick)
{
    // Restoring Bread first makes it the latest game, whose row the list then brings under the
    // pointer. The 2 at the end is this game again.
    Open<LoadGameMenu>();
    game.hand.Click("Bread");
    game.Play(1);
    game.Tap("<Keyboard>/enter");
    ASSERT_EQ(Restored(), 2);
    for (const double pause : {0.05, 0.2, 0.5}) {
        Open<InGameMenu>();
        game.hand.PointAt("#button_19");
        // A slight tilt, held through both presses. The first opens the list, and the second comes
        // while the pointer is still being moved.
        game.Tilt("<Gamepad>/rightStick", {0.26f, 0});
        for (int presses = 0; presses < 2; presses++) {
            game.Tap("<Gamepad>/buttonSouth");
            game.Play(pause);
        }
        game.Tilt("<Gamepad>/rightStick", {});
        game.Play(1);
        EXPECT_EQ(money, Unsaved) << pause;
    }
    game.Tap("<Gamepad>/buttonSouth"); // he has seen the list
    EXPECT_EQ(Restored(), 2);
}
