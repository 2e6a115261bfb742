#include "engine/scene/Scene.hpp"

#include "engine/tasks/FrameLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
class Counter : public Component {
public:
    void Update() override { ++updates; }

    int updates = 0;
};
} // namespace

TEST(Scene, UpdatesWhatIsActive)
{
    Scene scene(FrameLoop::Current());
    SceneObject& object = scene.Create("object");
    const Handle counter = &object.Add<Counter>();
    FrameLoop::Current().Frame(0.1);
    object.SetActive(false);
    FrameLoop::Current().Frame(0.1);
    EXPECT_EQ(counter->updates, 1);
    scene.Destroy(&object);
    EXPECT_FALSE(counter);
}
