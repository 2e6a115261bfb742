/*
 * Lays out the bytes of an MZ program from front to back: a header, the words from the manifest,
 * then the number tables of the combat affinities at their addresses. Data is only appended, so
 * the tables must be written in the order in which they lie in the file. The result for the
 * shipped tables becomes THORN.EXE.
 */
#include "sample/sold/OldProgram.hpp"

#include "engine/base/ByteWriter.hpp"
#include "game/resources/creatures/CombatAffinityReader.hpp"
#include "game/text/ExeStringManifest.hpp"
#include "sample/writer/GameFiles.hpp"

namespace Quillmere::Sample {

Data EncodeOldProgram(const CombatAffinityTables& tables)
{
    using namespace CombatAffinityReader;
    // An MZ header gives its own size at byte 8 in paragraphs of 16 bytes, so 32 stand for 512
    // bytes.
    constexpr int headerParagraphs = 32;
    constexpr std::size_t wordsAt = 0x1000;

    ByteWriter program;
    program.Text("MZ", 8).U16(headerParagraphs).Zeros(wordsAt - program.Size());
    for (const ExeStringTable& table : ExeStringManifest::Tables()) {
        for (const auto& [key, text] : table.Entries)
            program.Text(text, static_cast<std::size_t>(table.Stride));
    }
    for (const ExeStringSingle& single : ExeStringManifest::Singles())
        program.TextAndZero(single.Text);

    const auto goTo = [&](int address) {
        const int offset = FileOffset(program.Result(), address);
        // The offset must not lie before the end of what is written. The subtraction is unsigned,
        // so going back would ask for a huge number of zeros.
        program.Zeros(static_cast<std::size_t>(offset) - program.Size());
    };
    const auto write = [&](int address, const std::vector<int>& numbers) {
        goTo(address);
        for (const int number : numbers)
            program.U16(number);
    };
    write(StatCheckThresholdAddress, tables.StatCheckThresholds);
    write(AiFleeThresholdAddress, tables.AiFleeThresholds);
    goTo(ClassGroupModifierAddress);
    for (const std::vector<int>& row : tables.ClassGroupModifier) {
        for (const int modifier : row)
            program.U16(modifier);
    }
    write(ClassCombatGroupAddress, tables.ClassCombatGroup);
    // Weaknesses and resistances are two separate lists in the same order of creatures, not pairs.
    goTo(WeaknessAddress);
    for (const CreatureAffinity& creature : tables.Creatures)
        program.U16(creature.WeaknessFlags);
    goTo(ResistanceAddress);
    for (const CreatureAffinity& creature : tables.Creatures)
        program.U16(creature.ResistanceFlags);
    return program.Take();
}

MAKES(OldProgram)
{
    files.Loose("THORN.EXE", EncodeOldProgram(CombatAffinityTables::CreateShipped()));
}

} // namespace Quillmere::Sample
