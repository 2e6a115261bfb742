/*
 * Clicks chests, doors, traps, graves and pits in a headless game and checks what they say, hold
 * and change. Enter puts the party on a cell and builds the world there; At then looks a thing up
 * by its place in the scene, and Click hands it to the handlers whose behavior matches its
 * profile. The outcome is read from the session, from the scene and from two test doubles: hands,
 * which answers for the pack screens, and talks, which notes the dialogs shown. The world has to
 * be built before a click, because At searches its scene.
 */
#include "engine/base/Files.hpp"
#include "engine/graphics/Material.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/saves/IGameStateLoader.hpp"
#include "game/core/saves/SaveGameWriter.hpp"
#include "game/core/saves/TestSaves.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/core/session/TalkState.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/records/world/DefFamily.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/spells/FieldSpells.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/fights/IFightInView.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/WorldMeshFrames.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/triggers/IWorldInteractionHandler.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/ScriptedDialogs.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>
#include <set>

namespace Quillmere {

namespace {

/// Opens every lock, and takes all that lies anywhere.
class Hands final : public IPackVisits {
public:
    Task<> OpenMemberAsync(int) override { return {}; }
    // The count is noted before the items go, so a chest with three things gives 3 on the first
    // visit and 0 on the next.
    Task<> OpenContainerAsync(ContainerVisit visit) override
    {
        found.push_back(visit.Container->Items.size());
        visit.Container->Items.clear();
        visit.Container->Changed();
        return {};
    }
    // While canOpen is false, Opened is not called and nothing is noted. Otherwise the contents
    // are counted but, unlike in OpenContainerAsync, left where they are. A visit without Opened
    // only gets its answer.
    Task<bool> OpenLockAsync(LockVisit visit) override
    {
        if (visit.Opened && canOpen)
            found.push_back(visit.Opened().Container->Items.size());
        return Start([this] { return canOpen; });
    }
    Task<int> OpenInFightAsync(int, FightVisit) override
    {
        return Start([] { return 0; });
    }
    Task<bool> OpenServiceAsync(PackService, std::shared_ptr<RuntimeContainer>) override
    {
        return Start([] { return false; });
    }

    // Entries are only appended, so back() is the latest visit, and a size that has not grown
    // means no contents were reached.
    std::vector<std::size_t> found; // how much lay in each
    // The answer to each lock; tests set it to false for a lock that holds.
    bool canOpen = true;
};

// The order of the members matters, as they are initialised from top to bottom: talks and hands
// must exist before game, whose setup puts them among the services, and session and world are
// fetched from game once it stands. The new game is loaded last, in the constructor's body.
class ObjectsTest : public testing::Test {
protected:
    ObjectsTest()
        : game([this](Services& s) {
              s.Put<IDialogManager>(talks);
              s.Put<IPackVisits>(hands);
          })
    {
        game.services.Get<IGameStateLoader>().LoadNewGame();
    }

