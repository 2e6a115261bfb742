/*
 * Plays the enhanced inventory screen as a player would: it fills packs and a chest, opens them,
 * presses or drags elements found by name, and compares what the containers hold with what the
 * panel shows. The fixture turns the enhanced look on and empties three packs before a test
 * begins. Input takes effect over frames, so Frames, Play or Rest often stands between a press and
 * its check. The last test builds its own player and runs a visit as a coroutine, which is
 * abandoned at its waits.
 */
#include "engine/platform/HiddenWindow.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/options/GameOptions.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/ui/framework/CanonicalStage.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/inventory/enhanced/EnhancedInventoryLayout.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "tests/game/ui/inventory/PackPlayer.hpp"
#include "tests/support/Containers.hpp"
#include "tests/support/LeaveAtEachWait.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/MarbleScreen.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

enum : std::uint8_t { Quarrels = 36, Rope = 82, Shovel = 83 };

class EnhancedPack : public testing::Test, protected PackPlayer {
protected:
    // The option is static and may hold what an earlier test left, so it is set anew before any
    // screen opens.
    EnhancedPack()
    {
        GameOptions::Enhanced.Set(true);
        for (int member = 0; member < 3; member++)
            Fill(*PackOf(member), {});
    }

    int Count(int member, int object) const { return InventoryQuery::CountByKind(PackOf(member).get(), object); }
    // The hand is placed once and doesn't move between the clicks, so that they can count as a
    // double click on one thing.
    void ClickTwice(Hand& hand, std::string_view what)
    {
        hand.PointAt(what);
        for (int click = 0; click < 2; click++) {
            hand.Press();
            hand.Release();
        }
        Rest();
    }

    // The 28 is the chest's room; it comes back as the second number in "2/28".
    const RuntimeContainerPtr chest = MakeChest(28);
};

} // namespace

TEST_F(EnhancedPack, AChestIsEmptiedByMouseFingerKeysAndPad)
{
    const auto byKey = [&](const char* key) {
        // The inner function is called after byKey has returned, so it holds the key by value.
        return [this, key](std::string_view what) {
            game.panel.Focus(game.hand.Find(what));
            game.Tap(key);
        };
    };
    const std::pair<const char*, std::function<void(std::string_view)>> ways[] = {
        {"mouse", [&](std::string_view what) { game.hand.Click(what); }},
        {"finger", [&](std::string_view what) { game.finger.Click(what); }},
        {"keys", byKey("<Keyboard>/enter")},
        {"pad", byKey("<Gamepad>/buttonSouth")},
    };
    for (const auto& [name, press] : ways) {
        SCOPED_TRACE(name);
        // The packs still hold what the previous way of pressing took, which would spoil the
        // counts.
        for (int member = 0; member < 3; member++)
            Fill(*PackOf(member), {});
        Fill(*chest, {{Quarrels, 30}, {Rope}, {Shovel}});
        Open(chest);
        // This chooses the member at index 1, whose pack then receives what #get_all takes.
        press("#hotspot_3");
        game.Frames(2);
        press("#get_all");
        game.Frames(2);
        EXPECT_TRUE(chest->Items.empty());
        EXPECT_EQ(Count(1, Rope), 1);
        EXPECT_EQ(Count(1, Quarrels), 30);
        Leave();

        Fill(*chest, {{Quarrels, 30}});
        // The first half gave its goods to this member, so the other two packs are still empty.
        Fill(*PackOf(1), {});
        Open(chest);
        press("#share_all");
        game.Frames(2);
        // The sum shows that no quarrel is lost or doubled. An even share would be 10 each; the
        // bound of 5 below leaves the exact split open.
        EXPECT_EQ(Count(0, Quarrels) + Count(1, Quarrels) + Count(2, Quarrels), 30);
        for (int member = 0; member < 3; member++)
            EXPECT_GT(Count(member, Quarrels), 5) << "shared";
        Leave();
    }
}

