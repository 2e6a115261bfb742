#pragma once

#include "game/developer/CameraView.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/WorldExplorer.hpp"

namespace Quillmere {

/// Lets the player fly through a zone with the keys for walking, and look about while the right mouse button is held.
class ZoneFlight {
public:
    struct Needs {
        CameraView::Needs View;
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<GameKeys> Keys;
    };
    ZoneFlight(Needs needs, Handle<WorldCamera> camera);

    /// Starts where the camera is now. Null stops the flight.
    void Enter(std::shared_ptr<ZoneScene> zone);

private:
    void Frame();

    const Needs _needs;
    CameraView _view;
    std::shared_ptr<ZoneScene> _zone;
    WorldExplorer _explorer;
    Connection _frame;
};

} // namespace Quillmere
