/*
 * Plays visits to a shop, a mender and a temple in a headless game, with pointer, finger, keys and
 * gamepad. A test begins a visit with Enter or Open and holds its task while it drags things and
 * answers questions, then compares gold, packs, clock and what can be seen. Time has to be played
 * between the steps, for pages need it to come and go, and some tests press again early on
 * purpose. With the Enhanced option on, the shelf scrolls instead of turning pages.
 */
#include "engine/platform/HiddenWindow.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/GameState.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/trade/ShopStock.hpp"
#include "game/rules/trade/TempleBlessing.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

// Unscoped, so the names serve as object numbers in items and as the int that CellOf and Count
// take.
enum : std::uint8_t { ShortSword = 18, PaddedCoat = 45, LampSalt = 60, Torch = 84, Cider = 136 };

/// A party with money in Fennel Cross. People say what they always say.
class Counters : public testing::Test {
protected:
    Counters()
    {
        // Comes first, because the gold and the pack below belong to the session that it fills.
        game.services.Get<IGameStateLoader>().LoadNewGame();
        session.Progress.PartyGold = 5000;
        pack = session.Containers.ActivePartyPacks().front();
    }

    RuntimeContainerPtr At(int x, int y) const { return session.Containers.GetRuntimeContainerAt(15, x, y); }
    // Returns with the visit still going on. The half second lets the page appear before a test
    // looks for its cells.
    Task<> Enter(const RuntimeContainerPtr& shop)
    {
        const Task<> visit = game.services.Get<IPackVisits>().OpenContainerAsync(
            {.Container = shop, .Kind = WorldEntityType::Container});
        game.Play(0.5);
        return visit;
    }
    // As Enter, but for a service, whose task tells in the end whether it took place.
    Task<bool> Open(PackService service, const RuntimeContainerPtr& place)
    {
        const Task<bool> visit = game.services.Get<IPackVisits>().OpenServiceAsync(service, place);
        game.Play(0.5);
        return visit;
    }
    void Drag(const std::string& from, const std::string& to)
    {
        // Looked up before the press, while nothing has moved yet.
        const Vec2 end = game.hand.Find(to)->Bound().Centre();
        game.hand.PointAt(from);
        game.hand.Press();
        // Stops 30 units short first, so the drag is under way before it reaches its goal.
        game.hand.Move(end - Vec2{30, 30});
        game.hand.Move(end);
        game.hand.Release();
        game.Play(0.3);
    }
    /// At a counter: opens the pack, and clicks what lies there first.
    void HandOverFirstThing()
    {
        // Plays no time after the release, so the caller decides how long to wait for the
        // question.
        game.hand.Click("#hotspot_2");
        game.Play(0.5);
        game.hand.PointAt("#item_slot_0");
        game.hand.Press();
        game.hand.Release();
    }
    /// Of the page that shows.
    void Answer(const std::string& what)
    {
        // The second afterwards lets the page close and the trade be done.
        game.hand.Click(what);
        game.Play(1);
    }
    static std::string CellOf(const RuntimeContainer& goods, int object)
    {
        const auto found =
            std::ranges::find(goods.Items, object, [](const RuntimeItemPtr& item) { return item->ObjectId; });
        // For an object that isn't there this names the cell after the last one.
        return fmt::format("#item_slot_{}", found - goods.Items.begin());
    }
    // Counts entries of the first member's pack, not the amounts they hold.
    auto Count(int object) const
    {
        return std::ranges::count(pack->Items, object, [](const RuntimeItemPtr& item) { return item->ObjectId; });
    }

    // Declared before the session, which refers into its services: members are initialised in this
    // order.
    HeadlessGame game;
    GameSession& session = game.services.Get<GameSession>();
    RuntimeContainerPtr pack;
};

} // namespace

