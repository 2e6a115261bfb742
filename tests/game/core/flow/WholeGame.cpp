/*
 * Plays the game from the title to the next chapter in a HeadlessGame, whose simulated time moves
 * on as a test asks for seconds or frames. Tests send keys and clicks, or start a flow through
 * IGameFlow, and then look at the session, the screen on top, the saves or the log. The shared
 * fixture puts in a dialogue manager that answers at once and a sound driver that adds up its
 * time. Input goes to whatever screen is up, so the helpers that wait for a screen have to stand
 * between one step and the next.
 */
#include "engine/base/Files.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IAmbientSoundDriver.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/rules/PartyDownState.hpp"
#include "game/rules/party/UpkeepEngine.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/ui/travel/map/OverheadMapScreen.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "tests/game/core/flow/StoryHands.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>
#include <set>

namespace Quillmere {

namespace {

/// Says yes to everything, and remembers what was said. One dialogue may fail, once.
class Agreeable final : public IDialogManager {
public:
    Task<int> ShowById(int id, CancelToken) override
    {
        // Noted when the dialogue is asked for, outside the task's own body, so one that fails
        // counts as said too. The test of the lost party relies on that.
        said.push_back(id);
        return Start([this, id] {
            // The mark is wiped before the throw: with broken = 5 the first ShowById(5) fails, and
            // a second one gives 0. At -1 no dialogue is chosen to fail.
            if (id == broken) {
                broken = -1;
                throw Errors::NotFound("a page");
            }
            return 0;
        });
    }

    std::vector<int> said;
    int broken = -1;
};

/// Counts how long the birds may sing.
class Birds final : public IAmbientSoundDriver {
public:
    // The sum grows by what the game passes in, so a stretch in which it stays exactly equal had
    // no tick with a step in it.
    int Tick(double step) override
    {
        seconds += step;
        return -1;
    }

    double seconds = 0;
};

class WholeGame : public testing::Test {
protected:
    WholeGame()
        : game([this](Services& s) {
              s.Put<IDialogManager>(dialogs);
              s.Put<IAmbientSoundDriver>(birds);
          })
    {
    }

    /// Frames until a screen is on top, and all that it shows.
    template <class T>
    void WaitFor()
    {
        // Screens are shared services, so comparing pointers tells which one is up. The extra
        // second lets the screen settle before anything is clicked or drawn.
        const ScreenPtr screen = game.services.Share<T>();
        game.PlayUntil([&] { return game.services.Get<ScreenNavigator>().Current() == screen; });
        game.Play(1);
    }

    /// The same, with a chapter's book to read on the way.
    template <class T>
    void ReadOnTo()
    {
        const ScreenPtr screen = game.services.Share<T>();
        // Space is pressed only while another screen is up, so the awaited one gets no stray key
        // from here. Sixty pages are the limit, lest a book that doesn't end keep the test
        // running; WaitFor then has the last word.
        for (int pages = 0; pages < 60 && game.services.Get<ScreenNavigator>().Current() != screen; pages++) {
            game.Tap("<Keyboard>/space");
            game.Play(1);
        }
        WaitFor<T>();
    }

    /// Keeps what is seen, for whoever wants to look.
    void Show(std::string_view station)
    {
        // A station's name is its file name, so a later picture of the same name replaces the
        // earlier one. Of the six "preferences" pictures in one test the last stays.
        const Path folder = std::filesystem::temp_directory_path() / "quillmere-stations";
        std::filesystem::create_directories(folder);
        WriteFile(folder / fmt::format("{}.png", station), EncodePng(game.Picture()));
    }
    bool Said(int id) const { return std::ranges::find(dialogs->said, id) != dialogs->said.end(); }

