#pragma once

#include "engine/platform/System.hpp"
#include "game/content/mods/ModResolver.hpp"

/// The mods of this run. They are read once, when the game starts, and hold until it ends.
namespace Quillmere::ModLayers {

struct Run {
    Path Root; // the mods folder
    ModMode Mode = ModMode::Enhanced;
    std::optional<SemVersion> GameVersion; // none: mods for any version take part
    ModResolution Mods;
};

/// Has no mods until the game starts. Tests fill it by hand.
Run& Current();

/// Installs what the player has put into the mods folder as zips, and finds out which mods take part. What goes wrong
/// costs one mod and one line in the log. Developers' builds refuse none for the game's version.
void Initialize(const Path& modsRoot, ModMode mode, const ProgramInfo& program);

/// Where replacements lie, the strongest first: the developers' own folder, then the mods.
std::vector<Path> ContentRoots();
std::vector<Path> LanguageRoots();

// What a mods folder holds, for the screen that changes it

Path StatePath(const Path& modsRoot);
/// Empty, with a line in the log, when the file is damaged: then a copy is kept beside it. None when the file can't be
/// read or copied, and so may not be written over.
std::optional<std::vector<ModStateEntry>> ReadState(const Path& modsRoot);
/// Of two copies of a mod the first is played.
std::vector<InstalledMod> ReadInstalled(const Path& modsRoot);

} // namespace Quillmere::ModLayers
