#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "sample/art/Pens.hpp"

namespace Quillmere::Sample {

/// What a face shows: a picture of its zone, or without one the shade of a ramp that fits the face's slope.
struct Skin {
    int picture = -1;
    Ramp ramp;
    bool hasLitGlass = false; // the picture shows two windows
    bool isOutline = false;   // only the edges are seen
};

/// A picture that always faces the viewer. The middle of its lower edge stands on the ground.
struct StandingPicture {
    int number = 0;
    int width = 0, height = 0; // old pixels
    float high = 0;            // height in world units
    int foot = 3;              // rows of the picture below the place where it stands
};

/// Where a piece lies, and how far it is turned anticlockwise.
struct Spot {
    Vec3 place;
    float degrees = 0;

    Vec3 operator()(Vec3) const;
    /// Applies b first, then a.
    friend Spot operator*(const Spot& a, const Spot& b) { return {a(b.place), a.degrees + b.degrees}; }
};

/// Builds a model of a zone's table out of simple pieces.
///
/// x is to the right, y ahead, z up, in world units: a cell is 1600 wide and a person 420 high. The front of a thing
/// looks towards -y. Corners go round clockwise, as one sees them; a picture's first corner is its upper left.
class Model {
public:
    /// Moves and turns the pieces that are added from now on.
    Spot spot;

    /// Pieces from now on belong to the next picture of an animation.
    void NextFrame();

    void Face(std::span<const Vec3> corners, const Skin&, bool bothSides = false);
    /// A wall with several skins side by side, in so many rows.
    void Wall(const std::array<Vec3, 4>& corners, std::span<const Skin>, int rows = 1, bool bothSides = false);
    void Box(Vec3 low, Vec3 high, const Skin&);
    void Beam(Vec3 from, Vec3 to, float thick, const Skin&);
    /// A round beam whose ends may differ in thickness; an end of 0 is pointed.
    void Log(Vec3 from, Vec3 to, float thick, float thin, const Skin&);
    void Stand(const StandingPicture&);

    /// Says which ground the model is or covers: a convex outline, anticlockwise, whose corners lie in one plane.
    void Cover(std::span<const Vec3> outline);

    /// The finished model, without its name and kind.
    ZoneTableEntry Finish();

private:
    /// A mesh with room for so many more corners.
    MeshRecord& MeshFor(std::size_t corners);
    /// Adds the light that shines from two windows by night.
    void LightWindows(std::span<const Vec3> corners);
    int VertexAt(std::vector<Position3DInt>& pool, Vec3);

    ZoneTableEntry _entry{.Dat = {.VertexScale = Scale, .Lods = {{}}}};
    int _frame = -1; // -1: the model isn't animated

    static constexpr int Scale = 2; // a power of two: files keep a quarter of all coordinates
};

} // namespace Quillmere::Sample
