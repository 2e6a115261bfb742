/*
 * Plays dialogues in a headless game with mouse, keys, pad and finger, and checks what is shown,
 * what the talk returns and what remains afterwards. The fixture registers a world that records
 * requests, loads a new game and puts a world element into the travel panel. A test starts a talk,
 * which goes on as the test plays time or frames, feeds it input and finally collects its result
 * with Finish. Many tests end by checking that pages, input layers, counters and the world are as
 * they were before. The last two tests do without the fixture.
 */
#include "engine/base/Files.hpp"
#include "engine/input/Devices.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/cutscenes/ICutscenePresenter.hpp"
#include "game/dialogue/DialogManager.hpp"
#include "game/dialogue/OwnWords.hpp"
#include "game/dialogue/overlay/ActorFaceView.hpp"
#include "game/dialogue/overlay/DialogOpenWipe.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputBindings.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/travel/map/FullMapView.hpp"
#include "game/world/play/IWorldRuntime.hpp"
#include "game/world/play/WorldViewport.hpp"
#include "tests/support/DialogWords.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LeaveAtEachWait.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

constexpr double Opened = 0.4; // longer than any page takes to open
constexpr double Seen = Opened + 0.3;

/// Knows what dialogues have asked of it, until they give it back.
class World final : public IWorldRuntime {
public:
    Task<> BuildAsync() override { return {}; }
    void Teardown() override {}
    bool IsBuilt() const override { return true; }
    bool Underground() const override { return false; }
    std::shared_ptr<const ZoneDefinition> Zone() const override { return {}; }
    WorldCamera* Camera() const override { return {}; }
    PartyMovement* Party() const override { return {}; }
    void RefreshTravelFov() override {}
    void RedrawEncounterActors() override {}
    void ExposeStash(RuntimeContainer&) override {}
    // The request lasts as long as the returned connection. Giving it back sets the slot to -1,
    // which stands for nobody, as a marching slot can be 0.
    Connection TurnToSpeaker(int marchingSlot) override
    {
        turnedTo = marchingSlot;
        return GiveBack([this] { turnedTo = -1; });
    }
    // Counted and not just flagged, so that a request that was made twice and given back once
    // still shows.
    Connection CutNearSprites() override
    {
        cuts++;
        return GiveBack([this] { cuts--; });
    }

    // ExpectNothingLeft compares with these starting values.
    int turnedTo = -1, cuts = 0;
};

class Overlay : public testing::Test {
protected:
    // The world is registered while the game is being built, so the services find this one when
    // they ask for a world runtime.
    Overlay() : game([this](Services& s) { s.Put<IWorldRuntime>(zone); })
    {
        game.services.Get<IGameStateLoader>().LoadNewGame();
        // Smaller than the window, so that tests can tell the bounds of the world from those of
        // the window around it.
        world->Style().Width(Ui::Px(1470)).Height(Ui::Px(606));
        game.panel.Open("travel", 0)->Add(world);
    }

    // Lets 0.4 seconds pass before it reads, so every call moves the game on. Tests that count
    // seconds have to reckon with that. The result is empty when no dialogue has words on the
    // screen.
    std::string Words()
    {
        game.Play(Opened);
        return DialogWords(game.panel);
    }

    /// As if no dialogue had ever been.
    void ExpectNothingLeft()
    {
        // One frame lets the panel take in what has just been closed before it is searched.
        game.Frames(1);
        EXPECT_FALSE(game.hand.Sees("#OrvDialogPage")) << game.panel.Describe();
        EXPECT_EQ(game.services.Get<InputLayerStack>().Describe().find("dialog-"), std::string::npos);
        EXPECT_EQ(session.Talk.DialogsPlaying, 0);
        // The manager's interface doesn't offer this description, hence the cast to the class
        // itself. The cast throws if another implementation is registered.
        EXPECT_EQ(dynamic_cast<DialogManager&>(dialogs).OpenPlaysDescription(), "");
        EXPECT_FALSE(dialogs.PageOverTheWorld());
        EXPECT_EQ(world->Resolved().visibility, Ui::Visibility::Visible);
        EXPECT_EQ(zone->cuts, 0);
        EXPECT_EQ(zone->turnedTo, -1);
    }

    // The words replace those of the entry that is passed in; its flags, actor and style are kept.
    // That lets a test name just the fields it is about.
    static DialogEntryPtr Page(std::string text, DialogEntry entry = {})
    {
        return std::make_shared<DialogEntry>(entry.WithText(std::move(text)));
    }

    // The order of these members matters. The game's initializer reads zone, so zone has to exist
    // before it. It is also destroyed after the game, so connections that are given back while the
    // game ends still find it. The two references below come out of the game's services and need
    // the game first.
    const std::shared_ptr<World> zone = std::make_shared<World>();
    HeadlessGame game;
    GameSession& session = game.services.Get<GameSession>();
    IDialogManager& dialogs = game.services.Get<IDialogManager>();
    const Ui::ElementPtr world = std::make_shared<Ui::Element>("WorldViewport");
};

