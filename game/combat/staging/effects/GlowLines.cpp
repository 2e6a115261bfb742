/*
 * Keeps numbered line renderers on one object, creating them when first needed and reusing them in
 * later drawings.
 */
#include "game/combat/staging/effects/GlowLines.hpp"

#include "game/combat/staging/effects/GlowCloud.hpp"

namespace Quillmere {

LineRenderer& GlowLines::Add() const
{
    auto& line = _object.Add<LineRenderer>();
    line.inWorld = _space == In::World;
    line.material = GlowCloud::LineMaterial();
    return line;
}

void GlowLines::Draw(std::size_t number, std::vector<Vec3> points, Rgba color, float width)
{
    while (_lines.size() <= number)
        _lines.push_back(&Add());
    LineRenderer& line = *_lines[number];
    line.color = color;
    line.width = width;
    line.points = std::move(points);
}

} // namespace Quillmere
