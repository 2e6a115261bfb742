/*
 * Registers the pack screen, its style sheets and the service through which other parts of the
 * game open it.
 */
#include "game/core/Composition.hpp"

#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/inventory/PackVisits.hpp"

namespace Quillmere {

void ComposeInventory(Services& services)
{
    // Waits until the services are built, because the sheets go into the Panel that they provide.
    services.OnBuilt([](Services& s) {
        for (const char* const sheet : {"pack.css", "enhanced-pack.css"})
            s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load(sheet));
    });
    AddScreen<InventoryMenu>(
        services, {.Name = "InventoryMenu", .CursorSet = "POINTERG"},
        [](InventoryMenu& menu, Services& s) { menu.Construct(s.Fill<PackTools>(), s.Share<ScreenNavigator>()); });
    // Callers ask for IPackVisits and needn't know the class behind it.
    services
        .Single<PackVisits>([](Services& s) {
            return std::make_shared<PackVisits>(s.Fill<PackTools>(), s.Share<InventoryMenu>(),
                                                s.Share<PartyUpkeepService>());
        })
        .As<IPackVisits>();
}

} // namespace Quillmere
