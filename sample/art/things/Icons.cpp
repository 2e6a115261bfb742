/*
 * Draws the buttons of both sets and adds them as the program starts. DrawFace chooses by number
 * between arrows, the road, words, marks, schools of spells and, for the rest, the sign that
 * SignOf gives for that number. Except for arrows and marks, a face begins with DrawStone, and
 * what it shows goes on top.
 */
#include "sample/art/Gallery.hpp"
#include "sample/art/Surfaces.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/screens/Letters.hpp"
#include "sample/art/things/Signs.hpp"
#include "sample/art/things/Things.hpp"

// The stones of all screens. A stone has the same number in both sets: at rest in the first, pressed in the second.

namespace Quillmere::Sample {

namespace {

using namespace Pens;
using namespace Things;

// Both sets hand the same number to Stone, so a press changes just the light, from 0.56 to 0.4,
// and the two bevels.
void DrawStone(Picture& to, int number, bool pressed)
{
    Stone(to, {0, 0, to.width, to.height}, Linen, pressed ? 0.4 : 0.56, number);
    Bevel(to, {0, 0, to.width, to.height}, Linen, pressed);
    Bevel(to, Area{0, 0, to.width, to.height}.Inside(1), {153, 158}, pressed);
}

void DrawIcon(Picture& to, int number, bool pressed)
{
    DrawStone(to, number, pressed);
    const Sign sign = SignOf(number);
    // Pressed, the sign moves a pixel right and down, as if it went in with the stone: 17.5
    // becomes 18.5 in a picture 35 wide.
    const float shift = pressed ? 1 : 0;
    sign.thing.DrawOn(to,
                      {.foot = {static_cast<float>(to.width) / 2 + shift, static_cast<float>(to.height) / 2 + shift},
                       .scale = sign.scale,
                       .tilt = 0,
                       .outline = 16});
}

void DrawRoadIcon(Picture& to, bool followed, bool pressed)
{
    DrawStone(to, 8, pressed);
    for (int y = 3; y < to.height - 3; y++) {
        // 0 in the top row and 1 in the last one, y = 17 in a picture 21 high. The road's half
        // width grows with it from 1.2 to 7.2. Its middle at 17 suits a width of 35, so another
        // size needs other numbers here.
        const double near = (y - 3) / 14.0;
        for (int x = 4; x < to.width - 4; x++) {
            const double middle = 17 + 7 * std::sin(near * 4) * (1 - near * 0.4);
            const bool road = std::abs(x - middle) < 1.2 + 6 * near;
            to.Set(x, y,
                   road ? Tone(Straw, (followed ? 0.75 : 0.4) - 0.2 * std::abs(x - middle) / 8, x, y)
                        : Tone(Green, (followed ? 0.5 : 0.25) + 0.2 * Clouds(x / 4.0, y / 3.0, 2), x, y));
        }
    }
    if (followed)
        Lantern(Glaze(Flame, 0.5f)).DrawOn(to, {.foot = {26, 12}, .scale = 4.8f, .tilt = 0, .outline = 16});
}

/// A round or square hole in the stone, with a bright stone in it when it is on.
void DrawMark(Picture& to, bool round, bool on, bool hovered)
{
    const Vec2 middle{6, 5};
    Clay mark;
    // size also sets the depth: below 1 the piece comes forward by 0.6, so that the inner stone at
    // 0.66 lies before the rim at 1.05. The square's rods are 0.28 thick and end at 0.72, which
    // adds up to the size of the round one.
    const auto put = [&](float size, Glaze glaze) {
        if (round)
            mark.Ball({0, 0, size < 1 ? 0.6f : 0.f}, {size, size, 0.4f}, glaze);
        else
            for (float x = -1; x <= 1.01f; x += 0.25f)
                mark.Limb({x * size * 0.72f, -size * 0.72f, size < 1 ? 0.6f : 0.f},
                          {x * size * 0.72f, size * 0.72f, size < 1 ? 0.6f : 0.f}, 0.28f * size, 0.28f * size, glaze);
    };
    put(1.05f, Glaze(Linen, hovered ? 0.2f : 0));
    put(0.66f, on ? Glaze(Ember, 0.15f, 0.5f) : Glaze(24, 26));
    mark.DrawOn(to, {.foot = middle, .scale = 3.6f, .tilt = 0, .outline = 16});
}

/// A word on a low stone, cut into it: a shadow would fill its narrow letters.
void DrawWord(Picture& to, std::string_view word, bool pressed)
{
    DrawStone(to, 20, pressed);
    Write(to, (to.width - TextWidth(word)) / 2 + pressed, 4 + pressed, word, Shadow);
}

// Arrows have no stone behind them, so a press shows in their brighter glaze alone.
void DrawArrow(Picture& to, float degrees, bool pressed)
{
    const Vec2 middle{static_cast<float>(to.width) / 2, static_cast<float>(to.height) / 2};
    Arrow(Glaze(Ember, pressed ? 0.2f : 0, 0.4f), degrees)
        .DrawOn(to, {.foot = middle, .scale = 3.2f, .tilt = 0, .outline = 16});
}

/// The sign of a school of spells, large enough for a book's page.
void DrawSchool(Picture& to, int school, bool pressed)
{
    // Schools 0 to 5 borrow the stones and signs of these buttons, so a change to one of those
    // signs shows up here too.
    constexpr int onButtons[] = {51, 53, 54, 55, 56, 57};
    DrawStone(to, onButtons[school], pressed);
    const Sign sign = SignOf(onButtons[school]);
    sign.thing.DrawOn(to, {.foot = {static_cast<float>(to.width) / 2, static_cast<float>(to.height) / 2},
                           .scale = 1.3f * sign.scale,
                           .tilt = 0,
                           .outline = 16});
}

/// One picture of BICONS1 or, when pressed, of BICONS2.
void DrawFace(Picture& to, int number, bool pressed)
{
    switch (number) {
    case 0:
        return DrawArrow(to, 90, pressed);
    case 1:
        return DrawArrow(to, 90, pressed);
    case 2:
        return DrawArrow(to, 270, pressed);
    case 3:
        return DrawArrow(to, 180, pressed);
    case 4:
        return DrawArrow(to, 0, pressed);
    case 8:
    case 9:
        return DrawRoadIcon(to, number == 8, pressed);
    case 20:
        return DrawWord(to, "Leave", pressed);
    case 60:
        return DrawWord(to, "Exit", pressed);
    case 66:
        return DrawWord(to, "Close", pressed);
    case 25:
        // pressed is left out on purpose of the call, so this stone looks the same in both sets.
        return DrawStone(to, number, false);
    case 26:
    case 27:
    case 64:
    case 65:
        // Even numbers are on: 26 and 64 are, 27 and 65 aren't. For marks the second set means
        // hovered, not pressed.
        return DrawMark(to, true, number % 2 == 0, pressed);
    case 28:
    case 29:
    case 62:
    case 63:
        return DrawMark(to, false, number % 2 == 0, pressed);
    case 72:
    case 73:
    case 74:
    case 75:
    case 76:
    case 77:
        return DrawSchool(to, number - 72, pressed);
    default:
        return DrawIcon(to, number, pressed);
    }
}

// The runs add up to 78 pictures, the numbers 0 to 77. Changing the length of one moves the sizes
// of the numbers after it away from their cases in DrawFace: 20, the first word, has to fall on
// the run of 35 by 15 after the first 20 pictures.
const bool added = [] {
    // Arrows fit their narrowest buttons; marks stand at the left end of theirs.
    const std::vector<PictureRun> runs = {{1, 10, 8},  {2, 17, 8},  {2, 16, 10},  {15, 35, 21}, {1, 35, 15},
                                          {5, 35, 21}, {4, 14, 10}, {30, 35, 21}, {1, 35, 15},  {1, 35, 21},
                                          {4, 14, 10}, {1, 35, 15}, {5, 35, 21},  {6, 33, 28}};
    for (const bool pressed : {false, true}) {
        const std::string_view set = pressed ? "BICONS2" : "BICONS1";
        SetAdded(set, runs);
        // pressed is captured by value, so that the drawing doesn't depend on the loop's variable
        // after its pass has ended.
        DrawingAdded(__FILE__, [pressed](Picture& to, int number) { DrawFace(to, number, pressed); }, set, 0, 77);
    }
    return true;
}();

} // namespace

} // namespace Quillmere::Sample
