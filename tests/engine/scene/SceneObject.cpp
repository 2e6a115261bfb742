/*
 * Checks how components are found by type in a tree of objects, and how places and turns pass from
 * parent to child. Searches work for base classes and for interfaces that are no components, and
 * they skip inactive branches unless told otherwise. The transform tests use mirrored and turned
 * parents, where the order of scaling, turning and moving shows in the result.
 */
#include "engine/scene/SceneObject.hpp"

#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
class IClickable {
public:
    virtual ~IClickable() = default;
};
class Openable : public Component {};
class Door : public Openable, public IClickable {};
class Chest : public Component, public IClickable {};

class SceneObjectTest : public testing::Test {
protected:
    Scene scene{FrameLoop::Current()};
};

// Compares each axis by itself, so two points may lie a little further apart than most in a
// straight line.
void ExpectNear(Vec3 a, Vec3 b, float most)
{
    EXPECT_NEAR(a.x, b.x, most);
    EXPECT_NEAR(a.y, b.y, most);
    EXPECT_NEAR(a.z, b.z, most);
}
} // namespace

TEST_F(SceneObjectTest, SearchesAndInactiveBranches)
{
    SceneObject& zone = scene.Create("zone");
    // house comes before the chest among the children of zone, but the outer chest component is
    // added before those in room. That is why the two searches below give different orders.
    SceneObject& house = scene.Create("house", &zone);
    Chest& outside = scene.Create("chest", &zone).Add<Chest>();
    SceneObject& room = scene.Create("room", &house);
    Chest& inside = room.Add<Chest>();
    Door& door = room.Add<Door>();

    EXPECT_EQ(house.Parent(), &zone);
    EXPECT_EQ(zone.Parent(), nullptr);
    using Found = std::vector<IClickable*>;
    EXPECT_EQ(zone.FindAll<IClickable>(), (Found{&inside, &door, &outside})); // depth first
    EXPECT_EQ(scene.All<IClickable>(), (Found{&outside, &inside, &door}));    // in order of creation
    EXPECT_EQ(room.Find<Openable>(), &door);
    EXPECT_EQ(house.Find<Openable>(), nullptr);
    // The new object has no component of its own; the search goes up and finds the door in room.
    EXPECT_EQ(scene.Create("handle", &room).FindInParents<Openable>(), &door);

    house.SetActive(false);
    EXPECT_EQ(zone.FindAll<IClickable>(), (Found{&outside}));
    EXPECT_EQ(scene.All<IClickable>(), (Found{&outside}));
    EXPECT_TRUE(room.FindAll<IClickable>().empty());
    EXPECT_EQ(zone.FindAll<IClickable>(true).size(), 3U);
    EXPECT_EQ(scene.All<IClickable>(true).size(), 3U);
    EXPECT_EQ(room.Find<IClickable>(), &inside); // on the object itself it doesn't matter

    scene.Destroy(&room);
    EXPECT_EQ(zone.FindAll<IClickable>(true), (Found{&outside}));
    EXPECT_TRUE(house.Children().empty());
    for (int i = 0; i < 10; ++i)
        scene.Create("plate", &house);
    // Each Destroy takes a plate out of the children while the loop is still running over them,
    // and the loop must reach all ten all the same.
    for (const auto& plate : house.Children()) {
        scene.Destroy(plate.get());
        EXPECT_TRUE(house.FindAll<Door>(true).empty()); // looks at those that are left
    }
    EXPECT_TRUE(house.Children().empty());

    // Holds the object beyond FreeDestroyed, so that it can still be asked. The cast is needed
    // because shared_from_this gives a pointer to a base class.
    const auto knob = std::static_pointer_cast<SceneObject>(scene.Create("knob", &zone).shared_from_this());
    scene.Destroy(&zone);
    scene.FreeDestroyed();
    EXPECT_FALSE(knob->IsActive());
}

TEST_F(SceneObjectTest, PointsThroughMirroredAndTurnedParentsFarOut)
{
    SceneObject& zone = scene.Create("zone");
    zone.SetPosition({41'000, 0, -41'000});
    SceneObject& sprite = scene.Create("sprite", &zone);
    sprite.SetPosition({8, 0, 4});
    sprite.SetRotation(Quaternion::FromDegrees({0, 90, 0}));
    sprite.SetScale({-2, 1, 1}); // mirrored
    SceneObject& hand = scene.Create("hand", &sprite);
    hand.SetPosition({1, 2, 3});

    // Mirrored: -2, 2, 3. Turned by 90 degrees about y, z points along x and x against z: 3, 2, 2.
    ExpectNear(hand.World().place, {41'011, 2, -40'994}, 0.01f);
    // Without the far offset only the sprite's place is added: 3 + 8, 2 + 0 and 2 + 4. A 32-bit
    // float near 41,000 has steps of about 0.004, hence the wider bound above.
    zone.SetPosition({0, 0, 0});
    ExpectNear(hand.World().place, {11, 2, 6}, 1e-5f);
    // A direction takes scale and turn but no place: x becomes -2 by the mirroring, and the turn
    // makes that 2 along z. The length of 2 stays.
    ExpectNear(hand.World().Direction({1, 0, 0}), {0, 0, 2}, 1e-5f);
}

TEST_F(SceneObjectTest, WorldPlaceAndTurnCanBeSet)
{
    SceneObject& parent = scene.Create("parent");
    parent.SetPosition({10, 0, 0});
    parent.SetRotation(Quaternion::FromDegrees({0, 90, 0}));
    parent.SetScale({-1, 1, 1});
    SceneObject& sprite = scene.Create("sprite", &parent);
    // The parent has to be undone: less its place 1, 2, 3 remains, turned back -3, 2, 1, and
    // mirrored back 3, 2, 1 as the local place.
    sprite.SetWorldPosition({11, 2, 3});
    sprite.SetWorldRotation(Quaternion::Looking({1, 0, 1}));
    ExpectNear(sprite.World().place, {11, 2, 3}, 1e-5f);
    ExpectNear(sprite.World().z, Normalized(Vec3{1, 0, 1}), 1e-5f);
    // The parent's mirroring can't be expressed as a turn, so the rotation is checked apart from
    // the axis in World().
    ExpectNear(sprite.WorldRotation() * Vec3{0, 0, 1}, Normalized(Vec3{1, 0, 1}), 1e-5f);
}
