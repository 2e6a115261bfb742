#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/options/GameOptions.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "sample/world/Place.hpp"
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
    Caraway = 128,
    Beds = 129,
    Hatch = 132,
    Chest = 128,
    Shelf = 128,
    Altar = 128,
    Chair = 131,
    Lamp = 128,
};

/// The whole story by mouse and keys, an evening each.
class PlayedStory : public testing::Test {
protected:
    void GoTo(std::initializer_list<std::string_view> places)
    {
        for (const std::string_view place : places)
            player.WalkTo(place);
    }
    RuntimeContainerPtr GoodsAt(std::string_view place) const
    {
        const auto at = Sample::Place::Parse(place, "test");
        return player.session.Containers.GetLiveContainerAt(at.zone, at.X(), at.Y());
    }
    RuntimeContainerPtr GoodsIn(char room) const
    {
        return player.session.Containers.GetRuntimeContainerAt(15, 2, room - '@');
    }
    void EnterFennelCross()
    {
        GoTo({"1/11,15:16,20", "1/11,15:16,22"});
        player.Answer("Yes");
    }
    /// Through the quarry, the door and the gallery.
    void GoIntoTheMine()
    {
        GoTo({"1/11,15:20,20", "1/12,15:32,20"});
        player.Answer("Yes");
        player.ReadOnTo<InGameScreen>();
        player.WalkTo("2/20,20:16,20");
        player.Show("the mine");
        player.ClickThingAt("2/20,20:18,20");
        player.Answer("Yes");
        player.TryKey(StoryPlayer::SaltcellarKey);
        player.Wait(2);
        player.Show("the door is open");
        player.WalkTo("2/20,20:24,20");
        player.ClickThingAt("2/20,20:26,20");
        player.Answer("Yes");
        player.Wait(1);
        player.Show("over the pit");
        player.Wait(3);
        player.WalkTo("2/20,20:39,20");
    }

    StoryPlayer player;
    GameSession& session = player.session;
};

} // namespace

TEST_F(PlayedStory, BeginsWithADarkHill)
{
    const Task<> boot = player.flow.Boot();
    player.Wait(2);
    player.Show("the intro");
    player.ReadOnTo<MainMenu>();
    player.Show("the title");
    player.Click("New Game");
    player.Wait(2);
    player.Show("a chapter begins");
    player.ReadOnTo<InGameScreen>();
    player.Show("the boat");
    player.ClickThingAt("1/10,16:14,14");
    player.Read();
    player.Take(GoodsAt("1/10,16:14,14"), StoryPlayer::Rope);

    GoTo({"1/10,16:12,18", "1/10,16:20,20", "1/10,16:36,20"});
    EXPECT_TRUE(player.Heard("No light on the hill."));
    GoTo({"1/11,16:19,20"});
    player.WalkTo("1/11,16:20,34", "The tower is locked.");
    player.Show("the tower");
    EXPECT_TRUE(player.Heard("The tower is locked."));

    // On another day
    const std::string place = player.Place();
    player.Press("escape");
    player.Click("Save");
    player.game.Type("before supper");
    player.Show("saving");
    player.Press("enter");
    player.ReadOnTo<InGameScreen>();
    player.WalkTo("1/11,16:20,20");
    EXPECT_NE(player.Place(), place);
    player.Press("escape");
    player.Click("Restore");
    player.Show("restoring");
    player.Click("Restore");
    player.ReadOnTo<InGameScreen>();
    EXPECT_EQ(player.Place(), place);

    GoTo({"1/11,16:20,20", "1/11,15:20,20"});
    EnterFennelCross();
    player.ClickIn("Fennel Cross", Inn);
    player.ClickIn("The Copper Pot", Caraway);
    player.Answer("Yarrow");
    player.Answer("Farewell");
    EXPECT_TRUE(player.Heard("his other key"));
    player.ClickIn("The Copper Pot", Beds);
    const int purse = session.Progress.PartyGold;
    player.Answer("Yes");
    player.Wait(1);
    player.Show("asleep");
    player.WaitUntil([&] { return !player.game.hand.Sees("#OrvInnPanel"); }, "morning");
    EXPECT_EQ(session.Progress.PartyGold, purse - 120);
    player.Wait(2);
    player.Press("escape");
    player.ClickIn("Fennel Cross", Shop);
    player.ClickIn("Pepper's Shop", Shelf);
    player.Wait(1);
    player.Drag("#item_slot_0", "#hotspot_2");
    player.Show("a price");
    player.Answer("Yes");
    EXPECT_LT(session.Progress.PartyGold, purse - 120);
    player.Press("escape");
    player.Wait(2);
    player.Press("escape");
    player.ClickIn("Fennel Cross", HillPath);
    player.ClickIn("The House of the Small Lamp", Altar);
    player.Show("the altar");
    player.Answer("Listen");
    EXPECT_TRUE(player.Heard("small card with prices"));
}

