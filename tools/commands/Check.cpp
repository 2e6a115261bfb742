#include "sample/writer/Check.hpp"
#include "game/content/import/GameFilesSearch.hpp"
#include "tools/copy/CopyPage.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

/// Gives the exit status.
static int TellFaults(const Sample::Findings& found)
{
    for (const std::string& fault : found.faults)
        fmt::print("{}\n", fault);
    if (!found.plain.empty())
        fmt::print("Still plain:\n");
    for (const std::string& plain : found.plain)
        fmt::print("    {}\n", plain);
    fmt::print("{}\n", found.faults.empty() ? "Nothing is amiss." : fmt::format("{} faults", found.faults.size()));
    return found.faults.empty() ? 0 : 1;
}

COMMAND(Check, "check", "FOLDER",
        "tells on a page, for its owner to send, what the game makes of a copy; of the made-up one also what is amiss")
{
    if (arguments.size() != 1)
        throw Tools::WrongUse();
    const Path named = arguments[0];
    const Path folder = GameFilesSearch::FindGameFolder(named, GameFilesSearch::UsualDepth).value_or(named);
    fmt::print("{}\n", Tools::DescribeCopy(folder));
    return Sample::IsMadeUp(folder) ? TellFaults(Sample::CheckFolder(folder)) : 0;
}
