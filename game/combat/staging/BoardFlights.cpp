/*
 * Moves a missile's picture between two ground points over a number of seconds, along an arc if
 * there is one, with either a cast shadow or a shadow picture below it. FlyAsync keeps the
 * progress of a flight in its own locals, so flights share no more than the sprites and the
 * sounds. The scene objects are made at the start, placed once per update and destroyed at the
 * end.
 */
#include "game/combat/staging/BoardFlights.hpp"

#include "engine/graphics/MeshRenderer.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/combat/rules/shots/CombatEffectSprite.hpp"
#include "game/options/GameOptions.hpp"
#include "game/records/fights/SpellVisual.hpp"
#include "game/records/world/OrvCoordinateConverter.hpp"

namespace Quillmere {

// Turns the scene length back into world units first: 1000 of them take 4 frames of FrameSeconds.
double BoardFlights::SecondsFor(Vec3 way)
{
    constexpr double speed = 250; // world units in a frame
    return Length(way) * OrvCoordinateConverter::WorldScale / speed * SpellVisuals::FrameSeconds;
}

/// Whirlwinds and rocks have a height of their own; other missiles are raised above the ground.
static Vec3 RiseOf(int effect)
{
    constexpr int whirlwind = 4;
    return {0, effect == whirlwind || effect == CombatEffectSprite::Rock ? 0 : 2.4f, 0};
}

Task<> BoardFlights::FlyAsync(Flight flight)
{
    // Without a least duration, a flight of 0 seconds would skip the loop below and be destroyed
    // before it had shown for a frame.
    constexpr double shortest = 0.05;
    const double seconds = std::max(flight.Seconds, shortest);
    const Vec3 way = flight.To - flight.From, rise = RiseOf(flight.Effect);
    const bool isLit = GameOptions::ShadowsShown() != ShadowMode::Off; // it throws a shadow of its own
    const int shadowEffect = isLit ? CombatEffectSprite::None : CombatEffectSprite::ShadowFor(flight.Effect);
    const Handle<SceneObject> thing = _sprites->AddThing(flight.Effect, Object());
    if (!thing)
        co_return;
    thing->Find<MeshRenderer>()->castsShadow = isLit;
    const Handle<SceneObject> shadow =
        shadowEffect == CombatEffectSprite::None ? nullptr : _sprites->AddThing(shadowEffect, Object());
    // The height is left out, so a missile turns but doesn't tilt. A way straight up or of no
    // length has no heading, and the rotation stays as it was.
    for (const auto& flying : {thing, shadow}) {
        if (flying && (way.x != 0 || way.z != 0))
            flying->SetRotation(Quaternion::Looking({way.x, 0, way.z}));
    }

    // Kept between frames: a long frame can jump over several steps, and the loop below still cues
    // the skips among them, once for each.
    std::size_t passed = 0; // steps of the arc
    const auto moveTo = [&](double share) {
        const Vec3 below = flight.From + way * static_cast<float>(share);
        Vec3 place = below + rise;
        if (!flight.Arc.empty()) {
            // With 10 steps, a share of 0.25 gives step 2. A share of 1 would give 10, past the
            // end, and is held at 9.
            const auto step = std::min(flight.Arc.size() - 1,
                                       static_cast<std::size_t>(share * static_cast<double>(flight.Arc.size())));
            for (; passed <= step; passed++) {
                if (flight.Arc[passed].Skipped)
                    _sounds->Cue(ThrownRockFlight::SkipCue);
            }
            place.y += static_cast<float>(flight.Arc[step].Height) / OrvCoordinateConverter::WorldScale;
        }
        thing->SetPosition(place);
        // The shadow stays at the height of the start, even when the way climbs or falls.
        if (shadow)
            shadow->SetPosition({below.x, flight.From.y, below.z});
    };
    const auto fly = [&]() -> Task<> {
        // With 0.05 seconds and steps of 0.02 the shares are 0, 0.4 and 0.8. The loop doesn't
        // reach 1, which is why the arrival is placed after it.
        for (double flown = 0; flown < seconds; flown += FrameLoop::Current().Now().step) {
            moveTo(flown / seconds);
            co_await NextUpdate(Life());
        }
        moveTo(1); // a rock may have skipped once more
    };
    co_await Finally(fly, [&] {
        for (const auto& flown : {thing, shadow}) {
            if (flown)
                flown->In().Destroy(flown.Get());
        }
    });
}

} // namespace Quillmere
