/*
 * Registers the party's two screens with the services, then an object that offers both through
 * IPartyScreens, so that other code can open them without knowing their classes. The object hands
 * each call to its screen and returns the screen's task.
 */
#include "game/core/Composition.hpp"

#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/party/CharacterSheetScreen.hpp"
#include "game/ui/party/CharacterSheetView.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/party/TempleHealScreen.hpp"
#include "game/ui/party/TempleQuoteView.hpp"

namespace Quillmere {

namespace {

struct PartyScreens final : IPartyScreens {
    PartyScreens(std::shared_ptr<CharacterSheetScreen> sheet, std::shared_ptr<TempleHealScreen> temple)
        : Sheet(std::move(sheet)), Temple(std::move(temple))
    {
    }

    Task<> ShowSheetAsync(int partySlot) override { return Sheet->RunAsync(partySlot); }
    Task<> HealAsync(int priceMultiplier, int mode) override { return Temple->RunAsync(priceMultiplier, mode); }

    const std::shared_ptr<CharacterSheetScreen> Sheet;
    const std::shared_ptr<TempleHealScreen> Temple;
};

} // namespace

void ComposeParty(Services& services)
{
    AddScreen<CharacterSheetScreen>(services, {"CharacterSheetScreen"});
    AddScreen<TempleHealScreen>(
        services, {.Name = "TempleHealScreen", .MustBeSeen = true}, [](TempleHealScreen& screen, Services& s) {
            // The temple gets a sheet view of its own, so its marks for changed values are kept
            // apart from those of the character sheet's screen. The story's flags are shared,
            // though: whichever view reads one first clears it.
            screen.Construct(s.Fill<TempleHealScreen::Needs>({
                .Sheet = std::make_shared<CharacterSheetView>(s.Fill<CharacterSheetView::Needs>()),
                .Quote = std::make_shared<TempleQuoteView>(s.Fill<TempleQuoteView::Needs>()),
            }));
        });
    services.Single<PartyScreens, CharacterSheetScreen, TempleHealScreen>().As<IPartyScreens>();
}

} // namespace Quillmere
