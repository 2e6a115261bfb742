/*
 * Plays through what a town sells: beds, songs, flights, cures and repairs. Guest works with
 * pointer and keys and judges by the words on the screen, so it waits for them before it checks or
 * clicks again. HastyGuest has its dialogues answered by a script and presses hotspots directly,
 * which suits the tests that cut a service short or make it fail. Purse, clock, health and story
 * flags live in the shared session; tests set them up first and compare them afterwards.
 */
#include "engine/tasks/Wait.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/locations/flights/TeleportScreen.hpp"
#include "game/locations/rules/Barding.hpp"
#include "game/records/TeleportDestination.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/items/ItemIds.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/saves/SaveGameContainerData.hpp"
#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "tests/game/locations/Visitor.hpp"
#include "tests/support/DialogWords.hpp"
#include "tests/support/LeaveAtEachWait.hpp"
#include "tests/support/ScriptedDialogs.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

// Places are counted from 0 within a room; their hotspots' actions begin at 128.
constexpr int Beds = 1, Stage = 2; // in The Copper Pot
constexpr int Altar = 0, Flame = 1;

// A visitor whose health, purse and clock are set by hand before a service is asked for.
class Guest : public testing::Test, protected Visitor {
protected:
    // Damage is counted in 256ths of a point.
    void Hurt(int points) { session.Party.HurtActiveParty(points * 256); }
    bool IsWell()
    {
        return std::ranges::all_of(session.Marching.ActivePartyIndices, [&](int character) {
            return session.Party.EffectivePool(character) == session.Party.EffectivePoolMax(character);
        });
    }
    void Answer(std::string_view word)
    {
        game.hand.Click(word);
        game.Play(1);
    }
    void WaitFor(std::string_view words)
    {
        // The further second after the words appear gives the screen time to settle before the
        // next click.
        game.PlayUntil([&] { return Reads(words); });
        game.Play(1);
    }
    /// In the evening, with so much money.
    void AskForABed(int gold)
    {
        // The last rest is moved along with the clock, so nobody is overdue for sleep. From eight
        // in the evening it is twelve hours until the inn wakes the party at 8.
        session.Progress.GameTimeIn2Seconds = session.Progress.LastRestTicks = 20 * GameTime::UnitsPerHour;
        session.Progress.PartyGold = gold;
        Click(Beds);
        WaitFor("A bed for 12 crowns? Crowns are the gold ones.");
    }
    void TakeTheBed()
    {
        game.hand.Click("Yes");
        game.Play(0.5); // too slow for a double click
        EXPECT_TRUE(Reads("Good night. Mind the third step."));
        ClickAgain();
    }
    /// A temple on the map of flights.
    void PointAtPin(int temple)
    {
        // Points without clicking, and lets two frames pass so that the map notices; ClickAgain
        // then chooses the temple.
        game.hand.Move(game.hand.Find(fmt::format("#flight_pin_{}", temple))->Bound().Centre());
        game.Frames(2);
    }
    RuntimeContainerPtr GoodsOf(int scene, char letter) const
    {
        // '@' comes just before 'A', so 'C' - '@' is 3, the number of room C.
        return session.Containers.GetRuntimeContainerAt(15, scene, letter - '@');
    }
};

} // namespace

TEST_F(Guest, IsNotOfferedAnotherNightThatHarms)
{
    const auto sleep = [this] {
        // Fills the purse before each night, so that a missing offer cannot be due to the price.
        AskForABed(1000);
        TakeTheBed();
        game.PlayUntil([this] { return session.Clock.HourOfDay() == 8; });
        game.Play(3);
    };
    session.Party.HealActiveParty(100);
    // The party starts in full health and member 1 is poisoned, so that a night does harm.
    // Afterwards somebody is unwell, and still no second night may be offered.
    session.Party.ConditionsOf(1)->Set(ActorCondition::Poisoned, 10);
    Enter(1, 'C');
    sleep();
    EXPECT_FALSE(IsWell());
    EXPECT_FALSE(Reads("#OrvInnPanel"));

    Hurt(40); // others would gain from it
    sleep();
    EXPECT_FALSE(Reads("#OrvInnPanel"));
}

