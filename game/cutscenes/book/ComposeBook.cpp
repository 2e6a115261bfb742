/*
 * Registers the parts of the open book: the backdrop, the page curl, the screens that show pages,
 * and BookScreens behind its interface.
 */
#include "game/core/Composition.hpp"

#include "game/cutscenes/book/BookScreens.hpp"
#include "game/cutscenes/book/BookSpreadBackdrop.hpp"
#include "game/cutscenes/book/ContentsMenu.hpp"
#include "game/cutscenes/book/CreditsView.hpp"
#include "game/cutscenes/book/PageCurl.hpp"
#include "game/cutscenes/book/RiftMapScreen.hpp"
#include "game/ui/framework/AddPlainScreen.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"

namespace Quillmere {

namespace {
void ComposePages(Services& services)
{
    AddPlainScreen<BookView>(services,
                             [](BookView& view, Services& s) { view.Construct(s.Share<IBookSpreadBackdrop>()); });
    AddPlainScreen<CreditsView>(services);
    AddPlainScreen<RiftMapScreen>(services);
    AddScreen<ContentsMenu>(services, {"ContentsMenu"});
}
} // namespace

void ComposeBook(Services& services)
{
    // Both types must lead to the same object: screens show their pages through the interface, and
    // PageCurl asks the class which page is open.
    services.Single<BookSpreadBackdrop, Ui::Panel, Assets, IResourceProviderService>()
        .As<BookSpreadBackdrop, IBookSpreadBackdrop>();
    services.Single<PageCurl>().As<PageCurl, IPageCurl>();
    ComposePages(services);
    services.Single<BookScreens>().As<IBookScreens>();
}

} // namespace Quillmere
