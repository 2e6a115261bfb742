#pragma once

#include "game/ui/travel/map/MapCamera.hpp"
#include "game/ui/travel/map/MapGestures.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"

namespace Quillmere {

class ArchiveImage;
class GameSession;
class IResourceProviderService;
class WorldViewport;

/// Shows the land from above, with an arrow for the party. The player can drag, turn and zoom it.
class MapView {
public:
    struct Needs {
        std::shared_ptr<GameSession> Session;
        std::shared_ptr<WorldRuntime> World;
        std::shared_ptr<WorldViewport> Viewport;
        std::shared_ptr<TravelPieces> Pieces;
        std::shared_ptr<IResourceProviderService> Resources;
    };
    /// `zoom` takes 1 for further away, -1 for closer.
    MapView(Needs needs, const Ui::ElementPtr& documentRoot, std::function<void(int step)> zoom);
    MapView(const MapView&) = delete;
    ~MapView();

    /// Call it once a frame. The camera follows the party, at the height SessionPlace::MapCameraZ.
    void Follow(double seconds);
    void Recentre() { _camera.Recentre(); }
    const Ui::ElementPtr& Element() const { return _picture.Element; }

private:
    void ShowArrow(std::uint16_t yaw);

    const Needs _needs;
    ViewFromAbove _above;
    MapCamera _camera;
    WorldPicture _picture;
    const std::shared_ptr<ArchiveImage> _arrow;
    const Ui::ElementPtr _surface;
    MapGestures _gestures;
};

} // namespace Quillmere
