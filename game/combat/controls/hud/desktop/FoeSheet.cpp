/*
 * Shows either the list of foes or a card about one fighter, in the same sheet. Show chooses
 * between them for each model and calls ShowList, ShowFoe or ShowMember. The two kinds of card
 * share their labels and rows, so each must also clear or reset what the other may have left
 * there. List rows and letter discs carry their foe's slot in the element's data, and their
 * handlers read it back through FoeOf to raise the display's signals.
 */
#include "game/combat/controls/hud/desktop/FoeSheet.hpp"

#include "game/combat/controls/hud/CombatHudText.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

using namespace HudKit;
using Texts = UiTemplates;

/// The foe whom a row shows now. Rows are reused for other foes.
static EnemyIndex FoeOf(const Ui::Element& row)
{
    // Throws if the element has no slot in its data, so whatever fills a row must set that first.
    return std::any_cast<EnemyIndex>(row.data);
}

FoeSheet::Foe::Foe(Ui::Element& parent, ICombatHud& hud)
    : Root(Add(parent, "ec-desk-foe")), Letter(Add<Ui::Label>(*Root, "ec-letter")),
      Name(Add<Ui::Label>(*Root, "ec-desk-foe__name")), Note(Add<Ui::Label>(*Root, "ec-desk-foe__note"))
{
    Root->SetPicking(Ui::Picking::Position);
    // The handlers keep the element, not this object: a Foe is returned by value when a row is
    // made, so its own address may change.
    Root->On<Ui::PointerEnter>([&hud, row = Root.get()](Ui::PointerEnter&) { hud.FoeRowHovered.Raise(FoeOf(*row)); });
    // None tells listeners that no foe is pointed at any more.
    Root->On<Ui::PointerLeave>([&hud](Ui::PointerLeave&) { hud.FoeRowHovered.Raise({}); });
    Root->OnClick([&hud, row = Root.get()](Ui::Click&) { hud.FoeRowChosen.Raise(FoeOf(*row)); });
}

void FoeSheet::Foe::Show(const FoeRowModel& foe)
{
    Root->data = foe.Slot;
    Letter->SetText(std::string(1, foe.Letter));
    Name->SetText(foe.Name);
    // The first match wins, so the order is the priority. A foe who is both down and gone reads as
    // gone, and one with a hit chance of 60 who is also seen shows the 60 percent.
    Note->SetText(foe.RanOff       ? Texts::Format(Texts::HudRanOff)
                  : foe.Down       ? Texts::Format(Texts::HudDown)
                  : foe.AimPercent ? Texts::Percent(*foe.AimPercent)
                  : foe.Seen > 0   ? CombatHudText::Seen(foe.Seen)
                  : foe.Far        ? Texts::Format(Texts::HudFar)
                                   : std::string());
    Root->SetClass("ec-desk-foe--down", foe.Down);
    // A fallen foe loses the mark for being seen, though Seen may still be above 0.
    Root->SetClass("ec-desk-foe--seen", !foe.Down && foe.Seen > 0);
    Root->SetClass("ec-desk-foe--acting", foe.Acting);
}

FoeSheet::FoeSheet(Ui::Element& parent, const HudNeeds& needs, ICombatHud& hud)
    : Root(Add(parent, "ec-desk-foes", "ec-desk-foes"))
{
    Root->SetPicking(Ui::Picking::Position);
    const auto inner = Add(*Root, "ec-desk-slot__inner ec-desk-parchment", "ec-desk-foes-inner");
    SetArt(*inner, *needs.Art, "parchment");

    _list = Add(*inner, "ec-desk-card", "ec-desk-foelist");
    const auto head = Add(*_list, "ec-desk-row");
    Add<Ui::Label>(*head, "ec-desk-title")->SetText(Texts::Format(Texts::HudFoes));
    _count = Add<Ui::Label>(*head, "ec-desk-small", "ec-desk-foe-count");
    // Rows makes its elements through this function when it needs them, and Foe::Show fills them.
    _foes = Rows<Foe>(Add(*_list, "ec-desk-col", "ec-desk-foe-rows"), [&hud](Ui::Element& in) { return Foe(in, hud); });

    _card = Add(*inner, "ec-desk-card", "ec-desk-foecard");
    _discs = Rows<Line>(Add(*_card, "ec-desk-row", "ec-desk-foe-discs"), [&hud](Ui::Element& in) {
        Line disc(in, "ec-letter");
        disc.Root->SetPicking(Ui::Picking::Position);
        // Clicking a letter on one foe's card chooses another foe, by the same signal as a row of
        // the list.
        disc.Root->OnClick([&hud, row = disc.Root.get()](Ui::Click&) { hud.FoeRowChosen.Raise(FoeOf(*row)); });
        return disc;
    });
    _name = Add<Ui::Label>(*_card, "ec-desk-title", "ec-desk-foecard-name");
    _note = Add<Ui::Label>(*_card, "ec-desk-small", "ec-desk-foecard-note");
    _rowBox = Add(*_card, "ec-desk-foecard-rows", "ec-desk-foecard-rows");
    _rows = Rows<Pair>(_rowBox, [](Ui::Element& in) { return Pair(in, "ec-desk-foecard__row", "ec-desk-foecard"); });
    _kit = Rows<Pair>(Add(*_card, "ec-desk-foecard-kit", "ec-desk-foecard-kit"),
                      [](Ui::Element& in) { return Pair(in, "ec-desk-pair"); });
}

