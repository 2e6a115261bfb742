// The disk with the old game's copy is unplugged while one plays: the archives are in memory, so nobody notices.
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/locations/LocationScreen.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

// The constructor loads a save while the directory still exists and then renames it away, so the
// test bodies run without it. The destructor puts it back, because the next test's constructor
// needs it to load its own save.
class UnpluggedCopy : public testing::Test {
protected:
    UnpluggedCopy()
    {
        const Path save = TestSaves::ExtrasOf(SampleGame()) / "TestSaves" / "SAVE02.GAM"; // on the road of zone 1
        Read(flow.LoadSave(save.string()));
        Unplug();
    }
    ~UnpluggedCopy() override { PlugIn(); }

    // The new name differs only in its ending, so it lies beside the old one and the rename stays
    // on one file system, as it must for a directory.
    void Unplug() { std::filesystem::rename(SampleGame(), elsewhere); }
    void PlugIn()
    {
        // Without this check, a failed or repeated plugging in would go on to delete the only
        // copy.
        if (!std::filesystem::exists(elsewhere))
            return;
        // A directory that has appeared under the old name meanwhile would make the rename fail if
        // it holds anything.
        std::filesystem::remove_all(SampleGame());
        std::filesystem::rename(elsewhere, SampleGame());
    }
    /// Turns the pages until this has ended.
    template <class T>
    void Read(const Task<T>& task)
    {
        // The loop ends only with the task, so this is for tasks that need nothing but time and
        // turned pages.
        while (!task.IsDone()) {
            game.Tap("<Keyboard>/space");
            game.Play(0.5);
        }
        game.Play(1);
    }
    bool TurnPagesUntil(const std::function<bool()>& end)
    {
        // The condition is asked before each page, so nothing is tapped if it already holds. After
        // 100 pages the last call decides whether it failed.
        for (int pages = 0; pages < 100 && !end(); pages++) {
            game.Tap("<Keyboard>/enter");
            game.Play(1);
        }
        return end();
    }

    // The order of the members matters: the two references come out of game's services, and
    // elsewhere must exist before the constructor's body renames.
    HeadlessGame game{{}, 400, 300};
    IGameFlow& flow = game.services.Get<IGameFlow>();
    GameSession& session = game.services.Get<GameSession>();
    const Path elsewhere = SampleGame().string() + "-unplugged";
};

} // namespace

TEST_F(UnpluggedCopy, ZonesChaptersAndSavesOpen)
{
    Read(flow.TransitionTo({.ZoneNumber = 2, .X = 10, .Y = 10}));
    EXPECT_EQ(session.Place.CurrentZone, 2);
    session.Progress.ChapterTransitionPending = 1;
    // Waiting also for Busy to end keeps the main menu from being asked for in the middle of the
    // chapter's pages.
    EXPECT_TRUE(TurnPagesUntil([&] { return session.Progress.Chapter == 2 && !flow.Busy(); }));
    Read(flow.ShowMainMenu());
    const Path inTheMine = TestSaves::ExtrasOf(SampleGame()) / "TestSaves" / "SAVE04.GAM";
    const Task<bool> way = flow.LoadSave(inTheMine.string());
    Read(way);
    EXPECT_TRUE(way.Result());
}

TEST_F(UnpluggedCopy, ANewGameBegins)
{
    Read(flow.StartNewGame(false));
    EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<InGameScreen>());
    EXPECT_FALSE(session.SavedAt());
}

TEST_F(UnpluggedCopy, TalksAndFightsBegin)
{
    const auto& fight = game.services.Get<IFightInView>();
    for (const char* const cell : {"1/11,15:20,20", "1/12,15:24,20"}) {
        SCOPED_TRACE(cell);
        const auto place = Sample::Place::Parse(cell, "test");
        session.Place.PositionX = place.X();
        session.Place.PositionY = place.Y();
        session.Place.TileBoundaryCrossed = 1;
        game.services.Get<IHotspotService>().ActivateAtPartyPosition(place.X(), place.Y());
        game.Play(1);
        EXPECT_TRUE(session.Talk.DialogsPlaying > 0 || fight.FightInProgress());
        // A talk left open would satisfy the expectation for the second cell by itself.
        TurnPagesUntil([&] { return session.Talk.DialogsPlaying < 1; });
        game.Play(1);
    }
}

TEST_F(UnpluggedCopy, AnInnAsks)
{
    constexpr int copperPot = 3, beds = 129;
    session.Party.HurtActiveParty(20 * 256);
    const int gold = session.Progress.PartyGold;
    Forget(game.services.Get<ILocationScenePlayer>().RunAsync(1, copperPot));
    game.Play(2);
    game.services.Get<LocationScreen>().PrimaryAction(beds);
    game.Play(5);
    // Unchanged gold together with a playing dialog means that the question is still open and
    // nothing has been paid.
    EXPECT_EQ(session.Progress.PartyGold, gold);
    EXPECT_GT(session.Talk.DialogsPlaying, 0);
}

TEST_F(UnpluggedCopy, ButtonsWork)
{
    game.hand.Click("#imagebutton_24");
    game.Play(1);
    EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<InGameMenu>());
}

} // namespace Quillmere
