#pragma once

#include "game/log/Logger.hpp"
#include "game/ui/framework/NavWidget.hpp"
#include "game/ui/framework/templates/TemplateEntry.hpp"

namespace Quillmere {

class IActionHandler;

/// All places of an old template on the stage, by their action ids. Places that share one change together; questions
/// are answered for the first. Functions that change something tell whether there was such a place.
class TemplateEntries {
public:
    TemplateEntries(TemplateTools tools, std::string cursorSet)
        : _tools(std::move(tools)), _cursorSet(std::move(cursorSet))
    {
    }

    IActionHandler* Handler = nullptr; // null: clicks can only be heard
    std::function<bool()> IsInUse;
    bool HitTestOnly = false;
    bool TouchLongPressIsSecondary = false, ButtonsTakeLongPress = false;
    std::function<bool(int)> TouchAsksFirst;

    /// Tells where the place came to lie.
    Rect Add(const UiElement& entry, Vec2 panel, Ui::Element& stage);
    /// To be called after the last `Add`.
    void Finish();
    /// Listens for touches of the whole screen.
    void Watch(const Ui::ElementPtr& documentRoot);
    /// Gates, icons and places that the screen has chosen stay.
    void Clear();

    const std::vector<NavWidget>& NavWidgets() const { return _widgets; }
    std::vector<int> ActionIds() const;
    /// Null when there is none.
    const TemplateEntry* First(int actionId) const;

    bool SetState(int actionId, bool isVisible, bool isNavigable);
    bool SetGate(int actionId, bool isGated);
    bool SetIcon(int actionId, std::optional<int> icon);
    bool SetHeld(int actionId, bool isHeld);
    bool SetPosition(int actionId, Vec2 corner);
    bool ClearPosition(int actionId);
    void RefreshToggles() const;

private:
    using EntryPtr = std::shared_ptr<TemplateEntry>;

    void Listen(const EntryPtr& entry);
    void Select(const TemplateEntry& entry) const;
    void ActSecondary(const TemplateEntry& entry) const;
    void ShowWord(const TemplateEntry& entry, Vec2 panel) const;
    void RenewWidgets();
    /// The action of a click area that takes clicks. None for any other element.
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
