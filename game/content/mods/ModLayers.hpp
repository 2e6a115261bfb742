#pragma once

#include "engine/platform/System.hpp"
#include "game/content/mods/ModResolver.hpp"

/// The mods of this run. They are chosen when the game starts, and stay until it ends.
namespace Quillmere::ModLayers {

struct Run {
    Path Root; // the mods folder
    ModMode Mode = ModMode::Enhanced;
    std::optional<SemVersion> GameVersion; // none: mods for any version take part
    ModResolution Mods;
};

/// Empty until `Initialize`. Tests fill it by hand.
Run& Current();

/// Installs zips that the player has put into the mods folder, and chooses which mods take part. A mod that fails is
/// left out, with a line in the log. Development builds ignore the game versions that mods ask for.
void Initialize(const Path& modsRoot, ModMode mode, const ProgramInfo& program);

/// Folders with replacements, highest priority first: the developer's own, then those of the mods.
std::vector<Path> ContentRoots();
std::vector<Path> LanguageRoots();

Path StatePath(const Path& modsRoot);
/// The player's order of mods. None when it can't be read: don't overwrite the file then.
std::optional<std::vector<ModStateEntry>> ReadState(const Path& modsRoot);
/// Where a mod is there twice, the copy that the game uses comes first.
std::vector<InstalledMod> ReadInstalled(const Path& modsRoot);

} // namespace Quillmere::ModLayers
