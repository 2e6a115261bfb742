#pragma once

#include <optional>

/// Fights on a phone have a display and a view of their own.
namespace Quillmere::PhoneHud {

bool IsOn();
/// Whatever the device is; none: as it is.
void Override(std::optional<bool> isOn);

} // namespace Quillmere::PhoneHud
