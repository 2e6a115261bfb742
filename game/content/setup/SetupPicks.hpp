#pragma once

#include "engine/base/Handler.hpp"
#include "engine/tasks/OwnsFlows.hpp"
#include "engine/tasks/Task.hpp"
#include "game/content/setup/SetupState.hpp"
#include "game/log/Logger.hpp"

namespace Quillmere {

class FileDialog;
struct Folders;
class IAndroidSetupPicker;
struct PickResult;

/// Finds the player's copy of the old game. A folder on a computer is played where it lies; zips, installers and files
/// on a phone are copied into our own folder. Results and errors go into the SetupState.
class SetupPicks final : public OwnsFlows {
public:
    struct Needs {
        std::shared_ptr<Quillmere::Folders> Folders;
        std::shared_ptr<FileDialog> Dialog;
        std::function<IAndroidSetupPicker*()> Phone; // gives null on a computer
    };
    /// `changed` is called after each change of the state.
    SetupPicks(Needs needs, std::shared_ptr<SetupState> state, Handler<> changed);

    /// Looks where the old game is usually installed.
    void FindFiles();
    void Browse();
    void UseFolder(std::string name, const Path& folder);
    void PickFolderOnPhone();
    void PickFilesOnPhone();
    /// `path` is a folder, one of the game's files, a zip or an installer.
    Task<> UsePick(Path path);

    static Path Original(const Folders& places);
    /// Where the old game is usually installed below the player's home. The store's installer uses the first place.
    static std::vector<Path> DesktopCandidates(const Path& home);

private:
    void FindInstalled();
    Task<> UsePickUnguarded(Path path);
    Task<> UseZip(std::string name, Path zip);
    Task<> UseInstaller(std::string name, Path installer);
    Task<> PickAndroidAsync(bool files);
    Task<> UseAndroidPick(PickResult picked, bool files);
    void Use(std::string name, const Path& folder, GameFilesReport report);
    void Fail(std::string_view key) const;
    std::string CopyFailedText(const std::string& error, const Path& path) const;
    std::string ImportErrorText(const std::string& error, int megabytes) const;

    const Needs _needs;
    const std::shared_ptr<SetupState> _state;
    const Handler<> _changed;
    const Logger _logger = Logger("Quillmere.MetaMenu");
};

} // namespace Quillmere
