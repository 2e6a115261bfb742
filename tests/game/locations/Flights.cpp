/*
 * Sends the party away by teleport in the middle of a talk, and checks which rooms it sees, where
 * it ends up and what a flight costs. A dialogue callback queues a destination in the session; the
 * running visit takes it up after the talk, and the tests look at zone and position once the visit
 * has ended. The fare tests go round the rooms and ask TeleportScreen directly, whose task stays
 * open until somebody chooses.
 */
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/locations/LocationScreen.hpp"
#include "game/locations/flights/TeleportScreen.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/text/LanguagePack.hpp"
#include "game/text/UiStringLoader.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "tests/game/ui/travel/Journey.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/ScriptedResources.hpp"

using namespace Quillmere;

// Its tests load a saved game before they enter a room, since zone, position and pending teleport
// are read from that session.
class Flights : public Journey {
protected:
    /// Somebody in Fennel Cross sends the party away. Tells in which rooms it was.
    std::string SendTo(TeleportDestination destination)
    {
        const LogLines log;
        auto& places = game.services.Get<ILocationScenePlayer>();
        const Task<> visit = places.RunAsync(1, 1);
        game.Play(1);
        // Queues the flight while words are on show. The callback refers to this method's
        // parameter, so it has to be cleared before the method returns; cleared early, it also
        // keeps later words from queuing the flight again.
        dialogs->OnShown = [&](int) { session.Teleport.Queue(destination); };
        constexpr int juniper = 132, wayOut = 1;
        game.services.Get<LocationScreen>().PrimaryAction(juniper);
        game.Play(2);
        dialogs->OnShown = {};
        if (places.IsOpen())
            game.services.Get<LocationScreen>().PrimaryAction(wayOut);
        game.Finish(visit);
        game.Play(1);
        EXPECT_TRUE(game.services.Get<InGameScreen>().IsActiveAndEnabled());
        EXPECT_FALSE(places.IsOpen() || session.Teleport.Place());
        std::string rooms;
        for (const std::string& line : log.All()) {
            // Takes three characters after the phrase, enough for a room with one digit on each
            // side: a visit to 1/1 and then 5/1 gives "1/1 5/1 ".
            constexpr std::string_view arrival = "showing scene ";
            if (const auto at = line.find(arrival); at != line.npos)
                rooms += line.substr(at + arrival.size(), 3) + " ";
        }
        return rooms;
    }
};

TEST_F(Flights, EndTheFollowingOfARoad)
{
    Load(BeforeFennelCross);
    session.Place.IsAutoTravelling = true;
    SendTo({.Location = {.ZoneNumber = 1, .X = 11, .Y = 15, .XOffset = 16, .YOffset = 20}});
    // The goal lies on a road, so it is the flight itself, and not a lack of road, that has to end
    // the following.
    EXPECT_TRUE(world.Party()->StandsOnRoad());
    EXPECT_FALSE(session.Place.IsAutoTravelling);
}

/// A party that has flown to a town, left it, and is later sent into a room that has no place on the map.
TEST(PendingTeleport, ForgetsTheTownOnceThePartyHasLeftIt)
{
    PendingTeleport teleport;
    teleport.Queue({.Location = {.ZoneNumber = 3}, .GdsNumber = 12, .GdsLetter = 1});
    EXPECT_TRUE(teleport.TakeScene());
    EXPECT_EQ(teleport.ZoneOfTown(), 3);
    EXPECT_TRUE(teleport.TakeLocation());
    // Zone 255 means no place on the map, so neither 255 nor the old 3 may come back as the zone
    // of a town.
    teleport.Queue({.Location = {.ZoneNumber = 255}, .GdsNumber = 14, .GdsLetter = 2});
    EXPECT_EQ(teleport.ZoneOfTown(), std::nullopt);
}

TEST_F(Flights, LeadToARoomToAnotherZoneAndToBoth)
{
    constexpr int sceneOnly = 255, mine = 2;
    Load(BeforeFennelCross);
    const auto there = std::pair(session.Place.PositionX, session.Place.PositionY);
    // A room without a place: the party sees 5/1 and comes out where it went in.
    EXPECT_EQ(SendTo({.Location = {.ZoneNumber = sceneOnly}, .GdsNumber = 5, .GdsLetter = 1}), "1/1 5/1 ");
    EXPECT_EQ(session.Place.CurrentZone, 1);
    EXPECT_EQ(std::pair(session.Place.PositionX, session.Place.PositionY), there);

    const Location ladder{.ZoneNumber = mine, .X = 20, .Y = 20, .XOffset = 6, .YOffset = 20};
    EXPECT_EQ(SendTo({.Location = ladder}), "1/1 ");
    EXPECT_EQ(session.Place.CurrentZone, mine);

    const Location shore{.ZoneNumber = 1, .X = 10, .Y = 16, .XOffset = 18, .YOffset = 20};
    // Both at once: room 5/1 is shown, and afterwards the party stands at X 10 in zone 1, though
    // it had set out from zone 2.
    EXPECT_EQ(SendTo({.Location = shore, .GdsNumber = 5, .GdsLetter = 1}), "1/1 5/1 ");
    EXPECT_EQ(session.Place.CurrentZone, 1);
    EXPECT_EQ(session.Place.WorldX(), 10);
}

