#pragma once

#include "engine/base/Geometry.hpp"
#include "sample/art/Surfaces.hpp"

/// Puts finished pictures into another light, in true colours. Only then it looks for the pens that come nearest.
namespace Quillmere::Sample {

/// Lets warm light fall round a place, within an area. Close to it the air itself glows.
void Glow(Picture&, Area, double x, double y, double size);

/// The path of broken strokes that a light in the distance lays over the water towards us.
void Sparkle(Picture&, Area water, int x, int seed);

/// A beam that a lamp sends to the right, wider and fainter on its way.
void Beam(Picture&, Area, Vec2 from, Vec2 to);

/// A light in the night, and how far it reaches.
struct Beacon {
    double x = 0;
    double y = 0;
    double size = 0;
};
/// Turns a picture that was drawn by day into one by starlight. Near lamps it keeps its colours.
void Nightfall(Picture&, std::span<const Beacon> lamps = {});

/// Lets what glows in an area flicker, in pictures of rooms and stories. Comes last: no other light may fall on it.
void Flicker(Picture&, Area flame);

} // namespace Quillmere::Sample
