/*
 * Makes camp in a running game and checks what rest does to the party, the clock, the light and
 * the rations, and that nothing of the camp remains afterwards. The fixture sets the same start
 * for its tests: noon, a hurt party and an empty list of shown dialogues. A test then opens the
 * camp, presses a button or a stone of the dial, and plays on until the camp closes or offers its
 * exit again. The last part leaves the camp at each of its waits and lets a dialogue fail in the
 * middle of a rest.
 */
#include "engine/tasks/Wait.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/locations/CampPartyStats.hpp"
#include "game/locations/rest/CampMenu.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/rules/EncampData.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/party/ConditionEngine.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/menus/MainMenu.hpp"
#include "game/ui/travel/InGameScreen.hpp"
#include "game/world/play/WorldLightingService.hpp"
#include "tests/game/locations/Visitor.hpp"
#include "tests/game/ui/travel/Journey.hpp"
#include "tests/support/LeaveAtEachWait.hpp"

using namespace Quillmere;

namespace {

constexpr int Encamp = 18, Exit = 192, Rest = 193, Stop = 194; // places of the old templates

/// Beside the lake road, at noon, and not well.
class Camps : public Journey {
protected:
    void SetUp() override
    {
        Load(OnTheLakeRoad);
        // Moves on to noon of the next day whatever the hour: from 18 o'clock, three quarters of a
        // day, it adds another three quarters and reaches one and a half.
        session.Clock.Advance(GameTime::UnitsPerDay * 3 / 2 - session.Clock.Ticks() % GameTime::UnitsPerDay);
        // Keeps the jump of the clock from counting as time without rest.
        session.Progress.LastRestTicks = session.Clock.Ticks();
        Hurt(50);
        game.Play(1);
        // Tests compare the whole list, so whatever was shown on the way here has to go.
        dialogs->Shown.clear();
    }

    // HurtActiveParty takes 256ths of a point, so 50 points are passed as 12800.
    void Hurt(int points) { session.Party.HurtActiveParty(points * 256); }
    void MakeCamp()
    {
        game.services.Get<InGameScreen>().PrimaryAction(Encamp);
        // IsOver is true before the camp appears as well, so this waits for the backdrop and then
        // lets the screen settle.
        game.PlayUntil([&] { return !IsOver(); });
        game.Play(0.5);
    }
    void Click(int place) { game.hand.Click(fmt::format("#button_{}", place)); }
    // Needs an open camp with that stone on its dial, because the result of Find is used
    // unchecked. Press and release happen on the same spot, which a choice requires.
    void ClickStone(int hour, PointerButton button = PointerButton::Primary)
    {
        const Rect stone = game.hand.Find(fmt::format("#camp_stone_{}", hour))->Bound();
        game.hand.Move(stone.Centre());
        game.hand.Press(button);
        game.hand.Release(button);
    }
    // Goes by whether the button is visible; the tests tell a running rest from an idle camp by
    // seeing Stop or Exit.
    bool CanClick(int place) const
    {
        const std::string name = fmt::format("#button_{}", place);
        return game.hand.Sees(name);
    }
    bool IsOver() const { return !game.hand.Sees("#OrvCampBackdrop"); }
    /// Empty when everything is as on the road.
    std::string Left()
    {
        // Each leftover adds its own words, so a failed comparison with the empty string names
        // what remained.
        std::string left = IsOver() ? "" : "the camp; ";
        left += game.services.Get<PartyUpkeepService>().RestQuality == 0 ? "" : "a rest; ";
        left += game.services.Get<InputLayerStack>().Describe().find("CampMenu") == std::string::npos ? "" : "keys; ";
        return left;
    }
    int Rations()
    {
        int rations = 0;
        // Sums over the packs of the active party, since the rations may be spread among them.
        for (const auto& pack : session.Containers.ActivePartyPacks())
            rations +=
                CampPartyStats::RationsFor([&](int object) { return InventoryQuery::CountByKind(pack.get(), object); });
        return rations;
    }
};

} // namespace