TEST_F(PlayedStory, FindsYarrow)
{
    player.Load(3);
    EnterFennelCross();
    player.ClickIn("Fennel Cross", Inn);
    player.ClickIn("The Copper Pot", Caraway);
    player.Answer("Yarrow");
    player.Answer("Farewell");
    player.Press("escape");
    player.ClickIn("Fennel Cross", Road);
    GoIntoTheMine();
    GoTo({"2/21,20:12,20", "2/21,20:20,20"});
    EXPECT_TRUE(player.Heard("\"Mine!\" say the newts."));
    EXPECT_TRUE(player.Heard("Is that a face?"));
    player.ClimbTheLadder();
    player.Show("daylight");
    EnterFennelCross();
    player.ClickIn("Fennel Cross", HillPath);
    player.ClickIn("The House of the Small Lamp", Chair);
    player.Read();
    EXPECT_TRUE(player.Heard("Home. My chair"));
    player.ReadOnTo<InGameScreen>();
    player.Show("the second chapter");
    EXPECT_EQ(session.Progress.Chapter, 2);
}

TEST_F(PlayedStory, SolvesARiddle)
{
    player.Load(8);
    GoTo({"1/11,15:20,8", "1/11,15:21,10", "1/11,15:21,14", "1/11,15:20,20"}); // round the way marker
    EnterFennelCross();
    player.ClickIn("Fennel Cross", Inn);
    player.ClickIn("The Copper Pot", Hatch);
    player.ClickIn("The Loft", Chest);
    player.Take(GoodsIn('B'), StoryPlayer::Rope);
    player.Press("escape");
    player.Wait(2);
    player.Press("escape");
    player.ClickIn("Fennel Cross", Road);
    GoIntoTheMine();

    player.StandAt("2/21,20:15,20");
    for (const char* place : {"2/21,20:15,30", "2/21,20:23,30", "2/21,20:23,27", "2/21,20:30,27"}) // round the crystals
        player.StandAt(place);
    player.ClickThingAt("2/21,20:30,30");
    player.Wait(1);
    player.Read();
    player.Wait(1);
    player.Show("a riddle");
    for (const int wheel : {128, 129, 129, 130, 130, 131, 131}) // SALT
        player.Click(fmt::format("#hotspot_{}", wheel));
    player.WaitUntil(
        [&] {
            player.Read();
            return player.game.hand.Sees("#item_slot_0");
        },
        "goods");
    player.Take(GoodsAt("2/21,20:30,30"), StoryPlayer::LampSalt);
    EXPECT_TRUE(GoodsAt("2/21,20:30,30")->Items.empty());
}

TEST_F(PlayedStory, EndsWithALamp)
{
    player.Load(8);
    session.Containers.ActivePartyPacks().front()->Items.push_back(
        std::make_shared<RuntimeItem>(RuntimeItem{StoryPlayer::LampSalt, 1})); // out of the chest with the riddle
    GoTo({"1/11,15:20,8", "1/11,15:21,10", "1/11,15:21,14", "1/11,15:20,20"}); // round the way marker
    GoTo({"1/11,15:21,24", "1/11,15:21,28", "1/11,15:20,32"});                 // and the well
    GoTo({"1/11,16:20,20", "1/11,16:20,34"});
    player.Answer("Yes");
    player.ClickIn("The Lamp Room", Lamp);
    player.Read();
    EXPECT_TRUE(player.Heard("A handful for the boats"));
    player.Wait(3);
    player.Show("the lamp burns");
    player.ReadOnTo<MainMenu>();
}

TEST_F(PlayedStory, LooksNewToo)
{
    GameOptions::SetEnhanced(true);
    player.Load(5);
    player.Show("moths ahead");
    GoTo({"1/10,16:36,20", "1/11,15:15,20"});
    EnterFennelCross();
    player.ClickIn("Fennel Cross", Inn);
    player.ClickIn("The Copper Pot", Caraway);
    player.Answer("Yarrow");
    player.Answer("Farewell");
    EXPECT_TRUE(player.Heard("his other key"));
    player.Press("escape");
    player.ClickIn("Fennel Cross", Road);
    player.ReadOnTo<InGameScreen>();
    player.Show("Fennel Cross");
}

} // namespace Quillmere
