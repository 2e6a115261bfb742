/*
 * Answers whether the touch display is in use: a process-wide override wins, otherwise a phone or
 * a pointer now in touch mode.
 */
#include "game/combat/controls/hud/PhoneHud.hpp"

#include "engine/base/ProcessWide.hpp"
#include "engine/platform/System.hpp"
#include "game/ui/framework/IPointer.hpp"

namespace Quillmere {

static constinit ProcessWide<std::optional<bool>> Forced;

bool PhoneHud::IsOn(const IPointer& pointer)
{
    return Forced->value_or(IsPhone() || pointer.Now().IsTouch());
}

void PhoneHud::Override(std::optional<bool> isOn)
{
    *Forced = isOn;
}

} // namespace Quillmere
