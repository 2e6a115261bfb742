#include "game/content/mods/ModArchive.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

COMMAND(Mod, "mod", "ZIP|FOLDER [OUT]", "says what is wrong with a mod, and packs a folder into a zip")
{
    if (arguments.empty() || arguments.size() > 2)
        throw Tools::WrongUse();
    const Path path = arguments[0];
    const bool isFolder = std::filesystem::is_directory(path);
    if (arguments.size() == 2 && !isFolder)
        throw Tools::WrongUse();
    const ModValidation mod = isFolder ? ModArchive::ValidateFolder(path) : ModArchive::ValidateZip(path);
    for (const std::string& error : mod.Errors)
        fmt::print("{}\n", error);
    for (const std::string& warning : mod.Warnings)
        fmt::print("Only noticed: {}\n", warning);
    if (!mod.Ok())
        return 1;
    if (arguments.size() == 2)
        fmt::print("{}\n", ModArchive::Pack(path, arguments[1]).string());
    else
        fmt::print("{} {} can be installed.\n", mod.Manifest->Id, mod.Manifest->Version.ToText());
    return 0;
}
