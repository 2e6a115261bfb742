#pragma once

#include "engine/base/Signal.hpp"
#include "game/records/items/ObjectInfo.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"

#include <map>

namespace Quillmere {

enum class SaveGameContainerType : std::uint8_t;
struct FixedObjectSet;
struct SessionValues;
struct SaveGameZoneContainerStateData;

/// Where something that is dropped on the ground would go.
struct GroundDropTarget {
    RuntimeContainerPtr Container; // null: the zone has no bag left
    bool IsNewBag = false;
    bool Recycled = false; // the bag lies elsewhere, and what it holds there gets lost
    int Zone = 0;
    int X = 0;
    int Y = 0;

    bool Resolved() const { return Container != nullptr; }
};

/// Every container of the running game, by its place and by its owner. Those of a save live as long as the game.
class SessionContainers {
public:
    explicit SessionContainers(const SessionValues& game);
    ~SessionContainers();
    SessionContainers(const SessionContainers&) = delete;

    void Load(const SaveGameZoneContainerStateData& saved);
    /// Empties the containers, too, for some may still be held elsewhere. They raise no signal any more.
    void Clear();

    Signal<int> InventoryChanged; // with the character

    // The kinds of items
    std::shared_ptr<const ObjectInfoSet> ObjectInfo() const { return _objects; }
    void SetObjectInfo(std::shared_ptr<const ObjectInfoSet> objects) { _objects = std::move(objects); }
    /// What the world began with. Null when the file is missing.
    std::shared_ptr<const FixedObjectSet> FixedObjects;

    // By owner or place. All give null when there is none.
    RuntimeContainerPtr GetActorInventory(int character) const;
    /// Of several at one place, the container that exists in this chapter; else the last.
    RuntimeContainerPtr GetRuntimeContainerAt(int zone, int x, int y) const;
    RuntimeContainerPtr GetLiveContainerAt(int zone, int x, int y) const;
    RuntimeContainerPtr SharedKeysInventory() const { return GetRuntimeContainerAt(0, 7, 0); }
    /// Where things wait that the party had to leave behind.
    RuntimeContainerPtr GroundPile() const { return GetRuntimeContainerAt(0, 8, 0); }
    /// In party order, without members who have no pack.
    std::vector<RuntimeContainerPtr> ActivePartyPacks() const;

    // By zone
    std::vector<RuntimeContainerPtr> PoolRecordsInZone(int zone) const;
    std::vector<RuntimeContainerPtr> GroundBagsInZone(int zone) const;
    std::vector<RuntimeContainerPtr> SelfSpawnedLootInZone(int zone) const;

    // Things on the ground
    GroundDropTarget ResolveGroundDropTarget(int zone, int x, int y) const;
    /// The container to drop something into. Looks for one again, since another thing may have been dropped after the
    /// target was found. Null when there is no room any more, or when the target is of another game.
    RuntimeContainerPtr Claim(const GroundDropTarget& target);
    /// False when it isn't an empty bag.
    bool ReleaseGroundBagIfEmpty(const RuntimeContainerPtr& bag);
    /// Whether something can be left at a place without emptying a bag elsewhere.
    bool HasGroundRoomAt(int zone, int x, int y) const;
    /// Puts the pile into bags at a place and east of it, and gives those that took something. The rest stays on the
    /// pile when the zone has no bag left.
    std::vector<RuntimeContainerPtr> StowGroundPile(RuntimeContainer& pile, int zone, int x, int y);

    // How many of an object there are. A stack counts its units.
    int ContainerCountOf(int zone, int x, int y, int objectId) const;
    int CountCarriedBy(int character, int objectId) const;
    bool EquippedOfType(int character, ObjectType type) const;
    bool PartyCarriesNote(int note) const;

    /// A container with its place in the save.
    struct Saved {
        RuntimeContainerPtr Container;
        int ZoneEntry = 0; // in the save's list of zones
        int Index = 0;     // among the zone's containers
    };
    const std::vector<Saved>& All() const { return _all; }
    const SaveGameZoneContainerStateData& Loaded() const { return *_loaded; }

private:
    using Place = std::tuple<int, int, int>; // zone, x, y

    bool IsLive(const RuntimeContainer& container) const;
    std::vector<RuntimeContainerPtr> LiveInZone(int zone, SaveGameContainerType type) const;
    RuntimeContainerPtr FreeBagIn(int zone) const;
    void ForgetLocation(const RuntimeContainerPtr& container);
    /// Makes `slot` an empty bag at a place.
    void ClaimPoolSlot(const RuntimeContainerPtr& slot, int zone, int x, int y);

    const SessionValues& _game;
    std::shared_ptr<const SaveGameZoneContainerStateData> _loaded;
    std::shared_ptr<const ObjectInfoSet> _objects = std::make_shared<ObjectInfoSet>();
    std::vector<Saved> _all;
    std::map<Place, std::vector<RuntimeContainerPtr>> _byPlace; // no list is empty
    std::map<int, RuntimeContainerPtr> _byCharacter;
};

} // namespace Quillmere
