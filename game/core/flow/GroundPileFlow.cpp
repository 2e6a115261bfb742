/*
 * Moves the items on the ground pile into bags at the party's position, tells the player and opens
 * the first bag. TryBegin does the checks and the stowing at once, then starts OpenAsync and
 * returns without waiting for it. _isOpen keeps a second round from starting during the first, and
 * _refused remembers a pile that found no bag, so that the same failure isn't tried and logged
 * again on each call.
 */
#include "game/core/flow/GroundPileFlow.hpp"

#include "engine/tasks/Finally.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/log/Logger.hpp"
#include "game/rules/items/GroundContainerPool.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/IPackVisits.hpp"
#include "game/world/play/GroundBagService.hpp"
#include "game/world/triggers/IHotspotService.hpp"

namespace Quillmere {

bool GroundPileFlow::TryBegin()
{
    const Logger logger = Logger::For<GroundPileFlow>();
    const GameSession& game = *_needs.Session;
    SessionContainers& goods = _needs.Session->Containers;
    const RuntimeContainerPtr pile = goods.GroundPile();
    if (_isOpen || !pile || pile->Items.empty())
        return false;
    const SessionPlace& here = game.Place;
    // With 5 items in zone 3 refused, the state is {3, 5}. The same pair returns early until there
    // is ground room here; a sixth item or another zone makes it try again.
    const std::pair<int, std::size_t> state{here.CurrentZone, pile->Items.size()};
    if (state == _refused && !goods.HasGroundRoomAt(here.CurrentZone, here.PositionX, here.PositionY))
        return false;
    auto bags = goods.StowGroundPile(*pile, here.CurrentZone, here.PositionX, here.PositionY);
    if (bags.empty()) {
        _refused = state;
        logger.LogWarning("Ground pile of {Count} item(s) has no container to go to in zone {Zone}; left on the pile.",
                          state.second, state.first);
        return false;
    }
    // Back to {0, 0}, which no later pile can match, because an empty one has returned already.
    _refused = {};
    Forget(OpenAsync(std::move(bags)), logger);
    return true;
}

// Takes the bags by value: the coroutine outlives the call in TryBegin, and the lambda below
// refers to them across each wait.
Task<> GroundPileFlow::OpenAsync(std::vector<RuntimeContainerPtr> bags)
{
    co_await Meanwhile(_isOpen, [&]() -> Task<> {
        for (const RuntimeContainerPtr& bag : bags) {
            GroundContainerPool::RecomputeHoldsProtectedItem(*bag, *_needs.Session->Containers.ObjectInfo());
            ReportErrors([&] { _needs.Bags->Spawn(bag); });
        }
        constexpr int leftBehind = 1800027;
        // Taken before the dialog opens, so that leaving while it is shown is still noticed
        // afterwards.
        const CancelToken left = _needs.Triggers->Left();
        co_await _needs.Dialogs->ShowById(leftBehind, left);
        left.ThrowIfCancelled(); // the bag isn't to open over the title
        // There is a first bag, because TryBegin returns early when nothing was stowed.
        co_await _needs.Packs->OpenContainerAsync({.Container = bags.front(), .Kind = WorldEntityType::Bag});
    });
}

} // namespace Quillmere
