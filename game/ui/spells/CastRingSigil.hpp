#pragma once

#include "engine/base/Geometry.hpp"

#include <array>
#include <vector>

/// The figure of lines within the ring. Each school has its own, and one changes into the next with a trail behind it.
namespace Quillmere::CastRingSigil {

inline constexpr int SchoolCount = 7;
inline constexpr int VertexCount = 6;
inline constexpr int MorphSteps = 37;
inline constexpr int TrailLength = 7;
inline constexpr int TrailFirstPen = 131; // of the oldest figure; each younger one has the next pen
inline constexpr int RestingPen = 137;
inline constexpr float StrokeWidth = 5;

/// The vertices, in old pixels. A line leads from each to the next, and back to the first.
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
Vec2 ToCanonical(int x, int y);

/// What shows at each step of a change. Both schools must have a figure.
std::vector<Trail> Morph(int from, int to);

} // namespace Quillmere::CastRingSigil
