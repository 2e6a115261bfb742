#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/framework/templates/TemplateEntry.hpp"

namespace Quillmere {

class IActionHandler;

/// All entries of an old template: buttons and click areas. Setters change all entries with the action id, and return
/// false when there is none.
class TemplateEntries {
public:
    TemplateEntries(TemplateTools tools, std::string cursorSet)
        : _tools(std::move(tools)), _cursorSet(std::move(cursorSet))
    {
    }

    IActionHandler* Handler = nullptr; // null: clicks only make their sound
    std::function<bool()> IsInUse;
    bool HitTestOnly = false; // the screen draws its buttons itself
    bool TouchLongPressIsSecondary = false, ButtonsTakeLongPress = false;
    std::function<bool(int)> TouchAsksFirst; // by action id: whether a first tap only shows what a click area is for

    /// Returns where the entry lies on the stage.
    Rect Add(const UiElement& entry, Vec2 panel, Ui::Element& stage);
    /// Call this after the last `Add`.
    void Finish();
    /// Listens to touches of the whole screen, for TouchAsksFirst.
    void Watch(const Ui::ElementPtr& documentRoot);
    /// Removes all entries. What SetGate, SetIcon and SetPlace have set stays for the next ones.
    void Clear();

    const std::vector<NavWidget>& NavWidgets() const { return _widgets; }
    std::vector<int> ActionIds() const;
    const TemplateEntry* First(int actionId) const;

    bool SetState(int actionId, bool isVisible, bool isNavigable);
    bool SetGate(int actionId, bool isGated); // a gated entry takes no clicks
    bool SetIcon(int actionId, std::optional<int> icon);
    bool SetHeld(int actionId, bool isHeld);
    bool SetPlace(int actionId, const Rect& place);
    bool ClearPlace(int actionId);
    void RefreshToggles() const;

private:
    using EntryPtr = std::shared_ptr<TemplateEntry>;

    void Listen(const EntryPtr& entry);
    void Select(const TemplateEntry& entry) const;
    void ActSecondary(const TemplateEntry& entry) const;
    void ShowWord(const TemplateEntry& entry, Vec2 panel) const;
    void RenewWidgets();
    /// The action id of a click area that takes clicks. None for any other element.
    std::optional<int> ActionOf(const Ui::Element& element) const;
    std::shared_ptr<TemplateEntry::Change>& ChangeOf(int actionId);
    bool ForAll(int actionId, const std::function<void(TemplateEntry&)>& run) const;

    const TemplateTools _tools;
    const std::string _cursorSet;
    const Logger _logger{"UserInterfaceLoader"};
    std::vector<EntryPtr> _entries;
    std::vector<NavWidget> _widgets;
    std::map<int, std::shared_ptr<TemplateEntry::Change>> _changes;
};

} // namespace Quillmere
