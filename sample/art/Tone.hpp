#pragma once

#include "sample/art/Pens.hpp"

namespace Quillmere::Sample {

/// The pen of a ramp for a light from 0, dark, to 1. Between two pens a fine pattern decides, so that eight colours
/// look like thirty. Everything is drawn through this.
Pen Tone(Ramp, double light, int x, int y);

/// True for a share of all pixels, spread evenly.
bool Among(double share, int x, int y);

/// A number from 0 to 1 that depends on place and seed alone.
double Speckle(int x, int y, int seed);

/// Soft hills and valleys from 0 to 1, about one in each unit. With `wrap` the pattern begins anew after so many units
/// across.
double Noise(double x, double y, int seed, int wrap = 0);
/// Speckles with finer and finer detail laid over them.
double Clouds(double x, double y, int seed, int octaves = 4, int wrap = 0);

/// From 0 below the first edge to 1 above the second.
double Smooth(double from, double to, double value);

} // namespace Quillmere::Sample
