/*
 * Uses items from small packs and checks the outcome, the dialog, the goods left over and whether
 * the pack reported a change. The fixture holds one character's stats, conditions, spells,
 * modifiers, flags and dice and lends them to the rules through an ItemUseContext, so a test sets
 * its members, calls Use and reads the same members back. The first item in a pack is the one used
 * and the second, if there is one, is its target. Rules that need no character are tested without
 * the fixture.
 */
#include "game/rules/items/InventoryUse.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "game/rules/items/NoteMaps.hpp"
#include "tests/support/Containers.hpp"
#include "tests/support/SampleGame.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum ItemFlags;
using enum ItemUseOutcome;
using enum ActorAttribute;

namespace {

// Unscoped with a byte as its underlying type, so that the names can stand directly as item
// numbers in the brace lists of packs and as dialog variables.
enum : std::uint8_t {
    Staff = 1,
    Ring = 6,
    Spyglass = 7,
    Cup = 8,
    Manna = 14,
    Shell = 16,
    Vengeward = 22,
    ExoticSword = 23,
    Bow = 30,
    HeavyBow = 34,
    Quarrels = 36,
    Mail = 45,
    Rations = 72,
    PoisonedRations = 73,
    HeavyString = 76,
    LightString = 77,
    Lute = 81,
    Torch = 84,
    ArmourKit = 86,
    SwordKit = 87,
    Holy = 88,
    Chest = 102,
    RationPoison = 105,
    Balm = 106,
    Tea = 108,
    Drops = 109,
    AntiVenom = 113,
    Tonic = 119,
    MapNote = 120,
    Letter = 121,
    Book = 124,
    Scroll = 133,
    Soup = 135,
    Venom = 136,
    Unheard = 200,
};

// The table is built on the first call and shared by the tests after that, so it must stay
// constant. Unheard is left out on purpose of the cases that need an unknown kind. For coatings,
// EffectArgB is a mask of the flags that survive and EffectArgA the flag that is added: Holy keeps
// 0x1FFF, which drops Blessed1 but not Flaming, and then adds 0x4000, which is Blessed2.
const ObjectInfoSet& Objects()
{
    // The two flags part company at zero: an item with LimitedUses alone stays in the pack with
    // nothing left, as Tea does, while DiscardWhenEmpty takes it out, as with the last SwordKit.
    constexpr auto uses = ObjectFlags::LimitedUses;
    constexpr auto usedUp = ObjectFlags::LimitedUses | ObjectFlags::DiscardWhenEmpty;
    constexpr auto once = ObjectFlags::ConsumedOnUse;
    static const ObjectInfoSet objects{
        .Items = {
            {.ObjectType = ObjectType::Staff, .Number = Staff},
            {.ObjectType = ObjectType::LightSource, .EffectArgA = 4, .Number = Ring},
            {.ObjectType = ObjectType::Usable, .Number = Spyglass},
            {.Flags = uses, .ObjectType = ObjectType::Usable, .Number = Cup},
            {.ObjectType = ObjectType::Usable, .Number = Manna},
            {.Flags = once, .ObjectType = ObjectType::Usable, .Number = Shell},
            {.ObjectType = ObjectType::Sword, .Number = Vengeward},
            {.ObjectType = ObjectType::Sword, .Number = ExoticSword},
            {.ObjectType = ObjectType::Crossbow, .Number = Bow},
            {.ObjectType = ObjectType::Crossbow, .Number = HeavyBow},
            {.Number = Quarrels},
            {.ObjectType = ObjectType::Armor, .Number = Mail},
            {.ObjectType = ObjectType::Food, .Number = Rations},
            {.Flags = once, .ObjectType = ObjectType::BowString, .Number = HeavyString},
            {.Flags = once, .ObjectType = ObjectType::BowString, .Number = LightString},
            {.Flags = uses, .ObjectType = ObjectType::Usable, .Number = Lute},
            {.ObjectType = ObjectType::LightSource, .EffectArgA = 2, .Number = Torch},
            {.Flags = usedUp, .ObjectType = ObjectType::Repair, .EffectArgA = 4, .Number = ArmourKit},
            {.Flags = usedUp, .ObjectType = ObjectType::Repair, .EffectArgA = 1, .Number = SwordKit},
            {.Flags = usedUp,
             .ObjectType = ObjectType::ClericalEnhancer,
             .EffectArgA = 0x4000,
             .EffectArgB = 0x1FFF,
             .Number = Holy},
            {.ObjectType = ObjectType::Usable, .Number = Chest},
            {.Flags = once, .ObjectType = ObjectType::Poison, .EffectArgA = 0x80, .Number = RationPoison},
            {.ObjectType = ObjectType::Restorative, .EffectArgA = 10, .EffectArgB = 6, .Number = Balm},
            {.Flags = uses,
             .ObjectType = ObjectType::MassRestorative,
             .EffectArgA = 4,
             .EffectArgB = 20,
             .Number = Tea},
            {.ObjectType = ObjectType::Potion,
             .EffectArgA = 0x205,
             .EffectArgB = 1 << 4,
             .UseEffectAmount = 10,
             .EffectDurationHours = 8,
             .Number = Drops},
            {.Flags = usedUp,
             .ObjectType = ObjectType::Enhancer,
             .EffectArgA = 0x800,
             .EffectArgB = 0xFFFF,
             .Number = AntiVenom},
            {.ObjectType = ObjectType::Restorative, .EffectArgA = 10, .EffectArgB = 1, .Number = Tonic},
            {.ObjectType = ObjectType::Note, .Number = MapNote},
            {.ObjectType = ObjectType::Note, .Number = Letter},
            {.ObjectType = ObjectType::Book,
             .EffectArgA = 1 << 4 | 1 << 12,
             .EffectArgB = 5,
             .UseEffectAmount = 30,
             .EffectDurationHours = 10,
             .Number = Book},
            {.Flags = once, .ObjectType = ObjectType::MagicalScroll, .Number = Scroll},
            {.ObjectType = ObjectType::Drink, .Number = Soup},
            {.Flags = usedUp,
             .ObjectType = ObjectType::Poison,
             .EffectArgA = 0x80,
             .EffectArgB = 0xF8FF,
             .Number = Venom},
        }};
    return objects;
}

using Items = std::vector<RuntimeItem>;

/// The third character, outdoors.
struct InventoryUseTest : testing::Test {
    ActorStats stats;
    ActorConditions conditions;
    KnownSpells spells{};
    std::array<ActorStatModifiers::Slot, 8> modifiers;
    // The answer for whichever attribute the rules ask about. It is apart from stats, so what a
    // character learns during a test never shifts the skill that later uses are judged by.
    int skill = 50;
    std::map<int, int> flags;
    std::vector<int> rolls; // what the dice will show
    // The bound asked for at each roll. Its size is also the index of the next entry in rolls, so
    // a test that assigns rolls after dice have fallen must still count the earlier ones.
    std::vector<int> rolledBelow;
    std::set<int> party{2, 3};
    std::map<int, KnownSpells> books;
    bool lightBurns = false;
    // When false, a request for light is taken but nothing starts to burn, which is how the rules
    // meet a light that fails.
    bool hasTimer = true;
    int lit = 0;

