/*
 * Builds a strip of triangles that faces the camera along a line. SeenOf moves the points to
 * places relative to the camera and cuts off what lies before the near plane, which can split one
 * line into several runs. Add then gives each point of a run two vertices, one on either side, and
 * joins neighbouring points by two triangles. The shape depends on the camera, so it holds for one
 * view only.
 */
#include "engine/graphics/gpu/Ribbons.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere {

namespace {

struct Run {
    std::vector<Vec3> points;
    bool isClosed = false;
};

/// The parts of a line that lie ahead of the camera. Places are relative to it.
std::vector<Run> SeenOf(const LineRenderer& line, const Camera& camera)
{
    Affine world = line.inWorld ? Affine{} : line.Object().World();
    world.place -= camera.position;
    Run whole{.isClosed = line.closed};
    // A point equal to the one before is dropped: a piece without length has no direction across.
    for (const Vec3 point : line.points) {
        if (const Vec3 place = world.Point(point); whole.points.empty() || !(place == whole.points.back()))
            whole.points.push_back(place);
    }
    // The smallest ring is a triangle given as A B C A, hence more than 3 points. A line that is
    // merely marked as closed gets its first point again at the end, so the closing piece is drawn
    // like the others.
    if (whole.points.size() > 3 && whole.points.front() == whole.points.back())
        whole.isClosed = true;
    else if (whole.isClosed && !whole.points.empty())
        whole.points.push_back(whole.points.front());

    const Vec3 forward = camera.Forward();
    const auto depth = [&](Vec3 point) { return Dot(point, forward) - camera.nearClip; };
    // Only an uncut line can stay closed; the runs below are open. An empty line leaves here too,
    // and Add ignores it.
    if (std::ranges::all_of(whole.points, [&](Vec3 point) { return depth(point) >= 0; }))
        return {std::move(whole)};
    std::vector<Run> seen;
    for (std::size_t i = 0; i + 1 < whole.points.size(); i++) {
        const Vec3 from = whole.points[i], to = whole.points[i + 1];
        const float near = depth(from), far = depth(to);
        if (near < 0 && far < 0)
            continue;
        // With depths of -1 and 3 the crossing lies at -1 / -4, a quarter of the way. It is used
        // only when the signs differ, so the divisor isn't 0 then.
        const Vec3 crossing = from + (to - from) * (near / (near - far));
        // Each return from behind the plane starts a new run; otherwise the piece continues the
        // last one.
        if (near < 0 || seen.empty())
            seen.push_back({{near < 0 ? crossing : from}});
        seen.back().points.push_back(far < 0 ? crossing : to);
    }
    return seen;
}

void Add(Mesh& mesh, const Run& run, const LineRenderer& line, const Camera& camera, float width)
{
    const auto& [points, isClosed] = run;
    if (points.size() < 2)
        return;
    const Vec3 forward = camera.Forward();
    const bool isFlat = camera.orthographicHeight > 0;
    const auto across = [&](std::size_t from) { // the direction across a piece of the line, as the camera sees it
        const Vec3 middle = (points[from] + points[from + 1]) / 2;
        // At right angles to both the piece and the line of sight. In perspective that line runs
        // from the eye to the piece's middle; without it, all lines of sight are parallel.
        return Normalized(Cross(points[from + 1] - points[from], isFlat ? forward : middle));
    };
    const Pixel color = ToPixel(line.color);
    const std::size_t pieces = points.size() - 1;
    for (std::size_t i = 0; i <= pieces; i++) {
        // At a corner both pieces end on the line that halves it.
        const Vec3 before = across(i > 0 ? i - 1 : isClosed ? pieces - 1 : 0);
        const Vec3 after = across(i < pieces ? i : isClosed ? 0 : pieces - 1);
        const Vec3 middle = Normalized(before + after);
        // Lengthened so that the ribbon keeps its width around the corner: at a right angle the
        // dot product is 0.71 and the side 1.41 long. The limit stops sharp corners from growing
        // spikes longer than 1 / 0.35, about 2.9.
        const Vec3 side = middle / std::max(Dot(middle, after), 0.35f);

        const float depth = isFlat ? 1 : std::max(Dot(points[i], forward), camera.nearClip);
        // An old pixel covers more of the world further away. With a HalfHeight of 0.5 and a depth
        // of 100 it is 2 * 0.5 * 100 / 200 = 0.5 units. The clamped depth keeps the width above
        // zero at the near plane.
        const float half = width / 2 * (line.inPixels ? 2 * camera.HalfHeight() * depth / 200 : 1);
        const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
        const float along = static_cast<float>(i) / static_cast<float>(pieces);
        mesh.vertices.push_back({.place = points[i] - side * half, .color = color, .uv0 = {along, 0}});
        mesh.vertices.push_back({.place = points[i] + side * half, .color = color, .uv0 = {along, 1}});
        // Vertices first + 2 and first + 3 belong to the next point and are added in the next
        // round, so the last point adds no triangles.
        if (i < pieces)
            mesh.indices.insert(mesh.indices.end(), {first, first + 1, first + 3, first, first + 3, first + 2});
    }
}

} // namespace

// In a picture 1000 pixels high a real pixel is 0.2 old ones, which is then the least width.
void AddRibbon(Mesh& mesh, const LineRenderer& line, const Camera& camera, int pictureHeight)
{
    // Old pixels: 200 of them fill the height. Thinner lines than a real pixel would have gaps.
    const float width = line.inPixels ? std::max(line.width, 200.f / static_cast<float>(pictureHeight)) : line.width;
    for (const Run& run : SeenOf(line, camera))
        Add(mesh, run, line, camera, width);
}

} // namespace Quillmere
