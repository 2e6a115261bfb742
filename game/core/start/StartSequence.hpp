#pragma once

#include "engine/platform/System.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class Assets;
class BuiltInArt;
class GameFonts;
class IBookSpreadBackdrop;
class IDialogManager;
class IGameFlow;
class IPreferencesService;
class IResourceProviderService;
class SaveGameDirectoryService;
class MetaMenu;
struct StartState;

namespace Ui {
class Panel;
}

/// What the player asked for on the command line.
struct StartRequest {
    std::string State; // name or id of a StartState; empty to begin as usual
    // A save to load instead of beginning at `State`
    std::string SaveFolder;
    int SaveSlot = -1;

    /// "-orv-load FOLDER SLOT" names a save, which only development builds load. Any other first word names a state.
    static StartRequest Parse(const std::vector<std::string>& words);
    /// As Parse, but the first word may be a folder with a copy of the old game, which is played this time only. Throws
    /// when the first word is neither a folder nor a state.
    static StartRequest Obey(std::vector<std::string> words);
};

/// Opens the player's copy of the old game, or asks for it, loads fonts and sounds, and shows the first screen.
class StartSequence final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<MetaMenu> Setup;
        std::shared_ptr<Assets> Files;
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<BuiltInArt> Art;
        std::shared_ptr<GameFonts> Letters;
        std::shared_ptr<IPreferencesService> Preferences;
        std::shared_ptr<SaveGameDirectoryService> Saves;
        std::shared_ptr<IGameFlow> Flow;
        std::shared_ptr<IBookSpreadBackdrop> Book;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<Ui::Panel> Panel;
        std::function<Task<>(const StartState&)> Begin;
        Path Mods;
        ProgramInfo Program;
    };
    explicit StartSequence(Needs needs) : _needs(std::move(needs)) {}

    /// Throws when the game can't be played.
    Task<> RunAsync(StartRequest request);

private:
    /// False when the game could only be loaded without its mods.
    Task<bool> LoadAsync();
    Task<> RequireGameFilesAsync();
    Task<> LoadOldGameAsync();
    Task<> BeginAsync(StartRequest request);
    Task<const StartState*> StateFor(std::string name);

    const Needs _needs;
    const Logger _logger = Logger::For<StartSequence>();
};

} // namespace Quillmere
