/*
 * Shows the sky, the sun lamp and their tints by writing shader globals and by driving two scene
 * objects, the dome and the lamp. Apply takes a moment and passes it to Show when it or the map
 * mode has changed. LateUpdate then works between moments: it notices a switch of the map, keeps
 * the dome around the camera and lets clouds and stars glide through _drift. OnDestroy takes back
 * what would outlast the component.
 */
#include "game/world/model/scene/EnhancedSky.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/scene/Scene.hpp"
#include "engine/scene/SceneObject.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/world/model/rules/SkyLight.hpp"
#include "game/world/model/scene/ShadowBlobs.hpp"

#include <numbers>

namespace Quillmere {

namespace {

const SkyClock& Sky()
{
    // One clock, made on first use, serves all calls, so lamp, tints and sky agree on the layout.
    static const SkyClock sky;
    return sky;
}

void Publish(const char* name, Vec4 value)
{
    Globals::Set(Name(name), value);
}

Vec4 AsVec4(const SkyColor& color, double w)
{
    return {static_cast<float>(color[0]), static_cast<float>(color[1]), static_cast<float>(color[2]),
            static_cast<float>(w)};
}

Vec3 AsVec3(const SkyDirection& direction)
{
    // The scene's y axis points up, so East, Up and North become x, y and z.
    return {static_cast<float>(direction.East), static_cast<float>(direction.Up), static_cast<float>(direction.North)};
}

Vec4 AsVec4(const SkyDirection& direction, double w)
{
    const Vec3 way = AsVec3(direction);
    return {way.x, way.y, way.z, static_cast<float>(w)};
}

/// Turns a colour channel of the palette into linear light.
float ToLight(float value)
{
    // A channel of 0.5 becomes about 0.214.
    return value <= 0.04045f ? value / 12.92f : std::pow((value + 0.055f) / 1.055f, 2.4f);
}

std::shared_ptr<const Mesh> DomeMesh()
{
    constexpr float radius = 300, pi = std::numbers::pi_v<float>;
    constexpr std::uint32_t around = 24, rings = 12;
    // Built once and then shared: 13 rings of 25 vertices make 325, with 24 * 12 * 6 = 1728
    // indices.
    static const std::shared_ptr<const Mesh> dome = [] {
        const auto mesh = std::make_shared<Mesh>();
        mesh->name = "EnhancedSkyDome";
        for (std::uint32_t ring = 0; ring <= rings; ring++) {
            // The last column repeats the first, so that v + 1 is valid at the seam without
            // wrapping round.
            for (std::uint32_t i = 0; i <= around; i++) {
                const float down = static_cast<float>(ring) * pi / rings,
                            turn = static_cast<float>(i) * 2 * pi / around;
                mesh->vertices.push_back(
                    {.place = Vec3{std::cos(turn) * std::sin(down), std::cos(down), std::sin(turn) * std::sin(down)} *
                              radius});
                const std::uint32_t v = ring * (around + 1) + i;
                // The last ring and the last column only close the squares of their neighbours and
                // begin none.
                if (ring < rings && i < around)
                    mesh->indices.insert(mesh->indices.end(),
                                         {v, v + 1, v + around + 1, v + around + 1, v + 1, v + around + 2});
            }
        }
        mesh->parts = {{0, static_cast<std::uint32_t>(mesh->indices.size())}};
        mesh->bounds = {{}, {radius, radius, radius}};
        return mesh;
    }();
    return dome;
}

} // namespace

void EnhancedSky::Apply(const Moment& moment)
{
    constexpr double jump = GameTime::UnitsPerHour;
    const bool isMap = Now().IsMap;
    // The map mode is compared too, since it changes what is shown though the moment stays the
    // same.
    if (_shown == moment && _shownMap == isMap)
        return;
    // A gap of an hour or more is taken at once, as is the first moment. Smaller ones are left for
    // LateUpdate to close.
    if (!_shown || std::abs(static_cast<double>(moment.Ticks) - _drift) >= jump)
        _drift = static_cast<double>(moment.Ticks);
    _shown = moment;
    _shownMap = isMap;
    Show(moment);
}

void EnhancedSky::LateUpdate()
{
    if (!_shown)
        return;
    // Apply assigns to _shown, so it gets a copy and not a reference into the very value it
    // overwrites.
    if (Now().IsMap != _shownMap)
        Apply(Moment(*_shown));
    // The dome moves along with the camera, which therefore never comes nearer to its edge.
    if (_dome && _place.Camera)
        _dome->SetWorldPosition(_place.Camera->Lens().position);
    const auto now = static_cast<double>(_shown->Ticks);
    // Exact comparison works because EaseToward returns the target itself once it is close.
    if (_drift == now)
        return;
    _drift = SkyLight::EaseToward(_drift, now, FrameLoop::Current().Now().step);
    // The drift goes on while nothing is published, so the sky doesn't have to catch up when it
    // returns.
    if (_isPublished)
        PublishDrift();
}

auto EnhancedSky::Now() const -> Scenery
{
    const bool isMap = Object().Find<ZoneEnvironment>()->MapModeOn();
    // Needs a ZoneEnvironment on the same object. IsOutside also implies a camera, which ShowDome
    // relies on.
    return {.IsMap = isMap, .IsOutside = _place.Camera && !_place.IsUnderground && !isMap};
}

void EnhancedSky::Show(const Moment& moment)
{
    const auto [isMap, isOutside] = Now();
    const bool hasLight = moment.HasLight && isOutside;
    // Either flag is enough: the lamp's light and the drawn sky both belong to an outdoor moment.
    // Underground and on the map the old values stay, and _OrvSkyOn is 0.
    _isPublished = isOutside && (moment.HasSky || moment.HasLight);
    if (_isPublished)
        PublishSky(moment.Ticks);
    ShowDome(moment.HasSky && isOutside);
    Publish("_OrvSkyOn", {moment.HasSky && isOutside ? 1.f : 0.f, 0, 0, 0});
    // Sun shadows alone also call for the lamp, even when the moment has neither sky nor light.
    ShowLamp(moment, _isPublished || (moment.Shadows == ShadowMode::Sun && isOutside));

    // Without light both tints are still written, as empty vectors, or those of the last moment
    // would linger. The fourth number of the shade tint carries the saturation.
    const auto tints = hasLight ? std::optional(SkyLight::TintsAt(Sky(), moment.Ticks)) : std::nullopt;
    Publish("_OrvSunTint", tints ? AsVec4(tints->Sun, 1) : Vec4());
    Publish("_OrvShadeTint", tints ? AsVec4(tints->Shade, tints->Saturation) : Vec4());
    if (!_place.Camera)
        return;
    _place.Camera->glow = hasLight ? static_cast<float>(Sky().GradingAt(moment.Ticks).Bloom) : 0;
    // Blobs appear in each shadow mode but Off, and underground too; only the map hides them.
    ShadowBlobs::Show(*_place.Camera, !isMap && moment.Shadows != ShadowMode::Off);
}

void EnhancedSky::PublishSky(std::int64_t ticks)
{
    const SkyClock& sky = Sky();
    const SkyLayout& layout = sky.Layout();
    const SkyDirection sun = sky.Sun(ticks);
    const Rgba zone = Object().Find<ZoneEnvironment>()->SkyColor;
    Publish("_OrvSkySunDir", AsVec4(sun, 0));
    // Below the horizon the colour stays that of elevation 0, just as for the lamp.
    Publish("_OrvSkySunColor", AsVec4(sky.SunColor(std::max(0.0, sun.ElevationDegrees())), 1));
    Publish("_OrvSkyMoonLight", AsVec4(SkyLight::MoonColor, sky.MoonFullness(0, ticks)));
    // The zone's colour comes from the palette and is made linear; its alpha is passed on
    // unchanged.
    Publish("_OrvSkyZoneColor", {ToLight(zone.r), ToLight(zone.g), ToLight(zone.b), zone.a});
    Publish("_OrvSkyAnchor", {static_cast<float>(SkyLight::ZoneAnchor(sky, ticks)), 0, 0, 0});
    Publish("_OrvHaze", {static_cast<float>(layout.HazeStrength), static_cast<float>(layout.HazeBaseExtra), 0, 0});

    constexpr const char* moons[] = {"_OrvSkyMoonDir0", "_OrvSkyMoonDir1", "_OrvSkyMoonDir2"};
    SkyColor phases{}, brightness{};
    // At most three moons fit, one for each channel of the two vectors below. A moon that the
    // layout lacks keeps phase and brightness 0.
    for (std::size_t i = 0; i < std::min(std::size(moons), layout.Moons.size()); i++) {
        const MoonLayout& moon = layout.Moons[i];
        // The fourth number is the moon's radius as an angle in radians: a size of 2 degrees gives
        // about 0.0175.
        Publish(moons[i], AsVec4(sky.Moon(i, ticks), moon.SizeDegrees / 2 * std::numbers::pi / 180));
        phases[i] = sky.MoonPhase(i, ticks);
        brightness[i] = moon.Brightness;
    }
    Publish("_OrvSkyMoonPhase", AsVec4(phases, 0));
    Publish("_OrvSkyMoonBright", AsVec4(brightness, 0));

    // Kept in a field, because LateUpdate calls PublishDrift alone on later frames. It has to be
    // set before the call below.
    _cover = static_cast<float>(sky.CloudCover(_place.Zone, ticks));
    PublishDrift();
}

void EnhancedSky::PublishDrift()
{
    constexpr float fine = 2;
    constexpr double perStep = 360;
    constexpr double round = 10000; // steps after which the clouds lie as before: a float gets coarse in later years
    // The remainder is taken as a double, before the cast loses digits: 3600360 ticks are 10001
    // steps and give 1.
    Publish("_OrvSkyCloud", {_cover, fine, static_cast<float>(std::fmod(_drift / perStep, round)), 0});
    // Stars turn by the eased drift, not by the moment's ticks, so they glide together with the
    // clouds.
    Publish("_OrvSkyStarRot", {static_cast<float>(Sky().StarRotation(_drift)), 0, 0, 0});
}

void EnhancedSky::ShowLamp(const Moment& moment, bool isOn)
{
    constexpr double darkest = 0.35;
    // The lamp is made when first needed and afterwards only switched on and off.
    if (isOn && !_lamp)
        _lamp = &Object().In().Create("Sun", &Object()).Add<Sun>();
    if (_lamp)
        _lamp->Object().SetActive(isOn);
    // Stays 0 with the lamp off, so the global below is cleared as well.
    float shadow = 0;
    if (isOn) {
        const SkyLight::Lamp lamp = SkyLight::LampAt(Sky(), moment.Ticks, moment.Daylight);
        shadow = moment.Shadows == ShadowMode::Sun ? static_cast<float>(lamp.Shadow) : 0;
        const Vec4 color = AsVec4(lamp.Color, 1);
        // Towards points from the world to the light, and the lamp has to shine the opposite way.
        _lamp->Object().SetWorldRotation(Quaternion::Looking(-AsVec3(lamp.Towards)));
        _lamp->color = {color.x, color.y, color.z, 1};
        _lamp->intensity = static_cast<float>(lamp.Intensity);
        // The lamp's own shadow reaches 0.35 at most, while the global gets the full range from 0
        // to 1.
        _lamp->shadow = shadow * static_cast<float>(darkest);
    }
    Publish("_OrvSunShadow", {shadow, 0, 0, 0});
}

void EnhancedSky::ShowDome(bool isOn)
{
    if (isOn && !_dome)
        _dome = &MakeDome();
    if (!_dome)
        return;
    _dome->SetActive(isOn);
    if (isOn)
        _dome->SetWorldPosition(_place.Camera->Lens().position);
}

SceneObject& EnhancedSky::MakeDome()
{
    const auto material = std::make_shared<Material>(FindShader("Quillmere/EnhancedSky"));
    for (const auto& [name, picture] : {std::pair("_CloudsA", "clouds_cumulus"),
                                        {"_CloudsB", "clouds_cirrus"},
                                        {"_Moon0", "moon_large"},
                                        {"_Moon1", "moon_middle"},
                                        {"_Moon2", "moon_small"}})
        material->Set(Name(name), _art->Load<Texture>(fmt::format("Enhanced/Sky/{}", picture)).Result());
    SceneObject& dome = Object().In().Create("EnhancedSkyDome", &Object());
    auto& shown = dome.Add<MeshRenderer>();
    shown.mesh = DomeMesh();
    shown.materials = {material};
    // The dome encloses the world and would otherwise stand between the sun and the ground.
    shown.castsShadow = false;
    return dome;
}

void EnhancedSky::OnDestroy()
{
    // Globals outlive this component. Clearing these four switches off the sky, the tints and the
    // sun's shadow for whatever is drawn next.
    for (const char* name : {"_OrvSunTint", "_OrvShadeTint", "_OrvSkyOn", "_OrvSunShadow"})
        Publish(name, {});
    if (_dome)
        Object().In().Destroy(_dome.Get());
    if (_lamp)
        Object().In().Destroy(&_lamp->Object());
    if (!_place.Camera)
        return;
    // The camera isn't destroyed here, so its glow and blobs are reset by hand.
    _place.Camera->glow = 0;
    ShadowBlobs::Show(*_place.Camera, false);
}

} // namespace Quillmere