TEST_F(Camps, HealUntilAllAreWell)
{
    const int rations = Rations();
    MakeCamp();
    EXPECT_TRUE(game.hand.Sees("Health/Stamina"));
    Click(Rest);
    EXPECT_TRUE(CanClick(Stop));
    EXPECT_FALSE(CanClick(Exit));
    game.PlayUntil([&] { return CanClick(Exit); });
    // A rest need not fill the pool: 80 percent is enough, rounded down, so 79 will do for a
    // maximum of 99.
    for (const int character : session.Marching.ActivePartyIndices)
        EXPECT_GE(session.Party.EffectivePool(character), session.Party.EffectivePoolMax(character) * 80 / 100);
    EXPECT_FALSE(CanClick(Rest)) << "a camp does no more";
    EXPECT_LT(Rations(), rations);
    // The last rest is stamped with the very tick at which the clock stopped, so no time may pass
    // between the end of the rest and this check.
    EXPECT_EQ(session.Progress.LastRestTicks, session.Clock.Ticks());
    game.Tap("<Keyboard>/escape");
    game.Play(1);
    EXPECT_EQ(Left(), "");
    EXPECT_TRUE(dialogs->Shown.empty());
}

TEST_F(Camps, DontWaitForSomebodyNearDeath)
{
    const int fallen = session.Marching.ActivePartyIndices[1], days = session.Clock.Day();
    // A reference, because Apply gets pointers to health and stamina and has to reach the
    // character's own values, not those of a copy.
    ActorStats& stats = *session.Party.StatsOf(fallen);
    ConditionEngine::Apply(*session.Party.ConditionsOf(fallen), ActorCondition::NearDeath, 100,
                           &stats[ActorAttribute::Health], &stats[ActorAttribute::Stamina]);
    MakeCamp();
    Click(Rest);
    game.PlayUntil([&] { return CanClick(Exit); });
    EXPECT_FALSE(CanClick(Rest)) << "he needs a temple";
    // Catches a rest that does end, but only after many days of waiting for the fallen one.
    EXPECT_LE(session.Clock.Day(), days + 2);
    EXPECT_FALSE(session.Party.NeedsRest(80));
}

TEST_F(Camps, LastUntilTheHourOfAStone)
{
    MakeCamp();
    // The secondary button only brings up a dialogue about the stone; the clock has to stand at
    // noon after it.
    ClickStone(5, PointerButton::Secondary);
    EXPECT_EQ(dialogs->Shown, std::vector{240});
    const std::int64_t noon = session.Clock.Ticks();
    // Pressed on 18 and released on 20: neither stone may start a rest.
    game.hand.Move(game.hand.Find("#camp_stone_18")->Bound().Centre());
    game.hand.Press();
    game.hand.Move(game.hand.Find("#camp_stone_20")->Bound().Centre());
    game.hand.Release();
    game.Play(2);
    EXPECT_EQ(session.Clock.Ticks(), noon) << "pulled away from the wrong stone";
    ClickStone(20);
    game.PlayUntil([&] { return IsOver(); });
    game.Play(1);
    EXPECT_EQ(session.Clock.Ticks(), noon + 8 * GameTime::UnitsPerHour);
    EXPECT_EQ(Left(), "");

    // It is exactly 20 o'clock now, so the same stone means a whole day: 8 + 24 = 32 hours after
    // the first noon.
    MakeCamp();
    ClickStone(20);
    game.PlayUntil([&] { return IsOver(); });
    EXPECT_EQ(session.Clock.Ticks(), noon + 32 * GameTime::UnitsPerHour) << "the hour has to come again";
}

TEST_F(Camps, DontLetDaysAndNightsFlash)
{
    // Kept as a reference to follow the light as it changes, while the noon value is copied to
    // compare with.
    const DynamicLighting::Lighting& land = game.services.Get<WorldLightingService>().Current();
    const int noon = land.Light;
    MakeCamp();
    ClickStone(0);
    // Midnight is reached with the camp still in its noon light; the land turns dark only once the
    // camp is over.
    game.PlayUntil([&] { return session.Clock.HourOfDay() == 0; });
    EXPECT_EQ(land.Light, noon);
    game.PlayUntil([&] { return IsOver(); });
    EXPECT_LT(land.Light, noon) << "it is night now";
}

