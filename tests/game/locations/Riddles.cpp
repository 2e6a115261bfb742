/*
 * Opens a chest locked by letter wheels, and checks what is said, shown and left behind. The
 * fixture builds the zone around the chest, Open hands the chest to its container handler, and
 * Turn or the keys then move the wheels. Dialogue 11 comes before the riddle, 13 after a way out
 * and 14 after the answer, so the list of shown dialogues tells how a visit went. One test parses
 * riddles without a game, and another breaks the puzzle off at its waits.
 */
#include "engine/tasks/Wait.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/locations/IPuzzleService.hpp"
#include "game/records/dialogue/CipherPuzzle.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/triggers/IWorldInteractionHandler.hpp"
#include "sample/world/Place.hpp"
#include "tests/game/ui/inventory/PackPlayer.hpp"
#include "tests/support/LeaveAtEachWait.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(CipherPuzzle, IsSolvedWhenItsWheelsSpellTheAnswer)
{
    // Lines with # divide the text into the answer, the rows of letters and the question. A column
    // is a wheel, so NA WEG and SO KAY put N and S on the first one.
    const CipherPuzzle puzzle = CipherPuzzle::Parse("NO WAY\n#\nNA WEG\nSO KAY\n#\nMay I?\nPlease!");
    EXPECT_EQ(puzzle.Description, U"May I?\nPlease!");
    EXPECT_FALSE(puzzle.IsColumnInteractive(2)) << "a gap between words";
    // The numbers are rows, one for each column: 0, 1, 0, 0, 1, 1 picks N, O, the gap, W, A, Y and
    // spells NO WAY. The gap's number does not count, so 5 will do there. A list that is too
    // short, or row 2 where there are just 0 and 1, is no answer.
    const std::pair<std::vector<int>, bool> cases[] = {
        {{0, 1, 0, 0, 1, 1}, true}, {{0, 1, 5, 0, 1, 1}, true},  {{0, 0, 0, 0, 1, 1}, false},
        {{0, 1, 0, 0, 1}, false},   {{0, 1, 0, 0, 1, 2}, false},
    };
    for (const auto& [rows, isSolved] : cases)
        EXPECT_EQ(puzzle.IsSolved(rows), isSolved) << testing::PrintToString(rows);
    // Text without rows, or with a row shorter than the answer, gives a puzzle without wheels and
    // no exception.
    for (const char* broken : {"", "SALT", "SALT\n", "SALT\n#\nSA"})
        EXPECT_TRUE(CipherPuzzle::Parse(broken).DialRows.empty()) << broken;
}

namespace {

/// Before the chest in Brine Hall, whose answer is SALT.
class RiddleChest : public testing::Test, protected PackPlayer {
protected:
    RiddleChest()
    {
        // Zone and position have to be set before the world is built, because Open looks for the
        // chest in the scene that comes of it.
        session.Progress.Chapter = 2;
        session.Place.CurrentZone = 2;
        session.Place.PositionX = place.X();
        session.Place.PositionY = place.Y();
        game.Finish(world.BuildAsync());
    }

    void Open()
    {
        for (WorldEntity* const thing : world.Scene()->Root->FindAll<WorldEntity>(true)) {
            const auto lies = OrvCoordinateConverter::ToOrvXY(thing->Object().World().place);
            // Whatever lies within 900 units on both axes is taken for the chest, so it need not
            // stand exactly on the spot.
            if (std::abs(lies.X - place.X()) > 900 || std::abs(lies.Y - place.Y()) > 900)
                continue;
            for (const auto& handler : game.services.Get<WorldInteractionHandlers>().All) {
                if (handler->Behavior() == "container")
                    visit = handler->HandleAsync(thing, true);
            }
        }
        game.Play(2);
    }
    /// With clicks near the wheel's edge.
    void Turn(int wheel, int times)
    {
        const Rect place = game.hand.Find(fmt::format("#puzzle_wheel_{}", wheel))->Bound();
        for (int i = 0; i < times; i++) {
            // An eighth of the width inside the right edge, where a click moves the wheel one
            // letter on.
            game.hand.Move({place.Right() - place.width / 8, place.Centre().y});
            game.hand.Press();
            game.hand.Release();
        }
    }

