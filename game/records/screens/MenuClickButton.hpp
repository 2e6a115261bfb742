#pragma once

#include <array>

/// The buttons of the mouse, and the old keys that stand for them.
namespace Quillmere::MenuClickButton {

inline constexpr int None = 0;
inline constexpr int Primary = 1;
inline constexpr int Secondary = 2;

inline constexpr std::array PrimaryScanCodes = {76, 82};
inline constexpr std::array SecondaryScanCodes = {78};

constexpr int Resolve(bool primaryHeld, bool secondaryHeld) // unused
{
    return primaryHeld ? Primary : secondaryHeld ? Secondary : None;
}

constexpr bool IsActing(int state) // unused
{
    return state == Primary;
}

} // namespace Quillmere::MenuClickButton
