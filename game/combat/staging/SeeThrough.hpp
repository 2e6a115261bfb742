#pragma once

#include "engine/graphics/WorldCamera.hpp"
#include "engine/scene/Handle.hpp"
#include "engine/scene/SceneObject.hpp"

namespace Quillmere {

class FightBoard;

/// Makes fighters transparent who hide the cell at which the player points. Only for the enhanced look.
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