    // Declared after the members it refers to, since its initialisers use them. The callbacks
    // capture this and read the members when called, so a test may change skill, party or rolls
    // between two uses.
    ItemUseContext context{
        .PartySlot = 3,
        .Stats = stats,
        .Conditions = conditions,
        .KnownSpells = spells,
        .StatModifiers = modifiers,
        .EffectiveStat = [this](ActorAttribute) { return skill; },
        .GameTime = 1000,
        .Random =
            [this](int below) {
                // Read before the bound is recorded, or the first roll would be skipped. The call
                // to at() throws when the rules roll more often than the test has scripted, so a
                // test that leaves rolls empty also proves that no dice fall.
                const int roll = rolls.at(rolledBelow.size());
                rolledBelow.push_back(below);
                return roll;
            },
        .ReadFlag = [this](int key) { return flags[key]; },
        .WriteFlag = [this](int key, int value) { flags[key] = value; },
        .IsPartyMember = [this](int character) { return party.contains(character); },
        .SpellsOfCharacter = [this](int character) { return &books[character]; },
        .ItemLightBurning = [this] { return lightBurns; },
        .LightItem =
            [this](int ticks) {
                // The ticks are noted even when the light fails, so lightBurns and not lit tells
                // whether it worked.
                lit = ticks;
                lightBurns = hasTimer;
            },
        .ExtinguishItemLight = [this] { lightBurns = false; },
    };

    InventoryUseTest()
    {
        // Each stat starts at its maximum, so a test about healing has to lower something first.
        for (ActorStat& stat : stats.All)
            stat = {.Base = 50, .Max = 50};
    }

