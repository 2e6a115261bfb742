#pragma once

#include "game/content/mods/ModResolver.hpp"
#include "game/content/mods/ModRules.hpp"

/// Checks, installs and packs mods. Each lies in a folder of its own, named by its id.
namespace Quillmere::ModArchive {

// Both say in their result what is wrong with a mod, and throw nothing for it.
ModValidation ValidateZip(const Path& zip, const ZipLimits& limits = {});
ModValidation ValidateFolder(const Path& folder);

/// Replaces an earlier version whole or not at all, even if the program ends meanwhile. Throws InvalidData, and what
/// files throw.
InstalledMod Install(const Path& zip, const Path& modsRoot, const ZipLimits& limits = {});
/// None when the folder holds no mod.
std::optional<InstalledMod> ReadInstalled(const Path& folder);
/// Puts back what an install that was cut short has moved away. Gives what went wrong.
std::vector<std::string> RecoverStrandedInstalls(const Path& modsRoot);
void DeleteInstalled(const Path& folder);

/// Gives the zip's path: "id-1.2.0.zip". Throws InvalidData for a mod that couldn't be installed.
Path Pack(const Path& folder, const Path& outDir);

} // namespace Quillmere::ModArchive
