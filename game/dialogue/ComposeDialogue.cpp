#include "game/core/Composition.hpp"

#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/dialogue/DialogManager.hpp"
#include "game/dialogue/overlay/DialogOverlay.hpp"
#include "game/dialogue/overlay/DialogPanelBuilder.hpp"

namespace Quillmere {

static void ComposeOverlay(Services& services)
{
    services.Single<DialogPanelBuilder, Assets, GameFonts, GameFontText>();
    services
        .Single<DialogOverlay>([](Services& s) {
            const auto builder = std::make_shared<PageBuilder>(s.Fill<PageBuilder::Needs>({
                .Resources = std::make_shared<DialogResourceLoader>(s.Share<IResourceProviderService>()),
            }));
            return std::make_shared<DialogOverlay>(builder, s.Fill<DialogOverlay::Needs>());
        })
        .As<IDialogPages>();
    services.OnBuilt([](Services& s) { s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load("dialogue.css")); });
}

void ComposeDialogue(Services& services)
{
    ComposeOverlay(services);
    services
        .Single<DialogManager>([](Services& s) {
            return std::make_shared<DialogManager>(s.Share<GameSession>(), s.Share<IResourceProviderService>(),
                                                   s.Share<IDialogPages>(), s.Fill<DialogManager::Surroundings>());
        })
        .As<IDialogManager, IChapterSetup>();
}

} // namespace Quillmere
