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

/// Lets the player choose a file or a folder of this computer. The open dialog takes all clicks and keys.
class FileDialog {
public:
    enum class PickMode { Files, Folders, FilesAndFolders };

    struct Request {
        std::string Title;
        PickMode Mode = PickMode::FilesAndFolders;
        std::function<bool(const FolderEntry&)> Filter; // which entries are shown; empty: all
        Path InitialPath;                               // empty: where the player looked last, at first his home folder
        std::string InitialFileName;                    // marked at first, if it is there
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

    /// A request is ignored, and never answered, while the dialog is open already.
    void Pick(Request request);

    void PickZip(std::string title, Handler<const Path&> picked);
    void PickFolder(const Path& initial, std::string title, Handler<const Path&> picked);
    /// The player chooses the old game's main archive, and `picked` gets the folder that holds it.
    void PickGameArchiveFolder(const Path& initial, std::string title, Handler<const Path&> picked);

    bool IsOpen() const { return _request.has_value(); }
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
    std::optional<Path> Choice() const;
    void Accept();
    Request Close();
    std::shared_ptr<Ui::Element> MakeRow(std::size_t entry);

    const Needs _needs;
    std::optional<Request> _request; // none while the dialog is closed
    Path _folder;
    std::vector<FolderEntry> _entries;
    std::optional<std::size_t> _marked;
    bool _isInUse = false; // the player has clicked in this folder
    std::unique_ptr<View> _view;
};

} // namespace Quillmere
