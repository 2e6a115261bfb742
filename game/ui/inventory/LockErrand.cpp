/*
 * Lets the party try keys and picks on one lock, and moves the screen on once it opens. The goods
 * on show are copies gathered by ToolsOf, while the real items stay in the ring and the packs. A
 * drop on the lock, or activating it with a tool selected, goes through TryAsync to JudgeAsync,
 * which plays out the attempt and sets _isOpen; only then does Open ask for the next errand. A
 * press on the lock without a tool examines it instead.
 */
#include "game/ui/inventory/LockErrand.hpp"

#include "engine/tasks/Wait.hpp"
#include "game/audio/IMenuSoundService.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/MarchingParty.hpp"
#include "game/core/session/PartyMembers.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/StoryValues.hpp"
#include "game/dialogue/IDialogManager.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/party/PicklockDrop.hpp"
#include "game/ui/inventory/PackView.hpp"
#include "game/ui/inventory/PicklockWorkingSet.hpp"

namespace Quillmere {

using LockPicking::LockpickObjectId;
using PicklockAttempt::AttemptResult;

/// Takes every drop: the lock is tried with it, or it goes back to its cell when dropped elsewhere.
class LockErrand::Everywhere final : public DropTarget {
public:
    explicit Everywhere(std::shared_ptr<LockErrand> lock) : _lock(std::move(lock)) {}

    bool Wants(const PackView&, const ItemDrop&) const override { return true; }

    Task<> TakeAsync(PackView& pack, ItemDrop drop) override
    {
        // Redraw leads to Draw, which replaces the lock's elements, so the drop is tested against
        // the lock first.
        const bool isOnLock = _lock->IsOnLock(pack, drop.At);
        drop.Picture.End();
        pack.Redraw();
        if (isOnLock)
            co_await _lock->TryAsync(pack, drop.Item->ObjectId);
    }

