#pragma once

#include "game/content/mods/ModResolver.hpp"

/// "mods.json" in the mods folder: the player's order, and what is switched on.
namespace Quillmere::ModStateFile {

/// Empty when there is no file. Throws Serialization for a file that isn't such a list, also when an entry has no id.
std::vector<ModStateEntry> Read(const Path& file);
void Write(const Path& file, const std::vector<ModStateEntry>& entries);

} // namespace Quillmere::ModStateFile
