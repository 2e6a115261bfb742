/*
 * Moves items between packs, chests, bags and the key ring, and checks the result code together
 * with both containers' contents. Plan either finishes the move at once and reports it in
 * Immediate, or leaves that empty and waits for an amount, which goes to Apply, or for Distribute
 * to split the stack. Move, TakeAll and TryGive need no such answer. Money goes to the party's
 * gold and keys to the shared ring before any pack is considered. The fixture holds this shared
 * state and the context refers to it, so results can be read straight from the fixture.
 */
#include "game/rules/items/InventoryTransfer.hpp"

#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/rules/items/InventoryQuery.hpp"
#include "tests/support/Containers.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum ItemFlags;
using enum InventoryTransfer::Result;

namespace {

// Ring and Groat have no entry in Objects, so the rules that cover them must work from the kind
// alone.
enum : std::uint8_t {
    Staff = 1,
    Ring = 6,
    Jar = 20,
    Sword = 22,
    Axe = 23,
    Crown = 53,
    Groat = 54,
    Key = 61,
    OtherKey = 62,
    Rations = 72,
    Rope = 82,
    Torch = 84,
    Scroll = 133,
    Anvil = 140,
    Heirloom = 141,
};

// The entries differ in what decides a move: type for wielded things and keys, Stackable and
// MaxAmount for merging, 3 slots for the anvil, and CannotBeDiscarded for what must stay with the
// party.
const ObjectInfoSet Objects{
    .Items = {
        {.ObjectType = ObjectType::Staff, .Number = Staff},
        {.Flags = ObjectFlags::B8000, .MaxAmount = 50, .Number = Jar},
        {.ObjectType = ObjectType::Sword, .Number = Sword},
        {.ObjectType = ObjectType::Sword, .Number = Axe},
        {.Flags = ObjectFlags::Stackable, .MaxAmount = 100, .Number = Crown},
        {.ObjectType = ObjectType::Key, .Number = Key},
        {.ObjectType = ObjectType::Key, .Number = OtherKey},
        {.Flags = ObjectFlags::Stackable, .MaxAmount = 20, .ObjectType = ObjectType::Food, .Number = Rations},
        {.Number = Rope},
        {.Flags = ObjectFlags::Stackable, .MaxAmount = 10, .ObjectType = ObjectType::LightSource, .Number = Torch},
        {.ObjectType = ObjectType::MagicalScroll, .Number = Scroll},
        {.InventorySlots = 3, .Number = Anvil},
        {.Flags = ObjectFlags::CannotBeDiscarded, .Number = Heirloom},
    }};

/// A party with a key ring and a purse.
struct InventoryTransferTest : testing::Test {
    // Starts with two units of one key and has room for one more kind.
    RuntimeContainerPtr keys = MakeContainer(SaveGameContainerType::SharedKeys, {{Key, 2}}, 2);
    int gold = 5;
    RuntimeContainerPtr mage; // nobody else casts spells
    // Looked up with operator[], so a pack that was never given conditions gets an empty set on
    // first use. Map nodes don't move, so the pointer handed out stays valid when others are
    // added.
    std::map<const RuntimeContainer*, ActorConditions> conditions;
    // Must be declared after the members above, because its initialiser uses them. It sees later
    // changes to gold and mage, but SharedKeys is a raw pointer taken once, so a test should alter
    // the ring and not replace it.
    TransferContext context{
        .Objects = Objects,
        .PartyGold = gold,
        .SharedKeys = keys.get(),
        .IsCaster = [this](const RuntimeContainer& pack) { return &pack == mage.get(); },
        .ConditionsOf = [this](const RuntimeContainer& pack) { return &conditions[&pack]; },
    };
};

using Items = std::vector<RuntimeItem>;

TEST_F(InventoryTransferTest, MovesOrSaysWhyNot)
{
    const auto chest = SaveGameContainerType::Chest;
    const auto pack = SaveGameContainerType::Inventory;
    // Each case is settled by Plan alone, without a question. Wielded weapons leave a pack only in
    // exchange for one of the same type that is worn too, and both then keep their places. Crowns
    // are worth 10 each and groats 1, so 7 of them give 70 and 7.
    const struct {
        const char* what;
        SaveGameContainerType from;
        Items source; // the first one moves
        SaveGameContainerType to;
        Items target;
        InventoryTransfer::Result result;
        Items sourceAfter, targetAfter;
        // Gold gained by the move; 0 unless the case says otherwise.
        int won = 0;
    } cases[] = {
        {"a wielded sword stays",
         pack,
         {{Sword, 50, Equipped}},
         pack,
         {{Axe, 60}},
         MustKeepEquipped,
         {{Sword, 50, Equipped}},
         {{Axe, 60}}},
        {"or is changed for another",
         pack,
         {{Sword, 50, Equipped}, {Rope}},
         pack,
         {{Rope}, {Axe, 60, Equipped}},
         SwappedEquipped,
         {{Axe, 60, Equipped}, {Rope}},
         {{Rope}, {Sword, 50, Equipped}}},
        {"a mod has made a staff of his sword",
         pack,
         {{Staff, 50, Equipped}},
         pack,
         {{Staff, 60, Equipped}},
         Moved,
         {},
         {{Staff, 60, Equipped}, {Staff, 50}}},
        {"a lit torch stays", pack, {{Torch, 1, Lit}}, pack, {}, LitTorchRefused, {{Torch, 1, Lit}}, {}},
        {"but in a chest it has gone out", chest, {{Torch, 1, Lit}}, pack, {}, Moved, {}, {{Torch, 1}}},
        {"so does the lit ring", pack, {{Ring, 9, Lit}}, chest, {}, MustKeepEquipped, {{Ring, 9, Lit}}, {}},
        {"a dark torch moves", pack, {{Torch, 1}}, chest, {}, Moved, {}, {{Torch, 1}}},
        {"what the story needs stays", pack, {{Heirloom}}, chest, {}, MustKeepEquipped, {{Heirloom}}, {}},
        {"with the party", pack, {{Heirloom}}, pack, {}, Moved, {}, {{Heirloom}}},
        {"wherever it was found", chest, {{Heirloom}}, pack, {}, Moved, {}, {{Heirloom}}},
        {"crowns", chest, {{Crown, 7}, {Rope}}, pack, {}, GoldConverted, {{Rope}}, {}, 70},
        {"groats, anywhere", pack, {{Groat, 7}}, chest, {}, GoldConverted, {}, {}, 7},
        {"a sword for empty hands", chest, {{Sword, 50}}, pack, {}, Moved, {}, {{Sword, 50, Equipped}}},
        {"a second sword",
         chest,
         {{Sword, 50, Equipped}},
         pack,
         {{Axe, 60, Equipped}},
         Moved,
         {},
         {{Axe, 60, Equipped}, {Sword, 50}}},
        {"a staff for those who don't cast", chest, {{Staff, 50}}, pack, {}, Moved, {}, {{Staff, 50}}},
        {"a whole stack from a chest", chest, {{Rations, 12}}, pack, {{Rations, 3}}, Moved, {}, {{Rations, 15}}},
        {"one unit that fits",
         pack,
         {{Rations, 5}},
         pack,
         {{Rations, 19}, {Rope}},
         Moved,
         {{Rations, 4}},
         {{Rations, 20}, {Rope}}},
        {"no room", chest, {{Rope}}, pack, {{Rope}, {Rope}}, DoesNotFit, {{Rope}}, {{Rope}, {Rope}}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const auto source = MakeContainer(c.from, c.source);
        // Two slots make the last cases tight: rations at 19 beside a rope can take one unit, so
        // there is nothing to ask, and two ropes leave no room for a third.
        const auto target = MakeContainer(c.to, c.target, 2);
        // The purse belongs to the fixture and would otherwise carry over from case to case.
        gold = 0;
        const auto plan = InventoryTransfer::Plan(source, source->Items[0], target, context);
        EXPECT_EQ(plan.Immediate, c.result);
        EXPECT_EQ(GoodsOf(*source), c.sourceAfter);
        EXPECT_EQ(GoodsOf(*target), c.targetAfter);
        EXPECT_EQ(gold, c.won);
        // A refused move must leave both containers unmarked, and a partial one must mark both.
        EXPECT_EQ(HasChanged(*source), c.source != c.sourceAfter);
        EXPECT_EQ(HasChanged(*target), c.target != c.targetAfter);
    }
}

TEST_F(InventoryTransferTest, AsksHowMany)
{
    const auto source = MakePack({{Rope}, {Rations, 12}});
    const auto target = MakePack({{Rations, 10}});
    // A second reference to the stack, taken before its position changes.
    const auto rations = source->Items[1];
    auto plan = InventoryTransfer::Plan(source, rations, target, context);
    // An empty Immediate means that nothing has moved yet and an amount is wanted.
    EXPECT_EQ(plan.Immediate, std::nullopt);
    EXPECT_EQ(plan.MaxQuantity, 12);
    EXPECT_TRUE(plan.AllowShare);
    // An amount of 0 is the player backing out; the plan can still be used afterwards.
    EXPECT_EQ(InventoryTransfer::Apply(plan, 0, Objects), Cancelled);
    EXPECT_FALSE(HasChanged(*source) || HasChanged(*target));

    // The plan must find its item by identity. If it went by position, the next call would move
    // the rope.
    std::swap(source->Items[0], source->Items[1]); // the player took a while
    EXPECT_EQ(InventoryTransfer::Apply(plan, 4, Objects), Moved);
    EXPECT_EQ(GoodsOf(*source), (Items{{Rations, 8}, {Rope}}));
    EXPECT_EQ(GoodsOf(*target), (Items{{Rations, 14}}));
    // More than is left is cut to what is there: the last 8 join 14, and the 22 are split into a
    // rest of 2 and a full 20.
    EXPECT_EQ(InventoryTransfer::Apply(plan, 99, Objects), Moved);
    EXPECT_EQ(GoodsOf(*source), (Items{{Rope}}));
    EXPECT_EQ(GoodsOf(*target), (Items{{Rations, 2}, {Rations, 20}}));
    EXPECT_EQ(InventoryTransfer::Apply(plan, 1, Objects), Blocked) << "it has gone";

    // Jars aren't marked Stackable, yet their two units still lead to a question.
    const auto jar = MakePack({{Jar, 2}});
    plan = InventoryTransfer::Plan(jar, jar->Items[0], MakeContainer(SaveGameContainerType::Bag), context);
    EXPECT_EQ(plan.MaxQuantity, 2);
    EXPECT_FALSE(plan.AllowShare) << "a bag is nobody's";
}

TEST_F(InventoryTransferTest, LooksAgainWhenThePlayerHasAnswered)
{
    const auto source = MakePack({{Rations, 8}});
    const auto target = MakePack({{Rope}}, 2);
    const auto plan = InventoryTransfer::Plan(source, source->Items[0], target, context);
    // Takes the last of the two slots behind the plan's back, between the question and the answer.
    target->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{Rope}));
    // Apply checks the room again and doesn't rely on what Plan found. It refuses before taking
    // anything out, so the 8 rations are still in the source.
    EXPECT_EQ(InventoryTransfer::Apply(plan, 8, Objects), DoesNotFit);
    EXPECT_EQ(GoodsOf(*source), (Items{{Rations, 8}}));
}

