/*
 * Plays the pack screen as a player would, with mouse, finger, keys and gamepad, and checks where
 * the goods end up. A test fills packs or chests directly, opens the screen, drags or clicks cells
 * and portraits, lets the flying goods land, and then counts what each container holds. Refusals
 * are read from the dialog lines that a fake records. The last test runs a whole visit as a flow
 * of its own and breaks it off at its waits, to see that goods, input and screen are left in
 * order.
 */
#include "engine/tasks/Wait.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/saves/SaveGameDirectoryService.hpp"
#include "game/core/saves/SaveGameService.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/records/sounds/SoundIds.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "tests/game/ui/inventory/PackPlayer.hpp"
#include "tests/support/Containers.hpp"
#include "tests/support/LeaveAtEachWait.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum ItemFlags;

namespace {

// Things of the made-up game
enum : std::uint8_t {
    Staff = 1,
    Sword = 19,
    OtherSword = 20,
    Quarrels = 36,
    GoldCrown = 53,
    BoatKey = 61,
    Food = 72,
    Rope = 82,
    Shovel = 83,
    Torch = 84,
};

class PackTest : public testing::Test, protected PackPlayer {
protected:
    // Counts pieces and not entries: a single stack of 20 quarrels gives 20.
    static int Count(const RuntimeContainerPtr& goods, int object)
    {
        return InventoryQuery::CountByKind(goods.get(), object);
    }
};

} // namespace

TEST_F(PackTest, ThingsAreHandedOver)
{
    Fill(*PackOf(0), {{Quarrels, 20}, {Rope}});
    for (const int member : {1, 2})
        Fill(*PackOf(member), {});
    // The packs are filled before the screen opens, so it starts with these goods.
    Open(0);
    Drag(CellOf(*PackOf(0), Rope), "#hotspot_3");
    Rest();
    EXPECT_EQ(Count(PackOf(1), Rope), 1);

    // This names a slot, not the quarrels. It can be used for all the drags below because they
    // stay first in the pack until the last one is gone.
    const std::string quarrels = CellOf(*PackOf(0), Quarrels);
    Drag(quarrels, "#hotspot_4");
    EXPECT_TRUE(game.hand.Sees("#quantity_picker"));
    // The two buttons bring the offer down from 20 to 14, so 6 stay behind.
    game.hand.Click("<<");
    game.hand.Click("<");
    game.hand.Click("#qty_btn_34");
    Rest();
    EXPECT_EQ(Count(PackOf(2), Quarrels), 14) << "some";
    EXPECT_EQ(Count(PackOf(0), Quarrels), 6);

    Drag(quarrels, "#hotspot_4");
    game.Tap("<Keyboard>/escape");
    game.Frames(2);
    EXPECT_FALSE(game.hand.Sees("#quantity_picker"));
    EXPECT_EQ(Count(PackOf(0), Quarrels), 6) << "none";

    Drag(quarrels, "#hotspot_3");
    // The 6 that are left are split among three members, 2 for each, so the third goes from 14 to
    // 16.
    game.hand.Click("Share with party");
    Rest();
    for (const int member : {0, 1})
        EXPECT_EQ(Count(PackOf(member), Quarrels), 2) << "shared";
    EXPECT_EQ(Count(PackOf(2), Quarrels), 16);

    Drag(quarrels, "#hotspot_3");
    game.hand.Click("#qty_btn_34");
    Rest();
    EXPECT_EQ(Count(PackOf(0), Quarrels), 0) << "all";
}

TEST_F(PackTest, WhatIsWornChanges)
{
    constexpr int apron = 44, coat = 45;
    Fill(*PackOf(0), {{apron, 50, Equipped}, {coat, 90}, {Sword, 80, Equipped}, {OtherSword, 80}, {Staff, 80}});
    // The thing must be in the pack, for the result of the search is used without a check.
    const auto worn = [&](int object) {
        const auto& items = PackOf(0)->Items;
        return (*std::ranges::find(items, object, &RuntimeItem::ObjectId))->Has(Equipped);
    };
    Open(0);
    Drag(CellOf(*PackOf(0), coat), "#paperdoll_placeholder");
    EXPECT_TRUE(worn(coat));
    EXPECT_FALSE(worn(apron));

    // The cell is looked up only now, because putting something on can change the order of the
    // pack.
    const std::string other = CellOf(*PackOf(0), OtherSword);
    Click(other);
    Click(other);
    EXPECT_TRUE(worn(OtherSword)) << "by a double click";
    EXPECT_FALSE(worn(Sword));

    Drag(CellOf(*PackOf(0), Staff), "#paperdoll_placeholder");
    EXPECT_FALSE(worn(Staff)) << "that is for casters";
}

