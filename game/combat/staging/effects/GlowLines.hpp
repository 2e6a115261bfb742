#pragma once

#include "engine/graphics/LineRenderer.hpp"
#include "engine/scene/SceneObject.hpp"

namespace Quillmere {

/// Lines of light on an object, which outlives this: each is thin and bright, in a wide glow of its colour.
class GlowLines {
public:
    enum class In { World, Object };
    GlowLines(SceneObject& object, In space) : _object(object), _space(space) {}

    /// In place of the line that had this number. Without points there is none.
    void Draw(std::size_t number, std::vector<Vec3> points, Rgba color, float width);

private:
    struct Line {
        LineRenderer *core, *glow;
    };
    LineRenderer& Add() const;

    SceneObject& _object;
    const In _space;
    std::vector<Line> _lines;
};

} // namespace Quillmere
