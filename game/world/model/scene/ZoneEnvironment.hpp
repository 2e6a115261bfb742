#pragma once

#include "engine/base/Signal.hpp"
#include "engine/graphics/WorldCamera.hpp"
#include "game/world/model/scene/HorizonRenderer.hpp"

namespace Quillmere {

/// Sky, ground and fog of a zone, and what the map from above changes in them.
class ZoneEnvironment final : public Component {
public:
    Rgba SkyColor = Black;
    Rgba GroundColor = Black;
    Rgba MapFillColor = Black;
    Handle<HorizonRenderer> Horizon;
    std::vector<Handle<MeshRenderer>> MapOnly; // seen on the map alone

    /// Linear fog, in scene units. Trees and other flat pictures have a range of their own.
    struct Fog {
        Rgba Color{0.5f, 0.5f, 0.5f, 1};
        float MaxDistance = 640;
        float SpriteStart = 0, SpriteEnd = 0;
    };
    void SetFog(const Fog& fog);

    void ApplyToCamera(WorldCamera& camera);

    struct MapView {
        float CameraHeight = 0; // above the ground, in scene units
        float ViewHeight = 0;   // the map's height, in pixels of 1600 x 1200
        int FocalLength = 0;    // in the same pixels
    };
    /// Shows the zone from above while the connection is kept. Call it again to change the view.
    [[nodiscard]] Connection ShowMap(WorldCamera& camera, MapView view);
    bool MapModeOn() const { return _mapModes > 0; }

private:
    class MapMode;
    void Apply(WorldCamera* camera, const MapView* view);

    Fog _fog;
    int _mapModes = 0;
    Camera _travel; // the lens for travelling, kept while a map shows
};

} // namespace Quillmere
