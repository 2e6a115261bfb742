/*
 * Shows one frame of a mesh by giving the parts of other frames a null material, while the full
 * list stays here for their turn.
 */
#include "game/world/model/scene/WorldMeshFrames.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere {

void WorldMeshFrames::Initialise(std::vector<std::shared_ptr<Material>> materials, std::vector<int> frameOfPart)
{
    _materials = std::move(materials);
    _frameOfPart = std::move(frameOfPart);
    SetFrame(0);
}

int WorldMeshFrames::FrameCount() const
{
    // Frames -1, 0 and 2 make 3; AlwaysLit alone makes 1.
    return _frameOfPart.empty() ? 0 : std::max(std::ranges::max(_frameOfPart), 0) + 1;
}

void WorldMeshFrames::SetFrame(int frame)
{
    auto* const shown = Object().Find<MeshRenderer>();
    if (!shown || FrameCount() < 1)
        return;
    // Of 3 frames, 3 becomes 0 and -1 becomes 2.
    _frame = FloorMod(frame, FrameCount());
    for (std::size_t i = 0; i < _materials.size(); i++) {
        const bool isSeen = _frameOfPart[i] == AlwaysLit || _frameOfPart[i] == _frame;
        shown->materials[i] = isSeen ? _materials[i] : nullptr;
    }
}

} // namespace Quillmere
