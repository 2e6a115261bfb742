/*
 * Sets events against each other in a running game, such as a queued teleport, a fight, a
 * dialogue, an open map or a party brought down, and checks which comes first and what becomes of
 * the other. A test loads a sample game, raises one event by writing to the session or the fight
 * stub, raises the next before the first has run its course, and then plays on. The order of those
 * lines is the test itself: a call that plays even a few frames between two of them would let the
 * first event finish alone. The fixture holds the setups that several tests share.
 */
#include "engine/tasks/Completion.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/rules/ChapterTransition.hpp"
#include "game/rules/PartyDownState.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/spells/CastScreen.hpp"
#include "game/ui/travel/CameraLift.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/ui/travel/map/OverheadMapScreen.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/triggers/IHotspotService.hpp"
#include "sample/world/Place.hpp"
#include "tests/game/ui/travel/Journey.hpp"

namespace Quillmere {

namespace {

/// Several things want to happen to the party at once.
class Meetings : public Journey {
protected:
    static constexpr int Mine = 2;

    // Puts the teleport in the queue without playing a frame. The zone is unchanged when this
    // returns, so a caller can still raise something else first.
    void SendIntoTheMine()
    {
        session.Teleport.Queue(
            {.Location = {.ZoneNumber = Mine, .X = 20, .Y = 20, .XOffset = 16, .YOffset = 20}, .Id = 1});
    }
    /// East of the party there is a pit.
    void StandBesideAPit()
    {
        Load(InTheMine);
        const auto edge = Sample::Place::Parse("2/20,20:25,20", "test");
        session.Place.PositionX = edge.X();
        session.Place.PositionY = edge.Y();
        // A full turn is 0x10000, so this is a quarter turn the negative way. It faces east, where
        // PositionX grows.
        session.Place.Rotation = -0x4000;
        // The lines above write plain session fields. This brings the world's party in line with
        // them before a test makes it walk.
        world.Party()->SyncToCamera();
    }
    void OpenTheMap()
    {
        game.Tap("<Keyboard>/m");
        WaitFor<OverheadMapScreen>();
    }
};

} // namespace

TEST_F(Meetings, AFightIsFoughtBeforeOneGoesElsewhere)
{
    Load(OnTheLakeRoad);
    fight->isOn = true;
    SendIntoTheMine(); // as its first words may do
    game.Play(2);
    // Two seconds with the fight on must not carry out the teleport. Reaching the mine afterwards,
    // without a second request, shows that it was held back and not dropped.
    EXPECT_NE(session.Place.CurrentZone, Mine);
    fight->isOn = false;
    game.PlayUntil([&] { return session.Place.CurrentZone == Mine; });
}

TEST_F(Meetings, WhoWantsToCastOrRestJustAsATownBeginsDoesSoBefore)
{
    const auto tap = [&](const char* key, const char* screen) {
        game.Tap(fmt::format("<Keyboard>/{}", key));
        game.PlayUntil([&] { return game.hand.Sees(screen); });
        // Seeing the screen once is not enough. The two extra seconds give a town that comes late
        // the time to push it aside.
        game.Play(2);
    };
    for (const bool isOnTheMap : {false, true}) {
        // Two screens on the road and one on the map make three rounds, and every round loads the
        // game afresh.
        for (const auto& [key, screen] : {std::pair("c", "#CastScreen"), {"e", "#CampMenu"}}) {
            if (isOnTheMap && *key == 'c')
                continue; // nobody casts there
            SCOPED_TRACE(fmt::format("{}{}", screen, isOnTheMap ? " on the map" : ""));
            Load(OnTheLakeRoad);
            if (isOnTheMap)
                tap("m", "#OverheadMapScreen");
            // The town is queued first and the key tapped right after it, yet the screen of the
            // key has to win.
            session.Teleport.Queue({.Location = {1, 12, 16, 20, 18}, .GdsNumber = 1, .GdsLetter = 2, .Id = 1});
            tap(key, screen);
            EXPECT_FALSE(game.hand.Sees("#LocationScreen"));
            // Closing that screen is all the waiting town needs. Nothing is queued a second time.
            tap("escape", "#LocationScreen");
        }
    }
}

TEST_F(Meetings, ATownWaitsForTheAnswerWhetherThePlaceIsMarked)
{
    Load(OnTheLakeRoad);
    session.SetSaveLocation(game.services.Get<SaveGameDirectoryService>().EnsureDefaultDirectory(), 1);
    Completion<> answer;
    // The dialogue stub waits for this task before it replies, so the question stays open until
    // answer.Set().
    dialogs->Thinking = answer.AsTask();
    session.Teleport.Queue({.Location = {1, 12, 16, 20, 18}, .GdsNumber = 1, .GdsLetter = 2, .Id = 1});
    game.Tap("<Keyboard>/b");
    game.Play(2);
    EXPECT_FALSE(game.hand.Sees("#LocationScreen"));
    answer.Set();
    game.PlayUntil([&] { return game.hand.Sees("#LocationScreen"); });
}

TEST_F(Meetings, WhatIsLeftBehindCanBeSortedOutBeforeOneGoes)
{
    Load(OnTheLakeRoad);
    constexpr std::uint8_t key = 63;
    // Something on the ground pile is what brings up the inventory before the journey. The test
    // leaves the item there, so closing the menu is enough to set off.
    session.Containers.GroundPile()->Items.push_back(
        std::make_shared<RuntimeItem>(RuntimeItem{.ObjectId = key, .Variable = 1}));
    SendIntoTheMine();
    WaitFor<InventoryMenu>();
    game.Play(2);
    EXPECT_NE(session.Place.CurrentZone, Mine);
    game.Tap("<Keyboard>/escape");
    game.PlayUntil([&] { return session.Place.CurrentZone == Mine; });
}

TEST_F(Meetings, NewsIsToldWhereOneArrives)
{
    constexpr int playsBetter = 2100016;
    Load(OnTheLakeRoad);
    std::vector<int> zones;
    // The zone is noted at the moment the words are shown. Looking at it after the five seconds
    // would give the mine even if they had been spoken on the road.
    dialogs->OnShown = [&](int id) {
        if (id == playsBetter)
            zones.push_back(session.Place.CurrentZone);
    };
    session.Party.ModifyStatOf(session.Marching.ActivePartyIndices[0], ActorAttribute::Barding, 512,
                               StatChangeMode::Absolute);
    SendIntoTheMine();
    game.Play(5);
    // Exactly one entry is expected, so the news may neither come before the journey nor be told
    // twice.
    EXPECT_EQ(zones, std::vector{Mine});
}

TEST_F(Meetings, WhoIsSentElsewhereOnTheMapGoesAtOnce)
{
    Load(OnTheLakeRoad);
    OpenTheMap();
    SendIntoTheMine();
    // Unlike a fight, an open map does not hold the teleport back, and it gives way to the travel
    // screen on arrival.
    game.PlayUntil([&] { return session.Place.CurrentZone == Mine; });
    WaitFor<InGameScreen>();
}

TEST_F(Meetings, WhoIsTiredOnTheMapIsTold)
{
    constexpr int hour = 1800;
    Load(OnTheLakeRoad);
    const auto callsForRest = [&] {
        // Taking the list and leaving it empty makes each call count just the prompts since the
        // last one.
        return std::ranges::count(std::exchange(dialogs->Shown, {}), UpkeepEngine::RestPromptDialog);
    };
    OpenTheMap();
    // Seventeen hours without rest and the one added below make eighteen, which brings the first
    // prompt.
    session.Progress.LastRestTicks = session.Clock.Ticks() - 17 * hour;
    session.Clock.Advance(hour);
    game.Play(1);
    EXPECT_EQ(callsForRest(), 1);
    fight->isOn = true; // nobody listens
    // These are the hours 19, 20 and 21. No frame is played while the fight is on, so the three
    // calls have to be kept and shown after it.
    session.Clock.AdvanceHours(3);
    fight->isOn = false;
    game.Play(3);
    EXPECT_EQ(callsForRest(), 3) << "once for each hour";
}

TEST_F(Meetings, AMapThatAFightHasClosedStaysShutInAnotherGame)
{
    Load(OnTheLakeRoad);
    OpenTheMap();
    fight->isOn = true;
    WaitFor<InGameScreen>();
    // A map that a fight has closed opens again when the fight ends. The flag is cleared only
    // after the main menu is up, so what remains of that wish would show in the next game.
    game.Finish(flow.ShowMainMenu());
    fight->isOn = false;
    Load(OnTheLakeRoad);
    game.Play(2);
    EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<InGameScreen>());
}

