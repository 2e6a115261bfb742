#include "engine/base/Numbers.hpp"
#include "sample/art/Tone.hpp"
#include "tools/art/Pictures.hpp"

namespace Quillmere::Tools::Art {

using Sample::Smooth;

namespace {

/// Old oak boards. The grain runs across, so that the picture's sides join when it is mirrored.
Plate Boards()
{
    constexpr Material oak{0x120b08, 0x3c2517, 0x7a5232, 12};
    constexpr int width = 360, height = 240, board = 48;
    Plate plate(width, height);
    plate.Each([&](int x, int y) {
        const int number = y / board, down = y % board;
        const double bend = (Hills(x / 70.0, number * 3 + 0.5, 99, 99, 11, 2) - 0.5) * 16;
        const double rings = Hills(x / 150.0 + 7 * number, (down + bend) / 5.5 + 20 * number, 999, 999, 23, 3);
        const double fibres = Hills(x / 16.0, y / 1.3, 99, 999, 31, 2);
        double light = 0.42 + 0.05 * (number * 7 % 5 - 2) + (rings - 0.5) * 0.62 + (fibres - 0.5) * 0.16;
        if (down == 0)
            light = 0.02; // the gap
        else if (down == 1)
            light += 0.12;
        else if (down >= board - 2)
            light -= 0.14;
        plate.Paint(x, y, oak, light);
    });
    return plate;
}

/// Darkest where the leaves meet, and nothing at the sides.
Image Crease()
{
    constexpr int width = 128, height = 4;
    Image image{width, height, {}};
    for (int i = 0; i < width * height; i++) {
        const double far = std::abs(i % width - (width - 1) / 2.0) / (width / 2.0);
        const double valley = std::pow(1 - far, 2.2) * 0.72, seam = Smooth(0.05, 0, far) * 0.28;
        image.pixels.push_back({26, 14, 8, RoundEven<std::uint8_t>((valley + seam) * 255)});
    }
    return image;
}

} // namespace

std::vector<Picture> Table()
{
    return {{"table", Boards().Enlarged(4)}, {"crease", Crease()}};
}

} // namespace Quillmere::Tools::Art
