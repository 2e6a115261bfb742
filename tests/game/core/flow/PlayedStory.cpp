/*
 * Plays the whole sample story from title to title, once for each mix of input, look, frame rate,
 * window and data listed at the end. The parts are methods of one fixture and share its player and
 * session, so each begins with the place, purse and chapter that the last one left, and they work
 * only in this order. All but the last end by comparing where the party stands with a numbered
 * save.
 */
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/options/GameOptions.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "sample/world/Place.hpp"
#include "tests/game/core/flow/OtherCopy.hpp"
#include "tests/game/core/flow/StoryPlayer.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

// Things in the rooms of Fennel Cross
enum Spot {
    Inn = 128,
    Shop = 129,
    HillPath = 131,
    Road = 133,
    // The same numbers return in each room; which thing is meant depends on the room named along
    // with it in ChooseIn.
    Caraway = 128,
    Beds = 129,
    Shelf = 128,
    Altar = 128,
    Chair = 131,
    Lamp = 128,
};

struct Evening {
    const char* name;
    // Only a reference, so the means must outlive the test parameters.
    const Means& means;
    bool isEnhanced;
    int framesASecond;
    StoryWindow window = {};
    bool isOtherCopy = false;
};

/// Where the copy lies that this evening is played on. Empty for the made-up one as it is.
Path CopyFor(const Evening& evening, const Path& folder)
{
    // Writes the files only when they are wanted, and before the player is built, as its
    // constructor takes the path.
    if (!evening.isOtherCopy)
        return {};
    WriteOtherCopy(folder);
    return folder;
}

/// The whole story in one game. Its parts end where the saves are that come along.
class PlayedStory : public testing::TestWithParam<Evening> {
protected:
    // Numbered by save, not by the course of the story, which reaches them as 3, 9, 8 and 10.
    enum Save : std::uint8_t { BeforeTheTown = 3, ChapterTwo = 8, WithTheKey = 9, WithTheSalt = 10 };

    void Play(const char* part, const std::function<void()>& play)
    {
        // Lasts until this call returns, so a failure in any helper below it names the part too.
        SCOPED_TRACE(part);
        player.part = part;
        play();
    }
    void BeginsWithADarkHill();
    void AsksInFennelCross();
    void FindsYarrow();
    void SolvesARiddle();
    void EndsWithALamp();

    void GoTo(std::initializer_list<std::string_view> places)
    {
        for (const std::string_view place : places)
            player.WalkTo(place);
    }
    RuntimeContainerPtr GoodsAt(std::string_view place) const
    {
        // The text is zone, tile and place within the tile, such as "1/10,16:14,14"; X and Y join
        // the last two for the lookup.
        const auto at = Sample::Place::Parse(place, "test");
        return player.session.Containers.GetLiveContainerAt(at.zone, at.X(), at.Y());
    }
    void EnterFennelCross()
    {
        GoTo({"1/11,15:16,20", "1/11,15:16,22"});
        player.Answer("Yes");
    }
    // Needs the spare key, which the talk in Fennel Cross brings, and leaves the door open for
    // good.
    void OpenTheDoor()
    {
        player.ClickThingAt("2/20,20:18,20");
        player.Answer("Yes");
        player.TryKey(StoryPlayer::SaltcellarKey);
        player.Wait(2);
        player.Show("the door is open");
    }
    /// Through the quarry and the gallery. What he opens once stays open.
    void GoIntoTheMine()
    {
        GoTo({"1/12,15:32,20"});
        player.Answer("Yes");
        player.ReadOnTo<InGameScreen>();
        player.WalkTo("2/20,20:16,20");
        player.Show("the mine");
        player.Rest();
        player.LightATorch();
        player.Show("the mine, with a torch");
        // Saves before the door is touched, so on the first visit the door is opened in a restored
        // game.
        player.SaveAndRestore("down below", "2/20,20:10,20");
        // The second visit is in chapter two, when the door already stands open and there is
        // nothing to unlock.
        if (session.Progress.Chapter == 1)
            OpenTheDoor();
        player.WalkTo("2/20,20:24,20");
        player.ClickThingAt("2/20,20:26,20");
        player.Answer("Yes");
        // One second in, the party is still crossing, which is what the picture is to show; the
        // three seconds after it let the crossing end before the next walk.
        player.Wait(1);
        player.Show("over the pit");
        player.Wait(3);
        player.WalkTo("2/20,20:39,20");
    }

