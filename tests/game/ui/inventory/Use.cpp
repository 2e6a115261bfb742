/*
 * Plays the use of things from a pack in a headless game, and checks the rule that refuses a use
 * on its own. Most of the tests put chosen items into the first member's pack, mark a cell, press
 * the button that uses it, and then read the dialogue numbers, the sounds and what is left of the
 * item. The game moves on when a test plays frames or seconds, so checks follow once enough time
 * has been played. The last test runs one long flow and leaves it at its waits.
 */
#include "engine/tasks/Wait.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/audio/rules/MusicSelection.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameState.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/inventory/hand/UseRules.hpp"
#include "tests/game/ui/inventory/PackPlayer.hpp"
#include "tests/support/LeaveAtEachWait.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum ItemFlags;

namespace {

// Things of the made-up game
enum : std::uint8_t {
    // Unscoped, so that the names convert both to an item's object number and to the int that
    // CellOf and CountByKind take.
    LadleStaff = 1,
    FogStaff = 2,
    Sword = 19,
    Armour = 44,
    Net = 50,
    OddRation = 73,
    LightString = 77,
    Whetstone = 78,
    Lute = 81,
    Torch = 84,
    Chest = 102,
    Poison = 105,
    Balm = 106,
    Syrup = 110,
    Antidote = 113,
    Salve = 116,
    BladeBook = 126,
};
// Numbers of dialogues. Another is also the question whose answer the balm tests choose.
constexpr int Used = 1800002, NoUse = 1800003, Another = 1800004, NotInFights = 1800007, OnSomething = 1800010;

// GoogleTest makes a new fixture for each test, so each one starts with its own new game and
// packs.
class UseTest : public testing::Test, protected PackPlayer {
protected:
    /// The first member has only this, and uses it.
    void Use(RuntimeItem item)
    {
        // Filling replaces the whole pack, so the item has index 0 and its cell is "#item_slot_0".
        Fill(*PackOf(0), {item});
        // A test may call this several times, and then the pack can be open already.
        if (!game.hand.Sees("#item_slot_0"))
            Open(0);
        // Cleared after the pack has opened, so that what opening shows or plays isn't taken for
        // the work of the item.
        dialogs->Shown.clear();
        sounds->heard.clear();
        game.hand.Click("#hotspot_2");
        // The cell comes before the button: the click on the button doesn't say which item is
        // meant.
        Click("#item_slot_0");
        game.hand.Click("#imagebutton_22");
        game.Frames(2);
    }
    /// Without the sound of a button.
    std::vector<int> Heard() const
    {
        // A copy, so the recorded list stays whole. An item that sounded as 83 itself would be
        // missed here.
        std::vector<int> heard = sounds->heard;
        std::erase(heard, 83);
        return heard;
    }
    // An empty pack and an item with nothing left both give 0, so a test that must tell them apart
    // looks at Items too.
    int Left() const { return PackOf(0)->Items.empty() ? 0 : PackOf(0)->Items.front()->Variable; }
};

} // namespace

// Needs no game: the rule gets the kind, the item, and whether the user casts and fights, and
// returns a line or nothing.
TEST(UseRules, AFewThingsAreNotForEverybodyNow)
{
    using Line = UseRules::Line;
    const auto kind = [](ObjectFlags flags, ObjectType type = ObjectType::Misc) {
        ObjectInfo made;
        made.Flags = flags;
        made.ObjectType = type;
        return made;
    };
    struct Case {
        ObjectInfo kind;
        RuntimeItem item;
        bool isCaster, inCombat;
        std::optional<Line> why;
    };
    // The same net with three uses, with none, and with none while equipped.
    const RuntimeItem full{Net, 3}, empty{Net, 0}, worn{Net, 0, Equipped};
    const Case cases[] = {
        {kind(ObjectFlags::SpellcastersOnly), full, false, false, Line{1800005}},
        {kind(ObjectFlags::SpellcastersOnly), full, true, false, {}},
        {kind(ObjectFlags::NonSpellcastersOnly), full, true, false, Line{1800049}},
        {kind(ObjectFlags::OnlyUsableInCombat), full, false, false, Line{1800006}},
        {kind(ObjectFlags::OnlyUsableInCombat), full, false, true, {}},
        {kind(ObjectFlags::NotUsableInCombat), full, false, true, Line{NotInFights}},
        {kind(ObjectFlags::LimitedUses), full, false, false, {}},
        {kind(ObjectFlags::LimitedUses), empty, false, false, Line{1800044, 0}},
        {kind(ObjectFlags::LimitedUses), worn, false, false, Line{1800044, 1}},
        {kind({}), {LadleStaff, 0}, true, false, Line{1800044, 2}},
        {kind({}, ObjectType::Armor), full, false, true, Line{NotInFights}},
    };
    // The difference of the addresses is the index of the case, which a failure then prints.
    for (const Case& c : cases)
        EXPECT_EQ(UseRules::Refusal(c.kind, c.item, c.isCaster, c.inCombat), c.why) << &c - cases;
}

