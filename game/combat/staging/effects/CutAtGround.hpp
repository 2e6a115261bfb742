#pragma once

#include "engine/graphics/Mesh.hpp"
#include "engine/scene/SceneObject.hpp"

namespace Quillmere {

/// Leaves out the part of a fighter's picture that is below the ground. In a mine the ground is only painted, and hides
/// nothing.
class CutAtGround final : public Component {
public:
    void LateUpdate() override;
    void OnDestroy() override;

private:
    std::shared_ptr<const Mesh> _whole, _cut;
};

} // namespace Quillmere
