/*
 * Builds furniture and a well out of many overlapping balls and limbs of clay. Each function fills
 * a new model and returns it, with nothing shared between them, and leaves place and scale to the
 * caller. Planks, staves, stones and tiles aren't separate shapes: dense rods or balls make the
 * surface, and a counter modulo the width of a piece picks the darker glaze of a joint.
 */
#include "sample/art/things/Furniture.hpp"

#include "sample/art/Tone.hpp"

#include <numbers>

namespace Quillmere::Sample::Furniture {

Clay Chest()
{
    constexpr float wide = 1.15f, deep = 0.55f, rim = 0.95f;
    // A point on the round lid, from the front at angle 0 over the top to the back at pi. A
    // greater reach lies further out: the boards use 1.05 and peak at about 1.6, the bands use
    // 1.26 and peak at 1.7, so the iron stays outside the wood.
    const auto lid = [](float angle, float reach) {
        return Vec3{0, rim + 0.12f + reach * 0.5f * std::sin(angle), reach * (deep + 0.05f) * std::cos(angle)};
    };
    const Glaze iron(176, 181);
    Clay chest;
    const auto board = [&](const Vec3& at, float light) {
        chest.Limb(at - Vec3{wide, 0, 0}, at + Vec3{wide, 0, 0}, 0.12f, 0.12f, Glaze(Pens::Earth, light));
    };
    // Rows lie 0.09 apart, and rows 0, 3, 6 and 9 are dark, as gaps between planks. The extra 0.01
    // keeps the front one of the five rods in a row when z is rounded up.
    for (int i = 0; i < 10; i++)
        for (float z = -deep; z <= deep + 0.01f; z += deep / 2)
            board({0, 0.12f + 0.09f * static_cast<float>(i), z + 0.04f}, i % 3 == 0 ? -0.28f : -0.04f);
    for (int i = 0; i < 26; i++)
        board(lid(0.125f * static_cast<float>(i), 1.05f), i % 5 == 4 ? -0.15f : 0.16f);
    chest.Limb({-wide, rim, deep + 0.16f}, {wide, rim, deep + 0.16f}, 0.06f, 0.06f, iron);
    for (const float x : {-0.95f, 0.95f}) {
        const Vec3 aside{x, 0, 0};
        chest.Limb(aside + Vec3{0, 0.1f, deep + 0.17f}, aside + Vec3{0, rim, deep + 0.17f}, 0.11f, 0.11f, iron);
        for (float angle = 0; angle < 3.2f; angle += 0.1f)
            chest.Ball(aside + lid(angle, 1.26f), 0.11f, iron);
    }
    return chest.Ball({0, 0.88f, deep + 0.24f}, {0.2f, 0.23f, 0.08f}, Glaze(Pens::Sand, 0, 0.4f))
        .Ball({0, 0.84f, deep + 0.33f}, {0.055f, 0.1f, 0.04f}, Glaze(176, 177));
}

Clay Barrel()
{
    constexpr int staves = 14;
    Clay barrel;
    // Staves and hoops share this ring, and glaze picks the colour by the ball's number. Four
    // balls make a stave, the first of them dark, and i % 8 alternates the tone. This works all
    // the way round because 14 staves are an even number: 56 balls divide by 8.
    const auto ring = [&](float y, float round, float thick, const auto& glaze) {
        for (int i = 0; i < 4 * staves; i++) {
            const float angle = std::numbers::pi_v<float> * static_cast<float>(i) / (2 * staves);
            barrel.Ball({round * std::cos(angle), y, round * std::sin(angle)}, {0.11f, thick, 0.11f}, glaze(i));
        }
    };
    // The belly of the barrel: 0.47 at y = 0 and 1.6, and 0.61 halfway up.
    const auto girth = [](float y) { return 0.47f + 0.14f * std::sin(std::numbers::pi_v<float> * y / 1.6f); };
    for (float y = 0.1f; y < 1.6f; y += 0.1f)
        ring(y, girth(y), 0.1f, [](int i) {
            return Glaze(Pens::Earth, i % 4 == 0 ? -0.3f : i % 8 < 4 ? 0.02f : 0.12f);
        });
    for (const float y : {0.4f, 1.2f})
        ring(y, girth(y) + 0.1f, 0.08f, [](int) { return Glaze(Pens::Slate, -0.05f); });
    return barrel.Ball({0, 1.46f, 0}, {0.44f, 0.05f, 0.44f}, Glaze(Pens::Earth, -0.1f));
}

Clay Counter(float width)
{
    constexpr int board = 6;
    Clay counter;
    int i = 0;
    // Every sixth rod stands back by 0.12 and is dark, which parts the boards. i has to count
    // along with x, since the joints and the two tones of the boards depend on it.
    for (float x = -width; x <= width; x += 0.12f, i++)
        counter.Limb({x, 0.1f, i % board ? 0 : -0.12f}, {x, 1.2f, i % board ? 0 : -0.12f}, 0.16f, 0.16f,
                     Glaze(Pens::Earth, i % board == 0  ? -0.25f
                                        : i / board % 2 ? 0.04f
                                                        : -0.02f));
    return counter.Limb({-width - 0.2f, 1.35f, 0.1f}, {width + 0.2f, 1.35f, 0.1f}, 0.2f, 0.2f, Pens::Sand);
}

Clay Armchair()
{
    const Glaze wood(Pens::Earth, 0.05f), leather(Pens::Ember, -0.22f);
    Clay chair;
    for (float x = -0.6f; x <= 0.61f; x += 0.1f)
        chair.Limb({x, 0.9f, -0.45f}, {x, 2.45f - 0.35f * x * x, -0.6f}, 0.13f, 0.13f, leather)
            .Limb({x, 0.85f, -0.4f}, {x, 0.85f, 0.45f}, 0.17f, 0.17f, Glaze(Pens::Ember, -0.12f));
    for (const float x : {-0.78f, 0.78f}) {
        chair.Limb({x, 0, -0.5f}, {x, 2.45f, -0.65f}, 0.12f, 0.1f, wood)
            .Ball({x, 2.6f, -0.65f}, 0.16f, Glaze(Pens::Earth, 0.15f))
            .Limb({x, 0, 0.55f}, {x, 1.4f, 0.55f}, 0.11f, 0.09f, wood)
            .Limb({x, 1.45f, -0.5f}, {x, 1.45f, 0.65f}, 0.12f, 0.13f, Glaze(Pens::Earth, 0.2f));
    }
    return chair.Limb({-0.78f, 0.62f, 0.55f}, {0.78f, 0.62f, 0.55f}, 0.1f, 0.1f, wood);
}

Clay CopperPot()
{
    const Glaze copper(Pens::Ember, 0, 0.6f);
    Clay pot;
    for (const float x : {-1.08f, 1.08f})
        pot.Ball({x, 1.12f, 0}, {0.23f, 0.15f, 0.1f}, copper);
    // The soup is narrower than the rim, 0.76 against 0.93, and its top at 1.62 is just above the
    // rim's 1.57, so it shows within a ring of copper.
    return pot.Ball({0, 0.78f, 0}, {1, 0.78f, 0.9f}, copper)
        .Ball({0, 1.42f, 0}, {0.93f, 0.15f, 0.8f}, copper)
        .Ball({0, 1.52f, 0.05f}, {0.76f, 0.1f, 0.62f}, Glaze(Pens::Earth, 0));
}

Clay Well()
{
    constexpr int stone = 8, around = 9 * stone;
    Clay well;
    for (int row = 0; row < 3; row++)
        for (int i = 0; i < around; i++) {
            // Odd rows shift by half a stone, 4 balls. along can then reach 75, and % 9 takes 75 /
            // 8 = 9 back to stone 0, so that a stone across the start of the circle has the same
            // wear on both sides.
            const int along = i + row % 2 * stone / 2;
            const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / around;
            const float worn = 0.2f * static_cast<float>(Speckle(along / stone % 9, row, 12)) - 0.1f;
            well.Ball({1.08f * std::cos(angle), 0.2f + 0.34f * static_cast<float>(row), 1.08f * std::sin(angle)},
                      {0.14f, 0.2f, 0.14f}, Glaze(Pens::Moss, along % stone ? worn : -0.35f));
        }
    for (const float x : {-0.95f, 0.95f})
        well.Limb({x, 0.6f, 0}, {x, 2.4f, 0}, 0.1f, 0.1f, Pens::Earth);
    for (int row = 0; row < 5; row++) // a roof that slopes to all sides
        for (int i = -27; i <= 27; i++) {
            // Adding 40 keeps along positive, at least 13. Division rounds towards zero, so with
            // negative numbers the tile around 0 would come out almost twice as wide.
            const int along = i + 40 + row % 2 * 4, tile = along / 8;
            const float up = static_cast<float>(row), worn = 0.16f * static_cast<float>(Speckle(tile, row, 10));
            well.Ball({(0.052f - 0.008f * up) * static_cast<float>(i), 2.1f + 0.2f * up, 0.75f - 0.16f * up},
                      {0.07f, 0.13f, 0.1f}, Glaze(Pens::Ember, along % 8 ? worn - 0.14f : -0.4f));
        }
    well.Limb({0, 1.6f, 0}, {0, 2.3f, 0}, 0.04f, 0.04f, Pens::Sand);
    for (float up = 0; up < 0.5f; up += 0.07f)
        well.Ball({0, 1.15f + up, 0.1f}, {0.2f + 0.15f * up, 0.06f, 0.2f}, Pens::Earth);
    return well;
}

} // namespace Quillmere::Sample::Furniture
