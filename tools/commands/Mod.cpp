/*
 * Validates a mod from a zip or a folder, prints errors and warnings, and can pack a folder.
 * Folders also get hints about their name, links that lead outside and language files that can't
 * be read.
 */
#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/content/mods/ModArchive.hpp"
#include "game/text/PoLanguagePack.hpp"
#include "tools/dev/Command.hpp"

using namespace Quillmere;

/// What an installable mod lacks to do what its author wants.
static std::vector<std::string> HintsFor(const Path& folder, const std::string& id)
{
    constexpr std::uint64_t longest = 64 << 20;
    std::vector<std::string> hints;
    // Resolves dots and links, so that a folder given as . is still compared by its real name.
    const Path whole = std::filesystem::canonical(folder);
    if (whole.filename() != id)
        hints.push_back(fmt::format("its folder should be called {}", id));
    for (const auto& file : std::filesystem::recursive_directory_iterator(folder)) {
        const Path target = std::filesystem::weakly_canonical(file.path());
        // Compares whole parts of the paths, so /mods/ab isn't taken to be inside /mods/a as it
        // would be by its text.
        if (std::ranges::mismatch(whole, target).in1 != whole.end())
            hints.push_back(fmt::format("{} leads out of the folder, to {}{}", file.path().string(), target.string(),
                                        file.is_directory() ? ", and isn't packed" : ""));
        // The pack is read only to see whether it fails. A failure becomes a hint, and the other
        // files still get their turn.
        try {
            if (file.path().extension() == ".po")
                PoLanguagePack::Read(ReadText(file.path(), longest), "");
        } catch (const Error& error) {
            hints.push_back(fmt::format("{}: {}", file.path().string(), error.what()));
        }
    }
    return hints;
}

COMMAND(Mod, "mod", "ZIP|FOLDER [OUT]", "says what is wrong with a mod, and packs a folder into a zip")
{
    if (arguments.empty() || arguments.size() > 2)
        throw Tools::WrongUse();
    const Path path = arguments[0];
    const bool isFolder = std::filesystem::is_directory(path);
    if (arguments.size() == 2 && !isFolder)
        throw Tools::WrongUse();
    ModValidation mod = isFolder ? ModArchive::ValidateFolder(path) : ModArchive::ValidateZip(path);
    // The hints need the id, so there are none without a manifest. They join the warnings, not the
    // errors.
    if (isFolder && mod.Manifest)
        std::ranges::move(HintsFor(path, mod.Manifest->Id), std::back_inserter(mod.Warnings));
    for (const std::string& error : mod.Errors)
        fmt::print("{}\n", error);
    for (const std::string& warning : mod.Warnings)
        fmt::print("Only noticed: {}\n", warning);
    // The manifest is dereferenced further down, so Ok must imply that there is one.
    if (!mod.Ok())
        return 1;
    if (arguments.size() == 2)
        fmt::print("{}\n", ModArchive::Pack(path, arguments[1]).string());
    else
        fmt::print("Nothing is wrong with {} {}.\n", mod.Manifest->Id, mod.Manifest->Version.ToText());
    return 0;
}