TEST_F(Overlay, IsReadWithTheMouse)
{
    const Task<int> talk = dialogs.ShowById(100010);
    EXPECT_EQ(Words(), "Sit, sit. You are wet, and it isn't even raining. "
                       "The soup is hot. It has no salt, though, and for that you may thank the hill.");
    EXPECT_TRUE(game.hand.Sees("Caraway"));
    EXPECT_TRUE(dialogs.PageOverTheWorld());
    // The first click turns the page to the list of topics; the clicks on words after it choose a
    // topic, and the one on the page itself closes the answer.
    game.hand.Click("#OrvDialog");
    game.Play(Opened);
    EXPECT_TRUE(game.hand.Sees("Caraway was asked about:"));
    game.hand.Click("salt");
    game.Play(Opened);
    game.hand.Click("#OrvDialog");
    game.Play(Opened);
    // The mark sits on the button around the word, so the test looks at the parent of what it
    // finds. Another topic is checked too, lest all of them be marked.
    EXPECT_TRUE(game.hand.Find("salt")->Parent()->HasClass("keyword-asked"));
    EXPECT_FALSE(game.hand.Find("beds")->Parent()->HasClass("keyword-asked"));
    game.hand.Click("Farewell");
    EXPECT_EQ(game.Finish(talk), 1);
    ExpectNothingLeft();
}

TEST_F(Overlay, IsReadWithKeys)
{
    const Task<int> talk = dialogs.ShowById(100010);
    // Waits before each key, so that what the last one opened can take input, and once more at the
    // end, so that the effect of the last key can be seen.
    const auto tap = [&](std::initializer_list<const char*> keys) {
        for (const char* key : keys) {
            game.Play(Opened);
            game.Tap(fmt::format("<Keyboard>/{}", key));
        }
        game.Play(Opened);
    };
    // Enter turns the page, the arrow moves the choice on to salt, and the second enter asks about
    // it. The story value checked below tells that it was this topic and no neighbour.
    tap({"enter", "rightArrow", "enter"});
    EXPECT_TRUE(session.Story.GetGlobalValue(7502)) << "salt was asked about";
    tap({"space", "y"}); // Yarrow begins with Y, but letter keys don't choose topics
    EXPECT_TRUE(game.hand.Sees("Caraway was asked about:"));
    tap({"escape"});
    EXPECT_EQ(game.Finish(talk), 1);
    ExpectNothingLeft();
}

TEST_F(Overlay, ALetterGivesTheAnswerThatBeginsWithItInEachLanguage)
{
    const TestFolder folder;
    std::filesystem::create_directories(folder / "Lang/xx");
    WriteFile(folder / "Lang/xx/xx.po", R"(msgctxt "port:hotkey:N"
msgid "N"
msgstr "Y"
)");
    // Joining an empty name makes the path end in a separator. The folder and the language have to
    // be set before the packs are loaded again, as the new file is found through both.
    OrvResourceSettings::SetOverridePath((folder / "").string());
    OrvResourceSettings::SetLanguage("xx");
    LanguagePacks::Reload();
    const Task<int> talk = dialogs.ShowById(100100);
    game.Play(Seen);
    game.Tap("<Keyboard>/y");
    EXPECT_EQ(Words(), "Tansy is it. Borage hides.") << "the language has moved the key of No to Y";
}

TEST_F(Overlay, IsReadWithAPad)
{
    const Task<int> talk = dialogs.ShowById(100010);
    // The same talk as with the mouse: turn the page, move to a topic, ask, turn the answer, and
    // leave with the other button. It has to end with the same result, 1.
    for (const char* button : {"buttonSouth", "dpad/right", "buttonSouth", "buttonSouth", "buttonEast"}) {
        game.Play(Opened);
        game.Tap(fmt::format("<Gamepad>/{}", button));
    }
    EXPECT_EQ(game.Finish(talk), 1);
    ExpectNothingLeft();
}

TEST_F(Overlay, IsReadWithAFinger)
{
    const Task<int> talk = dialogs.ShowById(100010);
    for (const char* thing : {"#OrvDialog", "beds", "#OrvDialog", "Farewell"}) {
        game.Play(Opened);
        game.finger.Click(thing);
    }
    // The result depends on the talk's course: 3 after the beds, while the tests that ask about
    // salt get 1.
    EXPECT_EQ(game.Finish(talk), 3);
    ExpectNothingLeft();
}

TEST_F(Overlay, TurnsThePagesOfALongText)
{
    const std::function<void()> hands[] = {
        [&] { game.hand.Click("#OrvDialog"); },
        [&] { game.Tap("<Keyboard>/numpadPlus"); }, // any key, which clicks as well when it is let go
    };
    for (const auto& turn : hands) {
        const Task<int> talk = dialogs.ShowById(100012);
        std::vector<std::string> pages;
        // Each round notes a page and turns it. After the third turn the talk is over, Words is
        // empty and the loop ends with three pages.
        for (std::string words = Words(); !words.empty(); words = Words()) {
            pages.push_back(words);
            turn();
        }
        ASSERT_EQ(pages.size(), 3);
        EXPECT_TRUE(pages.front().starts_with("It had never gone out. Not once."));
        EXPECT_TRUE(pages.back().ends_with("Now there is only the pot."));
        game.Finish(talk);
        ExpectNothingLeft();
    }
}

// The middle frame carries a release and a new press together. The three frames therefore hold two
// clicks, and both must count: from page one to page three. Looking just at the state of the
// button at the end of each frame would see a single long press.
TEST_F(Overlay, TurnsAPageForEachClickOfAQuickHand)
{
    const Task<int> talk = dialogs.ShowById(100012);
    game.Play(Opened);
    game.hand.PointAt("#OrvDialog");
    const std::initializer_list<bool> frames[] = {{true}, {false, true}, {false}}; // pressed again as it is let go
    for (const auto& frame : frames) {
        // Fed straight to the devices, so that two events can arrive before one frame is played.
        for (const bool isDown : frame)
            game.services.Get<Devices>().Feed({.kind = DeviceEvent::Button, .down = isDown});
        game.Frames(1);
    }
    EXPECT_TRUE(Words().ends_with("Now there is only the pot."));
    game.hand.Click("#OrvDialog");
    game.Finish(talk);
}

