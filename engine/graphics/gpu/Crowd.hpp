#pragma once

#include "engine/graphics/Material.hpp"
#include "engine/graphics/Mesh.hpp"
#include "engine/graphics/gpu/Gpu.hpp"

namespace Quillmere {

/// What a view shows in one place.
struct Thing {
    const Mesh* mesh = nullptr;
    std::span<const std::shared_ptr<Material>> materials; // one for each part
    Affine world;
    int paintLayer = 3;
    Rgba flash;
    float seeThrough = 1;
    bool castsShadow = true;
};

/// Things that are drawn together. Those with the same mesh and material take one call, whatever their number.
class Crowd {
public:
    explicit Crowd(Gpu&);

    struct Figures {
        int things = 0, draws = 0, materials = 0;
    };

    void Clear();
    /// `fromEye` is where the thing stands, counted from the eye. `depth` orders what is not solid.
    void Add(const Thing&, const Affine& fromEye, float depth);
    /// Draws all by queue, shader, material and mesh; in the queues of what is not solid far things first. `use` makes
    /// a material the current one, or leaves its parts out by giving false.
    Figures Draw(const std::function<bool(const Material&)>& use);

private:
    /// What travels beside a mesh for each thing that shows it.
    struct Instance {
        std::array<Vec4, 3> rows; // its axes and its place
        Pixel flash;
        float seeThrough, seed, steps;
    };
    static_assert(sizeof(Instance) == 64);
    struct Member {
        const Thing* thing;
        Instance instance;
    };
    /// One part of a thing.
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
    std::vector<Instance> _instances; // of each piece, in the order of drawing
};

} // namespace Quillmere
