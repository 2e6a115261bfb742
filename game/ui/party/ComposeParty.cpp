#include "game/core/Composition.hpp"

#include "game/assets/IResourceCache.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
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
    services.Single<PartyScreens, CharacterSheetScreen, TempleHealScreen>().As<IPartyScreens>();
}

} // namespace Quillmere