    ActorStat& Stat(ActorAttribute attribute) { return stats[attribute]; }

    /// Uses the first item, on the second one if there is one.
    ItemUseResult Use(RuntimeContainer& pack)
    {
        // The pack must hold at least one item. Anything after the second is a bystander, which
        // matters for the shell, as it changes swords wherever they lie.
        return InventoryUse::Use(pack, pack.Items[0], pack.Items.size() > 1 ? pack.Items[1] : nullptr, Objects(),
                                 &context);
    }
};

TEST_F(InventoryUseTest, OnAnotherItem)
{
    // With the skill at 50 a kit restores half of what is missing: mail at 40 lacks 60 and gains
    // 30, a sword at 90 lacks 10 and gains 5. Mending also clears Repairable but leaves Equipped
    // alone.
    const struct {
        const char* what;
        Items before;
        // Returned doesn't mean that nothing happened: manna gives it both when it fills the staff
        // and when the staff is already full.
        ItemUseOutcome outcome;
        // The dialog speaks of the used item in nearly every case. Armour that needs no mending is
        // the exception, as there it speaks of the target.
        int dialog, speaksOf;
        // Order counts here. The shell is used up and the last item moves into its place, so the
        // sword with 6 comes first and the one with 5 last. Food and quarrels are poisoned by
        // changing their item number, 72 to 73 and 36 to 39, and not by a flag, and they keep
        // their quantity.
        Items after;
    } cases[] = {
        {"worn armour is mended by half",
         {{ArmourKit, 2}, {Mail, 40, Repairable | Equipped}},
         Handled,
         1800002,
         ArmourKit,
         {{ArmourKit, 1}, {Mail, 70, Equipped}}},
        {"the last kit", {{SwordKit, 1}, {Vengeward, 90, Repairable}}, Handled, 1800002, SwordKit, {{Vengeward, 95}}},
        {"broken armour is lost",
         {{ArmourKit, 2}, {Mail, 40, Repairable | Broken}},
         NoEffect,
         1800003,
         ArmourKit,
         {{ArmourKit, 2}, {Mail, 40, Repairable | Broken}}},
        {"another kind of kit",
         {{ArmourKit, 2}, {Vengeward, 40, Repairable}},
         NoEffect,
         1800003,
         ArmourKit,
         {{ArmourKit, 2}, {Vengeward, 40, Repairable}}},
        {"armour that isn't worn out",
         {{ArmourKit, 2}, {Mail, 90}},
         Returned,
         1800030,
         Mail,
         {{ArmourKit, 2}, {Mail, 90}}},
        {"poisoned food", {{RationPoison, 1}, {Rations, 4}}, Handled, 0, RationPoison, {{PoisonedRations, 4}}},
        {"no other poison is for food",
         {{Venom, 2}, {Rations, 4}},
         NoEffect,
         1800003,
         Venom,
         {{Venom, 2}, {Rations, 4}}},
        {"it is poisoned already",
         {{RationPoison, 1}, {PoisonedRations, 4}},
         NoEffect,
         1800003,
         RationPoison,
         {{RationPoison, 1}, {PoisonedRations, 4}}},
        {"nor the other way round",
         {{RationPoison, 1}, {Vengeward, 4}},
         NoEffect,
         1800003,
         RationPoison,
         {{RationPoison, 1}, {Vengeward, 4}}},
        {"poisoned quarrels", {{Venom, 2}, {Quarrels, 9}}, Handled, 0, Venom, {{Venom, 1}, {39, 9}}},
        {"poison takes the place of other coatings",
         {{Venom, 2}, {Vengeward, 9, Frosted | Equipped | Blessed1}},
         Applied,
         1800002,
         Venom,
         {{Venom, 1}, {Vengeward, 9, Poisoned | Equipped | Blessed1}}},
        {"a blade that is poisoned already",
         {{Venom, 2}, {Vengeward, 9, Poisoned}},
         NoEffect,
         1800003,
         Venom,
         {{Venom, 2}, {Vengeward, 9, Poisoned}}},
        {"enhanced armour",
         {{AntiVenom, 2}, {Mail, 9, Equipped}},
         Applied,
         1800002,
         AntiVenom,
         {{AntiVenom, 1}, {Mail, 9, Enhanced1 | Equipped}}},
        {"swords aren't enhanced so",
         {{AntiVenom, 2}, {Vengeward, 9}},
         NoEffect,
         1800003,
         AntiVenom,
         {{AntiVenom, 2}, {Vengeward, 9}}},
        {"a new blessing",
         {{Holy, 2}, {Vengeward, 9, Blessed1 | Flaming}},
         Applied,
         1800002,
         Holy,
         {{Holy, 1}, {Vengeward, 9, Blessed2 | Flaming}}},
        {"no blessing takes the place of a stronger one",
         {{Holy, 2}, {Vengeward, 9, Blessed3}},
         NoEffect,
         1800003,
         Holy,
         {{Holy, 2}, {Vengeward, 9, Blessed3}}},
        {"heavy strings for heavy bows",
         {{HeavyString}, {HeavyBow, 9, Broken | Repairable | Equipped}},
         Applied,
         1800002,
         HeavyString,
         {{HeavyBow, 100, Equipped}}},
        {"light ones for others", {{LightString}, {Bow, 9}}, Applied, 1800002, LightString, {{Bow, 100}}},
        {"a bow as good as new",
         {{LightString}, {Bow, 100}},
         NoEffect,
         1800003,
         LightString,
         {{LightString}, {Bow, 100}}},
        {"not for these",
         {{LightString}, {HeavyBow, 9}},
         NoEffect,
         1800003,
         LightString,
         {{LightString}, {HeavyBow, 9}}},
        {"manna fills the staff", {{Manna, 30}, {Staff, 80}}, Returned, 1800002, Manna, {{Manna, 10}, {Staff, 100}}},
        {"or is used up", {{Manna, 20}, {Staff, 80}}, Returned, 1800002, Manna, {{Staff, 100}}},
        {"a full staff", {{Manna, 20}, {Staff, 100}}, Returned, 0, 0, {{Manna, 20}, {Staff, 100}}},
        {"manna for a sword", {{Manna, 20}, {Vengeward, 1}}, NoEffect, 1800003, Manna, {{Manna, 20}, {Vengeward, 1}}},
        {"the shell wakes all of them",
         {{Shell}, {Rations, 1}, {ExoticSword, 5}, {ExoticSword, 6}},
         Applied,
         1800002,
         Shell,
         {{Vengeward, 6}, {Rations, 1}, {Vengeward, 5}}},
        {"or nobody", {{Shell}, {Vengeward, 5}}, NoEffect, 1800003, Shell, {{Shell}, {Vengeward, 5}}},
        {"soup is for shops", {{Soup}, {Mail}}, NotPorted, 0, 0, {{Soup}, {Mail}}},
        {"nobody knows what it is", {{Unheard}, {Mail}}, NotPorted, 0, 0, {{Unheard}, {Mail}}},
    };
    // One fixture serves the whole table, so what mending teaches in an early case carries over to
    // later ones. The fixed skill keeps that from changing their numbers.
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        const auto pack = MakePack(c.before);
        const ItemUseResult result = Use(*pack);
        // SourceRemoved is worked out from the sizes, which holds because the used item is the
        // only one that can leave the pack.
        EXPECT_EQ(result, (ItemUseResult{.Outcome = c.outcome,
                                         .DialogId = c.dialog,
                                         .DialogVar0 = c.speaksOf,
                                         .SourceRemoved = c.after.size() < c.before.size()}));
        EXPECT_EQ(GoodsOf(*pack), c.after);
        // A refused use must not report a change, and one that alters the goods must.
        EXPECT_EQ(HasChanged(*pack), c.before != c.after);
    }
}

