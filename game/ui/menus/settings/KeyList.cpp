/*
 * Fills a page of the settings book with the rebindable keys under their headings, and runs the
 * wait that gives a slot a new key. A click on a row starts ChangeAsync, which marks the slot in
 * `_waiting` and refreshes the rows, so that the text made in AddSlot shows a prompt in place of
 * the key. A new key goes straight into the shared InputBindings, which is why SettingsEdit has to
 * put the old keys back if the player doesn't keep his changes. Rows remember slot numbers, so the
 * order of Slots() must not change while the page shows.
 */
#include "game/ui/menus/settings/KeyList.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/ui/Inert.hpp"
#include "engine/ui/Panel.hpp"
#include "engine/ui/widgets/ScrollView.hpp"
#include "game/log/Logger.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/input/InputLayerStack.hpp"
#include "game/ui/framework/input/KeyName.hpp"

namespace Quillmere {

namespace {

// The slot's own section wins over its group. A group other than "walk" or "combat" lands under
// the menus heading, so a new group needs a branch here.
std::string_view HeadingOf(const RebindSlot& slot)
{
    if (!slot.Section.empty())
        return slot.Section;
    return slot.Group == "walk"     ? UiTemplates::ControlsGroupWalk
           : slot.Group == "combat" ? UiTemplates::ControlsGroupCombat
                                    : UiTemplates::ControlsGroupMenus;
}

std::string ActionText(const RebindSlot& slot)
{
    const std::string action = slot.Letter.empty() ? UiTemplates::Format(slot.LabelKey)
                                                   : UiTemplates::Format(slot.LabelKey, {{"letter", slot.Letter}});
    return slot.Second ? UiTemplates::Format(UiTemplates::ControlsSecondKey, {{"action", action}}) : action;
}

} // namespace

void KeyList::AddTo(Ui::Element& page, std::string_view name)
{
    const auto view = std::make_shared<Ui::ScrollView>(std::string(name));
    view->SetClass("enhanced-book__keys");
    page.Add(view);
    const Ui::ElementPtr list = Ui::Box("enhanced-settings__list");
    view->Add(list);

    std::string_view heading;
    // A heading is written only where it differs from the one before, so slots of one heading must
    // stand together: walk, walk, combat gives two headings, but walk, combat, walk gives three.
    for (std::size_t i = 0; i < _keys->Slots().size(); i++) {
        const std::string_view own = HeadingOf(_keys->Slots()[i]);
        if (std::exchange(heading, own) != own)
            _rows->AddText(*list, "enhanced-book__heading", UiTemplates::Format(own));
        AddSlot(*list, i);
    }
    _rows->AddText(*list, "enhanced-settings__label", UiTemplates::Format(UiTemplates::ControlsSkipNote));
    _rows->Add(*list, {.Name = "controls-reset",
                       .Class = "enhanced-book__button",
                       .Caption = [] { return UiTemplates::Format(UiTemplates::ControlsReset); },
                       .Click = [keys = _keys] { keys->Reset(); }});
}

void KeyList::AddSlot(Ui::Element& list, std::size_t slot)
{
    const auto self = std::weak_ptr(std::static_pointer_cast<KeyList>(shared_from_this()));
    const RebindSlot& what = _keys->Slots()[slot];
    const auto row =
        _rows->Add(list, {.Name = "control-" + what.Id,
                          .Class = "enhanced-book__line",
                          .Caption = [text = ActionText(what)] { return text; },
                          .Click =
                              [self, slot] {
                                  if (const auto keys = self.lock())
                                      keys->Forget(keys->ChangeAsync(slot), Logger("EnhancedSettingsScreen"));
                              }});
    row->SetClass("enhanced-book__keyrow");
    const auto key = _rows->AddText(*row, "enhanced-book__key", "");
    key->SetName("key");
    // The caption above is fixed when the row is made. Only this key text follows `_waiting` and
    // the current binding, and it needs a Refresh to do so.
    _rows->OnRefresh([self, slot, key] {
        if (const auto keys = self.lock())
            key->SetText(keys->KeyText(keys->_keys->Slots()[slot], keys->_waiting == slot));
    });
}

std::string KeyList::KeyText(const RebindSlot& slot, bool isWaiting) const
{
    return isWaiting ? UiTemplates::Format(UiTemplates::ControlsPressAKey) : KeyName(*_devices, slot.Path());
}

std::string KeyList::ControlText(const RebindSlot& slot, bool isWaiting) const
{
    return UiTemplates::Format(UiTemplates::ControlsRow,
                               {{"action", ActionText(slot)}, {"key", KeyText(slot, isWaiting)}});
}

Task<> KeyList::ChangeAsync(std::size_t slot)
{
    // `what` is still used after the waits below, so the slots must stay in place until this task
    // ends.
    const RebindSlot& what = _keys->Slots()[slot];
    // Keeps the new key from doing anything else in this frame.
    Connection deaf = _rows->With().Layers->Push(ActionLayer{.Id = "new-key"});
    // A new source for this wait, since Stop() may have cancelled the last one.
    _stop = CancelSource();
    _waiting = slot;
    what.Action->Enable(false);
    _rows->Refresh();
    co_await Finally(
        [&]() -> Task<> {
            const auto path = co_await NextControl(what.MouseButton ? std::optional(Device::Mouse) : std::nullopt,
                                                   _devices, _stop.Token());
            if (path) // NextControl may give the usual key by another path
                _keys->Set(what,
                           _devices->Find(*path) == _devices->Find(what.DefaultPath()) ? what.DefaultPath() : *path);
        },
        [&] {
            // This stands in the cleanup so that a wait that is cancelled or fails doesn't leave
            // the action disabled and the row asking for a key.
            what.Action->Enable(true);
            _waiting.reset();
        });
    _rows->Refresh();
    // The layer must outlast the frame in which the key was pressed, or that press could also work
    // in the menu. The row is chosen again after that.
    co_await EndOfFrame();
    deaf.End();
    _rows->Choose("control-" + what.Id);
}

} // namespace Quillmere
