#pragma once

#include "engine/graphics/gpu/Crowd.hpp"

namespace Quillmere {

/// How far the sun reaches, 100 units around what is looked at.
class ShadowMap {
public:
    static constexpr int Pixels = 2048;

    explicit ShadowMap(Gpu&);

    /// Turns the map to the sun. Gives the rows that lead from places, which count from the eye, to places on the map.
    std::array<Vec4, 3> Aim(Vec3 eye, Vec3 forward, Vec3 towardsSun);
    /// Draws what casts a shadow there. The view's values have been sent already.
    void Draw(Crowd&, Vec3 eye, std::span<const Thing>);

    /// For a program that asks for `shadowMap`.
    void Bind(const Program&) const;

private:
    Gpu& _gpu;
    GlTexture _texture;
    GLuint _frame = 0;
    std::array<Vec4, 3> _rows;
};

} // namespace Quillmere
