#pragma once

#include "engine/graphics/Image.hpp"
#include "engine/ui/drawing/Painter.hpp"

#include <array>
#include <span>

namespace Quillmere::Ui {

/// Triangles whose edges fade out over one unit. They look smooth when a unit is drawn as a pixel.
struct Shape {
    struct Corner {
        Vec2 place;
        Pixel color;
    };
    std::vector<Corner> corners;
    std::vector<std::uint32_t> indices;

    void Clear();
};

/// How far a box is rounded at its top left, top right, bottom right and bottom left.
using Radii = std::array<Vec2, 4>;
/// A value for each side: left, top, right, bottom.
template <class T>
using Sides = std::array<T, 4>;

/// Shrinks all radii together until they fit beside each other.
Radii Fitted(Radii, const Rect& box);

void AddBox(Shape&, const Rect&, const Radii&, Pixel);
/// Adds the border inside a box.
void AddBorder(Shape&, const Rect&, const Sides<float>& widths, const Radii&, const Sides<Pixel>& colors);
/// Adds a polygon, which must be convex.
void AddPolygon(Shape&, std::span<const Vec2>, Pixel);
/// Joins are round.
void AddStroke(Shape&, std::span<const Vec2>, bool closed, float width, Cap, Pixel);

} // namespace Quillmere::Ui