TEST_F(InventoryTransferTest, FillsAStackWhenThereIsNoRoomForAnother)
{
    const auto source = MakePack({{Rations, 5}});
    const auto full = MakePack({{Rations, 18}}, 1);
    auto plan = InventoryTransfer::Plan(source, source->Items[0], full, context);
    // The one slot is taken, so the limit is what the stack can still hold: 20 - 18 = 2.
    EXPECT_EQ(plan.MaxQuantity, 2);
    EXPECT_FALSE(plan.AllowShare);
    // Distribute refuses a plan that doesn't allow sharing, even with a single receiver.
    EXPECT_EQ(InventoryTransfer::Distribute(plan, std::array{full}, context), Blocked);
    EXPECT_EQ(InventoryTransfer::Apply(plan, 2, Objects), Moved);
    EXPECT_EQ(GoodsOf(*source), (Items{{Rations, 3}}));
    EXPECT_EQ(GoodsOf(*full), (Items{{Rations, 20}}));

    const auto emptier = MakePack({{Rations, 8}}, 1);
    plan = InventoryTransfer::Plan(source, source->Items[0], emptier, context);
    // The limit here is the room, 20 - 8 = 12, although the source has just 3 left. Apply then
    // moves those 3, which makes 11.
    EXPECT_EQ(plan.MaxQuantity, 12);
    EXPECT_EQ(InventoryTransfer::Apply(plan, 12, Objects), Moved);
    EXPECT_EQ(GoodsOf(*source), Items{});
    EXPECT_EQ(GoodsOf(*emptier), (Items{{Rations, 11}}));
}