TEST_F(EnhancedPack, ThingsGoFromSideToSide)
{
    Fill(*chest, {{Rope}, {Shovel}, {Quarrels, 1}});
    Fill(*PackOf(0), {{Shovel}});
    Open(chest);
    Drag(CellOf(*chest, Rope), "#loot_peer_0");
    Rest();
    EXPECT_EQ(Count(0, Rope), 1) << "dropped beside another thing of the pack";
    ClickTwice(game.hand, CellOf(*chest, Quarrels));
    EXPECT_EQ(Count(0, Quarrels), 1);
    ClickTwice(game.finger, CellOf(*chest, Shovel));
    // The pack began with a shovel of its own, so a count of 1 means that the two taps took
    // nothing and the other shovel is still in the chest.
    EXPECT_EQ(Count(0, Shovel), 1) << "two taps may be meant for two things";

    Click("#loot_peer_0"); // now the pack has the hand
    game.Frames(2);
    EXPECT_TRUE(game.hand.Sees("#loot_count"));
    Drag(CellOf(*PackOf(0), Rope), "#loot_peer_0");
    Rest();
    EXPECT_EQ(Count(0, Rope), 0);
    // The quarrel has gone to the pack, the shovel never left and the rope came back, which makes
    // two things.
    EXPECT_EQ(game.hand.Find("#loot_count")->Text(), "2/28");
}

TEST_F(EnhancedPack, TwoPressesOfAKeyCountAlsoAfterAFinger)
{
    Fill(*chest, {{Shovel}});
    Open(chest);
    // These taps take nothing. They must also leave nothing behind that makes the two pad presses
    // below count as taps.
    ClickTwice(game.finger, "#item_slot_0");
    game.panel.Focus(game.hand.Find("#item_slot_0"));
    game.Tap("<Gamepad>/buttonSouth");
    game.Tap("<Gamepad>/buttonSouth");
    EXPECT_EQ(Count(0, Shovel), 1);
}

TEST_F(EnhancedPack, AChestCanBeSeenByNobody)
{
    Fill(*chest, {{Rope}});
    // With nobody in the active party there is no pack to receive anything, so #get_all has to
    // leave the rope where it is.
    session.Party.SetActiveParty(0, {});
    Open(chest);
    EXPECT_TRUE(game.hand.Sees("#item_slot_0"));
    game.hand.Click("#get_all");
    EXPECT_EQ(chest->Items.size(), 1u);
}

TEST_F(EnhancedPack, KeysTakeThePointerAlong)
{
    Fill(*chest, {{Rope}, {Shovel}, {Quarrels, 30}});
    // A 4:3 and a 16:9 window. The size changes while the chest is closed, so the screen is laid
    // out for it on opening.
    for (const auto& [width, height] : {std::pair(1600, 1200), std::pair(1920, 1080)}) {
        game.window.Resize(width, height);
        Open(chest);
        std::set<std::string> reached;
        for (int i = 0; i < 20; i++) {
            game.Tap("<Keyboard>/tab");
            game.Frames(2);
            const Ui::ElementPtr focused = game.panel.Focused();
            // The pointer is kept in screen pixels and the bounds in panel units, so one must be
            // converted before they can be compared.
            const Vec2 pointer = game.panel.FromScreen(game.services.Get<IPointer>().Now().ScreenPosition);
            // The checks below dereference the focused element, so the test can't go on without
            // one.
            ASSERT_TRUE(focused);
            EXPECT_TRUE(focused->Bound().Contains(pointer)) << focused->Name() << " at " << width;
            reached.insert(focused->Name());
        }
        EXPECT_TRUE(reached.contains("item_slot_2") && reached.contains("get_all"));
        Leave();
    }
}

TEST_F(EnhancedPack, WordsAndShadesTellWhatCanBeDone)
{
    Fill(*PackOf(0), {{Rope}, {Shovel}});
    Open(0);
    game.hand.PointAt("#item_slot_1");
    EXPECT_EQ(game.hand.Find("#enhanced_inv_hint")->Text(), "shovel");
    game.hand.PointAt("#item_slot_0");
    // The button stays down until the release further below, so the rope is in the air while the
    // words and shades are read.
    game.hand.Press();
    game.hand.Move(game.hand.Find("#hotspot_4")->Bound().Centre());
    game.Frames(1);
    EXPECT_TRUE(game.hand.Sees("Has it"));
    EXPECT_TRUE(game.hand.Sees("Give to Sorrel"));
    EXPECT_TRUE(game.hand.Find("#item_slot_1")->Find("enhanced-inv-shade")) << "a rope isn't for a shovel";
    game.hand.Release();
    Rest();
    // Dropping on #hotspot_4 gives the rope to the member at index 2.
    EXPECT_EQ(Count(2, Rope), 1);
    EXPECT_FALSE(game.hand.Sees("Has it"));
    EXPECT_FALSE(game.panel.Root().Find("enhanced-inv-shade"));
}