TEST_F(PackTest, WhatMustStayStays)
{
    Fill(*PackOf(0), {{Torch, 3, Lit}, {Sword, 80, Equipped}});
    Fill(*PackOf(1), {});
    Open(0);
    const std::vector<RuntimeItem> before = GoodsOf(*PackOf(0));
    // Each thing has its own line of refusal, whether it is dragged to a portrait or to the
    // ground. The record is cleared before every drag, so exactly one line must come from each.
    for (const auto& [object, line] : {std::pair{Torch, 1800029}, std::pair{Sword, 1800014}})
        for (const char* to : {"#hotspot_3", "#hotspot_32"}) {
            dialogs->Shown.clear();
            Drag(CellOf(*PackOf(0), object), to);
            EXPECT_EQ(dialogs->Shown, std::vector{line}) << to;
        }
    // Compares copies of the items and not only their number, so a lost flag or a changed amount
    // would show as well.
    EXPECT_EQ(GoodsOf(*PackOf(0)), before);

    // Twenty single shovels leave no room for the rope. The screen is left and opened again after
    // the packs have been filled anew.
    Fill(*PackOf(1), std::vector<RuntimeItem>(20, {Shovel}));
    Fill(*PackOf(0), {{Rope}});
    Leave();
    Open(0);
    Drag(CellOf(*PackOf(0), Rope), "#hotspot_3");
    EXPECT_EQ(dialogs->Shown.back(), 1800008);
    EXPECT_EQ(session.Story.GetGlobalValue(30000), 1) << "another's pack is full";
    EXPECT_EQ(Count(PackOf(0), Rope), 1);
}

TEST_F(PackTest, NobodyLooksForABagForWhatMustStay)
{
    Fill(*PackOf(0), {{Torch, 3, Lit}, {Rope}});
    // With no keys to show, the first slot can be seen at the end only if the window has led to
    // the bag with the rope.
    Fill(*session.Containers.SharedKeysInventory(), {});
    Open(0);
    Drag(CellOf(*PackOf(0), Rope), "#hotspot_32");
    Rest();
    Leave();
    Open(0);
    // The lit torch is refused. That attempt must not make the window point to the bag lying here,
    // which the click afterwards would then open.
    Drag(CellOf(*PackOf(0), Torch), "#hotspot_32");
    game.hand.Click("#hotspot_32");
    game.Frames(2);
    EXPECT_FALSE(game.hand.Sees("#item_slot_0")) << "the window leads to the keys, not to the rope";
}

TEST_F(PackTest, ADragThatLeadsNowhereEndsTheSelection)
{
    Fill(*PackOf(0), {{Rope}, {Shovel}});
    Open(0);
    // Leaves the rope selected, so that there is something for the failed drag of the shovel to
    // clear.
    Click(CellOf(*PackOf(0), Rope));
    EXPECT_TRUE(game.hand.Sees(".item-cell--selected"));
    Drag(CellOf(*PackOf(0), Shovel), "#item_grid");
    EXPECT_FALSE(game.hand.Sees(".item-cell--selected")) << "the next click on the window would put the rope down";
}