TEST_F(Meetings, WhoGoesElsewhereAfterAFightFindsNoMapThere)
{
    Load(OnTheLakeRoad);
    OpenTheMap();
    fight->isOn = true;
    WaitFor<InGameScreen>();
    // The dialogue begins before the fight ends, which leaves no gap in which the map could open
    // again on the old spot.
    Connection words = session.Talk.DialogsPlaying.Begin(); // the last ones of the fight
    fight->isOn = false;
    game.Finish(flow.TransitionTo({.ZoneNumber = Mine, .X = 20, .Y = 20, .XOffset = 16, .YOffset = 20}));
    // Now neither fight nor words stand in the way, and the map must still stay shut because the
    // party has moved on.
    words.End();
    game.Play(2);
    EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<InGameScreen>());
}

TEST_F(Meetings, AMapThatAFightHasClosedOpensAgainOnceTheyAreOutOfATown)
{
    for (const char* const place : {"1/10,16:18,22", "1/12,14:18,17"}) { // a house's door, and a gate with a walk
        SCOPED_TRACE(place);
        Load(BeforeFennelCross);
        OpenTheMap();
        fight->isOn = true;
        WaitFor<InGameScreen>();
        // No frame is played between the end of the fight and the hotspot, so the town starts
        // before the map has had its chance to return.
        fight->isOn = false;
        const auto door = Sample::Place::Parse(place, "test");
        session.Place.PositionX = door.X();
        session.Place.PositionY = door.Y();
        game.services.Get<IHotspotService>().ActivateAtPartyPosition(door.X(), door.Y());
        game.PlayUntil([&] { return game.hand.Sees("#LocationScreen"); });
        // Time enough for the map to come up over the town if its return did not wait.
        game.Play(3);
        EXPECT_TRUE(game.hand.Sees("#LocationScreen"));
        EXPECT_FALSE(game.hand.Sees("#OverheadMapScreen"));
        game.Tap("<Keyboard>/escape");
        // Nobody presses the map key here. The map returns by itself once the town is left.
        WaitFor<OverheadMapScreen>();
    }
}

