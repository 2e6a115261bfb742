/*
 * Plays the save, restore and bookmark screens in a headless game that writes real files, and
 * judges them by the slots that are listed afterwards. A typical test writes games through the
 * service, sets the chapter so that a later save can be told from an earlier one, opens a screen,
 * and then clicks or types as a player would. The session remembers where it was saved last, so
 * the order of the first saves decides which game counts as the player's own. One fixture leaves
 * questions to be answered on the screen, while the one derived from it puts scripted dialogs in
 * their place.
 */
#include "engine/base/Files.hpp"
#include "engine/input/Devices.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/BookmarkSave.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/menus/LoadGameMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/menus/SaveGameMenu.hpp"
#include "game/ui/travel/BookmarkFlow.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"
#include "tests/support/SlowDisk.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

// Refuses every way to begin or restore a game, so that a test can see what the player is told
// then.
struct NothingLoads final : IGameStateLoader {
    bool LoadNewGame() override { return false; }
    bool ApplyChapterStart(int) override { return false; }
    bool LoadFromSave(const std::string&) override { return false; }
    bool LoadFromFile(const std::string&) override { return false; }
};

// Holds a running game with its default save folder. The constructor begins a new game, so what a
// test saves is of chapter 1 until it sets another chapter.
struct SavedGames : testing::Test {
    HeadlessGame game;
    // Has to stand after the game and before the folder, since members are initialised in the
    // order of their declaration and each of these needs the one before.
    SaveGameDirectoryService& saves = game.services.Get<SaveGameDirectoryService>();
    const std::string folder = saves.EnsureDefaultDirectory();

    explicit SavedGames(const std::function<void(Services&)>& change = {}) : game(change) { BeginAnew(); }

    // Tests call this again after saving to get a session that none of the saved games belongs to;
    // saving over one of them then leads to a question.
    void BeginAnew() { game.services.Get<IGameStateLoader>().LoadNewGame(); }

    bool Save(int slot, const std::string& name) { return SaveIn(folder, slot, name); }
    bool SaveIn(const std::string& into, int slot, const std::string& name)
    {
        // Goes past the screens, straight to the service. The session belongs to this slot
        // afterwards, so the last of several saves is the game that the player is taken to play.
        return game.Finish(game.services.Get<SaveGameService>().SaveAsync(into, slot, name));
    }
    template <class T>
    void Show(double secondsSeen = 0.3)
    {
        auto& navigator = game.services.Get<ScreenNavigator>();
        game.Finish(navigator.ResetTo(game.services.Share<MainMenu>())); // so that the next screen shows anew
        game.Finish(navigator.ResetTo(game.services.Share<T>()));
        game.Play(secondsSeen);
    }
    void ClickSave()
    {
        // Listens before the click, so that a save that ends at once is not missed. This suits
        // saves that go through without a question on the screen; where one is expected, tests
        // click the button themselves and answer with Agree.
        bool isSaved = false;
        const Connection saved = game.services.Get<SaveGameMenu>().Saved.Connect([&] { isSaved = true; });
        game.hand.Click("#button_193");
        game.PlayUntil([&] { return isSaved; });
    }
    /// To the question whether to save over another game.
    void Agree()
    {
        bool isSaved = false;
        const Connection saved = game.services.Get<SaveGameMenu>().Saved.Connect([&] { isSaved = true; });
        game.hand.Click("Yes");
        game.PlayUntil([&] { return isSaved; });
    }
    std::string Listed() { return Listed(folder); }
    // Puts all slots into one string such as "1: Soup, chapter 1; ", so that one comparison also
    // notices a game too many or too few.
    std::string Listed(const std::string& in)
    {
        std::string listed;
        for (const SaveSlotInfo& slot : saves.ListSlots(in))
            listed += fmt::format("{}: {}, chapter {}; ", slot.SlotIndex, slot.DisplayName, slot.ChapterNumber);
        return listed;
    }
};

/// Says yes to all that he is asked.
struct Agreeable {
    const std::shared_ptr<ScriptedDialogs> dialogs = std::make_shared<ScriptedDialogs>();
};
// Agreeable has to be the first base: bases are built in this order, and the function given to
// SavedGames reads the dialogs while the game is being set up.
struct SavedGamesAndAYes : Agreeable, SavedGames {
    SavedGamesAndAYes() : SavedGames([this](Services& s) { s.Put<IDialogManager>(dialogs); }) {}

    void Click(std::string_view what)
    {
        // The half second lets the click take effect, along with a question and its scripted
        // answer, before the test goes on.
        game.hand.Click(what);
        game.Play(0.5);
    }
    // Moves the mark of a list: a positive notch leads to the next row, a negative one to the row
    // before.
    void Turn(std::string_view list, int notches)
    {
        game.hand.PointAt(list);
        game.hand.Wheel(notches);
        game.Play(0.5);
    }
};

/// Whether a page has these words.
bool Says(HeadlessGame& game, std::string_view key)
{
    // Looks for no more than the first 20 bytes, and these have to stand within the text of a
    // single element. How a longer text goes on is not checked.
    const std::string words = UiTemplates::Format(key).substr(0, 20);
    return !game.panel.Root()
                .FindAll([&](const Ui::Element& one) { return one.Text().find(words) != std::string::npos; })
                .empty();
}

} // namespace

TEST_F(SavedGames, ASaveIsNotPutWhereTheNextBookmarkGoes)
{
    // Slot 0 is the bookmark's and is listed as "Bookmark", whatever name it was saved under.
    ASSERT_TRUE(Save(1, "Chapter 1") && Save(0, "Copied Bookmark"));
    game.services.Get<GameSession>().Progress.Chapter = 2;
    Show<SaveGameMenu>();
    ClickSave();
    // The game of chapter 2 takes slot 2: slot 0 is kept for bookmarks, and slot 1 holds the game
    // of the chapter before.
    EXPECT_EQ(Listed(), "0: Bookmark, chapter 1; 1: Chapter 1, chapter 1; 2: Chapter 2, chapter 2; ");
}

