#pragma once

#include "engine/graphics/Listed.hpp"
#include "engine/graphics/Material.hpp"
#include "engine/graphics/Mesh.hpp"

namespace Quillmere {

/// Shows a mesh where its object stands.
///
/// What lies in one plane is ordered by paint layers: ground 0, what is painted on it 1 and 2, objects 3, sprites 4.
/// Within a layer the pen's `_PaintOrder` and then the vertices' uv1.x decide.
class MeshRenderer final : public Listed<MeshRenderer> {
public:
    std::shared_ptr<const Mesh> mesh;
    std::vector<std::shared_ptr<Material>> materials; // one for each part; null draws nothing
    bool shown = true, castsShadow = true;
    int paintLayer = 3;
    Rgba flash;           // sprites are pulled towards this colour, as far as its alpha says
    float seeThrough = 1; // of a sprite: how much of it is drawn

    Box WorldBounds() const;
};

} // namespace Quillmere
