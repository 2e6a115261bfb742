/*
 * Builds zones of the sample game through WorldRuntime and checks what then stands in the scene:
 * things, ground, monsters, dropped goods and the view. The fixture writes a place into the
 * session, builds from it and leaves the scene for the tests to read, change or draw into a small
 * target. Searches without an argument find what is awake, those with true also what sleeps, and
 * several tests live on that difference. The tests about mods start games of their own, because
 * mods have to be active before the zone is built.
 */
#include "game/world/play/WorldRuntime.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/Renderer.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Scene.hpp"
#include "game/combat/creatures/CreatureFigure.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/records/rules/TravelTables.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/world/fights/RoamingActor.hpp"
#include "game/world/model/rules/ProximityScan.hpp"
#include "game/world/model/rules/ProximityWorld.hpp"
#include "game/world/model/rules/Steps.hpp"
#include "game/world/model/scene/DoorVisuals.hpp"
#include "game/world/model/scene/DungeonAutomapView.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/WorldEntityRenderContext.hpp"
#include "game/world/model/scene/WorldModelLoader.hpp"
#include "game/world/model/scene/ZoneEnvironment.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/GroundBagService.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "sample/world/Ground.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

class WorldRuntimeTest : public testing::Test, public HeadlessGame {
protected:
    WorldRuntimeTest() { BeginSampleGame(*session); }

    // The session has to hold the place before the build, which takes the zone from there. The
    // scene, camera and party may be used once Finish has returned.
    void Enter(std::string_view place, int heading = 0)
    {
        const auto at = Sample::Place::Parse(place, "test");
        session->Place.CurrentZone = static_cast<std::uint8_t>(at.zone);
        session->Place.PositionX = at.X();
        session->Place.PositionY = at.Y();
        session->Place.Rotation = static_cast<std::int16_t>(heading);
        Finish(world->BuildAsync());
    }

    std::shared_ptr<GameSession> session = services.Share<GameSession>();
    std::shared_ptr<WorldRuntime> world = services.Share<WorldRuntime>();
};

} // namespace

TEST_F(WorldRuntimeTest, AZoneStandsAndGoesAsAWhole)
{
    Scene& scene = services.Get<Scene>();
    const std::size_t before = WorldEntity::On(scene).size();
    // Land, mine and land again, so that each kind follows the other and the first zone is also
    // built a second time.
    for (int visit = 0; visit < 3; visit++) {
        Enter(visit % 2 == 0 ? "1/10,16:12,14" : "2/20,20:10,10");
        EXPECT_TRUE(world->IsBuilt());
        EXPECT_EQ(world->Underground(), visit % 2 == 1);
        EXPECT_GT(WorldEntity::On(scene).size(), 20u);
        world->Teardown();
        // The frame in between lets the teardown take effect before the things are counted.
        Frames(1);
        EXPECT_EQ(WorldEntity::On(scene).size(), before);
        EXPECT_EQ(world->Camera(), nullptr);
    }
}

TEST_F(WorldRuntimeTest, AFailedBuildLeavesNothing)
{
    Enter("1/10,16:12,14");
    // A zone that the sample game doesn't have. The first zone still stands when this build
    // starts, so after the failure neither its things nor half of the new ones may be left.
    session->Place.CurrentZone = 77;
    EXPECT_THROW(Finish(world->BuildAsync()), Errors::NotFound);
    EXPECT_FALSE(world->IsBuilt());
    EXPECT_TRUE(WorldEntity::On(services.Get<Scene>()).empty());
}

TEST_F(WorldRuntimeTest, TheMapOfAMineBetraysNoAmbush)
{
    Enter("2/21,20:4,20");
    // Counts monsters that are awake. The map has to put them to sleep while it is shown and to
    // wake them when it is hidden.
    const auto seen = [this] { return world->Scene()->Root->FindAll<RoamingActor>().size(); };
    EXPECT_GT(seen(), 0u);
    world->Scene()->Automap->Show(session->AutomapVisits, session->Place.CurrentZone);
    EXPECT_EQ(seen(), 0u);
    world->Scene()->Automap->Hide();
    EXPECT_GT(seen(), 0u);
}