TEST_F(InventoryTransferTest, KeysGoOntoTheRing)
{
    const auto chest = MakeContainer(SaveGameContainerType::Chest, {{Key, 1}, {OtherKey, 1}, {OtherKey, 1}});
    const auto pack = MakePack();
    // Takes the first item each time, so repeated calls work their way through the chest.
    const auto move = [&](const RuntimeContainerPtr& from) {
        return InventoryTransfer::Move(from, from->Items.front(), pack, context);
    };
    EXPECT_EQ(move(chest), Moved);
    EXPECT_EQ(move(chest), Moved);
    // A known key adds to its entry, 2 + 1 = 3, and a new kind takes the second slot.
    EXPECT_EQ(GoodsOf(*keys), (Items{{Key, 3}, {OtherKey, 1}}));
    EXPECT_TRUE(pack->Items.empty());
    // Keys meant for a pack are sent to the ring, which here is also where they come from. The
    // move must be refused, or the key would be added to its own stack.
    EXPECT_EQ(move(keys), Blocked) << "they are there already";
    EXPECT_EQ(GoodsOf(*keys), (Items{{Key, 3}, {OtherKey, 1}}));

    keys->Items.pop_back();
    // With a single slot, already used by the first key, the ring can't take the other kind and
    // the pack receives it after all.
    keys->Capacity = 1;
    EXPECT_EQ(move(chest), Moved);
    EXPECT_EQ(GoodsOf(*keys), (Items{{Key, 3}}));
    EXPECT_EQ(GoodsOf(*pack), (Items{{OtherKey, 1}})) << "the ring has no room for another kind";
}

