/*
 * Draws the things of the pack for two sets, INVSHP1 and INVSHP2. Each DRAW block registers its
 * function while static objects are set up, and the function runs later, when the picture is
 * wanted. A block takes a ready model from Things or builds one out of balls and limbs, then hands
 * it to Show, which centres it and gives it a dark outline. Rows of similar things share one block
 * that picks its colour from a table by the number less the first number of the row, so table and
 * range must change together. For empty places, Hollow recolours a finished picture.
 */
#include "sample/art/Gallery.hpp"
#include "sample/art/Things.hpp"

#include <cmath>

// Everything that can lie in a pack, by the number of its kind. Crossbows take two cells, armour four.

namespace Quillmere::Sample {

namespace {

using namespace Things;
using namespace Pens;

// The runs fix the numbers: 0 to 31 are single cells, 32 to 35 crossbows, 36 to 43 single cells,
// 44 to 49 armour, and 50 to 119 single cells again. A changed count would move all later things
// to other sizes, so the DRAW numbers below have to follow.
PICTURES("INVSHP1", {32, 40, 30}, {4, 80, 30}, {8, 40, 30}, {6, 80, 60}, {70, 40, 30});

// The three values are a ramp of pens, a lift that brightens it, and a shine. Silver is thus the
// ramp of iron, lifted by 0.25.
const Glaze Gold(Straw, 0.05f, 0.6f);
const Glaze Silver(Iron, 0.25f, 0.6f);
const Glaze Copper(Ember, -0.05f, 0.5f);
const Glaze Rusty({16, 21}, 0, 0.2f);
// This glaze has the same name as the pen for empty pixels. Code here that means the pen has to
// write Pens::Clear.
const Glaze Clear(Water, 0.2f, 0.6f);

// Puts the model's origin at the middle of the picture, (20, 15) for a single cell. At the usual
// scale of 11, a model that reaches 1.2 units from the origin takes about 13 of the 15 pixels
// above and below it. Hollow relies on 16 as the pen of the outline.
void Show(Picture& to, const Clay& thing, float scale = 11)
{
    const Vec2 middle{static_cast<float>(to.width) / 2, static_cast<float>(to.height) / 2};
    thing.DrawOn(to, {.foot = middle, .scale = scale, .tilt = 0, .outline = 16});
}

/// A few things in a heap, each with its place, its size and its colour.
Clay Heap(std::initializer_list<Vec3> places, float size, Glaze glaze)
{
    Clay heap;
    // Counts the places so that neighbours differ in brightness: the lift grows by 0, 0.06 and
    // 0.12, then starts again. Without this, touching balls of one glaze would run together.
    int i = 0;
    for (const Vec3 place : places)
        heap.Ball(place, size, Glaze(glaze.ramp, glaze.lift + 0.06f * static_cast<float>(i++ % 3), glaze.shine));
    return heap;
}

// Winds a rope out of 40 balls a turn, since 40 times 0.1571 is a full circle. Over its length the
// coil gets a quarter narrower, climbs by 0.75 and comes forward by 1, so later turns lie over
// earlier ones. The lower half of a turn is nearer than the upper half. Zero turns give an empty
// coil.
Clay Coil(Glaze rope, float thick, int turns)
{
    Clay coil;
    for (int i = 0; i < turns * 40; i++) {
        const float angle = 0.1571f * static_cast<float>(i);
        const float round = static_cast<float>(i) / static_cast<float>(turns * 40);
        coil.Ball({0.95f * std::cos(angle) * (1 - 0.25f * round), 0.42f * std::sin(angle) - 0.4f + 0.75f * round,
                   -0.4f * std::sin(angle) + round},
                  thick, Glaze(rope.ramp, rope.lift + 0.04f * static_cast<float>(i % 6 / 3)));
    }
    return coil;
}

// Pebble
DRAW("INVSHP1", 0)
{
    Show(to, Heap({{-0.2f, -0.2f, 0}, {0.25f, -0.25f, 0.1f}}, 0.55f, Moss));
}
// Ladle staff, fog staff
DRAW("INVSHP1", 1)
{
    Show(to, Staff(Wood, Silver));
}
DRAW("INVSHP1", 2)
{
    Show(to, Staff({24, 28}, Glaze(Cloud, 0.1f)));
}
// Pepper bomb
DRAW("INVSHP1", 3)
{
    Clay bomb;
    // The fuse leads from the ball to the flame, and the red patch lies at z = 0.7 to stand out at
    // the front.
    bomb.Ball({0, -0.25f, 0}, 0.78f, Glaze({24, 29}, 0, 0.5f))
        .Limb({0.3f, 0.4f, 0}, {0.6f, 0.85f, 0}, 0.08f, 0.06f, Linen);
    bomb.Ball({0.68f, 0.95f, 0}, 0.16f, Glaze(Flame, 0.35f)).Ball({0, -0.25f, 0.7f}, {0.3f, 0.26f, 0.1f}, Red);
    Show(to, bomb);
}
// Spark staff
DRAW("INVSHP1", 4)
{
    Show(to, Staff({16, 20}, Glaze(Flame, 0.25f)));
}
// Frost flask
DRAW("INVSHP1", 5)
{
    Show(to, Flask(Glaze(Spark, 0.15f)));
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
    // The drink is a flat ball near the rim, set slightly forward so that it shows above the gold.
    cup.Ball({0, 0.35f, 0}, {0.72f, 0.62f, 0.65f}, Gold)
        .Ball({0, 0.85f, 0.05f}, {0.7f, 0.16f, 0.6f}, Glaze(Plum, -0.1f));
    cup.Limb({0, -0.2f, 0}, {0, -0.8f, 0}, 0.14f, 0.12f, Gold).Ball({0, -0.95f, 0}, {0.5f, 0.14f, 0.45f}, Gold);
    cup.Ball({0, 0.3f, 0.62f}, 0.14f, Glaze(Red, 0.1f, 0.6f));
    Show(to, cup);
}
// Crab pot: whoever is inside likes to help
DRAW("INVSHP1", 9)
{
    Clay pot;
    pot.Ball({0, -0.2f, 0}, {0.95f, 0.75f, 0.8f}, Copper).Ball({0, 0.42f, 0}, {0.85f, 0.15f, 0.7f}, Copper);
    // Two red claws reach over the rim, mirrored by the sign of the side.
    for (const float side : {-1.f, 1.f}) {
        pot.Limb({side * 0.4f, 0.4f, 0.2f}, {side * 0.55f, 0.95f, 0.2f}, 0.12f, 0.1f, Red);
        pot.Ball({side * 0.62f, 1.0f, 0.2f}, {0.22f, 0.16f, 0.16f}, Red);
    }
    Show(to, pot);
}
// Salt cellar
DRAW("INVSHP1", 10)
{
    Show(to, Jar(Glaze(Linen, 0.1f), Silver));
}
// Moth lantern
DRAW("INVSHP1", 11)
{
    Show(to, Lantern(Glaze(Linen, 0.25f)));
}
// Whirling whisk
DRAW("INVSHP1", 12)
{
    Clay whisk;
    whisk.Limb({-1.1f, -0.85f, 0}, {-0.1f, -0.1f, 0}, 0.15f, 0.13f, Wood);
    // Four wires leave the handle at one point and meet again at (1.05, 0.85). Each has two
    // straight pieces, and the bend moves the joint between them sideways: 0.42 puts it at (-0.02,
    // 0.72), -0.42 at (0.82, -0.12).
    for (const float bend : {-0.42f, -0.15f, 0.15f, 0.42f}) {
        whisk.Limb({-0.1f, -0.1f, 0}, {0.4f - bend, 0.3f + bend, 0.1f}, 0.055f, 0.055f, Silver);
        whisk.Limb({0.4f - bend, 0.3f + bend, 0.1f}, {1.05f, 0.85f, 0}, 0.055f, 0.055f, Silver);
    }
    Show(to, whisk);
}
// Bottled thunder
DRAW("INVSHP1", 13)
{
    Clay thunder = Flask(Magic, false);
    // Three pieces make the zigzag, each starting where the last one ended. They lie at z = 0.5 to
    // be seen in front of the flask.
    thunder.Limb({0.1f, -0.05f, 0.5f}, {-0.12f, -0.35f, 0.5f}, 0.06f, 0.06f, Glaze(Flame, 0.5f));
    thunder.Limb({-0.12f, -0.35f, 0.5f}, {0.12f, -0.45f, 0.5f}, 0.06f, 0.06f, Glaze(Flame, 0.5f));
    thunder.Limb({0.12f, -0.45f, 0.5f}, {-0.08f, -0.85f, 0.5f}, 0.06f, 0.05f, Glaze(Flame, 0.5f));
    Show(to, thunder);
}
// Crumb of lamp salt
DRAW("INVSHP1", 14)
{
    Show(to, Heap({{-0.3f, -0.35f, 0}, {0.2f, -0.3f, 0.1f}, {0, 0, 0}}, 0.3f, Glaze(Ember, 0.3f, 0.5f)));
}
// Honey trap
DRAW("INVSHP1", 15)
{
    Show(to, Jar(Glaze(Straw, -0.05f, 0.4f), Wood));
}
// Shell
DRAW("INVSHP1", 16)
{
    Clay shell;
    // Seven ribs spread from one point at the bottom, from -1.15 to about 1.15 radians. They
    // double in thickness towards the rim to fill the fan, and alternate in colour so that they
    // stay apart.
    for (int i = 0; i < 7; i++) {
        const float angle = -1.15f + 0.383f * static_cast<float>(i);
        shell.Limb({0, -0.8f, 0}, {1.05f * std::sin(angle), -0.1f + 0.85f * std::cos(angle), 0.1f}, 0.12f, 0.24f,
                   Glaze(i % 2 ? Ramp{88, 95} : Linen, 0.2f));
    }
    Show(to, shell);
}

// The order is that of the item numbers: the first entry is picture 17 and the fifteenth is 31.
// Values that an entry leaves out come from the defaults of Blade.
const Blade Swords[] = {
    {.length = 1.2f, .width = 0.1f, .guard = Wood},                                                // butter knife
    {.length = 1.7f, .width = 0.15f, .guard = Wood},                                               // bread knife
    {.length = 1.75f, .width = 0.1f},                                                              // paring sword
    {.length = 1.8f, .width = 0.12f, .curve = 0.3f},                                               // boning sword
    {.length = 1.45f, .width = 0.3f, .guard = Wood},                                               // cleaver
    {.length = 1.95f, .width = 0.14f, .metal = {Water, 0.1f, 0.5f}, .guard = Linen, .grip = Plum}, // shell sword
    {.length = 2.0f, .width = 0.15f, .metal = {Linen, 0.2f, 0.6f}, .guard = Plum, .grip = Linen},  // pearl sword
    {.length = 1.9f, .width = 0.18f, .curve = -0.15f},                                             // carving sword
    {.length = 2.05f, .width = 0.07f, .guard = {Iron, 0.1f}},                                      // skewer
    {.length = 2.15f, .width = 0.11f, .grip = Green},                                              // long spit
    {.length = 2.0f, .width = 0.16f, .curve = 0.25f, .grip = Red},                                 // ham slicer
    {.length = 1.95f, .width = 0.16f, .metal = {{16, 23}, 0, 0.3f}, .grip = {24, 28}},         // old boatman's blade
    {.length = 2.05f, .width = 0.17f, .guard = {Flame, 0.1f}, .grip = Blue},                   // lamp guard's sword
    {.length = 2.05f, .width = 0.19f, .metal = {Iron, 0.3f, 0.7f}, .guard = {Iron, 0.2f}},     // silver server
    {.length = 2.15f, .width = 0.2f, .metal = {Straw, 0.1f, 0.7f}, .guard = Red, .grip = Red}, // hill king's sword
};
DRAW("INVSHP1", 17, 31)
{
    // For example, 21 takes entry 4, the cleaver. A number outside 17 to 31 would read past the
    // table.
    Show(to, Sword(Swords[number - 17]));
}

// Heavy crossbow, light crossbow, miner's crossbow, hunter's crossbow
DRAW("INVSHP1", 32)
{
    Show(to, Crossbow(Wood, Iron, true));
}
DRAW("INVSHP1", 33)
{
    Show(to, Crossbow({18, 23}, Wood, false));
}
DRAW("INVSHP1", 34)
{
    Show(to, Crossbow({16, 20}, Copper, true));
}
DRAW("INVSHP1", 35)
{
    Show(to, Crossbow(Hair, Gold, false));
}

// Plain, iron and barbed quarrels; the same three with poison; fire and frost
DRAW("INVSHP1", 36)
{
    // The first glaze is the head, the second the feathers. Feathers tell plain, iron and barbed
    // apart, and the poisoned three keep them while their heads turn to the leaf colour. The
    // stones for choosing quarrels use the same pairs.
    Show(to, Quarrels(Moss, Linen));
}
DRAW("INVSHP1", 37)
{
    Show(to, Quarrels(Iron, Blue));
}
DRAW("INVSHP1", 38)
{
    Show(to, Quarrels({24, 29}, Red));
}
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
DRAW("INVSHP1", 42)
{
    Show(to, Quarrels(Glaze(Flame, 0.2f), Ember));
}
DRAW("INVSHP1", 43)
{
    Show(to, Quarrels(Glaze(Spark, 0.1f), Water));
}

// Padded jacket, leather apron, chain apron, copper mail, pot-lid plate, lamp guard's plate
DRAW("INVSHP1", 44)
{
    // Armour has a picture of 80 by 60 pixels and is drawn at 15 instead of 11 to make use of it.
    Show(to, Armour(Linen, Wood, false), 15);
}
DRAW("INVSHP1", 45)
{
    Show(to, Armour(Wood, {16, 19}, false), 15);
}
DRAW("INVSHP1", 46)
{
    Show(to, Armour({24, 29}, Wood, false), 15);
}
DRAW("INVSHP1", 47)
{
    Show(to, Armour(Copper, {16, 20}, true), 15);
}
DRAW("INVSHP1", 48)
{
    Show(to, Armour(Silver, Blue, true), 15);
}
DRAW("INVSHP1", 49)
{
    Show(to, Armour(Gold, Red, true), 15);
}

// Rolling pin
DRAW("INVSHP1", 50)
{
    Clay pin;
    pin.Limb({-0.65f, -0.4f, 0}, {0.65f, 0.4f, 0}, 0.3f, 0.3f, {97, 102});
    // Both handles continue the slope of the roller, about 0.62 up for 1 across, so the three
    // limbs form one straight line.
    pin.Limb({-1.2f, -0.74f, 0}, {-0.8f, -0.5f, 0}, 0.12f, 0.12f, Red)
        .Limb({0.8f, 0.5f, 0}, {1.2f, 0.74f, 0}, 0.12f, 0.12f, Red);
    Show(to, pin);
}
// Flour sack
DRAW("INVSHP1", 51)
{
    Show(to, Sack(Linen, Glaze(Cloud, 0.2f)));
}
// Hot coals
DRAW("INVSHP1", 52)
{
    Clay coals = Heap({{-0.7f, -0.4f, 0}, {0.7f, -0.4f, 0}, {0.1f, -0.5f, 0.3f}, {-0.3f, 0.1f, 0}, {0.4f, 0.1f, 0.1f}},
                      0.42f, Glaze(24, 27));
    // The glowing pieces are smaller and lie further forward, so they shine between the dark coals
    // instead of vanishing in them.
    coals.Add(Heap({{-0.35f, -0.3f, 0.4f}, {0.4f, -0.25f, 0.45f}, {0.05f, 0.25f, 0.3f}}, 0.22f, Glaze(Flame, 0.2f)));
    Show(to, coals);
}
// Crown, groat
DRAW("INVSHP1", 53)
{
    Show(to, Coin(Gold, 1));
}
DRAW("INVSHP1", 54)
{
    // At 0.8 the groat is smaller than the crown, which tells them apart by more than colour.
    Show(to, Coin(Silver, 0.8f));
}
// Garnet, amber, emerald, sapphire, pearl
DRAW("INVSHP1", 55)
{
    Show(to, Jewel(Glaze(Red, 0, 0.8f)));
}
DRAW("INVSHP1", 56)
{
    Show(to, Jewel(Glaze(Flame, 0, 0.8f)));
}
DRAW("INVSHP1", 57)
{
    Show(to, Jewel(Glaze(Green, 0, 0.8f)));
}
DRAW("INVSHP1", 58)
{
    Show(to, Jewel(Glaze(Blue, 0, 0.8f)));
}
DRAW("INVSHP1", 59)
{
    Clay pearl;
    pearl.Ball({0, 0, 0}, 0.6f, Glaze(Cloud, 0.1f, 0.7f));
    Show(to, pearl);
}
// Lamp salt, a whole sack
DRAW("INVSHP1", 60)
{
    Show(to, Sack({18, 23}, Glaze(Ember, 0.35f, 0.4f)));
}

// Keys: boat house, Saltcellar and the rest
const Glaze KeyMetals[] = {{Iron, 0, 0.4f}, {Ember, 0.05f, 0.4f}, {Straw, 0, 0.5f}, {Moss, 0, 0.3f},
                           {Wood, 0, 0.3f}, {Blue, 0.1f, 0.5f},   {Red, 0, 0.5f},   {Green, 0, 0.5f},
                           {Plum, 0, 0.5f}, {Cloud, 0, 0.5f},     {Flame, 0, 0.5f}};
DRAW("INVSHP1", 61, 71)
{
    // The metal comes from the table, and the other two values give the keys some variety: they
    // repeat after six numbers, but with another metal. Key 61 gets iron, 2 and false; key 66 gets
    // blue, 1 and true.
    Show(to, Key(KeyMetals[number - 61], 1 + number % 3, number % 2 == 0));
}

// Rations: good, poisoned, spoiled
DRAW("INVSHP1", 72)
{
    Show(to, Bread());
}
DRAW("INVSHP1", 73)
{
    Clay bread = Bread();
    // Three small specks are all that marks poisoned bread. They lie at z = 0.5 and more to show
    // on the crust.
    bread.Add(Heap({{-0.5f, -0.1f, 0.7f}, {0.3f, -0.3f, 0.7f}, {0.75f, 0, 0.5f}}, 0.13f, Glaze(Magic, 0.2f)));
    Show(to, bread);
}
DRAW("INVSHP1", 74)
{
    Clay bread = Bread();
    // Spoiled bread has five patches, nearly twice as large as the specks of poison, in the colour
    // of moss.
    bread.Add(Heap(
        {{-0.7f, 0, 0.6f}, {-0.4f, -0.35f, 0.65f}, {0.2f, -0.15f, 0.75f}, {0.5f, 0.25f, 0.5f}, {0.8f, -0.2f, 0.5f}},
        0.24f, Moss));
    Show(to, bread);
}
// Candle
DRAW("INVSHP1", 75)
{
    Clay candle;
    candle.Limb({0, -0.85f, 0}, {0, 0.25f, 0}, 0.26f, 0.24f, Glaze(Paper, 0.15f))
        .Ball({0, -0.95f, 0}, {0.75f, 0.14f, 0.65f}, Gold);
    // The flame begins a little inside the top of the candle, so no gap shows between them.
    candle.Ball({0, 0.68f, 0}, {0.14f, 0.3f, 0.14f}, Glaze(Flame, 0.4f));
    Show(to, candle);
}
// Bowstrings, heavy and light
DRAW("INVSHP1", 76)
{
    Show(to, Coil({18, 23}, 0.13f, 2));
}
DRAW("INVSHP1", 77)
{
    // The light string differs from the heavy one by its colour and by 0.09 instead of 0.13 in
    // thickness.
    Show(to, Coil(Linen, 0.09f, 2));
}
// Whetstone
DRAW("INVSHP1", 78)
{
    Clay stone;
    // Three thick limbs overlap into one slab. They rise by 0.2 from left to right, so the stone
    // lies at a slight slant.
    for (const float y : {-0.3f, -0.05f, 0.2f})
        stone.Limb({-0.9f, y - 0.1f, 0}, {0.9f, y + 0.1f, 0}, 0.25f, 0.25f, {25, 29});
    Show(to, stone);
}
// Armour hammer
DRAW("INVSHP1", 79)
{
    Clay hammer;
    hammer.Limb({-1.0f, -0.95f, 0}, {0.35f, 0.45f, 0}, 0.13f, 0.12f, Wood);
    // The head crosses the end of the handle at a right angle: its direction is (0.9, -0.87), that
    // of the handle (1.35, 1.4). Whoever turns one has to turn the other.
    hammer.Limb({-0.05f, 0.85f, 0}, {0.85f, -0.02f, 0}, 0.27f, 0.25f, Glaze(Iron, 0, 0.4f));
    Show(to, hammer);
}
// Lockpicks
DRAW("INVSHP1", 80)
{
    Clay picks;
    for (const float x : {-0.5f, 0.f, 0.5f}) {
        picks.Limb({x - 0.3f, -0.95f, 0}, {x + 0.2f, 0.75f, 0}, 0.08f, 0.06f, Silver);
        // The end of the hook depends on x, at heights of 1.0, 0.85 and 0.7, so that the three
        // picks have different tips. The red band in front holds them together.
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
// Rope
DRAW("INVSHP1", 82)
{
    Show(to, Coil({98, 103}, 0.17f, 3));
}
// Shovel
DRAW("INVSHP1", 83)
{
    Clay shovel;
    shovel.Limb({-1.15f, -0.95f, 0}, {0.3f, 0.25f, 0}, 0.1f, 0.1f, Wood);
    // The blade is turned by 40 degrees because the handle rises at about that angle; otherwise it
    // would sit askew on it.
    shovel.Ball({0.72f, 0.58f, 0}, {0.5f, 0.36f, 0.12f}, Glaze(Iron, 0.05f, 0.4f), Quaternion::Around({0, 0, 1}, 40));
    Show(to, shovel);
}
// Torch
DRAW("INVSHP1", 84)
{
    Show(to, Torch(false));
}
// Tin mug
DRAW("INVSHP1", 85)
{
    Show(to, Mug(Glaze(Iron, 0.05f, 0.4f), Glaze(16, 18)));
}
// Wool blanket
DRAW("INVSHP1", 86)
{
    Clay blanket;
    // Five rolls lie 0.26 apart and are thicker than that, so they close into a folded pile. Even
    // ones are red, which puts red at the top and at the bottom.
    for (int i = 0; i < 5; i++)
        blanket.Limb({-0.85f, -0.6f + 0.26f * static_cast<float>(i), 0},
                     {0.85f, -0.6f + 0.26f * static_cast<float>(i), 0}, 0.22f, 0.22f,
                     i % 2 ? Glaze(Linen) : Glaze(Red));
    Show(to, blanket);
}
// Fish hook
DRAW("INVSHP1", 87)
{
    Clay hook;
    hook.Limb({0.4f, 0.95f, 0}, {0.4f, -0.2f, 0}, 0.08f, 0.08f, Silver);
    // Half a circle of balls joins the shank at x = 0.4 to the point at x = -0.4 and reaches down
    // to -0.7. The last limb tapers from 0.09 to 0.03 and makes the tip.
    for (int i = 0; i <= 10; i++)
        hook.Ball({0.4f * std::cos(0.314f * static_cast<float>(i)),
                   -0.25f - 0.45f * std::sin(0.314f * static_cast<float>(i)), 0},
                  0.09f, Silver);
    hook.Limb({-0.4f, -0.25f, 0}, {-0.25f, 0.1f, 0}, 0.09f, 0.03f, Silver).Ball({0.4f, 0.95f, 0}, 0.14f, Red);
    Show(to, hook);
}
// Hand bell
DRAW("INVSHP1", 88)
{
    Clay bell;
    // A limb that narrows from 0.62 to 0.36 is the body, and the flat ball its rim. The clapper
    // hangs below the rim, or the gold would hide it.
    bell.Limb({0, -0.55f, 0}, {0, 0.15f, 0}, 0.62f, 0.36f, Gold).Ball({0, -0.8f, 0}, {0.78f, 0.15f, 0.7f}, Gold);
    bell.Ball({0, -1.0f, 0.1f}, 0.16f, Iron).Limb({0, 0.45f, 0}, {0, 0.98f, 0}, 0.13f, 0.15f, Wood);
    Show(to, bell);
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
    Clay whistle;
    whistle.Ball({0.35f, -0.2f, 0}, {0.55f, 0.52f, 0.35f}, Silver)
        .Limb({-0.9f, 0.18f, 0}, {0.3f, 0.18f, 0}, 0.17f, 0.17f, Silver);
    // The dark slot sits slightly forward on the mouthpiece so that the silver doesn't cover it.
    whistle.Ball({-0.15f, 0.3f, 0.1f}, {0.12f, 0.08f, 0.1f}, {24, 25}).Ball({0.98f, -0.2f, 0}, 0.13f, Red);
    Show(to, whistle);
}
// Wooden spoon
DRAW("INVSHP1", 91)
{
    Clay spoon;
    spoon.Limb({-1.1f, -0.85f, 0}, {0.4f, 0.3f, 0}, 0.1f, 0.1f, Wood);
    spoon.Ball({0.75f, 0.58f, 0}, {0.46f, 0.32f, 0.15f}, Wood, Quaternion::Around({0, 0, 1}, 38));
    Show(to, spoon);
}
// Frying pan
DRAW("INVSHP1", 92)
{
    Clay pan;
    // The dark inside is thinner than the pan but set forward: it reaches z = 0.26, the pan itself
    // 0.2. With less than that it would disappear.
    pan.Ball({0.35f, 0.1f, 0}, {0.85f, 0.78f, 0.2f}, Glaze({24, 29}, 0, 0.3f))
        .Ball({0.35f, 0.1f, 0.16f}, {0.65f, 0.58f, 0.1f}, {24, 27});
    pan.Limb({-0.4f, -0.35f, 0}, {-1.15f, -0.9f, 0}, 0.12f, 0.13f, Wood);
    Show(to, pan);
}
// Kettle
DRAW("INVSHP1", 93)
{
    Clay kettle;
    kettle.Ball({0, -0.35f, 0}, {0.82f, 0.62f, 0.7f}, Copper)
        .Ball({0, 0.22f, 0}, {0.35f, 0.12f, 0.3f}, Copper)
        .Ball({0, 0.38f, 0}, 0.11f, Wood);
    kettle.Limb({0.65f, -0.4f, 0}, {1.15f, 0.2f, 0}, 0.17f, 0.09f, Copper);
    // The handle is half an ellipse of ten balls from one side of the lid to the other, 0.85 high
    // at its top.
    for (int i = 0; i <= 9; i++)
        kettle.Ball({0.62f * std::cos(0.349f * static_cast<float>(i)),
                     0.1f + 0.75f * std::sin(0.349f * static_cast<float>(i)), 0},
                    0.07f, {24, 28});
    Show(to, kettle);
}
// Cheese
DRAW("INVSHP1", 94)
{
    Clay cheese;
    // Seventeen upright limbs stand side by side on one level, and their tops rise from -0.35 to
    // 0.4. Together they make the wedge; the holes are darker balls at its front.
    for (int i = 0; i < 17; i++) {
        const float x = static_cast<float>(i) / 16;
        cheese.Limb({-1.0f + 1.9f * x, -0.6f, 0}, {-1.0f + 1.9f * x, -0.35f + 0.75f * x, 0}, 0.2f, 0.2f,
                    Glaze(Straw, 0.1f));
    }
    cheese.Add(Heap({{-0.1f, -0.4f, 0.2f}, {0.45f, -0.1f, 0.2f}, {0.65f, -0.6f, 0.2f}}, 0.11f, Glaze(97, 99)));
    Show(to, cheese);
}
// Apple
DRAW("INVSHP1", 95)
{
    Clay apple;
    // Two balls side by side leave a dip at the top, where the stem stands.
    apple.Ball({-0.22f, -0.15f, 0}, {0.55f, 0.65f, 0.55f}, Glaze(Red, 0.05f, 0.5f))
        .Ball({0.22f, -0.15f, 0}, {0.55f, 0.65f, 0.55f}, Glaze(Red, 0.05f, 0.5f));
    apple.Limb({0, 0.4f, 0}, {0.1f, 0.8f, 0}, 0.06f, 0.06f, Wood).Ball({0.38f, 0.72f, 0}, {0.28f, 0.12f, 0.1f}, Green);
    Show(to, apple);
}
// Honey jar
DRAW("INVSHP1", 96)
{
    Show(to, Jar(Glaze(Straw, 0.05f, 0.4f), Linen));
}
// Ladle
DRAW("INVSHP1", 97)
{
    Clay ladle;
    ladle.Limb({0.95f, 0.95f, 0}, {-0.35f, -0.3f, 0}, 0.08f, 0.09f, Silver)
        .Ball({-0.65f, -0.5f, 0.1f}, {0.48f, 0.4f, 0.4f}, Silver);
    // The dark hollow lies at z = 0.3, before the bowl, so that one seems to look into it.
    ladle.Ball({-0.62f, -0.32f, 0.3f}, {0.36f, 0.18f, 0.25f}, {24, 26});
    Show(to, ladle);
}
// Needle and thread
DRAW("INVSHP1", 98)
{
    Clay spool;
    spool.Limb({-0.3f, -0.55f, 0}, {-0.3f, 0.45f, 0}, 0.42f, 0.42f, Blue);
    spool.Ball({-0.3f, -0.75f, 0}, {0.6f, 0.13f, 0.5f}, Wood).Ball({-0.3f, 0.65f, 0}, {0.6f, 0.13f, 0.5f}, Wood);
    spool.Limb({0.45f, -0.9f, 0}, {1.0f, 0.85f, 0}, 0.06f, 0.04f, Silver);
    Show(to, spool);
}
// Soap
DRAW("INVSHP1", 99)
{
    Clay soap;
    soap.Limb({-0.55f, -0.35f, 0}, {0.55f, -0.25f, 0}, 0.45f, 0.45f, Glaze(Plum, 0.15f, 0.3f));
    // Three pale bubbles rise above the bar.
    soap.Add(Heap({{0.7f, 0.45f, 0}, {0.25f, 0.7f, 0}, {-0.4f, 0.45f, 0}}, 0.2f, Clear));
    Show(to, soap);
}
// Comb
DRAW("INVSHP1", 100)
{
    Clay comb;
    comb.Limb({-0.95f, 0.4f, 0}, {0.95f, 0.4f, 0}, 0.2f, 0.2f, {97, 102});
    // Eight teeth, 0.271 apart, span the back from end to end: 7 times 0.271 is 1.9. They get
    // thinner towards their tips.
    for (int i = 0; i < 8; i++)
        comb.Limb({-0.95f + 0.271f * static_cast<float>(i), 0.3f, 0},
                  {-0.95f + 0.271f * static_cast<float>(i), -0.6f, 0}, 0.08f, 0.05f, {97, 102});
    Show(to, comb);
}
// Toy boat
DRAW("INVSHP1", 101)
{
    Clay boat;
    boat.Ball({0, -0.65f, 0}, {1.0f, 0.32f, 0.4f}, Wood).Limb({0, -0.5f, 0}, {0, 0.95f, 0}, 0.06f, 0.05f, Wood);
    // Six strips make the sail. All start beside the mast at x = 0.1, and they shorten from 0.75
    // at the bottom to 0.1 at the top.
    for (int i = 0; i < 6; i++)
        boat.Limb({0.1f, -0.2f + 0.2f * static_cast<float>(i), 0},
                  {0.85f - 0.13f * static_cast<float>(i), -0.2f + 0.17f * static_cast<float>(i), 0}, 0.11f, 0.08f,
                  Glaze(Linen, 0.15f));
    Show(to, boat);
}
// Wooden chest
DRAW("INVSHP1", 102)
{
    Clay chest;
    for (const float y : {-0.7f, -0.4f, -0.1f})
        chest.Limb({-0.9f, y, 0}, {0.9f, y, 0}, 0.22f, 0.22f, Wood);
    chest.Limb({-0.9f, 0.28f, 0}, {0.9f, 0.28f, 0}, 0.36f, 0.36f, Wood);
    // The iron bands come forward from z = 0.2 to 0.35 on their way up, because the lid is thicker
    // than the boards and would swallow them.
    for (const float x : {-0.75f, 0.75f})
        chest.Limb({x, -0.8f, 0.2f}, {x, 0.5f, 0.35f}, 0.12f, 0.12f, Iron);
    chest.Ball({0, 0, 0.4f}, {0.17f, 0.2f, 0.08f}, Gold);
    Show(to, chest);
}
// Goose feather
DRAW("INVSHP1", 103)
{
    Clay feather;
    // The vane is turned by 45 degrees to lie along the quill, which runs up the diagonal.
    feather.Ball({0.2f, 0.2f, 0}, {0.95f, 0.26f, 0.08f}, Glaze(Cloud, 0.05f), Quaternion::Around({0, 0, 1}, 45));
    feather.Limb({-0.95f, -0.95f, 0}, {0.75f, 0.75f, 0.1f}, 0.05f, 0.03f, Sand);
    Show(to, feather);
}
// Ink
DRAW("INVSHP1", 104)
{
    Show(to, Jar(Glaze({24, 27}, 0, 0.6f), Wood));
}

// Poison; strength, haste, sight, health, deep sleep, courage, light feet; antidote; balms and drops
const Glaze Liquids[] = {Leaf,  Red,   Flame,    Blue,  Ember, Plum,     Straw, Water,
                         Green, Spark, {64, 70}, Linen, Magic, {80, 84}, Newt};
DRAW("INVSHP1", 105, 119)
{
    const Glaze liquid = Liquids[number - 105];
    // Numbers up to 114 are flasks, of two kinds that take turns by even and odd; from 115 on they
    // are jars. The table has fifteen liquids for 105 to 119, so 115 takes entry 10.
    Show(to, number >= 115 ? Jar(liquid, Linen) : Flask(liquid, number % 2 == 0));
}

// Picture 9 has 90 by 66 pixels, and 10 and 11 have the sizes of a crossbow and of armour in the
// first set. Then come nine small squares, 12 to 20, and six single pictures up to 26. The blocks
// below draw 0 to 8, 10 and 11.
PICTURES("INVSHP2", {9, 40, 30}, {1, 90, 66}, {1, 80, 30}, {1, 80, 60}, {9, 9, 9}, {1, 131, 16}, {1, 100, 4},
         {1, 6, 16}, {1, 130, 92}, {1, 2, 71}, {1, 218, 2});

// Map note, other notes
DRAW("INVSHP2", 0)
{
    Clay map = Note(Green);
    // The route ends in a larger dot. Both lie at z = 0.18, in front of the sheet.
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
    // The same model as picture 84 of the first set, with the flag for the flame set.
    Show(to, Torch(true));
}
/// Only the shape of a thing, sunk into the dark.
void Hollow(Picture& to)
{
    // Works on the finished picture, so it has to follow Show; on an empty one it changes nothing.
    // The outline, pen 16, gets one step of the iron ramp and all else inside the shape the step
    // below it, which leaves a flat shadow. Empty pixels stay empty, so the ground still shows
    // through.
    for (Pen& pen : to.pens)
        if (pen != Pens::Clear)
            pen = pen == 16 ? Iron.At(2) : Iron.At(1);
}

// Where a crossbow and armour go, as long as there is none
DRAW("INVSHP2", 10)
{
    // The colours don't matter, as Hollow replaces them. Shape and scale are those of crossbow 32
    // in the first set, so the hollow has the outline of a real one.
    Show(to, Crossbow(Wood, Wood, true));
    Hollow(to);
}
DRAW("INVSHP2", 11)
{
    // The scale has to stay at 15, like that of the armour itself, or the hollow would not match
    // what is put there.
    Show(to, Armour(Iron, Iron, false), 15);
    Hollow(to);
}

} // namespace

} // namespace Quillmere::Sample
