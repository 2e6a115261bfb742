/*
 * Searches for the old game or takes the player's pick, and writes the outcome into the shared
 * SetupState. Picks meet in UsePick, apart from sets of game files from a phone, which
 * UseAndroidPick imports itself. A folder is used in place, while zips, installers and phone files
 * are imported into the folder given by Original. A success ends in Use, which moves the flow to
 * the Check card, and a failure leaves a message in the flow. Imports run on a worker, and
 * _changed is called around them so that the screen can follow.
 */
#include "game/content/setup/SetupPicks.hpp"

#include "engine/base/Errors.hpp"
#include "engine/base/Text.hpp"
#include "engine/platform/Folders.hpp"
#include "engine/tasks/Finally.hpp"
#include "engine/tasks/FrameLoop.hpp"
#include "engine/tasks/OnWorker.hpp"
#include "game/content/import/GameFilesImport.hpp"
#include "game/content/import/GameFilesSearch.hpp"
#include "game/content/names/GameFolder.hpp"
#include "game/content/setup/IAndroidSetupPicker.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/files/FileDialog.hpp"

namespace Quillmere {

namespace {

// Megabytes named in the texts about missing space. On a phone the size of the picked file can be
// added.
constexpr int CopyNeedsMb = 14;
// Compared with a lower-case extension that includes the dot. Of "a.tar.gz" only ".gz" is left to
// compare.
constexpr std::string_view OtherArchives[] = {".rar", ".tar", ".7z", ".gz", ".tgz"};

std::string NameOf(Path path)
{
    // A path that ends with a separator has no file name: "/games/old/" becomes "/games/old" and
    // gives "old". A root has no name even then, so it is shown whole.
    if (!path.has_filename())
        path = path.parent_path();
    return FolderEntries::TextOf(path.has_filename() ? path.filename() : path);
}

bool IsGameFile(const Path& file)
{
    return std::ranges::any_of(GameFolder::Required,
                               [&](std::string_view name) { return SameIgnoringCase(name, file.filename().string()); });
}

PickKind KindOf(const std::string& name)
{
    return GameFilesSearch::Classify({&name, 1});
}

} // namespace

SetupPicks::SetupPicks(Needs needs, std::shared_ptr<SetupState> state, Handler<> changed)
    : _needs(std::move(needs)), _state(std::move(state)), _changed(std::move(changed))
{
}

Path SetupPicks::Original(const Folders& places)
{
    return places.data / "original";
}

std::vector<Path> SetupPicks::DesktopCandidates(const Path& home)
{
    // The order counts. FindInstalled takes the first complete copy and recognises the store's
    // installer by the first entry, so a new place belongs behind it.
    return {
        home / "GOG Games/Thornwake",
        home / "Games/Heroic/Thornwake",
        home / ".wine/drive_c/GOG Games/Thornwake",
        home / "Games/thornwake/drive_c/GOG Games/Thornwake",
        home / "Games/thornwake",
    };
}

void SetupPicks::FindFiles()
{
    _state->Flow.Next();
    // An earlier find is dropped first. If the game is gone by now, the Find card then falls back
    // to browsing.
    _state->Found.clear();
    if (!_state->Android())
        FindInstalled();
    _changed();
}

void SetupPicks::FindInstalled()
{
    const std::vector<Path> candidates = DesktopCandidates(_needs.Folders->home);
    for (const Path& candidate : candidates) {
        const auto folder = GameFilesSearch::FindGameFolder(candidate, GameFilesSearch::UsualDepth);
        // An incomplete copy is passed over, so that it can't hide a complete one in a later
        // place.
        if (!folder || !GameFilesCheck::Check(*folder).AllOk())
            continue;
        _state->Found = *folder;
        // This compares the place that was searched, not the folder found, which may lie deeper.
        _state->FoundGog = candidate == candidates.front();
        return;
    }
}

void SetupPicks::Browse()
{
    // The dialog may answer after this object is gone. The callbacks lock the weak pointer before
    // they touch `this`, and do nothing if that fails.
    const auto life = weak_from_this();
    _needs.Dialog->Pick({
        .Title = UiTemplates::Format(UiTemplates::BootBrowse),
        .InitialPath = _state->Found,
        .Picked =
            [this, life](const Path& path) {
                if (const auto alive = life.lock())
                    Forget([this, path] { return UsePick(path); }, _logger);
            },
        .Cancelled =
            [this, life] {
                if (const auto alive = life.lock()) {
                    _state->Flow.Cancelled();
                    _changed();
                }
            },
    });
}

void SetupPicks::UseFolder(std::string name, const Path& folder)
{
    Use(std::move(name), folder, GameFilesCheck::Check(folder));
    _changed();
}

void SetupPicks::Use(std::string name, const Path& folder, GameFilesReport report)
{
    // An incomplete copy is logged but still goes on to the Check card, which tells what is wrong
    // with it. The log line must come before the name and the report are moved away.
    if (!report.AllOk())
        _logger.LogWarning("{Name} can't be played: {Files}", name, report.Files);
    _state->Chosen = folder;
    _state->FromFiles = false;
    _state->Flow.Picked(std::move(name), std::move(report));
}

Task<> SetupPicks::UsePick(Path path)
{
    // When PickAndroidAsync led here, Picking is already true and must remain so until the phone's
    // staging folder is cleared. The old value is therefore restored below instead of a plain
    // false.
    const bool wasPicking = std::exchange(_state->Picking, true); // a phone's pick may have led here
    _changed();
    try {
        co_await UsePickUnguarded(path);
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(), "The setup pick failed");
        _state->Flow.PickFailed(ImportErrorText("io", CopyNeedsMb));
    }
    // Reached after success and after a caught error alike, so neither leaves the screen busy.
    // UseZip relies on this to end Copying.
    _state->Picking = wasPicking;
    _state->Copying = false;
    _changed();
}