// Four clicks come in two pairs, and each pair turns one page: from one to two, then from two to
// three. If the second click of a pair counted as well, the third click would close the talk and
// no words would be left to compare.
TEST_F(Overlay, TurnsOnePageForEachDoubleClickOfAReader)
{
    const Task<int> talk = dialogs.ShowById(100012);
    game.Play(Opened);
    game.hand.PointAt("#OrvDialog");
    for (const double pause : {0.1, 0.4}) {
        // The first click of a pair comes after two quiet seconds, the second after the pause,
        // which is 0.1 or 0.4 seconds.
        for (const double before : {2.0, pause}) {
            game.Play(before);
            game.hand.Press();
            game.hand.Release();
        }
    }
    EXPECT_TRUE(Words().ends_with("Now there is only the pot."));
    game.hand.Click("#OrvDialog");
    game.Finish(talk);
}

TEST_F(Overlay, TurnsAPageForEachEscapeToo)
{
    constexpr int pages = 3;
    game.Play(1);
    // An escape that was pressed before the talk must not count for its first page.
    game.Tap("<Keyboard>/escape"); // closes something else
    const Task<int> talk = dialogs.ShowById(100012);
    for (int page = 0; page < pages; page++) {
        // Checked before each of the three escapes, so a page that is skipped, or a talk that ends
        // early, is noticed at the page where it happens.
        EXPECT_FALSE(talk.IsDone()) << page;
        game.Play(Opened);
        game.Tap("<Keyboard>/escape");
    }
    game.Frames(3);
    EXPECT_TRUE(talk.IsDone());
    ExpectNothingLeft();
}

TEST_F(Overlay, WhoWalksStepByStepTurnsNoPageUnread)
{
    struct Way {
        const char* step;
        const char* turns; // once he stands still
    };
    auto& keys = game.services.Get<InputBindings>();
    // Gives walking forward a second key, so that the test covers a key chosen by the player as
    // well as the usual ones.
    keys.Set(*std::ranges::find(keys.Slots(), "forward_2", &RebindSlot::Id), "<Keyboard>/home");
    for (const auto& [way, turns] : {Way{"<Keyboard>/w", "<Keyboard>/w"}, Way{"<Keyboard>/home", "<Keyboard>/home"},
                                     Way{"<Keyboard>/upArrow", "<Keyboard>/x"}}) {
        // Two quiet seconds keep the presses of the round before from counting as steps of this
        // one.
        game.Play(2);
        const Task<> words = dialogs.ShowEntry(Page("Apples in the grass."));
        // Six taps at intervals of 0.35 seconds last 2.1 seconds, far longer than a page takes to
        // open. The page stays all the same, because the steady rhythm is taken for walking. After
        // 0.7 seconds without a step, the same key turns it.
        for (int steps = 0; steps < 6; steps++) {
            game.Play(0.35);
            game.Tap(way);
        }
        EXPECT_FALSE(words.IsDone()) << way;
        game.Play(0.7);
        game.Tap(turns);
        game.Finish(words);
    }
    game.Play(2);
    const Task<> read = dialogs.ShowEntry(Page("Apples in the grass."));
    // Walking goes on while space is pressed, so the held key must neither turn the page nor keep
    // space from doing so.
    game.Hold("<Keyboard>/w");
    for (int presses = 0; presses < 2; presses++) {
        game.Play(0.5);
        game.Tap("<Keyboard>/space");
    }
    game.LetGo("<Keyboard>/w");
    game.Finish(read); // the other hand doesn't walk
    game.Play(2);
    const Task<> few = dialogs.ShowEntry(Page("Apples."));
    game.Play(0.5);
    game.Tap("<Keyboard>/x");
    game.Finish(few); // nobody walks with that letter
    game.Play(2);
    const Task<> words = dialogs.ShowEntry(Page("Apples in the grass."));
    // The press comes 0.2 seconds after the page was asked for and the release at 0.5. Had the
    // moment of the release decided, the click would have turned the page.
    game.Play(0.2);
    game.hand.Press();
    game.Play(0.3);
    game.hand.Release();
    game.Play(0.3);
    EXPECT_FALSE(words.IsDone()) << "a click counts where it began";
    game.hand.Click("#OrvDialog");
    game.Finish(words);
}

TEST_F(Overlay, QuickPressesOnWhatHasAskedAnswerNothing)
{
    constexpr int reallyQuit = 110;
    // The early press is dropped and not saved up: the question is still open until a second
    // press, 0.7 seconds later, answers it.
    for (const double seconds : {0.2, 0.3}) {
        const Task<bool> quits = dialogs.ShowConfirmById(reallyQuit);
        game.Play(seconds);
        game.Tap("<Gamepad>/buttonSouth");
        EXPECT_FALSE(quits.IsDone()) << seconds;
        game.Play(Seen);
        game.Tap("<Gamepad>/buttonSouth");
        EXPECT_TRUE(game.Finish(quits));
    }
    const auto click = [&] {
        game.hand.Press();
        game.hand.Release();
    };
    // With 0.4 seconds between clicks, the last one comes 0.8 seconds after the question was
    // asked. That would be late enough by itself, but it still belongs to a row of quick clicks
    // and must not answer. After a quiet second, a single click does.
    for (const double seconds : {0.2, 0.3, 0.4}) {
        click(); // on the bookmark
        const Task<bool> marks = dialogs.ShowAcceptOrCancelById(332);
        for (int i = 0; i < 2; i++) {
            game.Play(seconds);
            click();
        }
        game.Play(1);
        EXPECT_FALSE(marks.IsDone()) << "he clicks everything three times, each after " << seconds;
        click();
        EXPECT_TRUE(game.Finish(marks));
    }
}

