/*
 * Fills the table of the camp and inn screens: a name, the pool of health and stamina, and the
 * rations for each active member. The headings are written once by the constructor, straight into
 * the layer. The rows have a layer of their own, which each refresh clears and builds anew from
 * the session. Text in both number columns is centred on the column's middle, so headings and
 * numbers line up.
 */
#include "game/locations/rest/RestPartyTableView.hpp"

#include "engine/ui/Inert.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/locations/CampPartyStats.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/party/Camp.hpp"
#include "game/text/UiStrings.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"

namespace Quillmere {

using namespace CampPartyStats;

/// Makes both headings smaller when they would touch.
static void FitHeadings(Ui::Label& left, Ui::Label& right)
{
    constexpr float gap = 20, smallest = 0.6f;
    constexpr float room = static_cast<float>(CentreX(1) - CentreX(0)) - gap;
    // Centred headings reach half their width towards each other, so together they take up the
    // mean of both widths. Widths of 300 and 500 need 150 + 250 = 400 between the centres, plus
    // the gap.
    const float mean = (left.Width(left.Text()) + right.Width(right.Text())) / 2;
    if (mean <= room)
        return;
    // Both shrink by the same factor to stay alike, but never below 0.6 of their size, even if
    // they still touch then.
    for (Ui::Label* const heading : {&left, &right})
        heading->Style().FontSize(Ui::Px(heading->Resolved().fontSize.Of(0) * std::max(smallest, room / mean)));
}

RestPartyTableView::RestPartyTableView(Ui::Element& layer, Needs needs)
    : _needs(std::move(needs)), _rows(Ui::Layer("camp_party"))
{
    layer.Add(_rows);
    const auto pool = Centred(UiStrings::Get(HealthStaminaLabelKey), 0, HeadingY);
    const auto rations = Centred(UiStrings::Get(RationsLabelKey), 1, HeadingY);
    for (const auto& heading : {pool, rations})
        layer.Add(heading);
    FitHeadings(*pool, *rations);
}

void RestPartyTableView::Refresh()
{
    _rows->Clear();
    int slot = 0;
    // The slot goes up even when `AddRow` adds nothing, so a character without stats leaves a gap
    // and the others keep their rows.
    for (const int character : _needs.Session->Marching.ActivePartyIndices)
        AddRow(slot++, character);
}

void RestPartyTableView::AddRow(int slot, int character)
{
    PartyMembers& party = _needs.Session->Party;
    if (!party.StatsOf(character))
        return;
    const int y = RowY(slot), current = party.EffectivePool(character), maximum = party.EffectivePoolMax(character);
    _rows->Add(Write(party.NameOf(character), NameX, y, NameColour(*party.ConditionsOf(character))));

    std::string words = HealthStaminaText(current, maximum);
    const auto pool = Centred(words, 0, y);
    if (CampOutlookRule::IsWounded(current, maximum)) {
        const std::string number = std::to_string(current);
        // Only the current value is coloured, and only where the text begins with it: "12 of 40"
        // would become "12" and " of 40". Text in another order stays in one colour.
        if (words.starts_with(number))
            pool->SetRuns({{.text = number, .color = Ink(WoundedTextColour)}, {.text = words.substr(number.size())}});
    }
    _rows->Add(pool);

    const RuntimeContainerPtr pack = _needs.Session->Containers.GetActorInventory(character);
    // `RationsFor` decides which kinds of object count, and the lambda tells it how many of a kind
    // are in this member's pack.
    const int rations = RationsFor([&](int object) { return InventoryQuery::CountByKind(pack.get(), object); });
    _rows->Add(Centred(std::to_string(rations), 1, y));
}

std::shared_ptr<Ui::Label> RestPartyTableView::Centred(std::string text, int column, int y) const
{
    constexpr int width = 800;
    // The box is far wider than its text and starts half its width left of the centre: a centre at
    // 500 gives a box from 100 to 900.
    const auto label = Write(std::move(text), CentreX(column) - width / 2, y, HealthyTextColour);
    label->Style().Width(Ui::Px(width)).TextAnchor(Ui::TextAnchor::Down::Top, Ui::TextAnchor::Across::Center);
    return label;
}

std::shared_ptr<Ui::Label> RestPartyTableView::Write(std::string text, int x, int y, int pen) const
{
    const auto label = _needs.Letters->Write(std::move(text));
    PlaceAt(*label, static_cast<float>(x), static_cast<float>(y)).Color(Ink(pen));
    return label;
}

Rgba RestPartyTableView::Ink(int pen) const
{
    return PaletteColors::ResolvePen(_needs.Pens.get(), pen, Black);
}

} // namespace Quillmere