/// A player's other computer, with which his folders are kept the same, may play on while this one sleeps.
TEST_F(SavedGames, AGameThatWasPlayedOnElsewhereStays)
{
    ASSERT_TRUE(Save(1, "Chapter 1"));
    const Path file = *saves.SlotFullPath(folder, 1);
    constexpr std::uint64_t largest = 1 << 20;
    // One changed bit in the last byte is enough for the comparison at the end to notice if this
    // file has been written again.
    Data later = ReadFile(file, largest);
    later.back() ^= std::byte{1};
    WriteFile(file, later);
    // The time has to differ from the one that the session remembers, for that is how a game
    // played on elsewhere is recognised. A whole minute does so even where a disk keeps coarse
    // times.
    std::filesystem::last_write_time(file, std::filesystem::file_time_type::clock::now() + std::chrono::minutes(1));
    Show<SaveGameMenu>();
    ClickSave();
    // The second save goes over the new game in slot 2, which the session belongs to by now, so
    // there is no third one.
    ClickSave();
    EXPECT_EQ(Listed(), "1: Chapter 1, chapter 1; 2: Chapter 1 (2), chapter 1; ");
    EXPECT_EQ(ReadFile(file, largest), later);
}

TEST_F(SavedGames, WhoeverLooksAtAnotherGameDoesNotSaveOverIt)
{
    const std::string other = saves.CreateDirectory("Supper").value();
    // Bread is saved last and is therefore the running game. It has to be the target later on,
    // though the player looks into the folder of Soup in between.
    ASSERT_TRUE(SaveIn(other, 1, "Soup") && Save(1, "Bread"));
    game.services.Get<GameSession>().Progress.Chapter = 2;
    Show<LoadGameMenu>();
    game.hand.Click("SUPPER");
    game.hand.Click("#button_192"); // cancel
    game.Play(1);
    Show<SaveGameMenu>();
    ClickSave();
    EXPECT_EQ(Listed(other), "1: Soup, chapter 1; ");
    EXPECT_EQ(Listed(), "1: Bread, chapter 2; ");
}

/// A file manager gives longer names than the screen, and some computers write a letter and its mark apart.
TEST_F(SavedGames, EachFolderThatIsListedTakesGames)
{
    // The second name writes the u and its dots as two code points, and the fourth has a byte that
    // is not valid UTF-8. Both have to lead back to the very folder that was listed.
    for (const char* name : {"My-Games.G03", "Mu\u0308ller.G04", "LongWinter.G05", "M\xFCnz.G06"}) {
        std::filesystem::create_directory(saves.SaveRoot() / name);
        ASSERT_TRUE(SaveIn(name, 1, "Soup"));
        game.services.Get<GameSession>().Progress.Chapter = 2;
        Show<SaveGameMenu>();
        ClickSave();
        EXPECT_EQ(Listed(name), "1: Soup, chapter 2; ");
        // The next folder's first save has to be of chapter 1 again, or the save through the
        // screen could not be told from it.
        game.services.Get<GameSession>().Progress.Chapter = 1;
    }
    // The four from above and the default folder.
    EXPECT_EQ(saves.ListDirectories().size(), 5u);
}

TEST_F(SavedGames, ANewFolderTakesTheGameUnderTheNameThatIsSeen)
{
    ASSERT_TRUE(Save(1, "Soup"));
    Show<SaveGameMenu>();
    // Tab leads from the name of the game to that of the folder, so "Winter" names a folder and
    // the name "Soup" stays as the screen shows it.
    game.Tap("<Keyboard>/tab");
    game.Type("Winter");
    ClickSave();
    // The default folder has number 01, so the new one gets 02.
    EXPECT_EQ(Listed("Winter.G02"), "1: Soup, chapter 1; ");
}

/// The player types a letter, takes it back, and goes to the folder of somebody who has a game of the same name.
TEST_F(SavedGames, ALetterThatWasTakenBackIsNoTypedName)
{
    const std::string hers = saves.CreateDirectory("Hers").value();
    // The other folder is reached once by a click and once by its typed name, as the two ways must
    // not differ in what they write over.
    for (const bool isFolderTyped : {false, true}) {
        ASSERT_TRUE(SaveIn(hers, 1, "Soup") && Save(1, "Soup"));
        game.services.Get<GameSession>().Progress.Chapter = 2;
        Show<SaveGameMenu>();
        auto& screen = game.services.Get<SaveGameMenu>();
        // The text is "Soup" again after these three steps. If it counted as typed, it would name
        // the Soup in the other folder, and that game would be written over.
        screen.OnEdit(EditKey::End);
        screen.OnText(U'x');
        screen.OnEdit(EditKey::Backspace);
        if (isFolderTyped) {
            game.Tap("<Keyboard>/tab");
            game.Type("Hers");
        } else {
            game.hand.Click("HERS");
        }
        ClickSave();
        // What the new game is called does not matter here: slot 1 has to be as it was, and there
        // has to be a slot 2.
        EXPECT_TRUE(Listed(hers).starts_with("1: Soup, chapter 1; 2: ")) << Listed(hers);
        game.services.Get<GameSession>().Progress.Chapter = 1;
        // Frees slot 2 for the second round, which saves both games anew as chapter 1.
        saves.DeleteSlot(*saves.SlotFullPath(hers, 2));
    }
}

/// The disk is full, so he makes room and takes another folder.
TEST_F(SavedGamesAndAYes, ANameThatANewFolderDidNotTakeIsNoTypedOne)
{
    const std::string hers = saves.CreateDirectory("Hers").value();
    ASSERT_TRUE(SaveIn(hers, 1, "Soup") && Save(1, "Soup"));
    game.services.Get<GameSession>().Progress.Chapter = 2;
    Show<SaveGameMenu>();
    game.Tap("<Keyboard>/tab");
    game.Type("Winter");
    // A folder in the place of the temporary file makes the write fail. It is created no sooner
    // than the save takes its snapshot, because Winter.G03 must not exist yet when the player
    // names it. The number is 03 since the default folder and Hers come before it.
    const Path blocked = saves.SaveRoot() / "Winter.G03" / "SAVE01.GAM.tmp";
    const Connection blocks = game.services.Get<GameSession>().SnapshotEncounterActors.Connect(
        [&] { std::filesystem::create_directories(blocked); });
    // ClickSave would wait for a Saved signal, which a failed save does not bring.
    game.hand.Click("#button_193");
    game.PlayUntil([&] { return !dialogs->Shown.empty(); });
    constexpr int failed = 150;
    EXPECT_EQ(dialogs->Shown, std::vector{failed});
    Click("HERS");
    ClickSave();
    // The failed save showed "Soup" as its name. Had that become a typed name, her game of the
    // same name would have been written over.
    EXPECT_TRUE(Listed(hers).starts_with("1: Soup, chapter 1; 2: ")) << Listed(hers);
}

