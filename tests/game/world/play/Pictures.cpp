/*
 * Checks where the flat pictures of zone 1 can be clicked, in which planes they stand and which
 * textures they get. The fixture is itself a headless game: it activates mods, builds the zone and
 * fixes the camera, in that order. Click tests move things of the zone before the camera, project
 * a point of the world onto the screen and compare the name of what is picked there. Texture tests
 * ask the context of the scene for a picture by its key and look at its size, filter or pixels.
 */
#include "engine/base/Files.hpp"
#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "game/assets/overrides/HdFrame.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"
#include "game/world/model/scene/BillboardSprite.hpp"
#include "game/world/model/scene/WorldEntity.hpp"
#include "game/world/model/scene/WorldEntityRenderContext.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/WorldPicker.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "sample/world/Place.hpp"
#include "tests/support/HeadlessGame.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

/// Things that are pictures, far away from all else.
class PicturesTest : public testing::Test, public HeadlessGame {
protected:
    // The mods are made active in the set-up callback, because the zone is built further down in
    // this same constructor and has to find them by then.
    explicit PicturesTest(const std::vector<InstalledMod>& mods = {})
        : HeadlessGame([&](Services&) { ModLayers::Current().Mods.Active = mods; })
    {
        GameSession& session = services.Get<GameSession>();
        BeginSampleGame(session);
        session.Place.CurrentZone = 1;
        Finish(world.BuildAsync());
        // Works on a copy of the lens, so that what isn't set here, such as the aspect, stays as
        // the build left it. Looking along z is what lets Put place things by adding to eye.z.
        Camera lens = world.Camera()->Lens();
        lens.position = eye;
        lens.rotation = Quaternion::FromDegrees({0, 0, 0}); // along z
        world.Camera()->SetLens(lens);
    }

    /// Puts a thing of this kind so far ahead of the eyes.
    SceneObject& Put(std::string_view name, float ahead)
    {
        // Includes sleeping things, as tiles away from the party are asleep. The name must occur
        // in the zone, and the first thing that bears it is taken.
        const auto things = world.Scene()->Root->FindAll<WorldEntity>(true);
        SceneObject& object = (*std::ranges::find(things, name, &WorldEntity::Name))->Object();
        // An active thing under a sleeping parent stays out of sight, so its parents are woken
        // too.
        for (SceneObject* each = &object; each; each = each->Parent())
            each->SetActive(true);
        object.SetWorldPosition({eye.x, 0, eye.z + ahead});
        // Comes after the move, since the picture turns towards the camera from where it now
        // stands.
        object.Find<BillboardSprite>()->Face(*world.Camera());
        return object;
    }
    // Picks through the screen point of the place, so the result is whatever the ray meets there
    // and not necessarily the thing that was aimed at. The place has to lie before the camera. An
    // empty name means that nothing was hit.
    std::string ClickedAt(Vec3 place)
    {
        const WorldPicker picker(*world.Camera(), services.Get<WorldViewport>(), {0, 0, 1600, 1200});
        const auto* const thing = picker.Pick<WorldEntity>(*picker.ScreenPointOf(place));
        return thing ? thing->Name() : "";
    }

    static constexpr Vec3 eye{1000, 5, 1000};
    // The game is a base class, so its services exist before this member takes the world from
    // them.
    WorldRuntime& world = services.Get<WorldRuntime>();
};

std::vector<Pixel> Green(int size)
{
    return std::vector<Pixel>(static_cast<std::size_t>(size * size), Pixel{0, 255, 0, 255});
}

/// A mod with larger pictures on walls, of which one colour set has its own.
class FinerPicturesTest : public PicturesTest {
protected:
    FinerPicturesTest() : PicturesTest({{.Folder = Mod()}}) {}

    // Static, because it is called for the base constructor, before this object has members. The
    // folder is kept in a static as well and so outlives the single tests. The two sizes, 8 and 4,
    // let a test tell which of the sets a picture came from.
    static Path Mod()
    {
        static const TestFolder mod;
        for (const auto& [set, size] : {std::pair("BMX/Z01SLOT0", 8), {"BMX/Z01SLOT0_CS2", 4}}) {
            std::filesystem::create_directories(mod / set);
            WriteFile(mod / set / "2.png", EncodePng({size, size, Green(size)}));
            WriteFile(mod / set / "2.json", R"({"Width": 2})");
        }
        return mod;
    }
};

} // namespace

TEST_F(PicturesTest, AreClickedWhereTheyAreDrawn)
{
    SceneObject& well = Put("well", 12);
    const Vec3 middle = well.World().Point({0, 0.5f, 0});
    // With a width of 4, half is 2: the first click lands 1.9 from the middle and hits, the second
    // 2.2 from it and misses.
    const float half = well.Scale().x / 2;
    EXPECT_EQ(ClickedAt(middle + Vec3{0.95f * half, 0, 0}), "well");
    EXPECT_EQ(ClickedAt(middle + Vec3{1.1f * half, 0, 0}), "");

    // Now the well is at 32 and the ashes at 30. Both lie under the same screen point, and the
    // nearer has to win.
    well.SetWorldPosition({eye.x, 0, eye.z + 32});
    SceneObject& ashes = Put("ashes", 30);
    EXPECT_EQ(ClickedAt(ashes.World().Point({0, 0.2f, 0})), "ashes") << "they lie before the well";
}

