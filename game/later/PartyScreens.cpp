#include "game/dialogue/IDialogManager.hpp"
#include "game/later/Later.hpp"
#include "game/later/PlainLocks.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/inventory/trade/PackServices.hpp"
#include "game/ui/menus/ICheatScreens.hpp"
#include "game/ui/spells/ISpellScreens.hpp"

namespace Quillmere {

namespace {

template <class T>
Task<T> Nothing(std::string_view what, T answer)
{
    Later::StillToCome(what);
    return Start([answer] { return answer; });
}
Task<> Nothing(std::string_view what)
{
    Later::StillToCome(what);
    return {};
}

class NoCasting final : public ISpellScreens {
public:
    Task<> CastInWorldAsync() override { return Nothing("Casting"); }
    Task<std::optional<CastChoice>> ChooseInFightAsync(CastVisit) override
    {
        return Nothing("Casting", std::optional<CastChoice>());
    }
    Task<> LookThroughSpyglassAsync() override { return Nothing("The view through the spyglass"); }
};

} // namespace

void Later::ComposePartyScreens(Services& services)
{
    services
        .Single<PlainLocks>([](Services& s) {
            return std::make_shared<PlainLocks>(PlainLocks::Needs{s.Share<GameSession>(), s.Share<IDialogManager>(),
                                                                  s.Share<IMenuSoundService>(),
                                                                  s.Share<InventoryMenu>(), s.Share<PackServices>()});
        })
        .As<IInventoryMenu>();
    Add<NoCasting, ISpellScreens>(services);
    Idle<ICheatScreens>(services);
}

} // namespace Quillmere