Task<> SetupPicks::UsePickUnguarded(Path path)
{
    const std::string name = NameOf(path);
    _logger.LogInformation("Setup pick: {Path}", path);
    const bool isFolder = std::filesystem::is_directory(path);
    // Only files are classified by name, so a folder called "old.zip" is still searched as a
    // folder.
    const PickKind kind = isFolder ? PickKind::Nothing : KindOf(name);
    if (kind == PickKind::Zip)
        co_return co_await UseZip(name, path);
    if (kind == PickKind::GogInstaller)
        co_return co_await UseInstaller(name, path);

    const Path folder = isFolder ? path : path.parent_path(); // any other file, such as the old program, stands for it
    const auto found = co_await OnWorker([=](const std::stop_token& stop) {
        return GameFilesSearch::FindGameFolder(folder, GameFilesSearch::UsualDepth, stop);
    });
    const std::string ending = Lower(path.extension().string());
    // A find wins over the kind of file: an archive lying beside the installed game selects that
    // game. A picked folder or a required file goes to the Check card even without a find, so the
    // player sees what is missing. Other files get an error that fits their kind.
    if (found || isFolder || IsGameFile(path))
        UseFolder(NameOf(folder), found.value_or(folder));
    else if (kind == PickKind::CdImage || ending == ".sh") // as the store has it for Linux
        Fail(_state->Android() ? UiTemplates::BootInstallerUnreadableAndroid : UiTemplates::BootInstallerUnreadable);
    else if (std::ranges::find(OtherArchives, ending) != std::end(OtherArchives))
        Fail(UiTemplates::BootNotAZip);
    else
        Fail(UiTemplates::BootNothingHere);
}

Task<> SetupPicks::UseZip(std::string name, Path zip)
{
    _state->Copying = true;
    _changed();
    // The worker gets its own copies of both paths and leaves the state alone, which is changed
    // only after the wait.
    const ImportResult imported = co_await OnWorker([zip, to = Original(*_needs.Folders)](const std::stop_token& stop) {
        return GameFilesImport::FromZip(zip, to, stop);
    });
    if (imported.Error.empty()) {
        Use(name, Original(*_needs.Folders), imported.Report);
    } else {
        _logger.LogInformation("Zip import failed: {Error}", imported.Error);
        _state->Flow.PickFailed(CopyFailedText(imported.Error, zip));
    }
}