    // The order of these four members matters. The game's constructor takes a function that reads
    // dialogs and birds, so both must exist before it, and session refers to an object among the
    // game's services.
    std::shared_ptr<Agreeable> dialogs = std::make_shared<Agreeable>();
    std::shared_ptr<Birds> birds = std::make_shared<Birds>();
    HeadlessGame game;
    GameSession& session = game.services.Get<GameSession>();
};

} // namespace

TEST_F(WholeGame, BeginsSavesEndsAndGoesOn)
{
    // Boot is held as a running task, since the intro wants a key first. Finish comes after the
    // space bar has been tapped.
    const Task<> boot = game.services.Get<IGameFlow>().Boot();
    game.Play(2);
    Show("intro");
    game.Tap("<Keyboard>/space");
    game.Finish(boot);
    WaitFor<MainMenu>();
    Show("title");
    game.hand.Click("New Game");
    ReadOnTo<InGameScreen>();
    Show("world");
    EXPECT_EQ(session.Progress.Chapter, 1);
    EXPECT_TRUE(Said(294)) << "the chapter is described";
    const auto [x, y] = std::pair(session.Place.PositionX, session.Place.PositionY);
    game.Hold("<Keyboard>/w");
    game.Play(1);
    game.LetGo("<Keyboard>/w");
    EXPECT_NE(std::pair(session.Place.PositionX, session.Place.PositionY), std::pair(x, y)) << "the party walks";
    // Taken once the key is up, so this is the place that the save has to hold. The last line of
    // the test compares with it.
    const auto there = std::pair(session.Place.PositionX, session.Place.PositionY);

    game.Tap("<Keyboard>/escape");
    game.Play(1);
    Show("menu");
    // Two steps: the menu's button opens the save screen, and Enter confirms there once a name has
    // been typed.
    game.hand.Click("Save");
    game.Play(1);
    game.Type("by the lake");
    Show("save");
    game.Tap("<Keyboard>/enter");
    WaitFor<InGameScreen>();
    auto& saves = game.services.Get<SaveGameDirectoryService>();
    const auto folders = saves.ListDirectories();
    // Stops the test here if it fails, because folders[0] is read below.
    ASSERT_EQ(folders.size(), 1u);
    EXPECT_EQ(saves.ListSlots(folders[0].Name).at(0).DisplayName, "by the lake");

    game.hand.Click("#imagebutton_48");
    // The bookmark goes into the folder of the save just made, which grows from one slot to two.
    // Nobody has walked in between, so both slots hold the same place and either may be restored
    // below.
    game.PlayUntil([&] { return saves.ListSlots(folders[0].Name).size() == 2; }); // a bookmark

    game.Finish(game.services.Get<IGameFlow>().ShowMainMenu());
    WaitFor<MainMenu>();
    // Spoils the position on purpose. Otherwise the old value, still in memory, could pass for a
    // restored one.
    session.Place.PositionX = 0;
    game.hand.Click("Restore");
    game.Play(1);
    Show("restore");
    // The same word is on two buttons: the first click opened the list from the main menu, this
    // one restores.
    game.hand.Click("Restore");
    WaitFor<InGameScreen>();
    EXPECT_EQ(std::pair(session.Place.PositionX, session.Place.PositionY), there);
}

TEST(LeavingTheProgram, DuringAStoryOrInATownIsNoError)
{
    // Six games in all: a story and a town, each left after 0.1, 0.2 and 3 seconds, so that the
    // end falls into different stages of what is going on.
    for (const bool isInTown : {false, true}) {
        for (const double seconds : {0.1, 0.2, 3.0}) {
            LogLines log;
            {
                // The inner block ends the game before the log is read, so errors written while it
                // is torn down are found as well.
                HeadlessGame game({}, 400, 300);
                auto& flow = game.services.Get<IGameFlow>();
                if (isInTown) {
                    game.Finish(flow.EnterWorld());
                    game.services.Get<GameSession>().Teleport.Queue({.GdsNumber = 1, .GdsLetter = 2});
                } else {
                    // The task is let go rather than finished, so the story may still be running
                    // when the game is destroyed.
                    Forget(flow.StartNewGame(true));
                }
                game.Play(seconds);
            }
            EXPECT_EQ(log.Text().find("Error "), std::string::npos) << log.Text();
        }
    }
}

TEST_F(WholeGame, LeftAloneTheIntroBeginsAgain)
{
    LogLines log;
    const auto begins = [&](int round) {
        return log.Text().find(fmt::format("attract pass {}", round)) != std::string::npos;
    };
    const Task<> boot = game.services.Get<IGameFlow>().Boot();
    // At most 600 frames of a tenth of a second, a minute of game time, for the second round to be
    // logged. No key is sent until then.
    for (int tenths = 0; tenths < 600 && !begins(2); tenths++)
        game.Frames(1, 0.1);
    EXPECT_TRUE(begins(2));
    game.Tap("<Keyboard>/space");
    game.Finish(boot);
}

TEST_F(WholeGame, NoSaveTakesThePlaceOfAnother)
{
    game.Finish(game.services.Get<IGameFlow>().StartNewGame(false));
    WaitFor<InGameScreen>();
    // The gold is a label: each save gets its own number, which later tells whose contents a slot
    // holds. With an empty name nothing is typed, and the screen's own proposal is confirmed.
    const auto save = [&](std::string_view name, int gold) {
        session.Progress.PartyGold = gold;
        game.Tap("<Keyboard>/escape");
        game.Play(1);
        game.hand.Click("Save");
        game.Play(1);
        if (!name.empty())
            game.Type(name);
        game.Tap("<Keyboard>/enter");
        WaitFor<InGameScreen>();
    };
    save("Мост", 1);
    save("🍲", 2); // the old letters can't tell it from the next one
    save("🥘", 3);
    save("", 4); // the last one again
    save("Мост", 5);

    auto& saves = game.services.Get<SaveGameDirectoryService>();
    std::string all;
    for (const SaveSlotInfo& slot : saves.ListSlots(saves.ListDirectories().at(0).Name)) {
        Stream file = Stream::Open(slot.FullPath);
        // Gold is read out of each file, since the session itself knows just the last number, 5.
        all += fmt::format("{} {}, ", slot.DisplayName, SaveGameExtractor::Extract("", file).Data->StateData.PartyGold);
    }
    EXPECT_EQ(all, "Most 1, ?? 2, ?? 4, Most 5, ") << "the first may be somebody's in Latin letters";
}

TEST_F(WholeGame, SavesNeedNoKeyboard)
{
    game.Finish(game.services.Get<IGameFlow>().StartNewGame(false));
    WaitFor<InGameScreen>();
    std::set<std::string> names;
    // Chapter 1 comes twice, so the proposed name is also confirmed when a save of that name is
    // there. The names are gathered in a set, which leaves open how many slots there are.
    for (const int chapter : {1, 1, 2}) {
        session.Progress.Chapter = chapter;
        game.Tap("<Keyboard>/escape");
        game.Play(1);
        game.hand.Click("Save");
        game.Play(1);
        game.hand.Click("Save");
        WaitFor<InGameScreen>();
    }
    auto& saves = game.services.Get<SaveGameDirectoryService>();
    for (const SaveSlotInfo& slot : saves.ListSlots(saves.ListDirectories().at(0).Name))
        names.insert(slot.DisplayName);
    EXPECT_EQ(names, (std::set<std::string>{"Chapter 1", "Chapter 2"}));
}

TEST_F(WholeGame, ASaveAndItsListOfModsComeAndGoTogether)
{
    game.Finish(game.services.Get<IGameFlow>().StartNewGame(false));
    WaitFor<InGameScreen>();
    // Opens the save screen, clicks the button and plays on until the folder holds exactly the
    // expected files. Waiting for the whole set allows them to come or go one after the other.
    const auto leadsTo = [&](std::string_view button, const std::set<std::string>& expected) {
        game.Tap("<Keyboard>/escape");
        WaitFor<InGameMenu>();
        game.hand.Click("Save");
        game.Play(1);
        game.hand.Click(button);
        const Path folder = game.services.Get<SaveGameDirectoryService>().ListDirectories().at(0).FullPath;
        game.PlayUntil([&] {
            std::set<std::string> files;
            // The iterator throws if the folder itself is gone, so removing the last game has to
            // leave an empty folder behind.
            for (const auto& file : std::filesystem::directory_iterator(folder))
                files.insert(file.path().filename().string());
            return files == expected;
        });
    };
    leadsTo("Save", {"SAVE01.GAM", "SAVE01.MODS.json"});
    WaitFor<InGameScreen>();
    leadsTo("Remove Game", {});
}

/// Some players click everything twice.
TEST_F(WholeGame, ASecondClickOpensNothingElse)
{
    game.Finish(game.services.Get<IGameFlow>().StartNewGame(false));
    WaitFor<InGameScreen>();
    const auto clickTwice = [&](std::string_view button) {
        // The pointer is placed once for both clicks, so the second lands on whatever has come up
        // at that spot in the meantime, eight frames after the first.
        game.hand.PointAt(button);
        for (int i = 0; i < 2; i++) {
            game.hand.Press();
            game.hand.Release();
            game.Frames(8);
        }
        game.Play(1);
    };
    LogLines log;
    game.Tap("<Keyboard>/escape");
    game.Play(1);
    clickTwice("Preferences");
    clickTwice("OK");
    EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<InGameScreen>());
    EXPECT_EQ(log.Text().find("Warning"), std::string::npos) << log.Text();
}

