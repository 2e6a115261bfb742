#pragma once

#include "engine/graphics/Mesh.hpp"

#include <span>

namespace Quillmere {

/// Builds flat shapes of one colour, such as a frame around a cell of a fight's board. Lengths are in scene units.
class MarkMesh {
public:
    explicit MarkMesh(Rgba color) : _color(ToPixel(color)) {}

    void AddFill(std::span<const Vec3> corners);
    /// Adds the outline of a square.
    void AddFrame(std::span<const Vec3> corners, float width);
    /// Adds dots from point to point, the last one twice as large.
    void AddDots(std::span<const Vec3> way, float spacing, float radius);

    bool IsEmpty() const { return _mesh->indices.empty(); }
    std::shared_ptr<const Mesh> Finish();

private:
    std::uint32_t AddCorners(std::span<const Vec3> corners);
    void AddDisc(Vec3 centre, float radius);

    const Pixel _color;
    const std::shared_ptr<Mesh> _mesh = std::make_shared<Mesh>();
};

} // namespace Quillmere
