#pragma once

namespace Quillmere::CheatCentral {

/// Whether exactly those keys are held that open the cheats together with their key.
constexpr bool ModifiersMatch(bool rightShift, bool alt, bool leftShift, bool ctrl)
{
    return rightShift && alt && !leftShift && !ctrl;
}

} // namespace Quillmere::CheatCentral
