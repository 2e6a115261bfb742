/*
 * Checks what a spell looks like: which effect its record asks for, how the particles of that
 * effect move frame by frame, and how it tints a figure. The particle types are stepped until Step
 * returns false, and their points are read in between. Scripted or seeded dice make each course
 * repeatable.
 */
#include "game/combat/view/SpellParticles.hpp"
#include "game/combat/view/SpellTints.hpp"
#include "game/combat/view/SpellVisuals.hpp"
#include "tests/support/ScriptedDice.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(SpellVisuals, FollowTheSpell)
{
    using enum SpellVisualKind;
    // Spell 42 ignores its record. Otherwise the animation type picks the effect: type 3 takes its
    // colour from the subject, 77, while type 19 has 208 of its own. A magnitude of -3 still gives
    // a positive spread, 9 instead of the 45 at 100.
    const struct {
        const char* what;
        int spell, animation, magnitude;
        SpellVisual visual;
    } cases[] = {
        {"VigourLeech, whatever its record says", 42, 3, 100, {.Kind = Rebound}},
        {"Emberlash", 4, 3, 100, {.Kind = SparkBurst, .Colour = 77, .Spread = 35, .Tint = 1}},
        {"GravewalkersDoom", 9, 3, 100, {.Kind = SparkBurst, .Colour = 77, .Spread = 45, .Tint = 3}},
        {"Cinderrain", 28, 19, 100, {.Kind = SparkBurst, .Colour = 208, .Spread = 35, .Tint = 3}},
        {"a weak one", 9, 19, -3, {.Kind = SparkBurst, .Colour = 208, .Spread = 9, .Tint = 3}},
        {"a flash", 2, 2, 0, {.Kind = PaletteFlash, .Colour = 77}},
        {"nothing to see", 2, 1, 0, {}},
    };
    for (const auto& c : cases)
        EXPECT_EQ(
            SpellVisuals::OneShot(c.spell, {.EffectSubject = 77, .AnimationEffectType = c.animation}, c.magnitude),
            c.visual)
            << c.what;
    EXPECT_EQ(SpellVisuals::Lingering({.EffectSubject = 2, .AnimationEffectType = 15}),
              (LingeringVisual{LingeringVisualKind::Halo, 2}));
    EXPECT_NEAR(SpellVisuals::FrameSeconds, 0.059148, 0.000001);
}

TEST(SpellParticles, SparksBounceAndDie)
{
    // The first flies as high as it can, the others go down soon.
    std::vector<int> rolls{0, 1, 59};
    // Each spark takes three rolls, and the first has had its own above, so the loop starts at 1.
    for (int i = 1; i < SpellParticles::Count; i++)
        rolls.insert(rolls.end(), {0, 0, 0});
    ScriptedDice dice(rolls);
    SpellParticles::SparkBurst burst(2, dice);
    EXPECT_EQ(burst.Points()[0], (SpellParticles::Point{0, 0, 300}));
    burst.Step();
    // Heights are kept unscaled and shown times 6 / 5: 250 gives 300. The roll of 59 makes a rise
    // of 69, and 319 * 6 / 5 is cut to 382.
    EXPECT_EQ(burst.Points()[0], (SpellParticles::Point{-1, 0, (250 + 69) * 6 / 5}));
    EXPECT_EQ(burst.Shadows()[1], (SpellParticles::Point{-1, -1, 0}));
    int steps = 1;
    while (burst.Step())
        steps++;
    EXPECT_EQ(steps, 28 + 18) << "down, and once more after it bounced";
}

TEST(SpellParticles, ARingBursts)
{
    const Dice first = [](int) { return 0; };
    SpellParticles::Orbit ring = SpellParticles::Orbit::Blast(first);
    std::vector<int> reach;
    do {
        reach.push_back(ring.Points()[0].Across);
    } while (ring.Step());
    // The growth doubles with each step: 75 + 1, 75 + 2, 75 + 4, up to 75 + 1024.
    EXPECT_EQ(reach, (std::vector{76, 77, 79, 83, 91, 107, 139, 203, 331, 587, 1099}));
}

TEST(SpellParticles, AVortexClosesInAndStrikes)
{
    Random random(32);
    SpellParticles::Orbit vortex = SpellParticles::Orbit::Vortex(random.AsDice());
    int steps = 0;
    while (vortex.Step()) {
        steps++;
        for (const SpellParticles::Point& point : vortex.Points()) {
            EXPECT_LE(std::hypot(point.Across, point.Depth), 399);
            EXPECT_GE(point.Height, 120);
        }
    }
    EXPECT_GT(steps, 35);
    // A finished vortex must leave neither points to draw nor damage to deal.
    EXPECT_EQ(vortex.Points().size(), 0u);
    EXPECT_EQ(vortex.ZapDamage(), 0);

    int total = 0;
    for (int i = 0; i < 100; i++)
        total += SpellParticles::FluxZapTotal(random.AsDice());
    // 25 * 41 / 50 * 3.5 is about 72; the mean of a hundred runs stays well within 10 of it.
    EXPECT_NEAR(total / 100.0, 72, 10) << "25 sparks, some 41 steps each within reach, one in 50 strikes for 3.5";
}

TEST(SpellParticles, SmallOnes)
{
    // Bolt and BoltCount draw from the same script, so their order matters. The rolls 0 and 19 fit
    // the offsets 10 and -9, each being 10 less the roll.
    ScriptedDice dice({5, 0, 19, 1, 1});
    const auto bolt = SpellParticles::Bolt(dice, 2);
    EXPECT_EQ(bolt[0].Sideways, -2);
    EXPECT_EQ(bolt[1].Sideways, 10);
    EXPECT_EQ(bolt[1].Height, 0.5f);
    EXPECT_EQ(bolt[2].Sideways, -9);
    EXPECT_EQ(SpellParticles::BoltCount(dice), 3);
    EXPECT_EQ(SpellParticles::BoxColour(8, true), 210);
    EXPECT_EQ(SpellParticles::BoxEdges[0].From, (SpellParticles::Point{140, -140, 0}));
    EXPECT_FALSE(SpellParticles::BoxEdges[5].IsFront);
    EXPECT_TRUE(SpellParticles::BoxEdges[6].IsFront);
}

TEST(SpellTints, AreTheMeanOfTheirPens)
{
    // The tint is the index into the remaps, and the mean is taken over the pens they lead to:
    // pens 1 and 2 give (1 + 0.5) / 2 = 0.75 red. A pen beyond the palette is left out of the sum
    // and of the divisor. If none remains, the built-in tint is used whole, which also avoids a
    // division by zero. The alpha comes from the built-in tint.
    const std::vector<Rgba> palette{{0, 0, 0, 1}, {1, 0, 0, 1}, {0.5f, 0.5f, 0, 1}};
    const struct {
        const char* what;
        int tint;
        std::vector<std::map<std::uint8_t, std::uint8_t>> remaps;
        Rgba color;
    } cases[] = {
        {"red without its file", 1, {}, SpellTints::Red},
        {"an unknown one is white", 9, {}, SpellTints::White},
        {"two pens", 1, {{}, {{7, 1}, {8, 2}}}, {0.75f, 0.25f, 0, SpellTints::Red.a}},
        {"a pen beyond the palette", 1, {{}, {{7, 1}, {8, 99}}}, {1, 0, 0, SpellTints::Red.a}},
        {"only such pens", 1, {{}, {{8, 99}}}, SpellTints::Red},
    };
    for (const auto& c : cases)
        EXPECT_EQ(SpellTints::For(c.tint, palette, c.remaps), c.color) << c.what;
}

} // namespace
