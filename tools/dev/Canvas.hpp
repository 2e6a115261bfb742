#pragma once

#include "engine/graphics/Image.hpp"

namespace Quillmere::Tools {

/// A sheet to put pictures on. Places count from the upper left, and what lies outside is cut.
class Canvas {
public:
    Canvas(int width, int height, Pixel ground);

    /// Clear pixels leave what is there.
    void Draw(const Image&, int left, int top);
    void Fill(int left, int top, int width, int height, Pixel);

    const Image& Result() const { return _image; }

private:
    void Set(int x, int y, Pixel);

    Image _image;
};

} // namespace Quillmere::Tools
