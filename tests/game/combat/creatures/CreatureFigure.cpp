/*
 * Checks two things about a creature's figure on the board: that its click box stays put whatever
 * picture is shown, and that the colour of a hit is gone once it has fallen. Small looks made up
 * here stand in for real art. The figure asks its look for frames and pictures, the frame loop
 * moves it on, and the tests then read the box or the hit's state.
 */
#include "game/combat/creatures/CreatureFigure.hpp"

#include "engine/graphics/ClickBox.hpp"
#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/world/model/meshes/TblSpriteConverter.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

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
        // With Pictures at 0 the run is empty, which is how the second test gets an animation that
        // has nothing to show.
        return std::vector(Pictures, Frame{.Kind = kind});
    }
    int RunTicks(CreatureAnimationKind, int, std::size_t, std::uint32_t) const override { return 1; }
    std::optional<Picture> Make(Frame) override
    {
        return Picture{TblSpriteConverter::CreateAnchoredQuad(1, 1, 0), nullptr, {}};
    }
};

/// Stands on one leg, and stretches the other one on each second picture. Its blow is drawn from another side.
struct Heron final : SimpleLook {
    bool IsMirrored;
    explicit Heron(bool isMirrored) : SimpleLook(1), IsMirrored(isMirrored) {}

    Frame FrameFor(bool, int, const CreatureGait& gait) const override
    {
        return {.Index = gait.Frame, .IsMirrored = IsMirrored};
    }
    // Flips between 0 and 1, so every second step brings the stretched leg.
    void Advance(CreatureGait& gait, int) const override { gait.Frame = 1 - gait.Frame; }
    std::vector<Frame> RunOf(CreatureAnimationKind kind, int) const override
    {
        // The blow has the opposite mirroring of the standing bird, so a box that followed the
        // frame shown would jump to the other side.
        if (kind == CreatureAnimationKind::Swing)
            return {{.Kind = kind, .Index = 1, .IsMirrored = !IsMirrored}};
        // Lists both pictures, the narrow and the wide one, so the figure can learn from the run
        // how far the bird ever reaches.
        return {FrameFor(false, 0, {0}), FrameFor(false, 0, {1})};
    }
    std::optional<Picture> Make(Frame frame) override
    {
        const auto quad = TblSpriteConverter::CreateAnchoredQuad(frame.Index == 0 ? 0.2f : 0.5f, 1, 0);
        // The bounds come from the quad itself and therefore differ between the two pictures.
        return Picture{quad, nullptr, quad->VertexBounds()};
    }
};

TEST(CreatureFigure, IsClickedWhereItStandsWhateverItsLegsDo)
{
    // The second pass uses a mirrored bird and turns the x of each click round as well, so the
    // same numbers hold for both.
    for (const float side : {1.f, -1.f}) {
        Scene scene(FrameLoop::Current());
        SceneObject& object = scene.Create("heron");
        object.Add<MeshRenderer>();
        // Kept as a reference, so the checks below see the box as it is at that time and not as it
        // was when it was added.
        const Box& clicked = object.Add<ClickBox>().box;
        auto& figure = object.Add<CreatureFigure>(std::make_shared<Heron>(side < 0), nullptr);
        const auto isClickedAt = [&](float x) {
            // The ray starts at z = -20 and runs straight along z at half height, so x alone
            // decides whether it hits.
            return HitBox({{side * x, 0.5f, -20}, {0, 0, 1}}, object.World(), clicked, 100).has_value();
        };
        // Four rounds show both pictures twice. A frame is run before each check, and the figure
        // advances after it.
        for (int picture = 0; picture < 4; picture++, figure.Advance()) {
            FrameLoop::Current().Frame(0.1);
            EXPECT_TRUE(isClickedAt(0.7f) && isClickedAt(-0.4f)) << picture;
            EXPECT_FALSE(isClickedAt(-0.6f)) << picture;
        }
        const Task<> blow = figure.PlayAsync(CreatureAnimationKind::Swing);
        // The blow is not run to its end, only a short frame into it, because the box matters
        // while it plays.
        FrameLoop::Current().Frame(0.01);
        EXPECT_TRUE(isClickedAt(-0.4f));
        EXPECT_FALSE(isClickedAt(-0.6f)) << "there would be the leg if the bird were mirrored";
    }
}

TEST(CreatureFigure, LosesTheColourOfTheHitWhenItFallsHoweverFewPicturesThatHas)
{
    // No picture, a single one and several: the colour may not depend on a picture being there to
    // clear it.
    for (const std::size_t pictures : {0, 1, 2}) {
        Scene scene(FrameLoop::Current());
        SceneObject& object = scene.Create("figure");
        object.Add<MeshRenderer>();
        object.Add<ClickBox>();
        auto& figure = object.Add<CreatureFigure>(std::make_shared<SimpleLook>(pictures), nullptr);
        figure.ShowHit(1);
        // Runs the frame loop until the death has played; the play is then ended and the figure
        // marked as down before the colour is looked at.
        FrameLoop::Current().Finish(figure.PlayAsync(CreatureAnimationKind::Death));
        figure.EndPlay();
        figure.IsDown = true;
        EXPECT_EQ(figure.HitRung(), 0) << pictures;
    }
}

} // namespace Quillmere