TEST_F(WorldRuntimeTest, MonstersOfAMineAlsoWalkWhileTheMapIsOpen)
{
    Enter("2/21,20:8,20");
    RoamingActor& newt = *world->Scene()->Root->FindAll<RoamingActor>(true).at(0);
    const auto before = newt.Pose;
    // Gives the monster a beat of 8000 along X from where it stands, so any step it takes changes
    // its pose.
    newt.Actor.Roams = true;
    newt.Actor.Pattern = RoamingMovement::Pattern::BackAndForth;
    newt.Actor.WaypointX = {before.X, before.X + 8000};
    newt.Actor.WaypointY = {before.Y, before.Y};
    world->Scene()->Automap->Show(session->AutomapVisits, session->Place.CurrentZone);
    // Reports a step without moving the party. The monster is hidden by the map at this moment and
    // has to hear of the step all the same.
    world->Party()->Stepped().Raise(1);
    EXPECT_NE(newt.Pose, before);
}

TEST_F(WorldRuntimeTest, WhatIsSunkIntoTheGroundIsThere)
{
    Enter("1/10,16:12,14");
    const auto things = world->Scene()->Root->FindAll<WorldEntity>();
    EXPECT_TRUE(std::ranges::any_of(things, [](const WorldEntity* thing) {
        // Less than one unit below zero: deep enough to be sunk, not so deep that it would be
        // lost. The search leaves out sleeping things, so the container must also be awake.
        const float height = thing->Object().World().place.y;
        return thing->Type() == WorldEntityType::Container && height < 0 && height > -1;
    }));
}

TEST_F(WorldRuntimeTest, WhatTheStoryPutsThereIsSeen)
{
    for (const int chapter : {1, 2}) {
        // Set before the zone is built, because the build decides what the story adds.
        session->Progress.Chapter = chapter;
        Enter("1/12,16:24,10");
        std::vector<WorldEntityType> seen;
        for (const WorldEntity* thing : world->Scene()->Root->FindAll<WorldEntity>()) {
            if (thing->Object().name.starts_with("SelfSpawn"))
                seen.push_back(thing->Type());
        }
        // The vector repeats the type chapter - 1 times: nothing is expected in chapter 1, one
        // patch of dirt in chapter 2.
        EXPECT_EQ(seen, std::vector(chapter - 1, WorldEntityType::Dirt));
    }
}

TEST_F(WorldRuntimeTest, GoodsLieOnTheHillOnWhichTheyWereDropped)
{
    Enter("1/12,16:6,29");
    const int eyes = static_cast<int>(world->Zone()->DefaultCameraZ);
    // The session's height is that of the eyes. Taking the camera's height off leaves the ground,
    // and the scale turns it into units of the scene.
    const float ground = static_cast<float>(session->Place.PositionZ - eyes) / OrvCoordinateConverter::WorldScale;
    // Makes sure that the party stands well up on a hill, or a bag lying at height zero would pass
    // unnoticed.
    EXPECT_GT(ground, 5);
    const auto pile = session->Containers.GroundPile();
    pile->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{72, 3}));
    // Stowing turns the loose pile into bags at the party's place, and spawning then puts the
    // first of them into the scene.
    const auto bags = session->Containers.StowGroundPile(*pile, session->Place.CurrentZone, session->Place.PositionX,
                                                         session->Place.PositionY);
    services.Get<GroundBagService>().Spawn(bags.at(0));
    const auto things = world->Scene()->Root->FindAll<WorldEntity>();
    const auto bag = std::ranges::find(things, WorldEntityType::Bag, &WorldEntity::Type);
    ASSERT_NE(bag, things.end());
    EXPECT_NEAR((*bag)->Object().World().place.y, ground, 0.1f);
}