    // The place is written first, so that the world is built with the party already there.
    void Enter(std::string_view place)
    {
        StandAt(place);
        game.Finish(world->BuildAsync());
    }
    // A place reads zone/tile x,tile y:cell x,cell y, so "1/10,16:12,14" is cell 12,14 of tile
    // 10,16 in zone 1. Only the session is written and nothing is rebuilt, which lets a test move
    // the party about in a standing scene.
    void StandAt(std::string_view place)
    {
        const auto at = Sample::Place::Parse(place, "test");
        session->Place.CurrentZone = static_cast<std::uint8_t>(at.zone);
        session->Place.PositionX = at.X();
        session->Place.PositionY = at.Y();
    }
    // Takes the first thing that has an interaction profile and lies less than 900 from the place
    // on both axes: 899 aside still counts, 900 does not. It throws when there is none, so callers
    // never get null.
    WorldEntity* At(std::string_view place)
    {
        const auto at = Sample::Place::Parse(place, "test");
        for (WorldEntity* const thing : world->Scene()->Root->FindAll<WorldEntity>(true)) {
            // Things in the scene are placed in its own coordinates, so they are converted before
            // being compared with the cell.
            const auto lies = OrvCoordinateConverter::ToOrvXY(thing->Object().World().place);
            const auto* const row = InteractionProfileTable::Find(thing->Type());
            if (row && std::abs(lies.X - at.X()) < 900 && std::abs(lies.Y - at.Y()) < 900)
                return thing;
        }
        throw Errors::NotFound(fmt::format("Nothing to click at {}.", place));
    }
    // Goes straight to the handlers, without a pointer or a ray, and runs each one to its end
    // before returning. The profile can be used unchecked, because At only returns things that
    // have one.
    void Click(std::string_view place, bool isPrimary = true)
    {
        WorldEntity* const thing = At(place);
        // Read once before the handlers run, since handling may change the thing, as it does a
        // door's TypeId.
        const std::string_view behavior = InteractionProfileTable::Find(thing->Type())->Behavior;
        for (const auto& handler : game.services.Get<WorldInteractionHandlers>().All) {
            if (handler->Behavior() == behavior)
                game.Finish(handler->HandleAsync(thing, isPrimary));
        }
    }
    // A key that was never set reads as 0, the same as a flag that is off.
    int Flag(int key) { return session->Story.GetGlobalValue(key).value_or(0); }
    std::shared_ptr<ScriptedDialogs> talks = std::make_shared<ScriptedDialogs>();
    std::shared_ptr<Hands> hands = std::make_shared<Hands>();
    HeadlessGame game;
    std::shared_ptr<GameSession> session = game.services.Share<GameSession>();
    std::shared_ptr<WorldRuntime> world = game.services.Share<WorldRuntime>();
};

} // namespace

TEST_F(ObjectsTest, ThingsSayWhatTheyAreAndGiveWhatTheyHold)
{
    Enter("1/10,16:12,14");
    Click("1/10,16:14,14");
    EXPECT_EQ(hands->found, std::vector<std::size_t>{3}) << "the chest by the path";
    Click("1/10,16:14,14");
    EXPECT_EQ(hands->found.back(), 0u);
    // Emptied so that the next comparison sees the well's words alone.
    talks->Shown.clear();
    Click("1/11,15:22,26");
    EXPECT_EQ(talks->Shown, std::vector{100175}) << "the well";
    // Were nothing shown for this button, back() would still be 100175 from the first click and
    // the check would fail, so it also proves that something was said.
    Click("1/11,15:22,26", false);
    EXPECT_NE(talks->Shown.back(), 100175) << "the other button describes it";
}

TEST_F(ObjectsTest, AChestSaysItsWordsAlsoWhenItWasLocked)
{
    Enter("2/20,20:14,22");
    // A lock that holds must keep the chest silent; the words may come only with the click that
    // opens it. Comparing the whole list also shows that they come once.
    hands->canOpen = false;
    Click("2/20,20:12,22");
    EXPECT_TRUE(talks->Shown.empty());
    hands->canOpen = true;
    Click("2/20,20:12,22");
    EXPECT_EQ(talks->Shown, std::vector{200044});
}

TEST_F(ObjectsTest, AHouseWhoseWordsKillStaysShut)
{
    constexpr std::string_view boatHouse = "1/10,16:12,22";
    Enter("1/10,16:12,20");
    Click(boatHouse);
    EXPECT_EQ(hands->found.size(), 1u);
    // The party goes down while the words are on show, which is before the house would open. The
    // first click left one entry in found, and the second must not add another.
    talks->OnShown = [this](int) { session->Story.SetGlobalValue(GlobalKeys::PartyDown, 2); };
    Click(boatHouse);
    EXPECT_TRUE(session->PartyIsDown());
    EXPECT_EQ(hands->found.size(), 1u);
}

TEST_F(ObjectsTest, ThievesLeaveWhatTheStoryNeeds)
{
    constexpr std::uint8_t lampSalt = 60, ration = 72;
    Enter("1/10,16:12,14");
    const auto place = Sample::Place::Parse("1/10,16:14,14", "test");
    RuntimeContainer& chest = *session->Containers.GetLiveContainerAt(place.zone, place.X(), place.Y());
    // Each round leaves a single thing in the chest, lets thirty days pass and counts what the
    // click finds: the ration is gone and gives 0, the lamp salt is still there and gives 1.
    for (const std::uint8_t thing : {ration, lampSalt}) {
        chest.Items = {std::make_shared<RuntimeItem>(RuntimeItem{thing, 1})};
        chest.Changed();
        session->Progress.GameTimeIn2Seconds += 30 * GameTime::UnitsPerDay;
        Click("1/10,16:14,14");
        // The cast makes a failure print a number; a std::uint8_t would be streamed as a
        // character.
        EXPECT_EQ(hands->found.back(), thing == lampSalt ? 1u : 0u) << int{thing};
    }
}

TEST_F(ObjectsTest, ADoorOpensWithItsKeyAndStaysAsItIsLeft)
{
    Enter("2/20,20:14,20");
    // An open door has another TypeId than a shut one, so the one seen at the start tells the two
    // apart below.
    const int shut = At("2/20,20:18,20")->TypeId;
    // Looks from where the party stands now to the middle of the doorway. No value means there is
    // nothing to step on there, so the door bars the way.
    const auto hasGround = [&] {
        const auto doorway = Sample::Place::Parse("2/20,20:18,20", "test");
        ProximityWorld& ground = *world->Scene()->Collision;
        return ground.From(session->Place.PositionX, session->Place.PositionY, DetailLevel{})
            ->Scan(doorway.X(), doorway.Y())
            .has_value();
    };
    // With the lock refused, neither the flag nor the ground may change.
    hands->canOpen = false;
    Click("2/20,20:18,20");
    EXPECT_EQ(Flag(7001), 0);
    EXPECT_FALSE(hasGround());

    hands->canOpen = true;
    // The handler is called directly because Click would only return after the whole swing, and
    // the frames in between are what matters here.
    const auto& handlers = game.services.Get<WorldInteractionHandlers>().All;
    const auto door = std::ranges::find(handlers, std::string_view("door"), [](auto& one) { return one->Behavior(); });
    const Task<> opens = (*door)->HandleAsync(At("2/20,20:18,20"), true);
    std::set<int> pictures;
    // Moves one frame at a time and gathers the different pictures of the door. More than one
    // means that it swung rather than jumped, and the doorway has to stay barred until the task is
    // done.
    for (; !opens.IsDone(); game.Frames(1)) {
        pictures.insert(At("2/20,20:18,20")->Object().Find<WorldMeshFrames>()->Frame());
        EXPECT_FALSE(hasGround()) << "while it swings";
    }
    EXPECT_GT(pictures.size(), 1u);
    EXPECT_TRUE(hasGround());
    EXPECT_EQ(Flag(7001), 1);
    EXPECT_NE(At("2/20,20:18,20")->TypeId, shut);

    // With the party in the doorway the door refuses to shut: it gives dialog 157 and flag 7001
    // stays 1.
    StandAt("2/20,20:18,20");
    Click("2/20,20:18,20");
    EXPECT_EQ(talks->Shown.back(), 157) << "somebody stands in the doorway";
    EXPECT_EQ(Flag(7001), 1);
    // Building again makes the scene anew, so the open door must come from what the session keeps.
    game.Finish(world->BuildAsync());
    EXPECT_NE(At("2/20,20:18,20")->TypeId, shut) << "it is open when the party comes back";
    // From a cell beyond the doorway the same click shuts it.
    StandAt("2/20,20:22,20");
    Click("2/20,20:18,20");
    EXPECT_EQ(At("2/20,20:18,20")->TypeId, shut);
}

TEST_F(ObjectsTest, ADoorThatATalkOpensLetsOneThrough)
{
    Enter("2/20,20:14,20");
    const int shut = At("2/20,20:18,20")->TypeId;
    // The flag is set while a talk counts as playing, and the door is looked at only after the
    // talk has ended and a little time has passed.
    Connection talk = session->Talk.DialogsPlaying.Begin();
    game.Frames(2);
    session->Story.SetGlobalFlag(7001, true);
    talk.End();
    game.Play(1);
    EXPECT_NE(At("2/20,20:18,20")->TypeId, shut);
    // Headings are 16 bits for a full turn, so 0xC000 is three quarters of one. It is 49152, too
    // much for an std::int16_t, and the cast wraps it to -16384.
    session->Place.Rotation = static_cast<std::int16_t>(0xC000); // east
    // Getting past cell 19 proves the way through, as the door stands in cell 18.
    for (int i = 0; i < 60; i++)
        world->Party()->MoveForward();
    EXPECT_GT(session->Place.PositionX, Sample::Place::Parse("2/20,20:19,20", "test").X());
}

TEST_F(ObjectsTest, ATrapGoesOffOnce)
{
    Enter("2/20,20:28,24");
    const int member = session->Marching.ActivePartyIndices.front();
    const int health = session->Party.EffectivePool(member);
    bool isSeen = false;
    float flash = 0;
    // Explosion and flash are over by the time Click returns, so they are caught at the end of
    // each frame while it runs; the highest flash is kept because it fades back to 0. Both
    // variables are declared before watched and so outlive it.
    const auto watched = FrameLoop::Current().Each(FramePhase::EndOfFrame, [&] {
        isSeen |= std::ranges::any_of(world->Scene()->Root->Children(),
                                      [](const auto& thing) { return thing->name == "ChestExplosion"; });
        flash = std::max(flash, Globals::Get(Name("_OrvFlash")).w);
    });
    Click("2/20,20:30,24");
    EXPECT_LT(session->Party.EffectivePool(member), health);
    EXPECT_TRUE(isSeen);
    EXPECT_GT(flash, 0.4f);
    EXPECT_EQ(Globals::Get(Name("_OrvFlash")).w, 0);
    // The first click only sets off the trap, and the chest stays shut. The second finds it
    // harmless and reaches the three things inside.
    EXPECT_TRUE(hands->found.empty());
    Click("2/20,20:30,24");
    EXPECT_EQ(hands->found, std::vector<std::size_t>{3});
}

/// "@0 cuts the wire."
TEST_F(ObjectsTest, ADisarmedTrapIsThatOfTheNimblest)
{
    Enter("2/20,20:28,24");
    // The last member gets a high skill, so that picking simply the first one would fail the check
    // below.
    const int nimblest = session->Marching.ActivePartyIndices.back();
    (*session->Party.StatsOf(nimblest))[ActorAttribute::LockPicking].Base = 90;
    // Together with the skill this is what differs from ATrapGoesOffOnce: there the first click
    // hurts, here it leads to dialogs 190 and 191.
    session->Clock.ScheduleTimer(TimerType::Spell, FieldSpells::EventIdOf(FieldSpells::ScentOfDrennic), 1000);
    std::map<int, int> named;
    // The actor is read at the moment each dialog appears, since that is whom its text names.
    talks->OnShown = [&](int id) { named[id] = session->Marching.EventActor; };
    Click("2/20,20:30,24");
    // Comparing the whole map also rules out further dialogs. The same click goes on to open the
    // chest.
    EXPECT_EQ(named, (std::map<int, int>{{190, nimblest}, {191, nimblest}}));
    EXPECT_EQ(hands->found, std::vector<std::size_t>{3});
}

TEST_F(ObjectsTest, AGraveIsDugUpOnceWhoeverMindsIsBeaten)
{
    constexpr int shovel = 83, whoeverMinds = 12;
    Enter("1/12,14:31,29");
    const RuntimeContainerPtr pack = session->Containers.ActivePartyPacks().front();
    pack->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{shovel, 1}));
    pack->Changed();
    const IFightInView& fight = game.services.Get<IFightInView>();
    for (int clicks = 0; clicks < 2 && !fight.FightInProgress(); clicks++) { // the party may notice him first
        Click("1/12,14:31,31");
        game.Play(1);
    }
    EXPECT_TRUE(fight.FightInProgress());
    // While somebody minds the grave, the click starts a fight: the shovel is not spent and
    // nothing is dug up.
    EXPECT_EQ(InventoryQuery::CountByKind(pack.get(), shovel), 1);
    EXPECT_TRUE(hands->found.empty());

    // The world is built again without the fight, and the encounter is settled by hand. One more
    // click then digs, which uses up the shovel and finds one thing.
    Enter("1/12,14:31,29");
    EXPECT_EQ(game.services.Get<IEncounters>().ResolveEncounters(whoeverMinds), 1);
    Click("1/12,14:31,31");
    EXPECT_EQ(InventoryQuery::CountByKind(pack.get(), shovel), 0);
    EXPECT_EQ(hands->found, std::vector<std::size_t>{1});
}