TEST_F(UseTest, EachKindOfThingSaysAndSoundsWhatItDoes)
{
    struct Case {
        RuntimeItem item;
        std::vector<int> said, heard;
        int left;
    };
    // The order matters for the syrups. The first goes from 2 to 1, and the second, in a fresh
    // pack of 2, is refused and stays at 2, because the session remembers the first. The chest
    // says Used as well but keeps its 1.
    const Case cases[] = {
        {{Syrup, 2}, {Used}, {12}, 1},
        {{Syrup, 2}, {1800032}, {}, 2}, // one at a time
        {{Antidote, 3}, {NoUse}, {}, 3},
        {{Poison, 6}, {OnSomething}, {}, 6},
        {{Whetstone, 10}, {OnSomething}, {}, 10},
        {{LightString, 1}, {OnSomething}, {}, 1},
        {{OddRation, 1}, {NoUse}, {}, 1},
        {{LadleStaff, 90}, {1800005}, {}, 90}, // that is for casters
        {{Net, 2}, {1800006}, {}, 2},
        {{Chest, 1}, {Used}, {}, 1},
        {{BladeBook, 3}, {Used}, {}, 2},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(static_cast<int>(c.item.ObjectId));
        Use(c.item);
        EXPECT_EQ(dialogs->Shown, c.said);
        EXPECT_EQ(Heard(), c.heard);
        EXPECT_EQ(Left(), c.left);
        // Whether it was used or refused, the thing must not stay marked.
        EXPECT_FALSE(game.hand.Find("#item_slot_0")->HasClass("item-cell--selected"));
    }
    // Read after the loop, so the request also has to outlast the use of the book that follows the
    // chest.
    EXPECT_TRUE(session.State.CameraLiftRequested) << "by the chest";
}

TEST_F(UseTest, ATorchIsLitAndPutOut)
{
    Use({Torch, 3});
    EXPECT_TRUE(session.Clock.HasTimer(TimerType::Light, 0));
    EXPECT_EQ(Heard(), std::vector{10});
    EXPECT_TRUE(PackOf(0)->Items.front()->Has(Lit));
    // Clicked by hand here, for Use would put a new, unlit torch into the pack.
    Click("#item_slot_0");
    game.hand.Click("#imagebutton_22");
    EXPECT_FALSE(session.Clock.HasTimer(TimerType::Light, 0));
    EXPECT_TRUE(dialogs->Shown.empty());
}

/// In the land of naphtha its words end the game, which goes on where the pack was opened.
TEST_F(UseTest, ATorchThatEndsTheGameClosesThePack)
{
    constexpr int naphthaZone = 11, naphthaChapter = 4, endedByWords = 2;
    // The place and the chapter must be set before the torch is used, because they decide that it
    // shows a dialogue at all. In the test above it shows none.
    session.Place.CurrentZone = naphthaZone;
    session.Progress.Chapter = naphthaChapter;
    // Sets the story value while the dialogue shows, as its words would.
    dialogs->OnShown = [&](int) { session.Story.SetGlobalValue(GlobalKeys::PartyDown, endedByWords); };
    Use({Torch, 3});
    game.Play(1);
    EXPECT_EQ(dialogs->Shown.size(), 1u);
    EXPECT_FALSE(game.hand.Sees("#item_slot_0"));
    // Once the game has ended, a pack that is asked for afterwards mustn't appear either.
    Open(PackOf(1)); // as after the words of a bag or a body
    EXPECT_FALSE(game.hand.Sees("#item_slot_0"));
}

