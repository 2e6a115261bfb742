#include "game/ui/spells/ComposeSpells.hpp"

#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/spells/CastScreen.hpp"
#include "game/ui/spells/FieldSpellCaster.hpp"
#include "game/ui/spells/LocatorMapScreen.hpp"
#include "game/ui/spells/SpellScreens.hpp"
#include "game/ui/travel/pieces/ITravelPieces.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

void ComposeSpells(Services& services)
{
    services.OnBuilt([](Services& s) { s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load("enhanced-cast.css")); });
    AddScreen<CastScreen>(services, {.Name = "CastScreen", .CursorSet = "POINTERG", .FadeSeconds = 0},
                          [](CastScreen& screen, Services& s) {
                              screen.Construct({
                                  .Session = s.Share<GameSession>(),
                                  .Resources = s.Share<IResourceProviderService>(),
                                  .Letters = s.Share<GameFontText>(),
                                  .Pieces = s.Share<ITravelPieces>(),
                                  .Dialogs = s.Share<IDialogManager>(),
                                  .Sounds = s.Share<IMenuSoundService>(),
                                  .Navigator = s.Share<IScreenNavigator>(),
                                  .Fade = s.Share<IScreenFade>(),
                                  .Pointer = s.Share<IPointer>(),
                                  .Art = s.Share<EnhancedArt>(),
                              });
                          });
    AddScreen<LocatorMapScreen>(services,
                                {.Name = "LocatorMapScreen", .FadeSeconds = 0, .Order = 1, .WithBackground = false},
                                [](LocatorMapScreen& screen, Services& s) {
                                    screen.Construct({
                                        .Session = s.Share<GameSession>(),
                                        .World = s.Share<WorldRuntime>(),
                                        .Pieces = s.Share<ITravelPieces>(),
                                        .Resources = s.Share<IResourceProviderService>(),
                                        .Dialogs = s.Share<IDialogManager>(),
                                        .Sounds = s.Share<IMenuSoundService>(),
                                        .Navigator = s.Share<IScreenNavigator>(),
                                        .Art = s.Share<EnhancedArt>(),
                                    });
                                });
    services.Single<FieldSpellCaster>([](Services& s) {
        return std::make_shared<FieldSpellCaster>(FieldSpellCaster::Needs{
            .Session = s.Share<GameSession>(),
            .Dialogs = s.Share<IDialogManager>(),
            .Sounds = s.Share<IMenuSoundService>(),
            .Map = s.Share<LocatorMapScreen>(),
        });
    });
    services
        .Single<SpellScreens>([](Services& s) {
            return std::make_shared<SpellScreens>(SpellScreens::Needs{
                .Screen = [&s] { return s.Share<CastScreen>(); },
                .Caster = [&s] { return s.Share<FieldSpellCaster>(); },
                .Map = [&s] { return s.Share<LocatorMapScreen>(); },
            });
        })
        .As<ISpellScreens>();
}

} // namespace Quillmere