    // These three members depend on their order: the player is built from a path in the folder,
    // and the session refers into the player. They go in reverse, so the copy's files outlast the
    // player.
    const TestFolder folder;
    StoryPlayer player{GetParam().means, GetParam().isEnhanced, GetParam().framesASecond, GetParam().window,
                       CopyFor(GetParam(), folder / "copy")};
    GameSession& session = player.session;
};

} // namespace

void PlayedStory::BeginsWithADarkHill()
{
    player.Wait(2);
    player.Show("the intro");
    player.ReadOnTo<MainMenu>();
    player.Show("the title");
    player.Choose("New Game");
    player.Wait(2);
    player.Show("a chapter begins");
    player.ReadOnTo<InGameScreen>();
    player.Show("the boat");
    player.ClickThingAt("1/10,16:14,14");
    player.Read();
    player.Take(GoodsAt("1/10,16:14,14"), StoryPlayer::Rope);

    GoTo({"1/10,16:12,18", "1/10,16:20,20", "1/10,16:36,20"}); // past the moths
    // Heard on the walk just made, so it has to be asked after it.
    EXPECT_TRUE(player.Heard("No light on the hill."));
    GoTo({"1/11,16:19,20"});
    player.WalkTo("1/11,16:20,34", "The tower is locked.");
    player.Show("the tower");
    EXPECT_TRUE(player.Heard("The tower is locked."));
    player.SaveAndRestore("before supper", "1/11,16:20,20");
    GoTo({"1/11,16:20,20", "1/11,15:20,20", "1/11,15:16,20"});
    player.ExpectToBeAt(BeforeTheTown);
}

void PlayedStory::AsksInFennelCross()
{
    EnterFennelCross();
    player.ChooseIn("Fennel Cross", Inn);
    player.ChooseIn("The Copper Pot", Caraway);
    player.Answer("Yarrow");
    player.Answer("Farewell");
    EXPECT_TRUE(player.Heard("his spare keys"));
    player.ChooseIn("The Copper Pot", Beds);
    // Taken before the answer, because the night costs 120 and both later checks count from here.
    const int purse = session.Progress.PartyGold;
    player.Answer("Yes");
    player.Wait(1);
    player.Show("good night");
    player.Read();
    // The night can end in two ways: with another question, or with the panel gone. Waiting for
    // just one of them could run out of time.
    player.WaitUntil([&] { return player.IsAsked() || !player.game.hand.Sees("#OrvInnPanel"); }, "morning");
    EXPECT_EQ(session.Progress.PartyGold, purse - 120);
    if (player.IsAsked())
        player.Answer("No"); // somebody could do with another night
    player.WaitUntil([&] { return !player.game.hand.Sees("#OrvInnPanel"); }, "room");
    player.LeaveRoom("The Copper Pot");
    player.ChooseIn("Fennel Cross", Shop);
    player.ChooseIn("Pepper's Shop", Shelf);
    player.Wait(1);
    player.Bring("#item_slot_0", "#hotspot_2");
    player.Show("a price");
    player.Answer("Yes");
    // Compares with the purse after the night, so only the shop can have made it smaller; the
    // price itself is left open.
    EXPECT_LT(session.Progress.PartyGold, purse - 120);
    player.Wait(2); // what was bought flies into the pack
    player.Leave();
    player.LeaveRoom("Pepper's Shop");
    player.ChooseIn("Fennel Cross", HillPath);
    player.ChooseIn("The House of the Small Lamp", Altar);
    player.Show("the altar");
    player.Answer("Listen");
    player.Answer("Leave");
    EXPECT_TRUE(player.Heard("a small card"));
    player.LeaveRoom("The House of the Small Lamp");
    player.LeaveRoom("Fennel Cross");
    player.ReadOnTo<InGameScreen>();
    player.ExpectToBeAt(WithTheKey);
}

