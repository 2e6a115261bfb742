#include "engine/platform/HiddenWindow.hpp"

#include "engine/input/Devices.hpp"

namespace Quillmere {

bool HiddenWindow::Pump(Devices& devices)
{
    if (const auto to = std::exchange(_pointer, {}))
        devices.Feed({.kind = DeviceEvent::Move, .value = *to});
    if (std::exchange(isBeingClosed, false))
        Closed.Raise();
    return true;
}

} // namespace Quillmere
