#pragma once

#include "engine/graphics/Listed.hpp"
#include "engine/graphics/Material.hpp"
#include "engine/graphics/Mesh.hpp"

namespace Quillmere {

/// Shapes with their surfaces.
struct Drawing {
    std::shared_ptr<const Mesh> mesh;
    std::vector<std::shared_ptr<Material>> materials; // one for each part of the mesh; null hides the part
    bool shown = true;
};

/// Where surfaces lie in one plane, the higher paint layer covers the lower: ground 0, what is painted on it 1 and 2,
/// objects 3, sprites 4. Within a layer the material's `_PaintOrder` decides, then the vertices' uv1.x.
class MeshRenderer final : public Listed<MeshRenderer>, public Drawing {
public:
    static constexpr int BeneathAll = -100; // also beneath land in a hollow: see world-place.glsl

    bool castsShadow = true;
    int paintLayer = 3;
    Rgba flash;           // sprites are pulled towards this colour, as far as its alpha says
    float seeThrough = 1; // for sprites: the share that is drawn, from 0 to 1

    Box WorldBounds() const;
};

} // namespace Quillmere