TEST_F(Camps, DontWaitForAnHourThatNeverComes)
{
    const auto dial = game.services.Get<IResourceProviderService>().Load<const EncampData>("ENCAMP.DAT");
    // Works only if the camp gets this same record from the provider, and it has to happen before
    // the camp opens. The hour of day goes from 0 to 23, so a rest until 24 would find no end.
    const_cast<EncampData&>(*dial).ClockEntries.push_back({100, 900}); // a mod's stone of twenty-four o'clock
    MakeCamp();
    const std::int64_t noon = session.Clock.Ticks();
    ClickStone(24);
    game.Play(1);
    EXPECT_EQ(session.Clock.Ticks(), noon);
}

TEST_F(Camps, CanBeBrokenAtAnyHour)
{
    for (const bool byKey : {false, true}) {
        MakeCamp();
        Click(Rest);
        game.Frames(2);
        if (byKey)
            game.Tap("<Keyboard>/escape");
        else
            Click(Stop);
        // The hour that is under way may still be completed, hence the allowance of one hour
        // below.
        const std::int64_t hour = session.Clock.Ticks();
        game.Play(1);
        EXPECT_LE(session.Clock.Ticks(), hour + GameTime::UnitsPerHour);
        EXPECT_EQ(Left(), "");
    }
}

TEST_F(Camps, CureTheSickAfterThirteenHours)
{
    session.Party.ConditionsOf(session.Marching.ActivePartyIndices[0])->Set(ActorCondition::Sick, 30);
    const auto isSick = [&] {
        return session.Party.RankOf(session.Marching.ActivePartyIndices[0], ActorCondition::Sick) > 0;
    };
    MakeCamp();
    ClickStone(0); // twelve hours
    game.PlayUntil([&] { return IsOver(); });
    game.Play(1);
    EXPECT_TRUE(isSick());
    // The first camp lasted from noon to midnight and cured nothing. This one runs from midnight
    // to 13 o'clock, one hour longer, and that is enough.
    MakeCamp();
    ClickStone(13);
    game.PlayUntil([&] { return IsOver(); });
    EXPECT_FALSE(isSick());
}

TEST_F(Camps, EndWithTheParty)
{
    for (const int character : session.Marching.ActivePartyIndices)
        session.Party.ConditionsOf(character)->Set(ActorCondition::Plagued, 100);
    Hurt(1000);
    // Comes after the hurt, so that a death already noted there doesn't stand in for the one that
    // has to happen in camp.
    session.Progress.PartyDeathState = 0;
    MakeCamp();
    ClickStone(11);
    WaitFor<MainMenu>();
    EXPECT_EQ(Left(), "");
    // Other dialogues may appear too, but this one exactly once, however many members die.
    EXPECT_EQ(std::ranges::count(dialogs->Shown, 325), 1);
}

TEST_F(Camps, EndWhenTheyHarmSomebody)
{
    using enum ActorCondition;
    const int character = session.Marching.ActivePartyIndices[0];
    // Counts the whole hours that a rest lasts before it ends by itself. Healing and hurting again
    // gives each condition the same start, so the results can be compared.
    const auto hoursWith = [&](ActorCondition condition) {
        session.Party.HealActiveParty(100);
        Hurt(50);
        ConditionEngine::Apply(*session.Party.ConditionsOf(character), condition, 10);
        const std::int64_t before = session.Clock.Ticks();
        MakeCamp();
        Click(Rest);
        game.PlayUntil([&] { return CanClick(Exit); });
        Click(Exit);
        game.Play(1);
        return (session.Clock.Ticks() - before) / GameTime::UnitsPerHour;
    };
    EXPECT_EQ(hoursWith(Poisoned), 1);
    EXPECT_GT(hoursWith(Sick), 10) << "whom a rest cures";
    // Back to noon, since the last case expects 12 hours and midnight is that far away. The packs
    // are emptied only now, so the two cases before it still had food.
    session.Clock.Advance(GameTime::UnitsPerDay * 3 / 2 - session.Clock.Ticks() % GameTime::UnitsPerDay);
    for (const auto& pack : session.Containers.ActivePartyPacks())
        pack->Items.clear();
    EXPECT_EQ(hoursWith(NearDeath), 12) << "at midnight there is nothing to eat";
}

