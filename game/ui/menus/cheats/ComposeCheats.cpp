#include "game/ui/menus/cheats/ComposeCheats.hpp"

#include "game/assets/IResourceProviderService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/IPuzzleService.hpp"
#include "game/ui/framework/IGameplayInput.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/inventory/IInventoryMenu.hpp"
#include "game/ui/menus/ICheatScreens.hpp"
#include "game/ui/menus/cheats/ChestCheatScreen.hpp"
#include "game/ui/menus/cheats/KnockKnockCheatScreen.hpp"

namespace Quillmere {

namespace {

class CheatScreens final : public ICheatScreens {
public:
    explicit CheatScreens(Services& services) : _services(services) {}

    Task<> OpenCheatCentralAsync() override
    {
        return _services.Get<IScreenNavigator>().Push(_services.Share<KnockKnockCheatScreen>());
    }
    Task<> OpenCheatChestAsync() override { return _services.Get<ChestCheatScreen>().OpenWithCipherAsync(); }

private:
    Services& _services; // the menus are made when somebody wants them
};

CheatCentralScreen::Needs MenuOf(Services& s)
{
    return {
        .Session = s.Share<GameSession>(),
        .Dialogs = s.Share<IDialogManager>(),
        .Navigator = s.Share<IScreenNavigator>(),
        .Packs = s.Share<IInventoryMenu>(),
        .Resources = s.Share<IResourceProviderService>(),
        .Letters = s.Share<GameFontText>(),
    };
}

} // namespace

void ComposeCheats(Services& services)
{
    services.Single<CheatScreens>([](Services& s) { return std::make_shared<CheatScreens>(s); }).As<ICheatScreens>();
    AddScreen<KnockKnockCheatScreen>(services, {"KnockKnockCheatScreen"},
                                     [](KnockKnockCheatScreen& menu, Services& s) { menu.Construct(MenuOf(s)); });
    AddScreen<ChestCheatScreen>(services, {"ChestCheatScreen"}, [](ChestCheatScreen& menu, Services& s) {
        menu.Construct({
            .Menu = MenuOf(s),
            .Puzzles = s.Share<IPuzzleService>(),
            .Keys = s.Share<IGameplayInput>(),
        });
    });
}

} // namespace Quillmere
