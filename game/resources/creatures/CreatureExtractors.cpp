/*
 * Turns four kinds of binary creature data into records. Each Extract wraps the stream in a
 * BinaryReader and reads the fields in file order, so the order of the reads is the file format.
 * Names and sprite entries are tables in which a creature's number is its position; stats are a
 * fixed run of ranges, and combat records repeat until too few bytes are left. No state is kept
 * between calls.
 */
#include "game/resources/creatures/CreatureExtractors.hpp"

#include "engine/base/Text.hpp"
#include "game/content/names/ContentKey.hpp"
#include "game/resources/LeaveOut.hpp"
#include "game/resources/TextPool.hpp"
#include "game/resources/saves/ActorRecords.hpp"

namespace Quillmere {

namespace {

constexpr int CombatRecordSize = 22;

// An entry of BNAMES.DAT: three letters and a zero, up to three numbers of sets, and the number of its colours.
constexpr std::size_t SpriteNumbers = 4;
constexpr std::size_t ColorSet = 7;
constexpr std::size_t SpriteEntrySize = 8;

// The numbers are signed bytes, and a negative one is an empty place. The name "bear" with the set
// numbers 0, 2 and -1 and the colour number 3 gives "BEAR0_CS3" and "BEAR2_CS3"; with the colour
// number -1 it gives "BEAR0" and "BEAR2".
std::vector<std::string> SpriteKeysOf(std::string_view name, std::span<const std::byte, SpriteEntrySize> entry)
{
    const auto number = [&](std::size_t at) { return std::to_integer<std::int8_t>(entry[at]); };
    std::vector<std::string> keys;
    for (std::size_t i = SpriteNumbers; i < ColorSet; i++) {
        if (number(i) < 0)
            continue;
        keys.push_back(fmt::format("{}{}", Upper(name), number(i)));
        if (number(ColorSet) >= 0)
            keys.back() += fmt::format("_CS{}", number(ColorSet));
    }
    return keys;
}

// Values in braces are evaluated from left to right, so Min is read before Max.
StatRange ReadRange(BinaryReader& reader)
{
    return {.Min = reader.U16(), .Max = reader.U16()};
}

} // namespace

CreatureNames MnamesExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    CreatureNames names{.Id = std::string(id)};
    NameTable table = ReadNameTable(id, reader);
    for (int number = 0; auto& name : table.Names) {
        names.Creatures.push_back({number, ContentKey::ForBase("mnames", number), std::move(name)});
        number++;
    }
    return names;
}

CreatureBitmaps BNamesExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    const auto offsets = ReadOffsets(reader);
    const Data entries = reader.BytesUpTo(reader.U16());
    TextPool names(entries);

    CreatureBitmaps bitmaps{.Id = std::string(id)};
    for (std::size_t i = 0; i < offsets.size(); i++) {
        const std::size_t offset = offsets[i];
        std::string name = AsAscii(names.At(offsets[i]));
        // An empty name inside the block is an unused place and is skipped silently. An offset
        // past the end goes on to the check below, which reports it.
        if (name.empty() && offset <= entries.size())
            continue;
        // In a block of 100 bytes the last offset that passes is 92. Creatures left out here don't
        // shift the numbers of the others, because the number stored is the table position.
        if (offset + SpriteEntrySize > entries.size()) {
            LeaveOut(id, fmt::format("creature {}", i), fmt::format("There is no whole entry at byte {}.", offset));
            continue;
        }
        auto keys = SpriteKeysOf(name, std::span(entries).subspan(offset).first<SpriteEntrySize>());
        bitmaps.Creatures.push_back({static_cast<int>(i), std::move(name), std::move(keys)});
    }
    return bitmaps;
}

MonsterStats MonsterStatsExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    const int creature = FirstNumberIn(id).value_or(0);
    // The initialisers run in the order written, so moving one would read the wrong bytes into it.
    return {
        .CreatureId = creature,
        .CreatureKey = ContentKey::ForBase("mnames", creature),
        .Health = ReadRange(reader),
        .Stamina = ReadRange(reader),
        .Speed = ReadRange(reader),
        .Strength = ReadRange(reader),
        .AccuracyCrossbow = ReadRange(reader),
        .AccuracyMelee = ReadRange(reader),
        .AccuracyCasting = ReadRange(reader),
        .Defense = ReadRange(reader),
        .SpellcastPattern = ReadRange(reader),
        .CrossbowPattern = ReadRange(reader),
        .MeleeMovePattern = ReadRange(reader),
        .FleeThreshold = ReadRange(reader),
        .Id = std::string(id),
    };
}

PartyCombatEntries PartyCombatEntryExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    PartyCombatEntries entries{.Id = std::string(id)};
    // A tail shorter than one record is ignored.
    while (reader.Left() >= CombatRecordSize)
        entries.Slots.push_back(CombatRecordReader::Read(reader));
    return entries;
}

} // namespace Quillmere