TEST_F(PackTest, ABagOnTheGroundKeepsWhatIsPutDown)
{
    constexpr std::uint8_t lampSalt = 60;
    // Asks the session anew at each call, since bags come and go and loading a game changes them
    // too.
    const auto bags = [&] { return session.Containers.GroundBagsInZone(session.Place.CurrentZone); };
    Fill(*PackOf(0), {{Rope}, {Shovel}, {Quarrels, 9}, {lampSalt}});
    const std::size_t before = bags().size();
    Open(0);
    Drag(CellOf(*PackOf(0), Quarrels), "#hotspot_32");
    // Escape closes the question of how many, before a bag has been needed.
    game.Tap("<Keyboard>/escape");
    game.Frames(2);
    EXPECT_EQ(bags().size(), before) << "none is taken for nothing";

    Drag(CellOf(*PackOf(0), Rope), "#hotspot_32");
    Rest();
    // The line comes with the first thing put down. The shovel after it brings none, so the record
    // still holds one entry.
    EXPECT_EQ(dialogs->Shown, std::vector{1800009});
    Click(CellOf(*PackOf(0), Shovel));
    game.hand.Click("#hotspot_32"); // sends what is selected
    Rest();
    EXPECT_EQ(dialogs->Shown.size(), 1u) << "into the same one";
    Drag(CellOf(*PackOf(0), lampSalt), "#hotspot_32");
    EXPECT_EQ(dialogs->Shown.back(), 1800014) << "the story needs it, and old bags go";
    EXPECT_EQ(Count(PackOf(0), lampSalt), 1);
    EXPECT_EQ(bags().size(), before + 1);
    Leave();

    const std::string folder = game.services.Get<SaveGameDirectoryService>().EnsureDefaultDirectory();
    ASSERT_TRUE(game.Finish(game.services.Get<SaveGameService>().SaveAsync(folder, 1, "by the lake")));
    auto& loader = game.services.Get<IGameStateLoader>();
    // A new game in between shows that the bag comes back from the file and was not just left over
    // in memory.
    loader.LoadNewGame();
    EXPECT_EQ(bags().size(), before);
    const auto save = game.services.Get<SaveGameDirectoryService>().SlotFullPath(folder, 1);
    ASSERT_TRUE(loader.LoadFromFile(save->string()));
    ASSERT_EQ(bags().size(), before + 1);
    const RuntimeContainerPtr bag = bags().front();
    EXPECT_EQ(GoodsOf(*bag).size(), 2u);

    // The list of packs was taken before the load, so it is taken again to ask about the packs of
    // the loaded game.
    packs = session.Containers.ActivePartyPacks();
    Open(bag, WorldEntityType::Bag);
    for (const int object : {Rope, Shovel}) {
        Drag(CellOf(*bag, object), "#hotspot_2");
        Rest();
    }
    EXPECT_EQ(Count(PackOf(0), Rope), 1);
    Leave();
    EXPECT_EQ(bags().size(), before) << "an empty one goes";
}

TEST_F(PackTest, KeysAndPadsDoWithoutDragging)
{
    // The steps below are the same for both devices; only the names of the controls differ.
    struct Device {
        const char *fewer, *press, *leave;
    };
    for (const Device& device : {Device{"<Keyboard>/leftArrow", "<Keyboard>/enter", "<Keyboard>/escape"},
                                 Device{"<Gamepad>/dpad/down", "<Gamepad>/buttonSouth", "<Gamepad>/buttonEast"}}) {
        SCOPED_TRACE(device.press);
        // Filled again in each round, because the keyboard round has already moved these goods.
        Fill(*PackOf(0), {{Sword, 80, Equipped}, {OtherSword, 80}, {Quarrels, 5}, {Rope}});
        Fill(*PackOf(1), {{Shovel}});
        Open(0);
        // Moves the focus to an element and presses there. Two presses on one cell do what a
        // double click does.
        const auto choose = [&](const std::string& what, int times = 1) {
            game.panel.Focus(game.hand.Find(what));
            for (int i = 0; i < times; i++)
                game.Tap(device.press);
            game.Frames(2);
        };
        choose(CellOf(*PackOf(0), OtherSword), 2);
        EXPECT_EQ(PackOf(0)->Items.front()->ObjectId, OtherSword) << "it is worn now, and comes first";
        choose(CellOf(*PackOf(0), Quarrels));
        choose("#hotspot_32");
        EXPECT_TRUE(game.hand.Sees("#quantity_picker"));
        // One step down makes 4 of the 5 quarrels, so a single one stays in the pack.
        game.Tap(device.fewer);
        game.Tap(device.press);
        Rest();
        EXPECT_EQ(Count(PackOf(0), Quarrels), 1) << "the others are put down";
        choose(CellOf(*PackOf(0), Rope));
        // The rope is still selected here. Even so, a key press on a portrait only changes the
        // view and hands nothing over.
        choose("#hotspot_3");
        EXPECT_TRUE(game.hand.Sees(CellOf(*PackOf(1), Shovel))) << "a portrait shows its pack";
        EXPECT_EQ(Count(PackOf(0), Rope), 1) << "and gets nothing";
        game.Tap(device.leave);
        game.Play(0.5);
        EXPECT_FALSE(game.hand.Sees("#OrvStage"));
    }
}

