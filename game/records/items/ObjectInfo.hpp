#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"
#include "game/records/party/ActorAttribute.hpp"

namespace Quillmere {

/// What an item is for. Files also use numbers between these.
enum class ObjectType {
    Misc = 0,
    Sword = 1,
    Crossbow = 2,
    Staff = 3,
    Armor = 4,
    Key = 7,
    Repair = 8,
    Poison = 9,
    Enhancer = 10,
    ClericalEnhancer = 11,
    BowString = 12,
    MagicalScroll = 13,
    Note = 16,
    Book = 17,
    Potion = 18,
    Restorative = 19,
    MassRestorative = 20,
    LightSource = 21,
    CombatItem = 22,
    Food = 23,
    Drink = 24,
    Usable = 25,
};
BOOST_DESCRIBE_ENUM(ObjectType, Misc, Sword, Crossbow, Staff, Armor, Key, Repair, Poison, Enhancer, ClericalEnhancer,
                    BowString, MagicalScroll, Note, Book, Potion, Restorative, MassRestorative, LightSource, CombatItem,
                    Food, Drink, Usable)

enum class ObjectFlags {
    CannotBeDiscarded = 0x0001,
    Protected = 0x0002, // when too many bags lie in a zone, those with such items vanish last
    B0004 = 0x0004,
    B0008 = 0x0008,
    DiscardWhenEmpty = 0x0010,
    ConsumedOnUse = 0x0020,
    OnlyUsableInCombat = 0x0040,
    SpellcastersOnly = 0x0080,
    NotUsableInCombat = 0x0100,
    NonSpellcastersOnly = 0x0200,
    B0400 = 0x0400,
    Stackable = 0x0800,   // RuntimeItem::Variable counts units
    Degradable = 0x1000,  // RuntimeItem::Variable is the condition in percent
    LimitedUses = 0x2000, // RuntimeItem::Variable counts uses
    B4000 = 0x4000,
    B8000 = 0x8000, // used up like LimitedUses, divided like Stackable
};
BOOST_DESCRIBE_ENUM(ObjectFlags, CannotBeDiscarded, Protected, B0004, B0008, DiscardWhenEmpty, ConsumedOnUse,
                    OnlyUsableInCombat, SpellcastersOnly, NotUsableInCombat, NonSpellcastersOnly, B0400, Stackable,
                    Degradable, LimitedUses, B4000, B8000)
template <>
inline constexpr bool IsFlags<ObjectFlags> = true;

/// Who made an item.
enum class Race { None = 0, Ostravan = 1, Elf = 2, Human = 3, Dwarf = 4 };
BOOST_DESCRIBE_ENUM(Race, None, Ostravan, Elf, Human, Dwarf)

/// Categories of goods: what a shop deals in, and where a kind of item is sold.
enum class ShopItemCategories {
    Miscellaneous = 1,
    Rations_ = 2,
    Jewelry = 4,
    Keys = 8,
    NotForSale = 32,
    CombatItems = 64,
    Swords = 128,
    RangedWeapons = 256,
    Armors = 512,
    MagicItems = 1024,
    Staves = 2048,
    Spells = 4096,
    Books = 8192,
    Potions = 16384,
    Modifiers = 32768,
};
BOOST_DESCRIBE_ENUM(ShopItemCategories, Miscellaneous, Rations_, Jewelry, Keys, NotForSale, CombatItems, Swords,
                    RangedWeapons, Armors, MagicItems, Staves, Spells, Books, Potions, Modifiers)
template <>
inline constexpr bool IsFlags<ShopItemCategories> = true;

/// A kind of item. What EffectArgA and EffectArgB mean depends on its type: see InventoryUse.cpp, and ShopPurchase.cpp
/// for drinks.
struct ObjectInfo {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::string Name;
    int Field1E = 0;
    ObjectFlags Flags{};
    int WordWrap = 0;      // where the name breaks into two lines; 0: nowhere
    int ChapterNumber = 0; // the first chapter in which shops have it
    int Price = 0;
    int SwingBaseDamage = 0;
    int ThrustBaseDamage = 0;
    int SwingAccuracy_ArmorMod_BowAccuracy = 0;
    int ThrustAccuracy = 0;
    int Icon = 0;           // 0: the icon with the item's own number
    int InventorySlots = 0; // 0 counts as 1
    int SoundId = 0;
    int SoundRepeat = 0;
    int MaxAmount = 0;
    int MaxCharges = 0;
    Quillmere::Race Race{};
    int ShopType = 0; // bits of ShopItemCategories
    Quillmere::ObjectType ObjectType{};
    int EffectArgA = 0;
    int EffectArgB = 0;
    int UseEffectAmount = 0;
    int EffectDurationHours = 0;
    ActorAttributeFlag EquipAttributeMask{}; // abilities that change while the item is in the pack, worn or not
    int EquipModifierAmount = 0;
    int DegradeChancePercent = 0;
    int MaxWearPerDegrade = 0;
    int MinimumQuality = 0;
    int Number = 0;
    std::string Id; // the file that holds it

    /// False for the blank kind of things that this copy and its mods don't describe.
    bool IsKnown() const { return Number >= 0; }
    bool Has(ObjectFlags flag) const { return (static_cast<int>(Flags) & static_cast<int>(flag)) != 0; }
    /// Whether a part of it can be taken, as from a pile. RuntimeItem::Variable then says how much there is.
    bool IsDivisible() const { return Has(ObjectFlags::Stackable | ObjectFlags::B8000); }
    bool IsFor(bool isCaster) const
    {
        return !Has(isCaster ? ObjectFlags::NonSpellcastersOnly : ObjectFlags::SpellcastersOnly);
    }

    bool operator==(const ObjectInfo&) const = default;
};
BOOST_DESCRIBE_STRUCT(ObjectInfo, (),
                      (Name, Field1E, Flags, WordWrap, ChapterNumber, Price, SwingBaseDamage, ThrustBaseDamage,
                       SwingAccuracy_ArmorMod_BowAccuracy, ThrustAccuracy, Icon, InventorySlots, SoundId, SoundRepeat,
                       MaxAmount, MaxCharges, Race, ShopType, ObjectType, EffectArgA, EffectArgB, UseEffectAmount,
                       EffectDurationHours, EquipAttributeMask, EquipModifierAmount, DegradeChancePercent,
                       MaxWearPerDegrade, MinimumQuality, Number, Id))

/// OBJINFO.DAT: all kinds of items, and what each spell's scroll costs.
struct ObjectInfoSet {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::string Id;
    std::vector<ObjectInfo> Items;
    std::vector<int> SpellPrices;

    /// Null for an unknown number.
    const ObjectInfo* GetById(int number) const;
    /// Returns a blank kind for an unknown number.
    const ObjectInfo& KindOf(int number) const;
    /// 0 for an unknown spell.
    int SpellPriceFor(int spell) const;

    bool operator==(const ObjectInfoSet&) const = default;
};
BOOST_DESCRIBE_STRUCT(ObjectInfoSet, (), (Id, Items, SpellPrices))
extern template const TypeInfo& TypeOf<ObjectInfoSet>();

struct ObjectNames {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::string Id;
    std::vector<std::string> Names;

    bool operator==(const ObjectNames&) const = default;
};
BOOST_DESCRIBE_STRUCT(ObjectNames, (), (Id, Names))
extern template const TypeInfo& TypeOf<ObjectNames>();

} // namespace Quillmere
