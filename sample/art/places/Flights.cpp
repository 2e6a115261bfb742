/*
 * Draws the map of the lamps and the small pictures that go with it. Temple models a building from
 * its number, and both the map and the first twelve TELEPORT pictures call it with the lamp's
 * position in Lamps, so a place looks alike in both. The map is painted from back to front:
 * parchment, water and grass, mountains and trees, then temples and names.
 */
#include "sample/art/Gallery.hpp"
#include "sample/art/Lights.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/places/Landscape.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/art/things/Things.hpp"

// The twelve lamps, and the map on which people choose where to fly.

namespace Quillmere::Sample {

namespace {

// The number picks the stone by its remainder by 4 and the roof by being odd or even, which makes
// four different buildings: 0 and 2 have gables, 1 and 3 domes.
Clay Temple(int number)
{
    constexpr Ramp stones[] = {Pens::Moss, Pens::Linen, Pens::Slate, Pens::Sand};
    const Ramp stone = stones[number % 4];
    Clay temple;
    constexpr int columns = 4; // none in the middle, where the light is
    for (int i = 0; i < columns; i++) {
        const float x = -1.6f + 3.2f * static_cast<float>(i) / static_cast<float>(columns - 1);
        temple.Limb({x, 0.35f, 0.3f}, {x, 1.7f, 0.3f}, 0.2f, 0.17f, stone);
    }
    for (float z = -0.3f; z <= 0.5f; z += 0.2f) {
        temple.Limb({-1.9f, 0.15f, z}, {1.9f, 0.15f, z}, 0.18f, 0.18f, stone);
        temple.Limb({-1.9f, 1.95f, z}, {1.9f, 1.95f, z}, 0.18f, 0.18f, stone);
    }
    const bool hasDome = number % 2;
    // Stacks bars that get shorter towards the top. At a height of 0.6 a dome is still 1.16 to
    // each side and a gable 0.72. Stopping below 1 also keeps the root from a negative number.
    for (float up = 0; up < 1; up += 0.15f) {
        const float half = hasDome ? 1.45f * std::sqrt(1 - up * up) : 1.8f * (1 - up);
        temple.Limb({-half, 2.15f + up, 0.1f}, {half, 2.15f + up, 0.1f}, 0.17f, 0.17f,
                    Glaze(hasDome ? Pens::Ember : Pens::Red, -0.05f));
    }
    // Lies behind the columns and shows through the gap between the two middle ones, at about
    // -0.53 and 0.53.
    temple.Ball({0, 1.0f, 0}, {0.28f, 0.42f, 0.2f}, Glaze(Pens::Fire, 0.4f));
    return temple;
}

/// Pins stand on the places, names below them. Only the part from (100, 10) to (272, 170) is shown.
struct Lamp {
    int x = 0;
    int y = 0;
    std::string_view name;
};

// The position in this list is the number given to Temple and must agree with the TELEPORT
// pictures.
constexpr Lamp Lamps[] = {
    {186, 105, "Fennel Cross"}, {130, 69, "Lakeside"}, {129, 31, "Colander"}, {243, 141, "Gravel End"},
    {188, 29, "Whisk"},         {190, 66, "Sieve"},    {246, 33, "Trivet"},   {248, 70, "Bellows"},
    {127, 107, "Tongs"},        {244, 105, "Grater"},  {122, 143, "Mortar"},  {182, 143, "Cinder Chapel"},
};

DRAW("C42")
{
    Parchment(to, {0, 0, 320, 200}, 0.78, 45);
    for (int y = 0; y < to.height; y++) {
        for (int x = 0; x < to.width; x++) {
            const double bay = Clouds(x / 22.0, y / 16.0, 46, 4) - 0.5;
            // Is 1 in the middle of the lake and 0 on an ellipse around (84, 84), whose line the
            // noise in bay bends into a shore. Values from 0 to 0.03 become the thin brown bank.
            const double lake = 1 - std::hypot((x - 84) / 26.0, (y - 84) / 30.0) + bay * 0.8;
            const double green =
                Clouds(x / 26.0, y / 18.0, 47) - 0.2 - std::hypot((x - 180) / 130.0, (y - 116) / 80.0) * 0.5;
            if (lake > 0.03)
                to.Set(x, y,
                       Tone(Pens::Water, 0.75 - 0.4 * lake + 0.3 * (Clouds(x / 12.0, y / 2.0, 48, 3) - 0.5), x, y));
            else if (lake > 0)
                to.Set(x, y, Pens::Brown);
            else if (Among(green * 2.4, x, y))
                to.Set(x, y, Tone({76, 79}, 0.6 + (Clouds(x / 6.0, y / 4.0, 49) - 0.5), x, y));
        }
    }
    const auto stand = [&](const Clay& thing, float x, float y, float scale) {
        thing.DrawOn(to, {.foot = {x, y}, .scale = scale, .tilt = 10, .outline = 32});
    };
    // Here z is the size of the peak, not a depth. Where two stand close together, the nearer one
    // comes later and covers the other's foot.
    for (const Vec3 peak : {Vec3{151, 25, 2.8f},
                            {160, 30, 2},
                            {211, 22, 2.4f},
                            {219, 28, 2},
                            {104, 56, 2.3f},
                            {152, 60, 2.8f},
                            {161, 64, 2},
                            {217, 60, 2.6f}})
        stand(Peak(peak.z, peak.z > 2.5f), peak.x, peak.y, 4.4f); // mountains and woods lie in between
    for (const Vec2 at : {Vec2{158, 92}, {165, 95}, {151, 96}, {216, 128}, {209, 131}, {223, 132}, {155, 129}})
        stand(Pine(static_cast<int>(at.x)), at.x, at.y, 2.3f);
    for (int lamp = 0; lamp < 12; lamp++) {
        const auto& [x, y, name] = Lamps[lamp];
        stand(Temple(lamp), static_cast<float>(x) - 11, static_cast<float>(y) + 4, 3);
        const int left = x - TextWidth(name) / 2;
        // Nine pale copies, each shifted by at most a pixel, form a halo that keeps the name
        // readable on any ground. They must come before the dark one, or they would cover it.
        for (const int dx : {-1, 0, 1})
            for (const int dy : {-1, 0, 1})
                Write(to, left + dx, y + 7 + dy, name, Pens::Paper.light);
        Write(to, left, y + 7, name, Pens::Shadow);
    }
}

// Temples by number, a title, pins and sparks
PICTURES("TELEPORT", {12, 64, 48}, {1, 96, 22}, {3, 12, 12}, {5, 6, 5});
DRAW("TELEPORT", 0, 11)
{
    const Area inside = Area{0, 0, to.width, to.height}.Inside(2);
    // Hours repeat after three pictures and temples after four, so no two of the twelve share
    // both.
    const Hour hour = number % 3 == 0 ? Hour::Day : number % 3 == 1 ? Hour::Dusk : Hour::Night;
    // The scene is painted on a copy, and only its inside comes back, which leaves two pixels on
    // each side for the outlines.
    Picture view = to;
    Sky(view, {0, 0, 64, 34}, hour, number);
    Draw(view, {0, 0, 64, 48},
         {.crest = 30,
          .height = 10,
          .length = 24,
          .ramp = hour == Hour::Day ? Pens::FarHill : Ramp{223, 219},
          .tone = 0.55,
          .seed = number});
    if (number % 4 == 1)
        Lake(view, {0, 34, 64, 14}, hour, number);
    else
        Meadow(view, {0, 34, 64, 14}, Pens::FarGrass, 0.5, number);
    // Comes before the temple, so that the glow lies behind the columns and not over them.
    Glow(view, {0, 0, 64, 48}, 32, 32, 26);
    Temple(number).DrawOn(view, {.foot = {32, 42}, .scale = 8.5f, .tilt = 4});
    Copy(to, view, inside);
    Outline(to, {0, 0, 64, 48}, Pens::Shadow);
    Outline(to, {1, 1, 62, 46}, Pens::Brass);
}
DRAW("TELEPORT", 12)
{
    Things::Lettering("Lamps", Letters("BOOK"), Glaze(Pens::Straw, 0.05f, 0.5f))
        .DrawOn(to, {.foot = {47, 11}, .scale = 1.7f, .tilt = 0, .outline = 16});
}
DRAW("TELEPORT", 13, 15) // where the party is, where it will fly, and all other temples
{
    constexpr Ramp heads[] = {Pens::Green, Pens::Red, Pens::Straw};
    Clay pin;
    // The point is one unit below the foot and the head ends one unit above it; at a scale of 4.6
    // that just fits into 12 pixels.
    pin.Limb({0, -1, 0}, {0, 0.2f, 0}, 0.08f, 0.14f, Pens::Iron)
        .Ball({0, 0.45f, 0}, 0.55f, Glaze(heads[number - 13], 0.1f, 0.7f));
    pin.DrawOn(to, {.foot = {6, 6}, .scale = 4.6f, .tilt = 0, .outline = 16});
}
DRAW("TELEPORT", 16, 20)
{
    // Length of the arms in each picture: the spark grows until the third and then shrinks.
    constexpr float sizes[] = {0.5f, 0.8f, 1, 0.8f, 0.6f};
    Clay spark;
    for (const Vec2 way : {Vec2{1, 0}, {-1, 0}, {0, 1}, {0, -1}})
        spark.Limb({0, 0, 0}, {way.x * sizes[number - 16], way.y * sizes[number - 16], 0}, 0.35f, 0.15f,
                   Glaze(Pens::Flame, 0.4f));
    spark.DrawOn(to, {.foot = {3, 2.5f}, .scale = 2.2f, .tilt = 0, .outline = 45});
}

} // namespace

} // namespace Quillmere::Sample
