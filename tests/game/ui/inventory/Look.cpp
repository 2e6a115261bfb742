/*
 * Plays the page that describes a thing of the pack, in the old look and the enhanced one.
 * WithSword starts a new game whose first pack holds nothing but a worn, flaming sword, and opens
 * that pack. A secondary press on the thing then brings the page, and a press on its picture or
 * Escape puts it back. Both ways take time, so the tests play on before they look, and some of
 * them press keys on purpose while the thing is still moving.
 */
#include "engine/tasks/Wait.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LeaveAtEachWait.hpp"
#include "tests/support/LogLines.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum ItemFlags;

// Sets the look at each call, also when it is the old one, because the option is static and would
// otherwise keep an earlier test's value. It is set before the pack opens. The game is shared so
// that a coroutine can hold on to it.
static std::shared_ptr<HeadlessGame> WithSword(int width = 1600, int height = 1200, bool isEnhanced = false)
{
    constexpr std::uint8_t sword = 19;
    const auto game = std::make_shared<HeadlessGame>(nullptr, width, height);
    GameOptions::Enhanced.Set(isEnhanced);
    game->services.Get<IGameStateLoader>().LoadNewGame();
    const RuntimeContainerPtr pack = game->services.Get<GameSession>().Containers.ActivePartyPacks().at(0);
    // The 40 is the condition, which the page shows as "40%". Equipped and Repairable give the
    // words "Using, Repairable".
    pack->Items = {std::make_shared<RuntimeItem>(sword, 40, Equipped | Repairable | Blessed2 | Flaming)};
    Forget(game->services.Get<IPackVisits>().OpenMemberAsync(0));
    game->Play(0.5);
    return game;
}

// Takes any hand, so it serves the tests, which use the game's own, as well as the coroutine,
// which brings one that runs no frames.
static void Press(Hand& hand, std::string_view what, PointerButton button = PointerButton::Primary)
{
    hand.PointAt(what);
    hand.Press(button);
    hand.Release(button);
}

TEST(ItemPage, TellsAllAboutASword)
{
    const auto held = WithSword();
    HeadlessGame& game = *held;
    Press(game.hand, "#item_slot_0", PointerButton::Secondary);
    // The thing flies to its page first, and the words are read after that.
    game.Play(1.5);
    EXPECT_TRUE(game.hand.Sees("Condition: 40%"));
    EXPECT_TRUE(game.hand.Sees("Using, Repairable"));
    EXPECT_TRUE(game.hand.Find("#button_57")->Enabled());
    game.Tap("<Keyboard>/space"); // the button's own key
    game.Play(0.3);
    // These numbers stand on the page's second view, which the key has just turned to.
    for (const char* line : {"8+Strength", "10+Skill", "Flaming "})
        EXPECT_TRUE(game.hand.Sees(line)) << line;

    Press(game.hand, "#inspect_icon");
    game.Play(1.5);
    EXPECT_FALSE(game.hand.Sees("#item_page"));
    EXPECT_FALSE(game.hand.Sees("#OrvDialogPanel"));
    // The thing is back in its cell and still selected.
    EXPECT_TRUE(game.hand.Find("#item_slot_0")->HasClass("item-cell--selected"));
}

TEST(ItemPage, TellsWhatAQuarrelAddsToItsShot)
{
    constexpr int fire = 42;
    const auto held = WithSword();
    HeadlessGame& game = *held;
    GameSession& session = game.services.Get<GameSession>();
    // The data must give this quarrel a bow accuracy other than 0. Otherwise the "0+" expected
    // below would prove nothing.
    ASSERT_NE(session.Containers.ObjectInfo()->KindOf(fire).SwingAccuracy_ArmorMod_BowAccuracy, 0);
    // The sword becomes a quarrel in place; the page reads the kind when it opens, so the pack
    // needn't be opened again.
    session.Containers.ActivePartyPacks().at(0)->Items[0]->ObjectId = fire;
    Press(game.hand, "#item_slot_0", PointerButton::Secondary);
    game.Play(1.5);
    game.Tap("<Keyboard>/space");
    game.Play(0.3);
    EXPECT_TRUE(game.hand.Sees("0+Crossbow+Skill")) << "a fire quarrel flies like a plain one";
}

/// Its mod may be missing only today.
TEST(ItemPage, IsNoneForAThingThatNobodyKnows)
{
    const auto held = WithSword();
    HeadlessGame& game = *held;
    const RuntimeContainerPtr pack = game.services.Get<GameSession>().Containers.ActivePartyPacks().at(0);
    pack->Items[0]->ObjectId = 200;
    Press(game.hand, "#item_slot_0", PointerButton::Secondary);
    game.Play(1.5);
    EXPECT_FALSE(game.hand.Sees("#item_page"));
    // An unknown kind gets no page, but the thing must not be dropped from the pack because of
    // that.
    EXPECT_EQ(pack->Items.size(), 1u);
}

