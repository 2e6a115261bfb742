#include "tools/dev/Canvas.hpp"

namespace Quillmere::Tools {

Canvas::Canvas(int width, int height, Pixel ground)
    : _image{width, height, std::vector<Pixel>(static_cast<std::size_t>(width * height), ground)}
{
}

void Canvas::Set(int x, int y, Pixel pixel)
{
    if (x >= 0 && x < _image.width && y >= 0 && y < _image.height)
        _image.pixels[static_cast<std::size_t>((_image.height - 1 - y) * _image.width + x)] = pixel;
}

void Canvas::Draw(const Image& picture, int left, int top)
{
    for (int y = 0; y < picture.height; y++) {
        for (int x = 0; x < picture.width; x++) {
            const int row = picture.height - 1 - y;
            if (const Pixel pixel = picture.pixels[static_cast<std::size_t>(row * picture.width + x)]; pixel.a != 0)
                Set(left + x, top + y, pixel);
        }
    }
}

void Canvas::Fill(int left, int top, int width, int height, Pixel pixel)
{
    for (int y = top; y < top + height; y++)
        for (int x = left; x < left + width; x++)
            Set(x, y, pixel);
}

} // namespace Quillmere::Tools
