/*
 * Presses the cheat keys in a headless game and watches what they do to the session and the
 * screens. The fixture puts in dialogs, riddles and packs that answer at once, loads a sample save
 * and then clears the pages shown so far. Tests hold the chord with K, click the numbered places
 * of the screen that opens, and read gold, chapter, health and story values. Two tests let
 * something happen while a cheat is waiting, to see that it behaves when the game has moved on.
 */
#include "game/assets/IResourceProviderService.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"

#include "game/locations/IPuzzleService.hpp"
#include "game/records/rules/ResourceConfig.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/menus/cheats/ChestCheatScreen.hpp"
#include "game/ui/menus/cheats/KnockKnockCheatScreen.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/ui/travel/map/OverheadMapScreen.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

constexpr int KindWord = 2400027, Locked = 2400028, Opened = 2400029, Wrong = 2400030, SkipChapter = 2400031;

/// Solves riddles, or doesn't.
struct Riddles final : IPuzzleService, OwnsFlows {
    // May be changed between two attempts, as it is read when the riddle is run.
    bool solves = true;
    std::vector<int> asked;
    // Runs while the cheat waits for the riddle. It does nothing by default, so it can be called
    // without a check.
    std::function<void()> meanwhile = [] {};

    Task<DarknessPtr> RunAsync(int puzzle) override
    {
        asked.push_back(puzzle);
        meanwhile();
        // A solved riddle gives an object and an unsolved one gives null. The caller learns the
        // outcome from that alone.
        co_return solves ? std::make_shared<Darkness>() : nullptr;
    }
};

/// Has the packs open until the test closes them.
struct Packs final : IPackVisits, OwnsFlows {
    // Has to be set before a container is opened, because calling an empty std::function throws.
    std::function<void(ContainerVisit)> opened;

    Task<> OpenMemberAsync(int) override { return {}; }
    Task<> OpenContainerAsync(ContainerVisit visit) override
    {
        // The visit is over as soon as the callback returns. What a cheat changes for the length
        // of the visit can thus be seen inside the callback and nowhere later.
        return Start([this, visit] { opened(visit); });
    }
    Task<bool> OpenLockAsync(LockVisit) override
    {
        return Start([] { return false; });
    }
    Task<int> OpenInFightAsync(int, FightVisit) override
    {
        return Start([] { return 0; });
    }
    Task<bool> OpenServiceAsync(PackService, std::shared_ptr<RuntimeContainer>) override
    {
        return Start([] { return false; });
    }
};

struct Cheats : testing::Test {
    explicit Cheats(bool knowsTheWord = true) : _knowsTheWord(knowsTheWord) {}

private:
    // Stands before the game on purpose: members are built in the order of their declaration, and
    // the setup callback given to the game reads this flag and the three services below.
    const bool _knowsTheWord;

protected:
    std::shared_ptr<ScriptedDialogs> dialogs = std::make_shared<ScriptedDialogs>();
    std::shared_ptr<Riddles> riddles = std::make_shared<Riddles>();
    std::shared_ptr<Packs> packs = std::make_shared<Packs>();
    HeadlessGame game{[this](Services& s) {
                          s.Put<IDialogManager>(dialogs);
                          s.Put<IPuzzleService>(riddles);
                          s.Put<IPackVisits>(packs);
                          if (!_knowsTheWord)
                              ReadNoWord();
                      },
                      400, 300};
    // Taken from the game's services, so it has to come after the game.
    GameSession& session = game.services.Get<GameSession>();

    // Loads SAVE02.GAM, as the number is padded to two digits. The pages are cleared last, so that
    // those shown while loading don't count in the tests.
    void SetUp() override
    {
        constexpr int onTheLakeRoad = 2;
        const Path save = TestSaves::ExtrasOf(SampleGame()) / "TestSaves" / fmt::format("SAVE{:02}.GAM", onTheLakeRoad);
        ASSERT_TRUE(game.Finish(game.services.Get<IGameFlow>().LoadSave(save.string())));
        game.Play(1);
        dialogs->Shown.clear();
    }

    static void ReadNoWord()
    {
        // The folder is remembered and put back after the config has been read, so that what
        // follows finds the game's files again.
        const std::string folder = OrvResourceSettings::GamePath();
        OrvResourceSettings::SetGamePath("");
        EXPECT_FALSE(OrvResourceSettings::Config().KnockKnock);
        OrvResourceSettings::SetGamePath(folder);
    }

