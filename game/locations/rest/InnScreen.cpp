/*
 * Shows a night at an inn: a framed panel with the sundial, the party's table and its gold.
 * Opening stores the hour of waking and pushes the screen; building it creates the views and then
 * fills them through the same refresh that later callers use. The views live in one optional,
 * which is empty until the screen is built and again after it is disabled, so both updating
 * methods check it first. The time, the gold and the party's values are read from the session at
 * each refresh.
 */
#include "game/locations/rest/InnScreen.hpp"

#include "engine/ui/Inert.hpp"
#include "game/assets/PaletteColors.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/locations/CaptionedLine.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/rules/trade/MoneyFormatter.hpp"
#include "game/text/UiStrings.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/SpriteBackground.hpp"
#include "game/ui/framework/letters/GameFontText.hpp"

namespace Quillmere {

Task<> InnScreen::OpenAsync(int wakeHour)
{
    // Must be set before the push, since building the screen refreshes the dial, which highlights
    // this hour.
    _wakeHour = wakeHour;
    return _needs.Navigator->PushOver(Self());
}

Task<> InnScreen::CloseAsync()
{
    return _needs.Navigator->Close(*this);
}

static Ui::ElementPtr AddBox(Ui::Element& to, const Rect& place)
{
    const auto box = Ui::Inert();
    PlaceAt(*box, place);
    to.Add(box);
    return box;
}

// Draws a raised or sunken edge from four boxes. The left and top lines lie inside `frame`, the
// right and bottom ones just beyond it. So the bottom line is 5 longer: for the outer frame it
// runs from 55 to 1545, below the right line at 1540 to 1545.
static void AddEdges(Ui::Element& to, const Rect& frame, Rgba dark, Rgba light)
{
    constexpr float line = 5;
    const auto fill = [&](const Rect& place, Rgba color) { AddBox(to, place)->Style().BackgroundColor(color); };
    fill({frame.x, frame.y, line, frame.height}, dark);
    fill({frame.x, frame.Bottom(), frame.width + line, line}, dark);
    fill({frame.x, frame.y, frame.width, line}, light);
    fill({frame.Right(), frame.y, line, frame.height}, light);
}

void InnScreen::BuildWhileHidden()
{
    constexpr Rect panel{65, 66, 1465, 606}, inner{60, 60, 1475, 606}, outer{55, 54, 1485, 618};
    const RestArt art = RestArt::Load(*_needs.Files, "INVENTOR.PAL", "InnScreen");
    const Ui::ElementPtr stage = Stage();
    const Ui::ElementPtr picture = AddBox(*stage, panel);
    picture->SetName("OrvInnPanel");
    // The picture covers the whole old screen, so it is moved back by the panel's corner; the
    // panel then shows the part that belongs at its place.
    if (art.Picture)
        SpriteBackground::SetOldScreen(*picture, *art.Picture, {-panel.x, -panel.y});
    const auto ink = [&](int pen, Rgba fallback) { return PaletteColors::ResolvePen(art.Pens.get(), pen, fallback); };
    AddEdges(*stage, inner, ink(145, Black), ink(21, White));
    AddEdges(*stage, outer, ink(28, Black), ink(16, White));
    _showing.emplace(Showing{
        .Dial = RestDialView(*stage, art),
        .Party = RestPartyTableView(*stage, {.Session = _needs.Session, .Letters = _needs.Letters, .Pens = art.Pens}),
        .Purse = AddPurse(*stage, art.Pens.get()),
    });
    // The purse is still an empty label here, and the dial has neither pictures on its stones nor
    // a shadow.
    Refresh();
}

// Returns only the amount, because the caption never changes while `Refresh` rewrites the amount.
std::shared_ptr<Ui::Label> InnScreen::AddPurse(Ui::Element& stage, const PaletteResource* pens) const
{
    constexpr float y = 534, captionX = 695, amountX = 995;
    constexpr int ink = 0;
    const auto caption = _needs.Letters->Write(UiStrings::Get("base:uistring:money.party_gold_label")),
               amount = _needs.Letters->Write("", "OrvInnPurse");
    for (const auto& label : {caption, amount})
        label->Style().Color(PaletteColors::ResolvePen(pens, ink, Black));
    stage.Add(CaptionedLine({captionX, y}, amountX, caption, amount));
    return amount;
}

void InnScreen::Refresh()
{
    if (!_showing)
        return;
    const GameClock& clock = _needs.Session->Clock;
    _showing->Dial.ShowHours({.Now = clock.HourOfDay(), .Highlighted = _wakeHour});
    // The clock counts on over the days, and the remainder is the time within the present day.
    _showing->Dial.ShowTime(static_cast<int>(clock.Ticks() % GameTime::UnitsPerDay));
    _showing->Party.Refresh();
    _showing->Purse->SetText(MoneyFormatter::Format(_needs.Session->Progress.PartyGold, CurrencyStyle::GoldAndSilver));
}

void InnScreen::ShowHand(int ticksOfDay)
{
    if (_showing)
        _showing->Dial.ShowTime(ticksOfDay);
}

} // namespace Quillmere
