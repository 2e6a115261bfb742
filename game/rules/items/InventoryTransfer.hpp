#pragma once

#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"
#include "game/rules/items/RuntimeItem.hpp"
#include "game/rules/party/ActorConditions.hpp"

namespace Quillmere {

/// What has to be known of the party to move its goods.
struct TransferContext {
    const ObjectInfoSet& Objects;
    int& PartyGold;                                             // in groats; coins that are moved are added
    RuntimeContainer* SharedKeys = nullptr;                     // the party's key ring
    std::function<bool(const RuntimeContainer& pack)> IsCaster; // whether the pack's owner casts spells
    std::function<ActorConditions*(const RuntimeContainer& pack)> ConditionsOf; // the owner's; null without an owner
};

/// Moves items between containers, and says why when it doesn't. Large items take several of a container's slots, and
/// worn items take none.
namespace InventoryTransfer {

inline constexpr int RingOfVelkasId = 6;
inline constexpr int CharSlotBudget = 20;
inline constexpr int OtherSlotBudget = 28;

enum class Result {
    Moved = 0,
    GoldConverted = 1,
    DoesNotFit = 2,
    Blocked = 3, // nothing to move
    SwappedEquipped = 4,
    MustKeepEquipped = 5,
    LitTorchRefused = 6,
    Cancelled = 7,
};
BOOST_DESCRIBE_ENUM(Result, Moved, GoldConverted, DoesNotFit, Blocked, SwappedEquipped, MustKeepEquipped,
                    LitTorchRefused, Cancelled)

/// A move that is over already, or that waits until the player has chosen a quantity.
struct TransferPlan {
    std::optional<Result> Immediate; // none: ask for a quantity, then Apply or Distribute
    int MaxQuantity = 0;
    bool AllowShare = false; // the player may instead share the stack among the party
    RuntimeContainerPtr Source;
    RuntimeContainerPtr Target;
    RuntimeItemPtr Item;
    RuntimeItemPtr TopUp; // the stack that grows; null: the item is added as a new one
};

/// Moves an item, unless the player has to say how many.
TransferPlan Plan(const RuntimeContainerPtr& source, RuntimeItemPtr item, const RuntimeContainerPtr& target,
                  const TransferContext& context);
Result Apply(const TransferPlan& plan, int quantity, const ObjectInfoSet& objects);
/// Moves as many as possible without a question.
Result Move(const RuntimeContainerPtr& source, RuntimeItemPtr item, const RuntimeContainerPtr& target,
            const TransferContext& context);

/// Shares a stack among the members who have room for all of it.
Result Distribute(const TransferPlan& plan, std::span<const RuntimeContainerPtr> recipients,
                  const TransferContext& context);
/// Gives each item to the member whom it helps most, and shares stacks. Says how many items are left behind.
std::size_t TakeAll(const RuntimeContainerPtr& source, std::span<const RuntimeContainerPtr> members,
                    const TransferContext& context);

bool CanFit(const RuntimeContainer& target, const RuntimeItem& item, const ObjectInfoSet& objects);
/// Whether an item fits. To make room, this may sort the container and merge its stacks.
bool HasRoomFor(RuntimeContainer& target, const RuntimeItem& item, const ObjectInfoSet& objects);
/// The key ring takes only keys. It always has room for one more of a kind that it holds.
bool RingHasRoomFor(const RuntimeContainer& ring, const RuntimeItem& item, const ObjectInfoSet& objects);

/// Why a member can't put an item down, put it away or sell it; none when he can. The party keeps what the story needs.
std::optional<Result> LeavingRefusal(const RuntimeContainer& source, const RuntimeItem& item,
                                     const TransferContext& context);

} // namespace InventoryTransfer

namespace InventoryAcquire {

/// Gives a new item to the first receiver with room for it. A key goes onto the key ring. False when nobody has room.
bool TryGive(const RuntimeItemPtr& item, std::span<const RuntimeContainerPtr> receivers,
             const TransferContext& context);
/// A starving member eats at once when food arrives.
void FeedIfStarving(RuntimeContainer& receiver, const RuntimeItem& arrived, const TransferContext& context);

} // namespace InventoryAcquire

} // namespace Quillmere
