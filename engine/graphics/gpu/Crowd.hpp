#pragma once

#include "engine/graphics/Material.hpp"
#include "engine/graphics/Mesh.hpp"
#include "engine/graphics/gpu/Gpu.hpp"

namespace Quillmere {

/// A mesh at a place, as a view shows it.
struct Thing {
    const Mesh* mesh = nullptr;
    std::span<const std::shared_ptr<Material>> materials; // one for each part
    Affine world;
    int paintLayer = 3;
    Rgba flash;
    float seeThrough = 1;
    bool castsShadow = true;
};

/// Things that are drawn together. Those with the same mesh and material take one call.
class Crowd {
public:
    explicit Crowd(Gpu&);

    struct Figures {
        int things = 0, draws = 0, materials = 0;
    };

    void Clear();
    /// `fromEye` is the thing's transform, counted from the eye. Transparent things are sorted by `depth`. The thing
    /// must live until Clear.
    void Add(const Thing&, const Affine& fromEye, float depth);
    /// Draws all, sorted by queue, shader, material and mesh. Queue 2500 is for what lies beneath everything, and those
    /// above it are for transparent things: there, far ones are drawn first. `use` prepares a material; when it gives
    /// false, the parts with that material are left out.
    Figures Draw(const std::function<bool(const Material&)>& use);

private:
    /// What the GPU gets for each thing beside the shared mesh.
    struct Instance {
        std::array<Vec4, 3> rows; // the thing's transform
        Pixel flash;
        float seeThrough, seed, steps;
    };
    static_assert(sizeof(Instance) == 64);
    struct Member {
        const Thing* thing;
        Instance instance;
    };
    struct Piece {
        std::uint64_t order;
        std::uint32_t member, part;

        auto operator<=>(const Piece&) const = default;
    };

    void SendInstances();
    void DrawInstances(const Mesh&, std::size_t part, std::size_t first, std::size_t count);
    std::pair<const Mesh*, const Material*> Shown(const Piece&) const;

    Gpu& _gpu;
    GLuint _buffer = 0;
    std::vector<Member> _members;
    std::vector<Piece> _pieces;
    std::vector<Instance> _instances; // one for each piece, in the order of drawing
};

} // namespace Quillmere
