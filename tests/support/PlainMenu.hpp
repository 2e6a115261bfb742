#pragma once

#include "engine/scene/SceneObject.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/IFilePickerSource.hpp"
#include "game/ui/framework/ScreenBase.hpp"
#include "game/ui/framework/templates/AddScreen.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

#include <set>

namespace Quillmere {

/// Takes the place of the real menu behind an old screen template: it remembers what was used, and has something in its
/// lists. Derive a class for each screen, since screens are found by their class.
class PlainMenu : public ScreenBase, public IActionHandler, public IFilePickerSource {
public:
    template <class T>
    static void Add(Services& services, OldScreen template_)
    {
        AddScreen<T>(services, std::move(template_), [](T&, Services&) {});
    }

    UserInterfaceLoader& Template() const { return *Object().Find<UserInterfaceLoader>(); }

    std::vector<std::string> heard;                                      // "49", "secondary 49", "select 196: 3"
    std::set<int> on;                                                    // ids of the toggles that are switched on
    std::function<void()> onUse;                                         // may be empty
    std::map<int, std::vector<std::string>> items{{196, {}}, {197, {}}}; // the texts of each list
    std::map<int, int> chosen{{196, -1}, {197, -1}};

    void PrimaryAction(int id) override
    {
        heard.push_back(std::to_string(id));
        if (!on.insert(id).second)
            on.erase(id);
        if (onUse)
            onUse();
    }
    Task<> SecondaryAction(int id) override
    {
        heard.push_back(fmt::format("secondary {}", id));
        return {};
    }
    bool GetToggleState(int id) const override { return on.contains(id); }

    Rect GetPickerRect(int id) override { return id == 196 ? Rect{625, 294, 795, 462} : Rect{165, 294, 425, 462}; }
    int GetVisibleRows(int) override { return 5; }
    int GetItemCount(int id) override { return static_cast<int>(items[id].size()); }
    std::string GetItemLabel(int id, int index) override { return items[id].at(static_cast<std::size_t>(index)); }
    int GetSelectedIndex(int id) override { return chosen[id]; }
    void OnItemSelected(int id, int index) override
    {
        chosen[id] = index;
        heard.push_back(fmt::format("select {}: {}", id, index));
    }
    void OnItemActivated(int id, int index) override { heard.push_back(fmt::format("activate {}: {}", id, index)); }
};

} // namespace Quillmere