TEST_F(SavedGames, ARestoredBookmarkIsSavedAsAGameOfItsOwn)
{
    ASSERT_TRUE(Save(1, "Bread") && Save(0, "Copied Bookmark"));
    // The session now comes from the bookmark, which is no game to save over, and it is no longer
    // Bread's either. The save therefore makes a new game, named after the chapter, in slot 2.
    EXPECT_TRUE(game.services.Get<IGameStateLoader>().LoadFromFile(saves.SlotFullPath(folder, 0)->string()));
    Show<SaveGameMenu>();
    ClickSave();
    EXPECT_EQ(Listed(), "0: Bookmark, chapter 1; 1: Bread, chapter 1; 2: Chapter 1, chapter 1; ");
}

TEST_F(SavedGames, ASlowDiskDoesNotDisturbWhoeverHasOpenedTheScreenAnew)
{
    const std::string slow = saves.CreateDirectory("Slow").value();
    // Optional, so that the disk can be made quick again in the middle of the test by the reset
    // below.
    std::optional<SlowDisk> disk(std::in_place);
    // Started but not waited for, so this save is still under way while the screen is being used.
    // It is finished after the disk has been reset.
    const Task<bool> first = game.services.Get<SaveGameService>().SaveAsync(slow, 1, "Soup");
    // Lets the screen open with the default folder and no particular slot, since that is the
    // folder whose list is awaited below.
    SaveLoadMenuBase::RememberLast(folder, -1);
    Show<SaveGameMenu>();
    int saved = 0;
    // Counts what reaches the screen. The first save ends after the screen has been opened anew,
    // and it must neither be reported there nor disturb the name typed since.
    const Connection count = game.services.Get<SaveGameMenu>().Saved.Connect([&] { saved++; });
    game.hand.Click("#button_193");
    game.hand.Click("#button_192"); // cancel
    game.Play(1);
    EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<SaveGameMenu>())
        << "it shows until the game is saved";
    Show<SaveGameMenu>();
    game.Type("Bread");
    disk.reset();
    EXPECT_TRUE(game.Finish(first));
    game.PlayUntil([&] { return !saves.ListSlots(folder).empty(); });
    game.Play(1);
    EXPECT_EQ(saved, 0);
    EXPECT_TRUE(game.hand.Sees("Bread"));
}

/// Some players click everything twice, or press a key again while a screen takes a moment to appear.
TEST_F(SavedGames, ASecondPressRestoresNothing)
{
    ASSERT_TRUE(Save(1, "Soup"));
    int restored = 0;
    const Connection loaded = game.services.Get<GameSession>().Loaded.Connect([&] { restored++; });
    // Both presses have the type std::function<void()>, so that the loop below can go through them
    // in one braced list.
    const std::function<void()> enter = [&] { game.Tap("<Gamepad>/buttonSouth"); };
    const std::function<void()> click = [&] {
        game.hand.Press();
        game.hand.Release();
    };
    for (const auto& press : {enter, click}) {
        // The second press comes at several moments while the restore screen appears, as it could
        // slip through at one of them and not at another.
        for (const double seconds : {0.1, 0.2, 0.3, 0.4}) {
            game.Finish(game.services.Get<ScreenNavigator>().ResetTo(game.services.Share<InGameMenu>()));
            // The pointer stays here, so a second click hits whatever the new screen has in this
            // place.
            game.hand.PointAt("#button_19");
            press();
            game.Play(seconds);
            press();
            game.Play(1);
            EXPECT_EQ(restored, 0) << "after " << seconds;
        }
    }
    game.hand.Click("#button_193", PointerButton::Secondary); // what "Restore" does
    game.Play(0.5);
    // The first Enter closes the page of explanation. The second comes 0.15 seconds later, too
    // soon to count for the list beneath; after a further second, the same key does restore the
    // game.
    for (int answer = 0; answer < 2; answer++) {
        game.Tap("<Keyboard>/enter");
        game.Play(0.15);
    }
    game.Play(1);
    EXPECT_EQ(restored, 0) << "it was to close that page";
    game.Tap("<Keyboard>/enter");
    game.PlayUntil([&] { return restored > 0; });
}

/// Many know the name before the screen has appeared.
TEST_F(SavedGames, WhatIsTypedWhileTheScreenAppearsIsTheName)
{
    ASSERT_TRUE(Save(1, "Soup"));
    game.services.Get<GameSession>().Progress.Chapter = 2;
    // The typing begins at three different moments of the screen's appearance.
    for (const double pause : {0.05, 0.15, 0.25}) {
        game.Finish(game.services.Get<ScreenNavigator>().ResetTo(game.services.Share<InGameMenu>()));
        game.hand.PointAt("#button_31");
        game.Tap("<Keyboard>/enter");
        game.Play(pause);
        game.Type("Inn");
        // Makes it 0.6 seconds from the first Enter to the second in each round, for instance 0.05
        // and 0.55, so the rounds differ in nothing but the moment of typing.
        game.Play(0.6 - pause);
        game.Tap("<Keyboard>/enter");
        game.PlayUntil([&] { return saves.ListSlots(folder).size() == 2; });
        EXPECT_EQ(Listed(), "1: Soup, chapter 1; 2: Inn, chapter 2; ") << pause;
        game.Play(1);
        // Leaves Soup alone in the folder, because the next round waits until there are two games
        // again.
        saves.DeleteSlot(*saves.SlotFullPath(folder, 2));
    }
}

/// Nor do many wait until they see a list that they know.
TEST_F(SavedGames, AKeyThatComesBeforeTheListMovesItsMark)
{
    auto& session = game.services.Get<GameSession>();
    const auto chooseNext = [&](std::string_view screen) {
        game.Finish(game.services.Get<ScreenNavigator>().ResetTo(game.services.Share<InGameMenu>()));
        game.hand.PointAt(screen);
        // Enter opens the screen, the arrow moves the mark on by one, and the second Enter takes
        // what is marked.
        for (const char* key : {"<Keyboard>/enter", "<Keyboard>/downArrow", "<Keyboard>/enter"}) {
            game.Tap(key);
            game.Play(0.26);
        }
        game.Play(2);
    };
    // Soup is saved last and is the running game, so the mark begins at slot 1 and the arrow has
    // to lead to Cake. That is another game, hence the question which Agree answers.
    ASSERT_TRUE(Save(2, "Cake") && Save(1, "Soup"));
    session.Progress.Chapter = 2;
    chooseNext("#button_31");
    Agree();
    EXPECT_EQ(Listed(), "1: Soup, chapter 1; 2: Cake, chapter 2; ");
    // Puts the mark back on Soup, so that on the restore screen, too, the arrow has to lead from
    // slot 1 to slot 2.
    SaveLoadMenuBase::RememberLast(folder, 1);
    chooseNext("#button_19");
    EXPECT_EQ(session.SavedAt()->Slot, 2);
}