    DropSign SignFor(const PackView& pack, const ItemDrop& drop) const override
    {
        return {_lock->IsOnLock(pack, drop.At) ? _lock->_picture->Body() : nullptr};
    }

private:
    const std::shared_ptr<LockErrand> _lock;
};

// Every entry is a copy, so changing one leaves the party's real goods alone. The same key in two
// packs gives two entries.
static RuntimeContainerPtr ToolsOf(const SessionContainers& goods)
{
    const auto tools = std::make_shared<RuntimeContainer>();
    tools->ContainerType = SaveGameContainerType::SharedKeys;
    const auto add = [&](const RuntimeItemPtr& key) { tools->Items.push_back(std::make_shared<RuntimeItem>(*key)); };
    if (const RuntimeContainerPtr ring = goods.SharedKeysInventory())
        std::ranges::for_each(ring->Items, add);
    const auto packs = goods.ActivePartyPacks();
    for (const RuntimeContainerPtr& pack : packs) { // has those keys that found the ring full
        for (const RuntimeItemPtr& item : pack->Items) {
            if (goods.ObjectInfo()->KindOf(item->ObjectId).ObjectType == ObjectType::Key)
                add(item);
        }
    }
    // The picks of all active packs show as one stack. Its count must fit in a byte, so 300 picks
    // show as 255; with none, no stack is added.
    if (const int picks = InventoryQuery::CountAcrossParty(packs, nullptr, LockpickObjectId).Units)
        tools->Items.push_back(std::make_shared<RuntimeItem>(
            RuntimeItem{LockpickObjectId, static_cast<std::uint8_t>(std::min(picks, 255))}));
    // Four tools give a capacity of 5, and an empty list still gives 1.
    tools->Capacity = static_cast<int>(tools->Items.size()) + 1;
    return tools;
}

LockErrand::LockErrand(const PackTools& tools, int difficulty, std::function<PackErrandPtr()> opened)
    : PackErrand(ToolsOf(tools.Session->Containers)), _tools(tools), _difficulty(difficulty),
      _opened(std::move(opened)), _picture(std::make_shared<LockPicture>(*tools.Old.Resources, difficulty))
{
    // _picker is a place in the active party, not a character index: with the party {4, 1, 3} and
    // character 3 as the best, it becomes 2. If the best one isn't in the active party, it stays
    // 0.
    const auto& party = _tools.Session->Marching.ActivePartyIndices;
    const auto best = std::ranges::find(party, _tools.Session->Party.PartyExtreme(ActorAttribute::LockPicking).Member);
    if (best != party.end())
        _picker = static_cast<int>(best - party.begin());
}

bool LockErrand::HasTools() const
{
    return !Shown->Items.empty();
}

GoodsLook LockErrand::LookOf(const RuntimeContainer&) const
{
    return {.Mode = InventoryLayoutMode::Member}; // the lock is drawn where a pack shows worn items
}

bool LockErrand::IsOnLock(const PackView& pack, Vec2 at) const
{
    return _picture->Body() && pack.RectOf(*_picture->Body()).Contains(at);
}

std::vector<DropTargetPtr> LockErrand::Targets()
{
    // The target shares ownership of the errand, so the errand must itself be held by a
    // shared_ptr. Since it wants every drop and comes before the usual targets, none of those gets
    // a tool.
    return {std::make_shared<Everywhere>(std::static_pointer_cast<LockErrand>(shared_from_this()))};
}

void LockErrand::Draw(PackView& pack)
{
    _picture->DrawOn(*pack.Stage());
}

bool LockErrand::ClickMember(PackView& pack, int member)
{
    // An empty place keeps the earlier picker. The click counts as handled either way, so the
    // screen doesn't switch to that member's pack.
    if (pack.CharacterOf(member) >= 0) {
        _picker = member;
        pack.Redraw();
    }
    return true;
}

bool LockErrand::ClickElsewhere(PackView& pack, Vec2 at)
{
    // PackHand ends the selection before it calls this, so a press on the lock examines it and
    // doesn't try a tool.
    const bool isOnLock = IsOnLock(pack, at);
    if (isOnLock)
        Forget(ExamineAsync(pack));
    return isOnLock;
}

/// Without a mouse, the player selects a key or pick and then activates the lock.
std::vector<NavWidget> LockErrand::MorePlaces(PackView& pack)
{
    const Ui::ElementPtr body = _picture->Body();
    if (!body)
        return {};
    return {{
        .Element = body,
        .CanonicalRect = [&pack, body] { return pack.RectOf(*body); },
        .Primary =
            [this, &pack] {
                if (!pack.IsBusy())
                    Forget(pack.Selected() ? TryAsync(pack, pack.Selected()->ObjectId) : ExamineAsync(pack));
            },
    }};
}

Task<> LockErrand::ExamineAsync(PackView& pack)
{
    constexpr int known = 1800042, judged = 1800043;
    GameSession& session = *_tools.Session;
    const int number = KeyLocks::NumberFor(_difficulty), key = PicklockDrop::KeyObjectIdBase + number;
    // JudgeAsync sets this mark when a key, not a pick, has opened the lock. The message then gets
    // the number of such keys among the shown goods. Otherwise the lock is judged by the party's
    // best skill, whoever the picker is.
    if (number != 0 && session.Story.GetGlobalValue(KeyLocks::OpenedGlobal(number)).value_or(0) != 0) {
        session.Story.SetDialogKeyObjectId(key);
        co_await pack.Messages().SayAsync(known, InventoryQuery::CountByKind(Shown.get(), key));
    } else {
        const int best = session.Party.PartyExtreme(ActorAttribute::LockPicking).Value;
        co_await pack.Messages().SayAsync(judged, static_cast<int>(KeyLocks::Assess(_difficulty, best)));
    }
}

Task<> LockErrand::TryAsync(PackView& pack, int tool)
{
    // The lambda refers to this coroutine's own parameters, which last as long as the wait. Open
    // comes after the hold, once JudgeAsync has set _isOpen.
    co_await pack.HoldAsync([&] { return JudgeAsync(pack, tool); });
    if (_isOpen)
        Open(pack);
}

Task<> LockErrand::JudgeAsync(PackView& pack, int tool)
{
    const bool isPick = tool == LockpickObjectId;
    GameSession& session = *_tools.Session;
    const int picker = pack.CharacterOf(_picker),
              skill = session.Party.EffectiveStat(picker, ActorAttribute::LockPicking);
    const Dice dice = EngineRandom().AsDice();
    PicklockAttempt::Try attempt;
    // A key attempt fills in only Result. The key's number is its object id less KeyObjectIdBase,
    // which reverses the sum in ExamineAsync.
    if (isPick)
        attempt = PicklockAttempt::WithLockpicks(_difficulty, skill, dice);
    else
        attempt.Result = PicklockAttempt::WithKey(tool - PicklockDrop::KeyObjectIdBase, _difficulty, skill, dice);
    _tools.Old.Sound->Cue(PicklockDrop::AttemptSound(isPick));
    co_await Delay(PicklockDrop::VerdictDelaySeconds, Clock::Frame, pack.Life());

    // Shown holds copies, so the real ring and packs are passed along with it.
    PicklockDrop::ApplyBreakage(attempt.Result, tool, Shown.get(), session.Containers.SharedKeysInventory().get(),
                                session.Containers.ActivePartyPacks(), *session.Containers.ObjectInfo());
    if (attempt.SkillAwarded > 0)
        session.Party.ModifyStatOf(picker, ActorAttribute::LockPicking, attempt.SkillAwarded, StatChangeMode::SkillUse,
                                   session.Party.StudyBonusFor(picker, ActorAttribute::LockPicking));
    // This has to come before the latch rises, because a redraw puts the latch back at offset 0.
    pack.Redraw();
    const bool opens = attempt.Result == AttemptResult::Opened;
    if (opens) {
        if (!isPick)
            session.Story.SetGlobalValue(KeyLocks::OpenedGlobal(KeyLocks::NumberFor(_difficulty)), 1);
        _tools.Old.Sound->Cue(PicklockDrop::OpenedSound(isPick));
        co_await _picture->RaiseLatchAsync(pack.Life());
    } else if (attempt.Result == AttemptResult::ToolBroke) {
        _tools.Old.Sound->Cue(PicklockDrop::BrokeSound);
    }
    co_await _tools.Dialogs->ShowById(PicklockDrop::DialogFor(isPick, attempt.Result), pack.Life());
    // Set after the verdict dialogue, so IsOpen stays false while the player is still reading.
    _isOpen = opens;
}

void LockErrand::Open(PackView& pack)
{
    if (PackErrandPtr next = _opened())
        pack.GoOnWith(std::move(next));
    else
        pack.Close();
}

} // namespace Quillmere