TEST_F(Counters, GoodsChangeHandsForMoney)
{
    const RuntimeContainerPtr shop = At(1, 7);
    const Task<> visit = Enter(shop);
    // A page shows six things, so index 6 is the first of the second page.
    const std::string first = "#item_slot_0", seventh = "#item_slot_6";
    EXPECT_TRUE(game.hand.Sees(first));
    game.hand.Click("#imagebutton_22");
    EXPECT_TRUE(game.hand.Sees(seventh)) << "the next page";
    EXPECT_FALSE(game.hand.Sees(first));
    // With shift held, the same button turns back.
    game.Hold("<Keyboard>/leftShift");
    game.hand.Click("#imagebutton_22");
    game.LetGo("<Keyboard>/leftShift");
    EXPECT_TRUE(game.hand.Sees(first)) << "and back";

    int purse = session.Progress.PartyGold;
    // Dropping goods on a member asks for the price first, and "No" leaves the gold as it was.
    Drag(CellOf(*shop, ShortSword), "#hotspot_2");
    Answer("No");
    EXPECT_EQ(session.Progress.PartyGold, purse);
    // The shop's own place. Things from a pack are sold by dropping them there, but its own goods
    // just stay.
    Drag(CellOf(*shop, ShortSword), "#hotspot_32");
    EXPECT_EQ(Count(ShortSword), 0) << "nothing is taken for free";
    Drag(CellOf(*shop, ShortSword), "#hotspot_2");
    Answer("Yes");
    EXPECT_EQ(Count(ShortSword), 1);
    EXPECT_LT(session.Progress.PartyGold, purse);

    purse = session.Progress.PartyGold;
    // Shows the member's pack in place of the shelf, so the cells now count that pack's items.
    game.hand.Click("#hotspot_2");
    game.Frames(2);
    Drag(CellOf(*pack, ShortSword), "#hotspot_32");
    Answer("Yes");
    EXPECT_EQ(Count(ShortSword), 0);
    EXPECT_GT(session.Progress.PartyGold, purse);

    game.Tap("<Keyboard>/escape");
    // Waits for the visit to end, not just for the key to be handled.
    game.Finish(visit);
}

/// "Yes" comes where the second portrait is.
TEST_F(Counters, AClickAtTheEndOfADragBuysNothing)
{
    const Task<> visit = Enter(At(1, 7));
    const int purse = session.Progress.PartyGold;
    game.hand.PointAt("#item_slot_0");
    game.hand.Press();
    // Ends the drag over the second portrait, where the question's "Yes" will be.
    for (const Vec2 way : {Vec2{400, 1000}, Vec2{440, 1070}})
        game.hand.Move(way);
    game.hand.Release();
    // Just a tenth of a second, so the next click falls on a page that has only begun to show.
    game.Play(0.1);
    game.hand.Press();
    game.hand.Release();
    game.Play(1);
    EXPECT_EQ(session.Progress.PartyGold, purse);
    // The question must still be there, and an answer given in time does buy.
    Answer("Yes");
    EXPECT_LT(session.Progress.PartyGold, purse);
}

/// Two presses mark a thing and ask for it. Those that follow haven't read what it costs.
TEST_F(Counters, PressingOnBuysNothing)
{
    GameOptions::Enhanced.Set(true);
    const Task<> visit = Enter(At(1, 7));
    game.Play(1);
    const int purse = session.Progress.PartyGold;
    game.hand.PointAt("#item_slot_0");
    // The first two presses mark and ask, and the other three follow within 0.6 seconds. They
    // mustn't count as the answer.
    for (int i = 0; i < 5; i++) {
        game.Tap("<Keyboard>/enter");
        game.Play(0.2);
    }
    game.Play(1);
    EXPECT_EQ(session.Progress.PartyGold, purse);
    Answer("Yes");
    EXPECT_LT(session.Progress.PartyGold, purse);
}