TEST_F(InventoryUseTest, MendingTeaches)
{
    // Party slot 3 counts as member 2 in flag numbers, which start from zero.
    flags[SkillEmphasis::FlagFor(2, static_cast<int>(ArmorCraft))] = 1;
    skill = 150;
    const auto pack = MakePack({{ArmourKit, 2}, {Mail, 40, Repairable}});
    Use(*pack);
    // At a skill of 150 the mail would gain 90 on top of its 40, so the result is held at 100.
    EXPECT_EQ(pack->Items[1]->Variable, 100) << "no better than new";
    // The emphasised skill gets a bonus on top of 67: 67 * 26 / 52 is 33 in whole numbers, which
    // makes 100. That is less than 256, so it stays in Experience and Base doesn't rise.
    EXPECT_EQ(Stat(ArmorCraft).Experience, 67 + 67 * 26 / 52);
    EXPECT_EQ(Stat(WeaponCraft).Experience, 0);
}

TEST_F(InventoryUseTest, AntiVenom)
{
    int cleared = 0;
    context.ClearCombatPoison = [&] { cleared++; };
    // Three doses, of which two are spent: the first use finds no poison to cure and costs
    // nothing.
    const auto pack = MakePack({{AntiVenom, 3}});
    EXPECT_EQ(Use(*pack).Outcome, NoEffect);
    // The condition goes away in and out of combat, but ClearCombatPoison may be called only in
    // combat, hence one call for two cures.
    for (const bool inCombat : {false, true}) {
        context.InCombat = inCombat;
        conditions.Set(ActorCondition::Poisoned, 60);
        EXPECT_EQ(Use(*pack), (ItemUseResult{.Outcome = Handled, .DialogId = 1800047, .DialogVar0 = AntiVenom}));
        EXPECT_TRUE(conditions.None());
    }
    EXPECT_EQ(cleared, 1);
    EXPECT_EQ(pack->Items[0]->Variable, 1);
}

