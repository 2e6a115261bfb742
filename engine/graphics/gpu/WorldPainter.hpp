#pragma once

#include "engine/graphics/Camera.hpp"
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

/// The sun or the moon.
struct SunLight {
    Vec3 direction; // towards it
    Rgba color;
    float intensity = 1, shadow = 0;
};

struct View {
    Camera camera;
    Rgba background;
    std::optional<SunLight> sun;
    bool glow = false;
};

/// Draws views of the world: far more things than there are calls of OpenGL.
class WorldPainter {
public:
    explicit WorldPainter(Gpu&);

    struct Figures {
        int things = 0, draws = 0, materials = 0;
    };
    Figures Draw(const View&, std::span<const Thing>, const Target& to);

private:
    /// What travels beside a mesh for each thing that shows it.
    struct Instance {
        std::array<Vec4, 3> rows; // its axes and its place relative to the eye
        Pixel flash;
        float seeThrough, seed, steps;
    };
    static_assert(sizeof(Instance) == 64);
    /// One part of a thing.
    struct Piece {
        std::uint64_t order;
        std::uint32_t thing, part;

        auto operator<=>(const Piece&) const = default;
    };

    struct Seen {
        const Thing* thing;
        Instance instance;
    };

    /// Finds what is in sight, and its order.
    void Collect(const View&, std::span<const Thing>);
    void SendGlobals();
    void SendView(const View&);
    void SendInstances();
    /// False when its shader doesn't compile here.
    bool UseMaterial(const Material&);
    void UseMesh(const Mesh&);
    void DrawInstances(const Mesh&, std::size_t part, std::size_t first, std::size_t count);
    std::pair<const Mesh*, const Material*> Shown(const Piece&) const;

    Gpu& _gpu;
    GLuint _globals = 0, _view = 0, _instanceBuffer = 0;
    std::vector<Seen> _seen;
    std::vector<Piece> _pieces;
    std::vector<Instance> _instances; // of each piece, in the order of drawing
};

} // namespace Quillmere
