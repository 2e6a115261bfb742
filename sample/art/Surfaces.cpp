/*
 * Paints stone, paper, edges and plain areas into a picture that the caller owns, and moves pixels
 * from one picture to another. Right and Bottom of an area are the first pixels outside it, so
 * loops stop before them and edges are drawn one less. Nothing here trims an area to the picture,
 * so callers pass areas that fit.
 */
#include "sample/art/Surfaces.hpp"

#include "sample/art/Tone.hpp"

namespace Quillmere::Sample {

void Stone(Picture& picture, Area area, Ramp ramp, double tone, int seed, double rough)
{
    for (int y = area.y; y < area.Bottom(); y++) {
        for (int x = area.x; x < area.Right(); x++) {
            const double height = Clouds(x / 18.0, y / 14.0, seed);
            const double upLeft = Clouds(x / 18.0 + 0.12, y / 14.0 + 0.12, seed);
            // The slope weighs four times as much as the height: 0.6 beside 0.5 gives 0.035 + 0.14
            // = 0.175.
            const double relief = (height - 0.5) * 0.35 + (height - upLeft) * 1.4;
            const double grain = Speckle(x, y, seed) - 0.5;
            picture.Set(x, y, Tone(ramp, tone + rough * relief + grain * 0.05, x, y));
        }
    }
}

void Bevel(Picture& picture, Area area, Ramp ramp, bool sunk)
{
    const Pen light = ramp.At(sunk ? 0 : ramp.Steps());
    const Pen dark = ramp.At(sunk ? ramp.Steps() - 1 : 0);
    for (int x = area.x; x < area.Right(); x++) {
        picture.Set(x, area.y, light);
        picture.Set(x, area.Bottom() - 1, dark);
    }
    // The sides come last and so own the corners: the upper right one is dark, the lower left one
    // light.
    for (int y = area.y; y < area.Bottom(); y++) {
        picture.Set(area.x, y, light);
        picture.Set(area.Right() - 1, y, dark);
    }
}

void Parchment(Picture& picture, Area area, double tone, int seed)
{
    for (int y = area.y; y < area.Bottom(); y++) {
        for (int x = area.x; x < area.Right(); x++) {
            const double stains = Clouds(x / 40.0, y / 34.0, seed) - 0.5;
            const double fibres = Clouds(x / 3.0, y / 1.2, seed + 10, 2) - 0.5;
            const int edge = std::min({x - area.x, y - area.y, area.Right() - 1 - x, area.Bottom() - 1 - y});
            // Stains shift the worn border, by 7 pixels for a stain of 0.5, so that it doesn't
            // follow the edge like a frame.
            const double worn = 0.24 * (1 - Smooth(0, 22, edge + 14 * stains));
            picture.Set(x, y, Tone(Pens::Paper, tone + stains * 0.3 + fibres * 0.1 - worn, x, y));
        }
    }
}

void Fill(Picture& picture, Area area, Pen pen)
{
    for (int y = area.y; y < area.Bottom(); y++)
        for (int x = area.x; x < area.Right(); x++)
            picture.Set(x, y, pen);
}

void Outline(Picture& picture, Area area, Pen pen)
{
    Fill(picture, {area.x, area.y, area.width, 1}, pen);
    Fill(picture, {area.x, area.Bottom() - 1, area.width, 1}, pen);
    Fill(picture, {area.x, area.y, 1, area.height}, pen);
    Fill(picture, {area.Right() - 1, area.y, 1, area.height}, pen);
}

// Clear pixels are copied too and wipe out what was there, unlike in Lay.
void Copy(Picture& to, const Picture& from, Area area)
{
    for (int y = area.y; y < area.Bottom(); y++)
        for (int x = area.x; x < area.Right(); x++)
            to.Set(x, y, from.At(x, y));
}

void Lay(Picture& onto, const Picture& picture, int x, int y)
{
    for (int row = 0; row < picture.height; row++)
        for (int column = 0; column < picture.width; column++)
            if (const Pen pen = picture.At(column, row))
                onto.Set(x + column, y + row, pen);
}

} // namespace Quillmere::Sample
