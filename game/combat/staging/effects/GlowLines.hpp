#pragma once

#include "engine/graphics/LineRenderer.hpp"
#include "engine/scene/SceneObject.hpp"

namespace Quillmere {

/// Lines of light on an object, which outlives this.
class GlowLines {
public:
    enum class In { World, Object };
    GlowLines(SceneObject& object, In space) : _object(object), _space(space) {}

    /// Replaces the line with this number. Without points there is none.
    void Draw(std::size_t number, std::vector<Vec3> points, Rgba color, float width);

private:
    LineRenderer& Add() const;

    SceneObject& _object;
    const In _space;
    std::vector<LineRenderer*> _lines;
};

} // namespace Quillmere
