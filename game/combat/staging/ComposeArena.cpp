#include "game/combat/staging/ComposeArena.hpp"

#include "engine/services/Services.hpp"
#include "game/combat/staging/Arena.hpp"
#include "game/ui/framework/IGameplayInput.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"
#include "game/world/play/IWorldViewport.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

void ComposeArena(Services& services)
{
    services
        .Single<CreatureSprites>([](Services& s) {
            return std::make_shared<CreatureSprites>(
                CreatureSprites::Needs{.Resources = s.Share<IResourceProviderService>(),
                                       .World = [&s]() -> WorldRuntime& { return s.Get<WorldRuntime>(); }});
        })
        .As<CreatureSprites, IEncounterActorSprites>();
    services
        .Single<Arena>([](Services& s) {
            return std::make_shared<Arena>(Arena::Needs{
                .Resources = s.Share<IResourceProviderService>(),
                .Viewport = s.Share<IWorldViewport>(),
                .Sprites = s.Share<CreatureSprites>(),
                .Keys = s.Share<IGameplayInput>(),
                .Touch = s.Share<TouchInputState>(),
                .World = [&s] { return s.Share<WorldRuntime>(); },
            });
        })
        .As<IArena>();
}

} // namespace Quillmere
