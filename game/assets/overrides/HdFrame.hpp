#pragma once

#include "engine/graphics/Texture.hpp"

namespace Quillmere {

/// A mod's finer picture of something in the world, shown as large as the old one.
struct HdFrame {
    TexturePtr Base;
    // The picture lit by the sun from each side. All four or none
    TexturePtr Front, Left, Right, Back;
    // How much several things with this picture differ from each other
    float VarySize = 0;
    float VaryColor = 0;

    bool HasSun() const { return Front != nullptr; }

    /// Also loads versions such as "3.left.png" beside "3.png". Throws InvalidData when a file is no picture.
    static HdFrame Load(const Path& file);
};

} // namespace Quillmere