/// Two talks, one after the other, and then the ways out.
TEST_F(Flights, AreNotForgottenWhenSomebodyTakesThePartyAlong)
{
    constexpr int sceneOnly = 255, mine = 2, juniper = 132, wayOut = 1;
    // Names a place as well as a room. The talks after it name a room alone, and must not wipe out
    // this place.
    const TeleportDestination flight{.Location = {.ZoneNumber = mine, .X = 20, .Y = 20, .XOffset = 6, .YOffset = 20},
                                     .GdsNumber = 1,
                                     .GdsLetter = 1};
    const TeleportDestination toTheInn{.Location = {.ZoneNumber = sceneOnly}, .GdsNumber = 1, .GdsLetter = 3, .Id = 14};
    Load(BeforeFennelCross);
    const Task<> visit = game.services.Get<ILocationScenePlayer>().RunAsync(1, 1);
    game.Play(1);
    LocationScreen& room = game.services.Get<LocationScreen>();
    for (const TeleportDestination& to : {flight, toTheInn, toTheInn}) {
        // The first round lands in 1/1 again; the other two go to 1/3 and come back by its way
        // out, so that the next press finds the juniper.
        dialogs->OnShown = [&](int) { session.Teleport.Queue(to); };
        room.PrimaryAction(juniper);
        game.Play(2);
        dialogs->OnShown = {};
        EXPECT_FALSE(session.Teleport.HasScene()) << "the party is there";
        // The story counts the party in zone 2 while it is still indoors.
        EXPECT_EQ(session.Story.GetGlobalValue(GlobalKeys::Zone), mine);
        if (to.Id == toTheInn.Id) {
            room.PrimaryAction(wayOut);
            game.Play(2);
        }
    }
    room.PrimaryAction(wayOut);
    game.Finish(visit);
    EXPECT_EQ(session.Place.CurrentZone, mine) << "the flight is paid";
}

TEST_F(Flights, BeginAtAnAltarToo)
{
    constexpr int sceneOnly = 255, lampHouse = 5, altar = 128, menu = 100093, leave = 3, wayOut = 1;
    Load(BeforeFennelCross);
    const Task<> visit = game.services.Get<ILocationScenePlayer>().RunAsync(1, lampHouse);
    game.Play(1);
    LocationScreen& room = game.services.Get<LocationScreen>();
    // Answers the altar's menu with its way out, so that the talk ends and the flight can begin.
    dialogs->Answers[menu] = leave;
    dialogs->OnShown = [&](int) {
        session.Teleport.Queue({.Location = {.ZoneNumber = sceneOnly}, .GdsNumber = 5, .GdsLetter = 1});
    };
    room.PrimaryAction(altar);
    game.Play(2);
    dialogs->OnShown = {};
    EXPECT_FALSE(session.Teleport.HasScene()) << "the party is there";
    room.PrimaryAction(wayOut);
    game.Finish(visit);
}

// Opens the map of flights in a new game, without a visit to a room.
class FlightFares : public testing::Test {
protected:
    FlightFares() { game.services.Get<IGameStateLoader>().LoadNewGame(); }
    Task<int> Ask()
    {
        const Task<int> choice =
            game.services.Get<TeleportScreen>().AskAsync({.From = 1, .To = {2, 3}, .BaseFare = 100, .FarePerUnit = 10});
        game.Play(1);
        return choice;
    }

    HeadlessGame game;
};

TEST_F(FlightFares, AFingerSeesTheFareUntilItIsLifted)
{
    const Task<int> choice = Ask();
    game.finger.PointAt("#hotspot_130");
    game.finger.Press();
    game.Play(0.2);
    // 100 to start and 10 for each of 69 units make 790, which is 79 crowns at ten to the crown.
    EXPECT_TRUE(game.hand.Sees("79 crowns"));
    // Lifting the finger is what chooses, and hotspot 130 stands for temple 130 - 128 = 2.
    game.finger.Release();
    EXPECT_EQ(game.Finish(choice), 2);
}

/// A click turns the priest's last page, and the map opens with a temple under the pointer.
TEST_F(FlightFares, ArePaidByNobodyWhoOnlyReadsOn)
{
    const Task<int> before = Ask();
    game.hand.PointAt("#hotspot_130");
    game.Tap("<Keyboard>/escape");
    game.Finish(before);
    game.Finish(game.services.Get<TeleportScreen>().CloseAsync());
    game.Play(1);
    const auto click = [&] {
        game.hand.Press();
        game.hand.Release();
    };
    click();
    const Task<int> choice = game.services.Get<TeleportScreen>().AskAsync({.From = 1, .To = {2, 3}});
    // These clicks come 0.35 seconds apart, on the heels of the one before the map opened, and
    // must not buy a flight. After a second without a click, the next one does.
    for (int i = 0; i < 2; i++) {
        game.Play(0.35);
        click();
    }
    game.Play(1);
    EXPECT_FALSE(choice.IsDone());
    click();
    EXPECT_EQ(game.Finish(choice), 2);
}

TEST_F(FlightFares, AFingerMayStay)
{
    const Task<int> choice = Ask();
    game.finger.Click("Stay");
    // 0 is no temple: the party stays.
    EXPECT_EQ(game.Finish(choice), 0);
}

TEST_F(FlightFares, GiveWayToALongCaption)
{
    const LanguagePack::Texts german{{"base:uistring:money.teleport_cost_label", "Fahrpreis:"}};
    ScriptedResources noOverrides;
    UiStringLoader::Install(noOverrides, LanguagePack("de", german), Logger("Loader"));
    const Task<int> choice = Ask();
    game.hand.PointAt("#hotspot_130");
    game.Play(0.2);
    EXPECT_LT(game.hand.Find("Fahrpreis:")->Bound().Right(), game.hand.Find("79 crowns")->Bound().x);
}
