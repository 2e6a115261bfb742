#include "game/ui/spells/ComposeSpells.hpp"

#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/spells/CastScreen.hpp"
#include "game/ui/spells/FieldSpellCaster.hpp"
#include "game/ui/spells/LocatorMapScreen.hpp"
#include "game/ui/spells/SpellScreens.hpp"
#include "game/ui/travel/pieces/TravelPieces.hpp"
#include "game/world/play/WorldRuntime.hpp"

namespace Quillmere {

void ComposeSpells(Services& services)
{
    services.OnBuilt([](Services& s) { s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load("enhanced-cast.css")); });
    AddScreen<CastScreen>(services, {.Name = "CastScreen", .CursorSet = "POINTERG", .FadeSeconds = 0});
    AddScreen<LocatorMapScreen>(services,
                                {.Name = "LocatorMapScreen", .FadeSeconds = 0, .Order = 1, .WithBackground = false});
    services.Single<FieldSpellCaster>();
    services.Single<SpellScreens>().As<ISpellScreens>();
}

} // namespace Quillmere