TEST_F(WholeGame, OneWalksOnTheMapToo)
{
    game.Finish(game.services.Get<IGameFlow>().StartNewGame(false));
    WaitFor<InGameScreen>();
    // The lens is noted before the map opens, because map and land are seen through the same
    // WorldRuntime camera. Leaving the map has to bring back this very value.
    const float lens = game.services.Get<WorldRuntime>().Camera()->Lens().fieldOfView;
    game.Tap("<Keyboard>/m");
    WaitFor<OverheadMapScreen>();
    Show("map");
    const auto height = session.Place.MapCameraZ;
    game.Tap("<Keyboard>/pageUp");
    game.Play(1);
    EXPECT_GT(session.Place.MapCameraZ, height);
    Show("map-from-higher");

    // Walking is measured in the same position as out in the land, so steps taken on the map move
    // the party itself and not a mark.
    const auto from = std::pair(session.Place.PositionX, session.Place.PositionY);
    game.Hold("<Keyboard>/w");
    game.Play(1);
    game.LetGo("<Keyboard>/w");
    EXPECT_NE(std::pair(session.Place.PositionX, session.Place.PositionY), from);

    game.Tap("<Keyboard>/escape");
    WaitFor<InGameScreen>();
    EXPECT_EQ(game.services.Get<WorldRuntime>().Camera()->Lens().fieldOfView, lens) << "one looks ahead again";
    Show("after-the-map");
}

