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

/// Where a thing would lie if it were dropped on the ground.
struct GroundDropTarget {
    RuntimeContainerPtr Container; // null when the zone has no bag left
    bool IsNewBag = false;
    bool Recycled = false; // this bag still lies elsewhere, and its contents get lost
    int Zone = 0;
    int X = 0;
    int Y = 0;

    bool Resolved() const { return Container != nullptr; }
};

/// All containers of the running game: packs, chests, and bags on the ground.
class SessionContainers {
public:
    explicit SessionContainers(const SessionValues& game);
    ~SessionContainers();
    SessionContainers(const SessionContainers&) = delete;

    void Load(const SaveGameZoneContainerStateData& saved);
    /// Also empties the containers and silences their signals, since other code may still hold them.
    void Clear();

    Signal<int> InventoryChanged; // tells the character whose pack changed

    std::shared_ptr<const ObjectInfoSet> ObjectInfo() const { return _objects; }
    void SetObjectInfo(std::shared_ptr<const ObjectInfoSet> objects) { _objects = std::move(objects); }
    /// The chests, doors and signs of OBJFIXED.DAT. Null when the file is missing.
    std::shared_ptr<const FixedObjectSet> FixedObjects;

    // These give null when there is no such container.
    RuntimeContainerPtr GetActorInventory(int character) const;
    /// Prefers a container that exists in the current chapter.
    RuntimeContainerPtr GetRuntimeContainerAt(int zone, int x, int y) const;
    RuntimeContainerPtr GetLiveContainerAt(int zone, int x, int y) const;
    /// What an enemy carries, dead or alive. `place` is his place in the encounter.
    RuntimeContainerPtr GoodsOfEnemy(int encounter, int place) const;
    RuntimeContainerPtr SharedKeysInventory() const { return GetRuntimeContainerAt(0, 7, 0); }
    /// Things that the party had to leave behind, until they lie in bags on the ground.
    RuntimeContainerPtr GroundPile() const { return GetRuntimeContainerAt(0, 8, 0); }
    /// The packs in party order, without members who have none.
    std::vector<RuntimeContainerPtr> ActivePartyPacks() const;

    std::vector<RuntimeContainerPtr> PoolRecordsInZone(int zone) const;
    std::vector<RuntimeContainerPtr> GroundBagsInZone(int zone) const;
    std::vector<RuntimeContainerPtr> SelfSpawnedLootInZone(int zone) const;

    GroundDropTarget ResolveGroundDropTarget(int zone, int x, int y) const;
    /// Gets the container ready for a thing. Searches again, because another drop may have changed the target. Null
    /// when no bag is left or another game was loaded.
    RuntimeContainerPtr Claim(const GroundDropTarget& target);
    /// False when `bag` has contents or isn't a ground bag.
    bool ReleaseGroundBagIfEmpty(const RuntimeContainerPtr& bag);
    /// Whether a thing can be dropped here without emptying a bag elsewhere.
    bool HasGroundRoomAt(int zone, int x, int y) const;
    /// Moves the pile into bags, from this place eastwards, and returns them. Things that find no bag stay on the pile.
    std::vector<RuntimeContainerPtr> StowGroundPile(RuntimeContainer& pile, int zone, int x, int y);

    // Each unit of a stack counts.
    int ContainerCountOf(int zone, int x, int y, int objectId) const;
    int CountCarriedBy(int character, int objectId) const;
    bool EquippedOfType(int character, ObjectType type) const;
    bool PartyCarriesNote(int note) const;

    struct Saved {
        RuntimeContainerPtr Container;
        int ZoneEntry = 0; // index in the save's list of zones
        int Index = 0;     // index among the zone's containers
    };
    const std::vector<Saved>& All() const { return _all; }
    const SaveGameZoneContainerStateData& Loaded() const { return *_loaded; }

private:
    using Place = std::tuple<int, int, int>; // zone, x, y

    bool IsLive(const RuntimeContainer& container) const;
    std::vector<RuntimeContainerPtr> LiveInZone(int zone, SaveGameContainerType type) const;
    RuntimeContainerPtr FreeBagIn(int zone) const;
    void ForgetLocation(const RuntimeContainerPtr& container);
    void ClaimPoolSlot(const RuntimeContainerPtr& slot, int zone, int x, int y);

    const SessionValues& _game;
    std::shared_ptr<const SaveGameZoneContainerStateData> _loaded;
    std::shared_ptr<const ObjectInfoSet> _objects = std::make_shared<ObjectInfoSet>();
    std::vector<Saved> _all;
    std::map<Place, std::vector<RuntimeContainerPtr>> _byPlace; // no list is empty
    std::map<int, RuntimeContainerPtr> _byCharacter;
};

} // namespace Quillmere
