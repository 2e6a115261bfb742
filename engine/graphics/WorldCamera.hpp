#pragma once

#include "engine/graphics/Camera.hpp"
#include "engine/graphics/Listed.hpp"
#include "engine/graphics/Texture.hpp"

namespace Quillmere {

/// One bit for each SceneObject::layer.
using LayerMask = std::uint32_t;
inline constexpr LayerMask AllLayers = ~LayerMask{0};

/// A camera that stands where its object does.
class WorldCamera final : public Listed<WorldCamera> {
public:
    Camera Lens() const;
    /// Also moves and turns the object, as the lens says.
    void SetLens(const Camera&);

    std::shared_ptr<Target> target; // null: the camera draws nothing by itself
    Rgba background = Black;
    LayerMask sees = AllLayers;
    bool enabled = true;
    float glow = 0; // how much bright light spreads, where the GPU can

private:
    Camera _lens;
};

} // namespace Quillmere