    const Sample::Place place = Sample::Place::Parse("2/21,20:30,30", "test");
    WorldRuntime& world = game.services.Get<WorldRuntime>();
    Task<> visit;
};

} // namespace

TEST_F(RiddleChest, ShowsItsGoodsToWhoeverSpellsTheAnswer)
{
    Open();
    Turn(0, 1);
    game.Tap("<Keyboard>/escape");
    game.Frames(3);
    EXPECT_TRUE(visit.IsDone()) << "at once";
    EXPECT_EQ(dialogs->Shown, (std::vector{11, 12, 13}));

    dialogs->Shown.clear();
    Open();
    Turn(0, 1 + 6); // once round
    Turn(1, 2);
    Turn(2, 2);
    // The arrow goes on from wheel 2, clicked last, to wheel 3, and Enter turns that one twice.
    // Together with the clicks this makes 1, 2, 2, 2 steps, the answer.
    game.Tap("<Keyboard>/rightArrow");
    game.Tap("<Keyboard>/enter");
    game.Tap("<Keyboard>/enter");
    game.Play(5);
    EXPECT_TRUE(game.hand.Sees("#puzzle_bolt_1"));
    // The lock is open by now, so neither another turn nor Escape may take the answer back: 14
    // follows, and not 13.
    Turn(0, 1);
    game.Tap("<Keyboard>/escape");
    game.Play(4);
    EXPECT_EQ(dialogs->Shown, (std::vector{11, 12, 14}));
    const RuntimeContainerPtr goods = session.Containers.GetLiveContainerAt(2, place.X(), place.Y());
    ASSERT_EQ(goods->Items.size(), 1u);
    EXPECT_TRUE(game.hand.Sees(CellOf(*goods, goods->Items[0]->ObjectId)));
}

TEST_F(RiddleChest, IsReadByBorage)
{
    constexpr int borage = 1;
    const auto look = [&] {
        Open();
        const Image picture = game.Picture();
        game.Tap("<Keyboard>/escape");
        game.Play(1);
        return picture.pixels;
    };
    const auto readable = look();
    // Two equal pictures come first, to show that nothing changes by chance; the later difference
    // is then due to the missing reader.
    EXPECT_TRUE(look() == readable);
    std::erase(session.Marching.ActivePartyIndices, borage);
    EXPECT_FALSE(look() == readable) << "nobody else knows the old letters";
}

TEST_F(RiddleChest, StaysBehindWithItsGame)
{
    // Another game is loaded while 11 is on show. The visit belongs to the old one, so it has to
    // end without a riddle or further words.
    dialogs->OnShown = [&](int) { session.Loaded.Raise(); };
    Open();
    EXPECT_EQ(dialogs->Shown, std::vector{11});
    EXPECT_TRUE(visit.IsDone());
}

TEST_F(RiddleChest, IsShutWhenItsRiddleHasNoWords)
{
    const auto riddles = game.services.Get<IResourceProviderService>().Load<const Dialog>("DIAL_Z17.DDX");
    // Changes the loaded record itself, which reaches the chest because the service hands out the
    // same object again. The loop empties the entries without looking for the one that matters.
    for (DialogEntry& riddle : const_cast<Dialog&>(*riddles).Entries)
        riddle.Text.clear();
    Open();
    EXPECT_TRUE(visit.IsDone());
    EXPECT_TRUE(dialogs->Shown.empty());
}

TEST_F(RiddleChest, ShowsAsManyWheelsAsHaveRoom)
{
    const auto riddles = game.services.Get<IResourceProviderService>().Load<const Dialog>("DIAL_Z17.DDX");
    // 21 columns for a screen with room for 20 wheels, which are numbered from 0 to 19.
    const std::string answer(21, 'A'), row(21, 'B');
    for (DialogEntry& riddle : const_cast<Dialog&>(*riddles).Entries)
        riddle.Text = answer + "\n#\n" + row + "\n" + answer + "\n#\nWho has so many letters?";
    Open();
    EXPECT_TRUE(game.hand.Sees("#puzzle_wheel_19"));
    EXPECT_FALSE(game.hand.Sees("#puzzle_wheel_20"));
    game.Tap("<Keyboard>/escape");
    game.Play(1);
    EXPECT_EQ(dialogs->Shown, (std::vector{11, 12, 13}));
}

