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

void ComposeFights(Services& services)
{
    services.Single<FightInView>([](Services& s) { return std::make_shared<FightInView>(s.Share<IArena>()); })
        .As<FightInView, IFightInView>();
    services
        .Single<Encounters>([](Services& s) {
            const auto session = s.Share<GameSession>();
            const Dice dice = EngineRandom().AsDice();
            const auto monsters = std::make_shared<ZoneMonsters>(session, s.Share<Scene>(), dice);
            return std::make_shared<Encounters>(s.Fill<Encounters::Needs>({
                .Game = {.Fates = std::make_shared<EncounterFates>(session, monsters),
                         .Ground = std::make_shared<FightGround>(s.Fill<FightGround::Needs>()),
                         .Files = std::make_shared<FightFiles>()}, // each fight gets the files that are loaded by then
                .Monsters = monsters,
                .Party = [&s]() -> PartyMovement* {
                    auto* const world = s.Find<IWorldRuntime>(); // null when the game ends
                    return world ? world->Party() : nullptr;
                },
                .Dice = dice,
            }));
        })
        .As<IEncounters>();
}

} // namespace Quillmere
