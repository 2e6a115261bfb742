/*
 * Turns each item block into a record in two stages and writes the records, with the scroll
 * prices, as one file. `Plain` starts from the usual values of the block's type, and `Kind` then
 * lets the block's lines change them in turn, so of two lines that set the same field the later
 * one wins. What depends on the finished values, such as the price of a stack or the flags to take
 * away, waits until all lines are read.
 */
#include "engine/base/Records.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/Things.hpp"

using namespace Quillmere;
using namespace Quillmere::Sample;

// Makes OBJINFO.DAT: all kinds of items, and the prices of scrolls.

namespace {

constexpr std::size_t KindCount = 138;
constexpr std::size_t ScrollCount = 45;

using enum ObjectFlags;
using enum ShopItemCategories;

/// The usual values of items of one type.
struct Usual {
    ObjectType type;
    ShopItemCategories shop;
    ObjectFlags flags{};
    int slots = 1;
    int amount = 1;
};

constexpr ObjectFlags SpentByUse = LimitedUses | DiscardWhenEmpty;
constexpr ObjectFlags Wears = Degradable | B0008; // the pack shows the item's condition

// `Plain` uses the row it finds without asking whether there is one, so each type that an `is`
// line can name needs a row.
constexpr Usual Types[] = {
    {ObjectType::Misc, Miscellaneous},
    {ObjectType::Sword, Swords, Wears, 2},
    {ObjectType::Crossbow, RangedWeapons, Wears, 2},
    {ObjectType::Staff, Staves, Wears | SpellcastersOnly},
    {ObjectType::Armor, Armors, Wears, 4},
    {ObjectType::Key, Keys},
    {ObjectType::Repair, Modifiers, SpentByUse},
    {ObjectType::Poison, Modifiers, SpentByUse},
    {ObjectType::Enhancer, Modifiers, SpentByUse},
    {ObjectType::ClericalEnhancer, Modifiers, SpentByUse},
    {ObjectType::BowString, RangedWeapons, ConsumedOnUse},
    {ObjectType::MagicalScroll, Spells, ConsumedOnUse | SpellcastersOnly},
    {ObjectType::Note, NotForSale},
    {ObjectType::Book, Books, LimitedUses},
    {ObjectType::Potion, Potions, Stackable, 1, 10},
    {ObjectType::Restorative, Potions, Stackable, 1, 10},
    {ObjectType::MassRestorative, Potions, SpentByUse},
    {ObjectType::LightSource, Miscellaneous},
    {ObjectType::CombatItem, CombatItems, SpentByUse | OnlyUsableInCombat},
    {ObjectType::Food, Rations_, Stackable, 1, 20},
    {ObjectType::Drink, Rations_, Stackable, 1, 10},
    {ObjectType::Usable, Miscellaneous, LimitedUses},
};

/// Makes items of some types wear out in fights.
void Wear(ObjectInfo& kind)
{
    // Runs before the other lines of the block are read: the type's flags decide, and a `charges`
    // line can still change the 100.
    if (!kind.Has(Degradable))
        return;
    kind.DegradeChancePercent = 20;
    kind.MaxWearPerDegrade = 3;
    kind.MinimumQuality = 0; // worn to nothing, it breaks
    kind.MaxCharges = 100;
}

/// Turns the price of a piece into that of a full stack, which the file has.
void SellByThePiece(ObjectInfo& kind)
{
    // Must come after all lines, as it needs the final price and amount: 3 for a piece in a stack
    // of 10 becomes 30. It also replaces any charges that the block gave.
    kind.Flags = kind.Flags | B8000 | DiscardWhenEmpty;
    kind.MaxCharges = kind.MaxAmount;
    kind.Price *= kind.MaxAmount;
}

ObjectInfo Plain(const Block& block)
{
    ObjectInfo kind{.Name = block.title, .Number = block.Number()};
    const auto type = std::ranges::find(block.fields, "is", &Field::name);
    // A block without an `is` line is of type Misc.
    const auto wanted = type == block.fields.end() ? ObjectType::Misc : FromJson<ObjectType>(Json(type->Word(0)));
    const Usual& usual = *std::ranges::find(Types, wanted, &Usual::type);
    kind.ObjectType = usual.type;
    kind.ShopType = static_cast<int>(usual.shop);
    kind.Flags = usual.flags;
    kind.InventorySlots = usual.slots;
    kind.MaxAmount = usual.amount;
    Wear(kind);
    constexpr std::size_t oneLine = 15;
    // A name of more than 15 letters breaks at its last space: "Silver Candlestick" has 18 and
    // gets 6. A long name without a space stays whole.
    if (kind.Name.size() > oneLine && kind.Name.find(' ') != kind.Name.npos)
        kind.WordWrap = static_cast<int>(kind.Name.rfind(' '));
    return kind;
}

int Bits(const Field& line)
{
    return static_cast<int>(FromJson<ActorAttributeFlag>(Json(line.Word(0))));
}

/// Lines with one or two numbers.
constexpr std::tuple<std::string_view, int ObjectInfo::*, int ObjectInfo::*> Numbers[] = {
    {"price", &ObjectInfo::Price, nullptr},
    {"chapter", &ObjectInfo::ChapterNumber, nullptr},
    {"swing", &ObjectInfo::SwingBaseDamage, &ObjectInfo::SwingAccuracy_ArmorMod_BowAccuracy},
    {"thrust", &ObjectInfo::ThrustBaseDamage, &ObjectInfo::ThrustAccuracy},
    {"armor", &ObjectInfo::SwingAccuracy_ArmorMod_BowAccuracy, nullptr},
    {"sound", &ObjectInfo::SoundId, &ObjectInfo::SoundRepeat},
    {"charges", &ObjectInfo::MaxCharges, nullptr},
    {"burns", &ObjectInfo::EffectArgA, nullptr}, // hours
    {"effect", &ObjectInfo::EffectArgA, &ObjectInfo::EffectArgB},
    {"looks", &ObjectInfo::Icon, nullptr}, // like another item
};

ObjectInfo Kind(const Block& block)
{
    ObjectInfo kind = Plain(block);
    // Gathered first and taken away at the end, so that `lacks` wins over `also` wherever it
    // stands in the block.
    ObjectFlags lacks{};
    for (const Field& line : block.fields) {
        const auto* numbers =
            std::ranges::find(Numbers, line.name, [](const auto& named) { return std::get<0>(named); });
        if (numbers != std::end(Numbers)) {
            // A null second member means that the word takes one number, and a further one is
            // ignored. `burns` and `effect` write the same field, and so do `armor` and the second
            // number of `swing`.
            kind.*std::get<1>(*numbers) = line.Number(0);
            if (line.words.size() > 1 && std::get<2>(*numbers))
                kind.*std::get<2>(*numbers) = line.Number(1);
        } else if (line.name == "stack") {
            kind.MaxAmount = line.Number(0);
            kind.Flags = kind.Flags | Stackable;
        } else if (line.name == "sold") {
            kind.ShopType = static_cast<int>(FromJson<ShopItemCategories>(Json(line.Word(0))));
        } else if (line.name == "race") {
            kind.Race = FromJson<Race>(Json(line.Word(0)));
        } else if (line.name == "also") {
            for (const std::string& flag : line.words)
                kind.Flags = kind.Flags | FromJson<ObjectFlags>(Json(flag));
        } else if (line.name == "lacks") { // flags that others of its type have
            for (const std::string& flag : line.words)
                lacks = lacks | FromJson<ObjectFlags>(Json(flag));
        } else if (line.name == "worn") {
            kind.EquipAttributeMask = static_cast<ActorAttributeFlag>(Bits(line));
            kind.EquipModifierAmount = line.Number(1);
        } else if (line.name == "lifts") { // an ability, by how much, for how many hours, and perhaps only "in fights"
            constexpr int expires = 0x200, onlyInFights = 0x100;
            // Three words give 0x200, four or more give 0x300.
            kind.EffectArgA = line.words.size() > 3 ? expires | onlyInFights : expires;
            kind.EffectArgB = Bits(line);
            kind.UseEffectAmount = line.Number(1);
            kind.EffectDurationHours = line.Number(2);
        } else if (line.name == "teaches") { // an ability, by how much; later readings may help too
            kind.EffectArgA = Bits(line);
            kind.EffectArgB = line.Number(1);
            kind.UseEffectAmount = 25;
            kind.EffectDurationHours = 2;
            kind.MaxCharges = 5;
        } else if (line.name != "is" && !line.name.empty()) { // other lines are the item's text
            throw line.Unknown();
        }
    }
    // A stack takes its charges from its amount, so only other items are asked about theirs. A
    // book with 0 charges loses `LimitedUses`, while one that teaches has 5 and keeps it.
    if (kind.Has(Stackable))
        SellByThePiece(kind);
    else if (kind.MaxCharges == 0 && kind.Has(LimitedUses)) // the item never runs out
        lacks = lacks | LimitedUses;
    kind.Flags = static_cast<ObjectFlags>(static_cast<int>(kind.Flags) & ~static_cast<int>(lacks));
    return kind;
}

} // namespace

MAKES(Items, "item", "spell")
{
    ObjectInfoSet set;
    for (const Block* block : sources.Of("item"))
        set.Items.push_back(Kind(*block));
    // The count must be exact; a missing or surplus item throws before the file is archived.
    if (set.Items.size() != KindCount)
        throw Errors::InvalidData(fmt::format("There must be {} items, not {}", KindCount, set.Items.size()));
    for (const Block* block : sources.Of("spell")) {
        constexpr int perPoint = 15;
        // Each of the first 45 spells needs a `cost` line, as the result is used without a test. A
        // cost of 3 to 20 gives 15 * 23 = 345.
        const auto cost = std::ranges::find(block->fields, "cost", &Field::name);
        // Prices follow the order of the spell blocks, not their numbers; blocks after the 45th
        // get none.
        if (set.SpellPrices.size() < ScrollCount)
            set.SpellPrices.push_back(perPoint * (cost->Number(0) + cost->Number(1)));
    }
    files.Archive("OBJINFO.DAT", Encode(set));
}