/// The old game has no words for it, but its name and numbers.
TEST(ItemPage, ShowsANewThingOfAMod)
{
    constexpr int spoon = 200;
    for (const bool isEnhanced : {false, true}) {
        const auto held = WithSword(1600, 1200, isEnhanced);
        HeadlessGame& game = *held;
        SessionContainers& goods = game.services.Get<GameSession>().Containers;
        // The set of kinds is copied, extended and then set as a whole, so the one in use isn't
        // changed under those who read it.
        auto kinds = std::make_shared<ObjectInfoSet>(*goods.ObjectInfo());
        // The new kind is a copy of the sword with another name and number, which is why its
        // strength is also 8.
        ObjectInfo kind = kinds->KindOf(19);
        kind.Name = "soup spoon";
        kind.Number = spoon;
        kinds->Items.push_back(kind);
        goods.SetObjectInfo(kinds);
        goods.ActivePartyPacks().at(0)->Items[0]->ObjectId = spoon;
        Press(game.hand, "#item_slot_0", PointerButton::Secondary);
        game.Play(1.5);
        EXPECT_TRUE(game.hand.Sees("soup spoon"));
        // The old look hides the numbers behind a key; the enhanced one shows them together with
        // the description.
        if (!isEnhanced)
            game.Tap("<Keyboard>/space");
        game.Play(0.3);
        EXPECT_TRUE(game.hand.Sees("8+Strength"));
    }
}

TEST(ItemPage, GoesWithAPressOnWhateverStandsBesideIt)
{
    const auto held = WithSword(2340, 1080, true);
    HeadlessGame& game = *held;
    Press(game.hand, "#item_slot_0", PointerButton::Secondary);
    game.Play(1.5);
    EXPECT_TRUE(game.hand.Sees(".enhanced-inv__examine"));
    // This button usually leaves the pack. While a page is open, the press may close only the
    // page.
    Press(game.hand, "#imagebutton_1");
    game.Play(1.5);
    EXPECT_FALSE(game.hand.Sees("#item_page"));
    EXPECT_TRUE(game.hand.Sees("#item_slot_0")) << "the screen stays";
}

/// Copies of the game may have places that are smaller than the pictures.
TEST(PackRing, FitsItsPlaceAsTheHeadDoes)
{
    const auto held = WithSword();
    const auto sizeOf = [&](std::string_view what) { return held->hand.Find(what)->Resolved().backgroundSize; };
    EXPECT_EQ(sizeOf("#active_member_circle"), sizeOf("#partyhead_0"));
}

TEST(ItemPage, HasRoomForALongStory)
{
    const auto held = WithSword();
    HeadlessGame& game = *held;
    Press(game.hand, "#item_slot_0", PointerButton::Secondary);
    game.Play(2);
    const Rect page = game.hand.Find("#OrvDialogPanel")->Bound();
    const auto lines = game.panel.Root().FindAll([](const Ui::Element& one) { return one.Name() == "GameTextLine"; });
    // Taking the front or back of an empty list is undefined, so the test stops here if no line
    // was found.
    ASSERT_FALSE(lines.empty());
    // The lines run from top to bottom, so if the first and the last are inside the page, those
    // between are too.
    EXPECT_GT(lines.front()->Bound().y, page.y);
    EXPECT_LT(lines.back()->Bound().Bottom(), page.Bottom());
}

TEST(ItemPage, LeavesRoomForNumbersBelowALongStory)
{
    constexpr float readable = 40; // panel units
    const auto held = WithSword(1600, 1200, true);
    HeadlessGame& game = *held;
    Press(game.hand, "#item_slot_0", PointerButton::Secondary);
    game.Play(2);
    const Rect number = game.hand.Find(".enhanced-inv__stat")->Bound();
    EXPECT_TRUE(game.hand.Find(".enhanced-inv__examine")->Bound().Contains(number.Centre()));
    // The place alone isn't enough: numbers squeezed flat by a long story would still have their
    // centre inside the pane.
    EXPECT_GT(number.height, readable);
}

/// The page also hears keys that come while the thing flies.
TEST(ItemPage, HearsAllKeysInPlaceOfThePack)
{
    // A key, the seconds after which it comes, and what has to be on the screen at the end.
    struct Keys {
        double at;
        const char *key, *then;
    };
    // At 0.1 seconds the thing is still flying to its page, and at 1.5 it has arrived.
    for (const Keys& keys :
         {Keys{0.1, "<Keyboard>/escape", "#item_slot_0"}, Keys{1.5, "<Keyboard>/escape", "#item_slot_0"},
          Keys{1.5, "<Keyboard>/2", "#OrvCharacterSheet"}}) {
        SCOPED_TRACE(fmt::format("{} after {}", keys.key, keys.at));
        const auto held = WithSword();
        HeadlessGame& game = *held;
        Press(game.hand, "#item_slot_0", PointerButton::Secondary);
        game.Play(keys.at);
        EXPECT_TRUE(game.hand.Sees("#inspect_icon"));
        game.Tap(keys.key);
        game.Play(0.1);
        // The page is on its way back now, not gone at once, so the next Escape still falls into
        // its time.
        EXPECT_TRUE(game.hand.Sees("#item_page"));
        game.Tap("<Keyboard>/escape"); // once more, on the way back
        game.Play(2);
        EXPECT_FALSE(game.hand.Sees("#item_page"));
        // The second Escape must not reach the pack and close it, nor undo the way to the
        // character sheet.
        EXPECT_TRUE(game.hand.Sees(keys.then));
    }
}

