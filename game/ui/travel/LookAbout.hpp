#pragma once

#include "engine/base/Signal.hpp"
#include "game/ui/travel/MouseLookDriver.hpp"

namespace Quillmere {

class ICursorManager;
class PartyMovement;

namespace Ui {
class Element;
class Panel;
} // namespace Ui

/// Turns the party's view while the world is dragged. Meanwhile the pointer is hidden; afterwards it is where the drag
/// began.
class LookAbout {
public:
    struct Needs {
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<ICursorManager> Cursor;
    };
    explicit LookAbout(Needs needs) : _needs(std::move(needs)) {}

    /// Once a frame.
    void Tick(PartyMovement& party, bool isAllowed, const Ui::Element& stage);
    /// Whether a click on the world that arrives now belongs to a drag.
    bool ConsumeClick() { return _driver.ConsumeClick(); }
    /// Whether the world lies at a pixel, and nothing over it. The bars beside the old screen count as world.
    bool IsWorld(Vec2 place) const;
    bool IsDragging() const { return _driver.IsDragging(); }
    /// Ends a drag.
    void End() { _pointerHidden.reset(); }

private:
    void HidePointer(const Ui::Element& stage);

    const Needs _needs;
    MouseLookDriver _driver{MouseLookDriver::By::Secondary};
    bool _isOn = false;
    std::optional<Connection> _pointerHidden; // during a drag
};

} // namespace Quillmere
