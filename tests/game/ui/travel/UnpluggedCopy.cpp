// The old game's copy lies on a disk that is unplugged for a moment.
#include "engine/base/Files.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/content/names/GameFolder.hpp"
#include "game/core/GameExit.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/dialogue/OwnWords.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/locations/LocationScreen.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/inventory/trade/ShopDeals.hpp"
#include "game/ui/menus/InGameMenu.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

class UnpluggedCopy : public testing::Test {
protected:
    UnpluggedCopy()
    {
        const Path save = TestSaves::ExtrasOf(SampleGame()) / "TestSaves" / "SAVE02.GAM"; // on the road of zone 1
        Read(flow.LoadSave(save.string()));
        Unplug();
    }
    ~UnpluggedCopy() override { PlugIn(); }

    void Unplug() { std::filesystem::rename(SampleGame(), elsewhere); }
    void PlugIn()
    {
        if (!std::filesystem::exists(elsewhere))
            return;
        std::filesystem::remove_all(SampleGame());
        std::filesystem::rename(elsewhere, SampleGame());
    }
    /// The files are listed, but nothing more can be read.
    void GiveNothing()
    {
        std::filesystem::create_directory(SampleGame());
        for (const std::string_view name : GameFolder::Required)
            WriteFile(SampleGame() / name, "");
    }
    /// Turns the pages until this has ended.
    template <class T>
    void Read(const Task<T>& task)
    {
        while (!task.IsDone()) {
            game.Tap("<Keyboard>/space");
            game.Play(0.5);
        }
        game.Play(1);
    }
    bool TurnPagesUntil(const std::function<bool()>& end)
    {
        for (int pages = 0; pages < 100 && !end(); pages++) {
            game.Tap("<Keyboard>/space");
            game.Play(1);
        }
        return end();
    }
    bool SaysThatItCantGoOn() const
    {
        const std::string words = UiTemplates::Format(UiTemplates::GameStopped).substr(0, 20);
        return !game.panel.Root()
                    .FindAll([&](const Ui::Element& one) { return one.Text().starts_with(words); })
                    .empty();
    }
    /// The party stands where it was, and the player reads why. He turns that page.
    bool SaysThatItStays()
    {
        game.Play(1);
        const bool isSaid = SaysThatItCantGoOn();
        game.Tap("<Keyboard>/space");
        return isSaid && !game.services.Get<GameExit>().IsWanted && session.Place.CurrentZone == 1 &&
               game.services.Get<IScreenNavigator>().Current() == game.services.Share<InGameScreen>();
    }

    HeadlessGame game{{}, 400, 300};
    IGameFlow& flow = game.services.Get<IGameFlow>();
    GameSession& session = game.services.Get<GameSession>();
    const Path elsewhere = SampleGame().string() + "-unplugged";
};

} // namespace

TEST_F(UnpluggedCopy, AWayThatCantBeGoneCanBeTriedAgain)
{
    const Location nextZone{.ZoneNumber = 2, .X = 10, .Y = 10};
    const auto way = flow.TransitionTo(nextZone);
    EXPECT_TRUE(SaysThatItStays());
    Read(way);
    PlugIn();
    Read(flow.TransitionTo(nextZone));
    EXPECT_EQ(session.Place.CurrentZone, 2);
}

TEST_F(UnpluggedCopy, MayBeThatOfAnotherGame)
{
    PlugIn();
    OrvResourceSettings::SetGamePath(elsewhere.string()); // in the settings that both share
    Read(flow.TransitionTo({.ZoneNumber = 2, .X = 10, .Y = 10}));
    EXPECT_EQ(session.Place.CurrentZone, 2);
}

TEST_F(UnpluggedCopy, WhoeverFindsNoZoneBehindTheWayIsBackWhereHeWas)
{
    GiveNothing();
    const SessionPlace here = session.Place;
    const auto way = flow.TransitionTo({.ZoneNumber = 2, .X = 10, .Y = 10});
    game.PlayUntil([&] { return way.IsDone(); });
    EXPECT_EQ(way.Result(), ZoneTransitionKind::Failed);
    EXPECT_TRUE(SaysThatItStays());
    EXPECT_EQ(session.Place.PositionX, here.PositionX);
    EXPECT_EQ(session.Place.PositionY, here.PositionY);
}

