/*
 * Replaces the figure's mesh in each frame by a copy whose lower edge is raised as far as the
 * figure has sunk. `_cut` remembers the mesh set here, so that a different one is recognised as a
 * new picture and kept in `_whole`.
 */
#include "game/combat/staging/effects/CutAtGround.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "game/combat/creatures/CreatureFigure.hpp"

namespace Quillmere {

/// The part of a picture that is above `height`.
static std::shared_ptr<const Mesh> Cut(const Mesh& quad, float height)
{
    const auto [low, high] =
        std::ranges::minmax(quad.vertices, {}, [](const MeshVertex& each) { return each.place.y; });
    // For a quad from 0 to 2 and a height of 0.5 the share is 0.25: the lower corners rise to 0.5,
    // and their texture coordinates move up a quarter, so the picture isn't squeezed.
    const float share = std::clamp((height - low.place.y) / (high.place.y - low.place.y), 0.f, 1.f);
    auto cut = std::make_shared<Mesh>(quad);
    cut->Changed();
    for (MeshVertex& corner : cut->vertices) {
        if (corner.place.y > low.place.y)
            continue;
        corner.place.y = std::lerp(low.place.y, high.place.y, share);
        corner.uv0.y = std::lerp(low.uv0.y, high.uv0.y, share);
    }
    return cut;
}

void CutAtGround::LateUpdate()
{
    auto& shown = *Object().Find<MeshRenderer>();
    if (shown.mesh != _cut)
        _whole = shown.mesh; // the figure shows another picture
    const float sunk = Object().Find<CreatureFigure>()->Place().y - Object().Position().y;
    // Mesh coordinates are unscaled, hence the division.
    shown.mesh = _cut = sunk > 0 ? Cut(*_whole, sunk / Object().Scale().y) : _whole;
}

void CutAtGround::OnDestroy()
{
    if (_whole)
        Object().Find<MeshRenderer>()->mesh = _whole;
}

} // namespace Quillmere