TEST_F(SavedGames, AnotherGameIsWrittenOverOnlyWhenThePlayerAgrees)
{
    ASSERT_TRUE(Save(1, "Soup") && Save(2, "Cake"));
    // The new session belongs to neither game, so each of them is another's and needs the player's
    // consent.
    BeginAnew();
    game.services.Get<GameSession>().Progress.Chapter = 2;
    Show<SaveGameMenu>();
    game.Play(1);
    const auto press = [&](std::initializer_list<const char*> keys) {
        for (const char* key : keys) {
            game.Tap(key);
            game.Play(1);
        }
    };
    // From the name of a new game, one step down leads to the first listed game, Soup.
    press({"<Gamepad>/dpad/down", "<Gamepad>/buttonSouth"});
    EXPECT_TRUE(game.hand.Sees("Save over \"Soup\"?"));
    game.hand.Click("No");
    game.Play(1);
    EXPECT_EQ(Listed(), "1: Soup, chapter 1; 2: Cake, chapter 1; ");
    // The refusal has left the mark on Soup, so one press asks the same question again.
    press({"<Gamepad>/buttonSouth"});
    Agree();
    EXPECT_EQ(Listed(), "1: Soup, chapter 2; 2: Cake, chapter 1; ");
    game.services.Get<GameSession>().Progress.Chapter = 3;
    // After the consent, Soup is the player's own game. ClickSave then gets its signal without any
    // answer being given.
    Show<SaveGameMenu>();
    game.hand.Click("Soup");
    ClickSave(); // into his own
    EXPECT_EQ(Listed(), "1: Soup, chapter 3; 2: Cake, chapter 1; ");
}

TEST_F(SavedGames, TheQuestionNamesTheGameAsItIsListed)
{
    // The @ and the digit have to come through the making of the question's text just as they
    // stand in the list.
    ASSERT_TRUE(Save(1, "me@1"));
    BeginAnew();
    Show<SaveGameMenu>();
    game.Play(1);
    game.hand.Click("me@1");
    game.hand.Click("#button_193");
    game.Play(1);
    EXPECT_TRUE(game.hand.Sees("Save over \"me@1\"?"));
}

TEST_F(SavedGames, TheNameOfAClickedGameIsSelected)
{
    ASSERT_TRUE(Save(1, "Soup"));
    game.services.Get<GameSession>().Progress.Chapter = 2;
    Show<SaveGameMenu>();
    // End takes the selection off the name. The click has to select it again, or the typed letters
    // would be added to "Soup" instead of replacing it.
    game.Tap("<Keyboard>/end");
    game.hand.Click("Soup");
    game.Type("Bread");
    ClickSave();
    EXPECT_EQ(Listed(), "1: Soup, chapter 1; 2: Bread, chapter 2; ");
}

TEST_F(SavedGames, AClickedFolderShowsItsFirstGame)
{
    ASSERT_TRUE(Save(1, "Soup") && Save(2, "Cake"));
    Show<LoadGameMenu>();
    auto& restore = game.services.Get<LoadGameMenu>();
    // The list of games, the same number as in "#filepicker_196".
    constexpr int games = 196;
    game.hand.Click("Cake");
    EXPECT_EQ(restore.GetSelectedIndex(games), 1);
    // This folder is the one already shown, yet the click still moves the mark from Cake, at index
    // 1, to the first game.
    game.hand.Click("SAVES");
    EXPECT_EQ(restore.GetSelectedIndex(games), 0);
}

/// However far down the list of the folder before was.
TEST_F(SavedGamesAndAYes, AClickedFolderShowsItsListFromTheTop)
{
    const std::string other = saves.CreateDirectory("Supper").value();
    for (int slot = 1; slot <= 8; slot++)
        ASSERT_TRUE(SaveIn(other, slot, fmt::format("Soup {}", slot)) && Save(slot, fmt::format("Cake {}", slot)));
    Show<SaveGameMenu>();
    // Cake 8 was saved last, so the list has opened far down, at its end.
    EXPECT_TRUE(game.hand.Sees("Cake 8"));
    Click("SUPPER");
    EXPECT_TRUE(game.hand.Sees("Soup 1"));
    // With nothing marked, a notch backwards leads to the last game. Had Soup 1 been marked by the
    // click on the folder, the mark could not have come to Soup 8 in this way.
    Turn("#filepicker_196", -1);
    EXPECT_TRUE(game.hand.Find("Soup 8")->HasClass("file-picker-row--selected")) << "no game was marked";
    // Leaving the folder and coming back drops the mark on Soup 8, so the arrow key starts without
    // one.
    Click("SAVES");
    Click("SUPPER");
    game.Tap("<Keyboard>/upArrow");
    EXPECT_TRUE(game.hand.Find("Soup 1")->HasClass("file-picker-row--selected")) << "keys begin at the top";
}

TEST_F(SavedGames, ASecondClickSavesTheSameGame)
{
    Show<SaveGameMenu>();
    game.Type("🍲"); // which the old letters lack
    ClickSave();
    ClickSave();
    // The session belongs to the first save's game, so the second save finds it again even with
    // such a letter in its name.
    EXPECT_EQ(saves.ListSlots(folder).size(), 1u);
}

