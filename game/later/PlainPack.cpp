/*
 * Shows packs and containers as plain dialogue pages and runs one attempt at a lock. ListOf turns
 * goods into lines, Show puts them under a heading with answers, and the member and container
 * methods are built on both. OpenLockAsync goes from question to tool, roll, skill, breakage and
 * result, then opens the container behind the lock through the same listing.
 */
#include "game/later/PlainPack.hpp"

#include "engine/base/Random.hpp"
#include "game/core/session/RuleContexts.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/later/Later.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/party/KeyLocks.hpp"
#include "game/rules/party/PicklockDrop.hpp"
#include "game/ui/framework/IMenuSoundService.hpp"

namespace Quillmere {

/// A line for each: "torch (3)".
static std::string ListOf(const RuntimeContainer& goods, const ObjectInfoSet& kinds)
{
    std::string list;
    for (const RuntimeItemPtr& item : goods.Items) {
        const ObjectInfo* const kind = kinds.GetById(item->ObjectId);
        // An object without a record still gets a line, such as "object 7", and never a count.
        const std::string name = kind ? kind->Name : fmt::format("object {}", item->ObjectId);
        const bool isStack = kind && (static_cast<int>(kind->Flags) & static_cast<int>(ObjectFlags::Stackable)) != 0;
        // Variable is read as a count for stackable kinds alone: three torches give "torch (3)",
        // one gives "torch". The line break comes first, so the list can follow a heading
        // directly.
        list += isStack && item->Variable > 1 ? fmt::format("\n{} ({})", name, item->Variable) : "\n" + name;
    }
    return list;
}

Task<int> PlainPack::Show(std::string heading, RuntimeContainerPtr goods, std::vector<std::string> answers)
{
    const auto entry = std::make_shared<DialogEntry>();
    entry->Text = heading + ListOf(*goods, *_needs.Session->Containers.ObjectInfo());
    DialogPage page{.Entry = entry};
    // An answer's value is its place in the list, which is what the caller compares with.
    for (std::size_t i = 0; i < answers.size(); i++)
        page.Choices.push_back({.Value = static_cast<int>(i), .Caption = answers[i]});
    return _needs.Pages->ShowEntryCore(std::move(page), {});
}

Task<> PlainPack::OpenMemberAsync(int slot)
{
    const auto& party = _needs.Session->State.ActivePartyIndices;
    // The slot is a place in the active party, not a character's number. One outside the party
    // shows nothing, nor does a missing pack.
    if (slot < 0 || slot >= std::ssize(party))
        co_return;
    const int character = party[static_cast<std::size_t>(slot)];
    if (const RuntimeContainerPtr pack = _needs.Session->Containers.GetActorInventory(character))
        co_await Show(fmt::format("{} carries:", _needs.Session->Party.NameOf(character)), pack, {});
}

Task<> PlainPack::OpenContainerAsync(ContainerVisit visit)
{
    // Shown is waited for before the goods are read, so what it changes is listed.
    if (visit.Shown)
        co_await visit.Shown();
    const RuntimeContainerPtr goods = visit.Container;
    if (goods->Items.empty()) {
        co_await Show("It is empty.", goods, {});
        co_return;
    }
    // Take is 0. Leave gives 1 and a page that PlainPages ends without a choice gives -1, so both
    // leave the goods.
    if (co_await Show("There is:", goods, {"Take", "Leave"}) != 0)
        co_return;
    // The count of what stayed decides whether a last page comes; it lists the same goods again,
    // now down to the rest.
    const auto left = InventoryTransfer::TakeAll(goods, _needs.Session->Containers.ActivePartyPacks(),
                                                 RuleContexts::ForTransfer(*_needs.Session));
    if (left > 0)
        co_await Show("Nobody has room for:", goods, {});
}

auto PlainPack::ToolFor(int difficulty) const -> std::optional<Tool>
{
    const SessionContainers& goods = _needs.Session->Containers;
    const int number = KeyLocks::NumberFor(difficulty), key = PicklockDrop::KeyObjectIdFor(number);
    // A lock numbered 0 has no key, so the search goes straight to the lockpicks.
    if (number != 0 && InventoryQuery::CountByKind(goods.SharedKeysInventory().get(), key) > 0)
        return Tool{key, number};
    if (InventoryQuery::AnyHolds(goods.ActivePartyPacks(), LockPicking::LockpickObjectId))
        return Tool{LockPicking::LockpickObjectId, PicklockAttempt::LockpickKind};
    return {};
}

// Follows the same steps as PlainLocks::OpenLockAsync, so a change in the rules touches both.
Task<bool> PlainPack::OpenLockAsync(LockVisit visit)
{
    constexpr int contextKey = 30000, tryIt = 79, noTools = 86;
    GameSession& session = *_needs.Session;
    const auto expert = session.Party.PartyExtreme(ActorAttribute::LockPicking);
    session.Story.SetGlobalValue(contextKey, static_cast<int>(visit.Context));
    session.State.EventActor = expert.Member;
    if (!co_await _needs.Dialogs->ShowConfirmById(tryIt))
        co_return false;
    const auto tool = ToolFor(visit.Difficulty);
    if (!tool) {
        co_await _needs.Dialogs->ShowById(noTools);
        co_return false;
    }
    // Kind is a lock's number for a key and LockpickKind for a pick, which tells the two apart.
    const bool isPick = tool->Kind == PicklockAttempt::LockpickKind;
    const Dice dice = EngineRandom().AsDice();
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
    // Both the shared keys and the packs are handed over, since the tool may have come from
    // either.
    PicklockDrop::ApplyBreakage(isPick, result.Result, tool->Object, nullptr,
                                session.Containers.SharedKeysInventory().get(), session.Containers.ActivePartyPacks(),
                                *session.Containers.ObjectInfo());
    co_await _needs.Dialogs->ShowById(PicklockDrop::DialogFor(isPick, result.Result));
    if (result.Result != PicklockAttempt::AttemptResult::Opened)
        co_return false;
    _needs.Sounds->Cue(PicklockDrop::OpenedSound(isPick));
    // The lock's answer waits until the player has taken or left the goods.
    if (visit.Opened)
        co_await OpenContainerAsync(visit.Opened());
    co_return true;
}

Task<int> PlainPack::OpenInFightAsync(int, FightVisit)
{
    return Start([] { return 0; });
}

// Logs that the counter is still to come and answers false without opening anything.
Task<bool> PlainPack::OpenServiceAsync(PackService, std::shared_ptr<RuntimeContainer>)
{
    Later::StillToCome("The counter");
    return Start([] { return false; });
}

} // namespace Quillmere