TEST_F(Overlay, AQuestionGrowsWithItsWords)
{
    const Task<bool> question =
        dialogs.ShowAcceptOrCancelById(332, "It is a bookmark that somebody else has set.\nAsk him.\nOr ask me.");
    game.Play(Seen);
    const Rect panel = game.hand.Find("#OrvDialogPanel")->Bound();
    const auto lines = game.panel.Root().FindAll([](const Ui::Element& one) { return one.Name() == "GameTextLine"; });
    ASSERT_GE(lines.size(), 4);
    // The first line has to begin below the panel's upper edge and the last has to end above its
    // lower one. A panel of fixed height would let long words run out of it.
    EXPECT_GT(lines.front()->Bound().y, panel.y);
    EXPECT_LT(lines.back()->Bound().Bottom(), panel.Bottom());
    game.Tap("<Keyboard>/escape");
    EXPECT_FALSE(game.Finish(question));
}

TEST_F(Overlay, WhoeverTurnsPagesQuicklyChoosesNoTopicUnseen)
{
    const Task<int> talk = dialogs.ShowById(100010);
    game.Play(Seen);
    // The pointer stays here for the whole test, so that the second quick click falls on a topic
    // that has just appeared beneath it.
    game.hand.Move({500, 816}); // where a topic comes
    for (int click = 0; click < 2; click++) {
        game.hand.Press();
        game.hand.Release();
        game.Play(0.1);
    }
    game.Play(Seen);
    EXPECT_TRUE(game.hand.Sees("Caraway was asked about:"));
    // The same click on the same spot, made once the topics have been there for a while, now
    // chooses one.
    game.hand.Press();
    game.hand.Release();
    EXPECT_TRUE(Words().starts_with("The lamp burns salt."));
    game.hand.Click("#OrvDialog");
    game.Play(Seen);
    game.hand.Click("Farewell");
    game.Finish(talk);
}

TEST_F(Overlay, AsksWhenAllIsRead)
{
    std::string text;
    for (int line = 1; line <= 30; line++)
        text += fmt::format("Line {}.\n", line);
    DialogEntry entry{.Flags = DialogEntryFlags::TextWithChoice};
    const Task<> page = dialogs.ShowEntry(Page(text, entry));
    int turned = 0;
    for (; Words().find("Line 30.") == std::string::npos; turned++) {
        // The button is there from the first page on, but has to give a reason why it can't be
        // clicked until the last line is shown.
        EXPECT_NE(game.panel.WhyNoClick(*game.hand.Find("OK")->Parent()), "");
        game.hand.Click("#OrvDialog");
    }
    // Makes sure that the text really took several pages; on a single page the loop would check
    // nothing.
    EXPECT_GT(turned, 1);
    game.Play(Seen);
    game.hand.Click("OK");
    game.Finish(page);
    ExpectNothingLeft();
}

TEST_F(Overlay, ClosesByItselfAsThePreferencesSay)
{
    const struct {
        TextSpeed speed;
        DialogEntryFlags flags;
        // Empty where the page must stay until somebody closes it.
        std::optional<double> seconds;
    } cases[] = {
        {TextSpeed::Slow, {}, {}},
        {TextSpeed::Medium, {}, 7.98}, // 40 letters
        {TextSpeed::Medium, DialogEntryFlags::KeepAcceptingKeyboard, {}},
        {TextSpeed::Slow, DialogEntryFlags::AutoAdvanceTimer, 630 / 3 / 59.17},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.flags));
        Preferences preferences = game.services.Get<IPreferencesService>().Current();
        preferences.TextSpeed = c.speed;
        game.services.Get<IPreferencesService>().Apply(preferences);
        const Task<> page = dialogs.ShowEntry(Page(std::string(40, 'o'), {.ActorNumber = 12, .Flags = c.flags}));
        // Checks from both sides of the expected moment. For 7.98 seconds the page must be open at
        // 7.78 and closed at 8.18. The last case comes to 210 / 59.17, about 3.55 seconds. Where
        // no time is given, the page must still be open after 60.2 seconds.
        game.Play(c.seconds.value_or(60) - 0.2);
        EXPECT_FALSE(page.IsDone());
        game.Play(0.4);
        EXPECT_EQ(page.IsDone(), c.seconds.has_value());
        // Closes the pages that don't close by themselves, so that Finish can return and the next
        // case starts with none open.
        dialogs.ClearDialog();
        game.Finish(page);
    }
    ExpectNothingLeft();
}

TEST_F(Overlay, LetsOneReadTheEndOfALongTextWhateverItsTimer)
{
    DialogPlay play = *dialogs.ResolveById(100012);
    // A copy, as the entry belongs to the loaded dialogue, which must keep its own flags.
    DialogEntry entry = *play.Entry;
    entry.Set(DialogEntryFlags::AutoAdvanceTimer | DialogEntryFlags::SkipWait);
    play.Entry = std::make_shared<DialogEntry>(entry);
    const Task<> talk = dialogs.ShowEntry(std::make_shared<DialogPlay>(play));
    // Two presses lead to the third and last page. It then has to stay for 30 seconds, though its
    // flags ask for a timer and for no waiting.
    for (int page = 1; page < 3; page++) {
        game.Play(Opened);
        game.Tap("<Keyboard>/enter");
    }
    game.Play(30);
    EXPECT_TRUE(Words().ends_with("Now there is only the pot."));
    game.Tap("<Keyboard>/enter");
    game.Finish(talk);
}

