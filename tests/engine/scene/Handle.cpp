/*
 * Checks that handles to an object, a component or a bare interface turn empty once the scene
 * destroys their target, and that an old handle never shows a later object. Destroying and freeing
 * are separate steps here, and the second test runs a frame for the freeing.
 */
#include "engine/scene/Handle.hpp"

#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
class IScreen {
public:
    virtual ~IScreen() = default;
};
class Map : public Component, public IScreen {};
} // namespace

TEST(Handle, ReadsAsAbsentOnceDestroyed)
{
    Scene scene(FrameLoop::Current());
    SceneObject& object = scene.Create("object");
    Map& map = object.Add<Map>();
    const Handle<SceneObject> toObject = &object;
    const Handle<Map> toComponent = &map;
    const Handle<IScreen> toInterface = &map;
    const CancelToken life = map.Life();
    EXPECT_EQ(toInterface.Get(), &map);
    scene.Destroy(&object);
    // The handle made from &map only now reads as absent too; map is still in memory, because no
    // frame has run since Destroy.
    EXPECT_FALSE(toObject || toComponent || toInterface || Handle<Map>(&map) || Handle<Map>());
    EXPECT_TRUE(life.IsCancelled() && map.Life().IsCancelled());
    EXPECT_THROW(toObject->SetActive(true), Errors::InvalidOperation);
    IScreen ofNoScene;
    EXPECT_THROW(Handle<IScreen>{&ofNoScene}, Errors::Argument);
}

TEST(Handle, IsNotTakenInByWhoeverComesToTheSamePlace)
{
    Scene scene(FrameLoop::Current());
    std::vector<Handle<SceneObject>> old;
    for (int i = 0; i < 50; ++i) {
        SceneObject& object = scene.Create("object");
        EXPECT_TRUE(std::ranges::none_of(old, [](const auto& handle) { return handle.Get(); }));
        old.emplace_back(&object);
        scene.Destroy(&object);
        // The frame frees the object, so the next one may get the same address.
        TestLoop().Frames(1);
    }
}
