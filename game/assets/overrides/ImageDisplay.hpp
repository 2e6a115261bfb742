#pragma once

#include "engine/base/Stream.hpp"

#include <optional>

namespace Quillmere {

/// How a picture of a mod is shown, from the document beside it: "TITLE.json" for "TITLE.png".
struct ImageDisplay {
    int Width = 0;    // in pixels of a 1600 x 1200 screen
    float ScaleX = 0; // instead of Width: a share of the screen's width, or of the book's
    float ScaleY = 0;
    float VarySize = 0; // see HdFrame
    float VaryColor = 0;

    /// None when there is no such document. Throws Serialization for one that can't be read.
    static std::optional<ImageDisplay> Read(const Path& image);

    /// How wide a sprite is shown. Returns 0 when that is the width of its picture.
    float WidthFor(const Path& image) const;
};

} // namespace Quillmere