TEST_F(Overlay, StaysUntilTheNextOne)
{
    // DisplayEntry is done while its page is still on the screen. The page takes no clicks then,
    // and it goes when the next entry is shown.
    game.Finish(dialogs.DisplayEntry(dialogs.ResolveById(100010)));
    game.Play(Opened);
    EXPECT_TRUE(game.hand.Sees("Caraway"));
    EXPECT_FALSE(game.panel.Pick({800, 900})) << "clicks go through it";
    const Task<> next = dialogs.ShowEntry(Page("Well?"));
    EXPECT_EQ(Words(), "Well?");
    EXPECT_FALSE(game.hand.Sees("Caraway"));
    game.Tap("<Keyboard>/enter");
    game.Finish(next);
    ExpectNothingLeft();
}

TEST_F(Overlay, HasTheLastPageOfATalkReadEvenIfNobodyWaitsForIt)
{
    constexpr int plainWords = 100094;
    const auto file = game.services.Get<IResourceProviderService>().Load<const Dialog>("DIAL_Z01.DDX");
    // The loaded record is changed in place, because the talks below are started by number and
    // read their entry from the same file.
    auto& entries = const_cast<std::vector<DialogEntry>&>(file->Entries);
    DialogEntry& words = *std::ranges::find(entries, std::uint32_t(plainWords), &DialogEntry::Id);
    words.Flags = DialogEntryFlags::SkipWait;
    words.DialogType = DialogType::PlainFullScreen;
    const auto ask = [&](CancelToken left) { return dialogs.ShowChoiceIndexById(plainWords, left); };
    const auto say = [&](CancelToken left) { return dialogs.ShowById(plainWords, left); };
    const auto sayAndLeave = [&](CancelToken left) { return dialogs.ShowByIdLeavingLastPage(plainWords, left); };
    const struct {
        std::function<Task<int>(CancelToken)> begin;
        // A page stays behind in one case alone: when the caller asked to leave the last page and
        // didn't cancel.
        bool isCancelled, stays;
    } cases[] = {
        {ask, false, false}, // as a gate does, whatever its words are
        {say, false, false}, {say, true, false}, {sayAndLeave, false, true}, {sayAndLeave, true, false},
    };
    for (const auto& [begin, isCancelled, stays] : cases) {
        CancelSource given;
        const Task<int> talk = begin(given.Token());
        EXPECT_NE(Words(), "");
        // The entry says to skip waiting, yet the talk must not be over before somebody has
        // clicked the page away or cancelled it.
        EXPECT_FALSE(talk.IsDone());
        if (isCancelled)
            given.Cancel();
        else
            game.hand.Click("#OrvDialog");
        // Waits for the end without collecting a result. Finish passes on what a task has thrown,
        // as LeavesNothingOfWhatFails shows.
        game.PlayUntil([&] { return talk.IsDone(); });
        EXPECT_EQ(Words() != "", stays);
        EXPECT_FALSE(game.panel.Pick({800, 900})) << "clicks go through it";
        if (stays)
            dialogs.ClearDialog();
        ExpectNothingLeft();
    }
    const Task<> ownWords = ShowOwnWords(game.services.Share<IDialogManager>(), plainWords, "No such game.");
    game.Play(Seen);
    EXPECT_FALSE(ownWords.IsDone());
    game.Tap("<Keyboard>/enter");
    game.Finish(ownWords);
    ExpectNothingLeft();
    for (const bool isSeenBefore : {true, false}) { // before another dialogue opens above it
        constexpr int knight = 100061;
        const Task<int> talk = dialogs.ShowById(plainWords);
        // With zero seconds the second dialogue opens before the first has been seen. In both
        // cases the first has to come back afterwards and wait for a key of its own.
        game.Play(isSeenBefore ? Seen : 0);
        const Task<int> above = dialogs.ShowById(knight);
        EXPECT_EQ(Words(), "Are you a knight? You don't look shiny.");
        game.Tap("<Keyboard>/enter");
        game.Finish(above);
        EXPECT_EQ(Words(), "The oil says nothing. It says it very kindly.");
        EXPECT_FALSE(talk.IsDone());
        game.Tap("<Keyboard>/enter");
        game.Finish(talk);
        ExpectNothingLeft();
    }
    int pressed = 0;
    // An input layer beneath the dialogue that counts the confirmations reaching it. The
    // connection has to be kept, as it holds the layer in the stack.
    const Connection beneath =
        game.services.Get<InputLayerStack>().Push({.Id = "screen", .OnActivate = [&] { pressed++; }});
    game.Play(2);
    const Task<int> talk = dialogs.ShowById(plainWords);
    // Presses again and again without waiting for the page to open, so the early presses come
    // before it can be read. None of them may reach the layer beneath.
    while (!talk.IsDone())
        game.Tap("<Keyboard>/enter");
    EXPECT_EQ(pressed, 0) << "keys are the page's before it has been seen, too";
}

