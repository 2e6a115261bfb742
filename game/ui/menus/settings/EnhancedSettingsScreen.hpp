#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/menus/MenuRows.hpp"
#include "game/ui/menus/settings/EnhancedSettingsPages.hpp"
#include "game/ui/menus/settings/SettingRows.hpp"

namespace Quillmere {

class BookFitting;
class EnhancedArt;
class GameFonts;
class ScreenNavigator;
class MidiPlaybackManager;

/// The settings that the old game doesn't have: a book of seven pages.
class EnhancedSettingsScreen final : public ScreenBase {
public:
    struct Needs {
        std::shared_ptr<ScreenNavigator> Navigator;
        std::function<ScreenPtr()> Mods;
        std::shared_ptr<InputBindings> Keys;
        std::shared_ptr<Devices> Hands;
        std::shared_ptr<MidiPlaybackManager> Music;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<EnhancedArt> Art;
        std::shared_ptr<GameFonts> Fonts;
        std::shared_ptr<FileDialog> Files;
        MenuRows::Tools Rows;
        Path Data; // the folder with the player's copy of the old game, his mods and his own files
        bool IsDevelopment = false;
    };
    EnhancedSettingsScreen();
    ~EnhancedSettingsScreen() override;
    void Construct(Needs needs);

    void OnDestroy() override;

protected:
    void BuildWhileHidden() override;
    void OnAfterShow() override;
    void OnBeforeHide() override;
    void OnClosing() override { EndEdit(); }

private:
    void BeginEdit();
    void EndEdit();
    void Build();
    void AddPage(Ui::Element& book);
    void AddButtons(Ui::Element& book);
    void AddBookmarks(Ui::Element& book);
    void PlaceBook();
    void TurnTo(SettingsPage page);

    void Save();
    void Close();
    void Cancel();
    void AskToKeep();
    void CloseQuestion();
    Task<> VisitModsAsync();

    std::optional<Needs> _needs;
    const Logger _logger{"EnhancedSettingsScreen"};
    SettingsPage _page = SettingsPage::General; // stays for the next showing
    bool _isVisitingMods = false;

    // Only while the player changes settings
    std::shared_ptr<SettingsEdit> _edit;
    std::shared_ptr<BookFitting> _fitting;

    // Only while the book shows
    std::shared_ptr<MenuRows> _rows, _question;
    std::shared_ptr<KeyList> _keyList;
    std::shared_ptr<SettingRows> _settings;
    Ui::ElementPtr _book, _bookmarks;
};

} // namespace Quillmere
