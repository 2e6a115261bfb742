/*
 * Shows a party member's picture, abilities, conditions and gear on a sheet that starts hidden.
 * Whether the player wants the sheet is kept in _isOpen, apart from whether it can be seen now:
 * Toggle and Close set the wish, and both end in Show, which combines it with the current actor.
 */
#include "game/combat/controls/hud/phone/PhoneSheet.hpp"

#include "game/combat/controls/hud/CombatHudText.hpp"
#include "game/text/UiTemplates.hpp"
#include "game/ui/framework/ArchiveImage.hpp"

namespace Quillmere {

using namespace HudKit;

PhoneSheet::Gear::Gear(Ui::Element& parent)
    : Root(Add(parent, "ec-phone-col")), Name(Add<Ui::Label>(*Root, "ec-phone-strong")),
      Stats(Add<Ui::Label>(*Root, "ec-phone-sheet__line"))
{
}

PhoneSheet::PhoneSheet(Ui::Element& parent, const HudNeeds& needs)
{
    const EnhancedCombatLayout& layout = needs.Layout;
    _sheet = Add(parent, "ec-phone-sheet", "ec-phone-sheet");
    _sheet->SetPicking(Ui::Picking::Position);
    _sheet->Style()
        .Top(Ui::Px(layout.PhoneTopRowPt + layout.PhoneGapPt / 2))
        .MaxWidth(Ui::Px(layout.PhoneSheetWidthPt))
        .FontSize(Ui::Px(layout.PhoneSheetTextPt));
    SetArt(*_sheet, *needs.Art, "parchment");
    const auto row = Add(*_sheet, "ec-phone-row");
    _head = AddImage(*row, "ec-phone-sheet__head", needs.Resources, "ec-phone-sheet-head");
    SetSize(*_head, layout.PhoneSheetHeadPt, layout.PhoneSheetHeadPt);
    const auto body = Add(*row, "ec-phone-col", "ec-phone-sheet-body");
    const auto abilities = Add(*body, "ec-phone-sheet__stats");
    for (Pair& ability : _abilities) {
        ability = Pair(*abilities, "ec-phone-pair");
        ability.Label->SetClass("ec-phone-dim");
        ability.Label->Style().MinWidth(Ui::Px(layout.PhoneSheetLabelPt));
        ability.Value->SetClass("ec-phone-strong");
    }
    _conditions = Add<Ui::Label>(*body, "ec-phone-sheet__line", "ec-phone-sheet-conditions");
    _kit = Rows<Gear>(body);
    ShowIf(*_sheet, false);
}

void PhoneSheet::Toggle(const std::optional<HeroCardModel>& actor)
{
    // Each call turns the wish around, but opening also needs a party member. An open sheet closes
    // whoever acts: with _isOpen true, the first operand already makes the result false.
    _isOpen = !_isOpen && actor && !actor->IsFoe;
    Show(actor);
}

void PhoneSheet::Close()
{
    _isOpen = false;
    Show({});
}

void PhoneSheet::Show(const std::optional<HeroCardModel>& hero)
{
    // A foe's turn hides the sheet without clearing _isOpen, so it comes back when Show next gets
    // a party member.
    const bool isShown = _isOpen && hero && !hero->IsFoe;
    ShowIf(*_sheet, isShown);
    if (!isShown)
        return;
    // A negative HeadId means that there is no picture; the empty address then replaces that of
    // the hero before.
    _head->SetAddress(hero->HeadId >= 0 ? fmt::format("HEADS.BMX#{}", hero->HeadId) : std::string());
    const auto abilities = CombatHudText::Abilities(*hero);
    // _abilities has room for four pairs, so CombatHudText::Abilities must not give more than
    // that.
    for (std::size_t i = 0; i < abilities.size(); i++)
        _abilities[i].Set(abilities[i].Label, abilities[i].Text);
    _conditions->SetText(hero->Conditions.empty() ? UiTemplates::Format(UiTemplates::HudNoConditions)
                                                  : fmt::format("{}", fmt::join(hero->Conditions, ", ")));
    _kit.Show(CombatHudText::Kit(*hero), [](Gear& gear, const KitItemModel& item) {
        gear.Name->SetText(CombatHudText::Join({item.Name, CombatHudText::Condition(item)}));
        SetOrHide(*gear.Stats, item.Stats);
    });
}

} // namespace Quillmere
