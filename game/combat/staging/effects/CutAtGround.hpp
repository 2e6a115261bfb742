#pragma once

#include "engine/graphics/Mesh.hpp"
#include "engine/scene/SceneObject.hpp"

namespace Quillmere {

/// Hides the part of a figure that has sunk below the ground. In dungeons the ground is a mere backdrop.
class CutAtGround final : public Component {
public:
    void LateUpdate() override;
    void OnDestroy() override;

private:
    std::shared_ptr<const Mesh> _whole, _cut;
};

} // namespace Quillmere
