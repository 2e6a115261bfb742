#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/menus/SheetScreen.hpp"
#include "game/ui/menus/mods/ModsDraft.hpp"

namespace Quillmere {

class FileDialog;

/// Where the player orders his mods, switches them, installs and uninstalls them. They take part from the next start
/// on.
class ModsScreen final : public SheetScreen {
public:
    void Construct(std::shared_ptr<FileDialog> files) { _files = std::move(files); }

protected:
    Task<> OnBeforeShowAsync() override;
    void Write(Ui::Element& paper) override;
    void OnBeforeHide() override;

private:
    void AddMod(const ModsDraft::Entry& mod, bool isFirst, bool isLast);
    void AddExits(Ui::Element& paper);
    std::shared_ptr<Ui::Button> AddRow(Ui::Element& into, std::string name, std::function<std::string()> caption,
                                       Handler<> click, bool isEnabled = true);
    /// Shows a changed list. Keys go on at `chosen`, the button that the player has just used, or else at the mod.
    void Rebuild(const std::string& mod, const std::string& chosen);
    /// Has as much of the mod's name as its line has room for.
    std::string ModCaption(const std::string& id) const;
    std::string WithRestart(const std::string& text) const;

    void Uninstall(const std::string& id);
    void InstallFromFile();
    void Install(const Path& zip);
    void Save();

    std::shared_ptr<FileDialog> _files;
    const Logger _logger{"ModsScreen"};

    // Only while the screen shows
    std::optional<ModsDraft> _draft;
    // The part that scrolls
    std::shared_ptr<Ui::ScrollView> _view;
    Ui::ElementPtr _list; // lies in the view
    std::shared_ptr<Ui::Label> _error;
    bool _isPending = false;           // the next start will have other mods
    std::string _armed, _armedAtPress; // the mod that is uninstalled when its button is pressed once more
};

} // namespace Quillmere
