#include "game/combat/staging/ComposeArena.hpp"

#include "engine/graphics/Renderer.hpp"
#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "game/combat/staging/Arena.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/ui/framework/IGameplayInput.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"
#include "game/ui/travel/ITravelScreen.hpp"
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
                .Session = s.Share<GameSession>(),
                .Resources = s.Share<IResourceProviderService>(),
                .Viewport = s.Share<IWorldViewport>(),
                .Sprites = s.Share<CreatureSprites>(),
                .Sounds = s.Share<IMenuSoundService>(),
                .Keys = s.Share<IGameplayInput>(),
                .Pointer = s.Share<IPointer>(),
                .Touch = s.Share<TouchInputState>(),
                .Screen = [&s] { return s.Share<ITravelScreen>(); },
                .World = [&s] { return s.Share<WorldRuntime>(); },
                .Renderer = [&s]() -> Renderer& { return s.Get<Renderer>(); },
                .Panel = s.Share<Ui::Panel>(),
            });
        })
        .As<IArena>();
}

} // namespace Quillmere
