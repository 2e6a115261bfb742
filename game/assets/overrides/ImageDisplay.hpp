#pragma once

#include "engine/base/Stream.hpp"

#include <optional>

namespace Quillmere {

/// How a picture of a mod is shown, from the document beside it: "TITLE.json" for "TITLE.png".
struct ImageDisplay {
    int Width = 0; // in pixels of 1600 x 1200
    // Instead of Width: a share of the screen's width. For pictures in a folder BOOK, a share of the page's width.
    float ScaleX = 0;
    float ScaleY = 0; // only for cut-scenes: a share of the screen's height
    // How much copies of a thing in the world differ in size and colour. 0 for not at all.
    float VarySize = 0;
    float VaryColor = 0;

    /// None when there is no such document. Throws Serialization for one that can't be read.
    static std::optional<ImageDisplay> Read(const Path& image);

    /// How wide a sprite is shown, in pixels of 1600 x 1200. 0: as wide as its picture.
    float WidthFor(const Path& image) const;
};

} // namespace Quillmere