/// The player presses until a page has gone, and a little longer. The pointer lies on a thing meanwhile.
TEST(ItemPage, IsFollowedByNoUseOfWhatLiesThere)
{
    constexpr std::uint8_t sageTea = 108;
    const auto held = WithSword();
    HeadlessGame& game = *held;
    const RuntimeContainerPtr pack = game.services.Get<GameSession>().Containers.ActivePartyPacks().at(0);
    pack->Items = {std::make_shared<RuntimeItem>(sageTea, 1)};
    game.hand.Click("#hotspot_2"); // draws it
    // Taps at intervals of a quarter of a second, like an impatient player, and then rests for 1.5
    // seconds so that one series can't run into the next.
    const auto press = [&](std::string_view key, int times) {
        game.hand.PointAt("#item_slot_0");
        for (; times > 0; times--) {
            game.Tap(key);
            game.Play(0.25);
        }
        game.Play(1.5);
    };
    for (const char* const key : {"<Mouse>/leftButton", "<Keyboard>/enter", "<Gamepad>/buttonSouth"}) {
        game.hand.Click("#hotspot_34"); // "You have 48 crowns."
        game.Play(1);
        press(key, 3);
        // Using the tea would empty the pack, so one thing left means that the extra presses did
        // nothing.
        EXPECT_EQ(pack->Items.size(), 1u) << key;
        press("<Mouse>/rightButton", 1); // what is it?
        press(key, 4);
        EXPECT_EQ(pack->Items.size(), 1u) << key << " after its own description";
    }
    // With no page before them, the same two presses at the same pace do use the tea, so the
    // protection has ended.
    press("<Mouse>/leftButton", 2); // this is meant
    EXPECT_TRUE(pack->Items.empty());
}

static Task<> LookAndPutBack(std::shared_ptr<HeadlessGame> game)
{
    Hand hand(game->panel); // without frames, for the flow waits itself
    const auto sees = [game](const char* what) { return Until([=] { return game->hand.Sees(what); }); };
    Press(hand, "#item_slot_0", PointerButton::Secondary);
    co_await sees("#button_57");
    Press(hand, "#button_57");
    // The word belongs to the view with the numbers, so seeing it means that the page has turned.
    co_await sees("Thrust");
    Press(hand, "#inspect_icon");
    co_await Until([=] { return !game->hand.Sees("#item_page"); });
}

TEST(ItemPage, MayBeLeftAtEachWait)
{
    std::shared_ptr<HeadlessGame> game;
    LeaveAtEachWait(
        [&] {
            game = WithSword();
            return Scenario{LookAndPutBack(game), [&] { Forget(game->services.Get<ScreenNavigator>().Clear()); }};
        },
        [&] {
            for (const char* left : {"OrvStage", "item_page", "OrvDialogPanel"})
                EXPECT_FALSE(game->panel.Root().Find(left)) << game->panel.Describe();
            EXPECT_FALSE(game->services.Get<InputLayerStack>().Target());
            game.reset();
        });
}

TEST(ItemPage, ShowsShortAndLongDescriptions)
{
    const auto held = WithSword(1600, 1200, true);
    HeadlessGame& game = *held;
    const auto words = game.services.Get<IResourceProviderService>().Load<const Dialog>("DIAL_Z18.DDX");
    const auto show = [&](const std::string& description) {
        // The page must read this very object for the change to show, so the words are altered in
        // place although the loader hands them out as const. Empty entries stay empty.
        for (DialogEntry& entry : const_cast<Dialog&>(*words).Entries) {
            if (!entry.Text.empty())
                entry.Text = description;
        }
        Press(game.hand, "#item_slot_0", PointerButton::Secondary);
        game.Play(2);
        return game.hand.Find(".enhanced-inv__description");
    };
    const Ui::ElementPtr two = show("A sword.\n\tA notch.");
    // A single line is about as high as its letters, so more than one and a half letter sizes
    // means that the newline has made a second one.
    EXPECT_GT(two->Bound().height, 1.5f * two->Resolved().fontSize.value);

    // The first page has to be gone before the next is opened. Its element lives on in the
    // pointer, so its letter size can still be compared below.
    game.Tap("<Keyboard>/escape");
    game.Play(2);
    const LogLines log;
    std::string many;
    // Forty times 16 letters make a story of 640, far too long for the size that the short one
    // had.
    for (int i = 0; i < 40; i++)
        many += "It has a notch. ";
    EXPECT_LT(show(many)->Resolved().fontSize.value, two->Resolved().fontSize.value);
    EXPECT_EQ(log.Text().find("still changes"), std::string::npos) << "its letters shrink within a frame";
}