TEST_F(InventoryTransferTest, KeysComeBackFromTheGround)
{
    // The second round relies on the first having put both keys back, as the ring isn't rebuilt in
    // between.
    for (const bool makeStacks : {false, true}) {
        // Objects is constant and shared by the tests, so the flag is changed in a copy, and a
        // context of its own is needed to point to that copy.
        ObjectInfoSet objects = Objects;
        if (makeStacks)
            std::ranges::find(objects.Items, int{Key}, &ObjectInfo::Number)->Flags = ObjectFlags::Stackable;
        const TransferContext party{.Objects = objects,
                                    .PartyGold = gold,
                                    .SharedKeys = keys.get(),
                                    .IsCaster = context.IsCaster,
                                    .ConditionsOf = context.ConditionsOf};
        const auto bag = MakeContainer(SaveGameContainerType::Bag);
        // A bag is not a pack, so the key really leaves the ring: one unit normally, the whole
        // entry when keys stack.
        InventoryTransfer::Move(keys, keys->Items[0], bag, party);
        EXPECT_EQ(keys->Items.empty(), makeStacks) << "else one by one";
        // The return value is the number of entries left behind. The keys go past the empty packs
        // and back to the ring, which ends at 2 either way.
        EXPECT_EQ(InventoryTransfer::TakeAll(bag, std::array{MakePack(), MakePack()}, party), 0u);
        EXPECT_EQ(GoodsOf(*keys), (Items{{Key, 2}}));
    }
}

TEST_F(InventoryTransferTest, SharesAStack)
{
    // The null entry and the pack without capacity don't count as sharers, so 10 is divided by 3.
    // The odd units start with the second taker: 10 gives 3, 4, 3 and 2 gives 0, 1, 1.
    const struct {
        std::uint8_t units;
        std::vector<Items> shares;
    } cases[] = {
        {10, {{{Rations, 3}}, {{Rations, 4}}, {{Rations, 3}}}},
        {2, {{}, {{Rations, 1}}, {{Rations, 1}}}},
    };
    for (const auto& c : cases) {
        const auto source = MakePack({{Rations, c.units}});
        const RuntimeContainerPtr packs[] = {MakePack(), nullptr, MakePack({}, 0), MakePack(), MakePack()};
        const auto plan = InventoryTransfer::Plan(source, source->Items[0], packs[0], context);
        EXPECT_EQ(InventoryTransfer::Distribute(plan, packs, context), Moved);
        EXPECT_EQ((std::vector{GoodsOf(*packs[0]), GoodsOf(*packs[3]), GoodsOf(*packs[4])}), c.shares);
        EXPECT_TRUE(source->Items.empty() && packs[2]->Items.empty());
    }

    // What fits only beside others of its kind was paid for, too.
    const auto bought = MakePack({{Rations, 5}});
    const auto heavy =
        MakePack({{Anvil}, {Anvil}, {Anvil}, {Anvil}, {Anvil}, {Rope}, {Rope}, {Rope}, {Rope}, {Rations, 3}});
    // Built by hand, without Plan: Distribute gets by with a source and an item.
    const InventoryTransfer::TransferPlan plan{.Source = bought, .Item = bought->Items[0]};
    // CanFit wants room for the rations as an entry of their own and says no, yet Distribute can
    // merge them into the 3 already there, 3 + 5 = 8.
    EXPECT_FALSE(InventoryTransfer::CanFit(*heavy, {Rations, 5}, Objects));
    EXPECT_EQ(InventoryTransfer::Distribute(plan, std::array{heavy}, context), Moved);
    EXPECT_EQ(InventoryQuery::CountByKind(heavy.get(), Rations), 8);
}

