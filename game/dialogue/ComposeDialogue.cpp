#include "game/dialogue/ComposeDialogue.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/services/Services.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/assets/IResourceCache.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/DialogManager.hpp"
#include "game/dialogue/overlay/DialogOverlay.hpp"
#include "game/dialogue/overlay/DialogPanelBuilder.hpp"
#include "game/ui/framework/IBookSpreadBackdrop.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"
#include "game/world/fights/IEncounters.hpp"
#include "game/world/play/IWorldRuntime.hpp"
#include "game/world/play/WorldViewport.hpp"

namespace Quillmere {

static void ComposeOverlay(Services& services)
{
    services.Single<DialogPanelBuilder>([](Services& s) {
        return std::make_shared<DialogPanelBuilder>(s.Share<Assets>(), s.Share<GameFonts>(), s.Share<GameFontText>());
    });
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
        .As<IDialogManager>();
}

} // namespace Quillmere
