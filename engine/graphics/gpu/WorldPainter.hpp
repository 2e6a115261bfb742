/*
 * Declares what a picture of the world is made from, a view and a list of things, and the painter
 * that draws them into a target with its own crowd, shadow and glow helpers.
 */
#pragma once

#include "engine/graphics/Camera.hpp"
#include "engine/graphics/gpu/Crowd.hpp"
#include "engine/graphics/gpu/Glow.hpp"
#include "engine/graphics/gpu/ShadowMap.hpp"

namespace Quillmere {

struct SunLight {
    Vec3 direction; // towards the light
    Rgba color;
    float intensity = 1, shadow = 0;
};

struct View {
    Camera camera;
    Rgba background;
    std::optional<SunLight> sun;
    float glow = 0;
};

class WorldPainter {
public:
    explicit WorldPainter(Gpu&);

    Crowd::Figures Draw(const View&, std::span<const Thing>, const Target& to);

private:
    void SendGlobals();
    void SendView(const View&);
    /// False when the material's shader doesn't compile here.
    bool Use(const Material&);

    // Held by reference, so the Gpu must outlive the painter.
    Gpu& _gpu;
    GLuint _globals = 0, _view = 0;
    Crowd _crowd;
    ShadowMap _shadows;
    Glow _glow;
};

} // namespace Quillmere
