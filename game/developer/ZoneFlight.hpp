#pragma once

#include "engine/base/Signal.hpp"
#include "game/developer/CameraView.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/world/model/scene/ZoneScene.hpp"
#include "game/world/play/WorldExplorer.hpp"

namespace Quillmere {

/// Flies through a zone by the keys for walking, and looks about while the other mouse button is held. A click names
/// what is under it.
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
    /// What was clicked: "inn, Building, 1/11,15:20,30".
    const std::string& Name() const { return _name; }
    Signal<> Named;

private:
    void Frame();
    std::string NameOfWhatIsAt(Vec2 place) const;

    const Needs _needs;
    CameraView _view;
    std::shared_ptr<ZoneScene> _zone;
    WorldExplorer _explorer;
    std::string _name;
    Connection _frame;
};

} // namespace Quillmere