TEST_F(InventoryUseTest, ScrollsAndNotes)
{
    // A scroll's Variable is the number of its spell, not a quantity. A scroll whose spell is
    // known already stays in the pack.
    const auto scrolls = MakePack({{Scroll, 7}});
    EXPECT_EQ(Use(*scrolls).Outcome, Applied);
    EXPECT_TRUE(SpellBook::IsKnown(spells, 7));
    EXPECT_TRUE(scrolls->Items.empty());
    const auto same = MakePack({{Scroll, 7}});
    EXPECT_EQ(Use(*same).Outcome, NoEffect);
    EXPECT_EQ(same->Items.size(), 1u);

    // Note 32 has a map, and the preface comes before it only while flag 6500 + 32 is unset. Note
    // 5 has none, so its text is the dialog itself, yet its flag 6505 is set too.
    const ItemUseResult map{.Outcome = ReadOrLit, .DialogId = 1800050, .DialogVar0 = 32};
    ItemUseResult first = map;
    first.PrefaceDialogId = 1800019;
    EXPECT_EQ(Use(*MakePack({{MapNote, 32}})), first);
    EXPECT_EQ(flags[6532], 1);
    EXPECT_EQ(Use(*MakePack({{MapNote, 32}})), map);
    EXPECT_EQ(Use(*MakePack({{MapNote, 5}})),
              (ItemUseResult{.Outcome = ReadOrLit, .DialogId = 1800019, .DialogVar0 = 5}));
    EXPECT_EQ(flags[6505], 1);
    EXPECT_EQ(Use(*MakePack({{Letter, 5}})),
              (ItemUseResult{.Outcome = ReadOrLit, .DialogId = 1800002, .DialogVar0 = Letter}));
}

TEST_F(InventoryUseTest, BooksTeachOnceAndThenByLuck)
{
    const auto book = MakePack({{Book, 1}});
    const auto read = [&] {
        EXPECT_EQ(Use(*book).Outcome, Applied);
        return std::pair<int, int>(Stat(Defense).Base, Stat(Haggling).Base);
    };
    // Only the second and third readings roll, once each for both stats together. The chance is
    // the book's 30 in 100, so 30 fails and 29 succeeds.
    rolls = {30, 29};
    EXPECT_EQ(read(), std::pair(55, 55));
    // The flag for this reader and book is 6476 + 40 + 124 = 6640. Once it is set, the sure gain
    // of 5 points is gone and later readings depend on the dice.
    EXPECT_EQ(flags[6476 + 2 * 20 + Book], 1);
    EXPECT_EQ(flags[ChangedAttributes::FlagFor(2, static_cast<int>(Defense))], 1);
    EXPECT_EQ(read(), std::pair(55, 55));
    // No 256ths are left over from the failed reading, so the step from 55 to 56 comes wholly from
    // the third one.
    EXPECT_EQ(Stat(Defense).Experience, 0);
    EXPECT_EQ(read(), std::pair(56, 56)) << "a tenth of what was missing, in 256ths";
    EXPECT_EQ(rolledBelow, (std::vector{100, 100}));
    EXPECT_EQ(Stat(Strength).Base, 50);
}

TEST_F(InventoryUseTest, ABookIsKeptByWhoCantLearnFromIt)
{
    const auto book = MakePack({{Book, 1}});
    Stat(Defense) = {};                         // never learnt
    Stat(Haggling) = {.Base = 100, .Max = 100}; // perfect
    EXPECT_EQ(Use(*book), (ItemUseResult{.Outcome = NoEffect, .DialogId = 1800003, .DialogVar0 = Book}));
    // ReadFlag inserts any key it is asked for, so an empty map shows that no flag was even looked
    // up, let alone set.
    EXPECT_TRUE(flags.empty());
}

