/*
 * Registers the dialogue services and can also build a dialogue manager that stands apart from
 * them. ComposeDialogue registers the overlay first and then the manager, which receives that
 * overlay through the IDialogPages interface. DialogsApart shares only the resources and the menu
 * sounds with the rest, and makes a session and an overlay of its own.
 */
#include "game/core/Composition.hpp"

#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/DialogManager.hpp"
#include "game/dialogue/DialogsApart.hpp"
#include "game/dialogue/overlay/DialogOverlay.hpp"
#include "game/dialogue/overlay/DialogPanelBuilder.hpp"
#include "game/ui/framework/ScreenFade.hpp"

namespace Quillmere {

static std::shared_ptr<DialogOverlay> MakeOverlay(Services& s, PageBuilder::Needs needs = {})
{
    // Read out before needs is moved from, so that the page builder and the overlay are given the
    // same session.
    const auto session = needs.Session;
    needs.Resources = std::make_shared<DialogResourceLoader>(s.Share<IResourceProviderService>());
    return std::make_shared<DialogOverlay>(std::make_shared<PageBuilder>(s.Fill(std::move(needs))),
                                           s.Fill<DialogOverlay::Needs>({.Session = session}));
}

std::shared_ptr<IDialogManager> DialogsApart(Services& s)
{
    constexpr float aboveAll = ScreenFade::OverlaySortingOrder + 1; // also while the screen is dark
    const auto session = std::make_shared<GameSession>();
    return std::make_shared<DialogManager>(session, s.Share<IResourceProviderService>(),
                                           MakeOverlay(s, {.Session = session, .Order = aboveAll}),
                                           DialogManager::Surroundings{.Sounds = s.Share<IMenuSoundService>()});
}

static void ComposeOverlay(Services& services)
{
    services.Single<DialogPanelBuilder, Assets, GameFonts, GameFontText>();
    services.Single<DialogOverlay>([](Services& s) { return MakeOverlay(s); }).As<IDialogPages>();
    // The sheet has to wait until the services are built, because the panel is fetched from them.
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