    // Compares with the shared instance from the services, so it tells whether that very screen is
    // on top, not merely one of its type.
    template <class T>
    bool Shows()
    {
        return game.services.Get<ScreenNavigator>().Current() == game.services.Share<T>();
    }

    void HoldChord()
    {
        game.Hold("<Keyboard>/rightShift");
        game.Hold("<Keyboard>/leftAlt");
    }
    // Lets go of K too, so one call ends both the bare chord and the chord with K.
    void LetGo()
    {
        for (const char* const key : {"<Keyboard>/k", "<Keyboard>/leftAlt", "<Keyboard>/rightShift"})
            game.LetGo(key);
    }
    // The chord has to be down before K is. The second at the end gives the screen time to open.
    void OpenCentral()
    {
        HoldChord();
        game.Hold("<Keyboard>/k");
        LetGo();
        game.Play(1);
    }
    void Click(int place)
    {
        game.hand.Click(fmt::format("#button_{}", place));
        // Gives the click two frames to take effect before the test looks at the result.
        game.Frames(2);
    }
};

struct CheatsWithoutTheWord : Cheats {
    CheatsWithoutTheWord() : Cheats(false) {}
};

} // namespace

TEST_F(Cheats, CentralDoesWhatItsPlacesSay)
{
    // K without the chord comes first, to show that it's the combination that opens the screen.
    game.Tap("<Keyboard>/k");
    game.Play(1);
    EXPECT_TRUE(Shows<InGameScreen>()) << "the key alone does nothing";
    OpenCentral();
    ASSERT_TRUE(Shows<KnockKnockCheatScreen>());
    EXPECT_TRUE(game.hand.Sees(".cheat-central-caption"));

    const int gold = session.Progress.PartyGold;
    // Both clicks count: together they bring 10000.
    Click(129);
    Click(129);
    EXPECT_EQ(session.Progress.PartyGold, gold + 10000);

    const int chapter = session.Progress.Chapter;
    int goods = 0, chapterMeanwhile = 0;
    // Looks at the chapter during the visit. It is 9 while the goods are shown, and once the visit
    // is over the old chapter is back.
    packs->opened = [&](const ContainerVisit& visit) {
        goods = static_cast<int>(visit.Container->Items.size());
        chapterMeanwhile = session.Progress.Chapter;
    };
    Click(130);
    EXPECT_GT(goods, 0);
    EXPECT_EQ(chapterMeanwhile, 9);
    EXPECT_EQ(session.Progress.Chapter, chapter);

    Click(131);
    EXPECT_EQ(dialogs->Shown, std::vector{KindWord});

    const int member = session.Marching.ActivePartyIndices.front();
    // The party is hurt first, or healing would have nothing to change and the comparison with the
    // wounded value would fail.
    session.Party.HurtActiveParty(5 * 256);
    const int wounded = session.Party.EffectivePool(member);
    Click(133);
    EXPECT_GT(session.Party.EffectivePool(member), wounded);
    EXPECT_EQ(session.Party.EffectivePool(member), session.Party.EffectivePoolMax(member));

    Click(134);
    EXPECT_EQ(SpellBook::Count(*session.Party.KnownSpellsOf(member)), 48);

    Click(135);
    // Covers the fifteen values from 6480 to 6494.
    for (int town = 0; town < 15; town++)
        EXPECT_EQ(session.Story.GetGlobalValue(6480 + town), 1);

    Click(1);
    game.Play(1);
    EXPECT_TRUE(Shows<InGameScreen>());
}

// The chapter doesn't change on the click itself. Pages come first, and the loop closes them one
// after the other until the chapter rises, or gives up after 100.
TEST_F(Cheats, CentralGoesOnToTheNextChapter)
{
    const int chapter = session.Progress.Chapter;
    OpenCentral();
    Click(132);
    for (int pages = 0; pages < 100 && session.Progress.Chapter == chapter; pages++) {
        game.Tap("<Keyboard>/escape"); // through its books
        game.Play(1);
    }
    EXPECT_EQ(session.Progress.Chapter, chapter + 1);
}

