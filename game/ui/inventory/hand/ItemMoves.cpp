/*
 * Carries out moves of items on the inventory screen. The rules plan a move, the player is asked
 * for a quantity if the plan wants one, and the result leads to a flying picture or to an
 * explanation, with a redraw at the end. Putting something on the ground takes the same path, but
 * a new bag is claimed only after the goods have landed in a temporary container. These steps
 * share the pack's errand, whose open container is switched to the bag that takes the goods.
 */
#include "game/ui/inventory/hand/ItemMoves.hpp"

#include "engine/tasks/Finally.hpp"
#include "game/core/session/GameSession.hpp"
#include "game/core/session/RuleContexts.hpp"
#include "game/core/session/SessionContainers.hpp"
#include "game/core/session/SessionPlace.hpp"
#include "game/log/Logger.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/records/world/WorldEntityType.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/ui/inventory/PackPlace.hpp"
#include "game/ui/inventory/PackView.hpp"
#include "game/ui/inventory/hand/InventoryGestures.hpp"
#include "game/ui/inventory/hand/QuantityPicker.hpp"
#include "game/world/play/GroundBagService.hpp"

namespace Quillmere {

using InventoryTransfer::Result;
using InventoryTransfer::TransferPlan;

namespace {

// Dialogues
constexpr int NoRoom = 1800008, NewBag = 1800009, MustKeep = 1800014, LitTorch = 1800029;

Logger TransferLog()
{
    return Logger::For<PackView>();
}

/// Asks how many items to move. Returns 0 at once when the plan needs no question.
Task<int> AskAsync(PackView& pack, TransferPlan plan)
{
    if (plan.Immediate)
        co_return 0;
    co_return co_await pack.AskHowManyAsync(plan.MaxQuantity, plan.AllowShare);
}

Result CarryOut(GameSession& session, const TransferPlan& plan, int quantity)
{
    const TransferContext context = RuleContexts::ForTransfer(session);
    // Share is a marker and not a quantity, so it must be caught before Apply could take it for a
    // number of items.
    if (quantity == QuantityPicker::Share)
        return InventoryTransfer::Distribute(plan, session.Containers.ActivePartyPacks(), context);
    const Result result = InventoryTransfer::Apply(plan, quantity, context.Objects);
    // Here only a plain move feeds a starving owner; shared goods, converted gold and swapped
    // equipment skip this step.
    if (result == Result::Moved)
        InventoryAcquire::FeedIfStarving(*plan.Target, *plan.Item, context);
    return result;
}

// Decides between the two endings of MoveAsync: with any other result no picture flies, and the
// result goes to ExplainAsync.
bool HasMoved(Result result)
{
    return result == Result::Moved || result == Result::GoldConverted || result == Result::SwappedEquipped;
}

GroundDropTarget GroundHere(const GameSession& session)
{
    const SessionPlace& party = session.Place;
    return session.Containers.ResolveGroundDropTarget(party.CurrentZone, party.PositionX, party.PositionY);
}

/// Moves the goods into a new bag on the ground. A zone has few bags: when all are in use, the one that was left alone
/// longest is emptied for this, and its goods are lost. Goods that find no room go to `back`. Null without a bag.
RuntimeContainerPtr StowOnGround(PackView& pack, const RuntimeContainerPtr& goods, RuntimeContainer& back)
{
    GameSession& session = pack.Session();
    const GroundDropTarget ground = GroundHere(session);
    // A recycled bag has to leave the world before Claim hands it out again for the new goods.
    if (ground.Recycled) {
        TransferLog().LogInformation(
            "Ground-bag pool exhausted in zone {Zone}: recycled the least-recently-touched bag.",
            session.Place.CurrentZone);
        pack.Tools().Bags->Despawn(*ground.Container);
    }
    const RuntimeContainerPtr bag = session.Containers.Claim(ground);
    // Walks over a copy, because Move takes items out of `goods->Items` while the loop runs.
    for (const RuntimeItemPtr& item : std::vector(goods->Items)) {
        if (bag)
            InventoryTransfer::Move(goods, item, bag, RuleContexts::ForTransfer(session));
    }
    // Without a bag this is everything; with one, it is what the bag couldn't take.
    if (!goods->Items.empty()) {
        back.Items.insert(back.Items.end(), goods->Items.begin(), goods->Items.end());
        back.Changed();
    }
    // Comes last, so that the bag already holds its goods when it appears.
    if (bag)
        ReportErrors([&] { pack.Tools().Bags->Spawn(bag); });
    return bag;
}

// Makes the bag the errand's open container, together with its picture, so that the next redraw
// shows it.
void Adopt(PackView& pack, const RuntimeContainerPtr& bag)
{
    pack.Errand().Container = bag;
    pack.Errand().Picture = ContainerImage::IndexForWorldEntityType(static_cast<int>(WorldEntityType::Bag));
}

} // namespace

Task<> ItemMoves::ExplainAsync(PackView& pack, Result result, int noRoom)
{
    switch (result) {
    case Result::DoesNotFit:
        co_await pack.Messages().SayAsync(NoRoom, noRoom);
        break;
    case Result::MustKeepEquipped:
        co_await pack.Messages().SayAsync(MustKeep);
        break;
    case Result::LitTorchRefused:
        co_await pack.Messages().SayAsync(LitTorch);
        break;
    case Result::Blocked:
        TransferLog().LogInformation("Transfer blocked.");
        break;
    default:
        break;
    }
}

/// `landed` is called as soon as the item is in the target.
static Task<> MoveAsync(PackView& pack, ItemDrop drop, RuntimeContainerPtr target, int toPlace,
                        std::function<Task<>()> landed)
{
    co_await Finally(
        [&]() -> Task<> {
            const RuntimeItem item = *drop.Item; // a copy, since the item may merge with a stack
            const TransferPlan plan =
                InventoryTransfer::Plan(drop.From, drop.Item, target, RuleContexts::ForTransfer(pack.Session()));
            const int quantity = co_await AskAsync(pack, plan);
            const Result result = CarryOut(pack.Session(), plan, quantity);
            if (HasMoved(result)) {
                // The flight isn't awaited, so `landed` starts while the picture is still under
                // way.
                pack.Fly(item, drop.FliesFrom, toPlace, ItemDropFlight::SoundId);
                co_await landed();
            } else {
                // For a pack as target, the number is 1 if the item comes from a pack and 0 if it
                // comes from elsewhere. For other targets it is the container's type.
                const int noRoom = target->IsPack() ? drop.From->IsPack() : static_cast<int>(target->ContainerType);
                co_await ItemMoves::ExplainAsync(pack, result, noRoom);
            }
        },
        [&] { pack.Redraw(); });
}

Task<> ItemMoves::MoveAsync(PackView& pack, ItemDrop drop, RuntimeContainerPtr target, int toPlace)
{
    return Quillmere::MoveAsync(pack, std::move(drop), std::move(target), toPlace, []() -> Task<> { return {}; });
}

void ItemMoves::TakeAll(PackView& pack, bool isShared)
{
    const RuntimeContainerPtr taker = pack.PackOf(pack.Errand().Beside);
    // Needs a container and a member side by side, and does nothing while the screen is busy with
    // another action.
    if (!pack.Errand().ShowsBoth() || !taker || pack.IsBusy())
        return;
    const std::vector<RuntimeContainerPtr> takers =
        isShared ? pack.Session().Containers.ActivePartyPacks() : std::vector{taker};
    // A result above zero means that something found no room. The message isn't awaited, so the
    // redraw below follows at once.
    if (InventoryTransfer::TakeAll(pack.Errand().Container, takers, RuleContexts::ForTransfer(pack.Session())) > 0)
        Forget(pack.Messages().SayAsync(NoRoom));
    pack.Redraw();
}

Task<> ItemMoves::PutDownAsync(PackView& pack, ItemDrop drop)
{
    const GroundDropTarget ground = GroundHere(pack.Session());
    if (!ground.Resolved()) {
        pack.Redraw();
        TransferLog().LogWarning("Zone {Zone} has no ground-bag slot to claim; discard refused, item kept.",
                                 pack.Session().Place.CurrentZone);
        co_return;
    }
    if (!ground.IsNewBag) {
        Adopt(pack, ground.Container);
        co_await MoveAsync(pack, std::move(drop), ground.Container, PackPlace::Window);
        co_return;
    }
    // The item first moves into a stand-in, so that no bag is used up when the player changes his mind.
    const auto bagToBe = std::make_shared<RuntimeContainer>();
    // Type and capacity match the real bag, so that the plan, the question and a refusal come out
    // as they would for it.
    bagToBe->ContainerType = SaveGameContainerType::Bag;
    bagToBe->Capacity = ground.Container->Capacity;
    // Kept before `drop` is moved away, since goods that the bag can't take go back there.
    const RuntimeContainerPtr from = drop.From;
    co_await Quillmere::MoveAsync(pack, std::move(drop), bagToBe, PackPlace::Window, [&]() -> Task<> {
        const RuntimeContainerPtr bag = bagToBe->Items.empty() ? nullptr : StowOnGround(pack, bagToBe, *from);
        if (!bag)
            co_return;
        Adopt(pack, bag);
        // The redraw at the end of MoveAsync comes only after the message, so the new bag is drawn
        // here first.
        pack.Redraw();
        co_await pack.Messages().SayAsync(NewBag);
    });
}

} // namespace Quillmere