TEST_F(ObjectsTest, AGraveWithoutRoomForAFightIsDugUpAtOnce)
{
    constexpr int shovel = 83, whoeverMinds = 12;
    const auto traps =
        game.services.Get<IResourceProviderService>().Load<const DefFamilyFile<DefTrapEntry>>("DEF_TRAP.DAT");
    // The record is changed in place, though it is loaded as const, and before Enter, so that the
    // world is built with the change. The test relies on the game reading this same loaded copy.
    auto& guard = const_cast<DefTrapEntry&>(traps->Records.at(whoeverMinds).Payload);
    guard.Avoidable = false;
    // 49'152 is 0xC000, the heading used for east above.
    guard.LandingPrimary = {.FineX = 63'000, .FineY = 48'000, .RotationZ = 49'152}; // looks out of the land
    Enter("1/12,14:31,29");
    const RuntimeContainerPtr pack = session->Containers.ActivePartyPacks().front();
    pack->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{shovel, 1}));
    pack->Changed();
    Click("1/12,14:31,31");
    EXPECT_EQ(hands->found, std::vector<std::size_t>{1});
}

TEST_F(ObjectsTest, ARopeLeadsOverThePitAndStaysThere)
{
    Enter("2/20,20:25,20");
    // Scene units times 100 give the session's units, so the party stands 1000 short of the pit's
    // middle.
    session->Place.PositionX = At("2/20,20:26,20")->Object().World().place.x * 100 - 1000;
    constexpr int rope = 82;
    auto& goods = session->Containers.ActivePartyPacks().front()->Items;
    goods.insert(goods.begin(), std::make_shared<RuntimeItem>(RuntimeItem{rope, 2})); // as they are sold
    // Sums over all active packs, because a rope may be taken from any of them and the party may
    // own some already. That is why the checks compare with had and not with 2.
    const auto ropes = [&] {
        int count = 0;
        for (const auto& pack : session->Containers.ActivePartyPacks())
            count += InventoryQuery::CountByKind(pack.get(), rope);
        return count;
    };
    const int start = session->Place.PositionX, had = ropes();
    ASSERT_GT(had, 0);
    Click("2/20,20:26,20");
    const int landing = session->Place.PositionX;
    // The start lies 1000 before the middle, so start + 1500 is 500 beyond it, and the party must
    // land farther still.
    EXPECT_GT(landing, start + 1500);
    EXPECT_EQ(ropes(), had - 1);
    // Every crossing has to spend a rope for this loop to end. Once none is left, another click
    // must leave the party where it is.
    while (ropes() > 0)
        Click("2/20,20:26,20");
    EXPECT_EQ(talks->Shown.back(), 276) << "that was the last one";
    const int end = session->Place.PositionX;
    Click("2/20,20:26,20");
    EXPECT_EQ(session->Place.PositionX, end);
}

