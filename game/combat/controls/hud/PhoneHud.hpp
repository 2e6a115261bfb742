#pragma once

#include <optional>

namespace Quillmere {
class IPointer;
}

/// Whether fights have the display and the view for fingers: on a phone, and wherever there is no mouse.
namespace Quillmere::PhoneHud {

bool IsOn(const IPointer& pointer);
/// Decides for any device; none: the device counts again.
void Override(std::optional<bool> isOn);

} // namespace Quillmere::PhoneHud