void FoeSheet::Show(const CombatHudModel& model)
{
    // With neither a member's card nor any foes, the sheet disappears.
    ShowIf(*Root, model.CardHero || !model.Foes.empty());
    // A CardFoe that matches none of the foes gives the end of the list, and the sheet falls back
    // to showing all of them.
    const auto chosen =
        std::ranges::find_if(model.Foes, [&](const FoeRowModel& foe) { return foe.Slot == model.CardFoe; });
    const bool showsCard = model.CardHero || chosen != model.Foes.end();
    ShowIf(*_list, !showsCard);
    ShowIf(*_card, showsCard);
    // A member's card comes before a foe's when the model asks for both. Only without it may
    // `chosen` be dereferenced, and then showsCard proves that it was found.
    if (model.CardHero)
        ShowMember(*model.CardHero);
    else if (showsCard)
        ShowFoe(model, *chosen);
    else
        ShowList(model);
}

void FoeSheet::ShowList(const CombatHudModel& model)
{
    // Counts the foes whose Down is false: five foes of whom two are down give 3.
    const auto living = std::ranges::count(model.Foes, false, &FoeRowModel::Down);
    _count->SetText(Texts::Format(Texts::HudFoeCount, {{"count", static_cast<int>(living)}}));
    _foes.Show(model.Foes, &Foe::Show);
}

void FoeSheet::ShowFoe(const CombatHudModel& model, const FoeRowModel& foe)
{
    // Every foe gets a disc, not just the one on the card, so the player can go from foe to foe
    // without the list.
    _discs.Show(model.Foes, [&](Line& disc, const FoeRowModel& one) {
        disc.Root->data = one.Slot;
        disc.Root->SetText(std::string(1, one.Letter));
        disc.Root->SetClass("ec-letter--chosen", one.Slot == foe.Slot);
    });
    _name->SetText(Texts::Format(Texts::HudJoin, {{"a", foe.Letter}, {"b", foe.Name}}));
    // One note at most: the hit chance comes first, then that the foe was inspected, then how many
    // see him. An empty text hides the line.
    SetOrHide(*_note, foe.AimPercent  ? Texts::Format(Texts::HudHitPercent, {{"n", *foe.AimPercent}})
                      : foe.Inspected ? Texts::Format(Texts::HudInspected)
                      : foe.Seen > 0  ? Texts::Format(Texts::EnhancedCombatSeen, {{"count", foe.Seen}})
                                      : std::string());
    _rowBox->SetClass("ec-desk-foecard-rows--member", false);
    _rows.Show(foe.Rows, [](Pair& row, const FoeStatRow& ability) {
        row.Set(ability.Label, ability.Value);
        // Rows are reused, so the class is set both ways for each value; otherwise a row could
        // keep the look of its last one.
        row.Value->SetClass("ec-desk-foecard__value--known", ability.Known);
    });
    // Foes have no kit here. The empty list removes what a member's card has left.
    _kit.Show(std::span<const KitItemModel>(), [](auto&, auto&) {});
}

void FoeSheet::ShowMember(const HeroCardModel& member)
{
    // An empty list takes away the letters of a foe's card, which make no sense for a member.
    _discs.Show(std::span<const FoeRowModel>(), [](auto&, auto&) {});
    _name->SetText(member.Name);
    // Two conditions are joined as "A · B". Without any, the text is empty and the line is hidden.
    SetOrHide(*_note, fmt::format("{}", fmt::join(member.Conditions, " · ")));
    _rowBox->SetClass("ec-desk-foecard-rows--member");
    _rows.Show(CombatHudText::Abilities(member), [](Pair& row, const CombatHudText::Value& ability) {
        row.Set(ability.Label, ability.Text);
        // All values of a member count as known, and a row last used for a foe may have lost the
        // class.
        row.Value->SetClass("ec-desk-foecard__value--known");
    });
    _kit.Show(CombatHudText::Kit(member),
              [](Pair& row, const KitItemModel& item) { row.Set(item.Name, CombatHudText::Condition(item)); });
}

} // namespace Quillmere
