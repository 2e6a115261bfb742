/*
 * Registers the two cheat menus, and one shared object that opens them for callers who know just
 * ICheatScreens.
 */
#include "game/core/Composition.hpp"

#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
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
        // This menu is pushed at once, whereas the other asks its riddle first and then pushes
        // itself.
        return _services.Get<ScreenNavigator>().Push(_services.Share<KnockKnockCheatScreen>());
    }
    Task<> OpenCheatChestAsync() override { return _services.Get<ChestCheatScreen>().OpenWithCipherAsync(); }

private:
    Services& _services; // the menus are made when they are opened
};

} // namespace

// The services must outlive the CheatScreens made here, which keeps a reference to them.
void ComposeCheats(Services& services)
{
    services.Single<CheatScreens>([](Services& s) { return std::make_shared<CheatScreens>(s); }).As<ICheatScreens>();
    AddScreen<KnockKnockCheatScreen>(services, {"KnockKnockCheatScreen"});
    AddScreen<ChestCheatScreen>(services, {"ChestCheatScreen"});
}

} // namespace Quillmere
