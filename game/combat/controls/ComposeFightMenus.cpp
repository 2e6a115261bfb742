/*
 * Registers the two fight menus as screens behind their interfaces, and builds the HUD for a phone
 * or a desktop. Both menus open without a background, and the shoot menu also receives the
 * resource provider that its row of quarrels needs.
 */
#include "game/core/Composition.hpp"

#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/combat/controls/CombatMenu.hpp"
#include "game/combat/controls/ShootMenu.hpp"
#include "game/combat/controls/hud/ButtonPictures.hpp"
#include "game/combat/controls/hud/CombatHud.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"

namespace Quillmere {

void ComposeFightMenus(Services& services)
{
    AddScreen<CombatMenu>(services, {.Name = "CombatMenu", .WithBackground = false, .Keys = OldScreen::OpenMenu})
        .As<ICombatMenu>();
    AddScreen<ShootMenu>(services, {.Name = "ShootMenu", .WithBackground = false, .Keys = OldScreen::OpenMenu},
                         [](ShootMenu& menu, Services& s) { menu.Construct(s.Share<IResourceProviderService>()); })
        .As<IShootMenu>();
    // The style sheet waits for OnBuilt because it needs the panel from the services.
    services.OnBuilt([](Services& s) { s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load("fight.css")); });
}

std::shared_ptr<ICombatHud> MakeCombatHud(Services& services, const Ui::ElementPtr& document, bool isPhone)
{
    // The lambda below holds a share of this object, so the pictures live as long as the HUD keeps
    // its needs.
    const auto pictures = std::make_shared<ButtonPictures>("CombatMenu", services.Share<ScreenFinder>(),
                                                           services.Share<IResourceProviderService>());
    const auto needs =
        services.Fill<HudNeeds>({.ButtonImage = [pictures](int actionId) { return pictures->Of(actionId); }});
    return isPhone ? CombatHud::ForPhone(*document, needs) : CombatHud::ForDesktop(*document, needs);
}

} // namespace Quillmere
