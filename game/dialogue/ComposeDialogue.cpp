#include "game/dialogue/ComposeDialogue.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/services/Services.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/DialogManager.hpp"
#include "game/dialogue/overlay/DialogPanelBuilder.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/world/fights/IEncounters.hpp"

namespace Quillmere {

void ComposeDialogue(Services& services)
{
    services.Single<DialogPanelBuilder>([](Services& s) {
        return std::make_shared<DialogPanelBuilder>(s.Share<Assets>(), s.Share<GameFonts>(), s.Share<GameFontText>());
    });
    services
        .Single<DialogManager>([](Services& s) {
            return std::make_shared<DialogManager>(
                s.Share<GameSession>(), s.Share<IResourceProviderService>(), s.Share<IDialogPages>(),
                DialogManager::Surroundings{.Sounds = s.Share<IMenuSoundService>(),
                                            .Songs = s.Share<IMidiPlaybackManager>(),
                                            .Encounters = [&s] { return s.Find<IEncounters>(); }});
        })
        .As<IDialogManager>();
}

} // namespace Quillmere