TEST_F(Overlay, KeepsLongWordsBelowTheirHeading)
{
    std::string text;
    for (int i = 0; i < 60; i++)
        text += "and another onion ";
    // The second heading is too long for one line, so the words below it can't start at a fixed
    // height.
    for (const char* name : {"Pepper", "Pepper and all her many sisters, who came along the road from the south"}) {
        // The text between the two # signs becomes the heading; the rest is the page's words.
        const Task<> page = dialogs.ShowEntry(Page(fmt::format("#{}#{}", name, text)));
        game.Play(Opened);
        const float end = game.hand.Find("#OrvDialogSpeaker")->Bound().Bottom();
        EXPECT_GE(game.hand.Find("#GameTextLine")->Bound().y, end) << name;
        dialogs.ClearDialog();
        game.Finish(page);
    }
}

TEST_F(Overlay, GrowsWhenAHeadingLeavesNoRoomForAQuestion)
{
    constexpr int reallyQuit = 110;
    std::string text = "#Pepper and all her many sisters, who came along the road from the south#";
    for (int i = 0; i < 20; i++)
        text += "onions ";
    const Task<bool> answer = dialogs.ShowConfirmById(reallyQuit, text + "and salt?");
    game.Play(Seen);
    // Turns pages until the question is reached, nine times at most, so that a text which never
    // gets there fails the checks below and doesn't hang the test.
    for (int page = 0; page < 9 && !Words().ends_with("and salt?"); page++)
        game.Tap("<Keyboard>/enter");
    const Rect words = game.hand.Find("#GameTextLine")->Bound();
    // The words have to fit between the heading and the buttons, touching neither.
    EXPECT_GE(words.y, game.hand.Find("#OrvDialogSpeaker")->Bound().Bottom());
    EXPECT_LE(words.Bottom(), game.hand.Find("Yes")->Bound().y);
    game.hand.Click("Yes");
    EXPECT_TRUE(game.Finish(answer));
}

TEST_F(Overlay, KeepsKeysFromWhatLiesBeneathWhileItOpens)
{
    int pressed = 0;
    const Connection beneath =
        game.services.Get<InputLayerStack>().Push({.Id = "screen", .OnActivate = [&] { pressed++; }});
    const Task<int> talk = dialogs.ShowById(110);
    for (int i = 0; i < 5; i++) {
        // No time is played between these presses, so they fall into the opening of the question.
        game.Tap("<Keyboard>/enter");
        EXPECT_EQ(pressed, 0) << "press " << i;
    }
    dialogs.ClearDialog();
    game.Finish(talk);
    game.Tap("<Keyboard>/enter");
    // Once the question is gone the same key reaches the layer again, which shows that the count
    // stayed at zero because of the dialogue and not because the layer was deaf.
    EXPECT_EQ(pressed, 1);
}

TEST_F(Overlay, AsksForYesOrNoWithoutButtons)
{
    const std::pair<std::function<void()>, bool> cases[] = {
        {[&] { game.Tap("<Keyboard>/enter"); }, true},
        {[&] { game.Tap("<Keyboard>/escape"); }, false},
        {[&] { game.Tap("<Mouse>/leftButton"); }, true},
        {[&] { game.Tap("<Mouse>/rightButton"); }, false},
        {[&] { game.Tap("<Keyboard>/numpad5"); }, true},
        {[&] { game.Tap("<Keyboard>/numpadPlus"); }, false}, // clicks with the other button, too
        {[&] {
             game.finger.PointAt("#OrvDialog");
             game.finger.Press();
             // A finger that rests for 0.6 seconds says no, as the right button does.
             game.Play(0.6);
             game.finger.Release();
         },
         false},
        {[&] { // and is lifted at once when that counts
             game.finger.PointAt("#OrvDialog");
             game.finger.Press();
             const auto page = game.hand.Find("#OrvDialog");
             // Taking the capture by hand gives the loop something to watch: the long press counts
             // in the frame in which the page loses it. The finger is then lifted in that very
             // moment, which must not count as a tap that says yes.
             page->Capture(1);
             while (page->HasCapture(1)) // until the long press lets it go
                 game.Frames(1);
             game.finger.Release();
         },
         false},
    };
    for (const auto& [answer, isAccepted] : cases) {
        const Task<bool> question = dialogs.ShowAcceptOrCancelById(332);
        game.Play(Seen);
        // The mouse buttons among the cases need something to click on, so the pointer is put on
        // the page first.
        game.hand.PointAt("#OrvDialog");
        answer();
        EXPECT_EQ(game.Finish(question), isAccepted);
        ExpectNothingLeft();
    }
}

TEST_F(Overlay, TurnsToWhoeverOfThePartySpeaks)
{
    dialogs.SetSceneSpeakerBackdrop([] { return SlotPicture{"VIEW.BMX", "G4A.PAL"}; });
    const Task<int> talk = dialogs.ShowById(100098);
    game.Play(Opened);
    // The speaker walks in slot 1. ExpectNothingLeft checks at the end that both the turn and the
    // cut have been given back.
    EXPECT_EQ(zone->turnedTo, 1);
    EXPECT_EQ(zone->cuts, 1);
    EXPECT_TRUE(game.hand.Find("#OrvDialogPartySpeakerBackdrop")->Resolved().backgroundImage);
    EXPECT_TRUE(game.hand.Find("#OrvDialogSpeakerFace")->Resolved().backgroundImage);
    game.Tap("<Keyboard>/enter");
    game.Finish(talk);
    ExpectNothingLeft();
}

