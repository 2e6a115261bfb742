#include "engine/base/Errors.hpp"
#include "engine/base/ProcessWide.hpp"
#include "tools/dev/Command.hpp"

#include <cstdio>

using namespace Quillmere;

namespace Quillmere::Tools {
std::vector<Command>& AllCommands()
{
    static std::vector<Command> commands;
    return commands;
}
} // namespace Quillmere::Tools

static void PrintHelp(std::FILE* to)
{
    auto& commands = Tools::AllCommands();
    std::sort(commands.begin(), commands.end(),
              [](const auto& a, const auto& b) { return std::string_view(a.name) < b.name; });
    fmt::print(to, "./dev COMMAND, one of:\n");
    for (const auto& command : commands)
        fmt::print(to, "  {:<44}{}\n", fmt::format("{} {}", command.name, command.arguments), command.help);
}

int main(int count, char** words)
{
    const std::vector<std::string> arguments(words + std::min(count, 2), words + count);
    const std::string_view name = count > 1 ? words[1] : "help";
    if (name == "help" || name == "--help") {
        PrintHelp(stdout);
        return 0;
    }
    int status = 2;
    for (const auto& command : Tools::AllCommands()) {
        if (command.name != name)
            continue;
        try {
            status = command.run(arguments);
        } catch (const Tools::WrongUse&) {
            fmt::print(stderr, "./dev {} {}\n    {}\n", command.name, command.arguments, command.help);
        } catch (const std::exception& error) {
            fmt::print(stderr, "{}\n", error.what());
            status = 1;
        }
        ResetProcess();
        return status;
    }
    fmt::print(stderr, "There is no command '{}'.\n", name);
    PrintHelp(stderr);
    return status;
}
