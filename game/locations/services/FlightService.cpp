/*
 * Offers the party a flight to another temple it has visited, takes the fare and queues the
 * arrival. RunAsync settles whether there is anything to offer and speaks the refusals. FlyAsync
 * then works on the raised screen: choice, fare check, flight, lookup of the destination, payment.
 * Gold is taken only once the destination is found, so every earlier way out costs nothing. Its
 * cleanup closes the screen and brings the room back unless the party has flown.
 */
#include "game/locations/services/FlightService.hpp"

#include "engine/tasks/Finally.hpp"
#include "game/assets/IResourceProviderService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/PendingTeleport.hpp"
#include "game/core/session/StoryProgress.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/locations/rules/TeleportMenu.hpp"
#include "game/records/TeleportDestination.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/framework/IScreenFade.hpp"
#include "game/ui/framework/ScreenNavigator.hpp"

namespace Quillmere {

using namespace TeleportMenu;

enum Words {
    ChapelUnreachable = 300029,
    ChapelRefuses = 300030,
    Greeting = 1300061,
    TooDear = 1300062,
    NoOtherTemple = 1300063,
    Arrived = 1300064,
    Stayed = 1300065,
};

Task<> FlightService::RunAsync(std::shared_ptr<ILocationPlace> place)
{
    const Logger logger = Logger::For<FlightService>();
    const auto temple = place->Prices();
    if (!temple) {
        logger.LogWarning("Location {Scene}: teleport hotspot with no container shop block.", place->Scene().Id);
        co_return;
    }
    // A copy, so the terms stay as they were read even if the container's shop block is replaced
    // while a dialogue waits.
    const SaveGameContainerShopData shop = *temple->Shop;
    // This concerns a party that stands in the closed chapel. The chapel as a destination is
    // tested in FlyAsync.
    const bool isShut = shop.TempleNumber() == ChapelOfOredun && ChapelIsClosed();
    place->Cover(); // the room's sign would show behind a speaker
    if (!isShut)
        co_await _needs.Dialogs->ShowById(Greeting, place->Left());
    const TeleportScreen::Offer offer{.From = shop.TempleNumber(),
                                      .To = TemplesBeside(shop.TempleNumber()),
                                      .BaseFare = shop.FlightBaseFare(),
                                      .FarePerUnit = shop.FlightFarePerUnit()};
    // The refusal of the closed chapel comes first if no other temple is known either.
    if (isShut || offer.To.empty()) {
        co_await _needs.Dialogs->ShowByIdLeavingLastPage(isShut ? ChapelRefuses : NoOtherTemple, place->Left());
        co_return;
    }
    co_await place->RaiseAsync([&] { return FlyAsync(offer, place); }, false);
}

Task<> FlightService::FlyAsync(TeleportScreen::Offer offer, std::shared_ptr<ILocationPlace> place)
{
    const CancelToken left = place->Left();
    bool hasFlown = false;
    TeleportScreen& screen = *_needs.Screen;
    // A reference to the session's own gold, so the subtraction below is the payment itself.
    int& purse = _needs.Session->Progress.PartyGold;
    co_await Finally(
        [&]() -> Task<> {
            int to = co_await screen.AskAsync(offer);
            // TemplesBeside lists the chapel once it has been visited, closed or not, so the
            // choice must be tested here. Setting 0 then takes the same path as a player who chose
            // to stay.
            if (to == ChapelOfOredun && ChapelIsClosed()) {
                co_await _needs.Dialogs->ShowById(ChapelUnreachable, screen.Left());
                to = 0;
            }
            const std::int64_t fare = to == 0 ? 0 : screen.FareTo(to);
            if (to == 0 || fare > purse) {
                co_await _needs.Dialogs->ShowByIdLeavingLastPage(to == 0 ? Stayed : TooDear, screen.Left());
                co_return;
            }
            co_await screen.FlyAsync(to);
            // This stands between the flight and the payment: a cancelled visit keeps its gold and
            // queues nothing.
            left.ThrowIfCancelled();
            const auto table = _needs.Files->Load<const TeleportDestinationSet>("TELEPORT.DAT");
            // Temple 1 is row 0 and temple 12 is row 11.
            const int row = to - 1; // temples count from 1
            const TeleportDestination* const destination = table ? table->ById(row) : nullptr;
            if (!destination) {
                Logger::For<FlightService>().LogError("Location {Scene}: teleport row {Row} is not in TELEPORT.DAT.",
                                                      place->Scene().Id, row);
                co_return;
            }
            // The fare is no greater than the purse here, and the purse is an int, so the cast
            // cannot cut off a large fare.
            purse -= static_cast<int>(fare);
            _needs.Session->Teleport.Queue(*destination);
            co_await _needs.Dialogs->ShowByIdLeavingLastPage(Arrived, screen.Left());
            hasFlown = true;
        },
        [&]() -> Task<> {
            if (hasFlown)
                return {}; // the map is seen until the other temple is
            return _needs.Fade->CutAsync([&]() -> Task<> {
                // Kept in a local so that it lasts through the closing of the screen and the
                // redraw.
                const Connection uncovered = _needs.Navigator->FadeWith(std::make_shared<IScreenFade>());
                co_await _needs.Screen->CloseAsync();
                if (left.IsCancelled())
                    co_return;
                place->Cover();
                co_await place->RedrawAsync();
            });
        });
}

// The list is in rising order, and a flag that was never set counts as not visited. From temple 4,
// with flags 6482, 6484 and 6487 set, it is 2 and 7.
std::vector<int> FlightService::TemplesBeside(int temple) const
{
    std::vector<int> known;
    for (int other = 1; other <= TempleCount; other++) {
        const bool isVisited = _needs.Session->Story.GetGlobalValue(VisitedFlagFor(other)).value_or(0) != 0;
        if (isVisited && other != temple)
            known.push_back(other);
    }
    return known;
}

bool FlightService::ChapelIsClosed() const
{
    const bool reopened = _needs.Session->Story.GetGlobalValue(ChapelReopenedFlag).value_or(0) != 0;
    // The full name is needed because this method hides the rule of the same name.
    return TeleportMenu::ChapelIsClosed(_needs.Session->Progress.Chapter, reopened);
}

} // namespace Quillmere
