#pragma once

#include "sample/art/Clay.hpp"
#include "sample/art/Surfaces.hpp"

/// Draws landscapes of the valley: sky, hills, water, trees and houses.
namespace Quillmere::Sample {

/// Where a screen shows the land.
inline constexpr Area LandView{13, 11, 294, 101};

enum class Hour { Day, Dusk, Night };

/// Draws the sky, lighter towards the horizon, with clouds by day and stars at night.
void Sky(Picture&, Area, Hour, int seed);

/// A range of hills from its crest down to the area's lower edge.
struct Hills {
    double crest = 0;  // middle height of the crest, in rows of the picture
    double height = 0; // how far the crest rises and falls
    double length = 60;
    Ramp ramp;
    double tone = 0.5;
    int seed = 0;
};
/// Draws hills, and gives the row of their crest for each column.
std::vector<int> Draw(Picture&, Area, const Hills&);

/// Draws water that mirrors what stands above its upper edge.
void Lake(Picture&, Area, Hour, int seed);
/// Draws a road that comes towards us, from a column at the top of the area to another at its bottom.
void Road(Picture&, Area, double fromX, double toX, double width, int seed);
void Meadow(Picture&, Area, Ramp, double tone, int seed);

/// A house with its door to us. `x` and `ground` are its lower left corner.
struct House {
    int x = 0;
    int ground = 0;
    int width = 50;
    int height = 26; // height of the walls
    Ramp walls = Pens::Linen;
    Ramp roof = Pens::Red;
    int door = 50; // the door's place, in percent of the width; below 0 there is none
    int windows = 2;
    bool beams = true;
    bool chimney = true;
    int seed = 1;
};
void Draw(Picture&, const House&);

/// Lights the windows of a house in the dark, with their light on the wall and the ground.
void LightWindows(Picture&, const House&);

/// Trees and the like. They stand on the origin, for a View::scale of about 10.
Clay Oak(int seed);
/// An oak whose leaves can be told apart, for finer pictures.
Clay FineOak(int seed);
Clay Pine(int seed);
/// A pine with needles, for finer pictures.
Clay FinePine(int seed);
/// An old one: a bare trunk that bends, and needles on its upper boughs alone.
Clay OldPine(int seed);
Clay Bush(int seed, Glaze berries = Pens::Leaf);
Clay FineBush(int seed, Glaze berries);
/// Peak and SmallHouse are for maps, and for the distance.
Clay Peak(float height, bool snow);
Clay SmallHouse(Ramp roof);
/// The lamp of Skillet Hill.
Clay LampTower(bool burning);
Clay Boat(bool sail);
Clay QuarryMouth();
Clay Grave();
Clay LooseEarth();
Clay DeadGoat();

} // namespace Quillmere::Sample
