/*
 * Paints a hamlet's pictures pixel by pixel: Clouds and Speckle supply the irregularities, sums of
 * small terms set the brightness, and Tone picks each such pixel from a ramp. The functions share
 * no state, and each public one returns its finished Picture by value. Wall works in layers, so
 * each later Beam, Fill, Window or Door paints over what the earlier steps left.
 */
#include "sample/village/VillageArt.hpp"

#include "sample/art/Surfaces.hpp"
#include "sample/art/Tone.hpp"

namespace Quillmere::Sample::VillageArt {

namespace {
void Beam(Picture& wall, Area area)
{
    // Shade falls from left to right: a beam 3 wide starts with 0.42, 0.37 and 0.33 before the
    // grain is added. Dividing y by 3 gives three rows the same speckle, so the grain runs
    // upright.
    for (int y = area.y; y < area.Bottom(); y++) {
        for (int x = area.x; x < area.Right(); x++)
            wall.Set(x, y,
                     Tone(Pens::Earth, 0.42 - 0.14 * (x - area.x) / area.width + 0.2 * Speckle(x, y / 3, 5), x, y));
    }
}

void Window(Picture& wall, int left, int top)
{
    Fill(wall, {left, top, 9, 9}, Pens::Earth.At(1));
    // Row 4 and column 4 are bars that leave four panes of 3 by 3. The glow fades from 0.97 in row
    // 1 to 0.49 in row 7.
    for (int y = 1; y < 8; y++) {
        for (int x = 1; x < 8; x++)
            wall.Set(left + x, top + y,
                     x == 4 || y == 4 ? Pens::Earth.At(2) : Tone(Pens::Ember, 1.05 - 0.08 * y, x, y));
    }
    Fill(wall, {left - 1, top + 9, 11, 1}, Pens::Earth.At(5));
}

void Door(Picture& wall, int left)
{
    const int top = wall.height - 21;
    Fill(wall, {left, top, 12, 21}, Pens::Earth.At(0));
    // Runs from 1 to the wall's last row, so the dark fill remains as a frame above and at both
    // sides, but not below. Columns 3, 6 and 9 become the gaps between planks.
    for (int y = 1; y < 21; y++) {
        for (int x = 1; x < 11; x++)
            wall.Set(left + x, top + y, Tone(Pens::Wood, (x % 3 == 0 ? 0.1 : 0.42) + 0.1 * Speckle(x, y / 4, 2), x, y));
    }
    wall.Set(left + 9, top + 11, Pens::Gold);
}
} // namespace

Picture Tile(Ramp ramp, double grain, int seed)
{
    Picture tile(64, 64);
    for (int y = 0; y < 64; y++) {
        for (int x = 0; x < 64; x++) {
            // Two patterns that end at different edges, mixed so that neither edge shows.
            const double across = Clouds(x / 8.0, y / 8.0, seed, 3, 8);
            // The same pattern one tile higher. At y = 64 it would equal row 0 of `across`, so the
            // last row leads into the first row of the next tile. Sideways, 64 / 8 = 8 is the
            // period passed to Clouds.
            const double below = Clouds(x / 8.0, (y - 64) / 8.0, seed, 3, 8);
            const double soft = std::lerp(across, below, Smooth(0, 64, y));
            tile.Set(x, y, Tone(ramp, 0.5 + (soft - 0.5) * 0.9 + (Speckle(x, y, seed) - 0.5) * grain, x, y));
        }
    }
    return tile;
}

Picture Wall(int width, int height, Ramp plaster, bool door, int seed)
{
    Picture wall(width, height);
    for (int y = 0; y < height; y++) {
        for (int x = 0; x < width; x++) {
            const double damp = 0.3 * Smooth(height * 0.72, height, y);
            wall.Set(x, y, Tone(plaster, 0.74 + (Clouds(x / 6.0, y / 5.0, seed) - 0.5) * 0.35 - damp, x, y));
        }
    }
    Beam(wall, {0, 0, width, 3});
    Beam(wall, {0, height / 2, width, 2});
    // A wall 63 wide has a step of 20 and posts at 0, 20, 40 and 60, the last ending flush at
    // column 62. The step must be above zero, so the width must be at least 6.
    for (int x = 0; x < width; x += (width - 3) / 3)
        Beam(wall, {x, 0, 3, height});
    Fill(wall, {0, height - 2, width, 2}, Pens::Slate.At(2));
    for (const int left : {width / 6 - 3, width * 5 / 6 - 5})
        Window(wall, left, height / 5);
    if (door)
        Door(wall, width / 2 - 6);
    return wall;
}

Picture Roof(int width, int height, Ramp tiles, int seed)
{
    Picture roof(width, height);
    for (int y = 0; y < height; y++) {
        const int row = y / 4;
        for (int x = 0; x < width; x++) {
            // Each course moves by 3, half a tile of 6, so the joints of neighbouring courses
            // alternate and every second course lines up again.
            const int shifted = x + row * 3;
            const double gap = shifted % 6 == 0 || y % 4 == 3 ? -0.3 : 0;
            const double tile = (Speckle(shifted / 6, row, seed) - 0.5) * 0.35;
            roof.Set(x, y, Tone(tiles, 0.6 + gap + tile + (y % 4 == 0 ? 0.12 : 0), x, y));
        }
    }
    return roof;
}

Picture Standing(const Clay& clay, int width, int height, float scale)
{
    Picture picture(width, height);
    clay.DrawOn(picture, {.foot = {static_cast<float>(width) / 2, static_cast<float>(height) - 2}, .scale = scale});
    return picture;
}

Picture Hills()
{
    Picture hills(1024, 29, Pens::Sky.light);
    for (int ridge = 0; ridge < 2; ridge++) {
        const double step = ridge == 0 ? 32 : 16; // the hills repeat after 1024 pixels
        for (int x = 0; x < hills.width; x++) {
            const double rise = Clouds(x / step, ridge, 70 + ridge, 4, static_cast<int>(1024 / step));
            // As rise goes from 0 to 1, the far crest climbs from row 22 to 5 and the near one
            // from 26 to 16. The near ridge is drawn second and covers the far one's foot.
            const int top = ridge == 0 ? 5 + static_cast<int>(17 * (1 - rise)) : 16 + static_cast<int>(10 * (1 - rise));
            for (int y = top; y < hills.height; y++) {
                const double rough = ridge == 0 ? Clouds(x / 4.0, y / 3.0, 5) - 0.5 : Speckle(x / 2, y, 2) - 0.5;
                const double lit = y == top ? 0.2 : 0;
                hills.Set(
                    x, y,
                    Tone(ridge == 0 ? Pens::FarHill : Ramp{Pens::FarGrass.dark, 229}, 0.5 + rough * 0.5 + lit, x, y));
            }
        }
    }
    return hills;
}

} // namespace Quillmere::Sample::VillageArt
