/*
 * Sells the party nights at an inn, one after another. RunAsync brings the shop's price up to
 * date, swaps the room for the inn screen in darkness and puts the room back at the end. StayAsync
 * repeats offer, sleep and payment, and stops when the offer falls through, the party is down, a
 * night did harm or nobody needs more rest. OfferAsync hands the terms to the dialogue through
 * story values, and SleepAsync moves the clock hand as the hours pass.
 */
#include "game/locations/services/InnService.hpp"

#include "engine/tasks/Finally.hpp"
#include "engine/tasks/Wait.hpp"
#include "game/core/session/GameClock.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/rest/InnScreen.hpp"
#include "game/locations/rest/PartyRest.hpp"
#include "game/log/Logger.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/locations/GdsSceneRules.hpp"
#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/party/UpkeepEngine.hpp"
#include "game/rules/trade/InnStay.hpp"
#include "game/ui/framework/IScreenFade.hpp"

namespace Quillmere {

Task<> InnService::RunAsync(std::shared_ptr<ILocationPlace> place)
{
    const auto inn = place->Prices();
    if (!inn) {
        Logger::For<InnService>().LogWarning("Inn hotspot with no container shop block.");
        co_return;
    }
    // The shop is written, and its change announced, only when the story's price differs from the
    // one it holds.
    if (const auto price = StoryPriceAt(place->Scene()); price && *price != inn->Shop->InnCostPerNight) {
        *inn->Shop = inn->Shop->WithInnCostPerNight(*price);
        inn->Changed();
    }
    // The shop keeps its price in crowns; from here on it is in groats, like the party's gold.
    const int price = inn->Shop->InnCostPerNight * MoneyFormatter::GroatsPerCrown, wakeHour = inn->Shop->InnRestHours;
    const DarknessPtr coming = co_await _needs.Fade->FadeOutAsync();
    // A visit cancelled during the fade ends here, before the inn screen is opened, so there is
    // nothing to close.
    place->Left().ThrowIfCancelled();
    place->Cover();
    co_await Finally(
        [&]() -> Task<> {
            co_await _needs.Screen->OpenAsync(wakeHour);
            co_await coming->LiftAsync();
            co_await StayAsync(price, wakeHour, place->Left());
        },
        [&]() -> Task<> {
            // The screen is closed and the darkness lifted even after a cancelled visit; only the
            // redraw of the room depends on still being there.
            const DarknessPtr going = co_await _needs.Fade->FadeOutAsync();
            co_await _needs.Screen->CloseAsync();
            if (!place->Left().IsCancelled()) {
                _needs.Dialogs->ClearDialog();
                co_await place->RedrawAsync();
            }
            co_await going->LiftAsync();
        });
}

/// One inn has two prices, in crowns: one for friends of the house, one for others.
std::optional<int> InnService::StoryPriceAt(const GdsScene& room) const
{
    constexpr GdsSceneRules::Room inn{62, 5};
    constexpr int isFriend = 56092, forFriends = 10, forOthers = 72;
    if (room.Id != GdsSceneRules::ResourceName(inn))
        return {};
    // A flag that was never set counts as no friend, so the price is 72.
    return _needs.Session->Story.GetGlobalValue(isFriend).value_or(0) != 0 ? forFriends : forOthers;
}

Task<> InnService::StayAsync(int price, int wakeHour, CancelToken left)
{
    // Taken once for the whole stay, so that later nights still count from the arrival.
    const std::int64_t arrival = _needs.Session->Clock.Ticks();
    const PartyMembers& party = _needs.Session->Party;
    for (bool isFirst = true; co_await OfferAsync(price, wakeHour, isFirst, left); isFirst = false) {
        // Noted before sleep, to be compared with the same members' health in the morning.
        std::map<int, int> evening; // the health of each member
        for (const int character : _needs.Session->Marching.ActivePartyIndices)
            evening[character] = party.Pool(character);
        co_await SleepAsync(wakeHour, arrival, left);
        // This return comes before the payment, so a night that the party does not survive costs
        // nothing.
        if (_needs.Session->PartyIsDown())
            co_return;
        _needs.Session->Progress.PartyGold -= price;
        _needs.Screen->Refresh();
        // A member who goes to bed with 40 and wakes with 38 is harmed. One who wakes with 40 is
        // not, unless starving.
        const auto isHarmed = [&](const auto& member) { // hunger or poison takes more than sleep gives
            return party.Pool(member.first) < member.second || party.RankOf(member.first, ActorCondition::Starving) > 0;
        };
        const bool harms = std::ranges::any_of(evening, isHarmed); // another night could be somebody's last
        if (harms || !party.NeedsRest(UpkeepEngine::FullRestCapPercent))
            co_return;
        _needs.Dialogs->ClearDialog();
    }
}

Task<bool> InnService::OfferAsync(int price, int wakeHour, bool isFirst, CancelToken left)
{
    constexpr int accepted = 0;
    StoryValues& story = _needs.Session->Story;
    // The three values are set before the dialogue is shown, so that it finds this night's terms
    // and not those of an earlier offer.
    story.SetGlobalValue(InnStay::PriceGlobal, price);
    story.SetGlobalValue(InnStay::HoursGlobal, wakeHour);
    story.SetGlobalFlag(InnStay::RepeatOfferGlobal, !isFirst);
    const int answer = co_await _needs.Dialogs->ShowByIdLeavingLastPage(InnStay::OfferDialog, left);
    left.ThrowIfCancelled();
    // Too little gold ends the stay just as a refusal does. A purse that equals the price is
    // enough.
    co_return (answer == accepted && _needs.Session->Progress.PartyGold >= price);
}

Task<> InnService::SleepAsync(int wakeHour, std::int64_t arrival, CancelToken left)
{
    const GameClock& clock = _needs.Session->Clock;
    // Worked out before the sleep, because the hour of the day moves on while the party rests.
    const int night = InnStay::HoursOfStay(clock.HourOfDay(), wakeHour);
    co_await _needs.Rest->SleepAsync(
        InnStay::RestQuality,
        [&](int hours) -> Task<bool> {
            // The second value is the time since arrival, which takes in earlier nights of the
            // same stay.
            if (InnStay::CuresSickness(hours - 1, clock.Ticks() - arrival))
                _needs.Session->Party.CureSicknessAcrossParty();
            _needs.Screen->Refresh();
            const InnStay::Hand hand = InnStay::HandPositions(clock.Ticks());
            // Each hour shows two places of the hand, with an update after each so that the first
            // is not replaced at once.
            for (const int place : {hand.OnTheHour, hand.HalfPast}) {
                _needs.Screen->ShowHand(place);
                co_await NextUpdate(left);
            }
            // With a night of 8 this is true up to hour 7 and false at 8, or sooner if the party
            // is down.
            co_return (hours < night && !_needs.Session->PartyIsDown());
        },
        left);
    Logger::For<InnService>().LogInformation("Stayed {Hours} game hours at an inn, waking at {Wake}:00.", night,
                                             wakeHour);
}

} // namespace Quillmere
