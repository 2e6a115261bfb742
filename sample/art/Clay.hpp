#pragma once

#include "sample/art/Pens.hpp"

#include "engine/base/Geometry.hpp"

namespace Quillmere::Sample {

/// The surface of a piece of clay.
struct Glaze {
    Ramp ramp;
    float lift = 0;  // how much lighter the surface is everywhere
    float shine = 0; // a bright spot where the light falls straight on it

    Glaze(Pen dark, Pen light) : ramp{dark, light} {}
    Glaze(Ramp from, float lifted = 0, float shining = 0) : ramp(from), lift(lifted), shine(shining) {}
};

/// The side from which a model is looked at, and its light.
struct View {
    Vec2 foot;        // where the model's origin lies in the picture
    float scale = 10; // old pixels a unit, downwards; across it is a fifth more, since old pixels are tall
    float turn = 0;   // degrees: 0 looks at us, 90 to the right
    float tilt = 7;   // degrees by which we look down on it
    Pen outline = Pens::Outline;
    Vec3 light{-0.55f, 0.75f, 0.6f}; // where the light comes from: the upper left, for nearly everything
};

/// A model made of soft lumps, from which pictures are drawn. Lumps with the same ramp melt into each other.
///
/// x runs to the right, y up and z towards us.
class Clay {
public:
    Clay& Ball(Vec3 centre, Vec3 radii, Glaze, const Quaternion& turned = {});
    Clay& Ball(Vec3 centre, float radius, Glaze glaze) { return Ball(centre, {radius, radius, radius}, glaze); }
    /// A rounded stick from a point to another, each end with its own thickness.
    Clay& Limb(Vec3 from, Vec3 to, float thick, float thin, Glaze);
    Clay& Add(const Clay&, const Affine& moved = {});

    float Lowest() const;

    /// Draws the model over what is there.
    void DrawOn(Picture&, const View&) const;

private:
    struct Lump {
        Affine shape; // leads from a ball of radius 1 to the lump
        Glaze glaze;
    };

    std::vector<Lump> _lumps;
};

} // namespace Quillmere::Sample
