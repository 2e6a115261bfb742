/*
 * Builds a template's entries and routes clicks, long presses, touches and navigation to the
 * screen's handler. Add makes an entry and connects its element, and Finish brings toggles and
 * widgets up to date. Changes are kept by action id in records that the entries share, so a setter
 * writes the record first and then has the entries redraw from it. Pointer clicks, touch taps and
 * widgets all end in Select or ActSecondary.
 */
#include "game/ui/framework/templates/TemplateEntries.hpp"

#include "game/audio/IMenuSoundService.hpp"
#include "game/ui/framework/IActionHandler.hpp"
#include "game/ui/framework/ICursorManager.hpp"
#include "game/ui/framework/input/TouchInputState.hpp"
#include "game/ui/framework/templates/PressFace.hpp"
#include "game/ui/framework/templates/TouchGestures.hpp"

namespace Quillmere {

namespace {
/// Makes a handler that does nothing when the entry has gone.
auto WhileThere(const std::shared_ptr<TemplateEntry>& entry, auto run)
{
    // The element keeps this handler and the entry owns the element, so a strong pointer here
    // would keep both alive for good. The lock holds the entry while `run` works, even if that
    // calls Clear.
    return [weak = std::weak_ptr(entry), run](auto&&... more) {
        if (const auto entry = weak.lock())
            run(*entry, more...);
    };
}
} // namespace

Rect TemplateEntries::Add(const UiElement& entry, Vec2 panel, Ui::Element& stage)
{
    using Faces = TemplateEntry::Faces;
    // The entry gets the record for its action id, which may already hold a gate or an icon from
    // before it was made. The reference into _entries is valid only until the next entry is added.
    const EntryPtr& made = _entries.emplace_back(std::make_shared<TemplateEntry>(
        entry, panel, ChangeOf(entry.ActionId), _tools, HitTestOnly ? Faces::HitTestOnly : Faces::Drawn));
    made->Refresh();
    Listen(made);
    stage.Add(made->Element);
    return made->AuthoredRect();
}

void TemplateEntries::Finish()
{
    RefreshToggles();
    RenewWidgets();
}

void TemplateEntries::Listen(const EntryPtr& entry)
{
    Ui::Element& element = *entry->Element;
    // ActSecondary doesn't look at the gate, so it is checked here, for the secondary button and
    // the long press alike.
    const auto secondary = WhileThere(entry, [this](TemplateEntry& entry, auto&&...) {
        if (entry.TakesClicks())
            ActSecondary(entry);
    });
    element.OnClick(WhileThere(entry, [this](TemplateEntry& entry, auto&&...) { Select(entry); }));
    element.OnClick(secondary, PointerButton::Secondary);
    element.On<Ui::PointerEnter>(WhileThere(entry, [this](TemplateEntry& entry, auto&&...) {
        _tools.Cursor->SelectSet(_cursorSet);
        _tools.Cursor->SetByIndex(entry.Entry.Cursor);
    }));
    element.On<Ui::PointerLeave>(
        WhileThere(entry, [this](TemplateEntry&, auto&&...) { _tools.Cursor->SetByIndex(-1); }));
    const bool isButton = entry->Entry.ElementType != ElementType::ClickArea;
    // The two flags are read at each press, so a screen may still change them after Add. Which of
    // them counts is fixed by the entry's type.
    TouchGestures::RegisterTouchLongPress(
        element, [=, this] { return isButton ? ButtonsTakeLongPress : TouchLongPressIsSecondary; }, secondary);
    if (isButton)
        PressFace::Register(
            element, WhileThere(entry, [](TemplateEntry& entry, bool isPressed) { entry.SetPressed(isPressed); }));
}

void TemplateEntries::Watch(const Ui::ElementPtr& documentRoot)
{
    // Turns a function on an entry into one on an action id. The entry is looked up when the hook
    // runs, and an id without an entry does nothing.
    const auto of = [this](auto run) {
        return [this, run](int actionId, auto... more) {
            if (const TemplateEntry* const entry = First(actionId))
                run(*entry, more...);
        };
    };
    // These hooks hold a bare `this` with no check that it is still there, unlike those of Listen,
    // so this object must outlive the root's handlers.
    TouchGestures::HotspotHooks hooks;
    hooks.ActionOf = [this](const Ui::Element& element) { return ActionOf(element); };
    // Asked at each touch, so TouchAsksFirst may be set after Watch.
    hooks.IsArmed = [this] { return TouchAsksFirst != nullptr; };
    hooks.Primary = of([this](const TemplateEntry& entry) { Select(entry); });
    hooks.Secondary = of([this](const TemplateEntry& entry) { ActSecondary(entry); });
    hooks.AsksFirst = [this](int actionId) { return TouchAsksFirst && TouchAsksFirst(actionId); };
    hooks.ShowWord = of([this](const TemplateEntry& entry, Vec2 panel) { ShowWord(entry, panel); });
    hooks.HideWord = [this] { _tools.Cursor->HideTouchWord(); };
    TouchGestures::RegisterTouchHotspotGesture(documentRoot, std::move(hooks));
    documentRoot->On<Ui::PointerDown>([this](Ui::PointerDown&) { _tools.Touch->OnPressStarted(); }, Ui::Phase::Down);
}

void TemplateEntries::Clear()
{
    _widgets.clear();
    _entries.clear();
    // Only InUse goes back to the template's value. For an optional bool, `{}` means no value, not
    // false.
    for (const auto& [id, change] : _changes)
        change->InUse = {};
}

// ---- Clicks and keys

void TemplateEntries::Select(const TemplateEntry& entry) const
{
    const UiElement& place = entry.Entry;
    // IsInUse must be set before the first click, because calling an empty std::function throws.
    // Touch is asked for the route only when the entry would take the click.
    if (!IsInUse() || !entry.TakesClicks() ||
        _tools.Touch->TakeSelectRoute(place.ActionId) == TouchInputState::Route::Swallow)
        return;
    // An entry with both sounds plays only the press sound.
    if (const auto sound = place.PressSound() ? place.PressSound() : place.ReleaseSound())
        _tools.Sound->Cue(*sound);
    if (Handler)
        Handler->PrimaryAction(place.ActionId);
    // The action may have switched any toggle, not just the one that was clicked.
    RefreshToggles();
}

void TemplateEntries::ActSecondary(const TemplateEntry& entry) const
{
    if (Handler && IsInUse())
        Forget(Handler->SecondaryAction(entry.Entry.ActionId), _logger);
}

void TemplateEntries::ShowWord(const TemplateEntry& entry, Vec2 panel) const
{
    // An entry without a cursor also hides the word, or that of the area before it would stay.
    if (entry.Entry.Cursor > 0)
        _tools.Cursor->ShowTouchWord(_cursorSet, entry.Entry.Cursor, panel);
    else
        _tools.Cursor->HideTouchWord();
}

void TemplateEntries::RenewWidgets()
{
    // Every SetState comes through here, so iterators into NavWidgets don't survive it.
    _widgets.clear();
    for (const EntryPtr& entry : _entries) {
        // The gate isn't asked: a gated entry keeps its widget, and Select turns its clicks down.
        if (!entry->IsNavigable())
            continue;
        _widgets.push_back({
            .Element = entry->Element,
            .Label = entry->Entry.Label.value_or(""),
            .CanonicalRect =
                [weak = std::weak_ptr(entry)] {
                    // The place is worked out at each call, so SetPlace needs no new widgets.
                    // After Clear, a copied widget gets an empty Rect.
                    const EntryPtr entry = weak.lock();
                    return entry ? entry->CurrentRect() : Rect();
                },
            .Primary = WhileThere(entry,
                                  [this](const TemplateEntry& entry) {
                                      // Watch does the same at a PointerDown. It has to come
                                      // before Select, which asks Touch for the route.
                                      _tools.Touch->OnPressStarted();
                                      Select(entry);
                                  }),
            .Secondary = WhileThere(entry, [this](const TemplateEntry& entry) { ActSecondary(entry); }),
            .ActionId = entry->Entry.ActionId,
        });
    }
}

// ---- By action ids

std::shared_ptr<TemplateEntry::Change>& TemplateEntries::ChangeOf(int actionId)
{
    // Creates the record even when no entry has the id yet. Entries keep a pointer to it, so
    // change its fields and never put another record in its place.
    auto& change = _changes[actionId];
    if (!change)
        change = std::make_shared<TemplateEntry::Change>();
    return change;
}

bool TemplateEntries::ForAll(int actionId, const std::function<void(TemplateEntry&)>& run) const
{
    bool hasOne = false;
    // `run` must not add or remove entries, as this loop is walking through them.
    for (const EntryPtr& entry : _entries) {
        if (entry->Entry.ActionId == actionId) {
            run(*entry);
            hasOne = true;
        }
    }
    return hasOne;
}

const TemplateEntry* TemplateEntries::First(int actionId) const
{
    const auto found = std::ranges::find(_entries, actionId, [](const EntryPtr& e) { return e->Entry.ActionId; });
    return found == _entries.end() ? nullptr : found->get();
}

std::optional<int> TemplateEntries::ActionOf(const Ui::Element& element) const
{
    // Searches entries of every type, so a button that takes clicks gives its id as well.
    const auto found = std::ranges::find_if(_entries, [&](const EntryPtr& e) { return e->Element.get() == &element; });
    if (found == _entries.end() || !(*found)->TakesClicks())
        return {};
    return (*found)->Entry.ActionId;
}

std::vector<int> TemplateEntries::ActionIds() const
{
    std::vector<int> ids;
    for (const EntryPtr& entry : _entries)
        ids.push_back(entry->Entry.ActionId);
    return ids;
}

bool TemplateEntries::SetState(int actionId, bool isVisible, bool isNavigable)
{
    // An unknown id leaves no record behind, in contrast to SetGate and SetIcon.
    if (!First(actionId))
        return false;
    // Has to be set before Show, whose Refresh reads it to choose the face.
    ChangeOf(actionId)->InUse = isNavigable;
    ForAll(actionId, [&](TemplateEntry& entry) {
        entry.Element->SetFocusable(isNavigable);
        entry.Element->SetPicking(isNavigable ? Ui::Picking::Position : Ui::Picking::Ignore);
        entry.Show(isVisible);
    });
    // Whether an entry has a widget depends on InUse, so the list is out of date now.
    RenewWidgets();
    return true;
}

bool TemplateEntries::SetGate(int actionId, bool isGated)
{
    // Stored even when the result is false, so a gate can be set before its entry is added.
    ChangeOf(actionId)->IsGated = isGated;
    return ForAll(actionId, [](TemplateEntry& entry) { entry.Refresh(); });
}

bool TemplateEntries::SetIcon(int actionId, std::optional<int> icon)
{
    ChangeOf(actionId)->Icon = icon;
    return ForAll(actionId, [](TemplateEntry& entry) { entry.ShowIcon(); });
}

bool TemplateEntries::SetHeld(int actionId, bool isHeld)
{
    const TemplateEntry* const entry = First(actionId);
    if (!entry || entry->Entry.Disabled != 0 || !entry->TakesClicks())
        return false;
    // One above the base is the pressed picture, as in FaceIcon: base 10 is held as 11. It starts
    // from the template's icon, so holding twice still gives 11. Letting go also drops an icon
    // that SetIcon has set.
    return SetIcon(actionId, isHeld ? std::optional(entry->Entry.IconBase + 1) : std::nullopt);
}

bool TemplateEntries::SetPlace(int actionId, const Rect& place)
{
    if (!First(actionId))
        return false;
    ChangeOf(actionId)->Place = place;
    return ForAll(actionId, [&](TemplateEntry& entry) { entry.PlaceAt(place); });
}

bool TemplateEntries::ClearPlace(int actionId)
{
    // True means that a place had been set, whether or not an entry has this id now.
    if (!std::exchange(ChangeOf(actionId)->Place, {}))
        return false;
    ForAll(actionId, [](TemplateEntry& entry) { entry.PlaceAt(entry.AuthoredRect()); });
    return true;
}

void TemplateEntries::RefreshToggles() const
{
    for (const EntryPtr& entry : _entries) {
        // Without a handler all toggles show as off.
        if (entry->Entry.ElementType == ElementType::Toggle)
            entry->SetOn(Handler && Handler->GetToggleState(entry->Entry.ActionId));
    }
}

} // namespace Quillmere
