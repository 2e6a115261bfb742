#pragma once

#include "sample/art/Pens.hpp"

namespace Quillmere::Sample {

/// Picks a ramp's pen for a light from 0, dark, to 1. Between two pens a fine pattern decides, so that eight colours
/// look like thirty. All drawings use this.
Pen Tone(Ramp, double light, int x, int y);

/// True for this share of all places, spread evenly.
bool Among(double share, int x, int y);

/// A number from 0 to 1 that depends on place and seed alone.
double Speckle(int x, int y, int seed);

/// Smooth random hills and valleys from 0 to 1, about one in each unit. `wrap` is the width after which they repeat.
double Noise(double x, double y, int seed, int wrap = 0);
/// Noise with finer and finer detail.
double Clouds(double x, double y, int seed, int octaves = 4, int wrap = 0);

/// Rises smoothly from 0 at `from` to 1 at `to`.
double Smooth(double from, double to, double value);

} // namespace Quillmere::Sample
