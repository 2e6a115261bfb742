#include "game/combat/creatures/CreatureFigure.hpp"

#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/world/model/meshes/TblSpriteConverter.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

TEST(CreatureFigure, IsClickedWhereItsPictureIs)
{
    Scene scene(FrameLoop::Current());
    SceneObject& object = scene.Create("figure");
    object.Add<MeshRenderer>();
    object.Add<ClickBox>();
    auto& figure = object.Add<CreatureFigure>(nullptr, nullptr);
    const auto quad = TblSpriteConverter::CreateAnchoredQuad(0.2f, 1, 0); // it stands on one leg
    const auto isClickedAt = [&](float x) { return FirstClickBox(scene, {{x, 5, -20}, {0, 0, 1}}, 100) != nullptr; };
    for (const float side : {1.f, -1.f}) { // mirrored, it stands on the other one
        figure.Show({quad, nullptr, {side * 10, 10, 10}});
        EXPECT_TRUE(isClickedAt(side * 7)) << side;
        EXPECT_FALSE(isClickedAt(side * -7)) << side;
    }
}

} // namespace Quillmere
