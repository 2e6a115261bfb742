/*
 * Plays a story from a new game to the main menu with keys and clicks, checking at each station
 * what was said, where the party stands and what the session remembers. StandAt carries the party
 * to a station, WalkInto walks it ahead until a page appears, and ClickIn and ReadOnTo lead
 * through rooms, books and pictures. Pages are answered by pages, a scripted double that takes its
 * answers from picks. The stations build on each other and must keep their order. The whole runs
 * twice, the second time gliding and with a save and a load between stations.
 */
#include "engine/base/Files.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/locations/ILocationScenePlayer.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/ScriptedPages.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

// A full turn is 0x10000, so each quarter is 0x4000 and East, at three quarters, becomes -16384
// once cast to 16 bits.
enum Heading { North = 0, West = 0x4000, East = 0xC000 };
enum StoryFlag { HasKey = 300, FoundYarrow = 301, BringsSalt = 303 };

class Peace final : public IEncounters {};

/// Somebody plays the made-up game as it is told. The ways between its stations are left out, and so are its fights.
class Story : public testing::Test {
protected:
    using Picks = std::deque<std::string>;

    // Moves the party only within the current zone; another zone has to be entered through the
    // story itself. The position is written to the session, so SyncToCamera must follow.
    void StandAt(std::string_view name, Heading heading)
    {
        const auto place = Sample::Place::Parse(name, "test");
        ASSERT_EQ(session.Place.CurrentZone, place.zone);
        session.Place.PositionX = place.X();
        session.Place.PositionY = place.Y();
        session.Place.Rotation = static_cast<std::int16_t>(heading);
        world.Party()->SyncToCamera();
        game.Frames(2);
    }
    // Writes the position in the notation that Place::Parse reads. Integer division drops the
    // place within the cell, so every point of a cell gives the same text.
    std::string Place() const
    {
        const auto cell = [](int position) { return position % Sample::Place::TileSize / Sample::Place::CellSize; };
        return fmt::format("{}/{},{}:{},{}", session.Place.CurrentZone, session.Place.WorldX(), session.Place.WorldY(),
                           cell(session.Place.PositionX), cell(session.Place.PositionY));
    }

    /// Goes ahead until something is said, and answers.
    void WalkInto(std::string_view words, Picks answers = {})
    {
        // Old pages are dropped, so Heard cannot be satisfied by an earlier station and the loop
        // below does not stop at once.
        pages->shown.clear();
        pages->picks = std::move(answers);
        if (glides)
            game.Hold("<Keyboard>/w");
        // Gives up after 20 rounds of 0.2, that is 4 in all. Gliding holds the key throughout,
        // stepping taps it once a round.
        for (int steps = 0; steps < 20 && pages->shown.empty(); steps++) {
            if (!glides)
                game.Tap("<Keyboard>/w");
            game.Play(0.2);
        }
        // Let go before playing on, or the party would keep walking.
        if (glides)
            game.LetGo("<Keyboard>/w");
        game.Play(1);
        EXPECT_TRUE(Heard(words)) << words << " at " << Place();
    }
    // Looks for the words as part of any page since the last WalkInto; ClickIn does not clear the
    // list.
    bool Heard(std::string_view words) const
    {
        return std::ranges::any_of(pages->shown,
                                   [&](const std::string& page) { return page.find(words) != page.npos; });
    }
    // Waits for the room to be visible, and sets the answers before the click that may ask for
    // them.
    void ClickIn(std::string_view room, int hotspot, Picks answers = {})
    {
        game.PlayUntil([&] { return game.hand.Sees(room); });
        game.Play(1);
        pages->picks = std::move(answers);
        game.hand.Click(fmt::format("#hotspot_{}", hotspot));
        game.Play(1);
    }
    void Press(std::string_view key)
    {
        game.Tap(fmt::format("<Keyboard>/{}", key));
        game.Play(1);
    }
    template <class T>
    void ReadOnTo() // through books and pictures
    {
        const ScreenPtr screen = game.services.Share<T>();
        // The right screen alone is not enough: the flow must be idle and no change of chapter
        // pending, or the next station would start too early.
        const auto isThere = [&] {
            return game.services.Get<ScreenNavigator>().Current() == screen && !flow.Busy() &&
                   session.Progress.ChapterTransitionPending == 0;
        };
        for (int pages = 0; pages < 60 && !isThere(); pages++)
            Press("space");
        ASSERT_TRUE(isThere());
        game.Play(1);
    }

    /// What a station leaves behind.
    std::string Now() const
    {
        // Flags are added only when set: with the first two on, the text ends in " 300 301".
        std::string now =
            fmt::format("{} at {}, {}", session.Progress.Chapter, Place(), session.Progress.GameTimeIn2Seconds);
        for (const int flag : {HasKey, FoundYarrow, BringsSalt})
            now += session.Story.GetGlobalValue(flag).value_or(0) ? fmt::format(" {}", flag) : "";
        return now;
    }
    // Saves, starts a new game to wipe the session, loads the file and compares Now() with what it
    // was.
    void GoOnAnotherDay()
    {
        const std::string before = Now();
        const Path file = folder / "SAVE01.GAM";
        WriteFile(file, SaveGameWriter::Write(session, "Story").Bytes);
        game.Finish(flow.StartNewGame(false));
        ASSERT_TRUE(game.Finish(flow.LoadSave(file.string())));
        game.Play(1);
        EXPECT_EQ(Now(), before);
    }

