/*
 * Walks the party through the made-up land with the means a player has: keys, arrows on the screen
 * and a pad. TurnTo repeats a turn until a heading is met, and WalkTo lets the game play until
 * IsAt is true, while whatever the test holds down does the moving. The tests in the mine set the
 * place by hand instead and call SyncToCamera before they press a key.
 */
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/world/model/rules/Pits.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "sample/world/Place.hpp"
#include "tests/game/ui/travel/Journey.hpp"

namespace Quillmere {

namespace {

class LongWay : public Journey {
protected:
    static constexpr int North = 0, East = 0xC000, South = 0x8000;

    // A square around the place, 800 to each side with the border included: for an X of 10000,
    // that is 9200 to 10800.
    bool IsAt(std::string_view place) const
    {
        const auto at = Sample::Place::Parse(place, "test");
        return std::abs(session.Place.PositionX - at.X()) <= 800 && std::abs(session.Place.PositionY - at.Y()) <= 800;
    }
    // Presses nothing itself, so a key, an arrow or a stick must be held before the call.
    void WalkTo(std::string_view place)
    {
        game.PlayUntil([&] { return IsAt(place); });
    }
    // Looks at the heading before each turn, so it may not turn at all, and it stops after 16. The
    // cast is needed because the session may hold East as -16384, which is 0xC000 again without
    // the sign.
    void TurnTo(int heading, const std::function<void()>& turn)
    {
        for (int i = 0; i < 16 && static_cast<std::uint16_t>(session.Place.Rotation) != heading; i++) {
            turn();
            game.Play(0.5);
        }
        ASSERT_EQ(static_cast<std::uint16_t>(session.Place.Rotation), heading);
    }

    GameSession& session = game.services.Get<GameSession>();
};

} // namespace

/// With all that one can walk with.
TEST_F(LongWay, LeadsFromTheBoatToTheTown)
{
    game.Finish(flow.StartNewGame(false));
    game.Play(1);
    // By keys round the chest to the road
    TurnTo(North, [&] { game.Tap("<Keyboard>/a"); });
    game.Hold("<Keyboard>/s");
    WalkTo("1/10,16:12,12");
    game.LetGo("<Keyboard>/s");
    TurnTo(East, [&] { game.Tap("<Keyboard>/d"); });
    // At most 20 steps, so a party that misses the road fails at the check below and doesn't walk
    // on for ever.
    for (int i = 0; i < 20 && !world.Party()->StandsOnRoad(); i++) {
        game.Tap("<Keyboard>/w");
        game.Play(0.5);
    }
    game.hand.Click("#toggle_19");
    ASSERT_TRUE(session.Place.IsAutoTravelling);

    // By the arrows on the screen over the bridge
    const int hour = session.Clock.HourOfDay();
    TurnTo(South, [&] { game.hand.Click("#imagebutton_77"); });
    game.hand.PointAt("#imagebutton_72");
    game.hand.Press();
    WalkTo("1/10,15:28,20");
    game.hand.Release();
    game.Play(1);
    EXPECT_EQ(static_cast<std::uint16_t>(session.Place.Rotation), East) << "the road has led round its bend";
    EXPECT_GT(session.Clock.HourOfDay(), hour);

    // On another day
    auto& saves = game.services.Get<SaveGameDirectoryService>();
    const std::string folder = saves.EnsureDefaultDirectory();
    session.SetSaveLocation(folder, 1);
    const Path bookmark = *saves.SlotFullPath(folder, 0);
    game.hand.Click("#imagebutton_48");
    // Saving may take some frames after the click, and the file must be there before it is loaded
    // further down.
    game.PlayUntil([&] { return std::filesystem::exists(bookmark); });
    const auto place = [&] {
        return std::tuple(session.Place.PositionX, session.Place.PositionY, session.Place.PositionZ,
                          session.Place.Rotation);
    };
    const auto before = place();
    // The new game switches road travel off, as the next line makes sure, so when it is on after
    // the load, it came from the bookmark.
    game.Finish(flow.StartNewGame(false));
    ASSERT_FALSE(session.Place.IsAutoTravelling);
    ASSERT_TRUE(game.Finish(flow.LoadSave(bookmark.string())));
    game.Play(1);
    EXPECT_EQ(place(), before);
    EXPECT_TRUE(session.Place.IsAutoTravelling);

    // By pad into the town
    game.Tilt("<Gamepad>/leftStick", {0, 1});
    WalkTo("1/11,15:15,20");
}

/// Whoever stands a quarter of a cell beside its middle is led in.
TEST_F(LongWay, TurnsIntoASidePassage)
{
    Load(InTheMine);
    const auto fork = Sample::Place::Parse("2/20,20:30,20", "test");
    for (const int aside : {-400, 400}) {
        // Each pass sets the whole place again, so the second doesn't start where the first ended.
        session.Place.PositionX = fork.X() + aside;
        session.Place.PositionY = fork.Y();
        session.Place.Rotation = 0;
        world.Party()->SyncToCamera();
        game.Hold("<Keyboard>/w");
        game.Play(6);
        game.LetGo("<Keyboard>/w");
        EXPECT_GT(session.Place.PositionY, fork.Y() + Sample::Place::CellSize) << aside;
    }
}

TEST_F(LongWay, EndsInThePit)
{
    Load(InTheMine);
    const auto edge = Sample::Place::Parse("2/20,20:24,20", "test");
    session.Place.PositionX = edge.X();
    session.Place.PositionY = edge.Y();
    session.Place.Rotation = static_cast<std::int16_t>(East);
    PartyMovement& party = *world.Party();
    party.SyncToCamera();
    const int eyes = session.Place.PositionZ;
    game.Hold("<Keyboard>/w");
    game.PlayUntil([&] { return party.IsFalling(); });
    const double begin = FrameLoop::Current().Now().seconds;
    // This also stops when the fall is over, so a fall that is too short fails in the next line
    // and doesn't keep the loop waiting.
    game.PlayUntil([&] { return session.Place.PositionZ < eyes - 500 || !party.IsFalling(); });
    EXPECT_LT(session.Place.PositionZ, eyes - 500);
    game.PlayUntil([&] { return !party.IsFalling(); });
    EXPECT_NEAR(FrameLoop::Current().Now().seconds - begin, PitDescent::Seconds, 0.1) << "long enough to be seen";
    EXPECT_TRUE(IsAt("2/20,20:26,20")) << "amid its walls";
    // The key has been down through the fall and the landing, and even so the party must stay
    // below.
    EXPECT_LT(session.Place.PositionZ, eyes - 500) << "nobody gets up again";
    EXPECT_EQ(dialogs->Shown.back(), PitDescent::LandingDialogId);
    for (const int character : session.Marching.ActivePartyIndices)
        EXPECT_EQ(session.Party.RankOf(character, ActorCondition::NearDeath), 100);
}

} // namespace Quillmere
