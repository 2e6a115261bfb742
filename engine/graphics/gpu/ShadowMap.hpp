#pragma once

#include "engine/graphics/gpu/Crowd.hpp"

namespace Quillmere {

/// Tells shaders what lies in the sun's shadow, up to 100 units around a point ahead of the eye.
class ShadowMap {
public:
    static constexpr int Pixels = 2048;

    explicit ShadowMap(Gpu&);

    /// Places the map for a view. Returns the rows of the matrix that turns places relative to the eye into places
    /// on the map.
    std::array<Vec4, 3> Aim(Vec3 eye, Vec3 forward, Vec3 towardsSun);
    /// Draws what casts a shadow on the map. Give the result of Aim to the shaders first.
    void Draw(Crowd&, Vec3 eye, std::span<const Thing>);

    /// Gives the map to a program that reads `shadowMap`, and does nothing for others.
    void Bind(const Program&) const;

private:
    Gpu& _gpu;
    GlTexture _texture;
    GLuint _frame = 0;
    std::array<Vec4, 3> _rows;
};

} // namespace Quillmere