TEST_F(RiddleChest, ShowsLettersThatItsFontLacks)
{
    const auto riddles = game.services.Get<IResourceProviderService>().Load<const Dialog>("DIAL_Z17.DDX");
    // Ψ stands in the first row and nowhere else, so finding it proves that a wheel shows it. The
    // mark U+E003 in the question must not be drawn.
    for (DialogEntry& riddle : const_cast<Dialog&>(*riddles).Entries)
        riddle.Text = "ΑΛΑΤΙ\n#\nΨΑΡΙΑ\nΑΛΑΤΙ\n#\nΤι \uE003άσπρο;";
    Open();
    EXPECT_TRUE(game.hand.Sees("Ψ"));
    EXPECT_GT(game.hand.Find("Ψ")->Bound().width, 0);
    EXPECT_FALSE(game.hand.Sees("\uE003")) << "emphasis is no letter";
}

TEST_F(RiddleChest, IsForgottenWhenSomethingFails)
{
    const auto& songs = game.services.Get<IMidiPlaybackManager>();
    const auto& screens = game.services.Get<ScreenNavigator>();
    // Song and screen are noted once, before the loop, so a round that fails to restore them is
    // noticed in the next rounds too.
    const int song = songs.CurrentTrack();
    const ScreenPtr beneath = screens.Current();
    for (const int broken : {11, 13, 14}) { // before, after a way out, after the answer
        SCOPED_TRACE(broken);
        dialogs->OnShown = [=](int id) {
            if (id == broken)
                throw Errors::InvalidOperation("Nobody knows what to say.");
        };
        Open();
        if (broken == 14) {
            for (const auto& [wheel, times] : {std::pair(0, 1), {1, 2}, {2, 2}, {3, 2}})
                Turn(wheel, times);
            game.Play(8);
        } else {
            game.Tap("<Keyboard>/escape");
            game.Play(1);
        }
        EXPECT_TRUE(visit.IsDone());
        EXPECT_EQ(screens.Current(), beneath);
        EXPECT_EQ(songs.CurrentTrack(), song);
        EXPECT_FALSE(game.hand.Sees("#screen-fade") || game.hand.Sees("#imagebutton_18")) << game.panel.Describe();
    }
    dialogs->OnShown = {};
    // After three failures the chest has to open as usual, with its own song.
    Open();
    EXPECT_EQ(songs.CurrentTrack(), 1003);
    Turn(0, 1);
    game.Tap("<Keyboard>/escape");
    game.Play(1);
    EXPECT_TRUE(visit.IsDone());
}

// Takes the game by value, so that the coroutine keeps it alive across its waits.
static Task<> AskAndLeave(std::shared_ptr<HeadlessGame> game)
{
    Hand hand(game->panel); // without frames, for the flow waits itself
    const Task<DarknessPtr> run = game->services.Get<IPuzzleService>().RunAsync(1);
    co_await Until([=] { return run.IsDone() || game->hand.Sees("#imagebutton_18"); });
    if (!run.IsDone())
        hand.Click("#imagebutton_18");
    EXPECT_FALSE(co_await run);
}

TEST(RiddleScreen, MayBeLeftAtEachWait)
{
    std::shared_ptr<HeadlessGame> game;
    // Builds a new game for each run, as the one before was broken off halfway. The last function
    // looks for a stage or an input target that stayed behind, and then lets the game go.
    LeaveAtEachWait(
        [&] {
            game = std::make_shared<HeadlessGame>(
                [](Services& s) { s.Put<IDialogManager>(std::make_shared<ScriptedDialogs>()); }, 400, 300);
            game->services.Get<IGameStateLoader>().LoadNewGame();
            return Scenario{AskAndLeave(game), [&] { Forget(game->services.Get<ScreenNavigator>().Clear()); }};
        },
        [&] {
            EXPECT_FALSE(game->panel.Root().Find("OrvStage")) << game->panel.Describe();
            EXPECT_FALSE(game->services.Get<InputLayerStack>().Target());
            game.reset();
        });
}