TEST_F(Guest, IsNotOfferedAnotherNightWhenHungerHasBegun)
{
    constexpr int noon = 12;
    for (const RuntimeContainerPtr& pack : session.Containers.ActivePartyPacks())
        std::erase_if(pack->Items, [](const RuntimeItemPtr& item) { return item->ObjectId == ItemIds::Rations; });
    session.Party.HealActiveParty(100);
    Hurt(40);
    // Noon, and not evening: hunger breaks in after twelve hours of sleep, and the healing before
    // it has to outweigh what it takes until 8.
    session.Progress.GameTimeIn2Seconds = session.Progress.LastRestTicks = noon * GameTime::UnitsPerHour;
    session.Progress.PartyGold = 1000;
    Enter(1, 'C');
    Click(Beds);
    WaitFor("A bed for 12 crowns? Crowns are the gold ones.");
    const int before = session.Party.Pool(1);
    TakeTheBed();
    WaitFor("You are all faint with hunger.");
    Press("enter");
    game.PlayUntil([this] { return session.Clock.HourOfDay() == 8; });
    game.Play(3);
    EXPECT_GE(session.Party.Pool(1), before) << "they slept for twelve hours before that";
    EXPECT_FALSE(IsWell());
    EXPECT_FALSE(Reads("#OrvInnPanel"));
}

TEST_F(Guest, SleepsUntilEightAndPaysForEachNight)
{
    Hurt(60);
    Enter(1, 'C');
    AskForABed(365);
    EXPECT_TRUE(Reads("#OrvInnPanel"));
    game.hand.Click("Yes");
    // The pointer still rests where Yes was, so this quick second click must neither close the
    // next words nor agree to another night.
    game.hand.Press(); // again, where it was
    game.hand.Release();
    game.Play(2);
    EXPECT_TRUE(Reads("Good night. Mind the third step.")) << "whoever clicks now has read it, and wants one night";
    ClickAgain();
    WaitFor("You look like half a loaf. Another night, for 12 crowns?");
    // 12 crowns are 120 of PartyGold, ten to the crown.
    EXPECT_EQ(session.Progress.PartyGold, 365 - 120);
    EXPECT_EQ(session.Clock.HourOfDay(), 8);
    EXPECT_FALSE(IsWell());
    Answer("No");
    game.Play(1);
    EXPECT_FALSE(Reads("#OrvInnPanel"));
    EXPECT_TRUE(Reads("The Copper Pot"));
    EXPECT_EQ(session.Progress.PartyGold, 365 - 120);
    EXPECT_EQ(game.services.Get<PartyUpkeepService>().RestQuality, 0);

    session.Party.HealActiveParty(100);
    // Not through AskForABed, which would set purse and clock anew: 245 are left from before, and
    // this night brings them down to 125.
    Click(Beds);
    WaitFor("A bed for 12 crowns? Crowns are the gold ones.");
    TakeTheBed();
    WaitFor("The Copper Pot");
    EXPECT_TRUE(IsWell()) << "so there is no other offer";
    EXPECT_EQ(session.Progress.PartyGold, 365 - 240);

    // One less than the price, so the bed is refused and nothing is taken.
    session.Progress.PartyGold = 119;
    Click(Beds);
    WaitFor("No coin, no bed.");
    Press("enter");
    WaitFor("The Copper Pot");
    EXPECT_EQ(session.Progress.PartyGold, 119);
}

TEST_F(Guest, IsWishedAGoodMorningWhenAnotherNightIsTooDear)
{
    Hurt(60);
    Enter(1, 'C');
    // Exactly the price of one night. Nothing is left for the next, so a greeting takes the place
    // of the offer.
    AskForABed(120);
    TakeTheBed();
    WaitFor("Good morning. You look better than your purse.");
    EXPECT_EQ(session.Progress.PartyGold, 0);
    Press("enter");
    WaitFor("The Copper Pot");
}

