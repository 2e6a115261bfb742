/*
 * Runs the particle effects as coroutines. Burst and Circle share one pattern: find the fighter's
 * place, move and redraw the clouds there, wait a frame, then step the particles until Step says
 * that they are done. The clouds are locals of the coroutine, so they disappear when it ends, also
 * when a wait throws. The other flows choose particles, tints and sounds, and ParticleBlast joins
 * several stages into one.
 */
#include "engine/base/Random.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/combat/staging/effects/GlowCloud.hpp"
#include "game/combat/staging/effects/LingeringSpellVfx.hpp"
#include "game/combat/staging/effects/SpellFlows.hpp"
#include "game/combat/view/SpellTints.hpp"
#include "game/rules/spells/SpellSounds.hpp"

namespace Quillmere {

using SpellParticles::Orbit;
using SpellParticles::Point;

// Calls `color` once for each point, so a random colour differs from dot to dot.
static std::vector<GlowCloud::Dot> Dots(const std::vector<Point>& points, const std::function<Rgba()>& color, int size)
{
    std::vector<GlowCloud::Dot> dots;
    for (const Point& point : points)
        dots.push_back({point, color(), size});
    return dots;
}

static std::optional<Vec3> PlaceOf(const SpellEffect& on, const CombatantPtr& who)
{
    const CreatureFigure* const figure = on.FigureOf(who);
    return figure ? std::optional(figure->Object().World().place) : std::nullopt;
}

Task<> SpellFlows::Burst(Effect on, Sparks sparks)
{
    constexpr int size = 40, shadowSize = 24;
    // Colour 0 means a random pen. It is rolled for each dot in each frame, so such sparks
    // flicker.
    const auto color = [&] {
        const auto pens = static_cast<int>(on->Use->Palette.size());
        return on->Pen(sparks.Colour != 0 ? sparks.Colour : EngineRandom().Next(pens));
    };
    Rgba dark = on->Pen(SpellParticles::SparkBurst::ShadowPen);
    dark.a = 0.8f;
    SpellParticles::SparkBurst burst(sparks.Spread, EngineRandom().AsDice());
    GlowCloud shadows(*on->Root, "Shadows", GlowCloud::Of::Shadows), lights(*on->Root, "Sparks");
    do {
        // Asked again in each frame, so the burst follows a moving fighter and ends early when he
        // is no longer drawn.
        const auto place = sparks.Place();
        if (!place)
            co_return;
        shadows.Move(*place);
        shadows.Draw(Dots(burst.Shadows(), [&] { return dark; }, shadowSize));
        lights.Move(*place);
        lights.Draw(Dots(burst.Points(), color, size));
        co_await on->Frames(1);
    } while (burst.Step());
}

Task<> SpellFlows::SparkBurst(Effect on)
{
    constexpr int usualFrames = 10;
    const SpellVisual& visual = on->Visual;
    if (!on->From) // the effect of a shot, not of a spell
        co_await on->Seconds(SpellEffect::AfterLanding);
    const Rgba tint = on->Use->TintFor(visual.Tint);
    // There are three cases: tint 0 leaves the fighter alone, TintThroughBurst holds the colour
    // until the effect ends and 2 frames more, and other values are a number of frames, with 10 in
    // place of those below 1. The tint isn't awaited, so it runs alongside the burst.
    const bool isHeld = visual.Tint != 0 && visual.TintFrames == SpellVisual::TintThroughBurst;
    if (isHeld)
        on->HoldTint(on->To, tint, 2);
    else if (visual.Tint != 0)
        on->Tint(on->To, tint, visual.TintFrames < 1 ? usualFrames : visual.TintFrames);
    // Must be awaited here rather than returned, because the lambda refers to this coroutine's
    // `on`.
    co_await Burst(on, {[&] { return PlaceOf(*on, on->To); }, visual.Colour, visual.Spread});
}

static Task<> Circle(SpellFlows::Effect on, Orbit orbit)
{
    constexpr int size = 40, zapCue = 4;
    const Rgba color = on->Pen(on->Visual.Colour);
    GlowCloud lights(*on->Root, "Orbit");
    do {
        const auto place = PlaceOf(*on, on->To);
        if (!place)
            co_return;
        // Rolled once a frame. A hit reddens the fighter for two frames while the ring goes on.
        if (orbit.RollZap()) {
            on->Tint(on->To, SpellTints::Red, 2);
            on->Use->Sounds->Cue(zapCue);
        }
        lights.Move(*place);
        lights.Draw(Dots(orbit.Points(), [&] { return color; }, size));
        co_await on->Frames(1);
    } while (orbit.Step());
}

Task<> SpellFlows::FluxVortex(Effect on)
{
    return Circle(on, Orbit::Vortex(EngineRandom().AsDice()));
}

/// The fighter is shaken, then a ring bursts around him.
static Task<> Blast(SpellFlows::Effect on)
{
    const int frames = EngineRandom().Next(15) + 10;
    // Runs once more than `frames`: the extra pass puts the figure back and doesn't wait. With 14
    // frames there are 14 shakes, then the reset.
    for (int frame = 0; frame <= frames; frame++) {
        if (CreatureFigure* const figure = on->FigureOf(on->To))
            figure->Shake(frame < frames ? LingeringSpellVfx::ShakeOffset() : Vec3());
        if (frame < frames)
            co_await on->Frames(1);
    }
    co_await Circle(on, Orbit::Blast(EngineRandom().AsDice()));
}

Task<> SpellFlows::ParticleBlast(Effect on)
{
    using namespace SpellEffectArmSound;
    IMenuSoundService& sounds = *on->Use->Sounds;
    sounds.Cue(BlastCue);
    co_await Blast(on);
    sounds.Cue(ThunderCue);
    co_await PaletteFlash(on);
    // Ends what is left of the first thunder before the same cue starts again for the second
    // blast.
    sounds.StopCue(ThunderCue);
    sounds.Cue(ThunderCue);
    co_await Blast(on);
}

} // namespace Quillmere