TEST_F(InventoryTransferTest, LargeThingsLeaveRoomForSmallOnes)
{
    const auto pack = MakePack({{Anvil}, {Anvil}, {Anvil}, {Anvil}, {Anvil}, {Anvil, 0, Equipped}});
    // The limit is stricter for large things: another anvil is refused while a rope still goes in.
    EXPECT_FALSE(InventoryTransfer::CanFit(*pack, {Anvil}, Objects));
    EXPECT_TRUE(InventoryTransfer::CanFit(*pack, {Rope}, Objects));
    // The same goods are judged anew as a chest, where the next anvil would bring the total to 21.
    pack->ContainerType = SaveGameContainerType::Chest;
    EXPECT_TRUE(InventoryTransfer::CanFit(*pack, {Anvil}, Objects)) << "28 slots, and 18 are taken";

    const auto messy = MakePack({{Rations, 5}, {Rations, 6}}, 2);
    EXPECT_FALSE(InventoryTransfer::CanFit(*messy, {Rope}, Objects));
    // Unlike CanFit, this may alter the container: it merges 5 and 6 into 11 to free a slot, and
    // marks the pack as changed even though the rope was never added.
    EXPECT_TRUE(InventoryTransfer::HasRoomFor(*messy, {Rope}, Objects));
    EXPECT_EQ(GoodsOf(*messy), (Items{{Rations, 11}}));
    EXPECT_TRUE(HasChanged(*messy));
}

TEST_F(InventoryTransferTest, WhoSharesKeepsAShareHoweverFullThePackIs)
{
    Items goods(19, {Rope});
    goods.push_back({Rations, 12});
    // The first pack is both the source and one of the receivers, and its 19 ropes must not cost
    // it its share.
    const RuntimeContainerPtr packs[] = {MakePack(goods, 24), MakePack(), MakePack()};
    const auto plan = InventoryTransfer::Plan(packs[0], packs[0]->Items.back(), packs[1], context);
    EXPECT_EQ(InventoryTransfer::Distribute(plan, packs, context), Moved);
    // An even split would be 12 / 3 = 4; the test asks for at least 3, so it leaves some freedom
    // in the rounding.
    for (const RuntimeContainerPtr& pack : packs)
        EXPECT_GE(InventoryQuery::CountByKind(pack.get(), Rations), 3);
}

TEST_F(InventoryTransferTest, AStackOfNoneCountsAsOne)
{
    const auto chest = MakeContainer(SaveGameContainerType::Chest, {{Groat, 0}, {Rations, 5}});
    const auto pack = MakePack({{Rations, 0}}, 1);
    EXPECT_EQ(InventoryTransfer::Move(chest, chest->Items[0], pack, context), GoldConverted);
    // The purse starts at 5 and the stack of 0 pays as one groat.
    EXPECT_EQ(gold, 6);
    // The groats are gone, so the rations are now first. The pack's only slot is taken by a stack
    // of 0 that counts as 1, and 1 + 5 = 6 fits into it.
    EXPECT_EQ(InventoryTransfer::Move(chest, chest->Items[0], pack, context), Moved);
    EXPECT_EQ(GoodsOf(*pack), (Items{{Rations, 6}}));
}

