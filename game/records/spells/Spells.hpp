#pragma once

#include "engine/base/Records.hpp"
#include "game/records/IResource.hpp"

#include <map>

namespace Quillmere {

/// How a spell's effect depends on the power that is put into it.
enum class SpellCalculation {
    NonCostRelated,
    FixedAmount,
    CostTimesDamage,
    CostTimesDuration,
    CombatGridElement,
    Special2, // the spell has a routine of its own
};
BOOST_DESCRIBE_ENUM(SpellCalculation, NonCostRelated, FixedAmount, CostTimesDamage, CostTimesDuration,
                    CombatGridElement, Special2)

struct Spell {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int TileEffectKind = 5; // TargetingType of spells that put something on the board
    static constexpr int SummonKind = 6;     // TargetingType of spells that call a creature

    std::string Id;                       // the spell's number
    std::string Key;                      // "base:spell:4"
    std::optional<std::string> ObjectKey; // key of the item that the spell needs
    std::string Name;
    int MinimumCost = 0;
    int MaximumCost = 0;
    bool IsMartial = false; // only monsters heed it
    int TargetingType = 0;  // whom it can hit, and how
    int EffectSubject = 0;  // a creature, a thing on the board or a colour, depending on the spell
    int AnimationEffectType = 0;
    int ObjectId = 0; // -1: needs no item
    SpellCalculation Calculation{};
    int Damage = 0;   // with FixedAmount the damage itself, else a factor for the power, or a divisor when negative
    int Duration = 0; // a factor for the power, or a divisor when negative

    std::optional<int> SummonedCreatureId() const;
    std::optional<int> TileEffectId() const;
    /// The spell's fields with commas between them, nothing quoted. Unused.
    std::string ToCsv() const;

    bool operator==(const Spell&) const = default;
};
BOOST_DESCRIBE_STRUCT(Spell, (),
                      (Id, Key, ObjectKey, Name, MinimumCost, MaximumCost, IsMartial, TargetingType, EffectSubject,
                       AnimationEffectType, ObjectId, Calculation, Damage, Duration))

/// SPELLS.DAT
struct SpellList {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::string Id;
    std::map<int, Spell> Spells;

    /// Null for an unknown spell.
    const Spell* Find(int id) const;
    /// Throws MissingKey for an unknown spell.
    const Spell& GetSubResource(int index) const;

    bool operator==(const SpellList&) const = default;
};
BOOST_DESCRIBE_STRUCT(SpellList, (), (Id, Spells))
extern template const TypeInfo& TypeOf<SpellList>();

namespace SpellIds {
inline constexpr int VeilOfMurk = 1;
inline constexpr int WickShine = 2;
inline constexpr int GloomSight = 3;
inline constexpr int Emberlash = 4;
inline constexpr int Cloudbrand = 5;
inline constexpr int WardensRefuge = 6;
inline constexpr int DawnBlessing = 7;
inline constexpr int GravewalkersDoom = 9;
inline constexpr int Shadowpilfer = 12;
inline constexpr int WintersLament = 13;
inline constexpr int Glassward = 14;
inline constexpr int PallbearersHand = 15;
inline constexpr int CrookedTide = 20;
inline constexpr int TempestOfWrath = 21;
inline constexpr int WyrmHide = 23;
inline constexpr int Ironblaze = 25;
inline constexpr int Gloamveil = 26;
inline constexpr int HarrowGale = 27;
inline constexpr int Cinderrain = 28;
inline constexpr int Beckoning = 30;
inline constexpr int MistedMind = 31;
inline constexpr int Stillsleep = 32;
inline constexpr int HoarShackles = 36;
inline constexpr int DuskHalo = 37;
inline constexpr int BindingVow = 41;
inline constexpr int VigourLeech = 42;
inline constexpr int Malhunt = 44;
} // namespace SpellIds

/// What the screen for casting tells of a spell.
struct SpellDescription {
    int SpellNumber = 0;
    std::string SpellKey;
    std::string Name;
    std::string Cost;
    std::string Damage;
    std::string Duration;
    std::string LineOfSight;
    std::string Effect;
    std::string EffectLine2;