Task<> SetupPicks::UseInstaller(std::string name, Path installer)
{
    // Zero already shows the progress text, before the first report arrives.
    _state->Extracting = 0;
    _changed();
    // Holds the state and the callback instead of `this`, because a posted call may run after this
    // object is gone.
    const auto show = [state = _state, changed = _changed](int percent) {
        // A call posted late may arrive when the extraction has ended. It must not bring the
        // progress back, and a repeated number needs no redraw.
        if (!state->Extracting || state->Extracting == percent)
            return;
        state->Extracting = percent;
        changed();
    };
    const Path to = Original(*_needs.Folders);
    ImportResult imported;
    try {
        // Current() is evaluated here, before the work moves to another thread, so the progress is
        // posted to the loop that started the import.
        imported = co_await OnWorker([=, &loop = FrameLoop::Current()](const std::stop_token& stop) {
            int told = 0;
            const auto tell = [&](double part) {
                // Posts only when the whole percentage changes. Parts of 0.121 and 0.127 both give
                // 12, so the second posts nothing. As told starts at 0, the 0 percent set above
                // isn't sent again.
                if (const int percent = static_cast<int>(part * 100); std::exchange(told, percent) != percent)
                    loop.Post([show, percent] { show(percent); });
            };
            return GameFilesImport::FromGogInstaller(installer, to, tell, stop);
        });
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(), "Extracting the GOG installer failed");
        // From here an exception is handled like an import that reported "io".
        imported = {GameFilesCheck::Check(to), "io"};
    }
    // Must happen on each outcome, because the screen prefers the progress to the message and
    // would otherwise hide an error.
    _state->Extracting.reset();
    const std::string& error = imported.Error;
    _logger.LogInformation("Installer import: {Error}", error.empty() ? "ok" : error);
    if (error.empty())
        Use(name, to, imported.Report);
    else if (error == "corrupt")
        Fail(UiTemplates::BootInstallerDamaged);
    else if (error == "io" || error == "closed" || error == "space")
        _state->Flow.PickFailed(CopyFailedText(error, installer));
    else
        Fail(_state->Android() ? UiTemplates::BootInstallerUnreadableAndroid : UiTemplates::BootInstallerUnreadable);
}

void SetupPicks::PickFolderOnPhone()
{
    Forget([this] { return PickAndroidAsync(false); }, _logger);
}

void SetupPicks::PickFilesOnPhone()
{
    Forget([this] { return PickAndroidAsync(true); }, _logger);
}

Task<> SetupPicks::PickAndroidAsync(bool files)
{
    // A second press during a pick ends here, so two picks never share the staging folder.
    if (std::exchange(_state->Picking, true))
        co_return;
    _changed();
    IAndroidSetupPicker* const phone = _needs.Phone();
    try {
        // Tested inside the try, so that a missing phone ends as a failed pick and Picking is
        // still reset below.
        if (!phone)
            throw Errors::NotSupported("There is no phone.");
        const auto picked = co_await (files ? phone->PickFilesAsync() : phone->PickFolderAsync());
        // No result means that the player cancelled, which also removes the message of an earlier
        // failure.
        if (!picked)
            _state->Flow.Cancelled();
        else if (picked->Error == "no-picker")
            Fail(files ? UiTemplates::BootNoFilePicker : UiTemplates::BootNoFolderPicker);
        else
            co_await UseAndroidPick(*picked, files);
    } catch (const std::exception&) {
        _logger.LogError(std::current_exception(), "The Android pick failed");
        _state->Flow.PickFailed(ImportErrorText("io", CopyNeedsMb));
    }
    _state->Picking = false;
    // The import reads from the staging folder, so clearing has to wait until UseAndroidPick has
    // ended. It also happens after errors and cancelled picks.
    if (phone)
        phone->ClearStaging();
    _changed();
}

