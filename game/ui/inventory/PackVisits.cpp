/*
 * Opens the inventory screen for the various occasions of the game and reports what came of it.
 * Each visit checks what it needs, builds the errand that fits and waits for _screen to run it;
 * results are read from the errand afterwards, which is why the lock and the fight keep their own
 * pointers to it. Only a visit to a member asks first whether the screen is already open.
 */
#include "game/ui/inventory/PackVisits.hpp"

#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/log/Logger.hpp"
#include "game/records/state/GlobalKeys.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/FightErrand.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/inventory/LockErrand.hpp"
#include "game/ui/inventory/PicklockWorkingSet.hpp"
#include "game/ui/inventory/trade/BlessingErrand.hpp"
#include "game/ui/inventory/trade/MendingErrand.hpp"
#include "game/ui/inventory/trade/ShopErrand.hpp"

namespace Quillmere {

RuntimeContainerPtr PackVisits::PackOf(int portraitSlot) const
{
    const auto& party = _tools.Session->Marching.ActivePartyIndices;
    // The slot counts places in the active party, not characters, and any number outside it gives
    // null.
    if (portraitSlot < 0 || portraitSlot >= std::ssize(party))
        return nullptr;
    return _tools.Session->Containers.GetActorInventory(party[portraitSlot]);
}

Task<> PackVisits::OpenMemberAsync(int portraitSlot)
{
    const RuntimeContainerPtr pack = PackOf(portraitSlot);
    if (pack && !_screen->IsOpen())
        co_await _screen->RunAsync(std::make_shared<PackErrand>(pack));
}

/// A shop always opens as a shop, whatever the visit says. Null without a container.
static PackErrandPtr ErrandFor(const ContainerVisit& visit, const std::shared_ptr<GameSession>& session)
{
    if (visit.Container && visit.Container->IsShop)
        return std::make_shared<ShopErrand>(session, visit.Container);
    return visit.Container ? std::make_shared<PackErrand>(visit) : nullptr;
}

Task<> PackVisits::OpenContainerAsync(ContainerVisit visit)
{
    const PackErrandPtr errand = ErrandFor(visit, _tools.Session);
    if (errand && !_tools.Session->PartyIsDown()) // what is said before it opens may kill
        co_await _screen->RunAsync(errand, visit.Shown);
}

Task<bool> PackVisits::OpenLockAsync(LockVisit visit)
{
    GameSession& session = *_tools.Session;
    // Subject and actor are set before the question, because its text may refer to them. Without a
    // best lock picker the actor stays as it was.
    session.Story.SetGlobalValue(GlobalKeys::DialogSubject, static_cast<int>(visit.Context));
    if (const int best = session.Party.PartyExtreme(ActorAttribute::LockPicking).Member; best >= 0)
        session.Marching.EventActor = best;
    if (!co_await _tools.Dialogs->ShowConfirmById(PicklockWorkingSet::AskToOpenDialog))
        co_return false;
    // The container is asked for only when the errand calls this function, not while the lock is
    // still shut. The session is captured as a shared pointer, so the function doesn't depend on
    // this object. Null means that nothing follows the lock.
    const auto lock =
        std::make_shared<LockErrand>(_tools, visit.Difficulty, [session = _tools.Session, opened = visit.Opened] {
            return opened ? ErrandFor(opened(), session) : nullptr;
        });
    if (!lock->HasTools()) {
        co_await _tools.Dialogs->ShowById(PicklockWorkingSet::NothingToTryDialog);
        co_return false;
    }
    co_await _screen->RunAsync(lock);
    co_return lock->IsOpen();
}

Task<int> PackVisits::OpenInFightAsync(int portraitSlot, FightVisit visit)
{
    const RuntimeContainerPtr pack = PackOf(portraitSlot);
    // An empty slot gives 0 without opening the screen.
    if (!pack)
        co_return 0;
    const auto fight = std::make_shared<FightErrand>(pack, std::move(visit));
    co_await _screen->RunAsync(fight);
    co_return fight->Picked;
}

Task<bool> PackVisits::OpenServiceAsync(PackService service, RuntimeContainerPtr place)
{
    const auto packs = _tools.Session->Containers.ActivePartyPacks();
    // The place itself must not be null. Past this test both the record of its prices and a first
    // pack are sure to exist, and the lines below rely on that.
    if (!place->Shop || packs.empty()) {
        Logger::For<PackVisits>().LogWarning(
            "Nothing is sold in place {X},{Y} of zone {Zone}: {Why}.", place->X, place->Y, place->Zone,
            place->Shop ? "there is nobody to serve" : "it has no record of its prices");
        co_return false;
    }
    PackErrandPtr errand;
    if (service == PackService::Blessing)
        errand = std::make_shared<BlessingErrand>(packs.front(), *place->Shop);
    else
        errand = std::make_shared<MendingErrand>(_tools.Session, _upkeep, packs.front(), *place->Shop);
    co_await _screen->RunAsync(errand);
    // True tells that the screen was opened, not that anything was bought.
    co_return true;
}

} // namespace Quillmere
