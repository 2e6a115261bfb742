#pragma once

#include "engine/graphics/Texture.hpp"

namespace Quillmere {

/// A mod's finer picture of something in the world, shown as large as the old one.
struct HdFrame {
    TexturePtr Base;
    // The picture with the sun at each side. All four are null when a file is missing.
    TexturePtr Front, Left, Right, Back;
    // How much copies of the thing differ in size and colour: 0.1 is up to a tenth more or less.
    float VarySize = 0;
    float VaryColor = 0;

    bool HasSun() const { return Front != nullptr; }

    /// Also loads versions such as "3.left.png" beside "3.png". Throws InvalidData when a file is no picture.
    static HdFrame Load(const Path& file);
};

} // namespace Quillmere
