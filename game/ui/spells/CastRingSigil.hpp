#pragma once

#include "engine/base/Geometry.hpp"

#include <array>
#include <vector>

/// A figure of lines for each school of magic. When the player changes the school, the lines move and leave a trail.
namespace Quillmere::CastRingSigil {

inline constexpr int SchoolCount = 7;
inline constexpr int VertexCount = 6;
inline constexpr int MorphSteps = 37;
inline constexpr int TrailLength = 7;
inline constexpr int TrailFirstPen = 131; // colour of the trail's oldest figure; each younger one has the next colour
inline constexpr int RestingPen = 137;
inline constexpr float StrokeWidth = 5;

/// The corners of a closed line, in pixels of 320 x 200.
struct Figure {
    std::array<int, VertexCount> X{};
    std::array<int, VertexCount> Y{};

    bool operator==(const Figure&) const = default;
};
using Trail = std::array<Figure, TrailLength>;

constexpr bool Has(int school)
{
    return school >= 0 && school < SchoolCount;
}
/// Throws ArgumentOutOfRange when the school has none.
const Figure& FigureOf(int school);
Vec2 ToCanonical(int x, int y); // to pixels of 1600 x 1200

/// The figures that show at each step of a change. Both schools must have a figure.
std::vector<Trail> Morph(int from, int to);

} // namespace Quillmere::CastRingSigil
