#pragma once

#include "engine/ui/Label.hpp"
#include "game/world/play/WorldExplorer.hpp"
#include "tools/dev/ZoneVisit.hpp"

namespace Quillmere::Tools {

/// Flies through a zone by the keys for walking, and looks about while the other mouse button is held. A click names
/// what is under it.
class ZoneFlight {
public:
    explicit ZoneFlight(ZoneVisit& visit);

    /// Until the window is closed, or Escape is pressed.
    void Run();
    /// What was clicked: "inn, Building, 1/11,15:20,30".
    std::string Name() const { return _name->Text(); }

private:
    void Frame();
    void ShowWholeWindow();
    void NameWhatIsAt(Vec2 pointer);

    ZoneVisit& _visit;
    WorldCamera& _camera = *_visit.World().Camera();
    WorldExplorer _explorer{_camera.Lens()};
    Ui::ElementPtr _view;
    std::shared_ptr<Ui::Label> _name = std::make_shared<Ui::Label>("name");
    Connection _frame;
};

} // namespace Quillmere::Tools
