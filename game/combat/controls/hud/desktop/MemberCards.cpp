/*
 * Keeps two cards built side by side and shows one of them for each model: the hero's, or the
 * party's list. The constructor creates the elements, and Show picks the card and fills just that
 * one, so the hidden card keeps its old contents until its next turn. Gear and Member fill the
 * repeated parts from their own small models.
 */
#include "game/combat/controls/hud/desktop/MemberCards.hpp"

#include "game/combat/controls/hud/CombatHudText.hpp"
#include "game/text/UiTemplates.hpp"

#include <boost/algorithm/string/replace.hpp>

namespace Quillmere {

using namespace HudKit;

MemberCards::MemberCards(Ui::Element& parent)
{
    _hero = Add(parent, "ec-desk-card", "ec-desk-hero");
    const auto head = Add(*_hero, "ec-desk-row");
    _name = Add<Ui::Label>(*head, "ec-desk-title", "ec-desk-hero-name");
    // Chips need a class of their own, so they get a factory. The party rows below have none and
    // are built from Member's constructor, which takes just the parent.
    _chips = Rows<Line>(Add(*head, "ec-desk-row", "ec-desk-hero-chips"),
                        [](Ui::Element& in) { return Line(in, "ec-desk-chip"); });
    const auto body = Add(*_hero, "ec-desk-row");
    const auto abilities = Add(*body, "ec-desk-col"), kit = Add(*body, "ec-desk-col");
    for (Pair& ability : _abilities)
        ability = Pair(*abilities, "ec-desk-pair");
    // Values in braces are evaluated from left to right, so the name and condition are added to
    // the column before the stats.
    _weapon = {Pair(*kit, "ec-desk-pair ec-desk-gear", "ec-desk-pair"),
               Add<Ui::Label>(*kit, "ec-desk-small", "ec-desk-weapon-stats")};
    _armour = {Pair(*kit, "ec-desk-pair ec-desk-gear", "ec-desk-pair"),
               Add<Ui::Label>(*kit, "ec-desk-small", "ec-desk-armour-stats")};

    _party = Add(parent, "ec-desk-card", "ec-desk-party");
    const auto title = Add(*_party, "ec-desk-row");
    Add<Ui::Label>(*title, "ec-desk-title", "ec-desk-party-title")
        ->SetText(UiTemplates::Format(UiTemplates::HudPartyTitle));
    Add<Ui::Label>(*title, "ec-desk-small")->SetText(UiTemplates::Format(UiTemplates::HudWatching));
    _members = Rows<Member>(Add(*_party, "ec-desk-col", "ec-desk-party-rows"));
}

void MemberCards::Show(const CombatHudModel& model)
{
    // The party also stands in when it is the player's turn but the model has no hero, so ShowHero
    // can rely on having one.
    const bool showsHero = !model.TheirTurn && model.Hero;
    ShowIf(*_hero, showsHero);
    ShowIf(*_party, !showsHero);
    if (showsHero)
        ShowHero(*model.Hero);
    else
        _members.Show(model.Party, &Member::Show);
}

void MemberCards::ShowHero(const HeroCardModel& hero)
{
    _name->SetText(hero.Name);
    _chips.Show(hero.Conditions, [](Line& chip, const std::string& condition) { chip.Root->SetText(condition); });
    const auto abilities = CombatHudText::Abilities(hero);
    // The text function decides how many abilities there are, and it must not give more than the
    // four pairs in `_abilities`, as the index isn't checked.
    for (std::size_t i = 0; i < abilities.size(); i++)
        _abilities[i].Set(abilities[i].Label, abilities[i].Text);
    _weapon.Show(hero.Weapon);
    _armour.Show(hero.Armour);
}

void MemberCards::Gear::Show(const std::optional<KitItemModel>& item)
{
    // The pair and the stats are separate children of the column, so both must be hidden when
    // nothing is worn or wielded.
    ShowIf(*Item.Root, item.has_value());
    ShowIf(*Stats, item.has_value());
    if (!item)
        return;
    Item.Set(item->Name, CombatHudText::Condition(*item));
    // Puts each stat on its own line: "a · b · c" becomes three lines. The copy leaves the model's
    // text unchanged.
    Stats->SetText(boost::replace_all_copy(item->Stats, " · ", "\n"));
}

MemberCards::Member::Member(Ui::Element& parent)
    : Root(Add(parent, "ec-desk-row")), Name(Add<Ui::Label>(*Root, "ec-desk-party__name"))
{
    const auto pool = Add(*Root, "ec-desk-pool");
    Stamina = Add(*pool, "ec-desk-pool__stamina");
    Health = Add(*pool, "ec-desk-pool__health");
    Value = Add<Ui::Label>(*Root, "ec-desk-party__value");
}

void MemberCards::Member::Show(const PartyCoinModel& member)
{
    const PortraitRing::Shares shares = SharesOf(member);
    Name->SetText(member.Name);
    // Shares are fractions of the bar, so 0.25 becomes a width of 25 percent.
    Stamina->Style().Width(Ui::Percent(static_cast<float>(shares.Stamina * 100)));
    Health->Style().Width(Ui::Percent(static_cast<float>(shares.Health * 100)));
    // A member who is down gets a word in place of the health numbers, though the bars are still
    // set from the shares.
    Value->SetText(member.State == RingVariant::Down ? UiTemplates::Format(UiTemplates::HudDown)
                                                     : CombatHudText::Of(member.Health, member.HealthMax));
}

} // namespace Quillmere
