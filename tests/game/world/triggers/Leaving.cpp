/*
 * Calls a traveller away at the waits of something he is doing, and checks that nothing of it
 * clings to him where he arrives. Holding a key or Use begins the deed, Agree says yes to what
 * comes up, Leave starts another game, another zone or the title, and ExpectThatNothingHoldsHim
 * inspects the outcome. LeaveAtEachWait gets one function that prepares a fresh Traveller with his
 * scenario and one that checks him afterwards. Each pairing of a Deed with an End is a test of its
 * own.
 */
#include "engine/tasks/Wait.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/records/world/InteractionProfile.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/triggers/IWorldInteractionHandler.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LeaveAtEachWait.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

// East is 49152 here and becomes -16384 when it is cast to the session's signed 16 bits.
enum Heading { North = 0, East = 0xC000 };
enum class End { OtherGame, OtherZone, Title };

/// Somebody in the running game who says yes to everything, and is called away.
class Traveller {
public:
    Traveller(std::string_view from, Heading heading)
    {
        // The new game comes first and its place is then overwritten, before EnterWorld brings the
        // party into the world.
        game.services.Get<IGameStateLoader>().LoadNewGame();
        const auto place = Sample::Place::Parse(from, "test");
        session.Place.CurrentZone = static_cast<std::uint8_t>(place.zone);
        session.Place.PositionX = place.X();
        session.Place.PositionY = place.Y();
        session.Place.Rotation = static_cast<std::int16_t>(heading);
        game.Finish(flow.EnterWorld());
    }

    /// Until he is in a town, or has nothing to do for two seconds.
    Task<> Agree(CancelToken token)
    {
        return Start([this, token]() -> Task<> {
            Hand hand(game.panel); // without frames, for the flow waits itself
            // Resetting idle to zero is followed by the loop's own increment, so after something
            // to do five quiet rounds end the wait, while at the start it takes six.
            for (int idle = 0; idle < 6 && !game.services.Get<ILocationScenePlayer>().IsOpen(); idle++) {
                co_await NextUpdate(20, token);
                // Yes is looked for before the page, so a question is agreed to; Cancel is left
                // for pages and screens that offer no such answer.
                if (hand.Sees("Yes")) {
                    hand.Click("Yes");
                    idle = 0;
                } else if (hand.Sees("#OrvDialogPage") || !Shows(travel)) {
                    game.services.Get<InputLayerStack>().Dispatch({UiIntent::Cancel});
                    idle = 0;
                }
            }
        });
    }
    Task<> Use(std::string_view place)
    {
        const auto at = Sample::Place::Parse(place, "test");
        for (WorldEntity* const thing : world.Scene()->Root->FindAll<WorldEntity>(true)) {
            const auto lies = OrvCoordinateConverter::ToOrvXY(thing->Object().World().place);
            const auto* const row = InteractionProfileTable::Find(thing->Type());
            // Things without a row can't be used. The others have to lie within 900 units on both
            // axes, and exactly 900 still counts.
            if (!row || std::abs(lies.X - at.X()) > 900 || std::abs(lies.Y - at.Y()) > 900)
                continue;
            // The first handler with the behaviour of the row gets the thing. If there is none,
            // the search goes on with the next thing, and it throws once all are passed over.
            for (const auto& handler : game.services.Get<WorldInteractionHandlers>().All) {
                if (handler->Behavior() == row->Behavior)
                    return handler->HandleAsync(thing, true);
            }
        }
        throw Errors::NotFound(fmt::format("Nothing to click at {}.", place));
    }

    void Leave(End how)
    {
        // The departure runs on by itself, so Leave returns at once and the caller has to let the
        // game play on until he has arrived.
        Forget([this, how]() -> Task<> {
            co_await Until([this] { return !flow.Busy(); }); // he may just be on his way into the mine
            const Path save = TestSaves::ExtrasOf(SampleGame()) / "TestSaves" / "SAVE02.GAM";
            if (how == End::OtherGame)
                co_await flow.LoadSave(save.string());
            else if (how == End::OtherZone)
                co_await flow.TransitionTo(session.Place.CurrentZone == 2 ? Location{1, 10, 16, 20, 18}
                                                                          : Location{2, 20, 20, 8, 20});
            else
                co_await flow.ShowMainMenu();
        });
    }
    void ExpectThatNothingHoldsHim(End how)
    {
        const ScreenPtr goal = how == End::Title ? ScreenPtr(game.services.Share<MainMenu>()) : travel;
        // Turns at most 20 pages, half a second each. After these ten seconds a flow that is stuck
        // fails the checks below instead of keeping the test here for good.
        for (int pages = 0; pages < 20 && (flow.Busy() || !Shows(goal)); pages++) {
            game.Tap("<Keyboard>/space");
            game.Play(0.5);
        }
        // One more second gives anything left over from the deed time to show itself before the
        // checks.
        game.Play(1);
        EXPECT_TRUE(Shows(goal));
        EXPECT_FALSE(game.services.Get<ILocationScenePlayer>().IsOpen());
        EXPECT_FALSE(session.Talk.DialogsPlaying > 0);
        for (const char* left : {"#OrvDialogPage", "#screen-fade"})
            EXPECT_FALSE(game.hand.Sees(left)) << left;
        PartyMovement* const party = world.Party();
        // There must be no party at the title and there must be one everywhere else. The assertion
        // leaves the method when this fails, so the lines below can rely on the pointer.
        ASSERT_EQ(party == nullptr, how == End::Title);
        if (!party)
            return;
        EXPECT_EQ(Place(), session.Place.CurrentZone == 1 ? "1/10,16:20,18" : "2/20,20:8,20");
        if (how == End::OtherGame)
            EXPECT_EQ(session.Progress.GameTimeIn2Seconds, 57600) << "no step of the other party counts";
        // A copy from before the turn. The view has to change and the step has to succeed, which
        // shows that neither turning nor walking is still locked.
        const auto view = world.Camera()->Lens().rotation;
        party->TurnLeft();
        EXPECT_NE(world.Camera()->Lens().rotation, view);
        EXPECT_TRUE(party->MoveForward());
    }

