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
    constexpr float wider = 6, fainter = 0.3f;
    while (_lines.size() <= number)
        _lines.push_back({&Add(), &Add()});
    const auto& [core, glow] = _lines[number];
    core->color = glow->color = color;
    core->width = width;
    glow->width = width * wider;
    glow->color.a *= fainter;
    glow->points = points;
    core->points = std::move(points);
}

} // namespace Quillmere
