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

/// Builds an old template on a screen's stage each time the screen shows. The screen's own component is told which
/// place was used, as its IActionHandler, and fills its lists, as its IFilePickerSource.
///
/// While it shows, the screen changes places by their action ids. Those that share one change together; questions are
/// answered for the first. What changes something is false when there is no such place.
class UserInterfaceLoader final : public Component, public IScreenPart {
public:
    UserInterfaceLoader(std::string screen, std::string cursorSet, std::shared_ptr<ScreenFinder> finder,
                        TemplateTools tools);

    /// For a screen that looks like another one: the name of that one. Only while it doesn't show.
    void SetScreen(std::string screen);
    /// The old files of the screen. Throws when the old game can't be read.
    const ScreenFiles& Files() const { return _finder->FilesOf(_screen); }

    bool IsBuilt() const { return _isBuilt; }
    /// False while the screen comes, and from the moment another one is asked for: no key and no click reaches it.
    bool IsInUse() const;
    /// The places that keys reach, after each build and whenever they have changed.
    Signal<const std::vector<NavWidget>&> Built;
    /// Raised when the screen has gone.
    Signal<> Cleared;

    // ---- What the template says. Empty before it is loaded

    const UserInterface& Template() const { return _template; }
    Rect PanelRect() const;
    /// Where a place lies in the panel, whether it was built or not.
    std::optional<Rect> TryGetElementRect(int actionId) const;

    // ---- What was built of it

    const std::vector<NavWidget>& CurrentNavWidgets() const { return _entries.NavWidgets(); }
    std::vector<int> AuthoredActionIds() const { return _entries.ActionIds(); }
    /// Where a place lies on the stage by the template.
    std::optional<Rect> TryGetEntryRect(int actionId) const;
    std::optional<int> TryGetIconBase(int actionId) const;

    /// Lasts until the screen goes. The other changes stay for its next showing, too.
    bool SetEntryState(int actionId, bool isVisible, bool isNavigable);
    /// A gated place shows a blank stone and takes no clicks.
    bool SetEntryGate(int actionId, bool isGated) { return _entries.SetGate(actionId, isGated); }
    /// An icon below 0 is none; unset is the template's own.
    bool SetEntryIcon(int actionId, std::optional<int> icon) { return _entries.SetIcon(actionId, icon); }
    bool SetEntryHeld(int actionId, bool isHeld) { return _entries.SetHeld(actionId, isHeld); }
    bool SetEntryPosition(int actionId, Vec2 corner) { return _entries.SetPosition(actionId, corner); }
    bool ClearEntryPosition(int actionId) { return _entries.ClearPosition(actionId); }
    /// Builds other places in their stead, until the next showing.
    Task<> SetMenuEntries(std::vector<UiElement> entries);

    void RefreshToggles() const { _entries.RefreshToggles(); }
    void RefreshFilePicker(int actionId);
    /// Moves within the list that was used last, for up and down, which lists take before the other places.
    bool TryMovePickerSelection(NavDirection direction) { return TryMovePickerSelection(direction, _activePicker); }
    bool TryMovePickerSelection(NavDirection direction, int actionId);

    void SetInputText(int field, std::string text) { _form.SetText(field, std::move(text)); }
    void SetInputSelection(int field, int start, int end) { _form.SetSelection(field, start, end); }
    void SetInputActive(int field, bool isActive) { _form.SetActive(field, isActive); }

    // ---- From the next build on

    /// The screen draws its buttons itself.
    void SetHitTestOnly(bool isOn) { _entries.HitTestOnly = isOn; }
    /// Holding a finger still on a place without a picture is the other button.
    void SetTouchLongPressIsSecondary(bool isOn) { _entries.TouchLongPressIsSecondary = isOn; }
    /// Holding a finger still on a button is the other button, too.
    void SetButtonsTakeLongPress(bool isOn) { _entries.ButtonsTakeLongPress = isOn; }
    /// A first tap on places for which `asks` is true only tells what they are for. May be null.
    void SetTouchAsksFirst(std::function<bool(int actionId)> asks) { _entries.TouchAsksFirst = std::move(asks); }

    Task<> WhenBuilt() override { return _built; }
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    Task<> ShowAsync(Ui::ElementPtr root);
    Task<> BuildAsync(Ui::ElementPtr root);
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
    int _activePicker = -1;                                  // the one that was used last
    bool _isBuilt = false;
    long _build = 0; // counts them: a newer one ends those that still wait
    Task<> _built;
};

} // namespace Quillmere