TEST_F(WholeGame, TheLandIsHeardWhileOneTravels)
{
    game.Finish(game.services.Get<IGameFlow>().StartNewGame(false));
    WaitFor<InGameScreen>();
    const double before = birds->seconds;
    game.Play(1);
    // A second of play should be heard as a second; the tenth to spare is for frames that don't
    // add up to it exactly.
    EXPECT_NEAR(birds->seconds, before + 1, 0.1);

    game.Tap("<Keyboard>/escape");
    WaitFor<InGameMenu>();
    // Read after WaitFor, whose own second would otherwise count. The comparison below is exact,
    // so a single tick under the menu would show.
    const double travelled = birds->seconds;
    game.Play(1);
    EXPECT_EQ(birds->seconds, travelled) << "not below a menu";
}

TEST_F(WholeGame, PreferencesCountOnceTheyAreConfirmed)
{
    auto& preferences = game.services.Get<IPreferencesService>();
    game.Finish(game.services.Get<IGameFlow>().ShowMainMenu());
    for (const Means& means : {ByMouse, ByKeys, ByPad}) {
        SCOPED_TRACE(means.name);
        StoryHands hands(game, means);
        // Asked anew in each round, as the OK of the round before has turned it over. Starting
        // from true, mouse, keys and pad leave false, true and false.
        const bool before = preferences.Current().Introduction;
        // One whole visit: open, flip the toggle, leave by the given button. Both visits flip it,
        // so the way out alone makes the difference.
        const auto change = [&](std::string_view button) {
            hands.Choose("Preferences");
            game.Play(1);
            hands.Choose("#toggle_208");
            Show("preferences");
            hands.Choose(button);
            WaitFor<MainMenu>();
        };
        change("Cancel");
        EXPECT_EQ(preferences.Current().Introduction, before);
        change("OK");
        EXPECT_NE(preferences.Current().Introduction, before);
    }
}

TEST_F(WholeGame, AWayWithinOneLandLeadsThereHoweverThePartyLooks)
{
    auto& flow = game.services.Get<IGameFlow>();
    game.Finish(flow.StartNewGame(false));
    // Zone, column and heading are the party's own and only Y is one less. The party thus arrives
    // one step away without having turned.
    const Location north{.ZoneNumber = session.Place.CurrentZone,
                         .X = session.Place.WorldX(),
                         .Y = session.Place.WorldY() - 1,
                         .ZRotation = static_cast<std::uint16_t>(session.Place.Rotation)};
    game.Finish(flow.TransitionTo(north));
    EXPECT_EQ(session.Place.WorldY(), north.Y);
}

