/*
 * Plays the lock screen, where keys and picks are tried on a lock and the verdict arrives as a
 * dialog. Begin starts a visit and keeps its task, Try drags a tool to the lock, and Outcome
 * finishes the task and tells whether the lock was opened. The tools stand in one row of cells,
 * with the shared key ring before what lies in the packs, so a test's cell numbers depend on how
 * many keys the ring holds.
 */
#include "engine/tasks/Wait.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/RuleContexts.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/items/InventoryTransfer.hpp"
#include "game/rules/party/KeyLocks.hpp"
#include "game/rules/party/PicklockDrop.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "tests/game/ui/inventory/PackPlayer.hpp"
#include "tests/support/Containers.hpp"
#include "tests/support/LeaveAtEachWait.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

enum : std::uint8_t { BoatKey = 61, WrongKey = 62, Food = 72, Pick = 80 };
// The visits here describe a lock by its difficulty alone, so this number also decides that
// BoatKey fits.
constexpr int BoatLock = 50;

class LockTest : public testing::Test, protected PackPlayer {
protected:
    LockTest()
    {
        for (const RuntimeContainerPtr& pack : packs)
            Fill(*pack, {});
        // The order counts: BoatKey is in cell 0, WrongKey in cell 1, and the first pick follows
        // in cell 2.
        Fill(*Ring(), {{BoatKey, 1}, {WrongKey, 1}});
    }

    RuntimeContainerPtr Ring() { return session.Containers.SharedKeysInventory(); }
    // The task is stored and not awaited, because it ends only with the visit. Half a second
    // brings the screen up.
    void Begin(LockVisit visit)
    {
        outcome = game.services.Get<IPackVisits>().OpenLockAsync(std::move(visit));
        game.Play(0.5);
    }
    /// What the screen shows of the party's tools: the keys, then the picks.
    static std::string Cell(int place) { return fmt::format("#item_slot_{}", place); }
    void Try(int place)
    {
        Drag(Cell(place), "#lock_body");
        // The verdict comes some time after the drop, so dialogs are read only when this has
        // passed.
        game.Play(1.2);
    }
    bool Outcome() { return game.Finish(outcome); }

    // A finished task stands here until Begin puts a real visit in its place.
    Task<bool> outcome = Start([] { return false; });
};

} // namespace

TEST_F(LockTest, TheRightKeyOpensAChestAndItsGoodsShow)
{
    const RuntimeContainerPtr chest = MakeChest(9);
    Fill(*chest, {{Food, 3}});
    // Opened is asked once the lock gives way, and what it returns is shown next. It holds the
    // chest by value, so it doesn't depend on the test's variable.
    Begin({.Difficulty = BoatLock, .Opened = [chest] { return ContainerVisit{.Container = chest}; }});
    Try(0);
    EXPECT_EQ(dialogs->Shown, (std::vector{79, PicklockDrop::KeyWorkedDialog}));
    EXPECT_FALSE(game.hand.Sees("#lock_body"));
    Drag(CellOf(*chest, Food), "#hotspot_2");
    game.hand.Click("#qty_btn_34");
    Rest();
    EXPECT_EQ(InventoryQuery::CountByKind(PackOf(0).get(), Food), 3);
    Leave();
    // Leaving the chest afterwards doesn't undo the success: the result tells of the lock.
    EXPECT_TRUE(Outcome());

    // Dialogs of the first visit must go, or the last one shown could be mistaken for the second
    // visit's.
    dialogs->Shown.clear();
    Begin({.Difficulty = BoatLock});
    Click("#lock_body");
    EXPECT_EQ(dialogs->Shown.back(), 1800042) << "now they know which key it is";
    EXPECT_EQ(session.Story.GetGlobalValue(GlobalKeys::DialogSubject), 1) << "and that it hangs on their ring";
    Click(Cell(0));
    // A mouse click on the lock only looks at it, even with the right key selected. Using a tool
    // takes a drag, or Enter as in PicksWearDown.
    Click("#lock_body");
    EXPECT_TRUE(game.hand.Sees(".item-cell--selected")) << "a look at the lock takes nothing out of the hand";
    Leave();
    EXPECT_FALSE(Outcome()) << "they gave up";
}

