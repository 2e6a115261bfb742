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

/// Turns the party's view while the player drags the world with the right mouse button or a finger. The pointer is
/// hidden meanwhile, and then shows again where the drag began.
class LookAbout {
public:
    struct Needs {
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<IPointer> Pointer;
        std::shared_ptr<ICursorManager> Cursor;
    };
    explicit LookAbout(Needs needs) : _needs(std::move(needs)) {}

    void Tick(PartyMovement& party, bool isAllowed, const Ui::Element& stage);
    /// Whether a click on the world was only the end of a drag. Call it once for each click.
    bool ConsumeClick() { return _driver.ConsumeClick(_needs.Pointer->Now()); }
    /// Whether this pixel of the window belongs to the world. Those in the bars beside the old screen do, too.
    bool IsWorld(Vec2 place) const;
    bool IsDragging() const { return _driver.IsDragging(); }
    /// Shows the pointer again when a drag has hidden it.
    void End() { _pointerHidden.reset(); }

private:
    void HidePointer(const Ui::Element& stage);

    const Needs _needs;
    MouseLookDriver _driver{MouseLookDriver::By::Secondary};
    bool _isOn = false;
    std::optional<Connection> _pointerHidden; // set during a drag
};

} // namespace Quillmere
