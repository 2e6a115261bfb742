/*
 * Registers the casting screen, the locator map, the field caster and the spell screens with the
 * services.
 */
#include "game/core/Composition.hpp"

#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/spells/CastScreen.hpp"
#include "game/ui/spells/FieldSpellCaster.hpp"
#include "game/ui/spells/LocatorMapScreen.hpp"
#include "game/ui/spells/SpellScreens.hpp"

namespace Quillmere {

void ComposeSpells(Services& services)
{
    // Waits until the services are built, because the panel that takes the style sheet is itself
    // fetched from them.
    services.OnBuilt([](Services& s) { s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load("enhanced-cast.css")); });
    AddScreen<CastScreen>(services, {.Name = "CastScreen", .CursorSet = "POINTERG", .FadeSeconds = 0});
    AddScreen<LocatorMapScreen>(
        services,
        {.Name = "LocatorMapScreen", .FadeSeconds = 0, .Order = 1, .WithBackground = false, .NeedsButtons = false});
    services.Single<FieldSpellCaster>();
    services.Single<SpellScreens>().As<ISpellScreens>();
}

} // namespace Quillmere
