#pragma once

#include "engine/graphics/gpu/Gpu.hpp"

namespace Quillmere {

/// Makes light glow that is brighter than a screen can show. The view is drawn into half floats first, since bytes
/// would cut such light off.
class Glow {
public:
    explicit Glow(Gpu&);

    /// Not every GPU can draw into half floats.
    bool IsPossible() const { return _isPossible; }

    /// From now on all is drawn into half floats.
    void Begin(Gpu::Size);
    void End(const Target& to, float strength);

private:
    struct Layer {
        GlTexture texture;
        GlFrame frame;
        GlDepth depth;
    };

    Layer MakeLayer(Gpu::Size, bool hasDepth);

    Gpu& _gpu;
    bool _isPossible;
    Gpu::Size _size;
    Layer _view, _bright, _spread;
};

} // namespace Quillmere
