/*
 * Draws the brass, ribbon and steel pictures pixel by pixel and hands them over as named, enlarged
 * images. A drawing function fills its Plate through a lambda that tests the parts in turn and
 * returns at the first that covers the pixel, so an earlier test lies on top of a later one;
 * pixels that no part covers stay as they were. Where there is an outline, it is added after this
 * pass, when the shape is complete. Treasures gathers the results and draws the gems from a table.
 */
#include "tools/art/Pictures.hpp"

#include "engine/base/Numbers.hpp"
#include "sample/art/Tone.hpp"

#include <numbers>

namespace Quillmere::Tools::Art {

using Sample::Smooth;

namespace {

struct Gem {
    const char* name;
    // A reference, so the table can only name materials that outlive it.
    const Material& stone;
    double glow = 0; // how much the gem itself shines
    bool isDim = false;
};

constexpr Gem Gems[] = {
    {"gem-rest", Garnet},     {"gem-dim", Garnet, 0, true},          {"gem-lit", Amber, 0.2},
    {"gem-anchor", Sapphire}, {"gem-anchor-dim", Sapphire, 0, true}, {"gem-hover", Moonstone, 0.2},
};

/// An eight-sided stone with a flat table, in a setting of brass.
Plate Draw(const Gem& gem)
{
    Plate plate(28, 28);
    plate.Each([&](int x, int y) {
        const double u = x - 13.5, v = y - 13.5;
        // Measures distance as an octagon: a corner with u = v = 13.5 gives 27 * 0.72 = 19.44 and
        // stays empty, while u = 12.5, v = 0.5 gives 12.5 and is still brass.
        const double far = std::max({std::abs(u), std::abs(v), (std::abs(u) + std::abs(v)) * 0.72});
        const double dark = gem.isDim ? 0.2 : 0;
        if (far > 12.6)
            return;
        // The direction of the nearest of eight facets, and how it faces the light.
        const double side = std::round(std::atan2(v, u) / (std::numbers::pi / 4)) * std::numbers::pi / 4;
        const double facing = Facing(std::cos(side), std::sin(side));
        // The light enters with opposite signs on the two sides of 10.6, so the outer ring is
        // bright where the inner one is dark, and the rim looks raised.
        if (far > 9.6)
            return plate.Paint(x, y, Brass, far > 10.6 ? 0.55 + facing * 0.36 - dark : 0.4 - facing * 0.34 - dark);
        if (far > 8.7)
            return plate.Set(x, y, Ink);
        const bool isTable = far < 5.4;
        const double within = gem.glow * (isTable ? 1 : 0.5);
        // Holds where x and y are 10 or 11, a spot of two by two pixels up and left of the middle.
        const bool isSpark = !gem.isDim && std::max(std::abs(u + 3), std::abs(v + 3)) < 1;
        plate.Paint(x, y, gem.stone, isSpark ? 1 : (isTable ? 0.6 : 0.42 + facing * 0.34) + within - dark);
    });
    plate.Outline();
    return plate;
}

Plate Bookmark()
{
    Plate plate(128, 32);
    plate.Each([&](int x, int y) {
        const double v = y - 15.5;
        // The two middle rows reach x = 125; at y = 1, v is -14.5 and the end is 125 - 13.5 * 0.72
        // = 115.28.
        const double end = 125 - std::max(0.0, std::abs(v) - 1) * 0.72; // a blunt point
        if (y < 1 || y > 30 || x > end)
            return;
        const double weave = Hills(x / 14.0, y / 1.5, 999, 999, 7, 2) - 0.5;
        const double leaves = Smooth(16, 0, x) * 0.4; // the shade of the page
        const double edge = y == 1 ? 0.22 : y == 30 ? -0.2 : 0;
        // Counts rows inwards from both edges: 3 is y = 4 and y = 27, where the stitches run four
        // pixels on and two off, and 4 is the darker row just inside them.
        const double seam = std::min(y - 1, 30 - y);
        const bool isStitch = seam == 3 && x % 6 < 4 && x < end - 5;
        if (isStitch)
            return plate.Paint(x, y, Brass, 0.62 - leaves);
        plate.Paint(x, y, Ribbon, 0.46 + weave * 0.2 + edge - leaves - (seam == 4 ? 0.1 : 0));
    });
    plate.Outline();
    return plate;
}

/// Points to the upper left corner.
Plate Sword()
{
    Plate plate(64, 64);
    plate.Each([&](int x, int y) {
        const double along = (x + y) / std::numbers::sqrt2, across = (x - y) / std::numbers::sqrt2;
        // Half the width of the blade; it grows from 0.4 to 3.6 at along = 14.5, which makes the
        // point.
        const double width = std::min(3.6, 0.4 + along * 0.22);
        if (along < 52 && std::abs(across) <= width) // the blade has a bright side, and a fuller
            return plate.Paint(x, y, Iron, std::abs(across) < 0.8 && along > 12 ? 0.42 : across > 0 ? 0.95 : 0.58);
        if (std::abs(along - 53.5) < 2.6 - std::abs(across) * 0.06 && std::abs(across) < 13)
            return plate.Paint(x, y, Brass, 0.6 - (along - 53.5) * 0.14 + across * 0.012);
        if (along >= 55 && along < 71 && std::abs(across) < 2.6)
            return plate.Paint(x, y, Leather, Floor(along + across * 0.5) % 4 < 2 ? 0.62 : 0.28);
        if (std::hypot(along - 74, across) < 4.2)
            return plate.Paint(x, y, Brass, 0.56 + Facing(x - 52.3, y - 52.3) * 0.1);
    });
    plate.Outline();
    return plate;
}

/// A feather that has just written a line.
Plate Quill()
{
    constexpr Material blue{0x142236, 0x46689a, 0xb4cce6, 7};
    Plate plate(80, 80);
    constexpr double fromX = 28, fromY = 64, toX = 66, toY = 5;
    const double length = std::hypot(toX - fromX, toY - fromY);
    const double rightX = (toX - fromX) / length, rightY = (toY - fromY) / length;
    plate.Each([&](int x, int y) {
        const double u = ((x - fromX) * rightX + (y - fromY) * rightY) / length;
        const double bow = std::sin(std::clamp(u, 0.0, 1.0) * std::numbers::pi) * 4; // the shaft bends
        const double v = (x - fromX) * -rightY + (y - fromY) * rightX + bow;         // to the right of the shaft
        const bool isShaft = u > 0.06 && u < 0.97 && std::abs(v) < 1.1 - u * 0.4;
        const double wide = v > 0 ? 8.5 : 11;
        const double vane =
            wide * Smooth(0.22, 0.42, u) * std::sqrt(std::max(0.0, 1 - std::pow(std::max(0.0, u - 0.3) / 0.7, 3)));
        const double barb = u * length - std::abs(v) * 0.75; // the barbs point upwards
        // Gaps come where barb is 5, 20, 35 and so on, since 45, 60 and 75 are multiples of 15.
        // Only the outer part of the left vane is split.
        const bool isGap = std::fmod(barb + 40, 15) < 1.1 && std::abs(v) > vane * 0.45 && v < 0;
        if (u <= 0.06 && u > -0.1 && std::abs(v) < 1.5 + std::min(0.0, u) * 12)
            return plate.Set(x, y, Ink); // the nib
        if (isShaft)
            return plate.Paint(x, y, Paper, v < 0 ? 0.95 : 0.6);
        if (u > 0.2 && u < 1 && std::abs(v) < vane && !isGap) {
            const double light = (v < 0 ? 0.62 : 0.4) + std::sin(barb * 1.5) * 0.07 - std::abs(v) / wide * 0.12;
            return plate.Paint(x, y, blue, light);
        }
    });
    plate.Outline();
    // Drawn after Outline, so the ink gets no outline itself. The wave flattens to the right, and
    // from x = 9 the line is two rows thick.
    for (int x = 4; x < 27; x++) { // ink, still wet at its end
        const int y = static_cast<int>(std::lround(69 + std::sin(x * 0.75) * 2.4 * (1 - x / 40.0)));
        for (int row = y; row <= y + (x > 8); row++)
            plate.Set(x, row, 0x3a2a22);
    }
    return plate;
}

Plate Sparkle()
{
    Plate plate(15, 15);
    plate.Each([&](int x, int y) {
        const int u = std::abs(x - 7), v = std::abs(y - 7), ray = std::max(u, v), beside = std::min(u, v);
        // Becomes the alpha of a white pixel: an arm falls from 255 to 45 at its last pixel, 7
        // from the middle, and the pixels beside it from 185 to 50.
        const int light = beside == 0 ? 255 - std::max(0, ray - 2) * 42 : beside == 1 && ray < 5 ? 230 - ray * 45 : 0;
        if (light > 0)
            plate.Set(x, y, Pixel{255, 255, 255, static_cast<std::uint8_t>(light)});
    });
    return plate;
}

} // namespace

std::vector<Picture> Treasures()
{
    std::vector<Picture> all = {
        {"bookmark", Bookmark().Enlarged(4)},
        {"sword-cursor", Sword().Enlarged(2)},
        {"quill", Quill().Enlarged(4)},
        {"sparkle", Sparkle().Enlarged(4)},
    };
    for (const Gem& gem : Gems)
        all.push_back({gem.name, Draw(gem).Enlarged(4)});
    return all;
}

} // namespace Quillmere::Tools::Art
