#pragma once

#include "engine/graphics/Mesh.hpp"

#include <optional>
#include <span>

namespace Quillmere {

/// A glTF or GLB model, turned to our left-handed space. Lights, bones and animations are left out.
struct GltfModel {
    struct Shape {
        std::shared_ptr<Mesh> mesh;
        std::vector<int> pictures; // the picture of each part of the mesh; -1 for none
    };
    struct Node {
        std::string name;
        int parent = -1; // a lower index in `nodes`; -1 for none
        int shape = -1;
        Vec3 position, scale{1, 1, 1};
        Quaternion rotation;
    };

    std::vector<std::optional<Image>> pictures; // none for a picture that can't be decoded
    std::vector<Shape> shapes;
    std::vector<Node> nodes; // all nodes of the main scene

    /// Throws when the file is no such model. Files that it refers to are only read from this folder.
    static GltfModel Read(std::span<const std::byte> file, const Path& folder);
};

} // namespace Quillmere