    // Declared first because the references below and the travel screen are all taken from its
    // services.
    HeadlessGame game{{}, 160, 120};
    IGameFlow& flow = game.services.Get<IGameFlow>();
    GameSession& session = game.services.Get<GameSession>();
    WorldRuntime& world = game.services.Get<WorldRuntime>();

private:
    std::string Place() const
    {
        // Takes the rest within the tile and then divides it into cells. Where exactly in the cell
        // the party stands is lost, so the text can be compared with a plain place.
        const auto cell = [](int position) { return position % Sample::Place::TileSize / Sample::Place::CellSize; };
        return fmt::format("{}/{},{}:{},{}", session.Place.CurrentZone, session.Place.WorldX(), session.Place.WorldY(),
                           cell(session.Place.PositionX), cell(session.Place.PositionY));
    }
    bool Shows(const ScreenPtr& screen) const { return game.services.Get<ScreenNavigator>().Current() == screen; }

    const ScreenPtr travel = game.services.Share<InGameScreen>();
};

/// What somebody is about to do, and from where. Without a thing he walks on.
struct Deed {
    // Becomes the first part of the test's name, where GoogleTest accepts only letters, digits and
    // underscores.
    const char* name;
    std::string_view from;
    Heading heading;
    std::string_view thing;
};
// The first three are walks. In the other four he starts one or two cells from the thing: the pit
// at 26,20 is used from 25,20, the lock at 18,20 from 16,20.
const Deed Deeds[] = {
    {"Words", "1/10,16:12,14", North, ""},
    {"Town", "1/11,15:16,20", North, ""},
    {"Mine", "1/12,15:28,20", East, ""},
    {"Chest", "1/10,16:12,14", North, "1/10,16:14,14"},
    {"Lock", "2/20,20:16,20", East, "2/20,20:18,20"},
    {"Pit", "2/20,20:25,20", East, "2/20,20:26,20"},
    {"Trap", "2/20,20:28,24", East, "2/20,20:30,24"},
};

std::string NameOf(const std::tuple<Deed, End>& run)
{
    // Indexed by the value of End, so the order has to be the same as there. OtherZone is 1, which
    // makes the chest's test ChestForAnotherZone.
    constexpr const char* ends[] = {"AnotherGame", "AnotherZone", "TheTitle"};
    return fmt::format("{}For{}", std::get<Deed>(run).name, ends[static_cast<int>(std::get<End>(run))]);
}

class Left : public testing::TestWithParam<std::tuple<Deed, End>> {};

} // namespace

TEST_P(Left, InTheMiddle)
{
    const Deed& deed = std::get<Deed>(GetParam());
    const End end = std::get<End>(GetParam());
    std::optional<Traveller> traveller;
    Task<> answer;
    LeaveAtEachWait(
        [&] {
            // The old answer is dropped while the game it ran in still exists; only then does the
            // Traveller go and a new one take his place.
            answer = {};
            traveller.reset();
            traveller.emplace(deed.from, deed.heading);
            if (deed.thing.empty())
                traveller->game.Hold("<Keyboard>/w");
            else
                answer = traveller->Use(deed.thing);
            const auto agrees = std::make_shared<CancelSource>();
            return Scenario{traveller->Agree(agrees->Token()), [&, agrees] {
                                // Agree is stopped and the key released before he leaves, or he
                                // would go on confirming and walking where he arrives. The source
                                // of the token is held by value, since it has to outlive the
                                // function that prepares the run.
                                agrees->Cancel();
                                if (deed.thing.empty())
                                    traveller->game.LetGo("<Keyboard>/w");
                                traveller->Leave(end);
                            }};
        },
        [&] {
            traveller->ExpectThatNothingHoldsHim(end);
            // A walk never sets a task, and the empty one counts as done. After Use, the handler
            // has to have ended although its traveller was called away.
            EXPECT_TRUE(answer.IsDone()) << "or the next thing would never answer";
        });
}
// Seven deeds with three ends each make 21 tests.
INSTANTIATE_TEST_SUITE_P(, Left,
                         testing::Combine(testing::ValuesIn(Deeds),
                                          testing::Values(End::OtherGame, End::OtherZone, End::Title)),
                         [](const auto& info) { return NameOf(info.param); });
