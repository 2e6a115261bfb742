#pragma once

#include "engine/graphics/Texture.hpp"

namespace Quillmere {

/// A finer picture of something in the world, as a mod has drawn it. It is as large there as the old one.
struct HdFrame {
    TexturePtr Base;
    // The same, lit by the sun from a side. All four or none
    TexturePtr Front, Left, Right, Back;
    // How much one differs from the next
    float VarySize = 0;
    float VaryColor = 0;

    bool HasSun() const { return Front != nullptr; }

    /// With the versions that lie beside it: "3.png" has "3.left.png". Throws InvalidData for what is no picture.
    static HdFrame Load(const Path& file);
};

} // namespace Quillmere
