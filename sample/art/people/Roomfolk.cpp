#include "sample/art/Gallery.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/people/People.hpp"
#include "sample/art/screens/Letters.hpp"

// The people who move in the rooms of the village.

namespace Quillmere::Sample {

namespace {

// Asleep in a chair, from the second chapter on
PICTURES("YARROW", {1, 60, 66});
DRAW("YARROW", 0)
{
    Person(People::Yarrow, {.leftHand = {0.4f, -0.62f, 0.5f}, .rightHand = {-0.4f, -0.7f, 0.5f}, .asleep = true})
        .DrawOn(to, {.foot = {28, 62}, .scale = 14, .turn = -20});
    Write(to, 40, 10, "z", Pens::Cream);
    Write(to, 46, 2, "Z", Pens::Cream);
}

// The smith lifts his hammer, strikes, and looks at his work
PICTURES("SMITH", {3, 84, 72});
DRAW("SMITH", 0, 2)
{
    constexpr Vec3 hands[] = {{0.2f, 0.5f, 0.6f}, {0.1f, -0.1f, 1.0f}, {0.1f, -0.15f, 0.75f}};
    constexpr Vec3 points[] = {{0, 1, 0.3f}, {0, -0.2f, 1}, {0, 0.6f, 0.8f}};
    constexpr float lean[] = {-4, 8, 3};
    Look smith = People::Mustard;
    smith.tool = Tool::Hammer;
    Person(smith, {.rightHand = hands[number], .toolPoints = points[number], .lean = lean[number]})
        .DrawOn(to, {.foot = {26, 66}, .scale = 14, .turn = 45});
    if (number != 1)
        return;
    for (int i = 0; i < 34; i++) { // sparks
        const double angle = -0.2 - 2.7 * Speckle(i, 1, 5);
        const double far = 3 + 14 * Speckle(i, 2, 5);
        to.Set(static_cast<int>(61 + 1.2 * far * std::cos(angle)), static_cast<int>(40 + far * std::sin(angle)),
               Pens::Fire.At(7 - static_cast<int>(far / 4)));
    }
}

} // namespace

} // namespace Quillmere::Sample