TEST_F(CheatsWithoutTheWord, CentralStaysShut)
{
    OpenCentral();
    EXPECT_TRUE(Shows<InGameScreen>());
}

// On the map the length of the press matters: half a second does nothing, while 1.2 seconds bring
// the riddle. The chest opens if it is solved, and the map stays if it isn't.
TEST_F(Cheats, TheMapsChestWantsItsRiddleSolved)
{
    game.Finish(game.services.Get<OverheadMapScreen>().OpenAsync());
    const auto hold = [&](double seconds) {
        HoldChord();
        game.Hold("<Keyboard>/k");
        game.Play(seconds);
        LetGo();
        // Waits after the keys are up, so that the pages and the riddle have run before the test
        // looks.
        game.Play(1);
    };
    hold(0.5);
    EXPECT_TRUE(dialogs->Shown.empty()) << "too short";

    riddles->solves = false;
    hold(1.2);
    EXPECT_EQ(dialogs->Shown, (std::vector{Locked, Wrong}));
    EXPECT_EQ(riddles->asked, std::vector{1});
    EXPECT_TRUE(Shows<OverheadMapScreen>());

    riddles->solves = true;
    dialogs->Shown.clear();
    hold(1.2);
    EXPECT_EQ(dialogs->Shown, (std::vector{Locked, Opened}));
    ASSERT_TRUE(Shows<ChestCheatScreen>());

    dialogs->Shown.clear();
    // Neither the place on the screen nor the N key asks anything as long as the chord isn't held.
    Click(49);
    game.Tap("<Keyboard>/n");
    EXPECT_TRUE(dialogs->Shown.empty()) << "without the chord no chapter is skipped";
    // The chord stays down until the end of the test, so both presses of N below count.
    HoldChord();
    // An answer of 1 declines and 0 agrees. The question is asked first, and the chapter change is
    // marked as pending after agreement only.
    dialogs->OtherAnswer = 1;
    game.Tap("<Keyboard>/n");
    EXPECT_EQ(dialogs->Shown, std::vector{SkipChapter});
    EXPECT_EQ(session.Progress.ChapterTransitionPending, 0);
    dialogs->OtherAnswer = 0;
    game.Tap("<Keyboard>/n");
    EXPECT_EQ(session.Progress.ChapterTransitionPending, 1);
}

TEST_F(Cheats, TheMapsChestSkipsByItsKeyWhateverIsWritten)
{
    const auto page = game.services.Get<IResourceProviderService>().Load<const UserInterface>("REQ_CHET.DAT");
    // Takes the entry with action 49 off the loaded page before the screen opens. The N key has to
    // work without a line for it.
    std::erase_if(const_cast<UserInterface&>(*page).MenuEntries,
                  [](const UiElement& line) { return line.ActionId == 49; });
    // Started without waiting for its end, since the test has to press keys while the screen is
    // open.
    Forget(game.services.Get<ChestCheatScreen>().OpenWithCipherAsync());
    game.Play(1);
    ASSERT_TRUE(Shows<ChestCheatScreen>());
    HoldChord();
    game.Tap("<Keyboard>/n");
    EXPECT_EQ(dialogs->Shown.back(), SkipChapter);
}

TEST_F(Cheats, AnotherGameKnowsNothingOfThem)
{
    // Does what matters of loading another game: a new chapter, and the signal that a game was
    // loaded.
    const auto beginAnother = [&] {
        session.Progress.Chapter = 5;
        session.Loaded.Raise();
    };
    OpenCentral();
    // The other game begins while the chapter is raised for the visit. Putting the old chapter
    // back afterwards would spoil the new game, so 5 has to stay.
    packs->opened = [&](const ContainerVisit&) { beginAnother(); };
    Click(130);
    EXPECT_EQ(session.Progress.Chapter, 5);
    Click(1);
    game.Play(1);

    session.Progress.Chapter = 1;
    game.Finish(game.services.Get<OverheadMapScreen>().OpenAsync());
    // Here the other game begins during the riddle. It is solved, yet neither the page for an
    // opened chest nor any other may follow the first one.
    riddles->meanwhile = beginAnother;
    game.Finish(game.services.Get<ChestCheatScreen>().OpenWithCipherAsync());
    EXPECT_EQ(dialogs->Shown, std::vector{Locked});
}
