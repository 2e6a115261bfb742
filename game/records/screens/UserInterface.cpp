/*
 * Chooses the sounds for pressing and releasing an element, and builds the keys of icons.
 */
#include "game/records/screens/UserInterface.hpp"

namespace Quillmere {

template const TypeInfo& TypeOf<UserInterface>();

std::optional<int> UiElement::PressSound() const
{
    return SoundFlags & 1 ? std::nullopt : std::optional(EffectiveSound());
}

std::optional<int> UiElement::ReleaseSound() const
{
    return SoundFlags & 2 ? std::nullopt : std::optional(EffectiveSound());
}

std::string UiElement::IconKeyForCombined(int combined)
{
    // 50 stays 50 and gives "BICONS1.BMX#25", but 51 becomes 52 and gives "BICONS1.BMX#26", so
    // "BICONS2.BMX#25" never comes out.
    const int slot = combined > IconBumpThreshold ? combined + 1 : combined;
    return fmt::format("{}#{}", slot & 1 ? IconFileOdd : IconFileEven, slot >> 1);
}

} // namespace Quillmere
