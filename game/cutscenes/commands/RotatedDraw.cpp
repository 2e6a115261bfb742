/*
 * Turns a picture by going through the pixels of the result and looking up where each comes from,
 * so that turning leaves no holes. Bounds gives the result's size.
 */
#include "game/cutscenes/commands/RotatedDraw.hpp"

#include "engine/base/Numbers.hpp"

#include <numbers>

namespace Quillmere {

auto RotatedDraw::Bounds(int width, int height, double angleDegrees) -> Size
{
    constexpr double noise = 1e-9; // the cosine of 90 degrees isn't quite 0
    const double angle = angleDegrees * std::numbers::pi / 180;
    const double c = std::abs(std::cos(angle)), s = std::abs(std::sin(angle));
    // Without the noise taken off, 320 x 200 turned by 90 degrees could become 201 wide instead of
    // 200.
    return {Ceiling(c * width + s * height - noise), Ceiling(s * width + c * height - noise)};
}

Image RotatedDraw::Turn(const Image& image, Size stretched, float angleDegrees)
{
    const float angle = angleDegrees * (std::numbers::pi_v<float> / 180);
    const float s = std::sin(angle), c = std::cos(angle);
    const auto [width, height] = Bounds(stretched.Width, stretched.Height, angleDegrees);
    Image turned{width, height, std::vector<Pixel>(static_cast<std::size_t>(width) * static_cast<std::size_t>(height))};
    auto pixel = turned.pixels.begin();
    for (int row = 0; row < height; row++) {
        const float dy = static_cast<float>(row) - static_cast<float>(height) * 0.5f;
        for (int column = 0; column < width; column++, ++pixel) {
            const float dx = static_cast<float>(column) - static_cast<float>(width) * 0.5f;
            // Turns back around the centres. For 4 x 2 at 90 degrees the result is 2 x 4: row 0,
            // column 1 comes from x = 0, y = 1, while column 0 gives y = 2, outside the picture,
            // and keeps the default Pixel.
            const int x = RoundEven(static_cast<float>(stretched.Width) * 0.5f + s * dy + c * dx);
            const int y = RoundEven(static_cast<float>(stretched.Height) * 0.5f + c * dy - s * dx);
            if (x >= 0 && x < stretched.Width && y >= 0 && y < stretched.Height)
                *pixel =
                    image.pixels[y * image.height / stretched.Height * image.width + x * image.width / stretched.Width];
        }
    }
    return turned;
}

} // namespace Quillmere