TEST_F(UnpluggedCopy, WhoeverIsSentElsewhereWaitsWhereHeWas)
{
    PlugIn();
    session.Teleport.Queue({.Location = {.ZoneNumber = 2, .X = 20, .Y = 20, .XOffset = 6, .YOffset = 20}});
    game.PlayUntil([&] { return flow.Busy(); });
    Unplug();
    EXPECT_TRUE(SaysThatItStays());
    PlugIn();
    EXPECT_TRUE(TurnPagesUntil([&] { return session.Place.CurrentZone == 2; }));
}

TEST_F(UnpluggedCopy, WhoeverStillReadsOfTheChapterIsBroughtThereLater)
{
    PlugIn();
    const Path inTheMine = TestSaves::ExtrasOf(SampleGame()) / "TestSaves" / "SAVE04.GAM";
    const Task<bool> way = flow.LoadSave(inTheMine.string());
    game.Play(2.5);
    Unplug();
    game.Tap("<Keyboard>/space");
    game.Play(1);
    EXPECT_TRUE(SaysThatItCantGoOn());
    PlugIn();
    Read(way);
    EXPECT_TRUE(way.Result());
}

TEST_F(UnpluggedCopy, AChapterWhoseScenesHavePlayedWaits)
{
    PlugIn();
    session.Progress.ChapterTransitionPending = 1;
    game.PlayUntil([&] { return session.Progress.ChapterTransitionPending == 0; });
    Unplug();
    EXPECT_TRUE(TurnPagesUntil([&] { return SaysThatItCantGoOn(); }));
    EXPECT_FALSE(game.services.Get<GameExit>().IsWanted);
    PlugIn();
    const LogLines log;
    EXPECT_TRUE(TurnPagesUntil([&] { return session.Progress.Chapter == 2; }));
    EXPECT_NE(log.Text().find("Loading book C21.BOK"), std::string::npos) << "its story is told after all";
}

TEST_F(UnpluggedCopy, TheNextChapterWaits)
{
    session.Progress.ChapterTransitionPending = 1;
    EXPECT_TRUE(SaysThatItStays());
    EXPECT_TRUE(SaysThatItStays()) << "once more";
    PlugIn();
    EXPECT_TRUE(TurnPagesUntil([&] { return session.Progress.Chapter == 2; }));
}

TEST_F(UnpluggedCopy, WhatIsSaidOnceAndWhoeverWaitsForAFightDoSoLater)
{
    const auto& fight = game.services.Get<IFightInView>();
    for (const char* const cell : {"1/11,15:20,20", "1/12,15:24,20"}) {
        SCOPED_TRACE(cell);
        const auto place = Sample::Place::Parse(cell, "test");
        session.Place.PositionX = place.X();
        session.Place.PositionY = place.Y();
        const auto step = [&] {
            session.Place.TileBoundaryCrossed = 1;
            game.services.Get<IHotspotService>().ActivateAtPartyPosition(place.X(), place.Y());
            game.Play(1);
        };
        step();
        EXPECT_TRUE(SaysThatItStays());
        EXPECT_FALSE(fight.FightInProgress());
        PlugIn();
        step();
        EXPECT_FALSE(SaysThatItCantGoOn());
        EXPECT_TRUE(session.Talk.DialogsPlaying > 0 || fight.FightInProgress());
        TurnPagesUntil([&] { return session.Talk.DialogsPlaying < 1; });
        game.Play(1); // the next words wait for the last ones
        Unplug();
    }
}

TEST_F(UnpluggedCopy, WhoeverSeesAFightAheadIsToldLater)
{
    for (const int member : session.Marching.ActivePartyIndices)
        session.Party.StatsOf(member)->at(static_cast<std::size_t>(ActorAttribute::Scouting)).Base = 100;
    const auto moths = Sample::Place::Parse("1/10,16:28,20", "test");
    session.Place.PositionX = moths.X();
    session.Place.PositionY = moths.Y();
    auto& triggers = game.services.Get<IHotspotService>();
    triggers.ActivateAtPartyPosition(moths.X(), moths.Y());
    EXPECT_TRUE(SaysThatItStays());
    PlugIn();
    EXPECT_FALSE(triggers.ActivateAtPartyPosition(moths.X(), moths.Y())) << "they wait ahead";
    game.Play(1);
    EXPECT_GT(session.Talk.DialogsPlaying, 0);
}

