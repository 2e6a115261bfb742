/*
 * Registers the view of a fight and the Encounters service, whose factory builds the monsters,
 * fates and ground it works with.
 */
#include "game/core/Composition.hpp"

#include "engine/scene/Scene.hpp"
#include "engine/services/Services.hpp"
#include "game/world/fights/Encounters.hpp"
#include "game/world/fights/FightGround.hpp"
#include "game/world/fights/FightInView.hpp"
#include "game/world/play/PartyMovement.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

void ComposeFights(Services& services)
{
    services.Single<FightInView, IArena>().As<FightInView, IFightInView>();
    services
        .Single<Encounters>([](Services& s) {
            const auto session = s.Share<GameSession>();
            const Dice dice = EngineRandom().AsDice();
            // EncounterFates and Encounters must hold the same object: a kill invalidates the
            // placement in it, and Encounters places the monsters from it.
            const auto monsters = std::make_shared<ZoneMonsters>(session, s.Share<Scene>(), dice);
            return std::make_shared<Encounters>(s.Fill<Encounters::Needs>({
                .Game = {.Fates = std::make_shared<EncounterFates>(session, monsters),
                         .Ground = std::make_shared<FightGround>(s.Fill<FightGround::Needs>()),
                         .Files = std::make_shared<FightFiles>()}, // each fight gets the files that are loaded by then
                .Monsters = monsters,
                .Party = [&s]() -> PartyMovement* {
                    // Looked up at each call and not kept, since the world runtime can be gone by
                    // then; callers must check for null.
                    auto* const world = s.Find<IWorldRuntime>(); // null when the game ends
                    return world ? world->Party() : nullptr;
                },
                .Dice = dice,
            }));
        })
        .As<IEncounters>();
}

} // namespace Quillmere