void PlayedStory::FindsYarrow()
{
    GoTo({"1/11,15:20,20"});
    // Still chapter one here, so this visit opens the door.
    GoIntoTheMine();
    GoTo({"2/21,20:12,20", "2/21,20:20,20"});
    EXPECT_TRUE(player.Heard("\"Mine!\" says somebody."));
    EXPECT_TRUE(player.Heard("Is that a face?"));
    player.ClimbTheLadder();
    player.Show("daylight");
    EnterFennelCross();
    player.ChooseIn("Fennel Cross", HillPath);
    player.ChooseIn("The House of the Small Lamp", Chair);
    // Reading on from the chair leads into chapter two, on which the next part relies.
    player.Read();
    EXPECT_TRUE(player.Heard("Home. My chair"));
    player.ReadOnTo<InGameScreen>();
    player.Show("the second chapter");
    player.ExpectToBeAt(ChapterTwo);
}

void PlayedStory::SolvesARiddle()
{
    GoIntoTheMine();
    EXPECT_TRUE(player.Heard("it was white, and it was never cold."));

    player.wayOut = {{6, 2}, {6, 3}, {6, 4}, {5, 6}, {5, 9}}; // pushes a diamond along, where no beam is
    player.StandAt("2/21,20:15,20");
    player.StandAt("2/21,20:15,30");
    player.StandAt("2/21,20:28,30");
    player.ClickThingAt("2/21,20:30,30");
    player.Wait(1);
    player.Read();
    player.Wait(1);
    player.Show("a riddle");
    // Each entry is one click on a wheel, so a number given twice turns that wheel two steps: one
    // for the first and two for each of the others.
    for (const int wheel : {128, 129, 129, 130, 130, 131, 131}) // SALT
        player.Choose(fmt::format("#hotspot_{}", wheel));
    // Reads inside the condition, since texts may come up between the solved riddle and the goods,
    // and each has to be closed before the slots appear.
    player.WaitUntil(
        [&] {
            player.Read();
            return player.game.hand.Sees("#item_slot_0");
        },
        "goods");
    player.Take(GoodsAt("2/21,20:30,30"), StoryPlayer::LampSalt);
    EXPECT_TRUE(GoodsAt("2/21,20:30,30")->Items.empty());
    // The way in, taken backwards.
    for (const char* place : {"2/21,20:28,30", "2/21,20:15,30", "2/21,20:15,20"})
        player.StandAt(place);
    player.ClimbTheLadder();
    player.ExpectToBeAt(WithTheSalt);
}

void PlayedStory::EndsWithALamp()
{
    GoTo({"1/11,15:20,20", "1/11,16:20,20", "1/11,16:20,34"});
    // At the first visit this tower was locked; now it asks, and the salt from the riddle is in
    // the pack.
    player.Answer("Yes");
    player.ChooseIn("The Lamp Room", Lamp);
    player.Read();
    EXPECT_TRUE(player.Heard("A handful for the boats"));
    player.Wait(3);
    player.Show("the lamp burns");
    player.ReadOnTo<MainMenu>();
}

TEST_P(PlayedStory, FromTitleToTitle)
{
    // Held in a variable so that the running game's task lives until the last part is over.
    const Task<> boot = player.flow.Boot();
    Play("a dark hill", [this] { BeginsWithADarkHill(); });
    Play("Fennel Cross", [this] { AsksInFennelCross(); });
    Play("Yarrow", [this] { FindsYarrow(); });
    Play("a riddle", [this] { SolvesARiddle(); });
    Play("the lamp", [this] { EndsWithALamp(); });
}

static constexpr StoryWindow UprightPhone{360, 780, 140};

// The last argument turns each name into part of the test's name, so names must be unique and made
// of letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(, PlayedStory,
                         testing::Values(Evening{"Old_ByMouse", ByMouse, false, 60},
                                         Evening{"Enhanced_ByKeys", ByKeys, true, 20},
                                         Evening{"Enhanced_ByPad", ByPad, true, 60},
                                         Evening{"Old_ByFinger_Upright", ByFinger, false, 20, UprightPhone},
                                         Evening{"Enhanced_ByFinger_Upright", ByFinger, true, 20, UprightPhone},
                                         Evening{"Old_ByMouse_OtherCopy", ByMouse, false, 20, {}, true}),
                         [](const auto& evening) { return evening.param.name; });

} // namespace Quillmere