TEST_F(Counters, ABoughtKeyHangsOnTheRing)
{
    constexpr std::uint8_t key = 65;
    const RuntimeContainerPtr shop = At(1, 7);
    // The key is all that the shop has, so it lies in the first cell.
    shop->Items = {std::make_shared<RuntimeItem>(RuntimeItem{key, 1})};
    // All 20 entries point to one and the same sword, which is enough to fill the pack.
    pack->Items.assign(20, std::make_shared<RuntimeItem>(RuntimeItem{ShortSword, 100})); // a key needs no room there
    const Task<> visit = Enter(shop);
    Drag("#item_slot_0", "#hotspot_2");
    Answer("Yes");
    EXPECT_LT(session.Progress.PartyGold, 5000);
    EXPECT_EQ(Count(key), 0) << "no lock would see it there";
    // The key must be in the party's shared ring, exactly once, and not in the pack that it was
    // dragged to.
    const auto& ring = session.Containers.SharedKeysInventory()->Items;
    EXPECT_EQ(std::ranges::count(ring, key, [](const RuntimeItemPtr& item) { return item->ObjectId; }), 1);
}

TEST_F(Counters, APageThatIsSoldOutGivesWayToTheOneBefore)
{
    const RuntimeContainerPtr shop = At(1, 7);
    // Six things fill the first page, so the seventh stands alone on the second.
    shop->Items.resize(6);
    // A copy, not the same pointer, or the flag set below would mark the first item as well.
    shop->Items.push_back(std::make_shared<RuntimeItem>(*shop->Items.front()));
    shop->Items.back()->Set(ItemFlags::SoldByParty); // the party has sold it there
    const Task<> visit = Enter(shop);
    game.hand.Click("#imagebutton_22");
    Drag("#item_slot_6", "#hotspot_2");
    Answer("Yes");
    // The bought thing has left the shelf and its page is empty, so the first page has to show
    // again.
    EXPECT_EQ(shop->Items.size(), 6u);
    EXPECT_TRUE(game.hand.Sees("#item_slot_0"));
}

/// Up and down it scrolls, until the finger reaches a member: on an upright phone the party stands right below.
TEST_F(Counters, AThingIsPulledOffTheEnhancedShelf)
{
    GameOptions::Enhanced.Set(true);
    const Task<> visit = Enter(At(1, 7));
    Hand& finger = game.finger;
    const Ui::ElementPtr portrait = game.hand.Find("#hotspot_2");
    // The first move sets the direction in which the finger starts, and the way is the whole path
    // from the middle of the cell.
    const auto pull = [&](Vec2 first, Vec2 way) {
        // Looked up for each pull, as the one before may have moved the shelf.
        const Vec2 from = finger.Find("#item_slot_3")->Bound().Centre();
        finger.Move(from);
        finger.Press();
        finger.Move(from + first);
        // In five steps, so that the shelf and the portraits can follow the finger along the way.
        for (const float part : {0.2f, 0.4f, 0.6f, 0.8f, 1.f})
            finger.Move(from + way * part);
        finger.Release();
        game.Play(1);
    };
    // Scrolled a little beforehand, so the check that the shelf is left as it was doesn't simply
    // find it at its top.
    game.hand.PointAt("#item_slot_3");
    game.hand.Wheel(1);
    game.hand.Wheel(1);
    game.Frames(2);
    const float top = finger.Find("#item_slot_3")->Bound().y;
    // Starting downwards or sideways, the finger ends on the portrait, and both ways must ask.
    for (const Vec2 first : {Vec2{0, 60}, Vec2{60, 0}}) {
        pull(first, portrait->Bound().Centre() - finger.Find("#item_slot_3")->Bound().Centre());
        EXPECT_TRUE(game.hand.Sees("Haggle"));
        EXPECT_EQ(portrait->Resolved().visibility, Ui::Visibility::Hidden) << "it would stick out beside the page";
        Answer("No");
        EXPECT_EQ(portrait->Resolved().visibility, Ui::Visibility::Visible);
        EXPECT_NEAR(finger.Find("#item_slot_3")->Bound().y, top, 1) << "the shelf is left as it was";
    }
    // This way ends at height 0 and meets no member, so it scrolls and asks nothing.
    pull({0, -30}, {0, -finger.Find("#item_slot_3")->Bound().Centre().y}); // to the top of the window
    EXPECT_LT(finger.Find("#item_slot_3")->Bound().y, top);
    EXPECT_FALSE(game.hand.Sees("Haggle"));
}

