#include "sample/writer/Check.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

COMMAND(Check, "check", "FOLDER", "reads all of a sample game and says what is amiss")
{
    if (arguments.size() != 1)
        throw Tools::WrongUse();
    const Sample::Findings found = Sample::CheckFolder(arguments[0]);
    for (const std::string& fault : found.faults)
        fmt::print("{}\n", fault);
    if (!found.plain.empty())
        fmt::print("Still plain:\n");
    for (const std::string& plain : found.plain)
        fmt::print("    {}\n", plain);
    fmt::print("{}\n", found.faults.empty() ? "Nothing is amiss." : fmt::format("{} faults", found.faults.size()));
    return found.faults.empty() ? 0 : 1;
}
