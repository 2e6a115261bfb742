/*
 * Reads the old program once and uses its bytes twice: to report expected words that it lacks, and
 * to extract the creature tables as JSON. Missing words are only printed and don't stop the tables
 * from being written.
 */
#include "engine/base/Files.hpp"
#include "engine/base/Records.hpp"
#include "game/resources/creatures/CombatAffinityReader.hpp"
#include "game/text/ExeStringManifest.hpp"
#include "tools/dev/Command.hpp"
#include "tools/dev/NewFile.hpp"

using namespace Quillmere;

COMMAND(Program, "program", "OLD.EXE FOLDER",
        "lists the words that we expect in the old game's program, and that it doesn't have; writes what it knows of "
        "creatures into a folder of overrides")
{
    if (arguments.size() != 2)
        throw Tools::WrongUse();
    const Path file = Path(arguments[1]) / "DAT/AFFINITY.json";
    // Comes first, so that an existing override ends the command before anything is read or
    // printed.
    Tools::CheckIsNew(file);
    // The limit for reading is 16 MiB.
    constexpr std::uint64_t most = 16 << 20;
    const Data exe = ReadFile(arguments[0], most);
    const std::vector<std::string> problems = ExeStringManifest::Problems(exe);
    for (const std::string& problem : problems)
        fmt::print("{}\n", problem);
    fmt::print("{} words of data/texts/uistrings.json are not in the program.\n", problems.size());

    const CombatAffinityTables tables = CombatAffinityReader::Read(exe, CombatAffinityTables::ResourceId);
    std::filesystem::create_directories(file.parent_path());
    WriteFile(file, ToJson(tables).Write() + "\n");
    fmt::print("{}\n", file.string());
    return 0;
}
