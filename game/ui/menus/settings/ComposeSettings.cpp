#include "game/ui/menus/settings/ComposeSettings.hpp"

#include "engine/input/Devices.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/platform/System.hpp"
#include "engine/services/Services.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/style/StyleSheet.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/audio/MidiPlaybackManager.hpp"
#include "game/ui/framework/AddPlainScreen.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"
#include "game/ui/framework/IPointer.hpp"
#include "game/ui/framework/IScreenNavigator.hpp"
#include "game/ui/framework/files/FileDialog.hpp"
#include "game/ui/framework/input/InputBindings.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"
#include "game/ui/framework/letters/GameFonts.hpp"
#include "game/ui/framework/stone/EnhancedArt.hpp"
#include "game/ui/menus/VersionBannerView.hpp"
#include "game/ui/menus/mods/MissingModsScreen.hpp"
#include "game/ui/menus/mods/ModsScreen.hpp"
#include "game/ui/menus/settings/EnhancedSettingsScreen.hpp"

namespace Quillmere {

void ComposeSettings(Services& services)
{
    AddPlainScreen<EnhancedSettingsScreen>(services, [](EnhancedSettingsScreen& book, Services& s) {
        book.Construct({
            .Navigator = s.Share<IScreenNavigator>(),
            .Mods = [&s]() -> ScreenPtr { return s.Share<ModsScreen>(); },
            .Keys = s.Share<InputBindings>(),
            .Hands = s.Share<Devices>(),
            .Music = s.Share<MidiPlaybackManager>(),
            .Sounds = s.Share<IMenuSoundService>(),
            .Resources = s.Share<IResourceProviderService>(),
            .Art = s.Share<EnhancedArt>(),
            .Fonts = s.Share<GameFonts>(),
            .Files = s.Share<FileDialog>(),
            .Rows = MenuRows::Tools::Of(s),
            .Data = s.Get<Folders>().data,
            .IsDevelopment = ProgramInfo::Of(s.Get<Folders>()).development,
        });
    });
    AddPlainScreen<ModsScreen>(services, [](ModsScreen& mods, Services& s) { mods.Construct(s.Share<FileDialog>()); });
    AddPlainScreen<MissingModsScreen>(services);
    services.Single<VersionBannerView>([](Services& s) {
        return std::make_shared<VersionBannerView>(VersionBannerView::Needs{
            .Resources = s.Share<IResourceProviderService>(),
            .Layers = s.Share<IInputLayerStack>(),
            .Pointer = s.Share<IPointer>(),
            .Letters = s.Share<GameFontText>(),
            .Version = ProgramInfo::Of(s.Get<Folders>()).version,
        });
    });
    services.OnBuilt([](Services& s) { s.Get<Ui::Panel>().AddSheet(Ui::StyleSheet::Load("settings.css")); });
}

} // namespace Quillmere