TEST_F(SavedGamesAndAYes, OnlyWhatIsNamedIsRemoved)
{
    const std::string other = saves.CreateDirectory("Supper").value();
    ASSERT_TRUE(SaveIn(other, 1, "Cake") && Save(1, "Soup") && Save(2, "Bread"));
    Show<SaveGameMenu>();
    game.Type("Cake");
    // There is a Cake, but in the other folder, so nothing is removed from this one.
    Click("#button_194");
    EXPECT_EQ(Listed(), "1: Soup, chapter 1; 2: Bread, chapter 1; ");
    // Two tabs lead to the folder and back to the name, where the next typed text replaces "Cake".
    game.Tap("<Keyboard>/tab");
    game.Tap("<Keyboard>/tab");
    game.Type("Soup");
    Click("#button_194");
    EXPECT_EQ(Listed(), "2: Bread, chapter 1; ");
    game.Tap("<Keyboard>/tab");
    game.Type("Supper");
    Click("#button_195");
    // Both folders are still there: neither the typed one nor the one that the list shows has been
    // removed.
    EXPECT_EQ(saves.ListDirectories().size(), 2u);
    // The list still shows the games of the default folder, while the typed folder is Supper.
    // Bread is not in there, and so it stays.
    Click("Bread");
    Click("#button_194");
    EXPECT_EQ(Listed(), "2: Bread, chapter 1; ") << "that folder has no such game";
}

TEST_F(SavedGamesAndAYes, WhoeverRemovesSeveralKeepsTheGameThatHePlays)
{
    ASSERT_TRUE(Save(1, "Soup") && Save(2, "Cake") && Save(3, "Bread"));
    Show<SaveGameMenu>();
    Click("Soup");
    Click("#button_194");
    // After a removal no game is marked, so a second click must not take Cake, which has moved up
    // into the place of Soup.
    Click("#button_194");
    EXPECT_EQ(Listed(), "2: Cake, chapter 1; 3: Bread, chapter 1; ");
    ClickSave();
    EXPECT_EQ(Listed(), "2: Cake, chapter 1; 3: Bread, chapter 1; ") << "he still saves over his own";
}

TEST_F(SavedGamesAndAYes, WhoeverRemovesAGameFarBelowGoesOnThere)
{
    for (int slot = 1; slot <= 15; slot++)
        ASSERT_TRUE(Save(slot, fmt::format("Soup {}", slot)));
    Show<SaveGameMenu>();
    game.Type("Soup 10");
    // The running game is Soup 15, at the end of the list. The place is noted so that the list can
    // be shown not to jump there after the removal: Soup 11 has to stand exactly where Soup 10
    // was.
    const Vec2 place = game.hand.Find("Soup 10")->Bound().Centre();
    Click("#button_194");
    EXPECT_EQ(saves.ListSlots(folder).size(), 14u);
    EXPECT_EQ(game.hand.Find("Soup 11")->Bound().Centre(), place);
}

TEST_F(SavedGamesAndAYes, WhoeverRemovesSeveralGoesOnWhereTheLastOneWas)
{
    // Names the slots with single letters, from A for slot 1 to H for slot 8.
    for (int slot = 1; slot <= 8; slot++)
        ASSERT_TRUE(Save(slot, std::string(1, static_cast<char>('A' + slot - 1))));
    Show<SaveGameMenu>();
    game.Type("E");
    // Each step starts from the gap that a removal has left. E goes first; the arrow down marks F,
    // the arrow up then marks D, and a notch back marks C. Nothing is removed after the last step,
    // so A, B, G and H are left.
    const std::function<void()> steps[] = {
        [&] { game.Tap("<Keyboard>/downArrow"); },
        [&] { game.Tap("<Keyboard>/upArrow"); },
        [&] { Turn("#filepicker_196", -1); },
        [&] { Turn("#filepicker_196", 1); },
    };
    for (const auto& step : steps) {
        Click("#button_194");
        step();
    }
    std::string left;
    for (const SaveSlotInfo& slot : saves.ListSlots(folder))
        left += slot.DisplayName;
    EXPECT_EQ(left, "ABGH");
}

TEST_F(SavedGamesAndAYes, WhoeverRemovesSeveralFoldersGoesOnWhereTheLastOneWas)
{
    for (const char* name : {"A", "B", "C", "D", "E"})
        ASSERT_TRUE(SaveIn(saves.CreateDirectory(name).value(), 1, "Soup"));
    ASSERT_TRUE(Save(1, "Bread"));
    Show<SaveGameMenu>();
    Click("D");
    Click("#button_195");
    // D has left a gap before E, so one notch forwards marks E, which the next click removes.
    Turn("#filepicker_197", 1);
    Click("#button_195");
    std::string left;
    for (const SaveDirectoryInfo& one : saves.ListDirectories())
        left += one.DisplayName + " ";
    EXPECT_EQ(left, "SAVES A B C ");
}

/// The other computer of a player, with which his folders are kept the same, plays on while he looks at the list, or at
/// the question.
TEST_F(SavedGamesAndAYes, OnlyWhatWasListedIsGivenUp)
{
    ASSERT_TRUE(Save(1, "Soup") && Save(2, "Bread"));
    const Path soup = *saves.SlotFullPath(folder, 1);
    auto playedOn = std::filesystem::last_write_time(soup);
    // Adds a minute to the time kept in playedOn, so each call makes the file later than before
    // and the last time can be compared at the end.
    const auto playOn = [&] { std::filesystem::last_write_time(soup, playedOn += std::chrono::minutes(1)); };
    bool playsOnWhenAsked = false;
    dialogs->OnShown = [&](int) {
        // The exchange clears the flag, so the file changes at the first question of a round and
        // not at a later one.
        if (std::exchange(playsOnWhenAsked, false))
            playOn();
    };
    for (const char* button : {"#button_194", "#button_195", "#button_193"}) {
        for (const bool isAsked : {false, true}) {
            SCOPED_TRACE(fmt::format("{}, {}", button, isAsked ? "at the question" : "at the list"));
            Show<SaveGameMenu>();
            Click("Soup");
            // Comes after the click on Soup and before the button, so the screen still holds the
            // older time when it is to act.
            if (!isAsked)
                playOn();
            playsOnWhenAsked = isAsked;
            Click(button);
            if (button != std::string_view("#button_193"))
                Click(button); // a second click removes nothing, either
            // The save button may add a game behind these two, so only the beginning is compared.
            ASSERT_TRUE(Listed().starts_with("1: Soup, chapter 1; 2: Bread, chapter 1; ")) << Listed();
            EXPECT_EQ(std::filesystem::last_write_time(soup), playedOn);
        }
    }
}

