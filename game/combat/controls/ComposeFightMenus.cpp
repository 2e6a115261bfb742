#include "game/core/Composition.hpp"

#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/combat/controls/CombatMenu.hpp"
#include "game/combat/controls/ShootMenu.hpp"
#include "game/combat/controls/hud/CombatHud.hpp"
#include "game/combat/controls/hud/StonePictures.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"

namespace Quillmere {

void ComposeFightMenus(Services& services)
{
    AddScreen<CombatMenu>(services, {.Name = "CombatMenu", .WithBackground = false, .Keys = OldScreen::OpenMenu})
        .As<ICombatMenu>();
    AddScreen<ShootMenu>(services, {.Name = "ShootMenu", .WithBackground = false, .Keys = OldScreen::OpenMenu},
                         [](ShootMenu& menu, Services& s) { menu.Construct(s.Share<IResourceProviderService>()); })
        .As<IShootMenu>();
    services.OnBuilt([](Services& s) { s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load("fight.css")); });
}

std::shared_ptr<ICombatHud> MakeCombatHud(Services& services, const Ui::ElementPtr& document, bool isPhone)
{
    const auto stones =
        std::make_shared<StonePictures>("CombatMenu", services.Share<ScreenFinder>(), services.Share<Assets>());
    const auto needs = services.Fill<HudNeeds>({.StoneImage = [stones](int actionId) { return stones->Of(actionId); }});
    return isPhone ? CombatHud::ForPhone(*document, needs) : CombatHud::ForDesktop(*document, needs);
}

} // namespace Quillmere