Task<> SetupPicks::UseAndroidPick(PickResult picked, bool files)
{
    _logger.LogInformation("Setup pick: {Name}, copy error {Error}", picked.DisplayName, picked.Error);
    _state->FromFiles = false;
    const bool hasAll = std::ranges::all_of(GameFolder::Required, [&](std::string_view name) {
        return std::ranges::find(picked.Copied, name) != picked.Copied.end();
    });
    if (picked.Error == "permission") {
        Fail(UiTemplates::BootPermission);
        co_return;
    }
    // A copy error is fatal only when a required file is missing from Copied. If all of them
    // arrived, the import goes on.
    if (picked.Error == "io" && !hasAll) {
        _state->Flow.PickFailed(ImportErrorText("io", CopyNeedsMb));
        co_return;
    }
    if (picked.Error == "space") {
        // The shift by 20 turns bytes into whole megabytes, rounded down. An installer of 52428800
        // bytes gives 50, and with CopyNeedsMb the text asks for 64. Without a known size, or for
        // other files, it asks for 14.
        const bool isInstaller = KindOf(picked.DisplayName) == PickKind::GogInstaller && picked.Bytes > 0;
        _state->Flow.PickFailed(
            ImportErrorText("space", (isInstaller ? static_cast<int>(picked.Bytes >> 20) : 0) + CopyNeedsMb));
        co_return;
    }

    std::vector<Path> copies;
    for (const auto& entry : std::filesystem::directory_iterator(picked.StagingDir)) {
        if (entry.is_regular_file())
            copies.push_back(entry.path());
    }
    // Reads the first copy, so it may only be called when there is one. The size test below comes
    // first for that reason.
    const auto isNamed = [&](std::string_view name) { return copies.front().filename() == name; };
    // A single file that isn't one of the game's own goes through UsePick like a pick on a
    // computer. A single game file is imported as an incomplete set, and its report names the
    // rest.
    if (copies.size() == 1 && std::ranges::none_of(GameFolder::Required, isNamed) &&
        !isNamed(GameFolder::ResourceConfig)) {
        co_await UsePick(copies.front()); // a zip or an installer
        co_return;
    }
    const ImportResult imported =
        co_await OnWorker([from = picked.StagingDir, to = Original(*_needs.Folders)](const std::stop_token& stop) {
            return GameFilesImport::FromFolder(from, to, stop);
        });
    if (!imported.Error.empty()) {
        _state->Flow.PickFailed(ImportErrorText(imported.Error, CopyNeedsMb));
        co_return;
    }
    Use(picked.DisplayName, Original(*_needs.Folders), imported.Report);
    // Use has just set this to false, so the real value must follow it.
    _state->FromFiles = files;
}

void SetupPicks::Fail(std::string_view key) const
{
    // Doesn't call _changed. UsePick and PickAndroidAsync do so when they end.
    _state->Flow.PickFailed(UiTemplates::Format(key));
}

std::string SetupPicks::CopyFailedText(const std::string& error, const Path& path) const
{
    // With an installed copy found on a computer, these two errors have texts of their own. Other
    // errors fall through to the general ones.
    if (!_state->Android() && !_state->Found.empty()) {
        if (error == "io")
            return UiTemplates::Format(UiTemplates::BootCopyErrorFound);
        if (error == "space")
            return UiTemplates::Format(UiTemplates::BootCopyFailedFound, {{"mb", CopyNeedsMb}});
    }
    if (_state->Android() && error == "space") {
        std::error_code unknown;
        const auto bytes = std::filesystem::file_size(path, unknown);
        // file_size gives a huge number on failure, so an unknown size counts as 0. A file of 30
        // MB leads to 44 in the text.
        return ImportErrorText(error, (unknown ? 0 : static_cast<int>(bytes >> 20)) + CopyNeedsMb);
    }
    return ImportErrorText(error, CopyNeedsMb);
}

std::string SetupPicks::ImportErrorText(const std::string& error, int megabytes) const
{
    if (error == "closed")
        return UiTemplates::Format(UiTemplates::BootNothingIsKept,
                                   {{"path", FolderEntries::TextOf(_needs.Folders->data)}});
    if (error == "corrupt-zip")
        return UiTemplates::Format(UiTemplates::BootZipDamaged);
    if (error == "too-large")
        return UiTemplates::Format(UiTemplates::BootZipTooLarge);
    if (error == "space")
        return UiTemplates::Format(_state->Android() ? UiTemplates::BootCopyFailed : UiTemplates::BootCopyFailedDesktop,
                                   {{"mb", megabytes}});
    // Takes "io" and any error not named above.
    return UiTemplates::Format(_state->Android() ? UiTemplates::BootCopyError : UiTemplates::BootCopyErrorDesktop);
}

} // namespace Quillmere