TEST_F(Camps, AreNotMadeInSightOfMonsters)
{
    encounters->isWatched = true;
    // Doesn't use MakeCamp, which would wait for a camp that never opens.
    game.services.Get<InGameScreen>().PrimaryAction(Encamp);
    game.Play(1);
    EXPECT_EQ(dialogs->Shown, std::vector{101});
    EXPECT_TRUE(IsOver());
}

TEST_F(Camps, TellHowRestingWorks)
{
    GameOptions::Enhanced.Set(true);
    MakeCamp();
    const std::string_view rule = "Health and stamina are one pool. Rest fills health first, then stamina.";
    EXPECT_FALSE(game.hand.Sees(rule));
    game.hand.Click("#camp-info-button");
    EXPECT_TRUE(game.hand.Sees(rule));
    Click(Exit);
    game.Play(1);
    // The button isn't pressed again, so the text can only be there because the choice outlasted
    // the first camp.
    MakeCamp();
    EXPECT_TRUE(game.hand.Sees(rule)) << "as it was left";
}

TEST(Camp, MayBeLeftAtEachWait)
{
    // Outlives the single scenarios, because the flow, the end step and the final checks all refer
    // to it.
    std::optional<Visitor> camper;
    LeaveAtEachWait(
        [&] {
            camper.reset();
            camper.emplace([](Services& s) { s.Put<IDialogManager>(std::make_shared<ScriptedDialogs>()); });
            camper->session.Party.HurtActiveParty(50 * 256);
            return Scenario{
                .flow = Start([&]() -> Task<> {
                    HeadlessGame& game = camper->game;
                    const Task<> camp = game.services.Get<CampMenu>().OpenAsync();
                    // Asks for rest on every update, so that one of the requests comes when the
                    // camp is ready for it. The limit of 30 keeps the flow finite, and the loop
                    // stops early if the camp has closed.
                    for (int frame = 0; frame < 30 && !camp.IsDone(); frame++) {
                        game.services.Get<CampMenu>().PrimaryAction(Rest);
                        co_await NextUpdate();
                    }
                    game.services.Get<CampMenu>().PrimaryAction(Stop);
                    co_await camp;
                }),
                .end = [&] { Forget(camper->game.services.Get<IGameFlow>().ShowMainMenu()); },
            };
        },
        [&] {
            // Wherever the flow was left, the backdrop, the fade, the rest and the key layer must
            // all be gone.
            HeadlessGame& game = camper->game;
            game.Play(1);
            EXPECT_FALSE(camper->Reads("#OrvCampBackdrop"));
            EXPECT_FALSE(camper->Reads("#screen-fade"));
            EXPECT_EQ(game.services.Get<PartyUpkeepService>().RestQuality, 0);
            EXPECT_EQ(game.services.Get<InputLayerStack>().Describe().find("CampMenu"), std::string::npos);
        });
}

TEST_F(Camps, GoOnAfterAnError)
{
    session.Party.ConditionsOf(session.Marching.ActivePartyIndices[0])->Set(ActorCondition::Sick, 30);
    MakeCamp();
    // Every dialogue fails from here on. Set after the camp has opened, so that the error strikes
    // during the rest.
    dialogs->OnShown = [](int) { throw Errors::InvalidOperation("Nobody knows what to say."); };
    for (const auto& pack : session.Containers.ActivePartyPacks())
        pack->Items.clear();
    ClickStone(2); // at midnight there is nothing to eat, and much to tell
    // The error ends the rest but not the camp, which offers its exit again.
    game.PlayUntil([&] { return CanClick(Exit); });
    // Removed before leaving, so that a dialogue on the way out doesn't throw as well.
    dialogs->OnShown = {};
    EXPECT_EQ(game.services.Get<PartyUpkeepService>().RestQuality, 0);
    Click(Exit);
    game.Play(1);
    EXPECT_EQ(Left(), "");
}
