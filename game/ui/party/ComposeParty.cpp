#include "game/ui/party/ComposeParty.hpp"

#include "game/assets/IResourceCache.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/ui/framework/IGameplayInput.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/party/CharacterSheetView.hpp"
#include "game/ui/party/PartyScreens.hpp"
#include "game/ui/party/TempleQuoteView.hpp"

namespace Quillmere {

void ComposeParty(Services& services)
{
    AddScreen<CharacterSheetScreen>(services, {"CharacterSheetScreen"}, [](CharacterSheetScreen& screen, Services& s) {
        screen.Construct({
            .Session = s.Share<GameSession>(),
            .Dialogs = s.Share<IDialogManager>(),
            .Navigator = s.Share<IScreenNavigator>(),
            .Keys = s.Share<IGameplayInput>(),
            .Pictures = s.Share<IResourceCache>(),
            .Old = TemplateTools::Of(s),
        });
    });
    AddScreen<TempleHealScreen>(services, {"TempleHealScreen"}, [](TempleHealScreen& screen, Services& s) {
        const auto session = s.Share<GameSession>();
        const auto dialogs = s.Share<IDialogManager>();
        const auto pictures = s.Share<IResourceCache>();
        const auto letters = s.Share<GameFontText>();
        screen.Construct({
            .Session = session,
            .Dialogs = dialogs,
            .Navigator = s.Share<IScreenNavigator>(),
            .Sounds = s.Share<IMenuSoundService>(),
            .Sheet = std::make_shared<CharacterSheetView>(CharacterSheetView::Needs{session, pictures, letters}),
            .Quote = std::make_shared<TempleQuoteView>(
                TempleQuoteView::Needs{session, dialogs, pictures, s.Share<GameFonts>(), letters}),
        });
    });
    services
        .Single<PartyScreens>([](Services& s) {
            return std::make_shared<PartyScreens>(s.Share<CharacterSheetScreen>(), s.Share<TempleHealScreen>());
        })
        .As<IPartyScreens>();
}

} // namespace Quillmere
