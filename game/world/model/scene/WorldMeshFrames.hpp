#pragma once

#include "engine/graphics/MeshRenderer.hpp"

namespace Quillmere {

/// Shows one picture of a moving model, such as a door that swings: parts of the mesh belong to pictures.
class WorldMeshFrames final : public Component {
public:
    static constexpr int AlwaysLit = -1; // of a part that all pictures have

    /// `frameOfPart` says to which picture each part of the mesh belongs.
    void Initialise(std::vector<std::shared_ptr<Material>> materials, std::vector<int> frameOfPart);

    int FrameCount() const;
    int Frame() const { return _frame; }
    /// Beyond the last picture they begin anew.
    void SetFrame(int frame);

private:
    std::vector<std::shared_ptr<Material>> _materials;
    std::vector<int> _frameOfPart;
    int _frame = 0;
};

} // namespace Quillmere
