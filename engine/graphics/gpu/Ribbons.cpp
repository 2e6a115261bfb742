#include "engine/graphics/gpu/Ribbons.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere {

void AddRibbon(Mesh& mesh, const LineRenderer& line, const Camera& camera)
{
    const std::size_t count = line.points.size();
    if (count < 2)
        return;
    Affine world = line.inWorld ? Affine{} : line.Object().World();
    world.place -= camera.position;
    std::vector<Vec3> points;
    for (const Vec3 point : line.points)
        points.push_back(world.Point(point));
    if (line.closed)
        points.push_back(points.front());

    const Vec3 forward = camera.Forward();
    const bool isFlat = camera.orthographicHeight > 0;
    const auto across = [&](std::size_t from) { // of a piece of the line, as the eye sees it
        const Vec3 middle = (points[from] + points[from + 1]) / 2;
        return Normalized(Cross(points[from + 1] - points[from], isFlat ? forward : middle));
    };
    const Pixel color{RoundEven<std::uint8_t>(line.color.r * 255.0), RoundEven<std::uint8_t>(line.color.g * 255.0),
                      RoundEven<std::uint8_t>(line.color.b * 255.0), RoundEven<std::uint8_t>(line.color.a * 255.0)};
    const std::size_t pieces = points.size() - 1;
    for (std::size_t i = 0; i <= pieces; i++) {
        // At a corner both pieces end on the line that halves it.
        const Vec3 before = across(i > 0 ? i - 1 : line.closed ? pieces - 1 : 0);
        const Vec3 after = across(i < pieces ? i : line.closed ? 0 : pieces - 1);
        const Vec3 middle = Normalized(before + after);
        const Vec3 side = middle / std::max(Dot(middle, after), 0.35f);

        const float depth = isFlat ? 1 : std::max(Dot(points[i], forward), camera.nearClip);
        const float half = line.width / 2 * (line.inPixels ? 2 * camera.HalfHeight() * depth / 200 : 1);
        const auto first = static_cast<std::uint32_t>(mesh.vertices.size());
        const float along = static_cast<float>(i) / static_cast<float>(pieces);
        mesh.vertices.push_back({.place = points[i] - side * half, .color = color, .uv0 = {along, 0}});
        mesh.vertices.push_back({.place = points[i] + side * half, .color = color, .uv0 = {along, 1}});
        if (i < pieces)
            mesh.indices.insert(mesh.indices.end(), {first, first + 1, first + 3, first, first + 3, first + 2});
    }
}

} // namespace Quillmere