TEST_F(UseTest, BalmIsTakenUntilTheMemberWantsNoMore)
{
    // Hurt enough that three doses in a row still help. The 256 further down leaves room for just
    // one.
    session.Party.HurtActiveParty(30 * 256);
    const int before = session.Party.EffectivePool(0);
    int asked = 0;
    // Runs as the question shows, in time to set its answer: 0 takes another dose and 1 stops.
    // With 9 doses, two answers of 0 and then a 1 make three doses, so 6 are left.
    dialogs->OnShown = [&](int dialog) {
        if (dialog == Another)
            dialogs->Answers[Another] = ++asked == 3; // "no" to the third
    };
    Use({Balm, 9});
    EXPECT_EQ(dialogs->Shown, (std::vector{Used, Another, Another, Another}));
    EXPECT_EQ(Left(), 6);
    EXPECT_GT(session.Party.EffectivePool(0), before);
    asked = 0;
    session.Party.HurtActiveParty(30 * 256);
    // The first dose leaves one, the question is answered with 0, and the second dose empties the
    // pack, so no further question comes.
    Use({Balm, 2});
    EXPECT_EQ(dialogs->Shown, (std::vector{Used, Another})) << "there is no more";
    EXPECT_TRUE(PackOf(0)->Items.empty());
    asked = 0;
    session.Party.HurtActiveParty(256);
    // The first dose heals all there is to heal. The second is agreed to but refused with NoUse,
    // and isn't spent: 9 becomes 8.
    Use({Balm, 9});
    EXPECT_EQ(dialogs->Shown, (std::vector{Used, Another, NoUse}));
    EXPECT_EQ(Left(), 8) << "the second one can't help";
}

TEST_F(UseTest, ALutePlaysOverTheSongOfTheLand)
{
    auto& music = game.services.Get<IMidiPlaybackManager>();
    const int before = music.CurrentTrack();
    // Starts as the old track, so the test also fails when no dialogue shows and nothing is
    // recorded.
    int during = before;
    dialogs->OnShown = [&](int) { during = music.CurrentTrack(); };
    Use({Lute, 60});
    game.Play(1);
    EXPECT_NE(during, before);
    EXPECT_EQ(music.CurrentTrack(), before);
}

TEST_F(UseTest, WhoLeavesThePackWhileTheLuteBeginsHasTheSongOfTheLandAtOnce)
{
    auto& music = game.services.Get<IMidiPlaybackManager>();
    // Waits until this track plays, so that there is a known song to come back to.
    game.Finish(music.PlayTrackAsync(MusicSelection::UndergroundTrack));
    Fill(*PackOf(0), {{Lute, 60}});
    Open(0);
    Click("#item_slot_0");
    game.hand.Click("#imagebutton_22");
    game.Play(0.2); // the old song still fades
    EXPECT_NE(music.CurrentTrack(), MusicSelection::UndergroundTrack);
    Leave();
    // Checked straight after leaving, without playing any more time for a fade.
    EXPECT_EQ(music.CurrentTrack(), MusicSelection::UndergroundTrack);
}

TEST_F(UseTest, OneThingIsUsedOnAnother)
{
    Fill(*PackOf(0), {{Sword, 40, Repairable}, {Whetstone, 10}, {Salve, 3}});
    Open(0);
    // Held by pointer, so that the same sword can be checked after each drag.
    const RuntimeItemPtr sword = PackOf(0)->Items.front();
    Drag(CellOf(*PackOf(0), Whetstone), CellOf(*PackOf(0), Sword));
    EXPECT_GT(sword->Variable, 40);
    EXPECT_EQ(dialogs->Shown, std::vector{Used});
    Drag(CellOf(*PackOf(0), Salve), CellOf(*PackOf(0), Sword));
    EXPECT_TRUE(sword->Has(Blessed1));
    // The other way round. Together with the two uses before it, no more than two dialogues may
    // have shown.
    Drag(CellOf(*PackOf(0), Sword), CellOf(*PackOf(0), Salve));
    EXPECT_EQ(dialogs->Shown.size(), 2u);
}