TEST_F(Guest, IsAskedForNothingAfterDyingInHisSleep)
{
    session.Progress.PartyGold = 1000;
    // Leaves the party weak, and then gives it the plague, so that it dies before morning.
    Hurt(1000);
    session.Party.HealActiveParty(50);
    Hurt(80);
    for (const int character : session.Marching.ActivePartyIndices)
        session.Party.ConditionsOf(character)->Set(ActorCondition::Plagued, 20);
    Enter(1, 'C');
    Click(Beds);
    WaitFor("A bed for 12 crowns? Crowns are the gold ones.");
    Answer("Yes");
    // Twenty rounds are the limit, so a party that survives fails the assertion below and does not
    // hang the test.
    for (int seconds = 0; seconds < 20 && !session.PartyIsDown(); seconds++) {
        Press("enter"); // the news of the night
        game.Play(1);
    }
    ASSERT_TRUE(session.PartyIsDown());
    game.Play(2);
    EXPECT_FALSE(Reads("You look like half a loaf. Another night, for 12 crowns?"));
    // The purse is untouched, so the price is taken after the night and not before it.
    EXPECT_EQ(session.Progress.PartyGold, 1000);
}

TEST(Barding, IsPaidByTheSkill)
{
    // A fund of 25 pays 250 in full, 125 for half, and 62 for a quarter, cut down from 62.5.
    // Against a difficulty of 60, a skill of 80 earns the full reward, 61 half, and 60 or 45 a
    // quarter; 44 gets the player thrown out. An empty fund pays nothing, even at 90.
    const struct {
        int fund, difficulty, skill;
        Barding::Performance result;
    } cases[] = {
        {0, 60, 90, {.Dialog = 71}},
        {25, 60, 80, {.Reward = 250, .Dialog = 90, .Experience = 2}},
        {25, 60, 61, {.Reward = 125, .Dialog = 89, .Experience = 2}},
        {25, 60, 60, {.Reward = 62, .Dialog = 88, .Experience = 1}},
        {25, 60, 45, {.Reward = 62, .Dialog = 88, .Experience = 1}},
        {25, 60, 44, {.Dialog = 73, .Experience = 1, .ThrownOut = true}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Barding::Play(c.fund, c.difficulty, c.skill), c.result) << c.skill;
}

TEST_F(Guest, PlaysOnceAChapter)
{
    const int gold = session.Progress.PartyGold;
    (*session.Party.StatsOf(session.Marching.ActivePartyIndices[0]))[ActorAttribute::Barding] = {.Base = 70, .Max = 70};
    Enter(1, 'C');
    Click(Stage);
    EXPECT_TRUE(Reads("The whole room sings."));
    // The performance has a song of its own, which gives way to the inn's when the words are
    // closed. The refusal afterwards must not change it again.
    EXPECT_EQ(songs->song, 1039);
    Press("enter");
    EXPECT_EQ(songs->song, 1102);
    EXPECT_EQ(session.Progress.PartyGold, gold + 300);
    Click(Stage);
    EXPECT_TRUE(Reads("They have heard enough today."));
    EXPECT_EQ(songs->song, 1102);
    Press("enter");
    Press("escape");
    Press("escape");

    // The order matters: the chapter stays the same in the first round, where the reward is still
    // used up, and rises by one in the second, where there is a new one.
    for (const bool hasBegunAnother : {false, true}) {
        session.Progress.Chapter += hasBegunAnother;
        Enter(1, 'C');
        EXPECT_EQ(GoodsOf(1, 'C')->Shop->BardingReward > 0, hasBegunAnother);
        Press("escape");
        Press("escape");
    }
}

TEST_F(Guest, IsThrownOutForABadSong)
{
    const int gold = session.Progress.PartyGold;
    Enter(1, 'C');
    Click(Stage);
    EXPECT_TRUE(DialogWords(game.panel).starts_with("An onion flies past."));
    Press("enter");
    // Closing the words also ends the stay at the inn, and no reward was paid.
    WaitFor("Fennel Cross");
    EXPECT_EQ(session.Progress.PartyGold, gold);
}

TEST_F(Guest, FliesFromLampToLamp)
{
    // Flag 6480 + 2 makes temple 2 known, as 6492 does for temple 12. Temple 1 is on the map
    // without a flag because the party is there, and temple 3 stays off it.
    session.Story.SetGlobalFlag(6482, true);
    session.Progress.PartyGold = 500;
    Enter(1, 'E');
    Click(Flame);
    Press("enter"); // Chervil's greeting
    WaitFor("#flight_pin_2");
    EXPECT_TRUE(Reads("#flight_pin_1"));
    EXPECT_FALSE(Reads("#flight_pin_3"));
    PointAtPin(2);
    EXPECT_TRUE(Reads("Lakeside"));
    ClickAgain();
    EXPECT_FALSE(game.hand.Find("#flight_spark")->Children().empty());
    WaitFor("There you are.");
    EXPECT_EQ(session.Progress.PartyGold, 500 - 148);
    constexpr std::string_view there = "The bell rings by itself. Or the wind is bored.";
    int picturesOfTheOldTemple = 0;
    // Counts drawn frames with neither map, fade nor the new temple's words, in which the old
    // temple would flash up between flight and arrival. The connection has to stay in scope while
    // frames are counted.
    const Connection look = FrameLoop::Current().Each(FramePhase::Draw, [&] {
        picturesOfTheOldTemple += !Reads("#flight_map") && !Reads("#screen-fade") && !Reads(there);
    });
    Press("enter");
    WaitFor(there);
    EXPECT_EQ(picturesOfTheOldTemple, 0);
}

TEST_F(Guest, StaysWhenAFlightIsTooDearOrUnwanted)
{
    session.Story.SetGlobalFlag(6482, true);
    session.Progress.PartyGold = 0;
    Enter(1, 'E');
    // The first round chooses a temple with an empty purse, the second turns back from the map.
    // The two have different answers, and both end in the old temple.
    for (const bool wantsTo : {true, false}) {
        Click(Flame);
        Press("enter");
        WaitFor("#flight_pin_2");
        PointAtPin(2);
        if (wantsTo)
            ClickAgain();
        else
            Press("escape");
        EXPECT_TRUE(Reads(wantsTo ? "Come back with more coins." : "As you like."));
        Press("enter");
        WaitFor("The House of the Small Lamp");
    }
    session.Story.SetGlobalFlag(6482, false);
    Click(Flame);
    Press("enter");
    EXPECT_TRUE(Reads("You know no other lamp."));
}

TEST_F(Guest, PaysForNoFlightThatLeadsNowhere)
{
    // Empties the game's own record before the visit. The map still offers temple 2, but the
    // choice finds no destination, so the party stays where it was and keeps its 500.
    Record<TeleportDestinationSet>("TELEPORT.DAT").Destinations.clear();
    session.Story.SetGlobalFlag(6482, true);
    session.Progress.PartyGold = 500;
    Enter(1, 'E');
    Click(Flame);
    Press("enter");
    WaitFor("#flight_pin_2");
    PointAtPin(2);
    ClickAgain();
    WaitFor("The House of the Small Lamp");
    EXPECT_EQ(session.Progress.PartyGold, 500);
}

TEST_F(Guest, IsHealedAtATempleUntilThereIsNoMoreToAsk)
{
    session.Party.ConditionsOf(session.Marching.ActivePartyIndices[0])->Set(ActorCondition::Sick, 30);
    session.Progress.PartyGold = 5000;
    Enter(1, 'E');
    Click(Altar);
    Answer("Listen");
    Press("enter");
    Answer("Cure");
    game.PlayUntil([&] { return Reads("#button_35"); });
    Answer("#button_35");
    Press("enter");
    // The cure is paid for here; the menu then comes back, and the sickness, 30 before, has to be
    // 0.
    Answer("#button_1");
    WaitFor("Blessing");
    EXPECT_EQ(session.Party.RankOf(session.Marching.ActivePartyIndices[0], ActorCondition::Sick), 0);
    Answer("Leave");
    WaitFor("The House of the Small Lamp");
}

TEST_F(Guest, MayBeLedToTheQuestionOfATempleOrToNone)
{
    constexpr std::uint32_t question = 100093, plainWords = 100094, first = 100999;
    const struct {
        std::uint32_t target;
        std::size_t ways;
        bool asksAgain;
    } cases[] = {{question, 1, true}, {plainWords, 4, false}};
    // These records are changed in place before Enter. The altar is made to begin with a new
    // entry, appended last so that back() finds it, and each round gives that entry other
    // branches.
    auto& entries = Record<Dialog>("DIAL_Z01.DDX").Entries;
    Record<GdsScene>("GDS1E.DAT").Hotspots[Altar].ActionDialogId = first;
    entries.push_back({.Offset = 9999999, .Id = first});
    for (const auto& c : cases) {
        const auto way = std::make_shared<DefaultBranch>();
        way->TargetId = c.target;
        entries.back().Branches.assign(c.ways, way);
        Enter(1, 'E');
        Click(Altar);
        // A way to the question brings the temple's menu, which comes back after the words. Ways
        // to plain words show them once and end the talk.
        if (c.asksAgain)
            Answer("Listen");
        EXPECT_TRUE(Reads("The oil says nothing. It says it very kindly."));
        EXPECT_FALSE(Reads("The House of the Small Lamp"));
        Press("enter");
        EXPECT_EQ(Reads("Blessing"), c.asksAgain);
        if (c.asksAgain)
            Answer("Leave");
        WaitFor("The House of the Small Lamp");
        // Ends this visit completely before the next round changes the branches and enters again.
        places.Abandon();
        game.Finish(visit);
    }
}

TEST_F(Guest, FindsATempleOpenWhoseGoodsNobodyCanTake)
{
    // The type of the container must not decide whether the altar serves: even as Free, the temple
    // shows its menu.
    GoodsOf(1, 'E')->ContainerType = SaveGameContainerType::Free;
    Enter(1, 'E');
    Click(Altar);
    EXPECT_TRUE(Reads("Blessing"));
}

TEST_F(Guest, SeesNoSignBehindThePriest)
{
    // Clears the conditions, so that Cure finds no patient and the priest answers with words,
    // which must hide the sign as well.
    for (const int member : session.Marching.ActivePartyIndices) {
        for (const ActorCondition condition : AllActorConditions)
            session.Party.ConditionsOf(member)->Set(condition, 0);
    }
    Enter(1, 'E');
    Click(Altar);
    EXPECT_FALSE(Reads("The House of the Small Lamp"));
    Answer("Cure"); // nobody is ill
    EXPECT_TRUE(Reads("Time heals wounds. We heal the rest."));
    EXPECT_FALSE(Reads("The House of the Small Lamp"));
}

// ---- Every way out

namespace {

/// Somebody for whom every dialogue is read at once, and agreed to.
struct HastyGuest : Visitor {
    // The base is built before the member, so talks is still whole when the lambda registers it,
    // and is moved into dialogs afterwards. Tests can thus script the very object that the game
    // asks.
    explicit HastyGuest(std::shared_ptr<ScriptedDialogs> talks = std::make_shared<ScriptedDialogs>())
        : Visitor([&](Services& s) { s.Put<IDialogManager>(talks); }), dialogs(std::move(talks))
    {
        session.Story.SetGlobalFlag(6482, true);
        session.Progress.PartyGold = 5000;
        // Ten points of hurt give the inn something to heal.
        session.Party.HurtActiveParty(10 * 256);
    }

    void Use(int place) { game.services.Get<LocationScreen>().PrimaryAction(128 + place); }
    /// Empty when nothing of a service is left.
    std::string Traces()
    {
        // Names what it finds, so that a failed comparison tells at once what stayed behind.
        std::string left;
        for (const std::string_view name : {"#OrvInnPanel", "#flight_map", "#screen-fade"})
            left += Reads(name) ? fmt::format("{}; ", name) : "";
        if (game.services.Get<PartyUpkeepService>().RestQuality != 0)
            left += "a rest; ";
        return left;
    }

    std::shared_ptr<ScriptedDialogs> dialogs;
};

constexpr struct {
    const char* what;
    char room;
    int place;
} Offers[] = {{"a bed", 'C', Beds}, {"a stage", 'C', Stage}, {"a flight", 'E', Flame}};

} // namespace

TEST(TownService, AnotherGameKeepsTheMoneyOfItsInns)
{
    Visitor visitor;
    // Looks the container up at each call, so that after the change of games it is the new game's
    // inn that is read.
    const auto inn = [&] { return visitor.session.Containers.GetRuntimeContainerAt(15, 1, 3); };
    visitor.Enter(1, 'C');
    visitor.Click(0);
    EXPECT_FALSE(visitor.Reads("The Copper Pot")) << "Caraway speaks";
    // A new game begins while the old visit is still in its talk. When that visit winds up, it
    // must not write its own shop over the 40 set below.
    BeginSampleGame(visitor.session);
    *inn()->Shop = inn()->Shop->WithBardingReward(40);
    visitor.places.Abandon();
    visitor.game.Finish(visitor.visit);
    EXPECT_EQ(inn()->Shop->BardingReward, 40);
}

TEST(TownService, NobodyFliesToTheChapelWhileItIsShut)
{
    HastyGuest guest;
    guest.session.Progress.Chapter = 6;
    // Temple 12, the chapel, is known, and action 140 = 128 + 12 picks it. In chapter 6 it is
    // shut, so the flight is refused and costs nothing.
    guest.session.Story.SetGlobalFlag(6492, true);
    guest.Enter(1, 'E');
    const int gold = guest.session.Progress.PartyGold;
    const auto hears = [&] {
        guest.dialogs->Shown.clear();
        guest.Use(Flame);
        guest.game.Play(2);
        guest.game.services.Get<TeleportScreen>().PrimaryAction(140);
        guest.game.Play(2);
        return guest.dialogs->Shown;
    };
    EXPECT_EQ(hears(), (std::vector{1300061, 300029, 1300065}));
    EXPECT_EQ(guest.session.Progress.PartyGold, gold);
    // Makes this temple number 12 itself. The party now stands in the shut chapel and hears a
    // single refusal, without the greeting.
    guest.session.Containers.GetRuntimeContainerAt(15, 1, 5)->Shop->ShopType = 12;
    EXPECT_EQ(hears(), std::vector{300030}) << "nor from there";
}

TEST(TownService, MayBeLeftAtEachWait)
{
    for (const auto& offer : Offers) {
        SCOPED_TRACE(offer.what);
        std::optional<HastyGuest> guest;
        LeaveAtEachWait(
            [&] {
                guest.reset();
                guest.emplace();
                guest->Enter(2, offer.room);
                return Scenario{
                    .flow = Start([&]() -> Task<> {
                        HastyGuest& here = *guest;
                        here.Use(offer.place);
                        auto& flights = here.game.services.Get<TeleportScreen>();
                        for (int frame = 0; frame < 120; frame++) {
                            // Picks temple 2 in each of the 120 frames, so the flow need not know
                            // when the map opens. Beds and stages go through the same loop, and
                            // for them it just passes the time.
                            flights.PrimaryAction(130);
                            co_await NextUpdate();
                        }
                    }),
                    .end = [&] { Forget(guest->game.services.Get<IGameFlow>().ShowMainMenu()); },
                };
            },
            [&] {
                // Two seconds let the broken flow wind up. The title's song then shows that no
                // service has put its own back on.
                guest->game.Play(2);
                EXPECT_EQ(guest->Traces(), "");
                EXPECT_EQ(guest->songs->song, 1015) << "the title's";
            });
    }
}

TEST(TownService, ASongThatWasCutShortStaysSilent)
{
    HastyGuest guest;
    guest.Enter(1, 'C');
    // The fade lasts 90 frames and the menu comes after 10, so the change of song is still under
    // way. When it would be over, the stage's song must not replace the title's.
    guest.songs->fadeFrames = 90;
    guest.Use(Stage);
    guest.game.Frames(10);
    Forget(guest.game.services.Get<IGameFlow>().ShowMainMenu());
    guest.game.Play(5);
    EXPECT_EQ(guest.songs->song, 1015) << "the title's";
}

TEST(TownService, AFarewellLeavesTheAltar)
{
    HastyGuest guest;
    // -1 turns the action into 0, which is unhandled, so the temple's menu does not follow the
    // first words.
    guest.dialogs->OtherAnswer = -1;
    guest.Enter(1, 'E');
    guest.Use(Altar);
    guest.game.Play(1);
    EXPECT_EQ(guest.dialogs->Shown.size(), 1u);
}

TEST(TownService, ASmithSellsWhenHisDialogueSaysSo)
{
    constexpr int anvil = 0, smith = 100191, lookAtMyGoods = -2;
    for (const bool sells : {false, true}) {
        // -2 turns the smith's talk into a look at his goods, and the grid is empty because he has
        // none. With 0 he offers repairs, and slot 0 is filled.
        HastyGuest guest(std::make_shared<ScriptedDialogs>(std::map{std::pair(smith, sells ? lookAtMyGoods : 0)}));
        guest.Enter(1, 'F');
        guest.game.Play(3);
        guest.Use(anvil);
        guest.game.Play(2);
        EXPECT_TRUE(guest.Reads("#item_grid"));
        EXPECT_EQ(guest.Reads("#item_slot_0"), !sells) << "he has no goods, but mends those of the party";
    }
}

TEST(TownService, ASmithMendsWithoutGoodsThatAnybodyCanTake)
{
    constexpr int anvil = 0;
    HastyGuest guest;
    // Set before Enter: with this type too, the smith has to open his grid and leave a note for
    // his words.
    guest.session.Containers.GetRuntimeContainerAt(15, 1, 'F' - '@')->ContainerType = SaveGameContainerType::Free;
    guest.Enter(1, 'F');
    guest.game.Play(3);
    guest.Use(anvil);
    guest.game.Play(2);
    EXPECT_TRUE(guest.Reads("#item_grid"));
    EXPECT_NE(guest.session.Story.GetGlobalValue(GlobalKeys::DialogNote).value_or(0), 0) << "what he says he mends";
}

TEST(TownService, LeavesNothingBehindWhenItFails)
{
    for (const auto& offer : Offers) {
        SCOPED_TRACE(offer.what);
        HastyGuest guest;
        guest.Enter(2, offer.room);
        const int song = guest.songs->song;
        // Fails at the first words of the service. Panel, map, fade, rest and song must then be as
        // they were before it.
        guest.dialogs->OnShown = [](int) { throw Errors::InvalidOperation("Nobody knows what to say."); };
        guest.Use(offer.place);
        guest.game.Play(4);
        EXPECT_EQ(guest.Traces(), "");
        EXPECT_EQ(guest.songs->song, song);
        // With dialogues working again, the party leaves as usual, and the visit has to come to
        // its end.
        guest.dialogs->OnShown = {};
        guest.Press("escape");
        guest.Press("escape");
        guest.game.Finish(guest.visit); // the rooms still answer
    }
}