TEST_F(Counters, TheEnhancedShelfStaysWhereItWasScrolled)
{
    GameOptions::Enhanced.Set(true);
    for (const std::uint8_t condition : {80, 81, 82, 83, 84}) // more coats than the pack's page has room for
        pack->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{PaddedCoat, condition}));
    const Task<> visit = Enter(At(1, 7));
    // The first cell moves up as the shelf scrolls, and its position may fall below 0.
    const auto top = [&] { return game.hand.Find("#item_slot_0")->Bound().y; };
    game.hand.PointAt("#item_slot_0");
    for (int notch = 0; notch < 5; notch++)
        game.hand.Wheel(1);
    const float scrolled = top();
    // The pack's first cell has the same name as the shelf's, so top() now measures the pack.
    game.hand.Click("#hotspot_2");
    game.Frames(2);
    EXPECT_GT(top(), 0) << "a pack begins at its top";
    // Back at the shop, the shelf must be where the wheel left it.
    game.hand.Click("#hotspot_32");
    game.Frames(2);
    EXPECT_NEAR(top(), scrolled, 1);
    game.hand.Click("#hotspot_2", PointerButton::Secondary);
    game.Play(1);
    // Stops here if the shelf still shows, since coming back to it would then prove nothing.
    ASSERT_FALSE(game.hand.Sees("#item_slot_0")) << "a character sheet covers the shop";
    game.Tap("<Keyboard>/escape");
    game.Play(1);
    EXPECT_NEAR(top(), scrolled, 1);
}

TEST_F(Counters, PagesOfTheEnhancedShelfBeginWithAWholeRow)
{
    GameOptions::Enhanced.Set(true);
    const Task<> visit = Enter(At(1, 7));
    const float top = game.hand.Find("#item_grid")->Bound().y;
    // A cell is cut when it starts above the shelf's upper edge and ends below it, with one unit
    // allowed either way for rounding.
    const auto isCut = [&](const Ui::Element& cell) {
        return cell.HasClass("item-cell") && cell.Bound().y < top - 1 && cell.Bound().Bottom() > top + 1;
    };
    game.panel.Focus(game.hand.Find("#item_slot_1"));
    game.Frames(2);
    // A row holds three cells, so each step down adds 3: from 1 to 4, 7 and 10.
    for (const char* const next : {"item_slot_4", "item_slot_7", "item_slot_10"}) {
        game.Tap("<Gamepad>/dpad/down");
        game.Frames(2);
        EXPECT_EQ(game.panel.Focused()->Name(), next);
        EXPECT_TRUE(game.panel.Root().FindAll(isCut).empty()) << next;
    }
    game.hand.PointAt("#item_slot_10");
    // More notches than the shelf is long, so it stops at its end, and there too a whole row must
    // be on top.
    for (int notch = 0; notch < 20; notch++)
        game.hand.Wheel(1);
    EXPECT_TRUE(game.panel.Root().FindAll(isCut).empty()) << "at the end";
}

/// The first click scrolls.
TEST_F(Counters, TwoClicksBuyWhatPeeksOutBelowTheEnhancedShelf)
{
    GameOptions::Enhanced.Set(true);
    const Task<> visit = Enter(At(1, 7));
    const Rect cell = game.hand.Find("#item_slot_7")->Bound();
    // Just 20 units below the upper edge of the cell, in the strip that peeks out, for its middle
    // may be hidden.
    game.hand.Move({cell.Centre().x, cell.y + 20});
    for (int click = 0; click < 2; click++) {
        // No time is played between the clicks, so the second one must already find the shelf
        // scrolled.
        game.hand.Press();
        game.hand.Release();
    }
    game.Play(1);
    EXPECT_TRUE(game.hand.Sees("Haggle"));
    Answer("No");
}

