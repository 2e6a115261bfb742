#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"

namespace Quillmere {

class FightBoard;

/// In the enhanced presentation the cell that the player points at is seen through all who stand before it.
class SeeThrough final : public Component {
public:
    SeeThrough(std::shared_ptr<const FightBoard> board, Handle<WorldCamera> camera)
        : _board(std::move(board)), _camera(std::move(camera))
    {
    }

    void LateUpdate() override;

private:
    const std::shared_ptr<const FightBoard> _board;
    const Handle<WorldCamera> _camera;
};

} // namespace Quillmere
