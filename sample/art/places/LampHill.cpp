/*
 * Paints a hill at the water with a path, a lamp tower and pines, all placed from the hill's
 * middle, shore and size, so that it can stand anywhere at any scale. DrawByNight has Draw paint
 * the hill on a picture of its own, darkens only that, and lays it over what is already in the
 * target, so the sky must be there first.
 */
#include "sample/art/places/LampHill.hpp"

#include "engine/base/Numbers.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/places/Landscape.hpp"

namespace Quillmere::Sample {

void Draw(Picture& to, const LampHill& hill)
{
    const auto [x0, shore, size, burns] = hill;
    // Two bell curves: the hill, 52 high, and a shoulder, 9 high, 72 to the left. Starting 3 below
    // the shore lets the flanks sink under it, where the column loop has nothing to draw.
    const auto crestAt = [&](int x) {
        const double aside = (x - x0) / size, round = aside / 96, shoulder = (aside + 72) / 26;
        return Floor(shore + 3 -
                     size * (52 * std::exp(-2 * round * round) + 9 * std::exp(-shoulder * shoulder) -
                             5 * (Clouds(aside / 17, 0, 92) - 0.5)));
    };
    for (int x = 0; x < to.width; x++) {
        // Rows count downwards, so ground that rises to the right gives a positive slope and more
        // light.
        const double slope = (crestAt(x - 3) - crestAt(x + 3)) / 6.0; // up to the right
        const int crest = crestAt(x);
        for (int y = crest; y < shore; y++) {
            const double grass = Clouds(x / 8.0, (y - 0.6 * crest) / 3.0, 93) - 0.5;
            const double rim = y == crest ? 0.5 : y == crest + 1 ? 0.2 : 0;
            const double foot = -0.25 * Smooth(shore - 14 * size, shore, y);
            to.Set(x, y, Tone(Pens::FarGrass, 0.42 + 0.3 * slope + 0.5 * grass + rim + foot, x, y));
            if (y >= shore - 2 && Clouds(x / 4.0, y, 99) > 0.45) // stones at the water
                to.Set(x, y, Tone(Pens::Slate, 0.5 + 0.4 * (Speckle(x, y, 98) - 0.5), x, y));
        }
    }
    const float top = static_cast<float>(shore) - 47 * size;
    for (int y = Ceiling(top + 2 * size); y < shore - 2; y++) { // the path
        const double down = (y - top) / (45 * size);
        const double middle = x0 + size * (15 * std::sin(9 * down) * (0.4 + 0.6 * down) - 26 * down);
        const double half = size * (0.6 + 1.2 * down);
        for (int x = Floor(middle - half); x <= middle + half; x++)
            to.Set(x, y, Tone(Pens::Sand, 0.5 + 0.4 * (Speckle(x, y, 97) - 0.5), x, y));
    }
    LampTower(burns).DrawOn(to, {.foot = {x0, top}, .scale = 11 * size, .tilt = 2});
    constexpr Vec3 pines[] = {{-86, 41, 3.4f}, {-75, 39, 4.2f}, {-65, 40, 3.6f}, {-56, 42, 4.6f},
                              {-46, 35, 3.2f}, {32, 17, 2.8f},  {41, 23, 3.6f},  {50, 27, 3.1f},
                              {60, 36, 4.4f},  {72, 38, 3.6f},  {83, 43, 4.8f},  {97, 44, 4}}; // x, y and size
    // The number given to Pine is the unscaled x, so it stays the same for hills of other sizes.
    for (const Vec3& pine : pines)
        Pine(static_cast<int>(pine.x))
            .DrawOn(to, {.foot = {x0 + size * pine.x, top + size * pine.y}, .scale = size * pine.z});
}

void DrawByNight(Picture& to, Area area, const LampHill& hill)
{
    Picture land(to.width, to.height);
    Draw(land, hill);
    if (hill.burns) {
        const Beacon lamp{hill.x, hill.shore - 87 * hill.size, 130 * hill.size};
        // Must come before Lay, so that the hill stands in front of the glow.
        Glow(to, area, lamp.x, lamp.y, lamp.size);
        Nightfall(land, std::span(&lamp, 1));
    } else {
        Nightfall(land);
    }
    Lay(to, land, 0, 0);
}

} // namespace Quillmere::Sample