TEST_F(Counters, KeysTakeNothingThatTheEnhancedShelfHides)
{
    GameOptions::Enhanced.Set(true);
    const Task<> visit = Enter(At(1, 7));
    // Two presses would mark a thing and ask for it, so either a marked cell or the question
    // counts as taken.
    const auto takes = [&] {
        for (int press = 0; press < 2; press++)
            game.Tap("<Keyboard>/enter");
        game.Play(0.5);
        return game.hand.Sees(".item-cell--selected") || game.hand.Sees("Haggle");
    };
    game.hand.Move(game.hand.Find("#item_slot_10")->Bound().Centre());
    EXPECT_FALSE(takes()) << "the pointer is below the shelf";

    // Now the focus is on a cell that the wheel then scrolls out of view.
    game.panel.Focus(game.hand.Find("#item_slot_0"));
    game.hand.PointAt("#item_slot_0");
    for (int notch = 0; notch < 5; notch++)
        game.hand.Wheel(1);
    // Away from the shelf, so that the keys have just the focus to go by.
    game.hand.Move({5, 5});
    EXPECT_FALSE(takes());
}

TEST_F(Counters, KeysWalkOverTheEnhancedShelfRowByRow)
{
    GameOptions::Enhanced.Set(true);
    // Resized before the visit, so the shelf is laid out for the small window from the start.
    game.window.Resize(1000, 700);
    const Task<> visit = Enter(At(1, 7));
    const auto up = [&] {
        game.Tap("<Keyboard>/upArrow");
        game.Frames(2);
        return game.panel.Focused()->Name();
    };
    // Leaves the shelf from cell 14 to a place outside it. The first step up must come back to 14,
    // and the next ones go up by a row of three.
    for (const char* const way : {"#item_slot_14", "#hotspot_34"})
        game.panel.Focus(game.hand.Find(way));
    game.Frames(2);
    for (const char* const next : {"item_slot_14", "item_slot_11", "item_slot_8"})
        EXPECT_EQ(up(), next);

    const Ui::ElementPtr ninth = game.panel.Focused();
    const float top = ninth->Bound().y;
    game.hand.Wheel(1);
    game.hand.Wheel(1);
    // One row above the pointer's cell 11 is cell 8 again. Counted from the focus, which was on 8
    // already, it would be 5.
    game.hand.PointAt("#item_slot_11");
    EXPECT_LT(ninth->Bound().y, top);
    EXPECT_EQ(up(), "item_slot_8");
    // The shelf must also scroll back, so that the focused cell is in view.
    EXPECT_NEAR(ninth->Bound().y, top, 1) << "the wheel had scrolled it away";
}

TEST_F(Counters, NothingIsTriedOnTheShelf)
{
    const RuntimeContainerPtr shop = At(1, 7);
    const Task<> visit = Enter(shop);
    game.hand.PointAt(CellOf(*shop, ShortSword));
    // Two clicks with no time between them, on goods that aren't the party's yet.
    for (int click = 0; click < 2; click++) {
        game.hand.Press();
        game.hand.Release();
    }
    game.Play(0.5);
    EXPECT_FALSE(game.hand.Sees("#OrvDialog"));
}

TEST_F(Counters, WhatBurnsOrIsWieldedOrNeededIsNotSold)
{
    const RuntimeContainerPtr shop = At(1, 7);
    // The item, and whether the shop will take it. Torch and sword come twice, so that the flag
    // alone makes the difference.
    const std::pair<RuntimeItem, bool> cases[] = {
        {{Torch, 2, ItemFlags::Lit}, false},
        {{Torch, 2}, true},
        {{ShortSword, 50, ItemFlags::Equipped}, false},
        {{ShortSword, 50}, true},
        {{LampSalt, 1}, false},
    };
    for (const auto& [item, isSold] : cases) {
        shop->Items.front()->ObjectId = item.ObjectId; // else the shop may not want it
        pack->Items = {std::make_shared<RuntimeItem>(item)};
        const Task<> visit = Enter(shop);
        game.hand.Click("#hotspot_2");
        game.Play(0.1);
        Drag("#item_slot_0", "#hotspot_32");
        game.Play(0.5);
        // A dialogue shows in either case: an offer with a "Yes", or a refusal without one.
        EXPECT_TRUE(game.hand.Sees("#OrvDialog"));
        EXPECT_EQ(game.hand.Sees("Yes"), isSold) << int{item.ObjectId};
        // The screens go first, for the visit can't end while its page is open. The next round
        // then enters anew.
        game.Finish(game.services.Get<ScreenNavigator>().Clear());
        game.Finish(visit);
    }
}