TEST_F(PackTest, AFingerDragsToo)
{
    Fill(*PackOf(0), {{Rope}, {Shovel}});
    Fill(*PackOf(1), {});
    Open(0);
    // The finger goes through the same steps as the mouse, by way of the form of Drag that takes
    // the hand to use.
    Drag(game.finger, CellOf(*PackOf(0), Rope), "#hotspot_3");
    Rest();
    EXPECT_EQ(Count(PackOf(1), Rope), 1);
    game.finger.Click("#hotspot_3");
    game.Frames(2);
    EXPECT_TRUE(game.hand.Sees(CellOf(*PackOf(1), Rope)));
}

TEST_F(PackTest, APortraitClicksOnceAndOnlyForAnotherPack)
{
    Open(0);
    // Forgets the sounds of the opening, so that only those of the two clicks are counted.
    sounds->heard.clear();
    Click("#hotspot_3");
    EXPECT_EQ(sounds->heard, std::vector{SoundIds::Press});
    // This pack is already shown, so the second click adds no sound and the record still holds
    // one.
    Click("#hotspot_3");
    EXPECT_EQ(sounds->heard, std::vector{SoundIds::Press});
}

TEST_F(PackTest, ADragThatIsBrokenOffChangesNothing)
{
    Fill(*PackOf(0), {{Rope}});
    Open(0);
    // The drag is done by hand here, since Drag would also release the button, and it has to break
    // off before that.
    game.hand.PointAt("#item_slot_0");
    game.hand.Press();
    game.hand.Move(game.hand.Find("#hotspot_3")->Bound().Centre());
    EXPECT_TRUE(game.hand.Sees("#loot_ghost"));
    game.hand.Find("#hotspot_3")->Capture(0); // somebody else takes the pointer
    game.Frames(1);
    EXPECT_FALSE(game.hand.Sees("#loot_ghost"));
    // The cell that the rope was taken from must be seen again once its ghost is gone.
    EXPECT_EQ(game.hand.Find("#item_slot_0")->Resolved().visibility, Ui::Visibility::Visible);
    EXPECT_EQ(Count(PackOf(0), Rope), 1);
}

TEST_F(PackTest, ALargeChestScrolls)
{
    // The chest has room for 60 and holds 40 shovels, so its cells run from 0 to 39.
    const RuntimeContainerPtr chest = MakeChest(60);
    Fill(*chest, std::vector<RuntimeItem>(40, {Shovel}));
    Open(chest);
    // Where the first cell stands tells how far the list has scrolled: the smaller the value, the
    // further down.
    const auto top = [&] { return game.hand.Find("#item_slot_0")->Bound().y; };
    const float before = top();
    game.hand.PointAt("#item_slot_0");
    game.hand.Wheel(1);
    game.Frames(1);
    EXPECT_LT(top(), before);
    game.panel.Focus(game.hand.Find("#item_slot_39"));
    game.Frames(1);
    const Ui::ElementPtr last = game.hand.Find("#item_slot_39");
    // A cell can have bounds and still be cut off. Picking at its centre shows that it is really
    // in view.
    EXPECT_TRUE(game.panel.Pick(last->Bound().Centre()) == last) << "keys bring a thing into view";
    const float there = top();
    Drag("#item_slot_39", "#hotspot_2");
    Rest();
    EXPECT_EQ(chest->Items.size(), 39u);
    EXPECT_NEAR(top(), there, 1) << "it stays where it was";
    // Goes to a pack and back to the chest, which must return to the place it was left at.
    for (const char* const goods : {"#hotspot_2", "#hotspot_32"}) {
        game.hand.Click(goods);
        game.Frames(2);
    }
    EXPECT_NEAR(top(), there, 1) << "also while the player looks into a pack";

    // After the drag 39 shovels are left, so cell 38 is now the last one.
    game.panel.Focus(game.hand.Find("#item_slot_38"));
    game.hand.PointAt("#item_slot_38");
    for (int notch = 0; notch < 5; notch++)
        game.hand.Wheel(-1);
    // Takes the pointer off the grid, so that enter can act only through the focus, which lies on
    // a cell scrolled out of view.
    game.hand.Move({5, 5});
    game.Tap("<Keyboard>/enter");
    EXPECT_FALSE(game.hand.Sees(".item-cell--selected")) << "keys take nothing that is out of sight";
}