TEST(ItemStatEffects, NoReaderSilencesATalk)
{
    // Every slot from 1 to 6 is tried with every number a byte can hold, as the keys of read books
    // must stay below those of withdrawn topics.
    constexpr int members = 6, mostItems = 256;
    for (int member = 1; member <= members; member++) {
        for (int book = 0; book < mostItems; book++)
            EXPECT_LT(ItemStatEffects::UsedFlagKey(member, book), WithdrawnTopics);
    }
}

TEST_F(InventoryUseTest, PotionsWorkForHours)
{
    const auto pack = MakePack({{Drops, 2}});
    // It expired at 999 and the clock shows 1000, so its slot is free again. The new potion has to
    // overwrite all of it, flags included.
    modifiers[0] = {.Flags = 0x301, .StatMask = 1 << 4, .ExpiresAt = 999}; // yesterday's, which was for fights
    EXPECT_EQ(Use(*pack), (ItemUseResult{.Outcome = Handled, .DialogId = 1800002, .DialogVar0 = Drops}));
    // Eight hours at 1800 ticks each are 14400, so the potion ends at 15400.
    EXPECT_EQ(modifiers[0], (ActorStatModifiers::Slot{0x205, 1 << 4, 10, 1000, 1000 + 8 * 1800}));
    // The same potion is refused while it still works, and the dose is kept.
    EXPECT_EQ(Use(*pack), (ItemUseResult{.Outcome = NoEffect, .DialogId = 1800032, .DialogVar0 = Drops}));
    EXPECT_EQ(pack->Items[0]->Variable, 1);
}

TEST_F(InventoryUseTest, SalvesHeal)
{
    Stat(Health).Base = 30;
    Stat(Stamina).Base = 0;
    conditions.Set(ActorCondition::Sick, 20);
    conditions.Set(ActorCondition::Healing, 20);
    const auto tonic = MakePack({{Tonic, 1}});
    // The tonic has 1 as its EffectArgB and gives exactly 10 without a roll; rolls is still empty
    // here and would throw. Being the last one, it leaves the pack.
    EXPECT_EQ(Use(*tonic),
              (ItemUseResult{.Outcome = Returned, .DialogId = 1800002, .DialogVar0 = Tonic, .SourceRemoved = true}));
    EXPECT_EQ(Stat(Health).Base, 40);
    EXPECT_EQ(conditions[ActorCondition::Sick], 15);
    EXPECT_EQ(conditions[ActorCondition::Healing], 20);

    // The balm gives 10 plus a roll below 6, here 15 in all. The pool goes from 40 to 55, and the
    // sum is checked because healing may spill from Health into Stamina.
    rolls = {5};
    const auto balm = MakePack({{Balm, 2}});
    EXPECT_FALSE(Use(*balm).SourceRemoved);
    EXPECT_EQ(StatEngine::HealthPool(Stat(Health), Stat(Stamina)), 55);
    EXPECT_EQ(rolledBelow, std::vector{6});

    const auto tea = MakePack({{Tea, 1}});
    EXPECT_EQ(Use(*tea).Outcome, Applied);
    // The tea's EffectArgB of 20 is added to the 20 already there.
    EXPECT_EQ(conditions[ActorCondition::Healing], 40);
    EXPECT_EQ(GoodsOf(*tea), (Items{{Tea, 0}}));
}

TEST_F(InventoryUseTest, NobodyTakesWhatCantHelp)
{
    // With full health and Healing at its height neither salve has anything to do. It must be
    // refused before any dice fall, as none are scripted yet.
    conditions.Set(ActorCondition::Healing, 100);
    for (const std::uint8_t object : {Balm, Tea}) {
        const auto pack = MakePack({{object, 2}});
        EXPECT_EQ(Use(*pack), (ItemUseResult{.Outcome = NoEffect, .DialogId = 1800003, .DialogVar0 = object}));
        EXPECT_EQ(GoodsOf(*pack), (Items{{object, 2}}));
    }
    conditions.Set(ActorCondition::Drunk, 3);
    rolls = {0};
    EXPECT_EQ(Use(*MakePack({{Balm, 2}})).Outcome, Returned) << "it sobers, too";
}