TEST_F(SavedGamesAndAYes, WhoeverRemovesSeveralGoesOnWhereHeWasWhenTheListHasChanged)
{
    for (const char* name : {"A", "B", "C"})
        ASSERT_TRUE(SaveIn(saves.CreateDirectory(name).value(), 1, "Soup"));
    for (int slot = 1; slot <= 8; slot++)
        ASSERT_TRUE(Save(slot, fmt::format("Bread {}", slot)));
    Show<SaveGameMenu>();
    Click("Bread 5");
    // Taken away behind the screen's back, so the list that the player sees is out of date.
    saves.DeleteSlot(*saves.SlotFullPath(folder, 8));
    // Finds the list changed and removes nothing: eight games less the one deleted above are
    // seven.
    Click("#button_194");
    EXPECT_EQ(saves.ListSlots(folder).size(), 7u);
    // The place of Bread 5 has been kept though its mark is gone, so one notch marks it again and
    // the next click does remove it.
    Turn("#filepicker_196", 1);
    Click("#button_194");
    EXPECT_EQ(Listed().find("Bread 5"), std::string::npos) << Listed();

    Click("C");
    // The listed folder no longer exists under its name. Neither click may take the renamed one or
    // a neighbour, so all four remain.
    std::filesystem::rename(saves.SaveRoot() / "C.G04", saves.SaveRoot() / "CORA.G04");
    Click("#button_195");
    Click("#button_195");
    EXPECT_EQ(saves.ListDirectories().size(), 4u);
}

/// Only a file manager renames folders.
TEST_F(SavedGamesAndAYes, NothingIsSavedUnderTheOldNumberOfARenamedFolder)
{
    const auto rename = [&](const std::string& from, const std::string& to) {
        std::error_code isDone;
        // With an error code the call does not throw. The dialog handler below can thus run again
        // after the folder has already got its new name.
        std::filesystem::rename(saves.SaveRoot() / from, saves.SaveRoot() / to, isDone);
    };
    ASSERT_TRUE(Save(1, "Soup"));
    Show<SaveGameMenu>();
    rename(folder, "ANNA.G01");
    ClickSave();
    // The renamed folder keeps number 01 but is not the session's any more, so the save makes a
    // new default folder with number 02.
    EXPECT_EQ(Listed("SAVES.G02"), "1: Soup, chapter 1; ");

    // Renames that folder, too, while the bookmark asks its question, which is after the flow has
    // begun and before it writes.
    dialogs->OnShown = [&](int) { rename("SAVES.G02", "BERT.G02"); };
    game.Finish(game.services.Get<BookmarkFlow>().RunAsync());
    EXPECT_EQ(dialogs->Shown.back(), BookmarkSave::WriteFailedDialog);
    // ANNA.G01 and BERT.G02: the failed bookmark has not made a third folder.
    EXPECT_EQ(saves.ListDirectories().size(), 2u);
}

/// The old game's first folder ends in ".G01", as ours does.
TEST_F(SavedGamesAndAYes, OldGamesBesideOursKeepTheirPlace)
{
    const std::string old = "GAMES.G01";
    std::filesystem::create_directory(saves.SaveRoot() / old);
    // Both folders have number 01 and a Soup in slot 1, so nothing but the folder's whole name
    // tells the two games apart.
    ASSERT_TRUE(SaveIn(old, 1, "Soup") && Save(1, "Soup"));
    const auto playOn = [&](std::string_view name) {
        Show<LoadGameMenu>();
        Click(name);
        game.hand.Click("#button_193");
        // The compass window shows that the game has been restored; the chapter must not be set
        // before, as restoring would replace it.
        game.PlayUntil([&] { return game.hand.Sees("#OrvCompassWindow"); });
        game.services.Get<GameSession>().Progress.Chapter = 2;
        game.Finish(game.services.Get<BookmarkFlow>().RunAsync());
        Show<SaveGameMenu>();
        ClickSave();
    };
    playOn("SAVES");
    EXPECT_EQ(Listed(), "0: Bookmark, chapter 2; 1: Soup, chapter 2; ");
    EXPECT_EQ(Listed(old), "1: Soup, chapter 1; ");
    playOn("GAMES");
    EXPECT_EQ(Listed(old), "0: Bookmark, chapter 2; 1: Soup, chapter 2; ");
    // The old folder is the one shown, since its game is running. Ours has the same number and has
    // to survive the removal.
    Click("#button_195");
    EXPECT_EQ(Listed(), "0: Bookmark, chapter 2; 1: Soup, chapter 2; ");
    EXPECT_EQ(saves.ListDirectories().size(), 1u);
}

TEST_F(SavedGamesAndAYes, WhoeverHasRemovedAFolderCanSave)
{
    ASSERT_TRUE(SaveIn(saves.CreateDirectory("Supper").value(), 1, "Cake") && Save(1, "Soup"));
    game.services.Get<GameSession>().Progress.Chapter = 2;
    Show<SaveGameMenu>();
    Click("SUPPER");
    Click("#button_195");
    // The folder that the screen showed is gone, so the save goes back to the player's own game.
    // Chapter 2 in the list tells that Soup was really written again.
    ClickSave();
    EXPECT_EQ(Listed(), "1: Soup, chapter 2; ");
}

TEST_F(SavedGamesAndAYes, WhoeverRemovesSeveralFoldersKeepsTheOneThatHeDoesNotChoose)
{
    const std::string other = saves.CreateDirectory("Supper").value();
    ASSERT_TRUE(Save(1, "Soup") && SaveIn(other, 1, "Cake"));
    Show<SaveGameMenu>();
    Click("SUPPER");
    Click("#button_195");
    // No folder is chosen after the first removal, so this click must not fall on the one that is
    // left.
    Click("#button_195");
    EXPECT_EQ(Listed(), "1: Soup, chapter 1; ");
    EXPECT_EQ(saves.ListDirectories().size(), 1u);
}

TEST_F(SavedGamesAndAYes, WhatWasChosenLastIsMarkedThoughAnotherOneIsRemoved)
{
    ASSERT_TRUE(Save(1, "Soup") && Save(2, "Bread") && Save(3, "Cake"));
    // Cake stands at index 2 and moves to index 1 once Soup is removed. The remembered choice
    // therefore has to follow the slot and not the row.
    SaveLoadMenuBase::RememberLast(folder, 3);
    Show<SaveGameMenu>();
    game.Type("Soup");
    Click("#button_194");
    Show<LoadGameMenu>();
    auto& restore = game.services.Get<LoadGameMenu>();
    constexpr int games = 196;
    EXPECT_EQ(restore.GetItemLabel(games, restore.GetSelectedIndex(games)), "Cake");
}