TEST_F(InventoryTransferTest, TakesAllForWhomItHelpsMost)
{
    const auto fighter = MakePack({{Sword, 80, Equipped}});
    const auto archer = MakePack({{Sword, 30, Equipped}, {Rope}});
    // Makes this pack the caster for the rest of the test; until now the context's IsCaster
    // matched nobody.
    mage = MakePack();
    const RuntimeContainerPtr members[] = {fighter, archer, mage};
    const auto corpse = MakeContainer(SaveGameContainerType::Corpse,
                                      {{Key, 1}, {Crown, 3}, {Rations, 7}, {Rope}, {Scroll, 4}, {Staff, 9}, {Axe, 50}});
    EXPECT_EQ(InventoryTransfer::TakeAll(corpse, members, context), 0u);
    // 5 to begin with and 3 crowns at 10 each.
    EXPECT_EQ(gold, 35);
    EXPECT_EQ(keys->Items[0]->Variable, 3);
    EXPECT_EQ(GoodsOf(*fighter), (Items{{Sword, 80, Equipped}, {Rations, 2}, {Rope}})) << "who had most room";
    // The axe at 50 beats the sword at 30 but not the fighter's at 80, so it comes here. It isn't
    // put on, because a sword is already worn.
    EXPECT_EQ(GoodsOf(*archer), (Items{{Sword, 30, Equipped}, {Axe, 50}, {Rations, 3}, {Rope}}));
    // The staff and the scroll go to the caster, whose hands are empty, so the staff is equipped
    // at once. The 7 rations were split 2, 3, 2.
    EXPECT_EQ(GoodsOf(*mage), (Items{{Staff, 9, Equipped}, {Rations, 2}, {Scroll, 4}}));
    corpse->Items.push_back(std::make_shared<RuntimeItem>(RuntimeItem{Rope}));
    // With nobody to take it the rope stays, and the one entry left is reported.
    EXPECT_EQ(InventoryTransfer::TakeAll(corpse, {}, context), 1u);
}

TEST_F(InventoryTransferTest, NobodyIsForgottenInAFullParty)
{
    const auto pack = MakePack({{Rations, 15}, {Jar, 49}}, 2);
    const auto chest = MakeContainer(SaveGameContainerType::Chest, {{Rope}, {Jar, 30}, {Rations, 8}});
    // Stacks are topped up even when nothing can go whole: 1 jar unit and 5 rations move. All
    // three entries still have something left, and they are counted as entries and not as units.
    EXPECT_EQ(InventoryTransfer::TakeAll(chest, std::array{pack}, context), 3u);
    EXPECT_EQ(GoodsOf(*pack), (Items{{Jar, 50}, {Rations, 20}}));
    EXPECT_EQ(GoodsOf(*chest), (Items{{Jar, 29}, {Rations, 3}, {Rope}}));
}

TEST_F(InventoryTransferTest, GivesToTheFirstWhoTakesIt)
{
    const auto full = MakePack({}, 0);
    const auto hungry = MakePack();
    const auto ground = MakeContainer(SaveGameContainerType::Bag);
    // The context hands out a pointer into this map, so a meal shows up here directly.
    conditions[hungry.get()].Set(ActorCondition::Starving, 20);
    const RuntimeContainerPtr receivers[] = {full, nullptr, hungry, ground};
    const auto give = [&](RuntimeItem item) {
        // Makes a new item on each call, so no two gifts share an object.
        return InventoryAcquire::TryGive(std::make_shared<RuntimeItem>(item), receivers, context);
    };
    EXPECT_TRUE(give({Key, 1}));
    // A key needs no receiver with room: it joins the 2 on the ring.
    EXPECT_EQ(GoodsOf(*keys), (Items{{Key, 3}}));
    EXPECT_TRUE(give({Rope}));
    // The rope skips the pack without capacity and the null entry, and being no food it leaves the
    // hunger as it was.
    EXPECT_TRUE(conditions[hungry.get()].Has(ActorCondition::Starving));
    EXPECT_TRUE(give({Rations, 3}));
    // Of the 3 rations one is used up to end the starving, and 2 are stored.
    EXPECT_EQ(GoodsOf(*hungry), (Items{{Rations, 2}, {Rope}})) << "one is eaten at once";
    EXPECT_TRUE(conditions[hungry.get()].None());
    // With no room in any receiver, not even on the ground, the gift is refused.
    hungry->Capacity = ground->Capacity = 0;
    EXPECT_FALSE(give({Rope}));
}

} // namespace