TEST_F(Counters, AnInnkeeperIsOneAlsoWhenHeBuys)
{
    const RuntimeContainerPtr inn = At(1, 7);
    // Set before entering, so the shop counts as an inn from its first page on.
    inn->Shop->InnCostPerNight = 12;
    const Task<> visit = Enter(inn);
    EXPECT_TRUE(session.State.OpenShopRunsAnInn);
    // Turning to a pack mustn't clear what the state knows of the shop.
    game.hand.Click("#hotspot_2");
    game.Play(0.1);
    EXPECT_TRUE(session.State.OpenShopRunsAnInn) << "while a pack shows";
}

TEST_F(Counters, ACounterMayBeLeftInTheMiddle)
{
    const RuntimeContainerPtr shop = At(1, 7);
    // How long after the "Yes" the counter is left. With 0 the question isn't answered at all.
    for (const double seconds : {0.0, 0.1, 0.5, 2.0}) {
        SCOPED_TRACE(seconds);
        const Task<> visit = Enter(shop);
        Drag(CellOf(*shop, ShortSword), "#hotspot_2");
        if (seconds > 0)
            game.hand.Click("Yes");
        game.Play(seconds);
        // Not waited for, so that leaving cuts into whatever is going on. The visit itself is
        // awaited next.
        Forget(game.services.Get<ScreenNavigator>().Clear());
        game.Finish(visit);
        game.Play(1);
        // Either both have changed hands or neither has. This holds over the rounds too, since
        // gold and pack aren't reset between them.
        EXPECT_EQ(Count(ShortSword) > 0, session.Progress.PartyGold < 5000);
        EXPECT_FALSE(game.hand.Sees("#OrvDialog"));
    }
    // At least one round must have bought, or the comparison above would hold without any trade.
    EXPECT_GT(Count(ShortSword), 0);
}

TEST_F(Counters, MendingTakesHours)
{
    const Task<bool> visit = Open(PackService::Repair, At(1, 6));
    const std::int64_t before = session.Clock.Ticks();
    // The coat is handed over by a click first, and by a drag to the mender's place the second
    // time.
    for (const bool isDragged : {false, true}) {
        SCOPED_TRACE(isDragged);
        pack->Items = {std::make_shared<RuntimeItem>(RuntimeItem{PaddedCoat, 40})};
        game.hand.Click("#hotspot_2");
        game.Play(0.5);
        game.hand.PointAt("#item_slot_0");
        game.hand.Press();
        if (isDragged)
            game.hand.Move(game.hand.Find("#hotspot_32")->Bound().Centre());
        game.hand.Release();
        game.Play(0.5);
        Answer("Yes");
        // Ends the test here when the pack is empty, because the next line reads its first item.
        ASSERT_EQ(pack->Items.size(), 1u);
        EXPECT_EQ(pack->Items.front()->Variable, 100);
    }
    // The clock stands still at the counter, and the time is added on leaving.
    EXPECT_EQ(session.Clock.Ticks(), before);
    game.Tap("<Keyboard>/escape");
    EXPECT_TRUE(game.Finish(visit));
    // For the whole visit, in which two coats were mended: 8 * 1800 = 14400 ticks.
    EXPECT_EQ(session.Clock.Ticks(), before + 8 * 1800);
}

