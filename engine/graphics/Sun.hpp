#pragma once

#include "engine/graphics/Listed.hpp"

namespace Quillmere {

/// The sun or the moon. Shines along its object's forward axis on what has an enhanced shader. A scene has one at most.
class Sun final : public Listed<Sun> {
public:
    Rgba color = White;
    float intensity = 1;
    float shadow = 0; // how dark its shadows are; 0 casts none
};

} // namespace Quillmere
