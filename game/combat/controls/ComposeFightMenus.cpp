#include "game/combat/controls/ComposeFightMenus.hpp"

#include "game/combat/controls/CombatMenu.hpp"
#include "game/combat/controls/ShootMenu.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"

namespace Quillmere {

void ComposeFightMenus(Services& services)
{
    AddScreen<CombatMenu>(services, {.Name = "CombatMenu", .WithBackground = false, .Keys = OldScreen::OpenMenu},
                          [](auto&, Services&) {})
        .As<ICombatMenu>();
    AddScreen<ShootMenu>(services, {.Name = "ShootMenu", .WithBackground = false, .Keys = OldScreen::OpenMenu},
                         [](auto&, Services&) {})
        .As<IShootMenu>();
}

} // namespace Quillmere