TEST_F(WorldRuntimeTest, MonstersLookWhereTheyWalk)
{
    Enter("1/12,15:18,20");
    const auto seen = [this] { return world->Scene()->Root->FindAll<RoamingActor>(); };
    EXPECT_FALSE(seen().empty());
    constexpr int face = 0, rightSide = 2, back = 4;
    for (const RoamingActor* const monster : seen()) {
        for (const auto& [turn, side] : {std::pair(0, face), {0xC000, rightSide}, {0x8000, back}}) {
            // Puts the eyes 1000 away in the direction of the heading plus the turn. The cast
            // wraps the sum: 0xC000 + 0x8000 is 0x14000 and becomes 0x4000. Octants are eighths of
            // a circle, so from ahead it is 0, from the right 2 and from behind 4.
            const auto way = MovementMath::StepDelta(static_cast<std::uint16_t>(monster->Pose.Heading + turn), 1000);
            Camera lens = world->Camera()->Lens();
            lens.position = OrvCoordinateConverter::ConvertPosition(static_cast<int>(monster->Pose.X) + way.X,
                                                                    static_cast<int>(monster->Pose.Y) + way.Y, 0);
            world->Camera()->SetLens(lens);
            EXPECT_EQ(monster->Object().Find<CreatureFigure>()->Octant(), side);
        }
    }
}

/// The zone's files say where the ground is.
TEST_F(WorldRuntimeTest, OneWalksWhereTheLandHasGround)
{
    using Sample::Place;
    const auto files = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    for (const char* const start : {"1/10,16:12,14", "2/20,20:10,20"}) {
        Enter(start);
        // Hides the member of the same name, which is why the line reaches it through this.
        ProximityWorld& world = *this->world->Scene()->Collision;
        const Sample::Ground land(*files, session->Place.CurrentZone);
        std::string wrong;
        for (const TileCoordinate& tile : land.Tiles()) {
            for (int cell = 0; cell < 1600; cell++) {
                // The 1600 numbers cover 40 by 40 cells: 83 becomes cell 3,2.
                const Place place{0, tile.X, tile.Y, cell % 40, cell / 40};
                const auto ground = world.From(place.X(), place.Y(), DetailLevel{})->Scan(place.X(), place.Y());
                // Where the scan finds nothing there is no ground to walk on. Mismatches are
                // gathered in a string, so that a failure names the places instead of stopping at
                // the first.
                if ((ground && ProximityWorld::IsWalkableKind(ground->Kind)) != land.IsWalkable(place.X(), place.Y()))
                    wrong += fmt::format("{},{}:{},{} ", tile.X, tile.Y, place.cellX, place.cellY);
            }
        }
        EXPECT_EQ(wrong, "");
    }
}

TEST_F(WorldRuntimeTest, NoSkyShowsBelowTheHills)
{
    Enter("1/10,16:18,8", 0xD000);
    WorldCamera& camera = *world->Camera();
    camera.target = std::make_shared<Target>("view", 200, 100, Target::For::World);
    Camera lens = camera.Lens();
    lens.position.y += 54; // as high as the view rises
    camera.SetLens(lens);
    // A frame has to pass after the camera was moved, so that what follows the camera is in place
    // when the view is drawn.
    Frames(1);
    services.Get<Renderer>().DrawView(camera);
    const Image seen = camera.target->Read();
    // The image starts with its lowest row, so the last pixel is in the top one and shows the sky.
    // The first 200 * 50 pixels are the lower half of the view, where that colour may not occur.
    const Pixel sky = seen.pixels.back();
    EXPECT_EQ(std::count(seen.pixels.begin(), seen.pixels.begin() + 200 * 50, sky), 0);
}

TEST_F(WorldRuntimeTest, TheLandGoesOnBeyondItsLastTile)
{
    Enter("1/10,15:0,20", 0x4000);
    WorldCamera& camera = *world->Camera();
    camera.target = std::make_shared<Target>("view", 200, 100, Target::For::World);
    Camera lens = camera.Lens();
    lens.position.x -= 30; // over the border
    camera.SetLens(lens);
    Frames(1);
    services.Get<Renderer>().DrawView(camera);
    const Image seen = camera.target->Read();
    const auto lowest = std::span(seen.pixels).first(200);
    // Fog would give the lowest row one colour. Fewer than half of its 200 pixels may match the
    // first.
    EXPECT_LT(std::ranges::count(lowest, lowest.front()), 100) << "it isn't fog";
}

