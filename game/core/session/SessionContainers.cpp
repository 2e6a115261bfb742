/*
 * Holds the containers of a loaded game and finds them by place, by owner or by zone. Load makes
 * one runtime container per saved record and enters the same object in the full list and, where
 * they apply, in the lists by place and by character. A drop on the ground first asks
 * ResolveGroundDropTarget, which changes nothing, and then Claim, which may turn a pool slot into
 * a bag. Whatever moves a bag must update the list by place too, or searches still find it at the
 * old spot. Load checks items against the object table, so that table has to be set first.
 */
#include "game/core/session/SessionContainers.hpp"

#include "engine/base/Numbers.hpp"
#include "game/core/session/SessionValues.hpp"
#include "game/records/ContainerLocator.hpp"
#include "game/records/items/ItemIds.hpp"
#include "game/records/saves/SaveGameZoneContainerData.hpp"
#include "game/resources/LeaveOut.hpp"
#include "game/rules/items/GroundContainerPool.hpp"
#include "game/rules/items/InventoryEquip.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

// The empty state stands in until Load, so Loaded() has something to dereference from the start.
SessionContainers::SessionContainers(const SessionValues& game)
    : _game(game), _loaded(std::make_shared<SaveGameZoneContainerStateData>())
{
}

SessionContainers::~SessionContainers()
{
    // Other code may still hold containers whose callbacks capture this object. Clear removes
    // these callbacks before the object is gone.
    Clear();
}

/// Comes about when a mod was off for a while: its sword, unknown by then, didn't give way to another one.
static bool IsWornTwice(const RuntimeContainer& pack, const RuntimeItemPtr& item, ObjectType type,
                        const ObjectInfoSet& objects)
{
    const bool canBeWorn =
        InventoryEquip::CanEquipCategory(type, false) || InventoryEquip::CanEquipCategory(type, true);
    // FindEquipped returns one item per type. If two swords are flagged as worn, the test is false
    // for the one it returns and true for the other, so Load unequips just that one.
    return canBeWorn && pack.IsPack() && item->Has(ItemFlags::Equipped) &&
           InventoryEquip::FindEquipped(pack, type, objects) != item;
}

void SessionContainers::Load(const SaveGameZoneContainerStateData& saved)
{
    Clear();
    _loaded = std::make_shared<SaveGameZoneContainerStateData>(saved);
    // The counter advances for zones without containers too, because it is an index into the list
    // of zones that PoolRecordsInZone uses later.
    for (int entry = 0; const auto& zone : _loaded->Zones) {
        for (int index = 0; const SaveGameContainerData& snap : zone.Containers) {
            const auto container = RuntimeContainer::FromSnapshot(snap);
            for (const RuntimeItemPtr& item : container->Items) {
                // An unknown object is reported but stays in its container, so nothing is lost
                // from the saved contents here.
                const auto* kind = _objects->GetById(item->ObjectId);
                if (!kind)
                    LeaveOut("OBJINFO.DAT", fmt::format("thing {}", item->ObjectId),
                             "A pack or a chest holds one, and its place there looks empty.");
                else if (IsWornTwice(*container, item, kind->ObjectType, *_objects))
                    item->Clear(ItemFlags::Equipped);
            }
            container->TouchClock = [this] { return Wrap<int>(_game.Progress.GameTimeIn2Seconds); };
            _all.push_back({container, entry, index++});
            // Free slots stay out of the lists by place, since no bag lies at their coordinates.
            // ClaimPoolSlot enters them once they are used.
            if (container->ContainerType != SaveGameContainerType::Free)
                _byPlace[{zone.ZoneNumber, snap.Location.X, snap.Location.Y}].push_back(container);
            if (const auto owner = snap.OwnerCharacterIndex()) {
                _byCharacter[*owner] = container;
                container->ContentChanged = [this, owner] { InventoryChanged.Raise(*owner); };
            } else {
                // The callback captures a plain reference, as a shared pointer to its own
                // container would keep that container alive. The type is tested at each change
                // because a free slot can become a bag after loading.
                container->ContentChanged = [this, &bag = *container] {
                    if (bag.ContainerType == SaveGameContainerType::Bag)
                        GroundContainerPool::RecomputeHoldsProtectedItem(bag, *_objects);
                };
            }
        }
        entry++;
    }
}

void SessionContainers::Clear()
{
    for (const Saved& saved : _all) {
        saved.Container->TouchClock = {};
        saved.Container->ContentChanged = {};
        saved.Container->Items.clear();
    }
    _loaded = std::make_shared<SaveGameZoneContainerStateData>();
    _all.clear();
    _byPlace.clear();
    _byCharacter.clear();
}

RuntimeContainerPtr SessionContainers::GetActorInventory(int character) const
{
    const auto found = _byCharacter.find(character);
    return found == _byCharacter.end() ? nullptr : found->second;
}

bool SessionContainers::IsLive(const RuntimeContainer& container) const
{
    // Both bounds belong to the range: a container for chapters 2 to 4 exists in 2, 3 and 4.
    return container.MinChapter <= _game.Progress.Chapter && _game.Progress.Chapter <= container.MaxChapter;
}

