/*
 * Moves items between packs, chests and the party's key ring, and answers with a result that tells
 * what happened. A move runs in two steps: Plan does at once whatever needs no question, and
 * otherwise leaves a plan that Apply or Distribute finishes with the player's choice. Both steps
 * check that the item is still in its source, since things may change between them. Move joins the
 * two, and TakeAll uses it for what isn't shared. Room is judged twice over, by slots and by the
 * number of items.
 */
#include "game/rules/items/InventoryTransfer.hpp"

#include "game/records/items/ItemIds.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/rules/items/InventoryConsume.hpp"
#include "game/rules/items/InventoryEquip.hpp"
#include "game/rules/items/InventoryOrder.hpp"
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/rules/party/UpkeepEngine.hpp"
#include "game/rules/trade/MoneyFormatter.hpp"

namespace Quillmere {

namespace InventoryTransfer {

namespace {

constexpr int SpareSlots = 4; // kept free for small things

int Slots(const RuntimeItem& item, const ObjectInfoSet& objects)
{
    // A kind that lists no slots still takes one, so nothing is stowed for free.
    return std::max(objects.KindOf(item.ObjectId).InventorySlots, 1);
}

int SlotBudget(const RuntimeContainer& container)
{
    return container.IsPack() ? CharSlotBudget : OtherSlotBudget;
}

/// What is worn takes no slots.
bool IsStowed(const RuntimeContainer& container, const RuntimeItem& item)
{
    return !container.IsPack() || !item.Has(ItemFlags::Equipped);
}

int FreeSlots(const RuntimeContainer& container, const ObjectInfoSet& objects)
{
    int free = SlotBudget(container);
    for (const RuntimeItemPtr& item : container.Items) {
        if (IsStowed(container, *item))
            free -= Slots(*item, objects);
    }
    return free;
}

bool IsFull(const RuntimeContainer& container)
{
    return std::cmp_greater_equal(container.Items.size(), container.Capacity);
}

bool Contains(const RuntimeContainer& container, const RuntimeItemPtr& item)
{
    return std::ranges::find(container.Items, item) != container.Items.end();
}

void Remove(RuntimeContainer& container, const RuntimeItemPtr& item)
{
    // The item must be in the container, for otherwise the index would lie past the end.
    container.RemoveAt(static_cast<std::size_t>(std::ranges::find(container.Items, item) - container.Items.begin()));
}

/// Torches burn only in packs, for nobody counts the hours of one in a chest.
void PutOut(const RuntimeContainer& container, RuntimeItem& item)
{
    if (!container.IsPack())
        item.Clear(ItemFlags::Lit);
}

void Tidy(RuntimeContainer& container, const ObjectInfoSet& objects)
{
    // The answer of Consolidate is ignored: the callers have already changed the contents, so
    // Changed is due even when nothing was sorted.
    InventoryOrder::Consolidate(container, objects);
    container.Changed();
}

// Doesn't ask whether there is room; the callers do that first. Consolidate may merge the item
// into another stack, so afterwards it need not be an entry of its own.
void Add(RuntimeContainer& container, const RuntimeItemPtr& item, const ObjectInfoSet& objects)
{
    container.Items.push_back(item);
    Tidy(container, objects);
}

/// Whether an item merges with a stack at once. It needs a free place for a moment.
bool JoinsAnother(const RuntimeContainer& target, const RuntimeItem& item, const ObjectInfoSet& objects)
{
    const ObjectInfo& kind = objects.KindOf(item.ObjectId);
    // Add puts the item in as an entry of its own before it merges, hence the free place. With a
    // MaxAmount of 20, 5 units join a stack of 15, but 6 don't.
    return kind.Has(ObjectFlags::Stackable) && !IsFull(target) &&
           std::ranges::any_of(target.Items, [&](const RuntimeItemPtr& stack) {
               return stack->ObjectId == item.ObjectId && stack->Variable + item.Variable <= kind.MaxAmount;
           });
}

/// A stack that is stored with 0 counts as one.
int Units(const RuntimeItem& stack)
{
    return std::max<int>(stack.Variable, 1);
}

RuntimeItemPtr PartOf(const RuntimeItem& stack, int quantity)
{
    // The copy keeps the flags and all else, and the stack itself stays as it was. The quantity
    // must fit into a byte.
    auto part = std::make_shared<RuntimeItem>(stack);
    part->Variable = static_cast<std::uint8_t>(quantity);
    return part;
}

/// Takes units from a stack, and removes it when nothing is left.
void TakeFrom(RuntimeContainer& source, const RuntimeItemPtr& stack, int quantity, const ObjectInfoSet& objects)
{
    // The caller must not ask for more than there is, since the byte would wrap around and the
    // stack would seem to grow.
    stack->Variable = static_cast<std::uint8_t>(stack->Variable - quantity);
    if (stack->Variable == 0)
        Remove(source, stack);
    Tidy(source, objects);
}

void MoveWhole(RuntimeContainer& source, const RuntimeItemPtr& item, RuntimeContainer& target,
               const ObjectInfoSet& objects)
{
    Remove(source, item);
    // Cleared before Add, so that in its new pack the item counts as stowed and takes slots.
    item->Clear(ItemFlags::Equipped);
    Add(target, item, objects);
}

void MovePart(RuntimeContainer& source, const RuntimeItemPtr& stack, RuntimeContainer& target, int quantity,
              const ObjectInfoSet& objects)
{
    // The part is copied before TakeFrom changes the stack and sorts the source. Only the part
    // loses the Equipped flag; what remains may still be worn.
    const RuntimeItemPtr part = PartOf(*stack, quantity);
    part->Clear(ItemFlags::Equipped);
    TakeFrom(source, stack, quantity, objects);
    Add(target, part, objects);
}

Result TopUp(const TransferPlan& plan, int quantity, const ObjectInfoSet& objects)
{
    // The stack that was to grow may have gone since the plan was made.
    if (!Contains(*plan.Target, plan.TopUp))
        return Result::Blocked;
    const int room = objects.KindOf(plan.Item->ObjectId).MaxAmount - plan.TopUp->Variable;
    // The quantity is cut to what the item has and to the room in the stack. With a MaxAmount of
    // 20, a stack of 17 and an item of 8, asking for 5 moves 3 and leaves 5. Room is raised to 0
    // because clamp needs an upper bound that isn't below the lower one.
    const int moved = std::clamp(quantity, 0, std::min<int>(plan.Item->Variable, std::max(room, 0)));
    plan.TopUp->Variable = static_cast<std::uint8_t>(plan.TopUp->Variable + moved);
    plan.Target->Changed();
    TakeFrom(*plan.Source, plan.Item, moved, objects);
    return Result::Moved;
}

/// What a coin is worth in groats; 0 for anything else.
int CoinValue(int objectId)
{
    switch (objectId) {
    case ItemIds::Crown:
        return MoneyFormatter::GroatsPerCrown;
    case ItemIds::Groat:
        return 1;
    default:
        return 0;
    }
}

/// False when the ring has no room for another kind of key.
bool AddKeyToRing(const RuntimeItem& key, RuntimeContainer& ring, const ObjectInfoSet& objects)
{
    if (!RingHasRoomFor(ring, key, objects))
        return false;
    // Units are added as integers and capped at the most a byte holds: 250 and 10 give 255.
    constexpr int most = std::numeric_limits<std::uint8_t>::max();
    const int units = objects.KindOf(key.ObjectId).IsDivisible() ? Units(key) : 1;
    bool known = false;
    for (const RuntimeItemPtr& item : ring.Items) {
        if (item->ObjectId != key.ObjectId)
            continue;
        item->Variable = static_cast<std::uint8_t>(std::min(item->Variable + units, most));
        known = true;
    }
    // The ring gets a copy, so the caller still has to remove the key from where it was.
    if (!known)
        ring.Items.push_back(PartOf(key, units));
    InventoryOrder::Sort(ring, objects);
    ring.Changed();
    return true;
}

/// Two members exchange what they wield. False when the other one wields nothing of that type.
bool SwapWielded(RuntimeContainer& source, const RuntimeItemPtr& item, RuntimeContainer& target,
                 const ObjectInfoSet& objects)
{
    if (!target.IsPack())
        return false;
    const auto other = InventoryEquip::FindEquipped(target, objects.KindOf(item->ObjectId).ObjectType, objects);
    if (!other)
        return false;
    // The two change places within their lists, so neither pack grows and no room is needed. Both
    // keep their Equipped flags.
    std::swap(*std::ranges::find(source.Items, item), *std::ranges::find(target.Items, other));
    target.Changed();
    source.Changed();
    return true;
}

/// A wielded weapon can only be changed for another. One that a mod has made unfit for its owner can go.
bool NeverUnequips(const RuntimeContainer& source, const RuntimeItem& item, const TransferContext& context)
{
    const ObjectType type = context.Objects.KindOf(item.ObjectId).ObjectType;
    return source.IsPack() && item.Has(ItemFlags::Equipped) &&
           type == (context.IsCaster(source) ? ObjectType::Staff : ObjectType::Sword);
}

/// Why a member can't let go of an item that he uses; none when he can.
std::optional<Result> RefusalInUse(const RuntimeContainer& source, const RuntimeItem& item,
                                   const TransferContext& context)
{
    const bool isLit = source.IsPack() && item.Has(ItemFlags::Lit);
    if (NeverUnequips(source, item, context) || (isLit && item.ObjectId == RingOfVelkasId))
        return Result::MustKeepEquipped;
    if (isLit && item.ObjectId == ItemIds::Torch)
        return Result::LitTorchRefused;
    return {};
}

/// Moves what has rules of its own: wielded weapons, keys, coins, and goods that the receiver puts on. Else none.
std::optional<Result> MoveSpecial(RuntimeContainer& source, const RuntimeItemPtr& item, RuntimeContainer& target,
                                  const TransferContext& context)
{
    // The swap comes first, because the check that follows would refuse any weapon that can't be
    // unequipped.
    if (NeverUnequips(source, *item, context) && SwapWielded(source, item, target, context.Objects))
        return Result::SwappedEquipped;
    // Between members only what is in use is refused; towards any other container, goods that
    // can't be discarded stay too.
    if (const auto refusal =
            target.IsPack() ? RefusalInUse(source, *item, context) : LeavingRefusal(source, *item, context))
        return refusal;

    const bool isKey = context.Objects.KindOf(item->ObjectId).ObjectType == ObjectType::Key;
    if (isKey && target.IsPack() && context.SharedKeys) {
        if (context.SharedKeys == &source)
            return Result::Blocked; // the ring belongs to all members
        if (AddKeyToRing(*item, *context.SharedKeys, context.Objects)) {
            Remove(source, item);
            return Result::Moved;
        }
    }
    // Coins turn into gold wherever they were headed, so they don't arrive in the target.
    if (const int value = CoinValue(item->ObjectId)) {
        context.PartyGold += value * Units(*item);
        Remove(source, item);
        return Result::GoldConverted;
    }
    // Worn goods take no slots, so a free entry is enough and CanFit isn't asked.
    if (!IsFull(target) && target.IsPack() &&
        InventoryEquip::CanAutoEquip(target, *item, context.IsCaster(target), context.Objects)) {
        Remove(source, item);
        item->Set(ItemFlags::Equipped);
        target.Items.push_back(item);
        target.Changed();
        return Result::Moved;
    }
    return {};
}

/// A stack in the target that can still grow.
RuntimeItemPtr StackToTopUp(const RuntimeContainer& target, const RuntimeItem& item, const ObjectInfo& kind)
{
    if (!kind.IsDivisible())
        return nullptr;
    const auto found = std::ranges::find_if(target.Items, [&](const RuntimeItemPtr& stack) {
        return stack->ObjectId == item.ObjectId && Units(*stack) < kind.MaxAmount;
    });
    return found == target.Items.end() ? nullptr : *found;
}

Result Share(RuntimeContainer& source, const RuntimeItemPtr& item, std::span<const RuntimeContainerPtr> recipients,
             const TransferContext& context)
{
    std::vector<RuntimeContainerPtr> takers;
    std::ranges::copy_if(recipients, std::back_inserter(takers), [&](const RuntimeContainerPtr& pack) {
        const bool hasIt = pack.get() == &source; // the stack frees its own place
        return pack && (hasIt || CanFit(*pack, *item, context.Objects) || JoinsAnother(*pack, *item, context.Objects));
    });
    if (takers.empty())
        return Result::DoesNotFit;
    // The stack leaves the source before the parts are given out, so that a source that is also a
    // taker has its place free. The item itself stays unchanged, for each part is copied from it.
    Remove(source, item);
    int left = item->Variable;
    int taker = 0;
    for (const RuntimeContainerPtr& pack : takers) {
        taker++;
        // With 10 units and three takers, 1 * 10 / 3 gives 3, 2 * 7 / 3 gives 4, and 3 * 3 / 3
        // gives the last 3. The final taker gets all that is left, so nothing is lost to rounding.
        // With fewer units than takers the first ones may get none.
        const int share = taker * left / static_cast<int>(takers.size());
        if (share == 0)
            continue;
        Add(*pack, PartOf(*item, share), context.Objects);
        InventoryAcquire::FeedIfStarving(*pack, *item, context);
        left -= share;
    }
    return Result::Moved;
}

/// How much better a member would be off with an item.
int GainFor(const RuntimeContainer& member, const RuntimeItem& item, const TransferContext& context)
{
    const ObjectInfo& kind = context.Objects.KindOf(item.ObjectId);
    const bool isCaster = context.IsCaster(member);
    if (kind.ObjectType == ObjectType::MagicalScroll)
        return isCaster ? 1 : 0;
    if (!kind.IsFor(isCaster) || !InventoryEquip::CanEquipCategory(kind.ObjectType, isCaster))
        return 0;
    const auto worn = InventoryEquip::FindEquipped(member, kind.ObjectType, context.Objects);
    // An item at 80 against a worn one at 60 scores 121. Conditions from 0 to 100 give 1 to 201,
    // so even a worse item scores above the 0 of a member who can't use it, and a member who wears
    // none of that type comes first with 1000.
    return worn ? item.Variable - worn->Variable + 101 : 1000;
}

/// Of the members with room the one who gains most, then the one with most room. The first one when nobody has room.
const RuntimeContainerPtr& BestTaker(const RuntimeItem& item, std::span<const RuntimeContainerPtr> members,
                                     const TransferContext& context)
{
    const RuntimeContainerPtr* best = nullptr;
    std::pair<int, int> most;
    for (const RuntimeContainerPtr& member : members) {
        if (!HasRoomFor(*member, item, context.Objects))
            continue;
        const std::pair gain(GainFor(*member, item, context), FreeSlots(*member, context.Objects));
        // Pairs compare the gain first and the free slots second. On a tie the earlier member
        // stays.
        if (best && gain <= most)
            continue;
        best = &member;
        most = gain;
    }
    // The reference points into `members`, which must not be empty; TakeAll sees to that.
    return best ? *best : members.front();
}

} // namespace

TransferPlan Plan(const RuntimeContainerPtr& source, RuntimeItemPtr item, const RuntimeContainerPtr& target,
                  const TransferContext& context)
{
    TransferPlan plan{.Source = source, .Target = target, .Item = item};
    if (!source || !target || !Contains(*source, item)) {
        plan.Immediate = Result::Blocked;
        return plan;
    }
    PutOut(*source, *item);
    plan.Immediate = MoveSpecial(*source, item, *target, context);
    if (plan.Immediate)
        return plan;

    const ObjectInfo& kind = context.Objects.KindOf(item->ObjectId);
    // From here on Variable is compared and subtracted as a number of units, so a stack stored
    // with 0 becomes 1.
    if (kind.Has(ObjectFlags::Stackable))
        item->Variable = static_cast<std::uint8_t>(Units(*item));
    if (HasRoomFor(*target, *item, context.Objects)) {
        // Stackable goods raise the question only between packs, a B8000 kind with any target. A
        // single unit moves without one.
        const bool asks =
            kind.Has(ObjectFlags::B8000) || (kind.Has(ObjectFlags::Stackable) && source->IsPack() && target->IsPack());
        if (asks && item->Variable >= 2) {
            plan.MaxQuantity = item->Variable;
            plan.AllowShare = target->IsPack();
        } else if (source->ContainerType == SaveGameContainerType::SharedKeys && item->Variable > 1 &&
                   !kind.IsDivisible()) {
            MovePart(*source, item, *target, 1, context.Objects); // elsewhere each such key is an item
            plan.Immediate = Result::Moved;
        } else {
            MoveWhole(*source, item, *target, context.Objects);
            plan.Immediate = Result::Moved;
        }
        return plan;
    }
    plan.TopUp = StackToTopUp(*target, *item, kind);
    if (!plan.TopUp) {
        plan.Immediate = Result::DoesNotFit;
        return plan;
    }
    plan.TopUp->Variable = static_cast<std::uint8_t>(Units(*plan.TopUp));
    // With a MaxAmount of 20, a stack of 15 leaves a plan for up to 5, while one of 19 gets its
    // single unit at once. TopUp later cuts the quantity to what the item has.
    plan.MaxQuantity = kind.MaxAmount - plan.TopUp->Variable;
    if (plan.MaxQuantity < 2)
        plan.Immediate = TopUp(plan, plan.MaxQuantity, context.Objects);
    return plan;
}

Result Apply(const TransferPlan& plan, int quantity, const ObjectInfoSet& objects)
{
    // A finished plan only repeats its result, so applying it moves nothing again, whatever the
    // quantity.
    if (plan.Immediate)
        return *plan.Immediate;
    if (quantity < 1)
        return Result::Cancelled;
    if (!Contains(*plan.Source, plan.Item))
        return Result::Blocked;
    quantity = std::min(quantity, plan.MaxQuantity);
    if (plan.TopUp)
        return TopUp(plan, quantity, objects);
    if (!HasRoomFor(*plan.Target, *PartOf(*plan.Item, quantity), objects)) // the target may have filled up meanwhile
        return Result::DoesNotFit;
    if (quantity < plan.Item->Variable)
        MovePart(*plan.Source, plan.Item, *plan.Target, quantity, objects);
    else
        MoveWhole(*plan.Source, plan.Item, *plan.Target, objects);
    return Result::Moved;
}

Result Move(const RuntimeContainerPtr& source, RuntimeItemPtr item, const RuntimeContainerPtr& target,
            const TransferContext& context)
{
    const TransferPlan plan = Plan(source, std::move(item), target, context);
    // A plan that still waits has a MaxQuantity of at least 2. One that is over may have 0, which
    // Apply doesn't look at.
    return Apply(plan, plan.MaxQuantity, context.Objects);
}

Result Distribute(const TransferPlan& plan, std::span<const RuntimeContainerPtr> recipients,
                  const TransferContext& context)
{
    if (plan.Immediate)
        return *plan.Immediate;
    if (plan.TopUp || !Contains(*plan.Source, plan.Item))
        return Result::Blocked;
    return Share(*plan.Source, plan.Item, recipients, context);
}

std::size_t TakeAll(const RuntimeContainerPtr& source, std::span<const RuntimeContainerPtr> members,
                    const TransferContext& context)
{
    if (members.empty())
        return source->Items.size();
    // A copy, since moving a part of a stack sorts the rest.
    for (const RuntimeItemPtr& item : std::vector(source->Items.rbegin(), source->Items.rend())) {
        // An earlier move may have merged this item into another stack and so removed it.
        if (!Contains(*source, item))
            continue;
        PutOut(*source, *item);
        const ObjectInfo& kind = context.Objects.KindOf(item->ObjectId);
        // Stacks are shared if possible. When no member has room for the whole stack, the best
        // taker gets it, or as much of it as Move can place. Keys and coins skip the sharing,
        // since MoveSpecial deals with them.
        if (item->Variable >= 2 && kind.IsDivisible() && kind.ObjectType != ObjectType::Key &&
            CoinValue(item->ObjectId) == 0 && Share(*source, item, members, context) == Result::Moved)
            continue;
        const RuntimeContainerPtr& taker = BestTaker(*item, members, context);
        if (Move(source, item, taker, context) == Result::Moved)
            InventoryAcquire::FeedIfStarving(*taker, *item, context);
    }
    return source->Items.size();
}

bool CanFit(const RuntimeContainer& target, const RuntimeItem& item, const ObjectInfoSet& objects)
{
    const int slots = Slots(item, objects);
    int taken = slots;
    int takenByLarge = slots >= 2 ? slots : 0;
    for (const RuntimeItemPtr& other : target.Items) {
        if (!IsStowed(target, *other))
            continue;
        const int size = Slots(*other, objects);
        taken += size;
        takenByLarge += size >= 2 ? size : 0;
    }
    // Two limits hold at once: all stowed things must fit the budget, and those of two slots or
    // more must leave SpareSlots. In a pack of 20 with 14 slots of large things, one of 2 slots
    // fits (16 + 4), but one of 3 doesn't (17 + 4), although 6 slots are free.
    return !IsFull(target) && std::max(taken, takenByLarge + SpareSlots) <= SlotBudget(target);
}

bool RingHasRoomFor(const RuntimeContainer& ring, const RuntimeItem& item, const ObjectInfoSet& objects)
{
    return objects.KindOf(item.ObjectId).ObjectType == ObjectType::Key &&
           (!IsFull(ring) ||
            std::ranges::any_of(ring.Items, [&](const auto& key) { return key->ObjectId == item.ObjectId; }));
}

bool HasRoomFor(RuntimeContainer& target, const RuntimeItem& item, const ObjectInfoSet& objects)
{
    // The container is sorted only when the item doesn't fit as things are, and joining a stack is
    // the last resort.
    if (CanFit(target, item, objects))
        return true;
    if (InventoryOrder::Consolidate(target, objects))
        target.Changed();
    if (CanFit(target, item, objects))
        return true;
    return JoinsAnother(target, item, objects);
}

std::optional<Result> LeavingRefusal(const RuntimeContainer& source, const RuntimeItem& item,
                                     const TransferContext& context)
{
    if (source.IsPack() && context.Objects.KindOf(item.ObjectId).Has(ObjectFlags::CannotBeDiscarded))
        return Result::MustKeepEquipped;
    return RefusalInUse(source, item, context);
}

} // namespace InventoryTransfer

namespace InventoryAcquire {

bool TryGive(const RuntimeItemPtr& item, std::span<const RuntimeContainerPtr> receivers, const TransferContext& context)
{
    using namespace InventoryTransfer;
    // On success the ring has taken over the units, and the given pointer itself is stored
    // nowhere. If the ring is full, the key goes to a receiver like anything else.
    if (context.SharedKeys && context.Objects.KindOf(item->ObjectId).ObjectType == ObjectType::Key &&
        AddKeyToRing(*item, *context.SharedKeys, context.Objects))
        return true;
    for (const RuntimeContainerPtr& receiver : receivers) {
        if (!receiver || !CanFit(*receiver, *item, context.Objects))
            continue;
        Add(*receiver, item, context.Objects);
        FeedIfStarving(*receiver, *item, context);
        return true;
    }
    return false;
}

void FeedIfStarving(RuntimeContainer& receiver, const RuntimeItem& arrived, const TransferContext& context)
{
    if (context.Objects.KindOf(arrived.ObjectId).ObjectType != ObjectType::Food)
        return;
    // A receiver without an owner has no conditions, so nobody eats there.
    ActorConditions* conditions = context.ConditionsOf(receiver);
    if (conditions && conditions->Has(ActorCondition::Starving))
        UpkeepEngine::ConsumeRations(&receiver, *conditions, context.Objects);
}

} // namespace InventoryAcquire

} // namespace Quillmere
