/*
 * Follows encounters through their life in a zone: set down, met, beaten or fled from, kept in a
 * save, called back and plundered. The fixture adds to the common fight setup a trigger with
 * changed records, a round trip through a save, a quick victory and a list of the fallen. Tests
 * move the party from place to place and compare what PlaceEncounterActors reports before and
 * after. Several edit shared records in place, and do so before the zone is entered or built
 * again, since the placement is worked out from them.
 */
#include "engine/scene/Scene.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/session/EncounterRoster.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/resources/saves/SaveGameExtractor.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/fights/RoamingActor.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/model/rules/StashDecay.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "tests/game/world/fights/FightInZone.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/ScriptedResources.hpp"

namespace Quillmere {

namespace {

constexpr int Newts = 2;
constexpr auto NearNewts = "1/12,15:20,20";

} // namespace

struct EncountersTest : testing::Test, FightInZone {
    // Base classes are constructed before members, so the game is ready when this reference is
    // taken.
    IEncounters& encounters = game.services.Get<IEncounters>();

    /// The newts' trigger, as a mod may have it.
    PlacedTrigger NewtsWith(const std::function<void(DefFamilyFile<DefCombEntry>&)>& change)
    {
        const auto files = game.services.Share<IResourceProviderService>();
        const auto changed = std::make_shared<ScriptedResources>();
        // The tile and the zone's references are served unchanged; only the fights differ from
        // those of the game.
        changed->Serve("T011215.DAT", *files->Load<const TileEventTile>("T011215.DAT"));
        changed->Serve("Z01REF.DAT", *files->Load<const ZoneRef>("Z01REF.DAT"));
        // A copy, so each case changes fresh records and the game's own stay as they are. It hides
        // the fixture's member of the same name within this method.
        auto fights = *files->Load<const DefFamilyFile<DefCombEntry>>("DEF_COMB.DAT");
        change(fights);
        changed->Serve("DEF_COMB.DAT", std::move(fights));
        const LogLines log; // all others are missing
        const auto zone = ZoneTriggers::Load(*changed, 1, {"T011215"}, 1);
        encounters.LoadZone(zone);
        return {zone->On({12, 15}), 0};
    }
    void SaveAndRestore()
    {
        // The save goes through real bytes, so only what the writer and the extractor both know
        // survives. The sample game begun in between wipes the session, and the world is torn down
        // before that and built again after the restore.
        Stream written(SaveGameWriter::Write(session, "").Bytes);
        const auto save = std::make_shared<SaveGame>(SaveGameExtractor::Extract("SAVE01.GAM", written));
        world.Teardown();
        BeginSampleGame(session);
        session.Initialize(save, GameSessionSource::LoadSave);
        game.Finish(world.BuildAsync());
    }
    void LetThemScout(std::uint8_t percent)
    {
        // Sets base and maximum alike for the active members only. Tests pass 0 or 100 to leave as
        // little as possible to chance.
        for (const int member : session.Marching.ActivePartyIndices)
            (*session.Party.StatsOf(member))[ActorAttribute::Scouting] = {.Base = percent, .Max = percent};
    }
    std::vector<EncounterActorPlacement::Placed> Bodies() const
    {
        // Works on a copy of the list, so taking out those who still stand doesn't touch the
        // placement itself.
        auto bodies = *encounters.PlaceEncounterActors();
        std::erase_if(bodies, [](const auto& actor) { return !actor.Downed; });
        return bodies;
    }
    void WinAtOnce()
    {
        PlayToNextTurn();
        ASSERT_TRUE(IsAsked());
        // Felling the enemies doesn't close the fight; the command that follows lets the round run
        // on until it ends. The assertions leave only this method, so a caller goes on even if the
        // fight never came to a turn.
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
    // The reference in the return type matters: without it the cases would change a copy of the
    // entry.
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
        // Placing the actors comes first because odd records must not break that either, even
        // where no fight follows.
        encounters.PlaceEncounterActors();
        // StartCombat is asked only if there is enough ground, as in a fight that is refused
        // beforehand.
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
        // With all landing places emptied there is nowhere to go, so the retreat ends the fight
        // and leaves the party on its spot.
        EXPECT_EQ(std::pair(session.Place.PositionX, session.Place.PositionY), std::pair(x, y));
    }
}

/// The crab waits on both sides of a bend. Where they meet, a step finds it twice.
TEST_F(EncountersTest, SomeComeBackWhenThePartyHasLeftTheirTile)
{
    constexpr auto atTheBend = "1/12,14:8,12";
    constexpr int firstWords = 100235;
    Enter("1/12,14:20,12");
    EXPECT_EQ(encounters.PlaceEncounterActors()->size(), 1u);
    for (int visit = 0; visit < 2; visit++) {
        SCOPED_TRACE(visit);
        // The list keeps growing over the visits, so it is emptied to count the words of this one
        // alone.
        dialogs->Shown.clear();
        StepTo(atTheBend);
        WinAtOnce();
        // The step finds the crab's trigger twice, yet its words may be spoken only once.
        EXPECT_EQ(std::ranges::count(dialogs->Shown, firstWords), 1);
        for (const char* const next : {"1/12,14:9,12", "1/12,14:8,14"}) {
            // A save in between must not bring the crab back: its body still lies there, and the
            // cells on both sides of the bend start no fight.
            SaveAndRestore();
            EXPECT_EQ(Bodies().size(), 1u);
            StepTo(next);
            EXPECT_FALSE(fights.FightInProgress());
        }
        // Leaving for tile 11 and coming back is what revives it: one actor again and no body, so
        // the second round can fight it anew.
        StepTo("1/11,14:38,12");
        StepTo("1/12,14:2,12");
        EXPECT_EQ(encounters.PlaceEncounterActors()->size(), 1u);
        EXPECT_EQ(Bodies().size(), 0u);
    }
}

TEST_F(EncountersTest, WordsMayCallThemBack)
{
    Enter(NearNewts);
    // Calling back somebody who was never beaten must change nothing; the fight below happens as
    // usual.
    encounters.RearmEncounter(Newts);
    StepTo("1/12,15:22,20");
    ASSERT_TRUE(fights.FightInProgress()) << "they were there all the time";
    WinAtOnce();
    // The call is tried once from the newts' own tile and once from the next. In both cases the
    // party then goes through the neighbouring tile before it returns.
    for (const char* const place : {NearNewts, "1/11,15:20,20"}) {
        SCOPED_TRACE(place);
        StepTo(place);
        encounters.RearmEncounter(Newts);
        StepTo("1/11,15:20,20");
        StepTo("1/12,15:22,20");
        ASSERT_TRUE(fights.FightInProgress());
        EXPECT_EQ(Board().EnemiesAlive(), 2);
        WinAtOnce();
        // The call is good for one more fight. After this victory the same cell stays quiet until
        // the next call.
        StepTo("1/12,15:22,20");
        EXPECT_FALSE(fights.FightInProgress());
    }
}

TEST_F(EncountersTest, AVictoryOutlastsASave)
{
    Enter(NearNewts);
    StepTo("1/12,15:22,20");
    WinAtOnce();
    SaveAndRestore();
    EXPECT_EQ(Bodies().size(), 2u);
    // As many actors as bodies: both newts are still placed, and neither of them stands.
    EXPECT_EQ(encounters.PlaceEncounterActors()->size(), 2u);
    StepTo("1/12,15:22,20");
    EXPECT_FALSE(fights.FightInProgress());
}

/// The party flees when one of the newts has fallen, and meets the other again.
TEST_F(EncountersTest, TheyWaitInTheirPlacesAndTheFallenLieInTheirs)
{
    Enter(NearNewts);
    StepTo("1/12,15:22,20");
    PlayToNextTurn();
    ASSERT_TRUE(IsAsked());
    const auto heading = session.Place.Rotation;
    // Taken before the next line moves the newt. After the flight it must wait in this cell, not
    // in the one it had reached.
    const BoardCell place = Board().Enemies[1]->Cell;
    Board().Enemies[1]->Cell.Row = 2; // it has come close
    Fight().Harm.Kill(*Board().Enemies[0], CombatEncounter::Fall::Shown);
    const auto fell = fights.Current->Board->Fighters();
    const auto ofTheFallen = [](const FightBoard::Fighter& fighter) { return fighter.IsDown; };
    // The place is copied out now because the board belongs to the fight, which is over before the
    // comparison.
    const FightBoard::Point body = std::ranges::find_if(fell, ofTheFallen)->Place;
    Fight().State.Rnd = [](int) { return 0; };
    Command(CombatCommand::BackOrRetreat);
    PlayToNextTurn();
    ASSERT_FALSE(fights.FightInProgress());
    SaveAndRestore();

    // The flight may have turned the party. The board is laid out from its heading, so the old one
    // is needed for places to be comparable.
    session.Place.Rotation = heading;
    StepTo("1/12,15:22,20");
    PlayToNextTurn();
    EXPECT_EQ(Board().Enemies[1]->Cell, place);
    const auto now = fights.Current->Board->Fighters();
    const auto lies = std::ranges::find_if(now, ofTheFallen);
    ASSERT_NE(lies, now.end());
    EXPECT_EQ(lies->Place, body);
}

TEST_F(EncountersTest, AnotherGameInAFightIsLeftAlone)
{
    Enter(NearNewts);
    StepTo("1/12,15:22,20");
    PlayToNextTurn();
    // A mark that would show up in the new game if the ending fight still wrote its fighters back.
    Board().Party[0]->Health = 7;
    BeginSampleGame(session);
    // The state of the new game before any frame has run. Whatever is left of the old fight then
    // gets its chance during the frames, the teardown and the last stretch of play, and the bytes
    // must still be equal.
    const auto fresh = SaveGameWriter::Write(session, "").Bytes;
    EXPECT_FALSE(menu->isOpen || arena->board) << "at once";
    game.Frames(5);
    world.Teardown();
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
    // The result is the number of encounters settled, here the newts alone.
    EXPECT_EQ(encounters.ResolveEncounters(Newts), 1);
    EXPECT_FALSE(encounters.CampIsWatched()) << "words have settled it";
    encounters.RearmEncounter(Newts);
    // Calling them back clears the encounter's own story value, here 5220 + 2 = 5222.
    EXPECT_EQ(session.Story.GetGlobalValue(5220 + Newts), 0);
}

TEST_F(EncountersTest, WhoeverIsPickedOutCanBeSurprised)
{
    Enter(NearNewts);
    dialogs->Shown.clear();
    encounters.HintEncounter({.Encounter = Newts, .Creature = 25});
    // The same hint again on purpose: the first time gives 251, the second 252. The one that isn't
    // primary gives 250.
    encounters.HintEncounter({.Encounter = Newts, .Creature = 25});
    encounters.HintEncounter({.Encounter = Newts, .Creature = 25, .IsPrimary = false});
    EXPECT_EQ(dialogs->Shown, (std::vector{251, 252, 250}));
    StepTo("1/12,15:22,20");
    // A missing value becomes -1, which is neither 2 nor 0; the last check then demands that the
    // party has no advantage.
    const int opening = session.Story.GetGlobalValue(30000).value_or(-1);
    EXPECT_NE(opening, 2) << "seen a moment ago";
    EXPECT_EQ(Fight().State.PartyHasTheDrop, opening == 0);
}

TEST_F(EncountersTest, TheyAreCalledByTheirName)
{
    constexpr int newt = 25, moth = 27;
    std::vector<int> named;
    dialogs->OnShown = [&](int) { named.push_back(session.Story.DialogCreatureType()); };
    LetThemScout(100);
    Enter("2/21,20:27,20");
    // A wrong name is set beforehand, so the newt in the list can only come from the ambush. The
    // corpse is then given as a moth, though the encounter is the newts', to show that the name
    // follows the request.
    session.Story.SetDialogCreatureType(moth);
    StepTo("2/21,20:29,20"); // an ambush
    game.Play(0.5);
    encounters.LootCorpse({.Encounter = Newts, .Creature = moth, .RosterSlot = 0, .IsPrimary = false});
    game.Play(0.5);
    EXPECT_EQ(named, (std::vector{newt, moth}));
}

/// A board is wider than the gallery.
TEST_F(EncountersTest, TheFallenOfAnAmbushInAMineCanBeReached)
{
    constexpr std::int64_t board = 10000; // with all that is round it
    LetThemScout(0);
    Enter("2/21,20:27,20");
    // The party looks along x, so y is the distance sideways from the middle of the gallery, which
    // the message below reports.
    session.Place.Rotation = -0x4000; // along the gallery
    StepTo("2/21,20:29,20");
    WinAtOnce();
    const auto bodies = Bodies();
    ASSERT_EQ(bodies.size(), 4u);
    ProximityWorld& ground = *world.Scene()->Collision;
    for (const auto& body : bodies) {
        const int x = static_cast<int>(body.WorldX), y = static_cast<int>(body.WorldY);
        // Each body must lie where the ground can be found at its own point. Being near the party
        // isn't enough, as the rock on both sides is near as well.
        EXPECT_TRUE(ground.From(x, y, DetailLevel{})->Scan(x, y))
            << "lies in the rock, " << y - session.Place.PositionY << " beside the middle";
        EXPECT_LT(std::abs(x - session.Place.PositionX), board);
    }
}

/// The newts have set the trap in the gravel, which throws the party into the next tile.
TEST_F(EncountersTest, TheFallenAreSeenFromTheTilesAround)
{
    const auto files = game.services.Share<IResourceProviderService>();
    const auto traps = files->Load<const DefFamilyFile<DefTrapEntry>>("DEF_TRAP.DAT");
    const auto newts = files->Load<const DefFamilyFile<DefCombEntry>>("DEF_COMB.DAT");
    auto& trap = const_cast<DefTrapEntry&>(traps->Records.at(7).Payload);
    // The trap gets the newts' number as well as their enemies, so victory and bodies are booked
    // under their encounter.
    trap.EncounterNumber = Newts;
    trap.EnemySetup = newts->Records.at(Newts).Payload.EnemySetup;
    // The negative x lies west of the tile: -8800 is five and a half cells of 1600 beyond its
    // edge, and 32800 = 20 * 1600 + 800 is the middle of row 20. The party so fights in tile 11
    // although the trap is in tile 12.
    trap.LandingPrimary = {-8800, 32800, 0x4000};
    Enter("1/12,14:25,9");
    StepTo("1/12,14:29,9");
    ASSERT_EQ(session.Place.WorldX(), 11);
    WinAtOnce();
    ASSERT_EQ(session.Place.WorldX(), 11);
    const auto bodies = Bodies();
    ASSERT_EQ(bodies.size(), 2u);
    EXPECT_LT(std::abs(bodies.front().WorldX - session.Place.PositionX), 10000);
    StepTo("1/12,14:1,20");
    // Whole actors are compared, so the bodies must be not just present from tile 12 but in the
    // same places. From tile 10 there are none.
    EXPECT_EQ(Bodies(), bodies);
    StepTo("1/10,14:38,20");
    EXPECT_TRUE(Bodies().empty());
}

TEST_F(EncountersTest, OthersMayHavePlunderedTheDead)
{
    constexpr int bodies = 100;
    Enter("1/12,15:22,20");
    const auto goods = session.Containers.GetLiveContainerAt(bodies, 0, Newts);
    // The goods must be there beforehand, or finding the container empty at the end would prove
    // nothing.
    ASSERT_FALSE(goods->Items.empty());
    goods->DataTypes = SaveGameContainerDataType::Timestamp;
    goods->Timestamp = 1;
    // Forces the plundering that would otherwise be left to decay; the container was marked as one
    // that carries a time for this.
    session.Story.SetGlobalValue(StashDecay::ForceEmptyEvent, 1);
    encounters.LootCorpse({.Encounter = Newts, .RosterSlot = 0});
    game.Play(1);
    // The search must show this very container, emptied in place, and not a new one.
    ASSERT_EQ(pick->searched, goods);
    EXPECT_TRUE(goods->Items.empty());
}

/// Another zone makes the game forget all bodies.
TEST_F(EncountersTest, WhatTheStoryNeedsIsFoundOnTheBeatenAlsoLater)
{
    constexpr std::uint8_t lampSalt = 60;
    const auto visit = [this](std::string_view place) {
        // Read before the party is moved, since the world has to be built with the zone it came
        // from.
        const int before = session.Place.CurrentZone;
        world.Teardown();
        StandAt(place);
        session.Place.EnteredZone = static_cast<std::uint8_t>(before);
        game.Finish(world.BuildAsync());
    };
    const auto files = game.services.Share<IResourceProviderService>();
    const auto all = files->Load<const DefFamilyFile<DefCombEntry>>("DEF_COMB.DAT");
    // Refers to the shared record itself. The case without a place clears it for good, so that
    // case has to stay last.
    EnemySlot& newt = const_cast<EnemySlot&>(all->Records.at(Newts).Payload.EnemySetup.Slots[2]);
    const struct {
        const char* what;
        bool isFought, hasPlace;
        std::vector<int> columns; // of the bodies
    } cases[] = {
        {"there is peace, and nobody lies anywhere", false, true, {}},
        {"where he stood; the other one carries nothing of the kind", true, true, {25}},
        {"in an ambush nobody stands anywhere", true, false, {24}},
    };
    Enter(NearNewts);
    for (const auto& c : cases) {
        BeginSampleGame(session);
        visit(NearNewts);
        // Only the enemy in slot 2 gets the item, so of the two beaten newts one alone should be
        // found later.
        session.Containers.GoodsOfEnemy(Newts, 2)->Items.push_back(
            std::make_shared<RuntimeItem>(RuntimeItem{.ObjectId = lampSalt, .Variable = 1}));
        if (c.isFought) {
            StepTo("1/12,15:22,20");
            WinAtOnce();
        } else {
            encounters.ResolveEncounters(Newts);
        }
        // The visit to zone 2 drops the bodies. Those listed after the return were set down anew
        // for what they carry.
        visit("2/20,20:20,20");
        // The place is cleared only after the fight, as the newts need theirs to be met at all.
        if (!c.hasPlace)
            newt.PrimarySpawnX = newt.PrimarySpawnY = 0;
        visit(NearNewts);
        std::vector<int> columns;
        for (const auto& body : Bodies())
            columns.push_back(WorldPlacement::SubCellOf(body.WorldX));
        // With his place known he lies in column 25, where he stood; without one he is put into
        // column 24 instead.
        EXPECT_EQ(columns, c.columns) << c.what;
    }
}

TEST_F(EncountersTest, TheirWalksAreKept)
{
    Enter(NearNewts);
    const auto before = encounters.PlaceEncounterActors();
    ASSERT_EQ(before->size(), 2u);
    EXPECT_TRUE(before->front().Roams);
    auto& walker = game.services.Get<Scene>().Create("newt").Add<RoamingActor>();
    walker.Actor = before->front();
    // The walker has strayed 800 from its place, half a cell, and turned.
    walker.Pose = {before->front().WorldX, before->front().WorldY + 800, 0x4000};
    // The signal has walkers report their poses. The placement is dropped after that, so the next
    // call works it out anew from what was reported, while the old list stays readable for the
    // comparison.
    session.SnapshotEncounterActors.Raise();
    encounters.InvalidatePlacement();
    const auto after = encounters.PlaceEncounterActors();
    EXPECT_EQ(after->front().WorldY, before->front().WorldY + 800);
    EXPECT_EQ(after->front().Facing, 0x4000);
    // The newt without a walker must come out exactly as before.
    EXPECT_EQ(after->back(), before->back());
}

} // namespace Quillmere
