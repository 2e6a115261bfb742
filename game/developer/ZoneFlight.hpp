#pragma once

#include "game/developer/CameraView.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/WorldExplorer.hpp"

namespace Quillmere {

/// Flies through a zone by the keys for walking, and looks about while the other mouse button is held.
class ZoneFlight {
public:
    struct Needs {
        CameraView::Needs View;
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<GameKeys> Keys;
    };
    ZoneFlight(Needs needs, Handle<WorldCamera> camera);

    /// From where the camera is now. Null for none.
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
