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

/// Rough stone, around a tone from 0 to 1. Half as rough, it is calm enough to be written on.
void Stone(Picture&, Area, Ramp, double tone, int seed, double rough = 1);
/// A line of light above and left, one of shade below and right; the other way round for what is sunk in.
void Bevel(Picture&, Area, Ramp, bool sunk = false);
/// Old paper, darker towards the edges of the area.
void Parchment(Picture&, Area, double tone, int seed);
/// The page behind dialogues, sheets and towns: both dark ink and pale letters with a shadow can be read on it.
void TalkPage(Picture&);
/// One pen everywhere.
void Fill(Picture&, Area, Pen);
/// A frame one pixel thick.
void Outline(Picture&, Area, Pen);
/// A part of another picture, to the same place.
void Copy(Picture& to, const Picture& from, Area);
/// Lays a picture over another; its clear pixels change nothing.
void Lay(Picture& onto, const Picture&, int x, int y);

} // namespace Quillmere::Sample
