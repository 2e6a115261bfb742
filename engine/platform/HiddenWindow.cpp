/*
 * Delivers what was set on the window since the last frame; each mark is exchanged for its empty
 * state, so it acts once.
 */
#include "engine/platform/HiddenWindow.hpp"

#include "engine/input/Devices.hpp"

namespace Quillmere {

bool HiddenWindow::Pump(Devices& devices)
{
    if (std::exchange(_isResized, false)) // as a real window does it
        devices.Feed({.kind = DeviceEvent::MouseLost});
    if (const auto to = std::exchange(_pointer, {}))
        devices.Feed({.kind = DeviceEvent::Move, .value = *to});
    if (std::exchange(isBeingClosed, false))
        Closed.Raise();
    return true;
}

} // namespace Quillmere