/// In one plane, rounding would choose line by line which of them is seen.
TEST_F(PicturesTest, AHouseBehindOnesBackLetsOneClickOnTheSky)
{
    const auto things = world.Scene()->Root->FindAll<WorldEntity>(true);
    SceneObject& house = (*std::ranges::find(things, "cottage", &WorldEntity::Name))->Object();
    for (SceneObject* each = &house; each; each = each->Parent())
        each->SetActive(true);
    const Box box = house.Find<ClickBox>()->box;
    house.SetWorldRotation({});
    // With the rotation cleared, the box ends at place + centre + half, which comes to eye.z +
    // 0.1. So almost the whole house is behind the eyes, and a click ahead and upwards must not
    // count as a hit on it.
    house.SetWorldPosition({eye.x - box.centre.x, 0, eye.z - box.centre.z - box.half.z + 0.1f}); // under its eaves
    EXPECT_EQ(ClickedAt(eye + Vec3{0, 2, 10}), "");
}

TEST_F(PicturesTest, LieInPlanesOfTheirOwn)
{
    SceneObject &well = Put("well", 12), &ashes = Put("ashes", 12);
    well.SetWorldPosition(well.World().place + Vec3{3, 0, 0}); // a cell of a fight
    // Both were put at the same spot, so a gap between their planes comes from Face. Projecting
    // the difference onto the normal of the ashes leaves out the part that runs along their plane.
    const Vec3 apart = well.World().place - ashes.World().place;
    EXPECT_GT(std::abs(Dot(apart, Normalized(ashes.World().z))), 0.02f);
}

TEST_F(PicturesTest, AreClickedUnderTheSailsOfAMill)
{
    const auto at = Sample::Place::Parse("1/10,15:15,15", "test");
    const Vec3 place = OrvCoordinateConverter::ConvertPosition(at.X(), at.Y(), 0);
    for (const WorldEntity* const thing : world.Scene()->Root->FindAll<WorldEntity>(true)) {
        // Unlike Put this leaves things where they stand and wakes those within 17 of the mill,
        // since the test is about how they overlap.
        if (Length(thing->Object().World().place - place) < 17)
            for (SceneObject* each = &thing->Object(); each; each = each->Parent())
                each->SetActive(true);
    }
    Camera lens = world.Camera()->Lens();
    // The camera still looks along z, so the mill is 30 ahead. A click low in the middle has to
    // reach the stump, one high at the side the mill.
    lens.position = place + Vec3{0, 5, -30};
    world.Camera()->SetLens(lens);
    Frames(1);
    EXPECT_EQ(ClickedAt(place + Vec3{0, 1, 0}), "stump");
    EXPECT_EQ(ClickedAt(place + Vec3{15, 6, 0}), "mill");
}

TEST_F(PicturesTest, ArentClickedThroughAHill)
{
    SceneObject& well = Put("well", 300);
    // The grass is nearer than the well and still lets the click through to it. This also shows
    // that the well can be hit before a hill is put between.
    EXPECT_EQ(ClickedAt(Put("grass", 290).World().Point({0, 0.2f, 0})), "well");
    const auto things = world.Scene()->Root->FindAll<WorldEntity>(true);
    for (const std::string_view name : {"slope", "hill"}) { // one can walk on the first
        SceneObject& hill = (*std::ranges::find(things, name, &WorldEntity::Name))->Object();
        for (SceneObject* each = &hill; each; each = each->Parent())
            each->SetActive(true);
        hill.SetWorldPosition({eye.x, 0, eye.z + 150});
        hill.SetWorldRotation({});
        EXPECT_EQ(ClickedAt(well.World().Point({0, 0.5f, 0})), "") << name;
        // Sleeps again, or the first hill would go on blocking the click while the second is
        // tried.
        hill.SetActive(false);
    }
}

TEST_F(FinerPicturesTest, AreFoundByNamesWithAndWithoutAnEnding)
{
    // A width of 8 means the common set, 4 the colour set with its own picture. CS3 has none and
    // falls back to the common one, and a key without a picture number finds nothing, which counts
    // as 0.
    for (const auto& [key, width] : {std::pair("Z01SLOT0.BMX#2", 8),
                                     {"Z01SLOT0#2", 8},
                                     {"Z01SLOT0_CS2.BMX#2", 4},
                                     {"Z01SLOT0_CS2#2", 4},
                                     {"Z01SLOT0_CS3#2", 8},
                                     {"Z01SLOT0", 0}}) {
        const auto frame = world.Scene()->Context->LoadHdFrame(key);
        EXPECT_EQ(frame ? frame->Base->Width() : 0, width) << key;
    }
}

TEST_F(PicturesTest, PenZeroLeavesHolesOnlyWhereAPictureHasOpenings)
{
    const auto hasHoles = [&](const char* key) {
        const auto materials = world.Scene()->Context->MaterialsFor({{.TextureKey = key}});
        const auto picture = std::get<TexturePtr>(*materials.at(0)->Find(Name("_MainTex")));
        // One fully transparent pixel is enough to count as a hole.
        return std::ranges::any_of(picture->Pixels().pixels, [](const Pixel& pixel) { return pixel.a == 0; });
    };
    EXPECT_FALSE(hasHoles("Z01SLOT1.BMX#3")) << "a wall with moss";
    EXPECT_TRUE(hasHoles("Z01SLOT1.BMX#13")) << "an awning";
    EXPECT_TRUE(hasHoles("Z02SLOT0.BMX#16")) << "a wall with a doorway in its middle";
}

TEST_F(FinerPicturesTest, HaveHardPixelsOnWalls)
{
    const auto materials = world.Scene()->Context->MaterialsFor({{.TextureKey = "Z01SLOT0.BMX#2"}});
    const Value* const picture = materials.at(0)->Find(Name("_MainTex"));
    EXPECT_EQ(std::get<TexturePtr>(*picture)->Kind().filter, Filter::Point);
    // The mod's picture is 8 wide, so this makes sure that the filter was read from that one.
    EXPECT_EQ(std::get<TexturePtr>(*picture)->Width(), 8);
}

} // namespace Quillmere
