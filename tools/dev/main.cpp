/*
 * Runs the development command named by the first word and turns its outcome into the exit status
 * of the process. Commands are found by name in one shared list, which the help prints too.
 */
#include "engine/base/Errors.hpp"
#include "engine/base/ProcessWide.hpp"
#include "tools/dev/Command.hpp"

#include <cstdio>

using namespace Quillmere;

namespace Quillmere::Tools {
std::vector<Command>& AllCommands()
{
    // Made at the first call, so code that runs before main can already add to it.
    static std::vector<Command> commands;
    return commands;
}
} // namespace Quillmere::Tools

static std::string UseOf(const Tools::Command& command)
{
    return fmt::format("{} {}", command.name, command.arguments);
}

static void PrintHelp(std::FILE* to)
{
    auto& commands = Tools::AllCommands();
    // Sorts the shared list itself, so a reference to a command held across this call may then
    // show another one.
    std::ranges::sort(commands, {}, [](const auto& command) { return std::string_view(command.name); });
    std::size_t width = 0;
    for (const auto& command : commands)
        width = std::max(width, UseOf(command).size());
    fmt::print(to, "./dev COMMAND, one of:\n");
    for (const auto& command : commands)
        fmt::print(to, "  {:<{}}  {}\n", UseOf(command), width, command.help);
}

static int Run(const Tools::Command& command, std::span<const std::string> arguments)
{
    // Wrong use gives 2 and a failure gives 1; otherwise the command's own status is passed on.
    try {
        if (std::ranges::find(arguments, "--help") != arguments.end()) // must not be taken for the name of a file
            throw Tools::WrongUse();
        return command.run(arguments);
    } catch (const Tools::WrongUse&) {
        fmt::print(stderr, "./dev {}\n    {}\n", UseOf(command), command.help);
        return 2;
    } catch (const std::exception& error) {
        fmt::print(stderr, "{}\n", error.what());
        return 1;
    }
}

int main(int count, char** words)
{
    // Without a command, count is 1 and the range is empty. "./dev fly a b" gives "a" and "b".
    const std::vector<std::string> arguments(words + std::min(count, 2), words + count);
    const std::string_view name = count > 1 ? words[1] : "help";
    if (name == "help" || name == "--help") {
        PrintHelp(stdout);
        return 0;
    }
    const auto& commands = Tools::AllCommands();
    const auto command = std::ranges::find(commands, name, &Tools::Command::name);
    if (command == commands.end()) {
        fmt::print(stderr, "There is no command '{}'.\n", name);
        PrintHelp(stderr);
        return 2;
    }
    const int status = Run(*command, arguments);
    // Reached after a command that failed with a standard exception too, as Run has caught it.
    ResetProcess();
    return status;
}
