#include "game/ui/party/ComposeParty.hpp"

#include "game/assets/IResourceCache.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"
#include "game/ui/party/CharacterSheetView.hpp"
#include "game/ui/party/PartyScreens.hpp"
#include "game/ui/party/TempleQuoteView.hpp"

namespace Quillmere {

void ComposeParty(Services& services)
{
    AddScreen<CharacterSheetScreen>(services, {"CharacterSheetScreen"});
    AddScreen<TempleHealScreen>(services, {"TempleHealScreen"}, [](TempleHealScreen& screen, Services& s) {
        screen.Construct(s.Fill<TempleHealScreen::Needs>({
            .Sheet = std::make_shared<CharacterSheetView>(s.Fill<CharacterSheetView::Needs>()),
            .Quote = std::make_shared<TempleQuoteView>(s.Fill<TempleQuoteView::Needs>()),
        }));
    });
    services
        .Single<PartyScreens>([](Services& s) {
            return std::make_shared<PartyScreens>(s.Share<CharacterSheetScreen>(), s.Share<TempleHealScreen>());
        })
        .As<IPartyScreens>();
}

} // namespace Quillmere
