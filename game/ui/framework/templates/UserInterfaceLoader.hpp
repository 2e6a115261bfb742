#pragma once

#include "engine/base/Signal.hpp"
#include "engine/scene/Component.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/ui/framework/IInputLayerStack.hpp"
#include "game/ui/framework/IScreenPart.hpp"
#include "game/ui/framework/templates/InputFormRenderer.hpp"
#include "game/ui/framework/templates/ScreenFinder.hpp"
#include "game/ui/framework/templates/TemplateEntries.hpp"

namespace Quillmere {

class FilePicker;
class IFilePickerSource;

/// Builds the buttons, lists and fields of an old template each time its screen shows. The screen hears about clicks if
/// it is an IActionHandler, and fills the lists if it is an IFilePickerSource.
///
/// Entries are known by their action ids. If several have the same id, changes apply to all of them, and questions to
/// the first. A change returns false when no entry has the id.
class UserInterfaceLoader final : public Component, public IScreenPart {
public:
    UserInterfaceLoader(std::string screen, std::string cursorSet, std::shared_ptr<ScreenFinder> finder,
                        TemplateTools tools);

    bool NeedsButtons = true; // false: the screen shows without its template, too

    /// Takes the template of another screen, by the name of its class. Works only while this screen is hidden.
    void SetScreen(std::string screen);
    /// The screen's files in the old game. Throws when the old game can't be read.
    const ScreenFiles& Files() const { return _finder->FilesOf(_screen); }

    bool IsBuilt() const { return _isBuilt; }
    /// Whether keys and clicks reach the screen. They don't while it appears, nor once another screen is asked for.
    bool IsInUse() const;
    /// Returns the entries that keys can choose, after each build and each SetEntryState.
    Signal<const std::vector<NavWidget>&> Built;
    /// Raised when all entries have gone, with the screen or to be replaced.
    Signal<> Cleared;

    // ---- What the template says. Empty before it is loaded

    const UserInterface& Template() const { return _template; }
    Rect PanelRect() const;
    /// Where an entry lies, measured from the top left corner of PanelRect.
    std::optional<Rect> TryGetElementRect(int actionId) const;

    // ---- The entries that were built

    const std::vector<NavWidget>& CurrentNavWidgets() const { return _entries.NavWidgets(); }
    std::vector<int> AuthoredActionIds() const { return _entries.ActionIds(); }
    /// Where the template puts an entry on the CanonicalStage.
    std::optional<Rect> TryGetEntryRect(int actionId) const;
    std::optional<int> TryGetIconBase(int actionId) const;

    /// Lasts until the screen goes. Gates, icons and positions stay for its next showing.
    bool SetEntryState(int actionId, bool isVisible, bool isNavigable);
    /// A gated entry shows a blank button and takes no clicks.
    bool SetEntryGate(int actionId, bool isGated) { return _entries.SetGate(actionId, isGated); }
    /// Below 0: no icon. Unset: the template's icon.
    bool SetEntryIcon(int actionId, std::optional<int> icon) { return _entries.SetIcon(actionId, icon); }
    bool SetEntryHeld(int actionId, bool isHeld) { return _entries.SetHeld(actionId, isHeld); }
    bool SetEntryPlace(int actionId, const Rect& place) { return _entries.SetPlace(actionId, place); }
    bool ClearEntryPlace(int actionId) { return _entries.ClearPlace(actionId); }
    /// Replaces all entries until the next showing.
    void SetMenuEntries(std::vector<UiElement> entries);

    void RefreshToggles() const { _entries.RefreshToggles(); }
    void RefreshFilePicker(int actionId);
    /// Moves the selection in the list that was used last, up or down. False for other directions.
    bool TryMovePickerSelection(NavDirection direction) { return TryMovePickerSelection(direction, _activePicker); }
    bool TryMovePickerSelection(NavDirection direction, int actionId);

    void SetInputText(int field, std::string text) { _form.SetText(field, std::move(text)); }
    void SetInputSelection(int field, int start, int end) { _form.SetSelection(field, start, end); }
    void SetInputActive(int field, bool isActive) { _form.SetActive(field, isActive); }

    // ---- Habits of the entries

    /// The screen draws its buttons itself, from the next build on.
    void SetHitTestOnly(bool isOn) { _entries.HitTestOnly = isOn; }
    /// A long press on a click area counts as a right click.
    void SetTouchLongPressIsSecondary(bool isOn) { _entries.TouchLongPressIsSecondary = isOn; }
    /// A long press on a button counts as a right click.
    void SetButtonsTakeLongPress(bool isOn) { _entries.ButtonsTakeLongPress = isOn; }
    /// Where `asks` is true, a first tap only shows what a click area is for. Null: each tap acts at once.
    void SetTouchAsksFirst(std::function<bool(int actionId)> asks) { _entries.TouchAsksFirst = std::move(asks); }

    void Build() override;
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void BuildEntries();
    void Add(const UiElement& entry, Ui::Element& stage);
    void AddFilePicker(const UiElement& entry, Ui::Element& stage);
    Ui::ElementPtr Root() const;

    std::string _screen;
    const std::shared_ptr<ScreenFinder> _finder;
    const TemplateTools _tools;
    const Logger _logger{"UserInterfaceLoader"};
    UserInterface _template;
    TemplateEntries _entries;
    InputFormRenderer _form;
    IFilePickerSource* _pickerSource = nullptr;              // null: the screen fills no lists
    std::map<int, std::shared_ptr<FilePicker>> _filePickers; // by action id
    int _activePicker = -1;
    bool _isBuilt = false;
};

} // namespace Quillmere
