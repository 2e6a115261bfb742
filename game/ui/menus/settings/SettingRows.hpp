#pragma once

#include "game/ui/menus/MenuRows.hpp"
#include "game/ui/menus/settings/SettingsEdit.hpp"

namespace Quillmere {

class FileDialog;
class IMenuSoundService;
class IResourceProviderService;
class KeyList;

/// Shows the settings of a page as rows. Each row reads and changes `edit`, and keeps nothing itself.
class SettingRows final : public std::enable_shared_from_this<SettingRows> {
public:
    struct Needs {
        std::shared_ptr<IResourceProviderService> Resources;
        std::shared_ptr<IMenuSoundService> Sounds;
        std::shared_ptr<FileDialog> Files;
        std::shared_ptr<KeyList> Keys;
        Path Data; // where the search for the old game begins
        Handler<> VisitMods;
    };
    SettingRows(std::shared_ptr<MenuRows> rows, std::shared_ptr<SettingsEdit> edit, Needs needs)
        : _rows(std::move(rows)), _edit(std::move(edit)), _needs(std::move(needs))
    {
    }

    /// Adds nothing for a choice with fewer than two possibilities.
    void Add(Ui::Element& page, const SettingItem& item);
    /// Adds an invisible row, by which BookFitting measures the room.
    Ui::ElementPtr AddProbe(Ui::Element& page);
    /// Adds a text that explains the setting under the pointer. `idle` is the key of its text at other times.
    void AddHint(Ui::Element& book, std::string_view idle);

private:
    struct LineOf {
        std::string Name;
        std::function<std::string()> Caption;
        std::function<int()> Icon;
        Handler<> Click;
        std::function<bool()> IsEnabled = {};
    };
    Ui::ElementPtr AddLine(Ui::Element& into, LineOf line);
    void AddChoice(Ui::Element& page, const SettingItem& item);
    void AddSlider(Ui::Element& page, const SettingItem& item);
    void AddPath(Ui::Element& page, const SettingItem& item);
    Ui::ElementPtr AddGroup(Ui::Element& page, const SettingItem& item);
    void Explain(Ui::Element& element, std::string_view hint);
    void Paint(Ui::Element& icon, const std::string& key) const;

    const std::shared_ptr<MenuRows> _rows;
    const std::shared_ptr<SettingsEdit> _edit;
    const Needs _needs;
    std::weak_ptr<Ui::Label> _hint;
};

} // namespace Quillmere
