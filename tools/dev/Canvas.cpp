/*
 * Paints pictures and rectangles onto one image. Draw and Fill both go through Set, which alone
 * cuts off what lies outside and turns places counted from the top into rows stored from the
 * bottom.
 */
#include "tools/dev/Canvas.hpp"

#include "engine/base/Errors.hpp"

namespace Quillmere::Tools {

Canvas::Canvas(std::int64_t width, std::int64_t height, Pixel ground)
{
    constexpr std::int64_t longest = 1 << 16, most = 1 << 28;
    // The sides are checked before the product, which therefore can't overflow.
    if (width < 0 || height < 0 || width > longest || height > longest || width * height > most)
        throw Errors::InvalidData(fmt::format("A picture of {}x{} pixels is too large.", width, height));
    _image = {static_cast<int>(width), static_cast<int>(height),
              std::vector<Pixel>(static_cast<std::size_t>(width * height), ground)};
}

void Canvas::Set(std::int64_t x, std::int64_t y, Pixel pixel)
{
    // The lowest row is stored first: in a sheet 10 high, y = 0 goes to row 9. Draw turns its
    // source likewise.
    if (x >= 0 && x < _image.width && y >= 0 && y < _image.height)
        _image.pixels[(_image.height - 1 - y) * _image.width + x] = pixel;
}

void Canvas::Draw(const Image& picture, std::int64_t left, std::int64_t top)
{
    for (int y = 0; y < picture.height; y++) {
        for (int x = 0; x < picture.width; x++) {
            const int row = picture.height - 1 - y;
            if (const Pixel pixel = picture.pixels[row * picture.width + x]; pixel.a != 0)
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