TEST_F(UnpluggedCopy, NobodySleepsWhereNobodyCanAsk)
{
    constexpr int copperPot = 3, beds = 129;
    PlugIn();
    session.Party.HurtActiveParty(20 * 256);
    const int gold = session.Progress.PartyGold;
    Forget(game.services.Get<ILocationScenePlayer>().RunAsync(1, copperPot));
    game.Play(2);
    Unplug();
    game.services.Get<LocationScreen>().PrimaryAction(beds);
    game.Play(5);
    EXPECT_TRUE(SaysThatItCantGoOn());
    EXPECT_EQ(session.Progress.PartyGold, gold);
}

TEST_F(UnpluggedCopy, NobodyBuysWhereNobodyCanAsk)
{
    constexpr int accepted = 260;
    session.Story.SetGlobalFlag(accepted, true); // the offer before
    const int gold = session.Progress.PartyGold = 5000;
    const RuntimeContainerPtr goods = session.Containers.GetRuntimeContainerAt(15, 1, 7);
    const DealTools tools{game.services.Share<GameSession>(), game.services.Share<IDialogManager>(), {}, {}};
    const Task<Deal> deal = ShopDeals::BuyAsync(tools, ShopDeals::Enter(session, goods), goods->Items.front(),
                                                {0, session.Containers.ActivePartyPacks().front(), {}});
    game.Play(1);
    EXPECT_TRUE(SaysThatItCantGoOn());
    Read(deal);
    EXPECT_EQ(session.Progress.PartyGold, gold);
}

TEST_F(UnpluggedCopy, ButtonsSayThatTheyCantDoIt)
{
    for (const char* button : {"#imagebutton_24", "#imagebutton_18", "#imagebutton_50"}) { // menu, camp, map
        game.hand.Click(button);
        EXPECT_TRUE(SaysThatItStays()) << button;
        game.Play(0.5);
    }
    PlugIn();
    game.hand.Click("#imagebutton_24");
    game.Play(1);
    EXPECT_EQ(game.services.Get<IScreenNavigator>().Current(), game.services.Share<InGameMenu>());
}

/// Else he clicks on "Save", nothing happens, and he closes the window.
TEST_F(UnpluggedCopy, TheMenuSaysThatItCantDoIt)
{
    PlugIn();
    game.hand.Click("#imagebutton_24");
    game.Play(1);
    Unplug();
    for (const char* button : {"#button_31", "#button_19", "#button_25", "#button_46"}) {
        game.hand.Click(button);
        game.Play(1);
        EXPECT_TRUE(SaysThatItCantGoOn()) << button;
        game.Tap("<Keyboard>/space");
        game.Play(0.5);
        EXPECT_EQ(game.services.Get<IScreenNavigator>().Current(), game.services.Share<InGameMenu>()) << button;
    }
}

/// Such as the title's words about a save.
TEST(UnpluggedAtTheTitle, TheFirstPageLeavesLaterOnesTheirStone)
{
    HeadlessGame game{{}, 400, 300};
    game.Finish(game.services.Get<IGameFlow>().ShowMainMenu());
    const auto dialogs = game.services.Share<IDialogManager>();
    const auto hasStone = [&](const Task<>& page) {
        game.Play(1);
        const bool isTextured(game.hand.Find("#OrvDialogChrome")->Resolved().backgroundImage);
        game.Tap("<Keyboard>/space");
        game.Finish(page);
        return isTextured;
    };
    const Path elsewhere = SampleGame().string() + "-unplugged";
    std::filesystem::rename(SampleGame(), elsewhere);
    EXPECT_FALSE(hasStone(SayThatItStops(dialogs)));
    std::filesystem::rename(elsewhere, SampleGame());
    EXPECT_TRUE(hasStone(SayThatItStops(dialogs)));
}

} // namespace Quillmere
