/*
 * Reads combat tables from fixed addresses in an MZ program. Read first compares one table with
 * ExpectedModifiers, and goes on to the others when all its numbers agree, so that another edition
 * gives an error and not wrong numbers. Knows and TryLoad use the same reading as a test and turn
 * its errors into false or an empty result.
 */
#include "game/resources/creatures/CombatAffinityReader.hpp"

#include "engine/base/BinaryReader.hpp"
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "engine/base/Text.hpp"

namespace Quillmere {

namespace {

// Joins two bytes, the low one first: 0x34, 0x12 gives 0x1234. The last valid offset is the size
// less 2.
int ReadUInt16(std::span<const std::byte> exe, int offset)
{
    if (offset < 0 || offset + 1 >= std::ssize(exe))
        throw Errors::InvalidOperation(fmt::format("Offset 0x{:X} is outside the executable.", offset));
    const auto at = static_cast<std::size_t>(offset);
    return std::to_integer<int>(exe[at]) | std::to_integer<int>(exe[at + 1]) << 8;
}

// The cast restores the sign: the bytes 0xFE, 0xFF are 65534 unsigned and -2 here.
int ReadInt16(std::span<const std::byte> exe, int offset)
{
    return static_cast<std::int16_t>(ReadUInt16(exe, offset));
}

std::vector<int> ReadInt16Array(std::span<const std::byte> exe, int address, int count)
{
    const int offset = CombatAffinityReader::FileOffset(exe, address);
    std::vector<int> numbers;
    for (int i = 0; i < count; i++)
        numbers.push_back(ReadInt16(exe, offset + 2 * i));
    return numbers;
}

} // namespace

int CombatAffinityReader::FileOffset(std::span<const std::byte> exe, int address)
{
    constexpr std::size_t headerBytes = 31;
    constexpr int headerSizeAt = 8, paragraph = 16;
    if (exe.size() <= headerBytes || exe[0] != std::byte{'M'} || exe[1] != std::byte{'Z'})
        throw Errors::InvalidOperation("Not an MZ executable.");
    // The header precedes the loaded image in the file, and its size is stored in paragraphs of 16
    // bytes. With 32 paragraphs, address 0x3B646 becomes 0x2B646 + 0x200 = 0x2B846.
    return address - LoadBias + paragraph * ReadUInt16(exe, headerSizeAt);
}

CombatAffinityTables CombatAffinityReader::Read(std::span<const std::byte> exe, std::string_view id)
{
    CombatAffinityTables tables{.Id = std::string(id)};
    const int modifiers = FileOffset(exe, ClassGroupModifierAddress);
    for (int i = 0; i < std::ssize(ExpectedModifiers); i++) {
        const int modifier = ReadInt16(exe, modifiers + 2 * i), expected = ExpectedModifiers[i];
        if (modifier != expected)
            throw Errors::InvalidOperation(fmt::format(
                "Class-group modifier at IDA 0x{:X} (file 0x{:X}) does not match the known table at index {}: "
                "got {}, expected {}. The address rule or the executable differs from the 1.02 CD build this was "
                "reversed against — refusing to emit a guess.",
                ClassGroupModifierAddress, modifiers, i, modifier, expected));
        // Starts a new row after every ItemGroups numbers. Index 0 starts the first, so back() has
        // a row to refer to.
        if (i % CombatAffinityTables::ItemGroups == 0)
            tables.ClassGroupModifier.emplace_back();
        tables.ClassGroupModifier.back().push_back(modifier);
    }
    tables.ClassCombatGroup = ReadInt16Array(exe, ClassCombatGroupAddress, ClassCombatGroupCount);
    tables.StatCheckThresholds = ReadInt16Array(exe, StatCheckThresholdAddress, StatCheckThresholdCount);
    tables.AiFleeThresholds = ReadInt16Array(exe, AiFleeThresholdAddress, AiFleeThresholdCount);
    const int weaknesses = FileOffset(exe, WeaknessAddress), resistances = FileOffset(exe, ResistanceAddress);
    // The position in both tables is the class id. Flags are read unsigned, so that the top bit
    // doesn't make them negative.
    for (int id = 0; id < CombatAffinityTables::CreatureClassCount; id++)
        tables.Creatures.push_back({
            .ClassId = id,
            .WeaknessFlags = ReadUInt16(exe, weaknesses + 2 * id),
            .ResistanceFlags = ReadUInt16(exe, resistances + 2 * id),
        });
    return tables;
}

bool CombatAffinityReader::IsProgram(std::string_view fileName)
{
    return SameIgnoringCase(Path(fileName).extension().string(), ".EXE");
}

bool CombatAffinityReader::Knows(std::span<const std::byte> exe)
{
    try {
        // The tables are dropped, as what counts is whether reading them throws.
        Read(exe, "");
        return true;
    } catch (const Error&) {
        return false;
    }
}

std::optional<Data> CombatAffinityReader::TryLoad(const Path& file)
{
    try {
        // MostBytes is passed as the limit for reading. A file that can't be read gives the same
        // empty result as a different program.
        Data exe = ReadFile(file, MostBytes);
        return Knows(exe) ? std::optional(std::move(exe)) : std::nullopt;
    } catch (const Error&) {
        return {};
    }
}

CombatAffinityTables CombatAffinityExtractor::Extract(std::string_view id, Stream& resourceStream)
{
    BinaryReader reader(resourceStream);
    // Takes all that is left in the stream, so the stream must stand at the program's first byte.
    return CombatAffinityReader::Read(reader.Bytes(static_cast<std::uint64_t>(reader.Left())), id);
}

} // namespace Quillmere