TEST_F(SavedGamesAndAYes, WhatWasChosenLastIsMarkedThoughAnotherFolderIsRemoved)
{
    const std::string other = saves.CreateDirectory("Supper").value();
    ASSERT_TRUE(Save(1, "Soup") && Save(2, "Bread") && SaveIn(other, 1, "Cake"));
    // Slot 2 and not 1, so that a mark which merely fell back to the first game would be noticed.
    SaveLoadMenuBase::RememberLast(folder, 2);
    Show<SaveGameMenu>(); // with the folder of the running game
    Click("#button_195");
    ASSERT_EQ(saves.ListDirectories().size(), 1u);
    Show<LoadGameMenu>();
    auto& restore = game.services.Get<LoadGameMenu>();
    constexpr int games = 196;
    EXPECT_EQ(restore.GetItemLabel(games, restore.GetSelectedIndex(games)), "Bread");
}

TEST_F(SavedGamesAndAYes, RoomIsMadeForATypedName)
{
    // Twenty games fill a folder: a save under a new name then brings the message instead of a
    // file.
    for (int slot = 1; slot <= 20; slot++)
        ASSERT_TRUE(Save(slot, fmt::format("Soup {}", slot)));
    constexpr int isFull = 149;
    Show<SaveGameMenu>();
    game.Type("Bread");
    Click("#button_193");
    EXPECT_EQ(dialogs->Shown, std::vector{isFull});
    Click("Soup 18");
    Click("#button_194"); // remove it
    // The click on Soup 18 had put that name in place of the typed one. With the game removed,
    // "Bread" returns and takes the free slot 18, which is index 17.
    ClickSave();
    const auto games = saves.ListSlots(folder);
    ASSERT_EQ(games.size(), 20u);
    EXPECT_EQ(games[17].DisplayName, "Bread");
}

TEST_F(SavedGamesAndAYes, NamesAreTypedWhateverKindTheTemplateIs)
{
    auto& screens = game.services.Get<IResourceProviderService>();
    const auto kept = screens.Load<const UserInterface>("REQ_SMP4.DAT");
    // Changes the loaded record in place, before the screen is shown. The test relies on the
    // screen being given this same object, which is why it is held on to in the meantime.
    const_cast<UserInterface&>(*kept).UserInterfaceType = UserInterfaceType::Menu;
    Show<SaveGameMenu>();
    game.Type("Bread");
    ClickSave();
    EXPECT_EQ(Listed(), "1: Bread, chapter 1; ");
}

TEST_F(SavedGamesAndAYes, ABookmarkLeavesTheFolderThatWasChosenLast)
{
    const std::string other = saves.CreateDirectory("Supper").value();
    ASSERT_TRUE(Save(1, "Soup") && Save(2, "Cake") && SaveIn(other, 1, "Bread"));
    Show<LoadGameMenu>();
    Click("SAVES");
    Click("Cake");
    // Not waited for at once, so that the session can be looked at while the bookmark is still
    // being written.
    const Task<> marking = game.services.Get<BookmarkFlow>().RunAsync();
    EXPECT_FALSE(game.services.Get<GameSession>().PartyIsFree()) << "nobody walks on while it is written";
    game.Finish(marking);
    EXPECT_TRUE(game.services.Get<GameSession>().PartyIsFree());
    Show<LoadGameMenu>();
    auto& restore = game.services.Get<LoadGameMenu>();
    constexpr int games = 196;
    // Soup is in the default folder. The screen still opens there, although the running game, and
    // with it the bookmark, belongs to Supper.
    EXPECT_EQ(restore.GetItemLabel(games, restore.GetSelectedIndex(games)), "Soup");

    saves.DeleteDirectory(other); // he has cleaned up
    dialogs->Shown.clear();
    game.Finish(game.services.Get<BookmarkFlow>().RunAsync());
    // The session's folder is gone, so the bookmark has no slot to go to. No folder is made for
    // it, and the one chosen last is not used instead.
    EXPECT_EQ(dialogs->Shown, std::vector<int>{BookmarkSave::NoSlotDialog});
    EXPECT_EQ(saves.ListDirectories().size(), 1u);
}

/// The bookmark may be another player's, or his own from further on in the story.
TEST_F(SavedGames, WhoeverReplacesABookmarkThatHisGameDoesntKnowIsToldSo)
{
    ASSERT_TRUE(Save(1, "Soup"));
    const Path soup = *saves.SlotFullPath(folder, 1), bookmark = *saves.SlotFullPath(folder, 0);
    const auto restore = [&](const Path& save) {
        // The path is copied into the function, which runs in the loop below, while the rest is
        // captured by reference.
        return [&, save] { game.services.Get<IGameStateLoader>().LoadFromFile(save.string()); };
    };
    const std::function<void()> nothing = [] {};
    // The cases build on each other: session and files stay as the one before left them, so their
    // order must not change. "His own by now", for instance, holds because the answer before it
    // replaced the other game's bookmark.
    const struct {
        const char* what;
        std::function<void()> before;
        const char* answer;
        bool isTold, isReplaced;
    } cases[] = {
        {"there is none yet", nothing, "enter", false, true},
        {"his own", nothing, "enter", false, true},
        {"his own, and he has saved since", [&] { Save(1, "Soup"); }, "enter", false, true},
        {"he has gone on from it", restore(bookmark), "enter", false, true},
        {"he has gone back to before it", restore(soup), "escape", true, false},
        {"another game",
         [&] {
             BeginAnew();
             Save(2, "Bread");
         },
         "enter", true, true},
        {"his own by now", nothing, "enter", false, true},
        {"no save at all",
         [&] {
             // A file that cannot be read as a save still counts as something to lose, even with
             // the file clock's default time on it.
             WriteFile(bookmark, std::string_view("a letter"));
             std::filesystem::last_write_time(bookmark, {});
         },
         "escape", true, false},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        c.before();
        const Task<> marking = game.services.Get<BookmarkFlow>().RunAsync();
        game.Play(1);
        EXPECT_EQ(Says(game, UiTemplates::BookmarkReplaced), c.isTold);
        // Read while the page waits for its answer, so the comparison at the end shows what the
        // answer did. A page appears in each case; what differs is whether it speaks of a replaced
        // bookmark.
        const auto writtenAt = BookmarkSave::WrittenAt(bookmark);
        game.services.Get<GameSession>().Progress.PartyGold++;
        game.Tap(fmt::format("<Keyboard>/{}", c.answer));
        if (!c.isReplaced) { // he is told that it is as before
            game.PlayUntil([&] { return game.hand.Sees("Not marked."); });
            game.Play(1);
            game.Tap("<Keyboard>/enter");
        }
        game.Finish(marking);
        EXPECT_EQ(BookmarkSave::WrittenAt(bookmark) != writtenAt, c.isReplaced);
    }
}

