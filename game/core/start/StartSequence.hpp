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
class SaveGameDirectoryService;
class MetaMenu;
struct StartState;

namespace Ui {
class Panel;
}

/// What the player asked for on the command line.
struct StartRequest {
    std::string State; // empty for the usual way
    // A save, in place of a state
    std::string SaveFolder;
    int SaveSlot = -1;

    /// Two words after "-orv-load" name a save, which only development builds load, and any other word a state.
    static StartRequest Parse(const std::vector<std::string>& words);
    /// As Parse, but the first word may name a folder with a copy of the old game, which this run then plays. Throws
    /// what is wrong with a word that means nothing, before anything changes.
    static StartRequest Obey(std::vector<std::string> words);
};

/// From the first frame to the first screen: makes the old game's files loadable, reads what must be there at once, and
/// begins where the player wants to.
class StartSequence final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<MetaMenu> Setup;
        std::shared_ptr<Assets> Files;
        std::shared_ptr<BuiltInArt> Art;
        std::shared_ptr<GameFonts> Letters;
        std::shared_ptr<IPreferencesService> Preferences;
        std::shared_ptr<SaveGameDirectoryService> Saves;
        std::shared_ptr<IGameFlow> Flow;
        std::shared_ptr<IBookSpreadBackdrop> Book;
        std::shared_ptr<IDialogManager> Dialogs;
        std::shared_ptr<Ui::Panel> Panel;
        std::function<Task<>(const StartState&)> Begin;
        Path Mods;           // their folder
        ProgramInfo Program; // developers choose where to begin, and mods may ask for a version
    };
    explicit StartSequence(Needs needs) : _needs(std::move(needs)) {}

    /// Throws when the game can't be played.
    Task<> RunAsync(StartRequest request);

private:
    /// False when the game has started without its mods, because it doesn't start with them.
    Task<bool> LoadAsync();
    Task<> RequireGameFilesAsync();
    Task<> LoadOldGameAsync();
    Task<> BeginAsync(StartRequest request);
    Task<const StartState*> StateFor(std::string name);

    const Needs _needs;
    const Logger _logger = Logger::For<StartSequence>();
};

} // namespace Quillmere
