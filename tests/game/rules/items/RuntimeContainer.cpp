/*
 * Checks how containers come out of a save, how bags on the ground are taken and given back, and
 * how a used item is counted down. Container builds the object under test and arms its change
 * listener; the tested code then alters it in place, and HasChanged tells whether the change was
 * reported. Goods turns the contents into plain values, since pointers would differ between two
 * equal containers. A ground bag passes through Claim, then RecomputeHoldsProtectedItem once its
 * contents change, then ReleaseIfEmpty.
 */
#include "game/rules/items/RuntimeContainer.hpp"
#include "game/records/saves/SaveGameContainerData.hpp"
#include "game/rules/items/GroundContainerPool.hpp"
#include "game/rules/items/InventoryConsume.hpp"
#include "tests/support/Containers.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum SaveGameContainerDataType;
using enum SaveGameContainerType;

namespace {

// The data types are bits: 144 marks a bag of the pool, and a further 64 makes it 208 while it
// holds protected goods.
constexpr auto PoolBag = static_cast<SaveGameContainerDataType>(128 | 16);
constexpr auto ProtectedPoolBag = static_cast<SaveGameContainerDataType>(128 | 16 | 64);

// Items are copied into fresh shared objects, so containers built from one list stay independent.
// They go straight into the vector, past Changed, which leaves the listener unmoved until the
// tested code reports something.
RuntimeContainerPtr Container(SaveGameContainerType type, SaveGameContainerDataType data = {},
                              std::optional<int> timestamp = {}, std::vector<RuntimeItem> items = {})
{
    auto container = std::make_shared<RuntimeContainer>();
    container->ContainerType = type;
    container->DataTypes = data;
    container->Timestamp = timestamp;
    container->ContentChanged = ChangeListener();
    for (const RuntimeItem& item : items)
        container->Items.push_back(std::make_shared<RuntimeItem>(item));
    return container;
}

std::vector<RuntimeItem> Goods(const RuntimeContainer& container)
{
    std::vector<RuntimeItem> goods;
    for (const RuntimeItemPtr& item : container.Items)
        goods.push_back(*item);
    return goods;
}

TEST(RuntimeContainer, ComesFromASave)
{
    // Three items are stored but NumberOfItems is 2, so {99, 99, 99} must not turn up among the
    // goods. The flag word 0x2040 of the second item becomes Blessed1 and Equipped.
    const SaveGameContainerData saved{
        .Location = {.Zone = 3, .MinChapter = 1, .MaxChapter = 9, .WorldItemId = 40, .X = 100, .Y = 200},
        .ContainerType = Chest,
        .NumberOfItems = 2,
        .Capacity = 5,
        .DataTypes = Lock,
        .Items = {{72, 3, 0}, {22, 90, 0x2040}, {99, 99, 99}},
        .LockData = SaveGameContainerLockData{.Difficulty = 50, .TrapDamage = 7},
    };
    const auto chest = RuntimeContainer::FromSnapshot(saved);
    EXPECT_EQ(Goods(*chest), (std::vector<RuntimeItem>{{72, 3}, {22, 90, ItemFlags::Blessed1 | ItemFlags::Equipped}}));
    EXPECT_EQ(chest->Capacity, 5);
    EXPECT_EQ(chest->X, 100);
    EXPECT_FALSE(chest->IsShop);

    chest->ContentChanged = ChangeListener();
    chest->SpendTrap();
    EXPECT_TRUE(chest->TrapDisarmed && HasChanged(*chest));
    // Spending the trap puts TrapDamage back to its default but keeps the difficulty of 50, so the
    // lock stays as hard as before.
    EXPECT_EQ(*chest->Params, (SaveGameContainerLockData{.Difficulty = 50}));
}

TEST(RuntimeContainer, RemembersWhenItChanged)
{
    const auto bag = Container(Bag, Timestamp);
    const auto chest = Container(Chest);
    int told = 0;
    // Both report the change, so told reaches 2. Whether the time is written depends on the
    // Timestamp bit: the bag goes to 1234 and gets a dirty header, the chest stays without a time.
    for (const auto& container : {bag, chest}) {
        container->TouchClock = [] { return 1234; };
        container->ContentChanged = [&] { told++; };
        container->Changed();
    }
    EXPECT_EQ(bag->Timestamp, 1234);
    EXPECT_TRUE(bag->HeaderDirty);
    EXPECT_EQ(chest->Timestamp, std::nullopt);
    EXPECT_FALSE(chest->HeaderDirty);
    EXPECT_EQ(told, 2);
}

TEST(GroundContainerPool, TakesTheBagThatWasForgottenFirst)
{
    constexpr std::uint8_t heirloom = 60;
    // CannotBeDiscarded rules a bag out altogether, unlike the protected bit, which just puts it
    // at the end of the queue.
    const ObjectInfoSet objects{.Items = {{.Flags = ObjectFlags::CannotBeDiscarded, .Number = heirloom}}};
    const auto chest = Container(Chest);
    const auto storysOwn = Container(ScriptedLoot, SelfSpawn);
    const auto needed = Container(Bag, PoolBag, 10, {{heirloom, 1}});
    const auto precious = Container(Bag, ProtectedPoolBag, 10);
    const auto older = Container(Bag, PoolBag, 50);
    const auto asOld = Container(Bag, PoolBag, 50);
    const auto newer = Container(Bag, PoolBag, 60);
    const auto untouched = Container(Bag, SelfSpawn);
    const auto unused = Container(Free);
    // A free slot wins and doesn't count as recycled. Otherwise the bag with the lowest time goes;
    // no time counts as older still, and a tie goes to the first in the zone, as with older and
    // asOld at 50. Precious has 10 yet waits behind them, because unprotected bags go first.
    // StorysOwn has no time either and would beat newer if its type were not ScriptedLoot.
    const struct {
        const char* what;
        std::vector<RuntimeContainerPtr> zone;
        RuntimeContainerPtr chosen;
        bool recycled;
    } cases[] = {
        {"a free one", {older, unused, Container(Free)}, unused, false},
        {"the oldest", {chest, precious, newer, older, asOld}, older, true},
        {"one without a time", {older, untouched}, untouched, true},
        {"protected goods last of all", {chest, precious}, precious, true},
        {"none that the story has laid out", {storysOwn, newer}, newer, true},
        {"nor one with what it needs", {needed, precious}, precious, true},
        {"none", {chest, needed, storysOwn}, nullptr, false},
    };
    for (const auto& c : cases) {
        const auto slot = GroundContainerPool::SelectSlot(c.zone, objects);
        EXPECT_EQ(slot.container, c.chosen) << c.what;
        EXPECT_EQ(slot.recycled, c.recycled) << c.what;
    }
}

TEST(GroundContainerPool, ABagComesAndGoes)
{
    // Starts with a left-over item and an old time, so that Claim has to clear the one and replace
    // the other with 777.
    const auto bag = Container(Free, Timestamp, 5, {{72, 1}});
    GroundContainerPool::Claim(*bag, 3, 1000, 2000, 777, true);
    EXPECT_TRUE(bag->Items.empty());
    EXPECT_EQ(bag->ContainerType, Bag);
    EXPECT_EQ(bag->DataTypes, PoolBag);
    EXPECT_EQ(bag->WorldItemId, 137);
    EXPECT_EQ(bag->Timestamp, 777);
    EXPECT_TRUE(HasChanged(*bag) && bag->HeaderDirty);

    ObjectInfoSet objects;
    objects.Items = {{.Flags = ObjectFlags::Protected, .Number = 22}};
    bag->Items = {std::make_shared<RuntimeItem>(RuntimeItem{22})};
    GroundContainerPool::RecomputeHoldsProtectedItem(*bag, objects);
    EXPECT_EQ(bag->DataTypes, ProtectedPoolBag);
    EXPECT_FALSE(GroundContainerPool::ReleaseIfEmpty(*bag));

    bag->Items.clear();
    // The protected bit follows the contents when this is called, not when Items is cleared, so it
    // is run again before the release.
    GroundContainerPool::RecomputeHoldsProtectedItem(*bag, objects);
    EXPECT_TRUE(GroundContainerPool::ReleaseIfEmpty(*bag));
    EXPECT_EQ(bag->ContainerType, Free);
    // An empty chest is no bag of the pool and keeps its place: emptiness alone doesn't release a
    // container.
    EXPECT_FALSE(GroundContainerPool::ReleaseIfEmpty(*Container(Chest, SelfSpawn)));
}

TEST(InventoryConsume, TakesAUnitAUseOrTheWholeItem)
{
    enum : std::uint8_t { Rations = 72, Picks = 80, Torch = 84, Lute = 81, Staff = 1, Sword = 22, Unheard = 130 };
    constexpr std::uint8_t Scroll = 133, OldSword = 23;
    ObjectInfoSet objects;
    // Torch and Unheard have no record here. Unheard is still counted down in units while a Torch
    // is refused, so that refusal hangs on the object's number and not on a flag.
    objects.Items = {
        {.Flags = ObjectFlags::Stackable, .Number = Rations},
        {.Flags = ObjectFlags::LimitedUses | ObjectFlags::DiscardWhenEmpty, .Number = Picks},
        {.Flags = ObjectFlags::LimitedUses, .Number = Staff},
        {.Flags = ObjectFlags::Degradable, .Number = Sword},
        {.Number = Lute},
        {.ObjectType = ObjectType::MagicalScroll, .Number = Scroll},
        {.ObjectType = ObjectType::Sword, .Number = OldSword},
    };
    // What the item's number means decides the outcome. Units and uses drop by one, and at zero
    // the item goes, except a staff, which has LimitedUses without DiscardWhenEmpty. A spell or a
    // condition is no count, so the whole item goes. Removal moves the last item into the gap:
    // taking the Rations from {Rations, Sword, Lute} leaves {Lute, Sword}.
    const struct {
        const char* what;
        std::vector<RuntimeItem> before;
        std::uint8_t object;
        bool taken;
        std::vector<RuntimeItem> after;
    } cases[] = {
        {"one of many", {{Sword, 90}, {Rations, 3}}, Rations, true, {{Sword, 90}, {Rations, 2}}},
        {"the last one", {{Rations, 1}, {Sword, 90}, {Lute}}, Rations, true, {{Lute}, {Sword, 90}}},
        {"a use", {{Picks, 2}}, Picks, true, {{Picks, 1}}},
        {"the last use", {{Picks, 1}}, Picks, true, {}},
        {"a staff stays when it is spent", {{Staff, 1}}, Staff, true, {{Staff, 0}}},
        {"then the next one helps", {{Staff, 0}, {Staff, 5}}, Staff, true, {{Staff, 0}, {Staff, 4}}},
        {"or none", {{Staff, 0}}, Staff, false, {{Staff, 0}}},
        {"units of a kind that doesn't show them", {{Lute, 7}}, Lute, true, {{Lute, 6}}},
        {"a spell is no number", {{Scroll, 9}}, Scroll, true, {}},
        {"nor is a condition", {{Sword, 90}}, Sword, true, {}},
        {"not even that of a sword that never wears", {{OldSword, 100}}, OldSword, true, {}},
        {"a kind without a record", {{Unheard, 2}}, Unheard, true, {{Unheard, 1}}},
        {"torches burn down", {{Torch, 2}}, Torch, false, {{Torch, 2}}},
        {"nothing there", {{Sword, 90}}, Rations, false, {{Sword, 90}}},
    };
    for (const auto& c : cases) {
        const auto pack = Container(Inventory, {}, {}, c.before);
        EXPECT_EQ(InventoryConsume::TryConsumeOne(*pack, c.object, objects), c.taken) << c.what;
        EXPECT_EQ(Goods(*pack), c.after) << c.what;
        EXPECT_EQ(HasChanged(*pack), c.taken) << c.what;
    }
}

} // namespace
