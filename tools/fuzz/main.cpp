/*
 * Collects all targets and then either searches them for faults within a given time or runs one
 * kept input again. Targets defined by macro register a maker before main starts; main calls the
 * makers, adds the record decoders and sorts the list. FindFaults writes a file for each fault,
 * and RunKept reads such a file back.
 */
#include "engine/base/Files.hpp"
#include "engine/base/ProcessWide.hpp"
#include "tools/fuzz/Fuzz.hpp"
#include "tools/fuzz/Records.hpp"

#include <cstdlib>

using namespace Quillmere;

namespace Quillmere::Fuzz {
std::vector<Target>& AllTargets()
{
    // A static inside the function is created at first use, so it doesn't depend on the order in
    // which the sources set up their globals.
    static std::vector<Target> targets;
    return targets;
}

std::vector<Target (*)()>& TargetMakers()
{
    static std::vector<Target (*)()> makers;
    return makers;
}
} // namespace Quillmere::Fuzz

using namespace Quillmere::Fuzz;

static int ShowUse()
{
    fmt::print(stderr,
               "fuzz SECONDS [DECODER]   feeds broken data to all decoders, or to one\n"
               "fuzz FILE [DECODER]      feeds what an earlier run has kept; its first byte picks the decoder,\n"
               "                         as long as there are no new ones\n"
               "\nDecoders:\n");
    for (const auto& target : AllTargets())
        fmt::print(stderr, "  {}\n", target.name);
    return 2;
}

static int RunKept(const Path& path, std::string_view name)
{
    const Data file = ReadFile(path, 1 << 30);
    if (file.empty())
        return ShowUse();
    const auto& targets = AllTargets();
    const auto named = std::ranges::find(targets, name, &Target::name);
    // A known name wins over the file's first byte. The remainder keeps that byte inside the list.
    const Target& target =
        named == targets.end() ? targets[static_cast<std::size_t>(file[0]) % targets.size()] : *named;
    fmt::print("{}: {} bytes\n", target.name, file.size() - 1);
    LimitMemory(Limits().memory);
    // Skips the byte that names the target, as it is no part of the input.
    RunOnce(target, std::span(file).subspan(1));
    return 0;
}

static int FindFaults(const char* program, double seconds, std::string_view only)
{
    std::vector<std::size_t> chosen;
    for (std::size_t i = 0; i < AllTargets().size(); i++) {
        if (only.empty() || AllTargets()[i].name == only)
            chosen.push_back(i);
    }
    if (chosen.empty())
        return ShowUse();

    int status = 0;
    for (const std::size_t i : chosen) {
        const Target& target = AllTargets()[i];
        const auto fault =
            FindFault(target, std::chrono::duration<double>(seconds / static_cast<double>(chosen.size())));
        if (!fault)
            continue;
        // The index in the sorted list, cut to one byte; the printed command also passes the name,
        // which doesn't change when targets are added.
        Data file{static_cast<std::byte>(i)};
        file.insert(file.end(), fault->input.begin(), fault->input.end());
        const Path path = std::filesystem::absolute("fault-" + target.name);
        WriteFile(path, file);
        fmt::print("{}: {}. To run it again: {} '{}' '{}'\n", target.name, fault->what, program, path.string(),
                   target.name);
        status = 1;
    }
    return status;
}

int main(int count, char** words)
{
    for (const auto make : TargetMakers())
        AllTargets().push_back(make());
    AddRecords();
    // The index is written into kept files, so the order must not depend on the order of
    // registration.
    std::ranges::sort(AllTargets(), {}, &Target::name);
    if (count < 2)
        return ShowUse();
    char* end = nullptr;
    const double seconds = std::strtod(words[1], &end);
    const std::string_view name = count > 2 ? words[2] : "";
    // Text left over after the number means that the word is no time, so it must be an existing
    // file. "10" is a time, "fault-json" a file.
    if (*end && !std::filesystem::exists(words[1]))
        return ShowUse();
    const int status = *end ? RunKept(words[1], name) : FindFaults(words[0], seconds, name);
    ResetProcess();
    return status;
}