TEST_F(EnhancedPack, TheStoneStandsStillWhileGoodsAreDrawnAnew)
{
    Fill(*PackOf(0), {{Rope}, {Shovel}});
    Open(0);
    // The frame is looked up by name at each call, since drawing anew may replace the element.
    const auto stone = [&] { return game.hand.Find("#enhanced_stone_frame")->Bound(); };
    const Rect before = stone();
    game.hand.PointAt("#item_slot_0");
    game.hand.Press();
    game.hand.Move(game.hand.Find("#item_slot_1")->Bound().Centre());
    game.hand.Release();
    EXPECT_EQ(stone(), before) << "dropped";
    for (const char* goods : {"#hotspot_3", "#hotspot_32"}) {
        game.hand.Click(goods);
        EXPECT_EQ(stone(), before) << goods;
    }
}

TEST_F(EnhancedPack, TheOldScreenComesBackWhole)
{
    Fill(*PackOf(0), {{Rope}, {Shovel}});
    MarbleScreen::ExpectOldOneBack(game, [&] { Open(0); }, [&] { Leave(); });
}

TEST_F(EnhancedPack, TheLookMayChangeWhileAnotherScreenCoversIt)
{
    Fill(*chest, {{Rope}});
    Open(chest);
    // The screen opens enhanced, so false and then true tries the change in both directions.
    for (const bool isEnhanced : {false, true}) {
        // The sheet's task isn't awaited, because the test itself has to close the sheet further
        // below.
        Forget(game.services.Get<IPartyScreens>().ShowSheetAsync(0));
        game.Play(0.5);
        GameOptions::Enhanced.Set(isEnhanced);
        game.Tap("<Keyboard>/escape");
        game.Play(0.5);
        EXPECT_TRUE(game.hand.Sees("#item_slot_0"));
        // The chest must come back in the look that the option has now, and #get_all belongs to
        // the enhanced one.
        EXPECT_EQ(game.hand.Sees("#get_all"), isEnhanced);
    }
}

TEST_F(EnhancedPack, AQuietFrameChangesNothing)
{
    Fill(*chest, {{Rope}, {Shovel}});
    MarbleScreen::ExpectQuietFrames(game, [&] { Open(chest); }, [&] { Leave(); });
}

TEST_F(EnhancedPack, AHundredOpeningsLeaveNothing)
{
    // A frame before each description lets the panel settle, so that the two texts can be
    // compared.
    game.Frames(1);
    const std::string before = game.panel.Describe();
    // Weak pointers see whether elements and pictures still live without keeping them alive
    // themselves.
    std::vector<std::weak_ptr<const void>> made;
    for (int i = 0; i < 100; i++) {
        Forget(game.services.Get<IPackVisits>().OpenContainerAsync({.Container = chest, .Kind = {}}));
        game.Frames(2);
        // The sizes run from 800 by 600 to 2087 by 1095 and none occurs twice, so a picture kept
        // for one size can't serve another round.
        MarbleScreen::PlayAt(game.panel, 800 + i * 13, 600 + i * 5, 3);
        // The strong pointer ends with this block. If it lived on past the loop, its frame could
        // never expire.
        if (const Ui::ElementPtr frame = game.panel.Root().Find("enhanced_stone_frame")) {
            made.push_back(frame);
            made.push_back(frame->Children().front()->Style().BackgroundImage()->Find().texture);
        }
        game.Finish(game.services.Get<ScreenNavigator>().Clear());
    }
    // A round adds two entries at most, so more than half of them must have shown the frame.
    // Without this, an empty list would pass the next check.
    EXPECT_GT(made.size(), 100u);
    EXPECT_TRUE(std::ranges::all_of(made, [](const auto& thing) { return thing.expired(); }));
    game.Frames(1);
    EXPECT_EQ(game.panel.Describe(), before);
}

