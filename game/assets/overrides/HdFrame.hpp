#pragma once

#include "engine/graphics/Texture.hpp"

namespace Quillmere {

/// A finer picture of something in the world, drawn for a mod and shown as large as the old one.
struct HdFrame {
    TexturePtr Base;
    // The picture lit by the sun from each side. All four or none
    TexturePtr Front, Left, Right, Back;
    // How much one thing differs from the next
    float VarySize = 0;
    float VaryColor = 0;

    bool HasSun() const { return Front != nullptr; }

    /// Also loads the versions that lie beside the picture: "3.png" has "3.left.png". Throws InvalidData for what is no
    /// picture.
    static HdFrame Load(const Path& file);
};

} // namespace Quillmere