TEST_F(Overlay, ShowsTheLandBehindASpeakerFromTheFirstFrameOn)
{
    const Task<int> talk = Start([&]() -> Task<int> {
        // Puts the start of the dialogue inside an update and not between two frames, so that the
        // first frame with the window is the one the test gets to see.
        co_await NextUpdate();
        co_return co_await dialogs.ShowById(100098);
    });
    game.PlayUntil([&] { return game.hand.Sees("#OrvDialogWorldWindow"); });
    const Ui::ElementPtr window = game.hand.Find("#OrvDialogWorldWindow");
    // The land is drawn in an element two levels below the window. It must lie exactly where the
    // world lies, or the view would jump when the page opens.
    const auto land = [&] { return window->Children().front()->Children().front()->Bound(); };
    EXPECT_EQ(land(), world->Bound());
    {
        // The world fills the window as long as this connection lives. The block ends it, and one
        // frame later the land must be back at its old bounds.
        const Connection enhanced = game.services.Get<WorldViewport>().FillWindow();
        game.Frames(1);
        EXPECT_EQ(land(), window->Bound()) << "not the sky above a land that fills the window";
    }
    game.Frames(1);
    EXPECT_EQ(land(), world->Bound());
    dialogs.ClearDialog();
    game.Finish(talk);
}

TEST_F(Overlay, PutsManyAnswersSideBySide)
{
    // A full party of six, for a question that offers many answers.
    session.Marching.ActivePartyIndices = {0, 1, 2, 3, 4, 5};
    const Task<int> talk = dialogs.ShowById(100124);
    game.Play(Opened);
    float end = 0;
    for (const Ui::ElementPtr& button : game.hand.Find("#OrvDialogConfirmRow")->Children()) {
        // Each button has to begin to the right of where the one before it ended, so they neither
        // overlap nor wrap into a second row.
        EXPECT_GT(button->Bound().x, end);
        end = button->Bound().Right();
    }
    dialogs.ClearDialog();
    game.Finish(talk);
}

TEST_F(Overlay, EscapeSaysNoWhereverThatStands)
{
    constexpr int offer = 1800023, no = 261, haggle = 262; // haggling is the last answer
    const Task<int> talk = dialogs.ShowById(offer);
    game.Play(Opened);
    game.Tap("<Keyboard>/escape");
    game.Finish(talk);
    // Each answer leaves a mark in the story, which tells No from the last answer better than the
    // talk's words would.
    EXPECT_EQ(session.Story.GetGlobalValue(no), 1);
    EXPECT_EQ(session.Story.GetGlobalValue(haggle), 0);
}

TEST_F(Overlay, FramesATextThatFillsTheOldWindowOnlyWhereThatIsMissing)
{
    // Opens a page, notes whether it has a shadow and closes it again, so that each call starts
    // from the same state.
    const auto isFramed = [&] {
        const Task<> page = dialogs.ShowEntry(Page("As large as the window."));
        game.Play(Opened);
        const bool hasShadow = game.hand.Sees("#OrvDialogShadow");
        dialogs.ClearDialog();
        game.Finish(page);
        return hasShadow;
    };
    EXPECT_FALSE(isFramed());
    {
        const Connection enhanced = game.services.Get<WorldViewport>().FillWindow();
        EXPECT_TRUE(isFramed());
    }
    // Comes last, because the world isn't put back into the panel.
    world->Remove();
    EXPECT_TRUE(isFramed()) << "over a menu";
}

TEST_F(Overlay, LeavesAWindowForFilmsAndTheMap)
{
    const auto hasWindow = [&] {
        const Task<> page =
            dialogs.ShowEntry(Page("Out there.", {.Flags = DialogEntryFlags::IsolatePalette}), {}, CancelToken());
        game.Play(Opened);
        const bool isThere = game.hand.Sees("#OrvDialogViewportOutline");
        dialogs.ClearDialog();
        game.Finish(page);
        return isThere;
    };
    // Without the world there is nothing to look at. The film and the map are then tried one at a
    // time, so that each has to bring the window back by itself.
    world->Remove();
    EXPECT_FALSE(hasWindow()) << "menus have nothing to see";

    auto& films = game.services.Get<ICutscenePresenter>();
    const Task<bool> film = films.PlayCutsceneAsync("INTRO");
    game.Play(2);
    EXPECT_TRUE(hasWindow());
    // The film has to be over before the map is opened, or the window could be there for its sake.
    films.Cancel();
    game.Finish(film);

    game.Finish(game.services.Get<ScreenNavigator>().Push(game.services.Share<FullMapView>()));
    EXPECT_TRUE(hasWindow());
}

TEST_F(Overlay, ShowsTheWorldUntilAPageHasOpened)
{
    const Task<> page = dialogs.ShowEntry(Page("All is parchment.", {.DialogType = DialogType::PlainFullScreen}));
    // At 0.1 seconds the page is still opening and doesn't cover everything yet. Hiding the world
    // now would leave a gap around it.
    game.Play(0.1);
    EXPECT_EQ(world->Resolved().visibility, Ui::Visibility::Visible);
    game.Play(Opened);
    EXPECT_EQ(world->Resolved().visibility, Ui::Visibility::Hidden);
    EXPECT_TRUE(dialogs.ShowsPage());
    game.Tap("<Keyboard>/enter");
    game.Finish(page);
    ExpectNothingLeft();
}