TEST_F(LockTest, AKeyThatFoundNoRoomOnTheRingOpensItsLockFromAPack)
{
    constexpr std::uint8_t lampKey = 63;
    constexpr int lampLock = 101; // no pick opens it
    // The ring holds two keys, so a capacity of 2 makes it full and the new key has to go to a
    // pack.
    Ring()->Capacity = static_cast<int>(Ring()->Items.size());
    ASSERT_TRUE(InventoryAcquire::TryGive(std::make_shared<RuntimeItem>(RuntimeItem{lampKey, 1}), packs,
                                          RuleContexts::ForTransfer(session)));
    Begin({.Difficulty = lampLock});
    // Cells 0 and 1 are the ring's keys, so the key from the pack comes third.
    Try(2);
    EXPECT_EQ(dialogs->Shown.back(), PicklockDrop::KeyWorkedDialog);
    EXPECT_TRUE(Outcome());
}

/// A house or a chest may be one.
TEST_F(LockTest, AShopOnTheWaySellsItsGoodsAlsoBehindALock)
{
    constexpr const char* price = "#item_slot_0_price";
    const RuntimeContainerPtr shop = session.Containers.GetRuntimeContainerAt(15, 1, 7);
    // Opening the shop directly first proves that it shows prices at all.
    Open(shop);
    EXPECT_TRUE(game.hand.Sees(price));
    Leave();
    Begin({.Difficulty = BoatLock, .Opened = [shop] { return ContainerVisit{.Container = shop}; }});
    // Cell 0 shows a key as long as the lock is closed, and a tool has no price.
    EXPECT_FALSE(game.hand.Sees(price));
    Try(0);
    EXPECT_TRUE(game.hand.Sees(price));
}

TEST_F(LockTest, PicksWearDown)
{
    constexpr int onlyByKey = 101;
    Fill(*PackOf(1), {{Pick, 2}});
    Fill(*PackOf(2), {{Pick, 3}});
    const auto all = [&] { return InventoryQuery::CountAcrossParty(packs, nullptr, Pick).Units; };
    Begin({.Difficulty = onlyByKey});
    // It isn't known beforehand which try breaks a pick, so the loop runs until all five are gone.
    // The limit of 100 ends a test in which they never break.
    for (int tries = 0; all() > 0; tries++) {
        ASSERT_LT(tries, 100);
        const int before = all();
        game.panel.Focus(game.hand.Find(Cell(2)));
        game.Tap("<Keyboard>/enter");
        game.panel.Focus(game.hand.Find("#lock_body")); // keys can't drag
        game.Tap("<Keyboard>/enter");
        game.Play(1.2);
        const bool broke = dialogs->Shown.back() == PicklockDrop::PicklockBrokeDialog;
        // The bool counts as 1 or 0: a try that breaks a pick costs exactly one, and any other
        // costs none.
        EXPECT_EQ(all(), before - broke);
        EXPECT_TRUE(broke || dialogs->Shown.back() == PicklockDrop::CannotOpenDialog);
    }
    EXPECT_FALSE(game.hand.Sees(Cell(2)));
    EXPECT_TRUE(game.hand.Sees("#lock_body")) << "there still are keys";
    Leave();
    EXPECT_FALSE(Outcome());
}

TEST_F(LockTest, WhoeverOpensItWithAPickLearnsByIt)
{
    constexpr int easy = 1;
    // Without keys on the ring the pick moves up to cell 0.
    Fill(*Ring(), {});
    Fill(*PackOf(0), {{Pick, 1}});
    const auto skills = [&] {
        std::vector<int> all;
        for (const int character : session.Marching.ActivePartyIndices) {
            const ActorStat& skill = (*session.Party.StatsOf(character))[ActorAttribute::LockPicking];
            // Base and experience become one number that grows even when experience starts again
            // at a new level: 30 with 200 gives 7880, and 31 with 0 gives 7936. This holds while
            // experience stays below 256.
            all.push_back(skill.Base * 256 + skill.Experience);
        }
        return all;
    };
    const auto before = skills();
    Begin({.Difficulty = easy});
    Click("#hotspot_3"); // Borage
    Try(0);
    EXPECT_TRUE(Outcome());
    const auto after = skills();
    // The pick came from the pack at index 0, yet the chosen member at index 1 learns: skill goes
    // to whoever tries, not to the owner of the tool.
    EXPECT_GT(after[1], before[1]);
    EXPECT_EQ(after[0], before[0]);
    EXPECT_EQ(after[2], before[2]);
}

