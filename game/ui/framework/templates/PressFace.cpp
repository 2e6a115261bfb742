#include "game/ui/framework/templates/PressFace.hpp"

namespace Quillmere {

void PressFace::Register(Ui::Element& element, std::function<void(bool isPressed)> setPressed)
{
    // On the way down, before a click handler may take the screen away.
    element.On<Ui::PointerDown>([setPressed](Ui::PointerDown&) { setPressed(true); }, Ui::Phase::Down);
    element.On<Ui::PointerUp>([setPressed](Ui::PointerUp&) { setPressed(false); }, Ui::Phase::Down);
    element.On<Ui::PointerLeave>([setPressed](Ui::PointerLeave&) { setPressed(false); });
    element.On<Ui::CaptureLost>([setPressed](Ui::CaptureLost&) { setPressed(false); });
}

} // namespace Quillmere
