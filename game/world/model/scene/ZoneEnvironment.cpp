/*
 * Publishes a zone's fog and light as global shader values, and switches a camera between
 * travelling and the map. ShowMap returns a connection whose end brings back the lens, background
 * and fog. Several may overlap: a counter makes sure that only the last one to end restores them.
 */
#include "game/world/model/scene/ZoneEnvironment.hpp"

#include "game/world/model/rules/WorldProjection.hpp"

namespace Quillmere {

namespace {
void SetGlobal(std::string_view name, Vec4 value)
{
    Globals::Set(Name(name), value);
}
/// From this distance on the fog hides everything; 0 means no fog.
void SetFogEnd(float distance)
{
    // A distance of 640 gives 320 and 640.
    SetGlobal("_Fog", {distance / 2, distance, 0, 0});
}
} // namespace

void ZoneEnvironment::SetFog(const Fog& fog)
{
    constexpr float nearHide = 10, nearShow = 15; // pictures vanish before the camera runs into them
    _fog = fog;
    SetFogEnd(fog.MaxDistance);
    SetGlobal("_FogColor", {fog.Color.r, fog.Color.g, fog.Color.b, 1});
    SetGlobal("_Ambient", {0.8f, 0.8f, 0.8f, 0.8f});
    SetGlobal("_OrvSpriteFogStart", {fog.SpriteStart, 0, 0, 0});
    SetGlobal("_OrvSpriteFogEnd", {fog.SpriteEnd, 0, 0, 0});
    SetGlobal("_OrvSpriteNearHide", {nearHide, 0, 0, 0});
    SetGlobal("_OrvSpriteNearShow", {nearShow, 0, 0, 0});
    SetGlobal("_MapMode", {});
}

void ZoneEnvironment::ApplyToCamera(WorldCamera& camera)
{
    camera.background = SkyColor;
    if (Horizon)
        Horizon->Viewer = &camera;
}

class ZoneEnvironment::MapMode final : public Connection::Link {
public:
    MapMode(ZoneEnvironment& zone, WorldCamera& camera) : _zone(&zone), _camera(&camera)
    {
        // Only the first map saves the lens. A second one would find the map's lens and later
        // restore that.
        if (zone._mapModes++ == 0)
            zone._travel = camera.Lens();
    }

    void End() override
    {
        // When a view is replaced, the new link is counted before the old one ends, so the map
        // stays on in between.
        if (!_zone || --_zone->_mapModes > 0)
            return;
        if (_camera) {
            // Starts from the present lens, so that changes to its other values survive.
            Camera lens = _camera->Lens();
            lens.farClip = _zone->_travel.farClip;
            lens.fieldOfView = _zone->_travel.fieldOfView;
            _camera->SetLens(lens);
        }
        _zone->Apply(_camera.Get(), nullptr);
    }

private:
    Handle<ZoneEnvironment> _zone;
    Handle<WorldCamera> _camera;
};

Connection ZoneEnvironment::ShowMap(WorldCamera& camera, MapView view)
{
    // Must come before the lens changes, since the link's constructor saves the one for
    // travelling.
    Connection shown(std::make_shared<MapMode>(*this, camera));
    Camera lens = camera.Lens();
    lens.farClip = Camera().farClip + view.CameraHeight;
    lens.fieldOfView = static_cast<float>(WorldProjection::VerticalFovDegrees(view.ViewHeight, view.FocalLength));
    camera.SetLens(lens);
    Apply(&camera, &view);
    return shown;
}

void ZoneEnvironment::Apply(WorldCamera* camera, const MapView* view)
{
    for (const auto& renderer : MapOnly) {
        if (renderer)
            renderer->shown = view != nullptr;
    }
    if (Horizon)
        Horizon->Object().SetActive(!view);
    if (camera)
        camera->background = view ? MapFillColor : SkyColor;
    SetFogEnd(view ? 0 : _fog.MaxDistance);
    SetGlobal("_MapMode", {view ? 1.f : 0.f, 0, 0, 0});
}

} // namespace Quillmere