TEST_F(SavedGames, AsksAgainWhenAnotherComputerSetsABookmarkMeanwhile)
{
    ASSERT_TRUE(Save(1, "Soup"));
    const Path bookmark = *saves.SlotFullPath(folder, 0);
    bool isWriting = false;
    // The signal comes when a save takes its snapshot, so the flag tells the start of writing from
    // a further question.
    const Connection writes =
        game.services.Get<GameSession>().SnapshotEncounterActors.Connect([&] { isWriting = true; });
    const Task<> marking = game.services.Get<BookmarkFlow>().RunAsync();
    game.Play(1);
    // There was no bookmark when the page appeared, so the player's consent does not cover this
    // one. The first Enter therefore leads to a second question and not to a write.
    WriteFile(bookmark, std::string_view("a letter"));
    game.Tap("<Keyboard>/enter");
    game.Play(1);
    EXPECT_FALSE(isWriting);
    EXPECT_TRUE(Says(game, UiTemplates::BookmarkReplaced));
    game.Tap("<Keyboard>/enter");
    game.Frames(2);
    EXPECT_TRUE(isWriting) << "at once, before yet another one can come";
    game.Finish(marking);
}

TEST_F(SavedGames, AFolderSaysWhenItCantBeRemoved)
{
    ASSERT_TRUE(Save(1, "Soup"));
    // The folder is not empty without its games, and this file is nothing that the player could
    // see or remove in the list.
    WriteFile(*saves.SlotFullPath(folder, 2), std::string_view("no list shows this"));
    Show<SaveGameMenu>();
    game.hand.Click("#button_195");
    game.Play(1);
    game.hand.Click("Yes");
    game.Play(1);
    EXPECT_TRUE(Says(game, UiTemplates::FolderStays));
    // The removal is given up as a whole: Soup has not been deleted on the way.
    EXPECT_EQ(Listed(), "1: Soup, chapter 1; ");
}

TEST_F(SavedGames, TheListSaysWhenOneCantBeRestored)
{
    ASSERT_TRUE(Save(1, "Soup") && Save(2, "Bread"));
    Show<LoadGameMenu>();
    // Removed after the list has been read, so the player chooses a game that is listed but no
    // longer there.
    std::filesystem::remove(*saves.SlotFullPath(folder, 1));
    game.hand.Click("#button_193");
    game.Play(1);
    EXPECT_TRUE(Says(game, UiTemplates::RestoreFailed));
    game.Tap("<Keyboard>/enter");
    game.Play(1);
    EXPECT_FALSE(Says(game, UiTemplates::RestoreFailed));
    // Closing the message leaves the player at a list that has been read anew, without the missing
    // game.
    EXPECT_FALSE(game.hand.Sees("Soup"));
    EXPECT_TRUE(game.hand.Sees("Bread"));
}

TEST_F(SavedGames, HaveNamesInThePlayersLanguage)
{
    ASSERT_TRUE(Save(1, "Chapter 1"));
    game.services.Get<GameSession>().Progress.Chapter = 2;
    OrvResourceSettings::SetLanguage("qps");
    LanguagePacks::Reload();
    // The packs have to be reloaded after the language is set and before this, because the new
    // catalog is made from the current pack.
    UiStrings::SetCatalog(
        std::make_shared<const UiStringCatalog>(UiStrings::Catalog()->TranslatedBy(*LanguagePacks::Current())));
    ASSERT_TRUE(Save(0, "Copied Bookmark"));
    Show<SaveGameMenu>();
    EXPECT_FALSE(game.hand.Sees("Bookmark"));
    EXPECT_FALSE(game.hand.Sees("Chapter 2"));
    ClickSave();
    ClickSave();
    // The bookmark, the game of chapter 1 and one new game: the second click finds the translated
    // name of the first and goes over it.
    EXPECT_EQ(saves.ListSlots(folder).size(), 3u) << "that of the first chapter stays: " << Listed();
}

/// The player has given up the translation with which he began.
TEST_F(SavedGames, TheGameOfAnEarlierChapterStaysInWhateverLanguageItIsNamed)
{
    const TestFolder mod;
    std::filesystem::create_directories(mod / "Lang/de");
    // This pack is added but not chosen as the language, so new names are English while the saved
    // game has the German one. The pack's "Kapitel 1" has to count as a chapter's name, or the
    // game of chapter 1 would be written over.
    WriteFile(mod / "Lang/de/de.po",
              "msgctxt \"port:template:save_of_chapter\"\nmsgid \"Chapter {chapter}\"\nmsgstr \"Kapitel {chapter}\"\n");
    ModLayers::Current().Mods.Languages = {{.Folder = mod}};
    ASSERT_TRUE(Save(1, "Kapitel 1"));
    game.services.Get<GameSession>().Progress.Chapter = 2;
    Show<SaveGameMenu>();
    ClickSave();
    EXPECT_EQ(Listed(), "1: Kapitel 1, chapter 1; 2: Chapter 2, chapter 2; ");
}

TEST(NewGames, TheTitleSaysWhyOneDoesNotBegin)
{
    // Made without the fixture, since the loader has to be in place before this game starts and no
    // story is to have begun. After the message is closed, the player has to be back at the main
    // menu.
    HeadlessGame game([](Services& s) { s.Put<IGameStateLoader>(std::make_shared<NothingLoads>()); });
    game.Finish(game.services.Get<IGameFlow>().StartNewGame(false));
    game.Play(1);
    EXPECT_TRUE(Says(game, UiTemplates::GameStopped));
    game.Tap("<Keyboard>/enter");
    game.Play(1);
    EXPECT_FALSE(Says(game, UiTemplates::GameStopped));
    EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<MainMenu>());
}
