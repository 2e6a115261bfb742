/*
 * Runs one attempt at a lock from question to outcome and passes packs, containers and services on
 * to InventoryMenu and PackServices. OpenLockAsync asks first, then lets ToolFor choose a key or
 * lockpick, rolls with the party's LockPicking expert, and settles skill and breakage before
 * telling the result. An opened lock goes on to its container, if the visit brings one.
 */
#include "game/later/PlainLocks.hpp"

#include "engine/base/Random.hpp"
#include "game/core/session/GameState.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/RuleContexts.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/party/KeyLocks.hpp"
#include "game/rules/party/PicklockDrop.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"
#include "game/ui/inventory/InventoryMenu.hpp"
#include "game/ui/inventory/trade/PackServices.hpp"

namespace Quillmere {

Task<> PlainLocks::OpenMemberAsync(int slot)
{
    return _needs.Packs->OpenMemberAsync(slot);
}

Task<> PlainLocks::OpenContainerAsync(ContainerVisit visit)
{
    return _needs.Packs->OpenContainerAsync(std::move(visit));
}

auto PlainLocks::ToolFor(int difficulty) const -> std::optional<Tool>
{
    const SessionContainers& goods = _needs.Session->Containers;
    // 0 means that no key fits; the key's object id is worked out even then but not used.
    const int number = KeyLocks::NumberFor(difficulty), key = PicklockDrop::KeyObjectIdFor(number);
    if (number != 0 && InventoryQuery::CountByKind(goods.SharedKeysInventory().get(), key) > 0)
        return Tool{key, number};
    if (InventoryQuery::AnyHolds(goods.ActivePartyPacks(), LockPicking::LockpickObjectId))
        return Tool{LockPicking::LockpickObjectId, PicklockAttempt::LockpickKind};
    return {};
}

// The visit is taken by value, since it is read again after the waits.
Task<bool> PlainLocks::OpenLockAsync(LockVisit visit)
{
    constexpr int contextKey = 30000, tryIt = 79, noTools = 86;
    GameSession& session = *_needs.Session;
    const auto expert = session.Party.PartyExtreme(ActorAttribute::LockPicking);
    // Both are set before the first dialog, so the dialogs find the values of the present lock.
    session.Story.SetGlobalValue(contextKey, static_cast<int>(visit.Context));
    session.State.EventActor = expert.Member;
    if (!co_await _needs.Dialogs->ShowConfirmById(tryIt))
        co_return false;
    // Looked for after the question, so a party with no tool is asked too and then told.
    const auto tool = ToolFor(visit.Difficulty);
    if (!tool) {
        co_await _needs.Dialogs->ShowById(noTools);
        co_return false;
    }
    const bool isPick = tool->Kind == PicklockAttempt::LockpickKind;
    const Dice dice = EngineRandom().AsDice();
    // A key gives just a Result; SkillAwarded then keeps its default.
    PicklockAttempt::Try result;
    if (isPick)
        result = PicklockAttempt::WithLockpicks(visit.Difficulty, expert.Value, dice);
    else
        result.Result = PicklockAttempt::WithKey(tool->Kind, visit.Difficulty, expert.Value, dice);
    _needs.Sounds->Cue(PicklockDrop::AttemptSound(isPick));
    if (result.SkillAwarded > 0)
        session.Party.ModifyStatOf(expert.Member, ActorAttribute::LockPicking, result.SkillAwarded,
                                   StatChangeMode::SkillUse,
                                   session.Party.StudyBonusFor(expert.Member, ActorAttribute::LockPicking));
    // Comes before the check for Opened, so a failed try passes through it too.
    PicklockDrop::ApplyBreakage(isPick, result.Result, tool->Object, nullptr,
                                session.Containers.SharedKeysInventory().get(), session.Containers.ActivePartyPacks(),
                                *session.Containers.ObjectInfo());
    co_await _needs.Dialogs->ShowById(PicklockDrop::DialogFor(isPick, result.Result));
    if (result.Result != PicklockAttempt::AttemptResult::Opened)
        co_return false;
    _needs.Sounds->Cue(PicklockDrop::OpenedSound(isPick));
    // Opened may be empty. It is called after success alone, and true comes back when the
    // container's visit is over.
    if (visit.Opened)
        co_await OpenContainerAsync(visit.Opened());
    co_return true;
}

// Offers nothing in a fight and answers 0 whatever it is given.
Task<int> PlainLocks::OpenInFightAsync(int, FightVisit)
{
    return Start([] { return 0; });
}

Task<bool> PlainLocks::OpenServiceAsync(PackService service, std::shared_ptr<RuntimeContainer> place)
{
    return _needs.Trade->OpenAsync(service, std::move(place));
}

} // namespace Quillmere