TEST_F(Overlay, ShowsTwoDialoguesOfOneFrameOneAfterTheOther)
{
    // Both are started before a frame is played. The later one lies on top and is read to its end
    // first; then the earlier one shows its words. The counter stands at 2 from the start, even
    // though one of them isn't seen yet.
    const Task<int> first = dialogs.ShowById(100061), second = dialogs.ShowById(100100);
    EXPECT_EQ(session.Talk.DialogsPlaying, 2);
    EXPECT_EQ(Words(), "I say what happens, and then it happens. Ready?");
    game.hand.Click("No");
    EXPECT_EQ(Words(), "Grown-ups never play.");
    game.Tap("<Keyboard>/enter");
    EXPECT_EQ(game.Finish(second), 1);
    EXPECT_EQ(Words(), "Are you a knight? You don't look shiny.");
    game.Tap("<Keyboard>/enter");
    game.Finish(first);
    ExpectNothingLeft();
}

TEST_F(Overlay, GivesKeysToThePageThatIsSeen)
{
    const Task<> below = dialogs.ShowEntry(Page("It opens slowly."));
    // Opens without the wipe, so it is there while the page below it is still due to open. The
    // enter key must reach this one alone.
    const Task<> above = dialogs.ShowEntry(Page("It is there at once.", {.Flags = DialogEntryFlags::SkipOpenWipe}));
    EXPECT_EQ(Words(), "It is there at once.");
    game.Tap("<Keyboard>/enter");
    game.Play(Opened);
    EXPECT_TRUE(above.IsDone());
    EXPECT_FALSE(below.IsDone());
    game.Tap("<Keyboard>/enter");
    game.Finish(below);
    ExpectNothingLeft();
}

TEST_F(Overlay, LeavesNothingOfWhatIsCancelled)
{
    for (const int dialogue : {100010, 100100, 110}) { // a page, a question, and one that opens
        // Cancels before the first frame, in the middle of the opening and when the page has long
        // been open.
        for (const double seconds : {0.0, 0.1, 1.0}) {
            CancelSource given;
            const Task<int> talk = dialogs.ShowById(dialogue, given.Token());
            game.Play(seconds);
            given.Cancel();
            game.PlayUntil([&] { return talk.IsDone(); });
            ExpectNothingLeft();
        }
    }
}

TEST_F(Overlay, LeavesNothingOfWhatFails)
{
    const LogLines log;
    // Fails while the page is being drawn. The error has to be logged and also reach whoever waits
    // for the talk, and the half-made page has to go.
    const auto decorate = [](const Ui::ElementPtr&, const LayoutHint&) { throw Errors::NotFound("a sword"); };
    EXPECT_THROW(game.Finish(dialogs.ShowEntry(Page("Look at this."), decorate)), Errors::NotFound);
    EXPECT_NE(log.Text().find("threw while rendering"), std::string::npos);
    ExpectNothingLeft();
}

TEST_F(Overlay, DrawsAnUnknownStyleAsTheUsualOne)
{
    const LogLines log;
    // A number without a style of its own. The page must still show its words in the usual frame
    // and note the number in the log.
    const Task<> page = dialogs.ShowEntry(Page("Hm.", {.DialogType = static_cast<DialogType>(99)}));
    EXPECT_EQ(Words(), "Hm.");
    EXPECT_TRUE(game.hand.Sees("#OrvDialogChrome"));
    EXPECT_NE(log.Text().find("There is no dialog style 99"), std::string::npos);
    dialogs.ClearDialog();
    game.Finish(page);
}

TEST_F(Overlay, LeavesTheFaceEmptyOfWhoHasNone)
{
    const struct {
        ActorFaceView::Portrait portrait;
        // The cases with a face come first, so the ones after them also show that an earlier
        // picture is taken off the element and doesn't stay.
        bool hasFace;
    } cases[] = {{{8}, true}, {{3, true, "INVENTOR.PAL"}, true}, {{0}, false}, {{48}, false}, {{49}, false}};
    const auto pictures = game.services.Share<IResourceProviderService>();
    for (const auto& [portrait, hasFace] : cases) {
        EXPECT_EQ(ActorFaceView::Apply(world, portrait, pictures), hasFace) << portrait.ActorNumber;
        EXPECT_EQ(bool(world->Resolved().backgroundImage), hasFace);
    }
    // The palette is part of the key, so one face in two palettes gets two keys. The number is
    // padded to three digits.
    EXPECT_EQ(ActorFaceView::KeyOf({3, true, "INVENTOR.PAL"}), "ACT003A.BMP#0@INVENTOR.PAL");
}

TEST(DialogOpenWipe, Steps)
{
    const Rect target{100, 50, 400, 200};
    const struct {
        float part;
        std::optional<Vec2> origin;
        Rect open;
    } cases[] = {
        {0.5f, {}, {200, 100, 200, 100}},
        {0.5f, Vec2{0, 0}, {50, 25, 200, 100}},
        {2, {}, target},
    };
    for (const auto& c : cases)
        EXPECT_TRUE(DialogOpenWipe::Step(target, c.part, c.origin) == c.open) << c.part;
}

TEST(OverlayOfAGame, EndsWithIt)
{
    // Declared outside the lambda, because the step that ends the game runs after the lambda has
    // returned and still needs it.
    std::unique_ptr<HeadlessGame> game;
    LeaveAtEachWait([&] {
        game = std::make_unique<HeadlessGame>();
        game->services.Get<IGameStateLoader>().LoadNewGame();
        // The talk holds its own share of the manager, so the manager is still there for the
        // waiting task when the game is destroyed.
        const auto dialogs = game->services.Share<IDialogManager>();
        return Scenario{Start([=]() -> Task<> { co_await dialogs->ShowById(100010); }), [&] { game.reset(); }};
    });
}

} // namespace

} // namespace Quillmere
