#include "game/combat/view/CombatPanelLayout.hpp"

#include "engine/base/ProcessWide.hpp"

namespace Quillmere {

CombatPanelLayout& CombatPanelLayout::Current()
{
    static constinit ProcessWide<CombatPanelLayout> current;
    return *current;
}

} // namespace Quillmere
