#include "sample/art/Gallery.hpp"
#include "sample/art/Tone.hpp"
#include "sample/art/places/Landscape.hpp"

// Vines and rules for the pages of the party, and the small marks on things. They share a set with items.

namespace Quillmere::Sample {

namespace {

void Branch(Clay& clay, Vec2 from, float degrees, float length, float curl, int seed)
{
    Vec2 at = from;
    float way = degrees * 0.01745f;
    const int steps = static_cast<int>(length / 0.3f);
    for (int i = 0; i < steps; i++) {
        const Vec2 next = at + Vec2{std::cos(way), std::sin(way)} * 0.3f;
        const float thick = 0.17f - 0.11f * static_cast<float>(i) / static_cast<float>(steps);
        clay.Limb({at.x, at.y, 0}, {next.x, next.y, 0}, thick, thick, Pens::Wood);
        if (i % 3 == 1) {
            const float side = i % 2 ? 1.f : -1.f;
            const Vec2 out{-std::sin(way) * side, std::cos(way) * side};
            clay.Ball({at.x + out.x * 0.4f, at.y + out.y * 0.4f, 0.1f}, {0.42f, 0.2f, 0.1f},
                      Glaze(Pens::Green, 0.1f * static_cast<float>(Speckle(i, 1, seed))),
                      Quaternion::Around({0, 0, 1}, way * 57.3f + 50 * side));
        }
        if (i % 9 == 5)
            clay.Ball({at.x, at.y - 0.25f, 0.2f}, 0.2f, Glaze(Pens::Red, 0.1f, 0.5f));
        way += curl * 0.3f;
        at = next;
    }
}

// A small vine for the lower corners. It climbs beside the buttons, because it is drawn over them.
DRAW("INVSHP2", 9)
{
    Clay vine;
    Branch(vine, {0, 0.2f}, 92, 8, -0.02f, 1);
    vine.DrawOn(to, {.foot = {9, 63}, .scale = 7, .tilt = 0, .outline = 32});
}

// A large vine that leaves the middle free for numbers
DRAW("INVSHP2", 24)
{
    Clay vine;
    Branch(vine, {0.3f, 0.2f}, 88, 11, -0.02f, 7);
    Branch(vine, {0.4f, 0.4f}, 48, 3.4f, 0.5f, 8);
    Branch(vine, {0.5f, 5}, 20, 2, 0.8f, 10);
    vine.DrawOn(to, {.foot = {8, 76}, .scale = 7.5f, .tilt = 0, .outline = 32});
}

// Marks for a weapon's coating, and for how often it was mended and blessed
DRAW("INVSHP2", 12, 20)
{
    constexpr Ramp ramps[] = {Pens::Green, Pens::Flame, Pens::Iron,  Pens::Spark, Pens::Straw,
                              Pens::Straw, Pens::Magic, Pens::Magic, Pens::Magic};
    const Glaze glaze(ramps[number - 12], 0.1f, 0.5f);
    Clay mark;
    if (number < 16) { // a drop
        mark.Ball({0, -0.25f, 0}, {0.75f, 0.7f, 0.5f}, glaze).Limb({0, 0, 0}, {0, 1.1f, 0}, 0.5f, 0.05f, glaze);
    } else {
        const int stars = number < 18 ? number - 15 : number - 17;
        for (int i = 0; i < stars; i++) {
            const float x = 0.85f * (static_cast<float>(i) - 0.5f * static_cast<float>(stars - 1));
            const float y = i == 1 && stars == 3 ? 0.55f : -0.1f;
            mark.Ball({x, y, 0}, {0.48f, 0.5f, 0.4f}, glaze);
        }
    }
    mark.DrawOn(to, {.foot = {4.5f, 4.5f}, .scale = 3.2f, .tilt = 0, .outline = 16});
}

// The bar of a skill: its trough, its filling and its end
DRAW("INVSHP2", 21)
{
    Fill(to, {30, 7, 101, 6}, Pens::Brown);
    Fill(to, {31, 8, 100, 4}, Pens::Slate.At(1));
    Clay leaf;
    for (const float side : {-1.f, 1.f})
        leaf.Ball({0.45f * side - 0.2f, 0.2f, 0}, {0.55f, 0.25f, 0.1f}, Glaze(Pens::Green, 0.05f),
                  Quaternion::Around({0, 0, 1}, 40 * side));
    leaf.Limb({-1.6f, -0.1f, 0}, {1.9f, -0.1f, 0}, 0.08f, 0.08f, Pens::Wood);
    leaf.DrawOn(to, {.foot = {17, 9}, .scale = 6, .tilt = 0, .outline = 32});
}
DRAW("INVSHP2", 22)
{
    for (int x = 0; x < to.width; x++)
        for (int y = 0; y < to.height; y++)
            to.Set(x, y, Tone(Pens::Ember, 0.85 - 0.2 * y, x, y));
}
DRAW("INVSHP2", 23)
{
    Clay()
        .Ball({0, 0, 0}, {1.2f, 0.9f, 0.6f}, Glaze(Pens::Straw, 0.15f, 0.6f))
        .DrawOn(to, {.foot = {4, 2.8f}, .scale = 2.6f, .tilt = 0, .outline = 16});
}

// Lines around a panel
DRAW("INVSHP2", 25)
{
    Fill(to, {0, 0, 1, to.height}, Pens::Brass);
    Fill(to, {1, 0, 1, to.height}, Pens::DarkRule);
}
DRAW("INVSHP2", 26)
{
    Fill(to, {0, 0, to.width, 1}, Pens::Brass);
    Fill(to, {0, 1, to.width, 1}, Pens::DarkRule);
}

} // namespace

} // namespace Quillmere::Sample