TEST_F(ObjectsTest, ARopeLeadsOverAPitThatFacesNorthForWhoeverStandsBeforeIt)
{
    constexpr std::string_view pit = "2/20,20:35,22";
    Enter("2/20,20:35,21");
    const auto middle = OrvCoordinateConverter::ToOrvXY(At(pit)->Object().World().place);
    // Puts the party at an offset from the pit's middle, clicks, and returns the offset it ends up
    // with. An unchanged pair means that it did not cross.
    const auto crossFrom = [&](int east, int north) {
        session->Place.PositionX = middle.X + east;
        session->Place.PositionY = middle.Y + north;
        Click(pit);
        return std::pair(session->Place.PositionX - middle.X, session->Place.PositionY - middle.Y);
    };
    EXPECT_EQ(crossFrom(300, -900), std::pair(300, -900)) << "too far aside";
    // The limit aside is exclusive: 300 is refused, while 299 crosses and lands centred on the far
    // side, from -900 to 900.
    EXPECT_EQ(crossFrom(299, -900), std::pair(0, 900));
}

TEST_F(ObjectsTest, ARopeLeadsPastNothingThatWaitsBeforeThePit)
{
    constexpr int sign = 200002;
    // The party starts seven cells before the pit, so the click has to walk it there, past the
    // sign. The words must neither be skipped nor come twice.
    Enter("2/20,20:19,20");
    Click("2/20,20:26,20");
    EXPECT_GT(session->Place.PositionX, Sample::Place::Parse("2/20,20:26,20", "test").X());
    EXPECT_EQ(std::ranges::count(talks->Shown, sign), 1) << "its words are read on the way";
}

