/*
 * Puts together the components of a screen from the settings in the struct: the document, a
 * background if wanted, the loader of the template and one layer host for the keys. Shared
 * services come from `services`.
 */
#include "game/ui/framework/templates/OldScreen.hpp"

#include "engine/services/Services.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/input/LayerHost.hpp"
#include "game/ui/framework/templates/BackgroundImageLoader.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

void OldScreen::AddTo(SceneObject& screen, Services& services) const
{
    screen.Add<ScreenDocument>(services.Get<Ui::Panel>(), Order, FadeSeconds);
    if (WithBackground)
        screen.Add<BackgroundImageLoader>(services.Share<IResourceProviderService>(),
                                          services.Share<IBookSpreadBackdrop>());
    screen.Add<UserInterfaceLoader>(Name, CursorSet, services.Share<ScreenFinder>(), TemplateTools::Of(services))
        .NeedsButtons = NeedsButtons;
    // Travel has a host of its own, and MustBeSeen has no effect there. The lambda copies the
    // flag, so it doesn't depend on this object's lifetime.
    if (Keys == Travel)
        screen.Add<TravelLayerHost>(services);
    else
        screen.Add<MenuLayerHost>(services, Keys == Menu).MustBeSeen = [is = MustBeSeen] { return is; };
}

} // namespace Quillmere
