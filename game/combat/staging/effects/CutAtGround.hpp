#pragma once

#include "engine/graphics/Mesh.hpp"
#include "engine/scene/SceneObject.hpp"

namespace Quillmere {

/// Leaves out what of a fighter's picture is below the ground. Underground that is only painted, and hides nothing.
class CutAtGround final : public Component {
public:
    void LateUpdate() override;
    void OnDestroy() override;

private:
    std::shared_ptr<const Mesh> _whole, _cut;
};

} // namespace Quillmere
