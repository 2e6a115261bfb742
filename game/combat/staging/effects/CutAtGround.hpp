#pragma once

#include "engine/graphics/Mesh.hpp"
#include "engine/scene/SceneObject.hpp"

namespace Quillmere {

/// Hides the part of a figure that has sunk below the ground. In dungeons nothing else would hide it, because the
/// ground is only a picture behind the figures.
class CutAtGround final : public Component {
public:
    void LateUpdate() override;
    void OnDestroy() override;

private:
    std::shared_ptr<const Mesh> _whole, _cut;
};

} // namespace Quillmere
