#pragma once

#include "engine/base/Signal.hpp"
#include "game/ui/framework/files/FolderEntries.hpp"

#include <optional>

namespace Quillmere {

class EnhancedArt;
struct Folders;
class IInputLayerStack;
enum class NavDirection;

namespace Ui {
class Element;
class Panel;
} // namespace Ui

/// Lets the player choose a file or a folder of this computer. It stands above whatever is shown and takes all clicks
/// and keys until he has chosen or gone back.
class FileDialog {
public:
    enum class PickMode { Files, Folders, FilesAndFolders };

    struct Request {
        std::string Title;
        PickMode Mode = PickMode::FilesAndFolders;
        std::function<bool(const FolderEntry&)> Filter; // what is shown; empty: everything
        Path InitialPath;                               // empty: the player's home
        std::string InitialFileName;                    // chosen from the start, if it is there
        Handler<const Path&> Picked;
        Handler<> Cancelled;
    };

    struct Needs {
        std::shared_ptr<Ui::Panel> Panel;
        std::shared_ptr<EnhancedArt> Art;
        std::shared_ptr<IInputLayerStack> Layers;
        std::shared_ptr<Quillmere::Folders> Folders;
    };
    explicit FileDialog(Needs needs);
    FileDialog(const FileDialog&) = delete;
    ~FileDialog();

    /// Does nothing while the dialog is open already, and then `request` is never answered.
    void Pick(Request request);

    void PickZip(std::string title, Handler<const Path&> picked);
    void PickFolder(const Path& initial, std::string title, Handler<const Path&> picked);
    /// Shows the old game's main archive, and gives the folder that holds it.
    void PickGameArchiveFolder(const Path& initial, std::string title, Handler<const Path&> picked);

    bool IsOpen() const { return _request.has_value(); }
    /// Closes the dialog as if the player had gone back.
    void Cancel();

    static bool FilterZips(const FolderEntry& entry);
    static bool FilterGameFiles(const FolderEntry& entry);
    static bool FilterDirectoriesOnly(const FolderEntry& entry) { return entry.IsFolder; }

private:
    struct View;

    void Build();
    void ShowFolder(Path folder);
    void ShowPath();
    void Mark(std::optional<std::size_t> entry);
    void Activate();
    void Steer(NavDirection way);
    void Move(int rows);
    void Open(std::size_t entry);
    /// What "Select" gives now.
    std::optional<Path> Choice() const;
    void Accept();
    Request Close();
    std::shared_ptr<Ui::Element> MakeRow(std::size_t entry);

    const Needs _needs;
    std::optional<Request> _request; // while it is open
    Path _folder;
    std::vector<FolderEntry> _entries;
    std::optional<std::size_t> _marked;
    bool _isInUse = false; // a click has begun in the folder that is shown
    std::unique_ptr<View> _view;
};

} // namespace Quillmere
