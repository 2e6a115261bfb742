#pragma once

#include "engine/graphics/MeshRenderer.hpp"

namespace Quillmere {

/// Shows one frame at a time of a moving model, such as a door that swings. Each part of the mesh belongs to a frame.
class WorldMeshFrames final : public Component {
public:
    static constexpr int AlwaysLit = -1; // for parts that show in every frame

    void Initialise(std::vector<std::shared_ptr<Material>> materials, std::vector<int> frameOfPart);

    int FrameCount() const;
    int Frame() const { return _frame; }
    /// Numbers beyond the last frame begin anew, and -1 is the last one.
    void SetFrame(int frame);

private:
    std::vector<std::shared_ptr<Material>> _materials;
    std::vector<int> _frameOfPart;
    int _frame = 0;
};

} // namespace Quillmere
