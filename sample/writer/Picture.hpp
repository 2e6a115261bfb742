#pragma once

#include <cstdint>
#include <vector>

namespace Quillmere::Sample {

using Pen = std::uint8_t;

/// A picture in old pixels: a pen for each, row by row from the top.
struct Picture {
    int width = 0;
    int height = 0;
    std::vector<Pen> pens;

    Picture() = default;
    Picture(int wide, int high, Pen filled = 0)
        : width(wide), height(high), pens(static_cast<std::size_t>(wide * high), filled)
    {
    }

    bool Has(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
    /// Returns 0, the clear pen, outside.
    Pen At(int x, int y) const { return Has(x, y) ? pens[y * width + x] : Pen{0}; }
    /// Does nothing outside.
    void Set(int x, int y, Pen pen)
    {
        if (Has(x, y))
            pens[y * width + x] = pen;
    }

    bool operator==(const Picture&) const = default;
};

} // namespace Quillmere::Sample