TEST_F(InventoryUseTest, WhatHasGoneCantBeUsed)
{
    const auto pack = MakePack({{ArmourKit, 1}, {Mail, 40, Repairable}});
    // The pointer keeps the kit alive after it has left the pack. The rules have to look for it in
    // the pack and do nothing if it isn't there, or a spent kit could mend again.
    const RuntimeItemPtr kit = pack->Items[0];
    const RuntimeItemPtr mail = pack->Items[1];
    pack->Items = {mail};
    EXPECT_EQ(InventoryUse::Use(*pack, kit, mail, Objects(), &context), ItemUseResult());
    EXPECT_EQ(GoodsOf(*pack), (Items{{Mail, 40, Repairable}}));
}

TEST_F(InventoryUseTest, OneLightBurnsAtATime)
{
    const auto torch = MakePack({{Torch, 3}});
    // Zone 11 refuses light in chapter 4 but not in chapter 5.
    context.Zone = 11;
    context.Chapter = 4;
    EXPECT_EQ(Use(*torch), (ItemUseResult{.Outcome = Handled, .DialogId = 1800046, .DialogVar0 = Torch}));
    // This stays set for the rest of the test. Combat changes which refusal is given here, but
    // doesn't stop the torch from being lit in chapter 5.
    context.InCombat = true;
    EXPECT_EQ(Use(*torch).DialogId, 1800048);
    EXPECT_FALSE(HasChanged(*torch));

    context.Chapter = 5;
    hasTimer = false; // too many spells run
    // The rules must ask whether the light burns after trying to light it; otherwise the torch
    // would be marked Lit in the dark.
    EXPECT_EQ(Use(*torch).Outcome, NoEffect);
    EXPECT_EQ(GoodsOf(*torch), (Items{{Torch, 3}}));
    hasTimer = true;
    EXPECT_EQ(Use(*torch), (ItemUseResult{.Outcome = ReadOrLit, .DialogVar0 = Torch}));
    EXPECT_EQ(GoodsOf(*torch), (Items{{Torch, 3, Lit}}));
    // The torch's EffectArgA of 2 is in hours: 2 * 1800 = 3600.
    EXPECT_EQ(lit, 3600);
    // The torch still burns, so a second light is refused. Using the burning torch again puts it
    // out.
    EXPECT_EQ(Use(*MakePack({{Ring, 3}})).Outcome, NoEffect);
    EXPECT_EQ(Use(*torch), ItemUseResult{.Outcome = Returned});
    EXPECT_FALSE(lightBurns);
}

TEST(ItemLight, BurnsDown)
{
    constexpr std::uint8_t lantern = 86;
    // A lit torch loses one and vanishes at zero, so the first goes and the 2 becomes 1. The ring
    // and the lantern only go out and keep their count, even at 0. The unlit torch isn't touched.
    const auto pack = MakePack({{Torch, 1, Lit}, {Ring, 0, Lit}, {Torch, 2, Lit}, {lantern, 1, Lit}, {Torch, 1}});
    EXPECT_TRUE(ItemLight::BurnDown(*pack));
    EXPECT_EQ(GoodsOf(*pack), (Items{{Ring, 0}, {Torch, 1}, {lantern, 1}, {Torch, 1}}));
    EXPECT_TRUE(HasChanged(*pack));
    // A fresh listener forgets the first change, so the check below sees only the second call,
    // which finds nothing lit.
    pack->ContentChanged = ChangeListener();
    EXPECT_FALSE(ItemLight::BurnDown(*pack));
    EXPECT_FALSE(HasChanged(*pack));
}

TEST_F(InventoryUseTest, SpyglassAndChestNeedOpenSky)
{
    const auto use = [&](std::uint8_t object) { return Use(*MakePack({{object, 1}})); };
    constexpr int notNow = 1800048;
    EXPECT_EQ(
        use(Spyglass),
        (ItemUseResult{.Outcome = Handled, .DialogId = 1800002, .DialogVar0 = Spyglass, .OpensSpyglassView = true}));
    EXPECT_EQ(
        use(Chest),
        (ItemUseResult{.Outcome = Applied, .DialogId = 1800002, .DialogVar0 = Chest, .RaisesCameraOnClose = true}));
    // Being underground stops the chest alone, while a location scene stops both.
    context.IsUnderground = true;
    EXPECT_TRUE(use(Spyglass).OpensSpyglassView);
    EXPECT_EQ(use(Chest).DialogId, notNow);
    context.IsUnderground = false;
    context.InLocationScene = true;
    EXPECT_EQ(use(Spyglass).DialogId, notNow);
    EXPECT_EQ(use(Chest).DialogId, notNow);
}

