/*
 * Builds the command buttons of a fight and keeps their names, pictures, keys and tip in step with
 * the model. Each button has a fixed usual command, by which Hover finds it, and a current one in
 * Now, which a click raises through the display's signals. Show replaces Now, Resize sets the
 * discs, and Hover and HideTip change _hovered. All four refresh the tip through ShowTip, which
 * reads only _hovered and the buttons.
 */
#include "game/combat/controls/hud/desktop/CommandButtons.hpp"

#include "engine/base/Text.hpp"
#include "game/ui/framework/ArchiveImage.hpp"
#include "game/ui/framework/input/GameActions.hpp"
#include "game/ui/framework/input/KeyName.hpp"

namespace Quillmere {

using namespace HudKit;

CommandButtons::CommandButtons(Ui::Element& parent, Ui::Element& root, const HudNeeds& needs, ICombatHud& hud)
    : Tip(Add<Ui::Label>(root, "ec-desk-tip", "ec-desk-tip")), _devices(needs.Hands), _keys(needs.Keys),
      _pictureOf(needs.ButtonImage)
{
    HideTip();
    const auto holder = Add(parent, "ec-desk-stones", "ec-desk-stones");
    for (std::size_t i = 0; i < _buttons.size(); i++) {
        // The handlers below keep this reference, which holds because the array lives inside an
        // object that can't be copied or moved.
        Button& button = _buttons[i];
        const CombatCommand command = CombatHudText::Stones[i].Command;
        button.UsualCommand = button.Now.Command = command;
        button.Root = Add(*holder, "ec-stone", fmt::format("ec-stone-{}", ToText(command)));
        button.Root->SetPicking(Ui::Picking::Position);
        button.Picture = AddImage(*button.Root, "ec-stone__disc", needs.Resources, "ec-stone-disc");
        if (command == CombatCommand::CharacterScreen)
            AddImage(*button.Picture, "ec-stone__satchel", needs.Resources, "ec-stone-satchel")->SetAddress(PackBag);
        button.Key = Add<Ui::Label>(*button.Root, "ec-stone__key", "ec-stone-key");
        button.Name = Add<Ui::Label>(*button.Root, "ec-stone__name", "ec-stone-name");
        Add(*button.Root, "ec-stone__warn", "ec-stone-warn");

        // Now is read at the time of the click, so the button gives the command that the last Show
        // put there.
        button.Root->OnClick([&hud, &button](Ui::Click&) { hud.StoneActivated.Raise(button.Now.Command); });
        OnOtherButton(*button.Root, [&hud, &button] { hud.StoneDescribed.Raise(button.Now.Command); });
        button.Root->On<Ui::PointerEnter>([this, command](Ui::PointerEnter&) { Hover(command, true); });
        button.Root->On<Ui::PointerLeave>([this, command](Ui::PointerLeave&) { Hover(command, false); });
    }
}

/// The key that a button has now: a language or the player may have changed it. Empty when its key does something else.
std::string CommandButtons::KeyText(char english) const
{
    const std::string& path = _keys->Hotkey(Lower(static_cast<char32_t>(english))).Path(0);
    const auto key = _devices->Find(path);
    // If the path leads to no key, nothing counts as a clash and the path alone decides the text.
    const auto isFor = [&](GameAction action) { return key && (*_keys)[action].Binds(*key); };
    return std::ranges::any_of(FightActions, isFor) ? "" : KeyName(*_devices, path);
}

void CommandButtons::Show(const CombatHudModel& model)
{
    for (std::size_t i = 0; i < _buttons.size(); i++) {
        Button& button = _buttons[i];
        const std::string key = KeyText(CombatHudText::Stones[i].Key);
        button.Key->SetText(key);
        // Without a key to tell, the label leaves the layout. Unset gives the decision back to the
        // styles.
        button.Key->Style().Display(key.empty() ? std::optional(Ui::Display::None) : Ui::Unset);
        button.Now = CombatHudText::ButtonFor(model, button.UsualCommand);
        button.Root->SetClass("ec-stone--off", button.Now.IsOff);
        button.Root->SetClass("ec-stone--warned", button.Now.IsWarned);
        button.Name->SetText(button.Now.Name);
        // An action without a picture leaves the button with the one it had.
        if (std::string picture = _pictureOf(button.Now.ActionId); !picture.empty())
            button.Picture->SetAddress(std::move(picture));
    }
    // The hovered button may have a new reason now, or none, so an open tip must be refreshed.
    ShowTip();
}

void CommandButtons::Resize(float disc)
{
    for (const Button& button : _buttons)
        button.Picture->Style().Width(Ui::Px(disc)).Height(Ui::Px(disc));
    ShowTip();
}

void CommandButtons::Hover(CombatCommand usualCommand, bool isOn)
{
    const auto button = std::ranges::find(_buttons, usualCommand, &Button::UsualCommand);
    if (button == _buttons.end())
        return;
    button->Root->SetClass("ec-stone--hover", isOn);
    // The pointer may enter the next button before it is reported to leave this one. A late leave
    // must not close the other button's tip, so it counts only for the button that is still
    // hovered.
    if (isOn)
        _hovered = &*button;
    else if (_hovered == &*button)
        _hovered = nullptr;
    ShowTip();
}

void CommandButtons::HideTip()
{
    _hovered = nullptr;
    ShowTip();
}

/// The tip stands between the two rows of buttons: above them lies the list of foes.
void CommandButtons::ShowTip()
{
    const bool isShown = _hovered && !_hovered->Now.Reason.empty();
    ShowIf(*Tip, isShown);
    if (!isShown)
        return;
    // The middle comes from the hovered button but the height from the last one, which is in the
    // lower row. With rows at 900 and 960, a button in either row gets its tip at 960. ToLocal
    // turns this into the coordinates of the tip's parent, which Left and Top need.
    const Vec2 place = Tip->Parent()->ToLocal({_hovered->Root->Bound().Centre().x, _buttons.back().Root->Bound().y});
    Tip->SetText(_hovered->Now.Reason);
    Tip->Style().Left(Ui::Px(place.x)).Top(Ui::Px(place.y));
}

} // namespace Quillmere
