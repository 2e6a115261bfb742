#pragma once

#include <optional>

namespace Quillmere {
class IPointer;
}

/// Whether fights have the display for touch screens: on phones, and wherever there is no mouse.
namespace Quillmere::PhoneHud {

bool IsOn(const IPointer& pointer);
/// Forces the answer of IsOn. None lets the device decide again.
void Override(std::optional<bool> isOn);

} // namespace Quillmere::PhoneHud
