#pragma once

#include "engine/base/Stream.hpp"

#include <optional>

namespace Quillmere {

/// How a picture of a mod is shown, from the document beside it: "TITLE.json" for "TITLE.png".
struct ImageDisplay {
    int Width = 0;    // on the canonical screen
    float ScaleX = 0; // the share of the screen, or of the book, in place of a width
    float ScaleY = 0;
    float VarySize = 0; // how much things of the world differ from each other
    float VaryColor = 0;

    /// None without a document. Throws Serialization for one that can't be read.
    static std::optional<ImageDisplay> Read(const Path& image);

    /// How wide a sprite is shown. 0: as wide as its picture.
    float WidthFor(const Path& image) const;
};

} // namespace Quillmere