/// "@0 breaks the pick."
TEST_F(LockTest, TheVerdictNamesWhoHasTried)
{
    constexpr int onlyByKey = 101, tries = 5;
    Fill(*Ring(), {});
    // At most one pick breaks per try, so 100 can't run out in five.
    Fill(*PackOf(0), {{Pick, 100}});
    Begin({.Difficulty = onlyByKey});
    Click("#hotspot_3");
    std::vector<int> named;
    // The actor is read at the moment a dialog is shown, when its text needs the name. Setting
    // this after Begin keeps the opening dialog out of the list.
    dialogs->OnShown = [&](int) { named.push_back(session.Marching.EventActor); };
    for (int i = 0; i < tries; i++)
        Try(0);
    EXPECT_EQ(named, std::vector<int>(tries, session.Marching.ActivePartyIndices[1]));
}

TEST_F(LockTest, ToolsAreOnlyShown)
{
    Fill(*PackOf(0), {{Pick, 2}});
    Begin({.Difficulty = BoatLock});
    for (const char* place : {"#hotspot_2", "#hotspot_4", "#hotspot_32"}) {
        // Cell 0 is a key of the ring and cell 2 the picks from the pack; neither may change hands
        // on this screen.
        Drag(Cell(0), place);
        Drag(Cell(2), place);
        game.hand.Click(place);
    }
    game.Frames(2);
    EXPECT_EQ(GoodsOf(*Ring()), (std::vector<RuntimeItem>{{BoatKey, 1}, {WrongKey, 1}}));
    EXPECT_EQ(GoodsOf(*PackOf(0)), (std::vector<RuntimeItem>{{Pick, 2}}));
    EXPECT_TRUE(PackOf(2)->Items.empty());
    EXPECT_TRUE(game.hand.Sees(Cell(2)));
}

TEST_F(LockTest, KeysChooseWhoTriesItAlsoWithAToolInHand)
{
    Begin({.Difficulty = BoatLock});
    for (const char* place : {"#hotspot_3", "#item_slot_0", "#hotspot_2"}) {
        game.panel.Focus(game.hand.Find(place));
        game.Tap("<Keyboard>/enter");
        game.Play(0.3);
    }
    // The circle must have moved back to the member chosen last. With a key in hand, Enter on a
    // member still chooses, and doesn't hand the key over.
    EXPECT_EQ(game.hand.Find("#active_member_circle")->Parent()->Name(), "hotspot_2");
}

static Task<> TurnKey(std::shared_ptr<PackPlayer> player)
{
    Hand hand(player->game.panel); // without frames, for the flow waits itself
    co_await Until([=] { return player->game.hand.Sees("#lock_body"); });
    co_await NextUpdate();
    hand.Move(hand.Find("#item_slot_0")->Bound().Centre());
    hand.Press();
    // The key is carried across a member on its way, which must neither drop it there nor end the
    // drag.
    hand.Move(hand.Find("#hotspot_2")->Bound().Centre());
    hand.Move(hand.Find("#lock_body")->Bound().Centre());
    hand.Release();
    // The lock must have gone as well, or the click below could leave the lock instead of the
    // chest.
    co_await Until([=] {
        const Hand& eyes = player->game.hand;
        return eyes.Sees("#imagebutton_1") && !eyes.Sees("#lock_body");
    });
    co_await NextUpdate();
    hand.Click("#imagebutton_1");
    co_await Until([=] { return !player->game.hand.Sees("#OrvStage"); });
}

TEST(LockScreen, MayBeLeftAtEachWait)
{
    std::shared_ptr<PackPlayer> player;
    RuntimeContainerPtr chest;
    Task<bool> open = Start([] { return false; });
    LeaveAtEachWait(
        [&] {
            player = std::make_shared<PackPlayer>();
            PackPlayer::Fill(*player->session.Containers.SharedKeysInventory(), {{BoatKey, 1}});
            chest = MakeChest(9);
            // Opened refers to the chest variable, which lives outside both functions and so is
            // still there when the lock gives way. Unlocked marks that this was reached.
            open =
                player->game.services.Get<IPackVisits>().OpenLockAsync({.Difficulty = BoatLock, .Opened = [&] {
                                                                            chest->Unlocked = true;
                                                                            return ContainerVisit{.Container = chest};
                                                                        }});
            return Scenario{TurnKey(player), [&] { Forget(player->game.services.Get<ScreenNavigator>().Clear()); }};
        },
        [&] {
            // However early the visit is left, its result must agree with what happened: true if
            // Opened has run, and false if not.
            EXPECT_EQ(player->game.Finish(open), chest->Unlocked);
            EXPECT_FALSE(player->game.panel.Root().Find("OrvStage")) << player->game.panel.Describe();
            EXPECT_FALSE(player->game.services.Get<InputLayerStack>().Target());
            player.reset();
        });
}
