/*
 * Turns the old spell files into records, with one Extract for each file layout. Each wraps its
 * stream in a BinaryReader and reads strictly forward, so the order of the reads is the file
 * format. A spell is known by its number, which is either its place in the file or a value stored
 * there, and KeyOf makes from it the key that lets records of different files refer to the same
 * spell. Texts stand in a pool behind the tables that point into it, so offsets are collected
 * first and looked up later.
 */
#include "game/resources/spells/SpellExtractors.hpp"

#include "game/content/names/ContentKey.hpp"
#include "game/resources/AspectCorrection.hpp"
#include "game/resources/TextPool.hpp"

namespace Quillmere {

using AspectCorrection::ScaleVgaX;
using AspectCorrection::ScaleVgaY;

namespace {

constexpr std::size_t BookNameLength = 24;
// Each 16-bit mask covers this many spells. SpellAffinityTable::SpellCount has to be a multiple of
// it, because the list is walked in steps of this size.
constexpr int SpellsPerMask = 16;

std::string KeyOf(int spell)
{
    return ContentKey::ForBase("spell", spell);
}

/// Reads all but the name. The caller has read the name's offset.
Spell ReadSpell(BinaryReader& reader, int number)
{
    // Braced initializers are evaluated in the order written, so these reads follow the file. A
    // read added or dropped here shifts each value after it.
    Spell spell{
        .Id = std::to_string(number),
        .Key = KeyOf(number),
        .MinimumCost = reader.I16(),
        .MaximumCost = reader.I16(),
        .IsMartial = reader.I16() == 1,
        .TargetingType = reader.I16(),
        .EffectSubject = reader.I16(),
        .AnimationEffectType = reader.I16(),
        .ObjectId = reader.I16(),
        .Calculation = SpellCalculation{reader.I16()},
        .Damage = reader.I16(),
        .Duration = reader.I16(),
    };
    // A negative id means that there is no object, and ObjectKey then stays at its default.
    if (spell.ObjectId >= 0)
        spell.ObjectKey = ContentKey::ForBase("objinfo", spell.ObjectId);
    return spell;
}

} // namespace

SpellList SpellExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    SpellList list{.Id = std::string(id)};
    std::vector<int> nameOffsets(reader.U16());
    // The offset of a name precedes the spell's other fields, but the names themselves come after
    // the last spell, so the offsets wait in a list with the same numbering as the spells.
    for (int number = 0; int& offset : nameOffsets) {
        offset = reader.I16();
        list.Spells.emplace(number, ReadSpell(reader, number));
        number++;
    }
    // The word before the pool gives its length and has to be read first.
    TextPool names(reader.BytesUpTo(reader.U16()));
    for (auto& [number, spell] : list.Spells)
        spell.Name = names.At(nameOffsets[number]);
    return list;
}

SpellDescriptions SpellDocExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    std::vector<std::uint32_t> offsets(reader.U16());
    for (std::uint32_t& offset : offsets)
        offset = reader.U32();
    // The value is not needed, but skipping the read would start the pool two bytes early.
    reader.U16();
    TextPool texts(reader);

    SpellDescriptions descriptions{.Id = std::string(id)};
    // Takes whole groups only. With 7 fields per spell, 15 offsets give spells 0 and 1, and the
    // last offset is ignored.
    for (std::size_t i = 0; i + SpellDescriptions::FieldsPerSpell <= offsets.size();
         i += SpellDescriptions::FieldsPerSpell) {
        const int number = static_cast<int>(descriptions.Spells.size());
        descriptions.Spells.push_back({
            .SpellNumber = number,
            .SpellKey = KeyOf(number),
            .Name = texts.At(offsets[i]),
            .Cost = texts.At(offsets[i + 1]),
            .Damage = texts.At(offsets[i + 2]),
            .Duration = texts.At(offsets[i + 3]),
            .LineOfSight = texts.At(offsets[i + 4]),
            .Effect = texts.At(offsets[i + 5]),
            .EffectLine2 = texts.At(offsets[i + 6]),
        });
    }
    return descriptions;
}

SpellAffinityTable SpellAffinityExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    SpellAffinityTable table{.Id = std::string(id)};
    // The file is ordered by creature and the table by spell, so the spells must exist before the
    // masks are handed out.
    for (int spell = 0; spell < SpellAffinityTable::SpellCount; spell++)
        table.Spells.push_back({.SpellNumber = spell});
    const int creatures = reader.U16();
    for (int creature = 0; creature < creatures; creature++) {
        // Each creature has one mask for every 16 spells, lowest bit first: bit 3 of the second
        // mask is spell 19.
        for (auto first = table.Spells.begin(); first != table.Spells.end(); first += SpellsPerMask) {
            const int mask = reader.U16();
            for (int bit = 0; bit < SpellsPerMask; bit++) {
                if ((mask >> bit & 1) == 0)
                    continue;
                first[bit].CreatureTypes.push_back(creature);
                first[bit].CreatureKeys.push_back(ContentKey::ForBase("mnames", creature));
            }
        }
    }
    return table;
}

SpellBookPage SpellBookPageExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    SpellBookPage page{.Id = std::string(id)};
    for (int i = 0; i < SpellBookPage::GroupCount; i++) {
        SpellBookGroup& group = page.Groups.emplace_back();
        group.Icon = reader.U16();
        for (int left = reader.U16(); left > 0; left--) {
            std::string name = ReadFixedString(reader, BookNameLength);
            const int spell = reader.U16();
            group.Spells.push_back({std::move(name), spell, KeyOf(spell)});
        }
    }
    return page;
}

SpellSymbolLayout SpellSymbolExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    // The category is not in the stream but in the file's name, counted from 0: SYMBOL3.DAT gives
    // 2. A name without a number gives 0.
    SpellSymbolLayout layout{.Id = std::string(id), .Category = FirstNumberIn(id).value_or(1) - 1};
    for (int left = reader.U16(); left > 0; left--) {
        const int spell = reader.U16();
        layout.Nodes.push_back({
            .SpellId = spell,
            .SpellKey = KeyOf(spell),
            .X = ScaleVgaX(reader.U16()),
            .Y = ScaleVgaY(reader.U16()),
            .FontGlyph = reader.U8() + 1,
        });
    }
    return layout;
}

CastRing CastRingExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    constexpr int positionsPerCategory = 5;
    BinaryReader reader(resourceStream);
    CastRing ring{.Id = std::string(id), .Positions = std::vector<RingPosition>(CastRing::PositionCount)};
    // The X values of the whole ring come before the first Y, hence two passes.
    for (RingPosition& position : ring.Positions)
        position.X = ScaleVgaX(reader.U16());
    // Counting from 1 makes every fifth position an anchor: indexes 4, 9, 14 and so on.
    for (int number = 1; auto& position : ring.Positions) {
        position.Y = ScaleVgaY(reader.U16());
        position.IsCategoryAnchor = number++ % positionsPerCategory == 0;
    }
    return ring;
}

} // namespace Quillmere
