#pragma once

#include <optional>

namespace Quillmere {
class IPointer;
}

/// Fights on a phone, and wherever there are only fingers, have a display and a view of their own.
namespace Quillmere::PhoneHud {

bool IsOn(const IPointer& pointer);
/// Whatever the device is; none: as it is.
void Override(std::optional<bool> isOn);

} // namespace Quillmere::PhoneHud