TEST_F(ObjectsTest, TheMineIsOnAnotherDayAsItWasLeft)
{
    constexpr std::string_view door = "2/20,20:18,20", trap = "2/20,20:30,24", pit = "2/20,20:26,20";
    auto& flow = game.services.Get<IGameFlow>();
    const auto load = [&](const Path& save) {
        ASSERT_TRUE(game.Finish(flow.LoadSave(save.string())));
        game.Play(1);
    };
    const auto health = [&] { return session->Party.EffectivePool(session->Marching.ActivePartyIndices.front()); };
    // Walks forward, at most 40 steps, until X reaches the cell. Only X is compared and the party
    // is not turned, so it serves for ways that lead east.
    const auto walkTo = [&](std::string_view place) {
        const int end = Sample::Place::Parse(place, "test").X();
        for (int steps = 0; steps < 40 && session->Place.PositionX < end; steps++) {
            world->Party()->MoveForward();
            game.Frames(2);
        }
        EXPECT_GE(session->Place.PositionX, end);
    };
    load(TestSaves::ExtrasOf(SampleGame()) / "TestSaves" / "SAVE04.GAM");
    const int shut = At(door)->TypeId;
    Click(door);
    const int open = At(door)->TypeId;
    EXPECT_NE(open, shut);
    walkTo("2/20,20:18,20");
    Click(door);
    EXPECT_EQ(At(door)->TypeId, open) << "somebody stands in the doorway";
    walkTo("2/20,20:21,20");
    Click(door);
    EXPECT_EQ(At(door)->TypeId, shut);
    // Opened once more, so that the save below holds an open door.
    Click(door);

    walkTo("2/20,20:24,20");
    Click(pit);
    EXPECT_GT(session->Place.PositionX, Sample::Place::Parse(pit, "test").X());
    const int before = health();
    Click(trap);
    EXPECT_LT(health(), before);
    Click(trap);
    EXPECT_EQ(hands->found, std::vector<std::size_t>{3});

    const TestFolder folder;
    const Path save = folder / "SAVE01.GAM";
    WriteFile(save, SaveGameWriter::Write(*session, "Mine").Bytes);
    // A new game in between wipes the session, so what is found after loading can only come from
    // the file.
    game.Finish(flow.StartNewGame(false));
    load(save);
    EXPECT_EQ(At(door)->TypeId, open);
    const int after = health();
    // The trap was sprung and the chest emptied before saving: health stays as it is and the visit
    // counts 0.
    Click(trap);
    EXPECT_EQ(health(), after) << "the trap is gone";
    EXPECT_EQ(hands->found.back(), 0u);
}

TEST_F(ObjectsTest, MachinesMoveWhenTheStoryLetsThem)
{
    Enter("1/12,16:12,12");
    Click("1/12,16:10,10");
    EXPECT_EQ(talks->Shown.back(), 100176);
    session->Story.SetGlobalFlag(310, true);
    Click("1/12,16:10,10");
    // One number for each animated thing in the scene, so comparing two lists shows whether any of
    // them moved.
    const auto frames = [&] {
        std::vector<int> all;
        for (const WorldMeshFrames* const thing : world->Scene()->Root->FindAll<WorldMeshFrames>())
            all.push_back(thing->Frame());
        return all;
    };
    // Taken after the first machine was clicked, so only flag 311 and the second click lie between
    // the two lists.
    const auto before = frames();
    session->Story.SetGlobalFlag(311, true);
    Click("1/12,16:14,10");
    EXPECT_EQ(frames(), before) << "all is as it was";
}

} // namespace Quillmere
