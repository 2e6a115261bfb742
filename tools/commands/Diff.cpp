/*
 * Compares two saves and prints one line for each finding.
 */
#include "engine/base/Files.hpp"
#include "game/core/saves/SaveDiff.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

COMMAND(Diff, "diff", "A.GAM B.GAM",
        "says which fields of two saves differ; ends with 1 for bytes that no field covers")
{
    constexpr std::uint64_t largest = 1 << 20;
    if (arguments.size() != 2)
        throw Tools::WrongUse();
    const auto lines = SaveDiff::Compare(ReadFile(arguments[0], largest), ReadFile(arguments[1], largest));
    for (const std::string& line : lines)
        fmt::print("{}\n", line);
    // Depends on how Compare words its lines: one that starts with "Byte" makes the status 1,
    // while other differences alone give 0.
    return std::ranges::any_of(lines, [](const std::string& line) { return line.starts_with("Byte"); });
}
