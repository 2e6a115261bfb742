/*
 * Records drawing calls as functions that Painting::Draw later runs in order on a DrawList. Move,
 * Line, Close and Arc only build paths; Stroke and Fill take a copy of them, so the same lines can
 * be filled and then stroked until Begin forgets them.
 */
#include "engine/ui/drawing/Painter.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/ui/drawing/Painting.hpp"

#include <numbers>

namespace Quillmere::Ui {

Painter::Painter(Painting& to) : _to(to) {}

void Painter::Begin()
{
    _paths.clear();
}

void Painter::Move(Vec2 to)
{
    _paths.push_back({{to}});
}

void Painter::Line(Vec2 to)
{
    // After Close, the next point starts a new path.
    if (_paths.empty() || _paths.back().closed)
        Move(to);
    else
        _paths.back().points.push_back(to);
}

void Painter::Close()
{
    if (!_paths.empty())
        _paths.back().closed = true;
}

void Painter::Arc(Vec2 centre, float radius, float fromDegrees, float toDegrees)
{
    constexpr float toRadians = std::numbers::pi_v<float> / 180;
    // A radius up to 64 gives steps of 5 degrees, so a quarter circle takes 18 lines.
    const float step = 40 / std::sqrt(std::max(radius, 64.f)); // degrees; the lines are too short to be seen
    const int steps = std::clamp(Ceiling(std::abs(toDegrees - fromDegrees) / step), 1, 1000);
    for (int i = 0; i <= steps; i++) {
        const float part = static_cast<float>(i) / static_cast<float>(steps);
        const float angle = (fromDegrees + (toDegrees - fromDegrees) * part) * toRadians;
        Line(centre + Vec2{std::cos(angle), std::sin(angle)} * radius);
    }
}

void Painter::Stroke(Rgba color, float width, Cap cap)
{
    _to.strokes.push_back([=, paths = _paths](DrawList& list) {
        for (const Path& path : paths)
            list.Stroke(path.points, path.closed, width, cap, color);
    });
}

void Painter::Fill(Rgba color)
{
    _to.strokes.push_back([=, paths = _paths](DrawList& list) {
        for (const Path& path : paths)
            list.Polygon(path.points, color);
    });
}

void Painter::Image(Rect to, const Picture& picture, Rect part, Rgba tint)
{
    _to.strokes.push_back([=](DrawList& list) {
        // Looked up at each drawing, so a picture of another element follows its changes without a
        // repaint.
        Picture::Source source = picture.Find();
        const Rect whole = source.part;
        // `part` counts within the picture's own part: the right half of a right half starts at
        // 0.5 + 0.5 * 0.5 = 0.75.
        source.part = {whole.x + part.x * whole.width, whole.y + part.y * whole.height, part.width * whole.width,
                       part.height * whole.height};
        list.Image(to, source, tint);
    });
}

void Painter::Mesh(std::span<const Vertex> vertices, std::span<const std::uint16_t> indices, const Picture& picture)
{
    // The spans only view the caller's memory, so their contents are copied.
    _to.strokes.push_back([=, vertices = std::vector(vertices.begin(), vertices.end()),
                           indices = std::vector<std::uint32_t>(indices.begin(), indices.end())](DrawList& list) {
        list.Mesh(vertices, indices, picture.Find());
    });
}

} // namespace Quillmere::Ui
