#pragma once

#include "game/content/mods/ModResolver.hpp"

/// Reads and writes "mods.json", which keeps the player's order of mods and which are enabled.
namespace Quillmere::ModStateFile {

/// Empty when there is no file. Throws Serialization for a damaged one.
std::vector<ModStateEntry> Read(const Path& file);
void Write(const Path& file, const std::vector<ModStateEntry>& entries);

} // namespace Quillmere::ModStateFile