TEST_F(WholeGame, AFlowThatFailsLeadsBackOrToTheTitle)
{
    // A zone left over from before mustn't matter to a new game, which sets its own.
    session.Place.CurrentZone = 77;
    auto& flow = game.services.Get<IGameFlow>();
    game.Finish(flow.StartNewGame(false));
    // The failure comes back as a result, not as an exception, and the party still has a land to
    // return to.
    EXPECT_EQ(game.Finish(flow.TransitionTo({.ZoneNumber = 77, .X = 1, .Y = 1})), ZoneTransitionKind::Failed);
    WaitFor<InGameScreen>();
    // Here the session itself names the zone that can't be built. EnterWorld has nowhere to go
    // back to, so this ends at the title, and the flow must not stay busy.
    session.Place.CurrentZone = 77;
    game.Finish(flow.EnterWorld());
    WaitFor<MainMenu>();
    EXPECT_FALSE(flow.Busy());
}

TEST(QueuedPlaces, ThatCantBeEnteredAreNamedAndOneGoesOn)
{
    // A scene player whose scenes fail as soon as they run; the other methods do nothing, so the
    // failure is all that the game hears of it.
    class Ruins final : public ILocationScenePlayer {
        Task<> RunAsync(int, int, std::function<void()>) override
        {
            return Start([] { throw Errors::InvalidData("There is no door."); });
        }
        void Abandon() override {}
        bool IsOpen() const override { return false; }
        bool CoversLand() const override { return false; }
        Task<> RevealAsync() override { return {}; }
        void Cover() override {}
    };
    HeadlessGame game([](Services& s) { s.Put<ILocationScenePlayer>(std::make_shared<Ruins>()); }, 400, 300);
    auto& session = game.services.Get<GameSession>();
    game.Finish(game.services.Get<IGameFlow>().EnterWorld());
    const LogLines log;
    // The journey has both a scene and a place in the land. The scene fails and is logged by its
    // number and letter as GDS1/2, yet the party still arrives in zone 2.
    session.Teleport.Queue({.Location = {2, 20, 20, 16, 20}, .GdsNumber = 1, .GdsLetter = 2, .Id = 1});
    game.PlayUntil([&] { return session.Place.CurrentZone == 2; });
    EXPECT_NE(log.Text().find("Error running queued location GDS1/2"), std::string::npos) << log.Text();
}

TEST_F(WholeGame, WhoeverIsSentToAZoneThatIsMissingRestoresASave)
{
    game.Finish(game.services.Get<IGameFlow>().StartNewGame(false));
    WaitFor<InGameScreen>();
    // Zone 77 again, but queued. Asked for directly through TransitionTo it leads back into the
    // land; from the queue it ends at the title.
    session.Teleport.Queue({.Location = {.ZoneNumber = 77, .X = 1, .Y = 1}, .Id = 1});
    WaitFor<MainMenu>(); // nobody would send him again
}

TEST_F(WholeGame, APartyThatIsDownIsBroughtToTheTitle)
{
    auto& flow = game.services.Get<IGameFlow>();
    // The second round lets the notice of the defeat fail as well. The way to the title mustn't
    // depend on that dialogue succeeding.
    for (const int broken : {-1, PartyDownStates::NoticedDialogId}) {
        game.Finish(flow.StartNewGame(false));
        WaitFor<InGameScreen>();
        dialogs->broken = broken;
        // Pretends that somebody is still talking, which holds the notice back until words.End().
        // Meanwhile an illness and a passing hour offer other things to say.
        Connection words = session.Talk.DialogsPlaying.Begin();
        session.Party.ConditionsOf(0)->EventRaised.Raise(ActorCondition::Sick, true);
        session.Clock.AdvanceHours(1);
        session.Progress.PartyDeathState = static_cast<std::uint8_t>(PartyDownState::Noticed);
        game.Tap("<Keyboard>/escape");
        game.Play(1);
        EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<InGameScreen>())
            << "a lost game can't be saved";
        words.End();
        WaitFor<MainMenu>();
        EXPECT_EQ(dialogs->said.back(), PartyDownStates::NoticedDialogId) << "who felt ill doesn't matter any more";
    }
}

