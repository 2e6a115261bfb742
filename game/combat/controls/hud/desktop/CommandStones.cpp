/*
 * Builds the command buttons of a fight and refreshes them from the model. Each button keeps its
 * usual command in Place, while Now holds what it offers at the moment. Clicks raise Now's command
 * through the display's signals, and pointer events go to Hover, which sets _hovered. Show,
 * Resize, Hover and HideTip all refresh the tip through ShowTip.
 */
#include "game/combat/controls/hud/desktop/CommandStones.hpp"

#include "engine/base/Text.hpp"
#include "game/text/LanguagePacks.hpp"
#include "game/text/LetterHotkeys.hpp"
#include "game/ui/framework/ArchiveImage.hpp"

namespace Quillmere {

using namespace HudKit;

/// The letter on a button. Languages may have other keys than English.
static std::string KeyText(char english)
{
    const char32_t letter = Lower(static_cast<char32_t>(english));
    // If the language moves the letter, its new key is shown, otherwise the letter itself: 'c'
    // gives 'C', but 'K' if it was moved to 'k'.
    const char32_t key = Upper(LetterHotkeys::Moved(*LanguagePacks::Current(), letter).value_or(letter));
    // A moved key may lie outside ASCII, so it can take more than one byte.
    return Utf8({&key, 1});
}

CommandStones::CommandStones(Ui::Element& parent, Ui::Element& root, const HudNeeds& needs, ICombatHud& hud)
    : Tip(Add<Ui::Label>(root, "ec-desk-tip", "ec-desk-tip")), _pictureOf(needs.StoneImage)
{
    HideTip();
    const auto holder = Add(parent, "ec-desk-stones", "ec-desk-stones");
    for (std::size_t i = 0; i < _stones.size(); i++) {
        // The click handlers keep this reference, so the array must not move; the deleted copy
        // constructor sees to that.
        Stone& stone = _stones[i];
        const auto& [command, key] = CombatHudText::Stones[i];
        stone.Place = stone.Now.Command = command;
        stone.Root = Add(*holder, "ec-stone", fmt::format("ec-stone-{}", ToText(command)));
        stone.Root->SetPicking(Ui::Picking::Position);
        stone.Picture = AddImage(*stone.Root, "ec-stone__disc", needs.Resources, "ec-stone-disc");
        if (command == CombatCommand::CharacterScreen)
            AddImage(*stone.Picture, "ec-stone__satchel", needs.Resources, "ec-stone-satchel")->SetAddress(PackBag);
        // The key is written once, here. Show leaves it alone.
        Add<Ui::Label>(*stone.Root, "ec-stone__key", "ec-stone-key")->SetText(KeyText(key));
        stone.Name = Add<Ui::Label>(*stone.Root, "ec-stone__name", "ec-stone-name");
        Add(*stone.Root, "ec-stone__warn", "ec-stone-warn");

        // Reads the command when clicked, not when built, because Show may have replaced it.
        stone.Root->OnClick([&hud, &stone](Ui::Click&) { hud.StoneActivated.Raise(stone.Now.Command); });
        OnOtherButton(*stone.Root, [&hud, &stone] { hud.StoneDescribed.Raise(stone.Now.Command); });
        stone.Root->On<Ui::PointerEnter>([this, command](Ui::PointerEnter&) { Hover(command, true); });
        stone.Root->On<Ui::PointerLeave>([this, command](Ui::PointerLeave&) { Hover(command, false); });
    }
}

void CommandStones::Show(const CombatHudModel& model)
{
    for (Stone& stone : _stones) {
        stone.Now = CombatHudText::StoneFor(model, stone.Place);
        stone.Root->SetClass("ec-stone--off", stone.Now.IsOff);
        stone.Root->SetClass("ec-stone--warned", stone.Now.IsWarned);
        stone.Name->SetText(stone.Now.Name);
        // No picture for the action means that the old one stays.
        if (std::string picture = _pictureOf(stone.Now.ActionId); !picture.empty())
            stone.Picture->SetAddress(std::move(picture));
    }
    // An open tip may have to change its text or vanish with the new state.
    ShowTip();
}

void CommandStones::Resize(float disc)
{
    for (const Stone& stone : _stones)
        stone.Picture->Style().Width(Ui::Px(disc)).Height(Ui::Px(disc));
    ShowTip();
}

void CommandStones::Hover(CombatCommand place, bool isOn)
{
    // Searching by Place finds the button even while it offers another command.
    const auto stone = std::ranges::find(_stones, place, &Stone::Place);
    if (stone == _stones.end())
        return;
    stone->Root->SetClass("ec-stone--hover", isOn);
    // Entering one button may be reported before leaving another, so a leave clears _hovered only
    // if it still points at the button that was left.
    if (isOn)
        _hovered = &*stone;
    else if (_hovered == &*stone)
        _hovered = nullptr;
    ShowTip();
}

void CommandStones::HideTip()
{
    _hovered = nullptr;
    ShowTip();
}

/// The tip stands above the middle of its button.
void CommandStones::ShowTip()
{
    const bool isShown = _hovered && !_hovered->Now.Reason.empty();
    ShowIf(*Tip, isShown);
    if (!isShown)
        return;
    const Rect stone = _hovered->Root->Bound();
    // A button 60 wide at x 300 and y 900 gives the point (330, 900), then converted to the
    // coordinates of the tip's parent.
    const Vec2 place = Tip->Parent()->ToLocal({stone.Centre().x, stone.y});
    Tip->SetText(_hovered->Now.Reason);
    Tip->Style().Left(Ui::Px(place.x)).Top(Ui::Px(place.y));
}

} // namespace Quillmere
