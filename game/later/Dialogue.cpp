/*
 * Registers PlainPages as a single service that also answers for IDialogPages. Its tools are
 * fetched from the services inside the factory, not at the time of registering.
 */
#include "game/assets/IResourceProviderService.hpp"
#include "game/later/Later.hpp"
#include "game/later/PlainPages.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/templates/StonePlate.hpp"

namespace Quillmere {

void Later::ComposeDialogue(Services& services)
{
    services
        .Single<PlainPages>([](Services& s) {
            // Named initialisers must stand in the order in which Tools declares its members.
            return std::make_shared<PlainPages>(PlainPages::Tools{
                .Panel = s.Share<Ui::Panel>(),
                .Fonts = s.Share<GameFonts>(),
                .Letters = s.Share<GameFontText>(),
                .Stone = s.Share<StonePlate>(),
                .Resources = s.Share<IResourceProviderService>(),
                .Input = s.Share<IInputLayerStack>(),
                .Sounds = s.Share<IMenuSoundService>(),
            });
        })
        .As<IDialogPages>();
}

} // namespace Quillmere