TEST_F(EnhancedPack, AScreenThatLacksAPlaceStaysAsItWas)
{
    const Ui::ElementPtr screen = game.panel.Open("a mod's", 1);
    // The screen has #hotspot_2 but not #hotspot_3, so the layout fails after it has found a part
    // of what it needs.
    CanonicalStage::GetOrCreate(screen)->Add(std::make_shared<Ui::Element>("hotspot_2"));
    const std::string before = game.panel.Describe();
    const LogLines log;
    const EnhancedInventoryLayout::Needs needs{.Art = game.services.Share<EnhancedArt>()};
    EXPECT_FALSE(EnhancedInventoryLayout::TryShow(needs, screen, {0, 0, 1470, 726}));
    EXPECT_NE(log.Text().find("EnhancedInventory: REQ element 'hotspot_3' missing; keeping the faithful layout."),
              std::string::npos);
    // TryShow may touch the screen only once it has found what it needs; anything added before
    // that would show up here.
    EXPECT_EQ(game.panel.Describe(), before);
}

/// Reads about a thing in the chest, takes it with a double click, and leaves.
static Task<> ReadAndTake(std::shared_ptr<PackPlayer> player, RuntimeContainerPtr chest)
{
    Hand hand(player->game.panel); // without frames, for the flow waits itself
    // The player is captured by value, so a condition that is still waited for keeps the game
    // alive.
    const auto sees = [player](const char* what) { return Until([=] { return player->game.hand.Sees(what); }); };
    const auto press = [&](const char* what, PointerButton button = PointerButton::Primary) {
        hand.PointAt(what);
        hand.Press(button);
        hand.Release(button);
    };
    // The visit is started but not awaited yet, since it can't end before this flow has pressed
    // the buttons.
    const Task<> open = player->game.services.Get<IPackVisits>().OpenContainerAsync({.Container = chest, .Kind = {}});
    co_await sees("#loot_count");
    co_await NextUpdate();
    press("#item_slot_0", PointerButton::Secondary);
    co_await sees(".enhanced-inv__examine");
    press("#inspect_icon");
    co_await Until([=] { return !player->game.hand.Sees("#item_page"); });
    co_await NextUpdate();
    // Two presses on the same place with no wait between them make the double click that takes the
    // rope.
    press("#item_slot_0");
    press("#item_slot_0");
    // The flight must first be seen and then be gone. Waiting only for its absence would succeed
    // before it has begun.
    co_await sees("#drop_flight");
    co_await Until([=] { return !player->game.hand.Sees("#drop_flight"); });
    hand.Click("#imagebutton_1");
    co_await open;
}

TEST(EnhancedPackScreen, MayBeLeftAtEachWait)
{
    std::shared_ptr<PackPlayer> player;
    RuntimeContainerPtr chest;
    LeaveAtEachWait(
        [&] {
            player = std::make_shared<PackPlayer>();
            GameOptions::Enhanced.Set(true);
            PackPlayer::Fill(*player->PackOf(0), {});
            chest = MakeChest(28);
            PackPlayer::Fill(*chest, {{Rope}});
            return Scenario{ReadAndTake(player, chest),
                            [&] { Forget(player->game.services.Get<ScreenNavigator>().Clear()); }};
        },
        [&] {
            for (const char* left : {"OrvStage", "enhanced-inv", "item_page"})
                EXPECT_FALSE(player->game.panel.Root().Find(left)) << player->game.panel.Describe();
            EXPECT_FALSE(player->game.services.Get<InputLayerStack>().Target());
            // The rope is in the chest or in the pack, depending on when the visit was left, but
            // never in both or in neither.
            EXPECT_EQ(chest->Items.size() + player->PackOf(0)->Items.size(), 1u);
            // The old game has to end here; otherwise the next round would build its own while
            // this one still lives.
            player.reset();
        });
}
