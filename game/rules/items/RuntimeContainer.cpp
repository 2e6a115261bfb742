#include "game/rules/items/RuntimeContainer.hpp"

#include "game/records/world/WorldEntityType.hpp"

namespace Quillmere {

using enum SaveGameContainerDataType;

namespace {

SaveGameContainerDataType With(SaveGameContainerDataType types, SaveGameContainerDataType type, bool set)
{
    const int others = static_cast<int>(types) & ~static_cast<int>(type);
    return static_cast<SaveGameContainerDataType>(others | (set ? static_cast<int>(type) : 0));
}

} // namespace

std::shared_ptr<RuntimeContainer> RuntimeContainer::FromSnapshot(const SaveGameContainerData& snap)
{
    auto container = std::make_shared<RuntimeContainer>();
    container->Capacity = snap.Capacity;
    container->ContainerType = snap.ContainerType;
    container->OwnerActorNumber = snap.Location.ActorNumber;
    container->Zone = snap.Location.Zone;
    container->X = snap.Location.X;
    container->Y = snap.Location.Y;
    container->WorldItemId = snap.Location.WorldItemId;
    container->MinChapter = snap.Location.MinChapter;
    container->MaxChapter = snap.Location.MaxChapter;
    container->DataTypes = snap.DataTypes;
    if (snap.DialogData)
        container->DialogId = snap.DialogData->DialogId;
    container->Timestamp = snap.Timestamp;
    container->IsShop = snap.ShopData.has_value();
    container->Shop = snap.ShopData;
    container->Params = snap.LockData;
    const auto filled = std::min<std::size_t>(snap.NumberOfItems, snap.Items.size());
    for (const SaveGameInventoryItemData& item : std::span(snap.Items).first(filled))
        container->Items.push_back(std::make_shared<RuntimeItem>(
            RuntimeItem{item.ObjectId, item.Variable, Quillmere::ItemFlags{item.ItemFlags}}));
    return container;
}

void RuntimeContainer::MarkDirty()
{
    _dirty = true;
    if (TouchClock)
        GroundContainerPool::Touch(*this, TouchClock());
    if (ContentChanged)
        ContentChanged();
}

void RuntimeContainer::SpendTrap()
{
    TrapDisarmed = true;
    if (Params)
        Params->TrapDamage = 0;
    MarkDirty();
}

int ContainerImage::IndexForWorldEntityType(int type)
{
    using enum WorldEntityType;
    switch (static_cast<WorldEntityType>(type)) {
    case Container:
        return 1;
    case Building:
        return 10;
    case Grave:
        return 3;
    case Corpse:
        return DeadBodyIndex;
    case Dirt:
        return 2;
    case Crystals:
        return 8;
    case Bush:
    case BushPoison:
    case BushHealing:
        return 6;
    case TreeStump:
        return 9;
    case DeadAnimal:
        return 5;
    default:
        return 0;
    }
}

GroundContainerPool::Slot GroundContainerPool::SelectSlot(std::span<const RuntimeContainerPtr> zoneContainers)
{
    const auto age = [](const RuntimeContainer& bag) {
        constexpr std::uint32_t last = 1u << 31;
        return static_cast<std::uint32_t>(bag.Timestamp.value_or(0)) |
               (Has(bag.DataTypes, HoldsProtectedItem) ? last : 0);
    };
    Slot oldest;
    for (const RuntimeContainerPtr& container : zoneContainers) {
        if (container->ContainerType == SaveGameContainerType::Free)
            return {container, false};
        if (Has(container->DataTypes, SelfSpawn) && (!oldest.container || age(*container) < age(*oldest.container)))
            oldest = {container, true};
    }
    return oldest;
}

void GroundContainerPool::Claim(RuntimeContainer& slot, int zone, int x, int y, int gameTime, bool underground)
{
    slot.Items.clear();
    slot.WorldItemId = static_cast<std::int16_t>(BagWorldItemIdFor(underground));
    slot.ContainerType = SaveGameContainerType::Bag;
    slot.Zone = zone;
    slot.X = x;
    slot.Y = y;
    slot.MinChapter = BagMinChapter;
    slot.MaxChapter = BagMaxChapter;
    slot.DataTypes = With(slot.DataTypes, SelfSpawn, true);
    slot.OwnerActorNumber = 0;
    Touch(slot, gameTime);
    slot.HeaderDirty = true;
    slot.MarkDirty();
}

void GroundContainerPool::Touch(RuntimeContainer& container, int gameTime)
{
    if (!Has(container.DataTypes, Timestamp))
        return;
    container.Timestamp = gameTime;
    container.HeaderDirty = true;
}

bool GroundContainerPool::ReleaseIfEmpty(RuntimeContainer& container)
{
    if (container.ContainerType != SaveGameContainerType::Bag || !Has(container.DataTypes, SelfSpawn) ||
        !container.Items.empty())
        return false;
    container.ContainerType = SaveGameContainerType::Free;
    container.HeaderDirty = true;
    container.MarkDirty();
    return true;
}

void GroundContainerPool::RecomputeHoldsProtectedItem(RuntimeContainer& container, const ObjectInfoSet& objects)
{
    const bool holds = std::ranges::any_of(container.Items, [&](const RuntimeItemPtr& item) {
        const ObjectInfo* kind = objects.GetById(item->ObjectId);
        return kind && kind->Has(ObjectFlags::Protected);
    });
    const auto types = With(container.DataTypes, HoldsProtectedItem, holds);
    if (types == container.DataTypes)
        return;
    container.DataTypes = types;
    container.HeaderDirty = true;
    container.MarkDirty();
}

void InventoryTransfer::RemoveAt(RuntimeContainer& container, std::size_t index)
{
    container.Items.at(index) = container.Items.back();
    container.Items.pop_back();
    container.MarkDirty();
}

bool InventoryConsume::TryConsumeOne(RuntimeContainer& inventory, int objectId, const ObjectInfoSet& objects)
{
    if (objectId == TorchObjectId)
        return false;
    const ObjectInfo* kind = objects.GetById(objectId);
    const bool hasUses = kind && kind->Has(ObjectFlags::LimitedUses);
    const bool countsUnits = !kind || hasUses || kind->Has(ObjectFlags::Stackable) || kind->Has(ObjectFlags::B8000) ||
                             inventory.ContainerType == SaveGameContainerType::SharedKeys;
    const bool staysWhenEmpty = hasUses && !kind->Has(ObjectFlags::DiscardWhenEmpty);
    for (std::size_t i = 0; i < inventory.Items.size(); i++) {
        RuntimeItem& item = *inventory.Items[i];
        if (item.ObjectId != objectId || (staysWhenEmpty && item.Variable == 0))
            continue;
        if (countsUnits && (item.Variable > 1 || staysWhenEmpty)) {
            item.Variable--;
            inventory.MarkDirty();
        } else {
            InventoryTransfer::RemoveAt(inventory, i);
        }
        return true;
    }
    return false;
}

} // namespace Quillmere
