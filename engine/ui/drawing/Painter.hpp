#pragma once

#include "engine/base/Geometry.hpp"

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace Quillmere::Ui {

class Picture;
struct Painting;

/// How a stroke ends: at its last point, or with a half circle around it.
enum class Cap : std::uint8_t { Butt, Round };

/// A corner of a mesh. `uv` counts from the top left.
struct Vertex {
    Vec2 place, uv;
    Rgba color = White;
};

/// Draws an element's own content, in panel units from the top left of its border box, y down. No stroke is thinner
/// than a pixel of the screen.
class Painter {
public:
    explicit Painter(Painting& to);

    /// Forgets the lines so far.
    void Begin();
    void Move(Vec2);
    void Line(Vec2);
    void Close();
    /// Adds an arc, clockwise; 0 degrees is to the right. A straight line joins it to the last point, if there is one.
    void Arc(Vec2 centre, float radius, float fromDegrees, float toDegrees);

    /// Draws all lines since Begin, with round joins.
    void Stroke(Rgba, float width, Cap = Cap::Butt);
    /// Fills each line since Begin as an outline; it must be convex.
    void Fill(Rgba);

    /// A part of negative width or height mirrors.
    void Image(Rect, const Picture&, Rect part = {0, 0, 1, 1}, Rgba tint = White);
    /// Draws triangles, three indices each.
    void Mesh(std::span<const Vertex>, std::span<const std::uint16_t>, const Picture&);

private:
    struct Path {
        std::vector<Vec2> points;
        bool closed = false;
    };

    Painting& _to;
    std::vector<Path> _paths;
};

} // namespace Quillmere::Ui
