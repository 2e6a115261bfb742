#pragma once

#include "engine/graphics/Image.hpp"

namespace Quillmere::Tools {

/// A sheet to put pictures on. Places count from the upper left, and what lies outside is cut.
class Canvas {
public:
    /// Throws InvalidData for a sheet that is too large to be looked at.
    Canvas(std::int64_t width, std::int64_t height, Pixel ground);

    /// Clear pixels of the picture change nothing.
    void Draw(const Image&, std::int64_t left, std::int64_t top);
    void Fill(int left, int top, int width, int height, Pixel);

    const Image& Result() const { return _image; }

private:
    void Set(std::int64_t x, std::int64_t y, Pixel);

    Image _image;
};

} // namespace Quillmere::Tools