TEST_F(WorldRuntimeTest, HillsKeepTheirShapeInAnyWindow)
{
    Enter("1/10,16:18,8");
    const auto shape = [&] {
        Frames(1);
        // The frame in the lambda lets the horizon adapt to the lens. Its width and height may
        // both change with the aspect, but their ratio must stay.
        const Vec3 size = world->Scene()->Environment->Horizon->Object().Scale();
        return size.x / size.y;
    };
    const float before = shape();
    Camera lens = world->Camera()->Lens();
    lens.aspect /= 2;
    world->Camera()->SetLens(lens);
    EXPECT_FLOAT_EQ(shape(), before);
}

TEST_F(WorldRuntimeTest, WhatIsInTheWayIsSeenAtEachLevelOfDetail)
{
    constexpr auto house = WorldEntityType::Building;
    Enter("1/11,15:16,14");
    FilterData filter;
    filter.DetailLevels.resize(FilterData::DetailLevelCount);
    // Switches buildings off at the lowest level and leaves the other levels to the filter's
    // defaults, so whether houses stand depends on the preference alone.
    filter.DetailLevels[0].DrawDistances[static_cast<std::size_t>(house)] = ProximityScan::DisabledThreshold;
    ZoneScene& zone = *world->Scene();
    // The placements are copied before the assignment lets go of the world that holds them. They
    // stay the same, and just the filter differs.
    zone.Collision = std::make_shared<ProximityWorld>(std::vector(zone.Collision->Placements()),
                                                      std::make_shared<FilterData>(filter));
    auto& preferences = services.Get<IPreferencesService>();
    // Applying the preference has to reach the standing zone by itself, as nothing is built anew
    // here.
    const auto houses = [&](DetailLevel level) {
        Preferences chosen = preferences.Current();
        chosen.DetailLevel = level;
        preferences.Apply(chosen);
        return std::ranges::count(WorldEntity::On(services.Get<Scene>()), house, &WorldEntity::Type);
    };
    EXPECT_EQ(houses(DetailLevel::Minimum), 0);
    EXPECT_GT(houses(DetailLevel::Maximum), 0);
    // Once more, because houses that were woken for the higher level have to go to sleep again.
    EXPECT_EQ(houses(DetailLevel::Minimum), 0);
}

TEST_F(WorldRuntimeTest, OnlyTilesNearThePartyAreAwake)
{
    Enter("1/10,16:12,14");
    const auto awake = [&] { return WorldEntity::On(services.Get<Scene>()).size(); };
    const std::size_t here = awake();
    EXPECT_LT(here, world->Scene()->Root->FindAll<WorldEntity>(true).size());
    // Tells whether anything changed: nothing does at the place for which the tiles were already
    // chosen. At 0,0 the party would be far from the land, so its tiles go to sleep.
    EXPECT_FALSE(world->Scene()->Residency.Apply(session->Place.PositionX, session->Place.PositionY));
    EXPECT_TRUE(world->Scene()->Residency.Apply(0, 0));
    EXPECT_LE(awake(), 1u) << "but for what was dropped";
}

/// The palette is too short for the pictures. A dropped bag is built in the same way.
TEST_F(WorldRuntimeTest, WhatCantBeDrawnCostsNobodyTheZone)
{
    Enter("1/10,16:12,14");
    const ZoneScene& zone = *world->Scene();
    // One colour stands in the palette, so pictures that use others can't be made. Building such a
    // thing has to come back empty-handed and must not throw, or one bad picture would end the
    // build of the whole zone.
    const auto damaged = std::make_shared<WorldEntityRenderContext>(
        WorldEntityRenderContext::Needs{.Palette = {Black}, .Resources = services.Share<IResourceProviderService>()});
    int pictures = 0;
    for (const ZoneTableEntry& entry : zone.Models->Table().Entries) {
        if (WorldEntityBuilder::Classify(entry.Dat) != WorldEntityBuilder::WorldEntityKind::Sprite)
            continue;
        pictures++;
        EXPECT_FALSE(WorldEntityBuilder::Build({.Entry = zone.Models->EntryOf(entry.Index)},
                                               {zone.Terrain, zone.Entities}, damaged, zone.Models));
    }
    // Without a single picture in the table the loop would have checked nothing.
    EXPECT_GT(pictures, 0);
}