TEST_F(WholeGame, NoMenuOpensWhileTheZoneIsLeft)
{
    auto& flow = game.services.Get<IGameFlow>();
    game.Finish(flow.StartNewGame(false));
    WaitFor<InGameScreen>();
    // Begun but not finished, so that Escape falls into the middle of the change.
    const Task<> again = flow.EnterWorld();
    game.Tap("<Keyboard>/escape");
    const ScreenPtr menu = game.services.Share<InGameMenu>();
    // Looks after every frame, since a menu that opened and closed again would escape a check at
    // the end. After 1000 frames the loop gives up, and IsDone below fails if the flow still
    // hangs.
    for (int i = 0; i < 1000 && flow.Busy(); i++) {
        game.Frames(1);
        ASSERT_NE(game.services.Get<ScreenNavigator>().Current(), menu);
    }
    EXPECT_TRUE(again.IsDone());
}

TEST_F(WholeGame, AnArrowThatWasLetGoElsewhereTakesTheNextClick)
{
    game.Finish(game.services.Get<IGameFlow>().StartNewGame(false));
    WaitFor<InGameScreen>();
    game.hand.PointAt("#imagebutton_75");
    game.hand.Press();
    game.Play(60);
    game.hand.PointAt("#imagebutton_24");
    game.hand.Release();
    game.Play(1);
    // Read after the long press is over. A turn made while the arrow was held can't pass for the
    // effect of the click.
    const int heading = session.Place.Rotation;
    game.hand.Click("#imagebutton_75");
    game.Play(1);
    EXPECT_NE(session.Place.Rotation, heading);
}

TEST_F(WholeGame, TheNextChapterBegins)
{
    auto& flow = game.services.Get<IGameFlow>();
    game.Finish(flow.StartNewGame(false));
    WaitFor<InGameScreen>();
    // Last rested 17 hours ago, and the next line adds another, so 18 hours have gone by when the
    // chapter turns. The prompt to rest must still not come, because the new chapter counts as a
    // rest.
    session.Progress.LastRestTicks = session.Clock.Ticks() - 17 * GameTime::UnitsPerHour;
    session.Clock.Advance(GameTime::UnitsPerHour);
    session.Progress.ChapterTransitionPending = 1;
    game.Play(1);
    ReadOnTo<InGameScreen>();
    EXPECT_EQ(session.Progress.Chapter, 2);
    EXPECT_TRUE(Said(295));
    EXPECT_FALSE(Said(UpkeepEngine::RestPromptDialog)) << "all have just rested";
}

TEST_F(WholeGame, AChapterBeginsWhereItsSetUpSendsTheParty)
{
    constexpr int downIntoTheMine = 13, temple = 0;
    const struct {
        int destination;
        int zone;
        bool hasRoom;
    } cases[] = {{downIntoTheMine, 2, false}, {temple, 1, true}};
    const auto talks = game.services.Get<IResourceProviderService>().Load<const Dialog>("DIAL_Z20.DDX");
    // Writes into the loaded dialogue itself, so that the game meets the changed entry when it
    // starts the chapter. The talks pointer keeps it alive for both rounds.
    auto& entries = const_cast<std::vector<DialogEntry>&>(talks->Entries);
    // The entry has to exist, as the result of the search is used straight away.
    auto& setUp = std::ranges::find(entries, 2000023u, &DialogEntry::Id)->Actions;
    for (const auto& c : cases) {
        SCOPED_TRACE(c.destination);
        TeleportAction journey;
        journey.DestinationId = c.destination;
        // Replaces the whole list of actions, so in the second round the first journey is gone
        // too.
        setUp = {std::make_shared<const TeleportAction>(journey)};
        const LogLines log;
        game.Finish(game.services.Get<IGameFlow>().StartNewGame(false));
        game.Play(2);
        EXPECT_EQ(session.Place.CurrentZone, c.zone);
        EXPECT_EQ(game.services.Get<ILocationScenePlayer>().IsOpen(), c.hasRoom);
        const std::string told = log.Text();
        // The first and the last find are the same when the line was written no more than once.
        // Building the usual zone first and the destination after it would give two different
        // positions.
        EXPECT_EQ(told.find("Building world"), told.rfind("Building world")) << "nobody sees another land first";
    }
}

} // namespace Quillmere