TEST_F(Counters, AskingAMenderTakesNone)
{
    // The first could be paid but is refused by the player, the second meets an empty purse, and
    // the third has nothing to mend.
    const struct {
        const char* why;
        int purse;
        std::uint8_t condition;
    } cases[] = {{"declined", 5000, 40}, {"too dear", 0, 40}, {"whole", 5000, 100}};
    const std::int64_t before = session.Clock.Ticks();
    const Task<bool> visit = Open(PackService::Repair, At(1, 6));
    for (const auto& c : cases) {
        SCOPED_TRACE(c.why);
        session.Progress.PartyGold = c.purse;
        pack->Items = {std::make_shared<RuntimeItem>(RuntimeItem{PaddedCoat, c.condition})};
        HandOverFirstThing();
        game.Play(0.5);
        EXPECT_TRUE(game.hand.Sees("#OrvDialog"));
        game.Tap("<Keyboard>/escape"); // "No", or read
        game.Play(1);
    }
    game.Tap("<Keyboard>/escape");
    // The visit still counts as having taken place, though no work was done and no time has
    // passed.
    EXPECT_TRUE(game.Finish(visit));
    EXPECT_EQ(session.Clock.Ticks(), before);
}

TEST_F(Counters, TheSecondClickOnYesHandsNothingOver)
{
    const Task<bool> visit = Open(PackService::Repair, At(1, 6));
    HandOverFirstThing();
    // A full second, so that the question has been up long enough to accept the first click.
    game.Play(1);
    game.hand.PointAt("Yes"); // bread lies beneath
    // The first click pays and closes the page. The second follows a few frames later and lands on
    // the pack beneath, where it mustn't hand over the bread.
    for (int click = 0; click < 2; click++) {
        game.hand.Press();
        game.Frames(4);
        game.hand.Release();
        game.Frames(4);
    }
    game.Play(0.5);
    EXPECT_LT(session.Progress.PartyGold, 5000);
    EXPECT_FALSE(game.hand.Sees("#OrvDialog")) << "after all, it isn't refused";
}

TEST_F(Counters, TemplesBless)
{
    pack->Items = {std::make_shared<RuntimeItem>(RuntimeItem{ShortSword, 90})};
    const Task<bool> visit = Open(PackService::Blessing, At(1, 5));
    // Done by keys this time: one press on the focused item is enough to ask.
    game.panel.Focus(game.hand.Find("#item_slot_0"));
    game.Tap("<Keyboard>/enter");
    game.Play(0.5);
    Answer("Yes");
    EXPECT_TRUE(TempleBlessing::IsBlessed(pack->Items.front()->ItemFlags));
    EXPECT_LT(session.Progress.PartyGold, 5000);

    // Replaces all flags, so the sword bears just a blessing that isn't this temple's.
    pack->Items.front()->ItemFlags = ItemFlags::Blessed3;
    game.panel.Focus(game.hand.Find("#item_slot_0"));
    game.Tap("<Keyboard>/enter");
    game.Play(0.5);
    // Found by its whole text, so the names and percentages of both blessings have to be right.
    EXPECT_TRUE(game.hand.Sees("Its blessing is #3 (+15%). This temple's is #1 (+5%).")) << game.panel.Describe();
}

TEST_F(Counters, AShopWithoutGoodsStillBuysAndOneWithoutARecordMendsNothing)
{
    const RuntimeContainerPtr empty = At(1, 6), bare = At(1, 7);
    // Removed before the visit, which then has to return false and log a line without opening a
    // page.
    bare->Shop.reset();
    const LogLines log;
    EXPECT_FALSE(game.Finish(game.services.Get<IPackVisits>().OpenServiceAsync(PackService::Repair, bare)));
    EXPECT_NE(log.Text().find("no record"), std::string::npos) << log.Text();
    EXPECT_FALSE(game.hand.Sees("#item_grid"));

    // The shop keeps its record and has lost just its goods, so its page still opens.
    empty->Items.clear();
    const Task<> visit = Enter(empty);
    EXPECT_TRUE(game.hand.Sees("#item_grid"));
    game.Tap("<Keyboard>/escape");
    game.Finish(visit);
}
