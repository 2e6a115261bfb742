#pragma once

#include "engine/base/Geometry.hpp"
#include "game/records/world/ZoneTable.hpp"
#include "sample/art/Pens.hpp"

namespace Quillmere::Sample {

/// What a face shows: a picture of its zone, or else the shade of a ramp that its slope calls for.
struct Skin {
    int picture = -1;
    Ramp ramp;
    bool hasLitGlass = false; // the picture is that of two windows
};

/// A picture that always faces the viewer, and stands on the middle of its lower edge.
struct StandingPicture {
    int number = 0;
    int width = 0, height = 0; // old pixels
    float high = 0;            // world units
    int foot = 3;              // so many rows lie below the place where it stands
};

/// Where a piece lies, and how far it is turned anticlockwise.
struct Spot {
    Vec3 place;
    float degrees = 0;

    Vec3 operator()(Vec3) const;
    /// First b, then a.
    friend Spot operator*(const Spot& a, const Spot& b) { return {a(b.place), a.degrees + b.degrees}; }
};

/// Builds a model of a zone's table out of simple pieces.
///
/// x is to the right, y ahead, z up, in world units: a cell is 1600 wide and a person 420 high. The front of a thing
/// looks towards -y. Corners go round clockwise, as one sees them; a picture's first corner is its upper left.
class Model {
public:
    /// Where pieces lie from now on.
    Spot spot;

    /// Pieces from now on belong to the next picture of an animation.
    void NextFrame();

    void Face(std::span<const Vec3> corners, const Skin&, bool bothSides = false);
    /// Several skins side by side, in so many rows.
    void Wall(const std::array<Vec3, 4>& corners, std::span<const Skin>, int rows = 1, bool bothSides = false);
    void Box(Vec3 low, Vec3 high, const Skin&);
    void Beam(Vec3 from, Vec3 to, float thick, const Skin&);
    /// A round one, whose ends may differ; at 0 it is pointed.
    void Log(Vec3 from, Vec3 to, float thick, float thin, const Skin&);
    void Stand(const StandingPicture&);

    /// Ground that the model brings with it, or covers: a convex outline, anticlockwise, whose corners lie in one
    /// plane.
    void Cover(std::span<const Vec3> outline);

    /// The finished model, without its name and kind.
    ZoneTableEntry Finish();

private:
    /// The mesh that has room for so many corners more.
    MeshRecord& MeshFor(std::size_t corners);
    /// What shines by night before a picture of two windows.
    void LightWindows(std::span<const Vec3> corners);
    int VertexAt(std::vector<Position3DInt>& pool, Vec3);

    ZoneTableEntry _entry{.Dat = {.VertexScale = Scale, .Lods = {{}}}};
    int _frame = -1; // none: nothing moves

    static constexpr int Scale = 2; // files keep a quarter of all coordinates
};

} // namespace Quillmere::Sample
