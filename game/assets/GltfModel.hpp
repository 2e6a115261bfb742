#pragma once

#include "engine/graphics/Mesh.hpp"

#include <optional>
#include <span>

namespace Quillmere {

/// A model in glTF or GLB, turned to our left-handed space. Triangles, colours and pictures are read; lights, bones and
/// animations are not.
struct GltfModel {
    struct Shape {
        std::shared_ptr<Mesh> mesh;
        std::vector<int> pictures; // of each part; -1: it has its colour alone
    };
    struct Node {
        std::string name;
        int parent = -1; // stands before it
        int shape = -1;
        Vec3 position, scale{1, 1, 1};
        Quaternion rotation;
    };

    std::vector<std::optional<Image>> pictures; // none: it didn't decode
    std::vector<Shape> shapes;
    std::vector<Node> nodes; // of the main scene

    /// Throws for what isn't such a model. Other files that it names are read from this folder only.
    static GltfModel Read(std::span<const std::byte> file, const Path& folder);
};

} // namespace Quillmere