RuntimeContainerPtr SessionContainers::GetRuntimeContainerAt(int zone, int x, int y) const
{
    const auto here = _byPlace.find({zone, x, y});
    if (here == _byPlace.end())
        return nullptr;
    // Several containers can share a place in different chapters. With chests for chapters 1 to 2
    // and 3 to 4, chapter 3 finds the second one. In chapter 5 neither is live, and the last in
    // the list is returned, which callers must expect. Taking the last is valid because no list is
    // empty.
    const auto live = std::ranges::find_if(here->second, [&](const auto& container) { return IsLive(*container); });
    return live == here->second.end() ? here->second.back() : *live;
}

RuntimeContainerPtr SessionContainers::GetLiveContainerAt(int zone, int x, int y) const
{
    // The search can fall back to a container of another chapter, so the chapter is tested again
    // here.
    const RuntimeContainerPtr container = GetRuntimeContainerAt(zone, x, y);
    return container && container->ContainerType != SaveGameContainerType::Free && IsLive(*container) ? container
                                                                                                      : nullptr;
}

RuntimeContainerPtr SessionContainers::GoodsOfEnemy(int encounter, int place) const
{
    // The place in the encounter serves as x and the encounter as y: place 3 of encounter 12 is
    // found at (100, 3, 12).
    constexpr int enemies = 100; // the zone number under which saves keep these packs
    return GetLiveContainerAt(enemies, place, encounter);
}

std::vector<RuntimeContainerPtr> SessionContainers::ActivePartyPacks() const
{
    std::vector<RuntimeContainerPtr> packs;
    for (const int character : _game.Marching.ActivePartyIndices) {
        if (const RuntimeContainerPtr pack = GetActorInventory(character))
            packs.push_back(pack);
    }
    return packs;
}

std::vector<RuntimeContainerPtr> SessionContainers::PoolRecordsInZone(int zone) const
{
    std::vector<RuntimeContainerPtr> records;
    for (const Saved& saved : _all) {
        // The zone comes from the save's entry and not from the container, so a slot stays in the
        // pool of the zone it was saved under.
        if (_loaded->Zones[saved.ZoneEntry].ZoneNumber == zone)
            records.push_back(saved.Container);
    }
    return records;
}

std::vector<RuntimeContainerPtr> SessionContainers::LiveInZone(int zone, SaveGameContainerType type) const
{
    auto containers = PoolRecordsInZone(zone);
    std::erase_if(containers, [&](const auto& c) { return c->ContainerType != type || !IsLive(*c); });
    return containers;
}

std::vector<RuntimeContainerPtr> SessionContainers::GroundBagsInZone(int zone) const
{
    return LiveInZone(zone, SaveGameContainerType::Bag);
}

std::vector<RuntimeContainerPtr> SessionContainers::SelfSpawnedLootInZone(int zone) const
{
    return LiveInZone(zone, SaveGameContainerType::ScriptedLoot);
}

GroundDropTarget SessionContainers::ResolveGroundDropTarget(int zone, int x, int y) const
{
    // A live container at this spot wins even if it is full. Callers have to check the room
    // themselves.
    if (const RuntimeContainerPtr here = GetLiveContainerAt(zone, x, y))
        return {.Container = here, .Zone = zone, .X = x, .Y = y};
    auto pool = PoolRecordsInZone(zone);
    // Records without capacity can't hold a thing, so they mustn't be offered as bags.
    std::erase_if(pool, [](const auto& slot) { return slot->Capacity == 0; });
    const auto slot = GroundContainerPool::SelectSlot(pool, *_objects);
    // A recycled bag counts as new as well, so Claim moves it here.
    return {slot.container, slot.container != nullptr, slot.recycled, zone, x, y};
}

RuntimeContainerPtr SessionContainers::Claim(const GroundDropTarget& target)
{
    // After another load the list holds other objects, so a target from the earlier game isn't
    // found and nothing is claimed.
    if (std::ranges::find(_all, target.Container, &Saved::Container) == _all.end())
        return nullptr;
    const GroundDropTarget now = ResolveGroundDropTarget(target.Zone, target.X, target.Y);
    // When the zone has no bag left, IsNewBag is false and the null container is returned as it
    // is.
    if (now.IsNewBag)
        ClaimPoolSlot(now.Container, now.Zone, now.X, now.Y);
    return now.Container;
}

void SessionContainers::ForgetLocation(const RuntimeContainerPtr& container)
{
    const auto here = _byPlace.find({container->Zone, container->X, container->Y});
    if (here == _byPlace.end())
        return;
    std::erase(here->second, container);
    // GetRuntimeContainerAt takes the last element of a list without a test, so an empty list must
    // not remain.
    if (here->second.empty())
        _byPlace.erase(here);
}