/// A tree with smaller bounds would vanish at the edge of the view while one sees it. A wood has hundreds of trees.
TEST(TreesOfMods, AreAsLargeAsTheyMayGrowAndShareTheirPicture)
{
    const TestFolder mod;
    std::set<std::shared_ptr<Material>> materials;
    std::filesystem::create_directories(mod / "BMX/Z01SLOT0");
    WriteFile(mod / "BMX/Z01SLOT0/2.png", EncodePng({8, 8, std::vector<Pixel>(64, Pixel{0, 255, 0, 255})}));
    // Lets a tree grow by up to half its size, so its bounds have to be 1 + 0.5 times as wide: a
    // half width of 2 becomes 3.
    WriteFile(mod / "BMX/Z01SLOT0/2.json", R"({"VarySize": 0.5})");
    // Starts a game with these mods and returns the greatest half width among the things that show
    // this one picture. Sleeping trees count too, as the bounds must fit wherever a tree stands.
    const auto largest = [&materials](const std::vector<InstalledMod>& active) {
        HeadlessGame game([&](Services&) { ModLayers::Current().Mods.Active = active; });
        GameSession& session = game.services.Get<GameSession>();
        BeginSampleGame(session);
        session.Place.CurrentZone = 1;
        WorldRuntime& world = game.services.Get<WorldRuntime>();
        game.Finish(world.BuildAsync());
        float width = 0;
        // The set outlives the game of each run. Emptied here, it holds the materials of the last
        // run alone, which is the one with the mod.
        materials.clear();
        for (const WorldEntity* const thing : world.Scene()->Root->FindAll<WorldEntity>(true)) {
            if (!thing->IsSprite ||
                TblMeshConverter::FindSpriteBFace(thing->Entry->Dat)->TextureBitmap != "Z01SLOT0.BMX#2")
                continue;
            const auto* const shown = thing->Object().Find<MeshRenderer>();
            width = std::max(width, shown->mesh->bounds.half.x);
            materials.insert(shown->materials.at(0));
        }
        return width;
    };
    const float old = largest({});
    EXPECT_GT(old, 0);
    EXPECT_FLOAT_EQ(largest({{.Folder = mod}}), old * 1.5f);
    // However many trees there are, they have to share one material.
    EXPECT_EQ(materials.size(), 1u);
}

/// So whoever misses half a village finds out why.
TEST(LandOfMods, TellsWhatItLacks)
{
    const TestFolder mod;
    std::filesystem::create_directories(mod / "WLD");
    // The name carries zone 01 and tile 10,16, where the party is put below. The file lacks things
    // in two ways, two discarded and one of a type that isn't in the table, and each has to be
    // reported with its own number and reason.
    WriteFile(mod / "WLD/T011016.json", R"({"Items": [{"TypeId": 999, "EntityKey": "none"}], "DiscardedItems": 2})");
    // Stands before the game, so that it catches the lines written during the build.
    const LogLines log;
    HeadlessGame game([&](Services&) { ModLayers::Current().Mods.Active = {{.Folder = mod}}; });
    BeginSampleGame(game.services.Get<GameSession>());
    StandAt(game.services.Get<GameSession>(), "1/10,16:12,14");
    game.Finish(game.services.Get<WorldRuntime>().BuildAsync());
    EXPECT_NE(log.Text().find("Z01 is read without 2 of its things: They lie far"), std::string::npos);
    EXPECT_NE(log.Text().find("Z01 is read without 1 of its things: Its table"), std::string::npos);
}

} // namespace Quillmere
