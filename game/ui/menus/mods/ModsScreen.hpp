#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/menus/SheetScreen.hpp"
#include "game/ui/menus/mods/ModsDraft.hpp"

namespace Quillmere {

class FileDialog;

/// Lets the player sort, install and uninstall mods, and switch them on and off. Changes count from the next start on.
class ModsScreen final : public SheetScreen {
public:
    void Construct(std::shared_ptr<FileDialog> files) { _files = std::move(files); }

protected:
    void OnBeforeShow() override;
    void Write(Ui::Element& paper) override;
    void OnBeforeHide() override;

private:
    void AddMod(const ModsDraft::Entry& mod, bool isFirst, bool isLast);
    void AddExits(Ui::Element& paper);
    std::shared_ptr<Ui::Button> AddRow(Ui::Element& into, std::string name, std::function<std::string()> caption,
                                       Handler<> click, bool isEnabled = true);
    /// Shows the changed list. The focus goes to the button `chosen`, or to the mod if that button can't be used.
    void Rebuild(const std::string& mod, const std::string& chosen);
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
    std::shared_ptr<Ui::ScrollView> _view;
    Ui::ElementPtr _list;
    std::shared_ptr<Ui::Label> _error;
    bool _isPending = false; // the next start will have other mods
    // The mod that a second press uninstalls: now, and before the latest press
    std::string _armed, _armedAtPress;
};

} // namespace Quillmere