TEST_F(UseTest, AFightIsToldWhatItShallUse)
{
    Fill(*PackOf(0), {{Net, 2}, {Armour, 50}, {Balm, 2}});
    // The callback below reads this by reference, so a new value counts while the pack is open.
    int distance = 1;
    auto& packs = game.services.Get<IPackVisits>();
    const Task<int> picked = packs.OpenInFightAsync(0, {.Distance = [&](int, int) { return distance; }});
    game.Play(0.5);
    const auto use = [&](int object) {
        dialogs->Shown.clear();
        Click(CellOf(*PackOf(0), object));
        game.hand.Click("#imagebutton_22");
        game.Frames(2);
    };
    use(Armour);
    // A refusal leaves the pack open, and the choice goes on.
    EXPECT_EQ(dialogs->Shown, std::vector{NotInFights});
    distance = 3;
    Drag(CellOf(*PackOf(0), Balm), "#hotspot_3");
    EXPECT_EQ(dialogs->Shown.back(), 1800012) << "too far away";
    use(Net);
    EXPECT_EQ(dialogs->Shown, std::vector{Used});
    // Using the net ends the visit, and the task gives its object number to the fight.
    EXPECT_EQ(game.Finish(picked), Net);
    EXPECT_EQ(InventoryQuery::CountByKind(PackOf(0).get(), Net), 2) << "the fight spends it";
}

TEST_F(UseTest, TheButtonExplainsItselfAndClicksOnlyWhereItIs)
{
    // A secondary press on the place of the button, and the dialogues that it brought.
    const auto explained = [&] {
        dialogs->Shown.clear();
        game.hand.PointAt("#imagebutton_22");
        game.hand.Press(PointerButton::Secondary);
        game.hand.Release(PointerButton::Secondary);
        game.Play(1);
        return dialogs->Shown;
    };
    Open(0);
    EXPECT_EQ(explained(), std::vector{1800026});
    Click("#hotspot_32"); // the party's keys can't be used
    EXPECT_EQ(explained(), std::vector<int>());
    sounds->heard.clear();
    // The pointer hasn't moved, so it still rests where the button was before the keys were shown.
    game.hand.Press();
    game.hand.Release();
    EXPECT_EQ(sounds->heard, std::vector<int>());
}

/// Takes some balm, reads a book and plays a song.
static Task<> UseThings(std::shared_ptr<PackPlayer> player)
{
    Hand hand(player->game.panel); // without frames, for the flow waits itself
    const Task<> open = player->game.services.Get<IPackVisits>().OpenMemberAsync(0);
    // Kept in a variable, because a coroutine lambda reads its captures from the lambda object,
    // which has to outlive the waits. The short delay lets the last click take effect before the
    // button is looked for.
    const auto rest = [player]() -> Task<> {
        co_await Delay(0.1);
        co_await Until([player] { return player->game.hand.Sees("#imagebutton_1"); });
    };
    for (const int object : {Balm, BladeBook, Lute}) {
        co_await rest();
        const Vec2 at = hand.Find(player->CellOf(*player->PackOf(0), object))->Bound().Centre();
        hand.Move(at);
        hand.Press();
        hand.Release();
        hand.Click("#imagebutton_22");
    }
    co_await rest();
    hand.Click("#imagebutton_1");
    // The flow ends when the visit itself has ended, not at the click that closes it.
    co_await open;
}

TEST(UseScreen, MayBeLeftAtEachWait)
{
    // Outside both lambdas, since one makes the player and the other checks and drops it.
    std::shared_ptr<PackPlayer> player;
    LeaveAtEachWait(
        [&] {
            player = std::make_shared<PackPlayer>();
            // An answer of 1 declines, so the balm is taken once and the flow goes on to the book.
            player->dialogs->Answers[Another] = 1;
            PackPlayer::Fill(*player->PackOf(0), {{Balm, 3}, {BladeBook, 3}, {Lute, 60}});
            // The flow, and the way to leave it: all screens are cleared without waiting for that
            // to finish.
            return Scenario{UseThings(player), [&] { Forget(player->game.services.Get<ScreenNavigator>().Clear()); }};
        },
        [&] {
            EXPECT_FALSE(player->game.panel.Root().Find("OrvStage")) << player->game.panel.Describe();
            // Drops this game before another is made.
            player.reset();
        });
}
