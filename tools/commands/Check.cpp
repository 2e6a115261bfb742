/*
 * Prints a description of a copy and ends with 1 if its files fail the check. A made-up copy that
 * passes is then examined further, and faults found in it give 1 as well.
 */
#include "sample/writer/Check.hpp"
#include "app/BuiltFrom.hpp"
#include "engine/base/Log.hpp"
#include "game/content/names/GameFilesCheck.hpp"
#include "tools/copy/CopyPage.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

/// Returns the exit status.
static int TellFaults(const Sample::Findings& found)
{
    for (const std::string& fault : found.faults)
        fmt::print("{}\n", fault);
    // Plain entries are only listed; the exit status depends on the faults alone.
    if (!found.plain.empty())
        fmt::print("Still plain:\n");
    for (const std::string& plain : found.plain)
        fmt::print("    {}\n", plain);
    if (!found.faults.empty()) {
        fmt::print("{} faults\n", found.faults.size());
        return 1;
    }
    fmt::print("Nothing is amiss. Old copies may have entries that can't be read, so this one has some, too.\n");
    return 0;
}

COMMAND(
    Check, "check", "FOLDER",
    "writes a page about how well the game understands a copy, for its owner to send; for the made-up copy, also lists "
    "mistakes")
{
    if (arguments.size() != 1)
        throw Tools::WrongUse();
    const Path folder = Tools::FindCopy(arguments[0]);
    // Set before DescribeCopy, so that messages logged while it reads don't get mixed into the
    // page.
    SetLogSink([](auto&&...) {}); // the page tells what can't be read
    fmt::print("Built from {}\n{}\n", BuiltFrom, Tools::DescribeCopy(folder));
    if (!GameFilesCheck::Check(folder).AllOk())
        return 1;
    return Sample::IsMadeUp(folder) ? TellFaults(Sample::CheckFolder(folder)) : 0;
}
