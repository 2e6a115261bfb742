#pragma once

#include "engine/graphics/Mesh.hpp"
#include "engine/scene/SceneObject.hpp"

namespace Quillmere {

/// Cuts off the part of a figure that has sunk below the ground, which doesn't hide it in mines.
class CutAtGround final : public Component {
public:
    void LateUpdate() override;
    void OnDestroy() override;

private:
    std::shared_ptr<const Mesh> _whole, _cut;
};

} // namespace Quillmere