    bool operator==(const SpellDescription&) const = default;
};
BOOST_DESCRIBE_STRUCT(SpellDescription, (),
                      (SpellNumber, SpellKey, Name, Cost, Damage, Duration, LineOfSight, Effect, EffectLine2))

/// SPELLDOC.DAT
struct SpellDescriptions {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int FieldsPerSpell = 7;

    std::string Id;
    std::vector<SpellDescription> Spells;

    bool operator==(const SpellDescriptions&) const = default;
};
BOOST_DESCRIBE_STRUCT(SpellDescriptions, (), (Id, Spells))
extern template const TypeInfo& TypeOf<SpellDescriptions>();

struct SpellAffinity {
    int SpellNumber = 0;
    std::vector<int> CreatureTypes;
    std::vector<std::string> CreatureKeys; // keys of their names, in the same order

    bool operator==(const SpellAffinity&) const = default;
};
BOOST_DESCRIBE_STRUCT(SpellAffinity, (), (SpellNumber, CreatureTypes, CreatureKeys))

/// SPELLWEA.DAT and SPELLRES.DAT: whom a spell hits twice as hard, and who resists it.
struct SpellAffinityTable {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int SpellCount = 48;
    static constexpr int CreatureTypeCount = 64;

    std::string Id;
    std::vector<SpellAffinity> Spells;

    bool Lists(int spellNumber, int creatureType) const;

    bool operator==(const SpellAffinityTable&) const = default;
};
BOOST_DESCRIBE_STRUCT(SpellAffinityTable, (), (Id, Spells))
extern template const TypeInfo& TypeOf<SpellAffinityTable>();

struct SpellBookEntry {
    std::string Name;
    int SpellId = 0;
    std::string SpellKey;

    bool operator==(const SpellBookEntry&) const = default;
};
BOOST_DESCRIBE_STRUCT(SpellBookEntry, (), (Name, SpellId, SpellKey))

struct SpellBookGroup {
    int Icon = 0;
    std::vector<SpellBookEntry> Spells;

    bool operator==(const SpellBookGroup&) const = default;
};
BOOST_DESCRIBE_STRUCT(SpellBookGroup, (), (Icon, Spells))

/// INVSPELL.DAT: the page of a character's sheet that lists spells, a group for each school.
struct SpellBookPage {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int GroupCount = 6;

    std::string Id;
    std::vector<SpellBookGroup> Groups;

    bool operator==(const SpellBookPage&) const = default;
};
BOOST_DESCRIBE_STRUCT(SpellBookPage, (), (Id, Groups))
extern template const TypeInfo& TypeOf<SpellBookPage>();

/// The middle of a spell's sign on the screen for casting, in pixels of 1600 x 1200.
struct SpellSymbolNode {
    int SpellId = 0;
    std::string SpellKey;
    int X = 0;
    int Y = 0;
    int FontGlyph = 0;

    bool operator==(const SpellSymbolNode&) const = default;
};
BOOST_DESCRIBE_STRUCT(SpellSymbolNode, (), (SpellId, SpellKey, X, Y, FontGlyph))

/// SYMBOL1.DAT to SYMBOL6.DAT: the signs of a school's spells. The first file is for school 0.
struct SpellSymbolLayout {
    static constexpr ResourceType Type = ResourceType::DAT;

    std::string Id;
    int Category = 0;
    std::vector<SpellSymbolNode> Nodes;

    bool operator==(const SpellSymbolLayout&) const = default;
};
BOOST_DESCRIBE_STRUCT(SpellSymbolLayout, (), (Id, Category, Nodes))
extern template const TypeInfo& TypeOf<SpellSymbolLayout>();

struct RingPosition {
    int X = 0;
    int Y = 0;
    bool IsCategoryAnchor = false; // every fifth place, which looks different

    bool operator==(const RingPosition&) const = default;
};
BOOST_DESCRIBE_STRUCT(RingPosition, (), (X, Y, IsCategoryAnchor))

/// RING.DAT: the places round the ring on which the player chooses a spell's power, in pixels of 1600 x 1200.
struct CastRing {
    static constexpr ResourceType Type = ResourceType::DAT;
    static constexpr int PositionCount = 30;

    std::string Id;
    std::vector<RingPosition> Positions;

    bool operator==(const CastRing&) const = default;
};
BOOST_DESCRIBE_STRUCT(CastRing, (), (Id, Positions))
extern template const TypeInfo& TypeOf<CastRing>();

} // namespace Quillmere
