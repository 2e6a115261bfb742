/*
 * Runs a temple's menu as a loop: it asks, carries out a cure or a blessing, and asks again until
 * an answer or the end of the session stops it. The temple's number and cure price are read once,
 * before the loop. Without a shop block there is nothing to ask, and the visit ends with a
 * warning.
 */
#include "game/locations/services/AltarService.hpp"

#include "engine/tasks/Wait.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/log/Logger.hpp"
#include "game/records/locations/GdsScene.hpp"
#include "game/records/saves/SaveGameContainerShopData.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/ui/party/IPartyScreens.hpp"

namespace Quillmere {

Task<> AltarService::RunAsync(std::shared_ptr<ILocationPlace> place)
{
    // Blessing is 2 and Leave is 3. An answer of 0 matches none of these and simply brings the
    // question again.
    enum Answer { Cure = 1, Blessing, Leave };
    const Logger logger = Logger::For<AltarService>();
    const auto temple = place->Prices();
    if (!temple) {
        logger.LogWarning("Location {Scene}: service hotspot with no container shop block.", place->Scene().Id);
        co_return;
    }
    const int number = temple->Shop->TempleNumber(), price = temple->Shop->CurePercent();
    const int menu = place->Hotspot().ActionDialogId;
    for (bool asksAgain = true; asksAgain;) {
        // Written in each round, so that nothing set during the last cure or blessing is still
        // there when the menu opens.
        _needs.Session->Story.SetGlobalValue(GlobalKeys::DialogSubject, number);
        const auto [answer, wasAsked] = co_await _needs.Dialogs->AskByIdLeavingLastPage(menu, place->Left());
        // A visit cancelled during the question ends here, before a service is raised.
        place->Left().ThrowIfCancelled();
        if (answer == Cure)
            co_await place->RaiseAsync([=, this] { return _needs.Party->HealAsync(price, number); }, false);
        if (answer == Blessing)
            co_await place->RaiseAsync(
                [=, this]() -> Task<> {
                    if (!co_await _needs.Packs->OpenServiceAsync(PackService::Blessing, temple))
                        logger.LogWarning("Location {Scene}: the blessing screen would not open.", place->Scene().Id);
                },
                false);
        // An answer below 0 is the temple's farewell.
        asksAgain = wasAsked && answer >= 0 && answer != Leave && !_needs.Session->HasEnded();
        co_await NextUpdate(place->Left());
    }
}

} // namespace Quillmere
