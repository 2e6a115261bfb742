/*
 * Writes the tables of objects, creatures, spells and the party's combat data, one overload for
 * each kind of record. Some names stand in fields of fixed length inside the entries; others are
 * gathered behind the entries and found by offsets, which count from the start of that block. Many
 * entries carry no number of their own, so their order must be kept.
 */
#include "sample/writer/Things.hpp"

#include "engine/base/ByteWriter.hpp"
#include "engine/base/Text.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/BinaryReaderExtensions.hpp"
#include "game/resources/Cp437Encoding.hpp"
#include "game/resources/saves/ActorRecords.hpp"

namespace Quillmere::Sample {

namespace {

constexpr std::size_t Nowhere = 0xFFFF; // the offset of what was given up

/// Texts one behind the other, each with a zero at its end, and the offset of each.
struct TextBlock {
    std::vector<std::size_t> offsets;
    ByteWriter bytes;

    // The offset is noted before the text is added: "Ox" and "Elk" get 0 and 3, as the zero after
    // "Ox" counts too.
    void Add(std::string_view text)
    {
        offsets.push_back(bytes.Size());
        bytes.TextAndZero(Cp437Encoding::Encode(text));
    }
};

void Write(ByteWriter& to, const StatRange& range)
{
    to.U16(range.Min).U16(range.Max);
}

} // namespace

Data Encode(const ObjectInfoSet& set)
{
    // The name fills the first 30 bytes, so Field1E lies at byte 0x1E of its entry.
    constexpr std::size_t nameLength = 30;
    ByteWriter to;
    for (const ObjectInfo& kind : set.Items) {
        to.Text(Cp437Encoding::Encode(kind.Name), nameLength).U16(kind.Field1E).U16(static_cast<int>(kind.Flags));
        to.U16(kind.WordWrap).U16(kind.ChapterNumber).U16(kind.Price);
        to.U16(kind.SwingBaseDamage).U16(kind.ThrustBaseDamage);
        to.U16(kind.SwingAccuracy_ArmorMod_BowAccuracy).U16(kind.ThrustAccuracy);
        to.U16(kind.Icon).U16(kind.InventorySlots).U8(kind.SoundId).U8(kind.SoundRepeat);
        to.U8(kind.MaxAmount).U8(kind.MaxCharges).U16(static_cast<int>(kind.Race)).U16(kind.ShopType);
        to.U16(static_cast<int>(kind.ObjectType)).U16(kind.EffectArgA).U16(kind.EffectArgB);
        to.U16(kind.UseEffectAmount).U16(kind.EffectDurationHours);
        to.U16(static_cast<int>(kind.EquipAttributeMask)).U16(kind.EquipModifierAmount);
        to.U16(kind.DegradeChancePercent).U16(kind.MaxWearPerDegrade).U16(kind.MinimumQuality);
    }
    // No count is written for the objects or the prices; the prices begin right behind the last
    // object.
    for (const int price : set.SpellPrices)
        to.U16(price);
    return to.Take();
}

Data Encode(const CreatureNames& names)
{
    TextBlock texts;
    for (const CreatureName& creature : names.Creatures)
        texts.Add(creature.Name);
    // An unnamed creature 0 loses its offset, but its zero stays in the texts, so the next name
    // begins at 1.
    if (!names.Creatures.empty() && names.Creatures[0].Name.empty())
        texts.offsets[0] = Nowhere;
    ByteWriter to;
    to.U16(static_cast<int>(names.Creatures.size()));
    for (const std::size_t offset : texts.offsets)
        to.U16(static_cast<int>(offset));
    return to.U16(static_cast<int>(texts.bytes.Size())).Bytes(texts.bytes.Result()).Take();
}

// Creatures without pictures share one zero before the entries, but for number 0, which was given up.
Data Encode(const CreatureBitmaps& bitmaps)
{
    constexpr std::size_t nameLength = 4;
    constexpr std::size_t sets = 3;
    constexpr std::string_view colours = "_CS";
    // The table has a slot for each number up to that of the last creature, so the creatures must
    // be in ascending order. Creatures 1 and 4 make five slots: 0xFFFF, 1, 0, 0 and 9, since an
    // entry takes 8 bytes and the first one lies behind the shared zero.
    const int count = bitmaps.Creatures.empty() ? 0 : bitmaps.Creatures.back().CreatureId + 1;
    std::vector<std::size_t> offsets(static_cast<std::size_t>(count));
    if (count > 0)
        offsets[0] = Nowhere;
    ByteWriter entries;
    entries.U8(0);
    for (const CreatureSprite& creature : bitmaps.Creatures) {
        offsets[creature.CreatureId] = entries.Size();
        entries.Text(creature.Name, nameLength);
        int colorSet = -1;
        for (std::size_t i = 0; i < sets; i++) {
            // A creature with fewer than three sets gets -1 for each one that is lacking.
            if (i >= creature.SpriteKeys.size()) {
                entries.U8(-1);
                continue;
            }
            // The key must begin with the creature's name, which is cut off by its length. For the
            // name "abc", "abc12_CS3" leaves "12_CS3": set 12 and colours 3.
            const std::string key = creature.SpriteKeys[i].substr(creature.Name.size());
            const std::size_t mark = key.find(colours);
            entries.U8(ParseInt(key.substr(0, mark)));
            // An entry has room for one colour set, so the last key that names one decides;
            // without any it stays -1.
            if (mark != key.npos)
                colorSet = ParseInt(key.substr(mark + colours.size()));
        }
        entries.U8(colorSet);
    }
    ByteWriter to;
    to.U16(count);
    for (const std::size_t offset : offsets)
        to.U16(static_cast<int>(offset));
    return to.U16(static_cast<int>(entries.Size())).Bytes(entries.Result()).Take();
}

Data Encode(const MonsterStats& stats)
{
    ByteWriter to;
    // The order of this list is the order in the file. Each range takes two numbers, its least and
    // its greatest value.
    for (const StatRange& range : {stats.Health, stats.Stamina, stats.Speed, stats.Strength, stats.AccuracyCrossbow,
                                   stats.AccuracyMelee, stats.AccuracyCasting, stats.Defense, stats.SpellcastPattern,
                                   stats.CrossbowPattern, stats.MeleeMovePattern, stats.FleeThreshold})
        Write(to, range);
    return to.Take();
}

Data Encode(const PartyCombatEntries& entries)
{
    ByteWriter to;
    for (const SaveGameCombatData& slot : entries.Slots)
        CombatRecordWriter::Write(to, slot);
    return to.Take();
}

Data Encode(const SpellList& list)
{
    TextBlock names;
    ByteWriter to;
    to.U16(static_cast<int>(list.Spells.size()));
    for (const auto& [number, spell] : list.Spells) {
        // An empty name is added as well and leaves a zero among the texts, but its entry gets
        // Nowhere instead of the offset.
        names.Add(spell.Name);
        to.U16(static_cast<int>(spell.Name.empty() ? Nowhere : names.offsets.back()));
        to.U16(spell.MinimumCost).U16(spell.MaximumCost);
        to.U16(spell.IsMartial).U16(spell.TargetingType).U16(spell.EffectSubject).U16(spell.AnimationEffectType);
        to.U16(spell.ObjectId).U16(static_cast<int>(spell.Calculation)).U16(spell.Damage).U16(spell.Duration);
    }
    return to.U16(static_cast<int>(names.bytes.Size())).Bytes(names.bytes.Result()).Take();
}

Data Encode(const SpellDescriptions& descriptions)
{
    TextBlock texts;
    for (const SpellDescription& spell : descriptions.Spells) {
        for (const std::string* text : {&spell.Name, &spell.Cost, &spell.Damage, &spell.Duration, &spell.LineOfSight,
                                        &spell.Effect, &spell.EffectLine2})
            texts.Add(*text);
    }
    ByteWriter to;
    // This counts texts, not spells: each spell has seven, so two spells give 14, and the second
    // one's begin at index 7.
    to.U16(static_cast<int>(texts.offsets.size()));
    for (const std::size_t offset : texts.offsets)
        to.U32(static_cast<std::int64_t>(offset));
    // Here a 0 stands where the lists of names above have the length of their texts.
    return to.U16(0).Bytes(texts.bytes.Result()).Take();
}

// Turns the table around: the record lists creature types for each spell, the file holds a row of
// bit masks for each creature type.
Data Encode(const SpellAffinityTable& table)
{
    constexpr int spellsPerMask = 16;
    constexpr std::size_t masks = SpellAffinityTable::SpellCount / spellsPerMask;
    std::vector<std::array<int, masks>> creatures;
    for (const SpellAffinity& spell : table.Spells) {
        for (const int type : spell.CreatureTypes) {
            const auto index = static_cast<std::size_t>(type);
            // The list only grows, and new rows start as zeros. The highest type that occurs sets
            // the count, and types below it that no spell names keep empty masks.
            creatures.resize(std::max(creatures.size(), index + 1));
            // Spell 18 sets bit 2 of mask 1, since 18 / 16 is 1 and 18 % 16 is 2. A spell number
            // must be below 16 times the count of masks.
            creatures[index][spell.SpellNumber / spellsPerMask] |= 1 << spell.SpellNumber % spellsPerMask;
        }
    }
    ByteWriter to;
    to.U16(static_cast<int>(creatures.size()));
    for (const auto& creature : creatures) {
        for (const int mask : creature)
            to.U16(mask);
    }
    return to.Take();
}

Data Encode(const SpellBookPage& page)
{
    constexpr std::size_t nameLength = 24;
    ByteWriter to;
    // Each group gives the count of its spells, but the count of groups isn't written.
    for (const SpellBookGroup& group : page.Groups) {
        to.U16(group.Icon).U16(static_cast<int>(group.Spells.size()));
        for (const SpellBookEntry& spell : group.Spells)
            to.Text(Cp437Encoding::Encode(spell.Name), nameLength).U16(spell.SpellId);
    }
    return to.Take();
}

Data Encode(const SpellSymbolLayout& layout)
{
    ByteWriter to;
    to.U16(static_cast<int>(layout.Nodes.size()));
    for (const SpellSymbolNode& node : layout.Nodes) {
        to.U16(node.SpellId).U16(node.X / AspectCorrection::VgaScaleX).U16(node.Y / AspectCorrection::VgaScaleY);
        // The file counts glyphs from one lower than the record: glyph 1 is stored as 0.
        to.U8(node.FontGlyph - 1);
    }
    return to.Take();
}

Data Encode(const CastRing& ring)
{
    ByteWriter to;
    // All X values come first and all Y values after them, so the two loops can't be merged: two
    // positions give X0, X1, Y0, Y1.
    for (const RingPosition& position : ring.Positions)
        to.U16(position.X / AspectCorrection::VgaScaleX);
    for (const RingPosition& position : ring.Positions)
        to.U16(position.Y / AspectCorrection::VgaScaleY);
    return to.Take();
}

} // namespace Quillmere::Sample
