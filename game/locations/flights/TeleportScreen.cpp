/*
 * Lets the player choose a temple on the map, shows the fare to the one under the pointer, and
 * plays the flight. AskAsync puts the screen up and waits for the choice, which PrimaryAction sets
 * and OnDisable cancels. Choosing doesn't close the screen, so its user can still call FlyAsync,
 * and has to call CloseAsync in the end. What is drawn follows from the offer and the hovered
 * temple alone.
 */
#include "game/locations/flights/TeleportScreen.hpp"

#include "engine/base/Numbers.hpp"
#include "engine/tasks/Finally.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/rules/TeleportCost.hpp"
#include "game/locations/rules/TeleportMenu.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/trade/MoneyFormatter.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"
#include "game/ui/framework/templates/UserInterfaceLoader.hpp"

namespace Quillmere {

using namespace TeleportMenu;

// Temples count from 1, so 0 is free to mean that none is pointed at, and that the player
// declined.
constexpr int Nowhere = 0;

Task<int> TeleportScreen::AskAsync(Offer offer)
{
    _offer = std::move(offer);
    _hovered = Nowhere;
    // The offer is stored and the question asked before the screen is pushed, because Draw reads
    // the offer and a click answers the question.
    const Task<int> choice = _choice.Ask();
    co_await _needs.Navigator->Push(Self());
    co_return co_await choice;
}

Task<> TeleportScreen::CloseAsync()
{
    return _needs.Navigator->Close(*this);
}

void TeleportScreen::BuildWhileHidden()
{
    _map = std::make_shared<FlightMap>(*Stage(), FlightArt::Load(*_needs.Files), _needs.Letters);
    for (const NavWidget& place : OldTemplate().CurrentNavWidgets()) {
        const int temple = TempleForAction(place.ActionId);
        if (temple == Nowhere || !place.Element)
            continue;
        place.Element->On<Ui::PointerEnter>([=, this](Ui::PointerEnter&) { Hover(temple); });
        place.Element->On<Ui::PointerLeave>([this](Ui::PointerLeave&) { Hover(Nowhere); });
    }
    Draw();
}

void TeleportScreen::OnDisable()
{
    // An AskAsync that still waits would otherwise never end once the screen is gone. Without the
    // map, Draw and FlyAsync do nothing.
    _choice.Cancel();
    _map = nullptr;
}

FlightMap::Temple TeleportScreen::Find(int temple) const
{
    const auto& places = OldTemplate();
    const auto& entries = places.Template().MenuEntries;
    const auto entry = std::ranges::find(entries, ActionIdForTemple(temple), &UiElement::ActionId);
    // A temple that the template doesn't know gets an empty place and an empty name.
    return {
        .Number = temple,
        .Pin = places.TryGetEntryRect(ActionIdForTemple(temple)).value_or(Rect()),
        .Name = entry == entries.end() ? "" : entry->Label.value_or(""),
    };
}

std::int64_t TeleportScreen::FareTo(int temple) const
{
    // Pins have fractions of a pixel, while the price is reckoned from whole numbers, so each
    // corner is rounded first.
    const Rect from = Find(_offer.From).Pin, to = Find(temple).Pin;
    return TeleportCost::PriceCanonical(RoundEven<int>(from.x), RoundEven<int>(from.y), RoundEven<int>(to.x),
                                        RoundEven<int>(to.y), _offer.BaseFare, _offer.FarePerUnit);
}

void TeleportScreen::Hover(int temple)
{
    if (_choice.IsSet())
        return; // where the flight goes is seen until the party is there
    // A temple that isn't offered counts as none, so no fare is shown for it. The map is drawn
    // again only when the result changes.
    const int shown = std::ranges::count(_offer.To, temple) ? temple : Nowhere;
    if (std::exchange(_hovered, shown) != shown)
        Draw();
}

void TeleportScreen::Draw()
{
    if (!_map)
        return;
    std::vector<FlightMap::Temple> offered;
    for (const int temple : _offer.To)
        offered.push_back(Find(temple));
    const auto to = std::ranges::find(offered, _hovered, &FlightMap::Temple::Number);
    if (to == offered.end())
        return _map->Show(Find(_offer.From), offered, nullptr, "");
    // The fare has 64 bits but is formatted as an int. One that is too large is shown as
    // 2147483647 instead of wrapping round to a wrong number.
    const auto fare = std::min<std::int64_t>(FareTo(_hovered), std::numeric_limits<int>::max());
    _map->Show(Find(_offer.From), offered, &*to,
               MoneyFormatter::Format(static_cast<int>(fare), CurrencyStyle::TeleportQuote));
}

Task<> TeleportScreen::FlyAsync(int temple)
{
    constexpr int wind = 12;
    // This copy keeps the map alive during the flight, even if OnDisable lets go of it meanwhile.
    const auto map = _map;
    if (!map)
        co_return;
    _needs.Sounds->Cue(wind);
    co_await Finally([&] { return map->FlyAsync(Find(_offer.From).Pin, Find(temple).Pin, Left()); },
                     [this] { _needs.Sounds->StopCue(wind); });
}

void TeleportScreen::PrimaryAction(int actionId)
{
    if (actionId == CancelActionId)
        _choice.Set(Nowhere);
    else if (const int temple = TempleForAction(actionId); std::ranges::count(_offer.To, temple))
        _choice.Set(temple);
}

Task<> TeleportScreen::SecondaryAction(int actionId)
{
    constexpr int help = 1300067;
    // Has to be set before the dialogue is shown, so that it can tell the button for leaving (0)
    // from a temple (1).
    _needs.Session->Story.SetGlobalValue(GlobalKeys::DialogSubject, actionId == CancelActionId ? 0 : 1);
    co_await _needs.Dialogs->ShowById(help, Left());
}

} // namespace Quillmere