TEST_F(Meetings, WhoIsDownIsSentNowhere)
{
    Load(OnTheLakeRoad);
    SendIntoTheMine();
    // Enough harm to bring the whole party down. The teleport is already in the queue, and the
    // fall still goes first.
    session.Party.HurtActiveParty(1000 * 256);
    WaitFor<MainMenu>();
    EXPECT_EQ(session.Place.CurrentZone, 1);
    EXPECT_EQ(dialogs->Shown.back(), PartyDownStates::NoticedDialogId);
}

TEST_F(Meetings, WhoFallsInATownIsSentNowhere)
{
    constexpr int theCross = 1;
    Load(BeforeFennelCross);
    // The scene goes on until somebody leaves it, so its task is let run. Awaiting it here would
    // block the test before the escape key below.
    Forget(game.services.Get<ILocationScenePlayer>().RunAsync(theCross, 1));
    game.PlayUntil([&] { return game.hand.Sees("#LocationScreen"); });
    game.Play(2);
    session.Party.HurtActiveParty(1000 * 256);
    SendIntoTheMine();
    game.Tap("<Keyboard>/escape");
    WaitFor<MainMenu>();
    EXPECT_EQ(session.Place.CurrentZone, 1);
    EXPECT_EQ(dialogs->Shown.back(), PartyDownStates::NoticedDialogId);
}

