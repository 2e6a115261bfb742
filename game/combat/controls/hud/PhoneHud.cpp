#include "game/combat/controls/hud/PhoneHud.hpp"

#include "engine/base/ProcessWide.hpp"
#include "engine/platform/System.hpp"

namespace Quillmere {

static constinit ProcessWide<std::optional<bool>> Forced;

bool PhoneHud::IsOn()
{
    return Forced->value_or(IsPhone());
}

void PhoneHud::Override(std::optional<bool> isOn)
{
    *Forced = isOn;
}

} // namespace Quillmere
