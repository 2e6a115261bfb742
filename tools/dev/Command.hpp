#pragma once

#include <span>
#include <string>
#include <vector>

namespace Quillmere::Tools {

/// Thrown by a command that was called wrongly: the program prints how to call it and exits with 2.
struct WrongUse {};

struct Command {
    const char* name;
    const char* arguments;                              // as the help shows them: "FOLDER NAME.EXT[#n] OUT.png"
    const char* help;                                   // a line that says what the command does
    int (*run)(std::span<const std::string> arguments); // gives the exit status
};

std::vector<Command>& AllCommands();

struct CommandAdded {
    explicit CommandAdded(const Command& command) { AllCommands().push_back(command); }
};

} // namespace Quillmere::Tools

/// Defines a command, in a source of its own below tools/commands. Nothing else needs to know of it.
///
///     COMMAND(Ls, "ls", "FOLDER", "lists the files of a game folder")
///     {
///         for (...) fmt::print(...);
///         return 0;
///     }
#define COMMAND(Id, Name, Arguments, Help)                                                                             \
    static int Run##Id(std::span<const std::string> arguments);                                                        \
    static const Quillmere::Tools::CommandAdded added##Id({Name, Arguments, Help, Run##Id});                           \
    static int Run##Id([[maybe_unused]] std::span<const std::string> arguments)