void SessionContainers::ClaimPoolSlot(const RuntimeContainerPtr& slot, int zone, int x, int y)
{
    // This reads the coordinates still stored in the slot, so it has to come before the claim
    // gives the slot new ones.
    ForgetLocation(slot);
    // Whether a zone is underground is known just for the current one; for another zone this is
    // false.
    const bool underground = zone == _game.Place.CurrentZone && _game.Place.CurrentZoneUnderground;
    GroundContainerPool::Claim(*slot, zone, x, y, Wrap<int>(_game.Progress.GameTimeIn2Seconds), underground);
    auto& here = _byPlace[{zone, x, y}];
    // At the front, the new bag is found before other live containers at the same place.
    here.insert(here.begin(), slot);
}

bool SessionContainers::ReleaseGroundBagIfEmpty(const RuntimeContainerPtr& bag)
{
    if (!GroundContainerPool::ReleaseIfEmpty(*bag))
        return false;
    // The slot stays in the full list and can be claimed again; just its place is given up.
    ForgetLocation(bag);
    return true;
}

RuntimeContainerPtr SessionContainers::FreeBagIn(int zone) const
{
    const auto pool = PoolRecordsInZone(zone);
    // Unlike ResolveGroundDropTarget, this never offers a bag that is in use.
    const auto free = std::ranges::find_if(
        pool, [](const auto& c) { return c->ContainerType == SaveGameContainerType::Free && c->Capacity > 0; });
    return free == pool.end() ? nullptr : *free;
}

bool SessionContainers::HasGroundRoomAt(int zone, int x, int y) const
{
    const RuntimeContainerPtr here = GetLiveContainerAt(zone, x, y);
    return (here && std::ssize(here->Items) < here->Capacity) || FreeBagIn(zone);
}

std::vector<RuntimeContainerPtr> SessionContainers::StowGroundPile(RuntimeContainer& pile, int zone, int x, int y)
{
    constexpr int bagSpacing = 400; // world units
    std::vector<RuntimeContainerPtr> filled;
    // The first bag may be a recycled one, whose contents get lost. The later ones come from
    // FreeBagIn, so a large pile doesn't empty further bags.
    for (RuntimeContainerPtr bag = Claim(ResolveGroundDropTarget(zone, x, y)); bag && !pile.Items.empty();) {
        const auto room = static_cast<std::ptrdiff_t>(bag->Capacity) - std::ssize(bag->Items);
        // With 18 of 20 places taken and 5 things on the pile, 2 move and 3 remain. A full or
        // overfull container gives 0, so nothing moves and it isn't among the returned bags.
        const auto end = pile.Items.begin() + std::clamp<std::ptrdiff_t>(room, 0, std::ssize(pile.Items));
        if (end != pile.Items.begin()) {
            bag->Items.insert(bag->Items.end(), pile.Items.begin(), end);
            pile.Items.erase(pile.Items.begin(), end);
            // The items were moved directly between the lists, so both containers must be told,
            // and only once both are complete.
            pile.Changed();
            bag->Changed();
            filled.push_back(bag);
        }
        // Without this stop, another free slot would be claimed and left lying empty.
        if (pile.Items.empty())
            break;
        bag = FreeBagIn(zone);
        if (bag) {
            do {
                // The next bag goes to the first unoccupied step eastwards: from x 1000, with
                // something at 1400, it lands at 1800. Containers of other chapters count as
                // occupying a place too.
                x += bagSpacing;
            } while (_byPlace.contains({zone, x, y}));
            ClaimPoolSlot(bag, zone, x, y);
        }
    }
    return filled;
}

int SessionContainers::ContainerCountOf(int zone, int x, int y, int objectId) const
{
    // A runtime container decides the count even when it isn't live. The loaded state and the
    // fixed objects are asked only if there is none at this place.
    if (const RuntimeContainerPtr here = GetRuntimeContainerAt(zone, x, y))
        return InventoryQuery::CountByKind(here.get(), objectId);
    const SaveGameContainerData* shipped = ContainerLocator::FindContainerAtLocation(
        _loaded.get(), FixedObjects.get(), zone, x, y, _game.Progress.Chapter);
    return shipped ? InventoryQuery::CountByKind(RuntimeContainer::FromSnapshot(*shipped).get(), objectId) : 0;
}

int SessionContainers::CountCarriedBy(int character, int objectId) const
{
    return InventoryQuery::CountByKind(GetActorInventory(character).get(), objectId);
}

bool SessionContainers::EquippedOfType(int character, ObjectType type) const
{
    const RuntimeContainerPtr pack = GetActorInventory(character);
    return pack && InventoryEquip::FindEquipped(*pack, type, *_objects);
}

bool SessionContainers::PartyCarriesNote(int note) const
{
    return std::ranges::any_of(ActivePartyPacks(), [&](const RuntimeContainerPtr& pack) {
        // The item's Variable holds the number of the note, so the object id alone isn't enough.
        return std::ranges::any_of(
            pack->Items, [&](const auto& item) { return item->ObjectId == ItemIds::Note && item->Variable == note; });
    });
}

} // namespace Quillmere