/// A slow frame hears the step and the key together.
TEST_F(Meetings, NoMenuOpensOverAPit)
{
    StandBesideAPit();
    game.Play(0.5);
    // Four steps at most: if the sample's pit lay elsewhere, the assertion below would fail
    // instead of the loop running on.
    for (int steps = 0; steps < 4 && !world.Party()->Steps().OverPit; steps++)
        world.Party()->MoveForward();
    ASSERT_TRUE(world.Party()->Steps().OverPit);
    constexpr int options = 24;
    // Called straight after the step with no frame between, so the party already stands over the
    // pit but has not begun to fall.
    game.services.Get<InGameScreen>().PrimaryAction(options);
    game.Play(0.5);
    EXPECT_NE(session.Progress.PartyDeathState, 0) << "it falls";
    EXPECT_EQ(game.services.Get<ScreenNavigator>().Current(), game.services.Share<InGameScreen>())
        << "a lost game can't be saved";
}

TEST_F(Meetings, AFightEndsTheLookFromAbove)
{
    Load(OnTheLakeRoad);
    const Vec3 before = Lens().position;
    CameraLift::Request(session);
    game.Play(3);
    ASSERT_GT(Lens().position.y, before.y + 1);
    fight->isOn = true;
    // The comparison below is exact, so the view has to drop back within two frames and cannot
    // sink as slowly as it rose.
    game.Frames(2);
    EXPECT_EQ(Lens().position, before);
}

TEST_F(Meetings, WhoFallsAtTheEndOfAChapterSeesTheNextOne)
{
    Load(OnTheLakeRoad);
    OpenTheMap();
    const int next = session.Progress.Chapter + 1;
    session.Party.HurtActiveParty(1000 * 256);
    session.Progress.ChapterTransitionPending = ChapterTransition::AdvanceRequest;
    // Escape skips whatever is on show. The bound is 300 rounds of half a second, and waiting for
    // the flow as well keeps the test from looking in the middle of the change.
    for (int i = 0; i < 300 && (session.Progress.Chapter != next || flow.Busy()); i++) {
        game.Tap("<Keyboard>/escape");
        game.Play(0.5);
    }
    EXPECT_EQ(session.Progress.Chapter, next);
    WaitFor<InGameScreen>();
    EXPECT_EQ(std::ranges::count(dialogs->Shown, PartyDownStates::NoticedDialogId), 0);
}

TEST_F(Meetings, AViewThatTurnsDoesSoWhileAFightBegins)
{
    Load(OnTheLakeRoad);
    PartyPlace& party = world.Party()->Place();
    // An eighth of a turn ahead, wrapped to 16 bits: from 0xF000 it would give 0x1000.
    party.SwingYaw = Wrap<std::uint16_t>(party.Heading() + 0x2000); // as at a bend of the road
    fight->isOn = true;
    game.Play(1);
    EXPECT_FALSE(party.SwingYaw);
}

TEST_F(Meetings, AFightAndWordsComeBeforeAFall)
{
    const auto stepOverThePit = [&] {
        StandBesideAPit();
        for (int steps = 0; steps < 4 && !world.Party()->Steps().OverPit; steps++)
            world.Party()->MoveForward();
        // A failed ASSERT leaves this lambda and not the test, so the lines after the call would
        // still run.
        ASSERT_TRUE(world.Party()->Steps().OverPit);
        fight->isOn = true;
        game.Play(1);
        EXPECT_FALSE(world.Party()->IsFalling());
    };
    stepOverThePit();
    fight->isOn = false;
    // Begun before the next frame, so that the words take over from the fight without a gap in
    // which the party could fall.
    Connection words = session.Talk.DialogsPlaying.Begin();
    game.Frames(2);
    EXPECT_FALSE(world.Party()->IsFalling()) << "what stands there is read first";
    words.End();
    game.Frames(2);
    EXPECT_TRUE(world.Party()->IsFalling());
    game.Finish(flow.ShowMainMenu());

    stepOverThePit();
    // Moved while the fight is still on. Once it ends, the fall has to be judged by where the
    // party stands now and not by where it stepped.
    session.Place.PositionX -= 4 * Sample::Place::CellSize; // the party has fled
    world.Party()->SyncToCamera();
    fight->isOn = false;
    game.Play(1);
    EXPECT_EQ(session.Progress.PartyDeathState, 0);
}

} // namespace Quillmere