/// A mod has made things larger that were there before.
TEST_F(PackTest, AFingerReachesAllThatHasNoRoom)
{
    constexpr std::uint8_t apron = 44;
    Fill(*PackOf(0), std::vector(12, RuntimeItem{apron, 80}));
    Open(0);
    const Rect view = game.hand.Find("#item_grid")->Bound();
    const auto lastEnds = [this] { return game.hand.Find("#item_slot_11")->Bound().Bottom(); };
    // Makes sure that the goods do not fit at first, or the last check would prove nothing.
    EXPECT_GT(lastEnds(), view.Bottom());
    for (int taps = 0; taps < 6; taps++) { // on what peeks out below
        // Aims 30 above the lower edge each time, in the column of the first cell. Taps alone must
        // bring the list down, for the finger does not drag.
        game.finger.Move({game.hand.Find("#item_slot_0")->Bound().Centre().x, view.Bottom() - 30});
        game.finger.Press();
        game.finger.Release();
        game.Play(0.6);
    }
    // Allows for one unit of rounding.
    EXPECT_LE(lastEnds(), view.Bottom() + 1);
}

/// Opens a pack, hands some quarrels over, puts a rope on the ground, and leaves.
static Task<> HandOver(std::shared_ptr<PackPlayer> player)
{
    Hand hand(player->game.panel); // without frames, for the flow waits itself
    const auto sees = [player](const char* what) { return Until([=] { return player->game.hand.Sees(what); }); };
    const auto drag = [&](const std::string& from, const char* to) {
        const Vec2 start = hand.Find(from)->Bound().Centre();
        hand.Move(start);
        hand.Press();
        hand.Move(start + Vec2{30, 30});
        hand.Move(hand.Find(to)->Bound().Centre());
        hand.Release();
    };
    const Task<> open = player->game.services.Get<IPackVisits>().OpenMemberAsync(0);
    co_await sees("#item_grid");
    // One more update passes after the grid is seen, before the hand reaches for a cell.
    co_await NextUpdate();
    drag(player->CellOf(*player->PackOf(0), Quarrels), "#hotspot_3");
    co_await sees("#qty_btn_34");
    co_await NextUpdate();
    hand.Click("#qty_btn_74");
    hand.Click("#qty_btn_34");
    co_await sees("#drop_flight");
    // The flight was seen first, so this waits for its end and cannot pass before it has begun.
    co_await Until([=] { return !player->game.hand.Sees("#drop_flight"); });
    drag(player->CellOf(*player->PackOf(0), Rope), "#hotspot_32");
    co_await Until([=] { return !player->game.hand.Sees("#drop_flight"); });
    hand.Click("#imagebutton_1");
    // The flow is over only when the visit itself has ended.
    co_await open;
}

/// All quarrels and ropes that there are.
static std::pair<int, int> Everywhere(const GameSession& session)
{
    std::pair<int, int> all;
    for (const auto& saved : session.Containers.All()) {
        all.first += InventoryQuery::CountByKind(saved.Container.get(), Quarrels);
        all.second += InventoryQuery::CountByKind(saved.Container.get(), Rope);
    }
    return all;
}

TEST(PackScreen, MayBeLeftAtEachWait)
{
    std::shared_ptr<PackPlayer> player;
    std::pair<int, int> before;
    LeaveAtEachWait(
        [&] {
            // Each scenario gets a game of its own, so nothing remains from a visit that was
            // broken off before.
            player = std::make_shared<PackPlayer>();
            PackPlayer::Fill(*player->PackOf(0), {{Quarrels, 9}, {Rope}});
            PackPlayer::Fill(*player->PackOf(1), {});
            // Counted after the packs are filled and before the flow starts to move anything.
            before = Everywhere(player->session);
            return Scenario{HandOver(player), [&] { Forget(player->game.services.Get<ScreenNavigator>().Clear()); }};
        },
        [&] {
            // However far the visit came, no screen may remain, no layer may hold the input, and
            // the sums must match. Some goods may have moved by then, so only the totals are
            // compared.
            EXPECT_FALSE(player->game.panel.Root().Find("OrvStage")) << player->game.panel.Describe();
            EXPECT_FALSE(player->game.services.Get<InputLayerStack>().Target());
            EXPECT_EQ(Everywhere(player->session), before);
            player->Open(0);
            EXPECT_TRUE(player->game.hand.Sees("#item_grid")) << "it can be opened again";
            player.reset();
        });
}
