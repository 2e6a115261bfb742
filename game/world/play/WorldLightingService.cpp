/*
 * Works out the light for a frame and passes it on as shader globals, to the enhanced sky and as
 * the camera's background colour. BindSky chooses the zone that later Refresh calls light. Refresh
 * stores the resolved lighting in _current first, because CarriedLamp compares against it, and the
 * sky colour in turn depends on what CarriedLamp returns.
 */
#include "game/world/play/WorldLightingService.hpp"

#include "engine/scene/Scene.hpp"
#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PartyUpkeepService.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/options/GameOptions.hpp"
#include "game/world/model/scene/WorldShaders.hpp"
#include "game/world/model/scene/ZoneScene.hpp"

namespace Quillmere {

using LightSourceDecay::Source;

// Packs a colour and its strength into one vector: x, y and z are the components scaled so that 63
// becomes 1, and w is the share by which to blend towards them.
static Vec4 Movement(DynamicLighting::Rgb color, int level)
{
    constexpr float most = 63;
    return {static_cast<float>(color.Red) / most, static_cast<float>(color.Green) / most,
            static_cast<float>(color.Blue) / most, PaletteBlend::ShareOf(level)};
}

static Rgba Blended(Rgba color, Vec4 towards)
{
    // The share is clamped, so a blend can't overshoot its target. Red 0.8 towards 0.2 with a
    // share of 0.5 gives 0.5; a share of 0 changes nothing.
    const float share = std::clamp(towards.w, 0.f, 1.f);
    return {std::lerp(color.r, towards.x, share), std::lerp(color.g, towards.y, share),
            std::lerp(color.b, towards.z, share), color.a};
}

void WorldLightingService::BindSky(Zone zone)
{
    _zone = std::move(zone);
    _sky = nullptr;
    if (const ZoneScene* const scene = _zone.Scene.get())
        _sky = &scene->Environment->Object().Add<EnhancedSky>(
            _art, EnhancedSky::Place{_zone.Camera, scene->Number, scene->Underground()});
}

bool WorldLightingService::IsUnderground() const
{
    return _zone.Scene && _zone.Scene->Underground();
}

int WorldLightingService::LevelOf(Source source) const
{
    constexpr int ticksAMinute = 30;
    const std::int64_t left = _session->Clock.RemainingTicks(TimerType::Light, static_cast<int>(source));
    const int flicker = static_cast<int>(FrameLoop::Current().Now().frame & 1);
    // The division drops started minutes: 59 ticks count as 1 minute. The flicker switches between
    // 0 and 1 from frame to frame.
    return left > 0 ? LightSourceDecay::LevelFor(source, static_cast<int>(left / ticksAMinute), flicker) : 0;
}

void WorldLightingService::Refresh()
{
    if (_upkeep->RestQuality > 0) // an hour a frame: day and night would flash, which gives some people seizures
        return;
    static const NameId wyrmlight = Name("_OrvLightWyrmlight"), tint = Name("_OrvLightTint"),
                        darken = Name("_OrvLightDarken"), lamp = Name("_OrvLamp"), flash = Name("_OrvFlash");
    WorldShaders::Follow(GameOptions::Enhanced());
    // Wyrmlight isn't among these levels; it gets a blend of its own below.
    _current =
        DynamicLighting::Resolve(IsUnderground(), DynamicLighting::Mode::Zone, _session->Clock.Ticks(),
                                 {LevelOf(Source::WickShine), LevelOf(Source::Gloamveil), LevelOf(Source::Item)});
    Vec4 blends[] = {
        Movement(DynamicLighting::Wyrmlight, LevelOf(Source::Wyrmlight)),
        _current.AppliesTint() ? Movement(DynamicLighting::ColorOf(_current.Tint), _current.TintStrength) : Vec4(),
        Movement({}, _current.Light),
    };
    Globals::Set(wyrmlight, blends[0]);
    Globals::Set(tint, blends[1]);
    Globals::Set(darken, blends[2]);
    const Vec4 carried = CarriedLamp();
    Globals::Set(lamp, carried);
    // This comes before the map mode check, so the enhanced sky is kept up to date while the map
    // shows.
    LightSky();
    // A zone with a camera must have a scene too, as the scene is used here without a check.
    if (!_zone.Camera || _zone.Scene->Environment->MapModeOn())
        return;
    if (carried.x > 0) { // a carried lamp doesn't light the sky
        blends[1] = {};
        blends[2].w = carried.y;
    }
    // Starting from the scene's own colour, not from the last background, keeps the blends from
    // piling up frame after frame.
    Rgba sky = _zone.Scene->Environment->SkyColor;
    for (const Vec4& blend : blends)
        sky = Blended(sky, blend);
    _zone.Camera->background = Blended(sky, Globals::Get(flash));
}

/// In the enhanced look a carried light wanes with the distance from the party. In the old look it lights all land.
/// Last comes how dark it is without any light.
Vec4 WorldLightingService::CarriedLamp() const
{
    const SessionPlace& place = _session->Place;
    const float away =
        _zone.Camera ? Length(_zone.Camera->Lens().position - _zone.Scene->GroundAt(place.PositionX, place.PositionY))
                     : 0;
    // With the camera 10 units away this stays 28; at 20 units it grows to 40.
    const float halfWay = std::max(28.f, 2 * away); // scene units
    const int without =
        DynamicLighting::Resolve(IsUnderground(), DynamicLighting::Mode::Zone, _session->Clock.Ticks(), {}).Light;
    const float darkness = PaletteBlend::ShareOf(without);
    // An x of 0 tells Refresh to leave the sky's tint and darkness as resolved.
    if (without >= _current.Light || !GameOptions::IsOn(EnhancedFeature::Lighting))
        return {0, 0, 0, darkness};
    return {halfWay, darkness, LevelOf(Source::Item) > 0 ? 1.f : 0.f, darkness};
}

/// After an error the old sky shows until the party comes to another zone.
void WorldLightingService::LightSky()
{
    if (!_sky)
        return;
    const std::int64_t now = _session->Clock.Ticks();
    try {
        _sky->Apply({.Ticks = now,
                     .Daylight = DaylightLevel::At(now),
                     .HasSky = GameOptions::IsOn(EnhancedFeature::Sky),
                     .HasLight = GameOptions::IsOn(EnhancedFeature::Lighting),
                     .Shadows = GameOptions::ShadowsShown()});
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(), "The enhanced sky of zone {Zone} failed.", _zone.Scene->Number);
        _sky->Object().In().Destroy(_sky.Get());
    }
}

} // namespace Quillmere