    bool glides = false;
    TestFolder folder;
    std::shared_ptr<ScriptedPages> pages = std::make_shared<ScriptedPages>();
    HeadlessGame game{[this](Services& s) {
                          s.Put<IDialogPages>(pages);
                          s.Put<IEncounters>(std::make_shared<Peace>());
                      },
                      400, 300};
    // Fetched once and used after every load, so these services must remain the same objects for
    // the whole story.
    IGameFlow& flow = game.services.Get<IGameFlow>();
    GameSession& session = game.services.Get<GameSession>();
    WorldRuntime& world = game.services.Get<WorldRuntime>();
};

class TwoChapters : public Story, public testing::WithParamInterface<bool> {};

} // namespace

TEST_P(TwoChapters, LeadFromTheDarkHillToItsLamp)
{
    glides = GetParam();
    // Hotspot numbers count within their own room, which is why the inn, Caraway and the lamp can
    // share 128.
    constexpr int inn = 128, caraway = 128, hillPath = 131, chair = 131, road = 133, lamp = 128;
    const auto rest = [&] {
        if (glides)
            GoOnAnotherDay();
    };
    const auto clock = [&] { return session.Progress.GameTimeIn2Seconds; };

    game.Finish(flow.StartNewGame(false));
    StandAt("1/10,16:12,14", North);
    WalkInto("No light on the hill.");
    rest();

    StandAt("1/11,16:20,27", North);
    WalkInto("The tower is locked.");
    EXPECT_EQ(Place(), "1/11,16:20,27");
    rest();

    StandAt("1/11,15:16,20", North);
    // Refusing leaves the party in its cell, so the same walk can ask again.
    WalkInto("Go in?", {"No"});
    EXPECT_EQ(Place(), "1/11,15:16,20");
    auto before = clock();
    WalkInto("Go in?", {"Yes"});
    ClickIn("Fennel Cross", inn);
    // Asking about Yarrow brings the keys and sets HasKey; Farewell ends the talk.
    ClickIn("The Copper Pot", caraway, {"Yarrow", "Farewell"});
    EXPECT_TRUE(Heard("his spare keys"));
    EXPECT_TRUE(session.Story.GetGlobalValue(HasKey).value_or(0));
    Press("escape");
    ClickIn("Fennel Cross", road);
    ReadOnTo<InGameScreen>();
    // Leaving the town puts the party back in the cell it entered from, with time gone by.
    EXPECT_EQ(Place(), "1/11,15:16,20");
    EXPECT_GT(clock(), before);
    rest();

    StandAt("1/12,15:28,20", East);
    before = clock();
    WalkInto("Go down?", {"Yes"});
    EXPECT_TRUE(Heard("inside of a boot"));
    ReadOnTo<InGameScreen>();
    EXPECT_EQ(Place(), "2/20,20:4,20");
    EXPECT_GT(clock(), before);
    rest();

    StandAt("2/21,20:15,20", East);
    WalkInto("Is that a face?");
    EXPECT_TRUE(session.Story.GetGlobalValue(FoundYarrow).value_or(0));
    rest();

    StandAt("2/20,20:3,20", West);
    WalkInto("Leave the Saltcellar?", {"Yes"});
    ReadOnTo<InGameScreen>();
    EXPECT_EQ(Place(), "1/12,15:28,20");
    rest();

    StandAt("1/11,15:16,20", North);
    WalkInto("Go in?", {"Yes"});
    ClickIn("Fennel Cross", hillPath);
    ClickIn("The House of the Small Lamp", chair);
    EXPECT_TRUE(Heard("Home. My chair"));
    ReadOnTo<InGameScreen>();
    EXPECT_EQ(Place(), "1/12,15:26,20");
    // The chair changes the party, and the order of the names counts too.
    EXPECT_EQ(session.Party.ActivePartyMemberNames(), (std::vector<std::string>{"Borage", "Teasel", "Dill"}));
    rest();

    constexpr int salt = 60;
    // Put straight into the first pack, as the way to the chest is left out.
    session.Containers.ActivePartyPacks().front()->Items.push_back(
        std::make_shared<RuntimeItem>(RuntimeItem{salt, 1})); // out of the chest with the riddle
    StandAt("1/12,15:28,20", East);
    WalkInto("Go down?", {"Yes"});
    ReadOnTo<InGameScreen>();
    rest();
    StandAt("2/20,20:3,20", West);
    // The same way out as before, but with other words now that the chair is behind them and the
    // salt is carried.
    WalkInto("north at the crossing", {"Yes"});
    ReadOnTo<InGameScreen>();
    EXPECT_EQ(Place(), "1/12,15:28,20");
    rest();

    StandAt("1/11,16:20,28", North);
    WalkInto("The sack is heavy", {"Yes"});
    ClickIn("The Lamp Room", lamp);
    EXPECT_TRUE(Heard("A handful for the boats"));
    // The story ends in the menu, so no save follows.
    ReadOnTo<MainMenu>();
}
INSTANTIATE_TEST_SUITE_P(, TwoChapters, testing::Values(false, true),
                         [](const auto& info) { return info.param ? "GlidingAndAfterSaves" : "ByStep"; });

} // namespace Quillmere
