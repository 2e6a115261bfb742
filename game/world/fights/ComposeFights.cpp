#include "game/world/fights/ComposeFights.hpp"

#include "engine/scene/Scene.hpp"
#include "engine/services/Services.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IAmbientSoundDriver.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/audio/IMidiPlaybackManager.hpp"
#include "game/combat/controls/ICombatMenu.hpp"
#include "game/combat/controls/IShootMenu.hpp"
#include "game/combat/staging/IArena.hpp"
#include "game/core/IGameFlow.hpp"
#include "game/core/preferences/IPreferencesService.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/ui/framework/input/GameKeys.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/party/IPartyScreens.hpp"
#include "game/ui/spells/ISpellScreens.hpp"
#include "game/world/fights/Encounters.hpp"
#include "game/world/fights/FightGround.hpp"
#include "game/world/fights/FightInView.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"
#include "game/world/triggers/IHotspotService.hpp"

namespace Quillmere {

static FightServices ServicesOf(Services& s, const std::shared_ptr<ZoneMonsters>& monsters)
{
    const auto session = s.Share<GameSession>();
    return {
        .Session = session,
        .Fates = std::make_shared<EncounterFates>(session, monsters),
        .Ground = std::make_shared<FightGround>(
            FightGround::Needs{session, s.Share<IPreferencesService>(), s.Share<IArena>(),
                               [&s]() -> WorldRuntime& { return s.Get<WorldRuntime>(); }}),
        .Arena = s.Share<IArena>(),
        .DrawMonsters = [&s] { s.Get<IWorldRuntime>().RedrawEncounterActors(); },
        .Fade = s.Share<IScreenFade>(),
        .Dialogs = s.Share<IDialogManager>(),
        .Letters = s.Share<GameFontText>(),
        .Music = s.Share<IMidiPlaybackManager>(),
        .Ambient = s.Share<IAmbientSoundDriver>(),
        .Sounds = s.Share<IMenuSoundService>(),
        .Preferences = s.Share<IPreferencesService>(),
        .Menu = s.Share<ICombatMenu>(),
        .Quarrels = s.Share<IShootMenu>(),
        .Keys = s.Share<GameKeys>(),
        .Packs = s.Share<IPackVisits>(),
        .Sheets = s.Share<IPartyScreens>(),
        .Spells = s.Share<ISpellScreens>(),
        .Flow = [&s] { return s.Find<IGameFlow>(); },
    };
}

void ComposeFights(Services& services)
{
    services.Single<FightInView>([](Services& s) { return std::make_shared<FightInView>(s.Share<IArena>()); })
        .As<FightInView, IFightInView>();
    services
        .Single<Encounters>([](Services& s) {
            const Dice dice = EngineRandom().AsDice();
            const auto monsters = std::make_shared<ZoneMonsters>(s.Share<GameSession>(), s.Share<Scene>(), dice);
            return std::make_shared<Encounters>(Encounters::Needs{
                .Game = ServicesOf(s, monsters),
                .Monsters = monsters,
                .Fights = s.Share<FightInView>(),
                .Resources = s.Share<IResourceProviderService>(),
                .Triggers = [&s]() -> IHotspotService& { return s.Get<IHotspotService>(); },
                .Party = [&s]() -> PartyMovement* {
                    auto* const world = s.Find<IWorldRuntime>(); // gone when the game ends
                    return world ? world->Party() : nullptr;
                },
                .Expose = [&s](RuntimeContainer& goods) { s.Get<IWorldRuntime>().ExposeStash(goods); },
                .Dice = dice,
            });
        })
        .As<IEncounters>();
}

} // namespace Quillmere
