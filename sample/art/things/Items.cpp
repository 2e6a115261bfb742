/*
 * Models pack items as small solids built from balls and limbs, and paints them onto flat numbered
 * pictures. PICTURES lays down how many pictures a set has and their sizes; a DRAW body then fills
 * the picture `to` for one number, or for a range, where `number` tells which is wanted. A body
 * builds a Clay or takes one from a shared maker, then hands it to Show, or to ShowArmour for
 * armour. Look-alikes sit in tables read by number less the first of the range, so table and range
 * have to change together.
 */
#include "sample/art/Gallery.hpp"
#include "sample/art/things/Things.hpp"

#include <cmath>

// Everything that can lie in a pack, by the number of its kind. Swords and crossbows take two cells, armour four.

namespace Quillmere::Sample {

namespace {

using namespace Things;
using namespace Pens;

// The groups count on from 0 in this order: 17 pictures are 0 to 16, the next 19 are 17 to 35 for
// swords and crossbows, 8 make 36 to 43, armour has 44 to 49, and 70 more end at 119. A changed
// count shifts the number of everything after it, and the DRAW numbers below must follow.
PICTURES("INVSHP1", {17, 40, 30}, {19, 80, 30}, {8, 40, 30}, {6, 80, 60}, {70, 40, 30});

const Glaze Gold(Straw, 0.05f, 0.6f);
const Glaze Silver(Iron, 0.25f, 0.6f);
const Glaze Copper(Ember, -0.05f, 0.5f);
// Hides the Clear of Pens inside this namespace, so the empty pen has to be written Pens::Clear
// here, as Hollow does.
const Glaze Clear(Water, 0.2f, 0.6f);

// Puts the thing's origin at the middle of the picture, which is why things are modelled around
// {0, 0, 0}. The outline pen 16 is the one Hollow looks for afterwards, so the two must agree; the
// same holds for ShowArmour.
void Show(Picture& to, const Clay& thing, float scale = 11)
{
    // The cast comes before the halving, so an odd size keeps its half: 9 gives 4.5, where whole
    // numbers would give 4.
    const Vec2 middle{static_cast<float>(to.width) / 2, static_cast<float>(to.height) / 2};
    thing.DrawOn(to, {.foot = middle, .scale = scale, .tilt = 0, .outline = 16});
}

/// Leaves the lower part free, where shops write the name and the price.
void ShowArmour(Picture& to, const Clay& armour)
{
    // Only the width is halved. The 22 is fixed, so the armour does not move if the picture is
    // made taller.
    armour.DrawOn(to, {.foot = {static_cast<float>(to.width) / 2, 22}, .scale = 11, .tilt = 0, .outline = 16});
}

// Makes one ball of the same size at each place. The lift grows by 0, 0.06 and 0.12 in turn, so
// that touching balls can be told apart; the fourth has the lift of the first again. An empty list
// gives an empty Clay.
Clay Heap(std::initializer_list<Vec3> places, float size, Glaze glaze)
{
    Clay heap;
    int i = 0;
    for (const Vec3 place : places)
        heap.Ball(place, size, Glaze(glaze.ramp, glaze.lift + 0.06f * static_cast<float>(i++ % 3), glaze.shine));
    return heap;
}

// Winds a rope of overlapping balls, 40 to a turn, since 0.1571 is a fortieth of a full circle. As
// round goes from 0 towards 1, the loops shrink to about three quarters of their width and climb
// by nearly 0.75, so the turns do not lie on top of each other. Two turns take 80 balls. With
// turns at 0 the loop is skipped, and with it the division.
Clay Coil(Glaze rope, float thick, int turns)
{
    Clay coil;
    for (int i = 0; i < turns * 40; i++) {
        const float angle = 0.1571f * static_cast<float>(i);
        const float round = static_cast<float>(i) / static_cast<float>(turns * 40);
        // In the lift, i % 6 / 3 is whole-number division: 0 for three balls, 1 for the next
        // three, which gives the rope its twist. The shine of rope is not passed on.
        coil.Ball({0.95f * std::cos(angle) * (1 - 0.25f * round), 0.42f * std::sin(angle) - 0.4f + 0.75f * round,
                   -0.4f * std::sin(angle) + round},
                  thick, Glaze(rope.ramp, rope.lift + 0.04f * static_cast<float>(i % 6 / 3)));
    }
    return coil;
}

// Serves pictures 9 and 90 alike, so a change of shape shows in both. The dark ball is the slot
// and sits on the upper edge of the body, where it stays visible.
Clay Whistle(Glaze metal)
{
    Clay whistle;
    whistle.Ball({0.35f, -0.2f, 0}, {0.55f, 0.52f, 0.35f}, metal)
        .Limb({-0.9f, 0.18f, 0}, {0.3f, 0.18f, 0}, 0.17f, 0.17f, metal);
    whistle.Ball({-0.15f, 0.3f, 0.1f}, {0.12f, 0.08f, 0.1f}, {24, 25}).Ball({0.98f, -0.2f, 0}, 0.13f, Red);
    return whistle;
}

// Signs.cpp has a Bell with another shape; both stand in unnamed namespaces, so they do not clash.
Clay Bell(Glaze metal)
{
    Clay bell;
    bell.Limb({0, -0.55f, 0}, {0, 0.15f, 0}, 0.62f, 0.36f, metal).Ball({0, -0.8f, 0}, {0.78f, 0.15f, 0.7f}, metal);
    bell.Ball({0, -1.0f, 0.1f}, 0.16f, Iron).Limb({0, 0.45f, 0}, {0, 0.98f, 0}, 0.13f, 0.15f, Wood);
    return bell;
}

// Crumb
DRAW("INVSHP1", 0)
{
    Show(to, Heap({{-0.2f, -0.2f, 0}, {0.25f, -0.25f, 0.1f}}, 0.45f, {97, 102}));
}

// Ladle staff
DRAW("INVSHP1", 1)
{
    Show(to, Staff(Wood, Silver));
}

// Fog staff
DRAW("INVSHP1", 2)
{
    Show(to, Staff({24, 28}, Glaze(Cloud, 0.1f)));
}

// Pepper pot
DRAW("INVSHP1", 3)
{
    Clay pot = Jar(Glaze(Iron, 0.1f, 0.5f), Gold);
    pot.Add(Heap({{-0.2f, 0.75f, 0.35f}, {0.2f, 0.75f, 0.35f}, {0, 0.9f, 0.2f}}, 0.08f, {24, 25}));
    Show(to, pot);
}

// Spark staff
DRAW("INVSHP1", 4)
{
    Show(to, Staff({16, 20}, Glaze(Flame, 0.25f)));
}

// Smoke egg
DRAW("INVSHP1", 5)
{
    Clay egg;
    egg.Ball({0, -0.3f, 0}, {0.62f, 0.72f, 0.6f}, Glaze(Linen, 0.1f, 0.3f));
    egg.Add(Heap({{0.1f, 0.55f, 0}, {0.4f, 0.8f, 0}, {-0.1f, 0.95f, 0}}, 0.3f, Cloud));
    Show(to, egg);
}

// Ring
DRAW("INVSHP1", 6)
{
    Show(to, Ring(Gold, Glaze(Flame, 0.2f, 0.6f)), 10);
}

// Spyglass
DRAW("INVSHP1", 7)
{
    Show(to, Spyglass());
}

// Cup
DRAW("INVSHP1", 8)
{
    Clay cup;
    cup.Ball({0, 0.35f, 0}, {0.72f, 0.62f, 0.65f}, Gold)
        .Ball({0, 0.85f, 0.05f}, {0.7f, 0.16f, 0.6f}, Glaze(Plum, -0.1f));
    cup.Limb({0, -0.2f, 0}, {0, -0.8f, 0}, 0.14f, 0.12f, Gold).Ball({0, -0.95f, 0}, {0.5f, 0.14f, 0.45f}, Gold);
    // The bowl is 0.65 deep, so a stone centred at z 0.62 stands about half out of its front. Much
    // nearer to 0 it would vanish inside.
    cup.Ball({0, 0.3f, 0.62f}, 0.14f, Glaze(Red, 0.1f, 0.6f));
    Show(to, cup);
}

// Crab whistle
DRAW("INVSHP1", 9)
{
    Show(to, Whistle(Glaze(Red, 0.05f, 0.5f)));
}

// Drowsy dust
DRAW("INVSHP1", 10)
{
    Show(to, Sack(Plum, Glaze(Magic, 0.3f)));
}

// Moth lantern
DRAW("INVSHP1", 11)
{
    Show(to, Lantern(Glaze(Linen, 0.25f)));
}

// Sticky jam
DRAW("INVSHP1", 12)
{
    Show(to, Jar(Glaze(Red, 0, 0.5f), Linen));
}

// Frost bell
DRAW("INVSHP1", 13)
{
    Show(to, Bell(Glaze(Spark, 0.1f, 0.5f)));
}

// Crumb of lamp salt
DRAW("INVSHP1", 14)
{
    Show(to, Heap({{-0.3f, -0.35f, 0}, {0.2f, -0.3f, 0.1f}, {0, 0, 0}}, 0.3f, Glaze(Moss, 0.1f, 0.5f)));
}

// Hornet jar
DRAW("INVSHP1", 15)
{
    Clay jar = Jar(Glaze(Straw, -0.05f, 0.4f), Wood);
    // The bands follow the bulge of the jar: the middle one, at y -0.3, is 0.74 wide, while those
    // 0.35 above and below it lose 0.14 and come to 0.6.
    for (const float y : {-0.65f, -0.3f, 0.05f})
        jar.Ball({0, y, 0.05f}, {0.74f - 0.4f * std::abs(y + 0.3f), 0.07f, 0.7f}, {24, 26});
    Show(to, jar);
}

// Shell
DRAW("INVSHP1", 16)
{
    Clay shell;
    // Seven ribs fan out from one foot, from -1.15 to about 1.15 radians, so the fourth, with i =
    // 3, stands almost upright. They widen outwards and change colour in turn, which keeps their
    // edges visible.
    for (int i = 0; i < 7; i++) {
        const float angle = -1.15f + 0.383f * static_cast<float>(i);
        shell.Limb({0, -0.8f, 0}, {1.05f * std::sin(angle), -0.1f + 0.85f * std::cos(angle), 0.1f}, 0.12f, 0.24f,
                   Glaze(i % 2 ? Ramp{88, 95} : Linen, 0.2f));
    }
    Show(to, shell);
}

// One row for each picture from 17 to 31, in that order. Fields left out keep the defaults of
// Blade, and those named must stand in the order in which Blade declares them, or the designated
// initializers do not compile. A curve below 0 bends the blade the other way.
const Blade Swords[] = {
    {.length = 1.7f, .width = 0.15f, .guard = Wood},                                               // bread knife
    {.length = 1.55f, .width = 0.14f},                                                             // short sword
    {.length = 1.9f, .width = 0.15f, .curve = 0.2f, .grip = Blue},                                 // ferry sword
    {.length = 1.95f, .width = 0.16f, .grip = Green},                                              // hill sword
    {.length = 2.2f, .width = 0.13f},                                                              // longsword
    {.length = 1.95f, .width = 0.14f, .metal = {Water, 0.1f, 0.5f}, .guard = Linen, .grip = Plum}, // shell blade
    {.length = 2.0f, .width = 0.15f, .metal = {Linen, 0.2f, 0.6f}, .guard = Plum, .grip = Linen},  // pearl blade
    {.length = 1.45f, .width = 0.3f, .guard = Wood},                                               // cleaver
    {.length = 1.9f, .width = 0.12f, .curve = 0.75f, .guard = {Iron, 0.1f}},                       // sickle sword
    {.length = 1.9f, .width = 0.15f, .metal = {{16, 23}, 0, 0.2f}, .grip = {24, 28}},              // rusty sword
    {.length = 2.0f, .width = 0.15f, .guard = Iron, .grip = Red},                                  // watch sword
    {.length = 2.0f, .width = 0.24f},                                                              // broadsword
    {.length = 2.0f, .width = 0.17f, .curve = -0.15f, .guard = Wood},                              // mill sword
    {.length = 1.8f, .width = 0.2f, .metal = {{24, 29}, 0, 0.4f}, .guard = {24, 28}},              // miner's blade
    {.length = 2.15f, .width = 0.18f, .metal = {Straw, 0.15f, 0.7f}, .guard = Flame, .grip = Red}, // lamp sword
};
DRAW("INVSHP1", 17, 31)
{
    // Picture 24 takes row 7, the cleaver. Fifteen rows answer fifteen numbers, so a longer range
    // without new rows would read past the end.
    Show(to, Sword(Swords[number - 17]), 15);
}

// Gate crossbow
DRAW("INVSHP1", 32)
{
    Show(to, Crossbow(Wood, Iron, true));
}

// Forest crossbow
DRAW("INVSHP1", 33)
{
    Show(to, Crossbow({18, 23}, Wood, false));
}

// Siege crossbow
DRAW("INVSHP1", 34)
{
    Show(to, Crossbow({16, 20}, Copper, true));
}

// Pocket crossbow
DRAW("INVSHP1", 35)
{
    Show(to, Crossbow(Hair, Gold, false));
}

// Plain quarrels
DRAW("INVSHP1", 36)
{
    Show(to, Quarrels(Moss, Linen));
}

// Barbed quarrels
DRAW("INVSHP1", 37)
{
    Show(to, Quarrels(Iron, Blue));
}

// Heavy quarrels
DRAW("INVSHP1", 38)
{
    Show(to, Quarrels({24, 29}, Red));
}

// Plain, barbed and heavy quarrels with poison
DRAW("INVSHP1", 39)
{
    Show(to, Quarrels(Leaf, Linen));
}

DRAW("INVSHP1", 40)
{
    Show(to, Quarrels(Leaf, Blue));
}

DRAW("INVSHP1", 41)
{
    Show(to, Quarrels(Leaf, Red));
}

// Fire quarrels
DRAW("INVSHP1", 42)
{
    Show(to, Quarrels(Glaze(Flame, 0.2f), Ember));
}

// Frost quarrels
DRAW("INVSHP1", 43)
{
    Show(to, Quarrels(Glaze(Spark, 0.1f), Water));
}

// Leather apron
DRAW("INVSHP1", 44)
{
    ShowArmour(to, Armour(Wood, {16, 19}, false));
}

// Padded coat
DRAW("INVSHP1", 45)
{
    ShowArmour(to, Armour(Linen, Wood, false));
}

// Chain shirt
DRAW("INVSHP1", 46)
{
    ShowArmour(to, Armour({24, 29}, Wood, false));
}

// Scale coat
DRAW("INVSHP1", 47)
{
    ShowArmour(to, Armour(Copper, {16, 20}, true));
}

// Plate armour
DRAW("INVSHP1", 48)
{
    ShowArmour(to, Armour(Silver, Blue, true));
}

// Lamp mail
DRAW("INVSHP1", 49)
{
    ShowArmour(to, Armour(Gold, Red, true));
}

// Net
DRAW("INVSHP1", 50)
{
    Clay net;
    // Six steps: -1, -0.6 and so on to 1. The limit of 1.01 leaves room for rounding in the float
    // sum, without which the last cords could be lost.
    for (float step = -1; step <= 1.01f; step += 0.4f) {
        net.Limb({step, 0.9f, 0}, {step * 0.5f, -0.9f, 0.1f}, 0.05f, 0.05f, Linen);
        // The cross cords shorten with the taper of the net: at step 1 they reach 1 to either
        // side, at step -1 only 0.5, close to where the outer long cords run.
        net.Limb({-1.0f + 0.25f * std::abs(step - 1), step * 0.85f, 0},
                 {1.0f - 0.25f * std::abs(step - 1), step * 0.85f, 0}, 0.05f, 0.05f, Linen);
    }
    net.Add(Heap({{-1, 0.95f, 0}, {1, 0.95f, 0}, {-0.5f, -0.95f, 0}, {0.5f, -0.95f, 0}}, 0.15f, Iron));
    Show(to, net);
}

// Flour bomb
DRAW("INVSHP1", 51)
{
    Show(to, Sack(Linen, Glaze(Cloud, 0.2f)));
}

// Onion
DRAW("INVSHP1", 52)
{
    Clay onion;
    onion.Ball({0, -0.25f, 0}, {0.85f, 0.7f, 0.75f}, Glaze(Ember, 0, 0.3f))
        .Limb({0, 0.25f, 0}, {0.05f, 1.0f, 0}, 0.28f, 0.06f, {97, 102});
    // The stripes start close together at the neck, 0.16 from the middle, and end 0.48 from it.
    // Their z of about 0.5 keeps them outside the curve of the bulb.
    for (const float x : {-0.4f, 0.f, 0.4f})
        onion.Limb({x * 0.4f, 0.38f, 0.45f}, {x * 1.2f, -0.6f, 0.55f}, 0.05f, 0.05f, {163, 166});
    Show(to, onion);
}

// Crown
DRAW("INVSHP1", 53)
{
    Show(to, Coin(Gold, 1));
}

// Groat
DRAW("INVSHP1", 54)
{
    Show(to, Coin(Silver, 0.8f));
}

// Amber
DRAW("INVSHP1", 55)
{
    Show(to, Jewel(Glaze(Flame, 0, 0.8f)));
}

// Garnet
DRAW("INVSHP1", 56)
{
    Show(to, Jewel(Glaze(Red, 0, 0.8f)));
}

// River pearl
DRAW("INVSHP1", 57)
{
    Clay pearl;
    pearl.Ball({0, 0, 0}, 0.6f, Glaze(Cloud, 0.1f, 0.7f));
    Show(to, pearl);
}

// Opal
DRAW("INVSHP1", 58)
{
    Show(to, Jewel(Glaze(Newt, 0.1f, 0.8f)));
}

// Moonstone
DRAW("INVSHP1", 59)
{
    Show(to, Jewel(Glaze(Spark, 0.1f, 0.8f)));
}

// Lamp salt, a whole sack
DRAW("INVSHP1", 60)
{
    Show(to, Sack({18, 23}, Glaze(Moss, 0.1f, 0.4f)));
}

// One metal for each key from 61 to 71, in that order; a key added to the range needs a row here.
const Glaze KeyMetals[] = {{Iron, 0, 0.4f}, {Ember, 0.05f, 0.4f}, {Straw, 0, 0.5f}, {Moss, 0, 0.3f},
                           {Wood, 0, 0.3f}, {Blue, 0.1f, 0.5f},   {Red, 0, 0.5f},   {Green, 0, 0.5f},
                           {Plum, 0, 0.5f}, {Cloud, 0, 0.5f},     {Flame, 0, 0.5f}};
// Keys
DRAW("INVSHP1", 61, 71)
{
    // The second value runs from 1 to 3 and the last one flips between even and odd, so the pair
    // comes back after six keys: 61 and 67 both get 2 and false, and only the metal tells them
    // apart.
    Show(to, Key(KeyMetals[number - 61], 1 + number % 3, number % 2 == 0));
}

// Rations: good, odd, old
DRAW("INVSHP1", 72)
{
    Show(to, Bread());
}

DRAW("INVSHP1", 73)
{
    // The specks go onto this body's own Clay, so the good loaf of picture 72 stays plain. The old
    // loaf below works the same way with larger spots.
    Clay bread = Bread();
    bread.Add(Heap({{-0.5f, -0.1f, 0.7f}, {0.3f, -0.3f, 0.7f}, {0.75f, 0, 0.5f}}, 0.13f, Glaze(Magic, 0.2f)));
    Show(to, bread);
}

DRAW("INVSHP1", 74)
{
    Clay bread = Bread();
    bread.Add(Heap(
        {{-0.7f, 0, 0.6f}, {-0.4f, -0.35f, 0.65f}, {0.2f, -0.15f, 0.75f}, {0.5f, 0.25f, 0.5f}, {0.8f, -0.2f, 0.5f}},
        0.24f, Moss));
    Show(to, bread);
}

// Ribbon
DRAW("INVSHP1", 75)
{
    Clay ribbon;
    for (const float side : {-1.f, 1.f}) {
        // Twelve steps of 0.5236, a sixth of pi, close the loop, and the last ball falls on the
        // first. The loop starts 0.05 from the middle, by the knot, reaches 0.95 at i = 6 and
        // comes back; side mirrors it.
        for (int i = 0; i <= 12; i++)
            ribbon.Ball({side * (0.5f - 0.45f * std::cos(0.5236f * static_cast<float>(i))),
                         0.25f + 0.35f * std::sin(0.5236f * static_cast<float>(i)), 0},
                        0.15f, Plum);
        ribbon.Limb({0, 0.2f, 0.1f}, {side * 0.8f, -0.9f, 0}, 0.14f, 0.16f, Glaze(Plum, 0.05f));
    }
    ribbon.Ball({0, 0.25f, 0.2f}, 0.2f, Glaze(Plum, 0.1f));
    Show(to, ribbon);
}

// Bowstrings, heavy and light
DRAW("INVSHP1", 76)
{
    Show(to, Coil({18, 23}, 0.13f, 2));
}

DRAW("INVSHP1", 77)
{
    Show(to, Coil(Linen, 0.09f, 2));
}

// Whetstone
DRAW("INVSHP1", 78)
{
    Clay stone;
    // Three bars 0.25 apart, with a radius of 0.25, melt into one block. Each rises by 0.2 to the
    // right, which tilts the stone.
    for (const float y : {-0.3f, -0.05f, 0.2f})
        stone.Limb({-0.9f, y - 0.1f, 0}, {0.9f, y + 0.1f, 0}, 0.25f, 0.25f, {25, 29});
    Show(to, stone);
}

// Armour hammer
DRAW("INVSHP1", 79)
{
    Clay hammer;
    hammer.Limb({-1.0f, -0.95f, 0}, {0.35f, 0.45f, 0}, 0.13f, 0.12f, Wood);
    // The head crosses the end of the handle at a right angle: 0.9 across and 0.87 down, against
    // 1.35 across and 1.4 up.
    hammer.Limb({-0.05f, 0.85f, 0}, {0.85f, -0.02f, 0}, 0.27f, 0.25f, Glaze(Iron, 0, 0.4f));
    Show(to, hammer);
}

// Lockpicks
DRAW("INVSHP1", 80)
{
    Clay picks;
    for (const float x : {-0.5f, 0.f, 0.5f}) {
        picks.Limb({x - 0.3f, -0.95f, 0}, {x + 0.2f, 0.75f, 0}, 0.08f, 0.06f, Silver);
        // The bent tip depends on x and ends at y 1.0, 0.85 and 0.7 from left to right, so no two
        // picks look the same.
        picks.Limb({x + 0.2f, 0.75f, 0}, {x + 0.42f, 0.85f - 0.3f * x, 0}, 0.06f, 0.05f, Silver);
    }
    picks.Limb({-0.75f, -0.55f, 0.1f}, {0.45f, -0.55f, 0.1f}, 0.18f, 0.18f, Red);
    Show(to, picks);
}

// Lute
DRAW("INVSHP1", 81)
{
    Show(to, Lute());
}

// Rope: a coil that is tied, with its end hanging out
DRAW("INVSHP1", 82)
{
    // Four light balls, then four dark ones, for the lay of the rope; the loose end uses it too,
    // so that it matches the coil.
    const auto strand = [](int step) { return Glaze(Paper, step % 8 < 4 ? 0.06f : -0.1f); };
    Clay coil;
    // Three flat rings, 0.7, 1.0 and 1.3 wide, each closed by 140 steps of 0.0449, a full circle.
    // Adding 3 * ring to the step shifts light and dark, so they do not line up from ring to ring.
    for (int ring = 0; ring < 3; ring++) {
        const float wide = 0.7f + 0.3f * static_cast<float>(ring);
        for (int i = 0; i < 140; i++) {
            const float angle = 0.0449f * static_cast<float>(i);
            coil.Ball({wide * std::cos(angle) - 0.05f, 0.1f + (wide - 0.3f) * std::sin(angle), 0}, 0.17f,
                      strand(i + 3 * ring));
        }
    }
    // The rings pass their tops at y 0.5, 0.8 and 1.1, and both bands run from 0.36 to 1.16, so
    // they bind all three. At z 0.25 they lie in front of the rope.
    for (const float aside : {0.f, 0.24f})
        coil.Limb({aside - 0.3f, 0.36f, 0.25f}, {aside - 0.4f, 1.16f, 0.25f}, 0.13f, 0.13f, Glaze(Wood, 0.1f));
    for (int i = 0; i < 17; i++)
        coil.Ball({0.45f + 0.05f * static_cast<float>(i), -0.95f - 0.008f * static_cast<float>(i), 0.2f}, 0.15f,
                  strand(i));
    // The outer ring reaches 1.3 to the side, hence a scale below the usual 11.
    Show(to, coil, 9.6f);
}

// Shovel
DRAW("INVSHP1", 83)
{
    Clay shovel;
    shovel.Limb({-1.15f, -0.95f, 0}, {0.3f, 0.25f, 0}, 0.1f, 0.1f, Wood);
    // The handle rises 1.2 over 1.45, about 40 degrees, and the blade is turned by as much to stay
    // in line with it. Change one and the other must follow; the wooden spoon does the same with
    // 38.
    shovel.Ball({0.72f, 0.58f, 0}, {0.5f, 0.36f, 0.12f}, Glaze(Iron, 0.05f, 0.4f), Quaternion::Around({0, 0, 1}, 40));
    Show(to, shovel);
}

// Torch
DRAW("INVSHP1", 84)
{
    Show(to, Torch(false));
}

// Bucket
DRAW("INVSHP1", 85)
{
    Clay bucket;
    // Eleven flat slices from the bottom up, widening from 0.48 to 0.74. The hoops are picked by
    // the whole number i, so rounding in up cannot move them.
    for (int i = 0; i <= 10; i++) {
        const float up = 0.1f * static_cast<float>(i);
        const bool hoop = i == 2 || i == 8;
        bucket.Ball({0, -0.85f + 1.15f * up, 0}, {0.48f + 0.26f * up, 0.12f, 0.5f}, hoop ? Iron : Wood);
    }
    bucket.Ball({0, 0.36f, 0.08f}, {0.6f, 0.1f, 0.45f}, Glaze(Water, 0.1f));
    // Ten steps of 0.314, a tenth of pi, carry the handle in half a circle from one side of the
    // rim to the other.
    for (int i = 0; i <= 10; i++)
        bucket.Ball({0.7f * std::cos(0.314f * static_cast<float>(i)),
                     0.35f + 0.65f * std::sin(0.314f * static_cast<float>(i)), 0},
                    0.05f, Iron);
    Show(to, bucket);
}

// Candle
DRAW("INVSHP1", 86)
{
    Clay candle;
    candle.Limb({0, -0.85f, 0}, {0, 0.25f, 0}, 0.26f, 0.24f, Glaze(Paper, 0.15f))
        .Ball({0, -0.95f, 0}, {0.75f, 0.14f, 0.65f}, Gold);
    candle.Ball({0, 0.68f, 0}, {0.14f, 0.3f, 0.14f}, Glaze(Flame, 0.4f));
    Show(to, candle);
}

// Fishing line
DRAW("INVSHP1", 87)
{
    Show(to, Coil(Glaze(Water, 0.1f), 0.08f, 2));
}

// Hook
DRAW("INVSHP1", 88)
{
    Clay hook;
    hook.Limb({0.4f, 0.95f, 0}, {0.4f, -0.2f, 0}, 0.08f, 0.08f, Silver);
    // The minus before the sine turns the half circle downwards: it leaves the shank at x 0.4, is
    // lowest at y -0.7 and ends at x -0.4, where the barb starts.
    for (int i = 0; i <= 10; i++)
        hook.Ball({0.4f * std::cos(0.314f * static_cast<float>(i)),
                   -0.25f - 0.45f * std::sin(0.314f * static_cast<float>(i)), 0},
                  0.09f, Silver);
    hook.Limb({-0.4f, -0.25f, 0}, {-0.25f, 0.1f, 0}, 0.09f, 0.03f, Silver).Ball({0.4f, 0.95f, 0}, 0.14f, Red);
    Show(to, hook);
}

// Pass of the valley
DRAW("INVSHP1", 89)
{
    Clay pass = Note({16, 19});
    pass.Ball({0.45f, -0.6f, 0.2f}, 0.27f, Glaze(Red, 0.1f, 0.3f));
    Show(to, pass);
}

// Whistle
DRAW("INVSHP1", 90)
{
    Show(to, Whistle(Silver));
}

// Cheese
DRAW("INVSHP1", 91)
{
    Clay cheese;
    // Upright bars side by side make the wedge, whose top climbs from -0.35 at the left to 0.4 at
    // the right. Dividing by 16, one less than the bars, brings x to exactly 1 at the last.
    for (int i = 0; i < 17; i++) {
        const float x = static_cast<float>(i) / 16;
        cheese.Limb({-1.0f + 1.9f * x, -0.6f, 0}, {-1.0f + 1.9f * x, -0.35f + 0.75f * x, 0}, 0.2f, 0.2f,
                    Glaze(Straw, 0.1f));
    }
    cheese.Add(Heap({{-0.1f, -0.4f, 0.2f}, {0.45f, -0.1f, 0.2f}, {0.65f, -0.6f, 0.2f}}, 0.11f, Glaze(97, 99)));
    Show(to, cheese);
}

// Apple
DRAW("INVSHP1", 92)
{
    Clay apple;
    apple.Ball({-0.22f, -0.15f, 0}, {0.55f, 0.65f, 0.55f}, Glaze(Red, 0.05f, 0.5f))
        .Ball({0.22f, -0.15f, 0}, {0.55f, 0.65f, 0.55f}, Glaze(Red, 0.05f, 0.5f));
    apple.Limb({0, 0.4f, 0}, {0.1f, 0.8f, 0}, 0.06f, 0.06f, Wood).Ball({0.38f, 0.72f, 0}, {0.28f, 0.12f, 0.1f}, Green);
    Show(to, apple);
}

// Pear
DRAW("INVSHP1", 93)
{
    Clay pear;
    pear.Ball({0, -0.4f, 0}, {0.65f, 0.6f, 0.6f}, Glaze(Green, 0.15f, 0.4f))
        .Limb({0, -0.2f, 0}, {0.08f, 0.45f, 0}, 0.52f, 0.26f, Glaze(Green, 0.15f, 0.4f));
    pear.Limb({0.1f, 0.65f, 0}, {0.25f, 1.0f, 0}, 0.06f, 0.06f, Wood)
        .Ball({0.5f, 0.85f, 0}, {0.28f, 0.12f, 0.1f}, Green);
    Show(to, pear);
}

// Plum jam
DRAW("INVSHP1", 94)
{
    Show(to, Jar(Glaze(Plum, 0, 0.5f), Linen));
}

// Honey pot
DRAW("INVSHP1", 95)
{
    Show(to, Jar(Glaze(Straw, 0.05f, 0.4f), Linen));
}

// Kettle
DRAW("INVSHP1", 96)
{
    Clay kettle;
    kettle.Ball({0, -0.35f, 0}, {0.82f, 0.62f, 0.7f}, Copper)
        .Ball({0, 0.22f, 0}, {0.35f, 0.12f, 0.3f}, Copper)
        .Ball({0, 0.38f, 0}, 0.11f, Wood);
    kettle.Limb({0.65f, -0.4f, 0}, {1.15f, 0.2f, 0}, 0.17f, 0.09f, Copper);
    for (int i = 0; i <= 9; i++)
        kettle.Ball({0.62f * std::cos(0.349f * static_cast<float>(i)),
                     0.1f + 0.75f * std::sin(0.349f * static_cast<float>(i)), 0},
                    0.07f, {24, 28});
    Show(to, kettle);
}

// Pan
DRAW("INVSHP1", 97)
{
    Clay pan;
    // The inner disc reaches z 0.26 and the outer one 0.2, so the inner shows in front as the
    // floor of the pan.
    pan.Ball({0.35f, 0.1f, 0}, {0.85f, 0.78f, 0.2f}, Glaze({24, 29}, 0, 0.3f))
        .Ball({0.35f, 0.1f, 0.16f}, {0.65f, 0.58f, 0.1f}, {24, 27});
    pan.Limb({-0.4f, -0.35f, 0}, {-1.15f, -0.9f, 0}, 0.12f, 0.13f, Wood);
    Show(to, pan);
}

// Wooden spoon
DRAW("INVSHP1", 98)
{
    Clay spoon;
    spoon.Limb({-1.1f, -0.85f, 0}, {0.4f, 0.3f, 0}, 0.1f, 0.1f, Wood);
    spoon.Ball({0.75f, 0.58f, 0}, {0.46f, 0.32f, 0.15f}, Wood, Quaternion::Around({0, 0, 1}, 38));
    Show(to, spoon);
}

// Wool sock
DRAW("INVSHP1", 99)
{
    Clay sock;
    sock.Limb({-0.25f, 0.75f, 0}, {-0.2f, -0.4f, 0}, 0.34f, 0.34f, Red)
        .Limb({-0.2f, -0.5f, 0}, {0.65f, -0.65f, 0}, 0.35f, 0.28f, Red);
    // The cuff has a radius of 0.38 against 0.34 for the leg, so it covers the wool instead of
    // sinking into it.
    sock.Limb({-0.28f, 0.95f, 0}, {-0.27f, 0.8f, 0}, 0.38f, 0.38f, Linen).Ball({0.75f, -0.66f, 0}, 0.26f, Linen);
    Show(to, sock);
}

// Blanket
DRAW("INVSHP1", 100)
{
    Clay blanket;
    for (int i = 0; i < 5; i++)
        blanket.Limb({-0.85f, -0.6f + 0.26f * static_cast<float>(i), 0},
                     {0.85f, -0.6f + 0.26f * static_cast<float>(i), 0}, 0.22f, 0.22f,
                     i % 2 ? Glaze(Linen) : Glaze(Red));
    Show(to, blanket);
}

// Soap
DRAW("INVSHP1", 101)
{
    Clay soap;
    soap.Limb({-0.55f, -0.35f, 0}, {0.55f, -0.25f, 0}, 0.45f, 0.45f, Glaze(Plum, 0.15f, 0.3f));
    soap.Add(Heap({{0.7f, 0.45f, 0}, {0.25f, 0.7f, 0}, {-0.4f, 0.45f, 0}}, 0.2f, Clear));
    Show(to, soap);
}

// Wooden chest
DRAW("INVSHP1", 102)
{
    Clay chest;
    for (const float y : {-0.7f, -0.4f, -0.1f})
        chest.Limb({-0.9f, y, 0}, {0.9f, y, 0}, 0.22f, 0.22f, Wood);
    chest.Limb({-0.9f, 0.28f, 0}, {0.9f, 0.28f, 0}, 0.36f, 0.36f, Wood);
    for (const float x : {-0.75f, 0.75f})
        chest.Limb({x, -0.8f, 0.2f}, {x, 0.5f, 0.35f}, 0.12f, 0.12f, Iron);
    chest.Ball({0, 0, 0.4f}, {0.17f, 0.2f, 0.08f}, Gold);
    Show(to, chest);
}

// Nails
DRAW("INVSHP1", 103)
{
    Clay nails;
    // x runs from -0.8 to 0.8. Nails with an odd i hang 0.1 lower, and shank and head take the
    // same offset so that they stay joined.
    for (int i = 0; i < 5; i++) {
        const float x = 0.4f * static_cast<float>(i - 2);
        nails.Limb({x - 0.2f, 0.7f - 0.1f * static_cast<float>(i % 2), 0}, {x + 0.15f, -0.8f, 0}, 0.08f, 0.03f, Iron);
        nails.Ball({x - 0.21f, 0.76f - 0.1f * static_cast<float>(i % 2), 0}, {0.18f, 0.08f, 0.15f}, Iron);
    }
    Show(to, nails);
}

// Glue
DRAW("INVSHP1", 104)
{
    Show(to, Jar(Glaze(Ramp{97, 101}, 0, 0.4f), Wood));
}

/// The looks of balms, teas, drops and syrups.
struct Remedy {
    // Takes the content alone, so that the four vessels fit one pointer type; the functions below
    // settle the rest, such as the lid of the jar or the wood of the mug.
    Clay (*vessel)(Glaze);
    Glaze content;
};

// Needed although Flask can be called with the liquid alone: a default argument is no part of a
// function's type, so Flask itself would not fit the pointer in Remedy.
Clay InFlask(Glaze liquid)
{
    return Flask(liquid);
}
Clay InBottle(Glaze liquid)
{
    return Flask(liquid, false);
}
Clay InJar(Glaze balm)
{
    return Jar(balm, Linen);
}
Clay InMug(Glaze tea)
{
    return Mug(Wood, tea);
}

// Rows follow the pictures 105 to 119 in order. Two remedies may share a vessel or a colour, but
// no two rows have the same pair.
const Remedy Remedies[] = {
    {InBottle, Leaf},  // nettle poison
    {InJar, Green},    // healing balm
    {InJar, Red},      // strong balm
    {InMug, Moss},     // sage tea
    {InBottle, Ember}, // courage drops
    {InFlask, Straw},  // swift syrup
    {InBottle, Blue},  // hawk drops
    {InMug, Wood},     // bear broth
    {InFlask, Linen},  // antidote
    {InMug, Water},    // clear-head tea
    {InBottle, Flame}, // warm oil
    {InJar, Iron},     // stone salve
    {InFlask, Green},  // fern cordial
    {InFlask, Spark},  // moon milk
    {InFlask, Newt},   // thyme tonic
};
DRAW("INVSHP1", 105, 119)
{
    // Picture 112 gives row 7, so InMug is called with Wood.
    const Remedy& remedy = Remedies[number - 105];
    Show(to, remedy.vessel(remedy.content));
}

// The first group covers 0 to 8. Pictures 10 and 11 have the sizes of a crossbow and of armour in
// the first set, 80 by 30 and 80 by 60, so an empty place matches what goes into it.
PICTURES("INVSHP2", {9, 40, 30}, {1, 90, 66}, {1, 80, 30}, {1, 80, 60}, {9, 9, 9}, {1, 131, 16}, {1, 100, 4}, {1, 8, 6},
         {1, 130, 92}, {1, 2, 71}, {1, 218, 2});

// Map note, other notes
DRAW("INVSHP2", 0)
{
    Clay map = Note(Green);
    map.Limb({-0.4f, -0.4f, 0.18f}, {0.4f, 0.35f, 0.18f}, 0.06f, 0.06f, Red).Ball({0.45f, 0.4f, 0.18f}, 0.15f, Red);
    Show(to, map);
}
DRAW("INVSHP2", 1)
{
    Show(to, Note({16, 19}));
}
DRAW("INVSHP2", 2)
{
    Show(to, Note(Blue));
}
DRAW("INVSHP2", 3)
{
    Show(to, Scroll(Gold));
}
// Books
DRAW("INVSHP2", 4)
{
    Show(to, Book(Red, Gold));
}
DRAW("INVSHP2", 5)
{
    Show(to, Book(Blue, Silver));
}
DRAW("INVSHP2", 6)
{
    Show(to, Book(Green, Glaze(Flame, 0.1f)));
}
DRAW("INVSHP2", 7)
{
    Show(to, Book(Plum, Glaze(Cloud, 0.1f)));
}
// Torch, lit
DRAW("INVSHP2", 8)
{
    Show(to, Torch(true));
}
/// Turns a thing into its dark outline.
void Hollow(Picture& to)
{
    // Works on the pens already laid down, so it has to run after the thing is drawn. Empty points
    // stay empty, the outline pen 16 becomes Iron.At(2) and the rest Iron.At(1); a body point that
    // happens to use 16 is taken for outline too.
    for (Pen& pen : to.pens)
        if (pen != Pens::Clear)
            pen = pen == 16 ? Iron.At(2) : Iron.At(1);
}

// Empty places for a crossbow and for armour
DRAW("INVSHP2", 10)
{
    // Hollow overwrites the colours given here; what remains is the shape.
    Show(to, Crossbow(Wood, Wood, true));
    Hollow(to);
}
DRAW("INVSHP2", 11)
{
    ShowArmour(to, Armour(Iron, Iron, false));
    Hollow(to);
}

} // namespace

} // namespace Quillmere::Sample
