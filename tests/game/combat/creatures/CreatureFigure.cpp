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
    const auto quad = TblSpriteConverter::CreateAnchoredQuad(0.2f, 1, 0); // a figure on one leg
    const auto isClickedAt = [&](float x) {
        return HitBox({{x, 5, -20}, {0, 0, 1}}, object.World(), object.Find<ClickBox>()->box, 100).has_value();
    };
    for (const float side : {1.f, -1.f}) { // mirrored, it stands on the other one
        figure.Show({quad, nullptr, {side * 10, 10, 10}, quad->VertexBounds()});
        EXPECT_TRUE(isClickedAt(side * 7)) << side;
        EXPECT_FALSE(isClickedAt(side * -7)) << side;
    }
}

/// Has the same picture for all that it does, if any.
struct SimpleLook : CreatureLook {
    std::size_t Pictures = 0;

    explicit SimpleLook(std::size_t pictures) : CreatureLook(nullptr), Pictures(pictures) {}

    Frame FrameFor(bool isDown, int, const CreatureGait&) const override
    {
        return {.Kind = isDown ? CreatureAnimationKind::Death : CreatureAnimationKind::Idle};
    }
    void Advance(CreatureGait&, int) const override {}
    int StepsPerCell(int) const override { return 1; }
    int IdleTicks(const CreatureGait&, int, std::uint32_t, bool) const override { return 1; }
    std::vector<Frame> RunOf(CreatureAnimationKind kind, int) const override
    {
        return std::vector(Pictures, Frame{.Kind = kind});
    }
    int RunTicks(CreatureAnimationKind, int, std::size_t, std::uint32_t) const override { return 1; }
    Task<std::optional<Picture>> MakeAsync(Frame) override
    {
        co_return Picture{TblSpriteConverter::CreateAnchoredQuad(1, 1, 0), nullptr, {1, 1, 1}};
    }
};

/// Beats its wings: they are down on each second picture.
struct Moth final : SimpleLook {
    Moth() : SimpleLook(1) {}

    Frame FrameFor(bool, int, const CreatureGait& gait) const override { return {.Index = gait.Frame}; }
    void Advance(CreatureGait& gait, int) const override { gait.Frame = 1 - gait.Frame; }
    Task<std::optional<Picture>> MakeAsync(Frame frame) override
    {
        const auto quad = TblSpriteConverter::CreateAnchoredQuad(0.5f, 1, 0);
        co_return Picture{quad, nullptr, {frame.Index == 0 ? 10.f : 4.f, 5, 5}, quad->VertexBounds()};
    }
};

TEST(CreatureFigure, IsClickedByItsWingTipsWhileTheyBeat)
{
    Scene scene(FrameLoop::Current());
    SceneObject& object = scene.Create("moth");
    object.Add<MeshRenderer>();
    const Box& clicked = object.Add<ClickBox>().box;
    auto& figure = object.Add<CreatureFigure>(std::make_shared<Moth>(), nullptr);
    for (int beat = 0; beat < 4; beat++, figure.Advance()) {
        FrameLoop::Current().Frame(0.1);
        EXPECT_TRUE(HitBox({{4, 2, -20}, {0, 0, 1}}, object.World(), clicked, 100)) << beat;
        EXPECT_FALSE(HitBox({{6, 2, -20}, {0, 0, 1}}, object.World(), clicked, 100)) << beat;
    }
}

TEST(CreatureFigure, LosesTheColourOfTheHitWhenItFallsHoweverFewPicturesThatHas)
{
    for (const std::size_t pictures : {0, 1, 2}) {
        Scene scene(FrameLoop::Current());
        SceneObject& object = scene.Create("figure");
        object.Add<MeshRenderer>();
        object.Add<ClickBox>();
        auto& figure = object.Add<CreatureFigure>(std::make_shared<SimpleLook>(pictures), nullptr);
        figure.ShowHit(1);
        FrameLoop::Current().Finish(figure.PlayAsync(CreatureAnimationKind::Death));
        figure.EndPlay();
        figure.IsDown = true;
        EXPECT_EQ(figure.HitRung, 0) << pictures;
    }
}

} // namespace Quillmere
