/*
 * Registers the screens of the settings area and the version banner with the service container,
 * and says how each gets what it needs. The settings book receives a function that fetches the
 * mods screen, so that screen is looked up only when the player goes there. The style sheet waits
 * for OnBuilt, because it is added to a panel that is itself taken from the container.
 */
#include "game/core/Composition.hpp"

#include "engine/platform/Folders.hpp"
#include "engine/platform/System.hpp"
#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/ui/framework/AddPlainScreen.hpp"
#include "game/ui/menus/VersionBannerView.hpp"
#include "game/ui/menus/mods/MissingModsScreen.hpp"
#include "game/ui/menus/mods/ModsScreen.hpp"
#include "game/ui/menus/settings/EnhancedSettingsScreen.hpp"

namespace Quillmere {

void ComposeSettings(Services& services)
{
    AddPlainScreen<EnhancedSettingsScreen>(services, [](EnhancedSettingsScreen& book, Services& s) {
        // Only three needs are given by hand; the others that the book uses, such as its navigator
        // and keys, are left to Fill. `Mods` holds the container by reference, so the container
        // must outlive the book.
        book.Construct(s.Fill<EnhancedSettingsScreen::Needs>({
            .Mods = [&s]() -> ScreenPtr { return s.Share<ModsScreen>(); },
            .Data = s.Get<Folders>().data,
            .IsDevelopment = ProgramInfo::Of(s.Get<Folders>()).development,
        }));
    });
    AddPlainScreen<ModsScreen>(services, [](ModsScreen& mods, Services& s) { mods.Construct(s.Share<FileDialog>()); });
    AddPlainScreen<MissingModsScreen>(services);
    services.Single<VersionBannerView>([](Services& s) {
        return std::make_shared<VersionBannerView>(
            s.Fill<VersionBannerView::Needs>({.Version = ProgramInfo::Of(s.Get<Folders>()).version}));
    });
    services.OnBuilt([](Services& s) { s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load("settings.css")); });
}

} // namespace Quillmere
