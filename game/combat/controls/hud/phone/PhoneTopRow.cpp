/*
 * Fills the top row of the phone's fight screen from the model. The constructor makes the chip of
 * the acting fighter, the coins of the others, a label for those without room, and the sentence
 * with its note. Show updates the chip itself and leaves the rest to ShowOthers and ShowSentence,
 * which don't depend on each other. Nothing is remembered between calls but the elements and the
 * greatest number of coins.
 */
#include "game/combat/controls/hud/phone/PhoneTopRow.hpp"

#include "game/combat/controls/hud/CombatHudText.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere {

using namespace HudKit;
using Texts = UiTemplates;

PhoneTopRow::PhoneTopRow(Ui::Element& parent, const HudNeeds& needs) : _mostCoins(needs.Layout.MaxHeroCoins)
{
    const EnhancedCombatLayout& layout = needs.Layout;
    const float height = layout.PhoneTopRowPt;
    const auto row = Add(parent, "ec-phone-top", "ec-phone-top");
    row->Style().Height(Ui::Px(height));

    _chip = Add(*row, "ec-phone-chip", "ec-phone-hero-chip");
    _chip->SetPicking(Ui::Picking::Position);
    _chip->Style().Width(Ui::Px(layout.PhoneHeroChipWidthPt));
    _face = Coin(*_chip, "ec-phone-head", needs.Resources);
    SetSize(*_face.Root, height - 6, height - 6);
    const auto column = Add(*_chip, "ec-phone-col");
    _name = Add<Ui::Label>(*column, "ec-phone-strong", "ec-phone-hero-name");
    _name->Style().FontSize(Ui::Px(layout.PhoneHeadTextPt));
    _line = Add<Ui::Label>(*column, "ec-phone-tiny", "ec-phone-hero-line");

    // The function that builds a coin may run when Show first needs one, after the constructor has
    // returned. It therefore holds its own copies of the resources and the height instead of a
    // reference to needs.
    _others =
        Rows<Coin>(Add(*row, "ec-phone-row", "ec-phone-coins"), [pictures = needs.Resources, height](Ui::Element& in) {
            Coin coin(in, "ec-phone-coin", pictures);
            SetSize(*coin.Root, height, height);
            return coin;
        });
    _allies = Add<Ui::Label>(*row, "ec-phone-chip", "ec-phone-allies");
    _allies->Style().Width(Ui::Px(height));
    const auto sentence = Add(*row, "ec-phone-sentence", "ec-phone-sentence");
    _sentence = Add<Ui::Label>(*sentence, "ec-phone-strong", "ec-phone-sentence-text");
    _note = Add<Ui::Label>(*sentence, {}, "ec-phone-sentence-ends");
}

void PhoneTopRow::Show(const CombatHudModel& model)
{
    const auto& hero = model.Hero;
    _chip->SetClass("ec-phone-chip--theirs", model.TheirTurn);
    _face.Show(hero, model.TheirTurn ? RingVariant::Ready : RingVariant::Active);
    _name->SetText(hero ? hero->Name : std::string());
    // The numbers are for party members; a foe in the chip shows its name without them.
    SetOrHide(*_line, hero && !hero->IsFoe ? Texts::Format(Texts::HudChip, {{"health", hero->Health},
                                                                            {"max", hero->HealthMax},
                                                                            {"stamina", hero->Stamina},
                                                                            {"speed", hero->Speed}})
                                           : std::string());
    ShowOthers(model.Party);
    ShowSentence(model);
}

void PhoneTopRow::ShowOthers(const std::vector<PartyCoinModel>& party)
{
    std::vector<PartyCoinModel> others;
    // The active member already has the chip, so his coin is left out here. The others keep their
    // order.
    std::ranges::remove_copy(party, std::back_inserter(others), RingVariant::Active, &PartyCoinModel::State);
    const int places = std::max(_mostCoins - 1, 0); // the acting fighter has his own
    // Members beyond the places are counted in the label instead. With at most 5 coins there are 4
    // places; 6 others leave 2 over, the label says 2, and the list is cut to its first 4. As
    // places is never negative, more can't exceed the size, and the subtraction below can't wrap
    // around.
    const int more = std::max(static_cast<int>(others.size()) - places, 0);
    SetOrHide(*_allies, more > 0 ? Texts::Format(Texts::HudAllies, {{"n", more}}) : std::string());
    others.resize(others.size() - static_cast<std::size_t>(more));
    _others.Show(others, [](Coin& coin, const PartyCoinModel& member) { coin.Show(member); });
}

void PhoneTopRow::ShowSentence(const CombatHudModel& model)
{
    const auto& forecast = model.Forecast;
    _sentence->SetClass("ec-phone-theirs", model.TheirTurn);
    // The note has two uses: dim for the round and the hint, and in the style of a turn's end
    // beside a forecast. Both classes are set each time, so that switching between the two leaves
    // neither behind.
    _note->SetClass("ec-phone-dim", !forecast);
    _note->SetClass("ec-phone-ends", forecast.has_value());
    if (!forecast) {
        _sentence->SetText(model.Sentence);
        SetOrHide(*_note, CombatHudText::Join({CombatHudText::Round(model.Round),
                                               model.Waiting ? Texts::Format(Texts::HudTurnHint) : std::string()}));
        return;
    }
    const FoeRowModel* const target = CombatHudText::TargetOf(model);
    // With a forecast the sentence tells the chosen deed and its target. Without a target the
    // second part is empty.
    _sentence->SetText(
        CombatHudText::Join({CombatHudText::Verb(*forecast), target ? CombatHudText::Foe(*target) : ""}));
    SetOrHide(*_note, CombatHudText::EndsTurn(model));
}

} // namespace Quillmere
