#include "engine/scene/Scene.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/fights/RoamingActor.hpp"
#include "game/world/model/rules/StashDecay.hpp"
#include "tests/game/world/fights/FightInZone.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/ScriptedResources.hpp"

namespace Quillmere {

namespace {

constexpr int Newts = 2;
constexpr auto NearNewts = "1/12,15:20,20";

std::shared_ptr<SaveGame> FirstSave()
{
    Stream stream = Stream::Open(SampleSave());
    return std::make_shared<SaveGame>(SaveGameExtractor::Extract("", stream));
}

} // namespace

struct EncountersTest : testing::Test, FightInZone {
    IEncounters& encounters = game.services.Get<IEncounters>();

    /// The newts' trigger, as a mod may have it.
    PlacedTrigger NewtsWith(const std::function<void(DefFamilyFile<DefCombEntry>&)>& change)
    {
        const auto files = game.services.Share<IResourceProviderService>();
        const auto changed = std::make_shared<ScriptedResources>();
        changed->Serve("T011215.DAT", *game.Finish(files->LoadAssetAsync<const TileEventTile>("T011215.DAT")));
        changed->Serve("Z01REF.DAT", *game.Finish(files->LoadAssetAsync<const ZoneRef>("Z01REF.DAT")));
        auto fights = *game.Finish(files->LoadAssetAsync<const DefFamilyFile<DefCombEntry>>("DEF_COMB.DAT"));
        change(fights);
        changed->Serve("DEF_COMB.DAT", std::move(fights));
        const LogLines log; // all others are missing
        const auto zone = game.Finish(ZoneTriggers::LoadAsync(changed, 1, {"T011215"}, 1));
        game.Finish(encounters.LoadZoneAsync(zone));
        return {zone->On({12, 15}), 0};
    }
    void WinAtOnce()
    {
        PlayToNextTurn();
        ASSERT_TRUE(IsAsked());
        for (const CombatantPtr& enemy : Board().Enemies)
            Fight().Harm.Kill(*enemy, CombatEncounter::Fall::Shown);
        Command(CombatCommand::Defend);
        PlayToNextTurn();
        ASSERT_FALSE(fights.Current);
    }
};

TEST_F(EncountersTest, ModsMayHaveOddOnes)
{
    Enter(NearNewts);
    using Entries = DefFamilyFile<DefCombEntry>;
    const auto newts = [](Entries& all) -> DefCombEntry& { return all.Records.at(Newts).Payload; };
    const struct {
        const char* what;
        std::function<void(Entries&)> change;
        bool isFought;
    } cases[] = {
        {"there is no record", [](Entries& all) { all.Records.clear(); }, false},
        {"a number beyond all tables", [&](Entries& all) { newts(all).EncounterNumber = 4'000'000'000; }, false},
        {"nobody belongs to it", [&](Entries& all) { newts(all).EncounterNumber = 600; }, false},
        {"enemies that nobody knows, and nowhere to flee",
         [&](Entries& all) {
             DefCombEntry& entry = newts(all);
             for (EnemySlot& enemy : entry.EnemySetup.Slots)
                 enemy.CreatureNumber = enemy.MovementPattern = 60000;
             entry.LandingDir1 = entry.LandingDir2 = entry.LandingDir4 = entry.LandingDir8 = {};
         },
         true},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const PlacedTrigger trigger = NewtsWith(c.change);
        encounters.PlaceEncounterActors();
        const bool isFought = encounters.EnoughGroundToFight(trigger) && encounters.StartCombat(trigger);
        EXPECT_EQ(isFought, c.isFought);
        EXPECT_EQ(fights.FightInProgress(), c.isFought);
        if (!isFought)
            continue;
        PlayToNextTurn();
        Fight().State.Rnd = [](int) { return 0; };
        const int x = session.Place.PositionX, y = session.Place.PositionY;
        Command(CombatCommand::BackOrRetreat);
        PlayToNextTurn();
        EXPECT_FALSE(fights.Current);
        EXPECT_EQ(std::pair(session.Place.PositionX, session.Place.PositionY), std::pair(x, y));
    }
}

TEST_F(EncountersTest, SomeComeBackWithAllTheirHealth)
{
    constexpr int comesBack = 235;
    const auto save = FirstSave();
    auto& rosters = save->Data->WorldStateData.EnemyPartyActorSlots;
    rosters[comesBack] = rosters[Newts];
    session.Initialize(save, GameSessionSource::LoadSave);
    Enter(NearNewts);
    const PlacedTrigger trigger =
        NewtsWith([](auto& all) { all.Records.at(Newts).Payload.EncounterNumber = comesBack; });
    for (int round = 0; round < 2; round++) {
        ASSERT_TRUE(encounters.StartCombat(trigger));
        EXPECT_EQ(Board().EnemiesAlive(), 2);
        WinAtOnce();
        EXPECT_EQ(session.Story.GetGlobalValue(5220 + comesBack), 0);
        for (const int actor : session.Roster.RosterOf(comesBack)) {
            const auto stats = actor < 0 ? nullptr : session.Roster.RosterStatsOf(ActorSlot(actor));
            if (!stats)
                continue;
            EXPECT_EQ((*stats)[ActorAttribute::Health].Base, (*stats)[ActorAttribute::Health].Max);
            EXPECT_FALSE(session.Roster.RosterActorIsFlaggedDead(ActorSlot(actor)));
        }
    }
}

TEST_F(EncountersTest, AnyMayComeBackWhileThePartyIsElsewhere)
{
    Enter(NearNewts);
    StepTo("1/12,15:22,20");
    WinAtOnce();
    for (const char* const place : {NearNewts, "1/11,15:20,20"}) {
        SCOPED_TRACE(place);
        game.Finish(world.TeardownAsync());
        Enter(place);
        encounters.RearmEncounter(Newts);
        game.Finish(world.TeardownAsync());
        Enter(NearNewts);
        StepTo("1/12,15:22,20");
        ASSERT_TRUE(fights.FightInProgress());
        WinAtOnce();
        StepTo("1/12,15:22,20");
        EXPECT_FALSE(fights.FightInProgress());
    }
}

TEST_F(EncountersTest, AVictoryOutlastsASave)
{
    Enter(NearNewts);
    StepTo("1/12,15:22,20");
    WinAtOnce();
    Stream written(SaveGameWriter::Write(session, "").Bytes);
    const auto save = std::make_shared<SaveGame>(SaveGameExtractor::Extract("SAVE01.GAM", written));
    game.Finish(world.TeardownAsync());
    BeginSampleGame(session);
    session.Initialize(save, GameSessionSource::LoadSave);
    Enter(NearNewts);
    EXPECT_TRUE(std::ranges::all_of(*encounters.PlaceEncounterActors(), &EncounterActorPlacement::Placed::Downed));
    StepTo("1/12,15:22,20");
    EXPECT_FALSE(fights.FightInProgress());
}

TEST_F(EncountersTest, AnotherGameInAFightIsLeftAlone)
{
    Enter(NearNewts);
    StepTo("1/12,15:22,20");
    PlayToNextTurn();
    Board().Party[0]->Health = 7;
    BeginSampleGame(session);
    const auto fresh = SaveGameWriter::Write(session, "").Bytes;
    EXPECT_FALSE(menu->isOpen || arena->board) << "at once";
    game.Frames(5);
    game.Finish(world.TeardownAsync());
    game.Play(1);
    EXPECT_EQ(SaveGameWriter::Write(session, "").Bytes, fresh);
}

TEST_F(EncountersTest, NobodyCampsInSightOfMonsters)
{
    Enter(NearNewts);
    EXPECT_TRUE(encounters.CampIsWatched());
    StandAt("1/12,15:2,38");
    EXPECT_FALSE(encounters.CampIsWatched()) << "too far away";
    StandAt(NearNewts);
    EXPECT_EQ(encounters.ResolveEncounters(Newts), 1);
    EXPECT_FALSE(encounters.CampIsWatched()) << "words have settled it";
    encounters.RearmEncounter(Newts);
    EXPECT_EQ(session.Story.GetGlobalValue(5220 + Newts), 0);
}

TEST_F(EncountersTest, WhoeverIsPickedOutCanBeSurprised)
{
    Enter(NearNewts);
    dialogs->Shown.clear();
    encounters.HintEncounter({.Encounter = Newts, .Creature = 25});
    encounters.HintEncounter({.Encounter = Newts, .Creature = 25});
    encounters.HintEncounter({.Encounter = Newts, .Creature = 25, .IsPrimary = false});
    EXPECT_EQ(dialogs->Shown, (std::vector{251, 252, 250}));
    StepTo("1/12,15:22,20");
    const int opening = session.Story.GetGlobalValue(30000).value_or(-1);
    EXPECT_NE(opening, 2) << "seen a moment ago";
    EXPECT_EQ(Fight().State.PartyHasTheDrop, opening == 0);
}

TEST_F(EncountersTest, TheFallenOfAnAmbushInAMineLieWhereTheyFell)
{
    constexpr std::int64_t board = 10000; // with all that is round it
    Enter(NearNewts);
    const PlacedTrigger newts = NewtsWith([](auto& fights) { fights.Records.at(Newts).Payload.Avoidable = true; });
    session.EncounterActorStates.InitAllRefPairs(); // as on coming from another zone
    encounters.InvalidatePlacement();
    session.Place.CurrentZoneUnderground = true;
    StandAt("1/12,15:22,20");
    ASSERT_TRUE(encounters.EnoughGroundToFight(newts) && encounters.StartCombat(newts));
    WinAtOnce();
    const PlacedActors bodies = encounters.PlaceEncounterActors();
    ASSERT_EQ(bodies->size(), 2u);
    for (const auto& body : *bodies) {
        EXPECT_LT(std::abs(body.WorldX - session.Place.PositionX), board);
        EXPECT_LT(std::abs(body.WorldY - session.Place.PositionY), board);
    }
}

TEST_F(EncountersTest, OthersMayHavePlunderedTheDead)
{
    constexpr int bodies = 100;
    Enter("1/12,15:22,20");
    const auto goods = session.Containers.GetLiveContainerAt(bodies, 0, Newts);
    ASSERT_FALSE(goods->Items.empty());
    goods->DataTypes = SaveGameContainerDataType::Timestamp;
    goods->Timestamp = 1;
    session.Story.SetGlobalValue(StashDecay::ForceEmptyEvent, 1);
    encounters.LootCorpse({.Encounter = Newts, .RosterSlot = 0});
    game.Play(1);
    ASSERT_EQ(pick->searched, goods);
    EXPECT_TRUE(goods->Items.empty());
}

TEST_F(EncountersTest, TheirWalksAreKept)
{
    Enter(NearNewts);
    const auto before = encounters.PlaceEncounterActors();
    ASSERT_EQ(before->size(), 2u);
    EXPECT_TRUE(before->front().Roams);
    auto& walker = game.services.Get<Scene>().Create("newt").Add<RoamingActor>();
    walker.Actor = before->front();
    walker.Pose = {before->front().WorldX, before->front().WorldY + 800, 0x4000};
    session.SnapshotEncounterActors.Raise();
    encounters.InvalidatePlacement();
    const auto after = encounters.PlaceEncounterActors();
    EXPECT_EQ(after->front().WorldY, before->front().WorldY + 800);
    EXPECT_EQ(after->front().Facing, 0x4000);
    EXPECT_EQ(after->back(), before->back());
}

} // namespace Quillmere
