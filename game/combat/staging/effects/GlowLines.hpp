#pragma once

#include "engine/graphics/LineRenderer.hpp"
#include "engine/scene/SceneObject.hpp"

namespace Quillmere {

/// Glowing lines on an object, which must outlive them.
class GlowLines {
public:
    enum class In { World, Object };
    GlowLines(SceneObject& object, In space) : _object(object), _space(space) {}

    /// Replaces line `number`, or removes it when there are no points.
    void Draw(std::size_t number, std::vector<Vec3> points, Rgba color, float width);

private:
    LineRenderer& Add() const;

    SceneObject& _object;
    const In _space;
    std::vector<LineRenderer*> _lines;
};

} // namespace Quillmere
