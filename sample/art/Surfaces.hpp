#pragma once

#include "sample/art/Pens.hpp"

namespace Quillmere::Sample {

/// A part of a picture, in old pixels.
struct Area {
    int x = 0;
    int y = 0;
    int width = 0;
    int height = 0;

    int Right() const { return x + width; }
    int Bottom() const { return y + height; }
    Area Inside(int by) const { return {x + by, y + by, width - 2 * by, height - 2 * by}; }
};

/// Draws rough stone around a tone from 0 to 1. With a `rough` of 0.5 it is calm enough to be written on.
void Stone(Picture&, Area, Ramp, double tone, int seed, double rough = 1);
/// Draws a line of light above and left, and one of shade below and right; the other way round when sunk.
void Bevel(Picture&, Area, Ramp, bool sunk = false);
/// Draws old paper, darker towards the edges of the area.
void Parchment(Picture&, Area, double tone, int seed);
/// Draws the page behind dialogues, sheets and towns: both dark ink and pale letters with a shadow can be read on it.
void TalkPage(Picture&);
void Fill(Picture&, Area, Pen);
/// Draws a frame one pixel thick.
void Outline(Picture&, Area, Pen);
/// Copies a part of another picture to the same place.
void Copy(Picture& to, const Picture& from, Area);
/// Lays a picture over another; its clear pixels change nothing.
void Lay(Picture& onto, const Picture&, int x, int y);

} // namespace Quillmere::Sample