TEST_F(InventoryUseTest, TheCupTeachesOneOfThem)
{
    const auto cup = MakePack({{Cup, 6}});
    SpellBook::Learn(books[3], 20);
    SpellBook::Learn(books[2], 8);
    // Spell 20 is known to character 3 already, so the first use rolls again and gets 21. The
    // second use meets 20 and 21 once more and teaches nothing.
    rolls = {20, 21, 20, 21};
    EXPECT_EQ(Use(*cup).Outcome, Applied);
    // The flag tells whether a new spell was taught. It must be written on failure too, or the 1
    // of the first use would remain. Both uses cost the cup one.
    EXPECT_EQ(flags[30014], 1);
    EXPECT_TRUE(SpellBook::IsKnown(books[2], 21));
    EXPECT_TRUE(SpellBook::IsKnown(books[3], 8));
    EXPECT_EQ(Use(*cup).Outcome, Applied);
    EXPECT_EQ(flags[30014], 0) << "two tries, no more";
    EXPECT_EQ(rolledBelow, (std::vector{45, 45, 45, 45}));
    EXPECT_EQ(cup->Items[0]->Variable, 4);
    // Without character 3 in the party the cup does nothing and loses no use.
    party.erase(3);
    EXPECT_EQ(Use(*cup), (ItemUseResult{.Outcome = NoEffect, .DialogId = 1800003, .DialogVar0 = Cup}));
}

TEST_F(InventoryUseTest, TheLuteSoundsBetterWithTime)
{
    const auto lute = MakePack({{Lute, 9}});
    rolls = std::vector(8, 119);
    // The pairs sit on both sides of each limit: the song changes above 45, above 65 and above 80.
    const std::pair<int, int> songs[] = {{45, 1008}, {46, 1040}, {65, 1040}, {66, 1039}, {80, 1039}, {81, 1007}};
    for (const auto& [barding, song] : songs) {
        skill = barding;
        EXPECT_EQ(Use(*lute),
                  (ItemUseResult{.Outcome = Handled, .DialogId = 1800002, .DialogVar0 = Lute, .MusicTrack = song}));
    }
    // Compared in 256ths, as six lessons of 159 make 954 and carry three whole points into Base.
    EXPECT_EQ(Stat(Barding).Base * 256 + Stat(Barding).Experience, 50 * 256 + 6 * 159);
    EXPECT_EQ(lute->Items[0]->Variable, 3);
}

TEST_F(InventoryUseTest, WhateverTheSampleGameSellsIsOfUse)
{
    rolls = std::vector(99, 0);
    const auto objects =
        ResourceProviderFactory::CreateResourceProvider(SampleGame())->GetResource<ObjectInfoSet>("OBJINFO.DAT");
    for (const ObjectInfo& kind : objects->Items) {
        // This relies on the order of ObjectType: the kinds before Repair aren't used on their
        // own.
        if (kind.ObjectType < ObjectType::Repair || kind.ObjectType == ObjectType::CombatItem ||
            kind.ObjectType == ObjectType::Drink)
            continue;
        // Emptied for each kind, or a potion tried earlier would still fill the first slot and
        // spoil the check below.
        modifiers = {};
        const auto pack = MakePack({{static_cast<std::uint8_t>(kind.Number), 1}});
        const auto result = InventoryUse::Use(*pack, pack->Items[0], nullptr, *objects, &context);
        EXPECT_NE(result.Outcome, NotPorted) << kind.Name;
        EXPECT_EQ(modifiers[0].IsEmpty(), kind.ObjectType != ObjectType::Potion) << kind.Name;
    }
}

TEST(InventoryUse, MostUsesNeedSomebody)
{
    // These uses need a character, so a null context must give the default result and leave the
    // pack alone.
    for (const std::uint8_t object : {AntiVenom, Scroll, Letter, Book, Drops, Balm, Tea, Torch, Cup, Lute}) {
        const auto pack = MakePack({{object, 1}});
        EXPECT_EQ(InventoryUse::Use(*pack, pack->Items[0], nullptr, Objects(), nullptr), ItemUseResult{}) << +object;
        EXPECT_FALSE(HasChanged(*pack));
    }
    EXPECT_FALSE(ItemUseSound::Sounds(Returned));
    EXPECT_TRUE(ItemUseSound::Sounds(ReadOrLit));
}

} // namespace
