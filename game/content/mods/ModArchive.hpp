#pragma once

#include "game/content/mods/ModResolver.hpp"
#include "game/content/mods/ModRules.hpp"

/// Checks mods, installs them, and packs them. Each lies in a folder of its own, named by its id.
namespace Quillmere::ModArchive {

// These never throw for what is wrong with a mod: that is said in the result.
ModValidation ValidateZip(const Path& zip, const ZipLimits& limits = {});
ModValidation ValidateFolder(const Path& folder);

/// In place of an earlier version, or not at all: whenever the program ends, one whole version is there at the next
/// start. Throws InvalidData, and what files throw.
InstalledMod Install(const Path& zip, const Path& modsRoot, const ZipLimits& limits = {});
/// None when the folder holds no mod.
std::optional<InstalledMod> ReadInstalled(const Path& folder);
/// Puts back what an install has moved away when it was cut short. Gives what went wrong.
std::vector<std::string> RecoverStrandedInstalls(const Path& modsRoot);
void DeleteInstalled(const Path& folder);

/// Gives the zip's path: "id-1.2.0.zip". Throws InvalidData for a mod that couldn't be installed.
Path Pack(const Path& folder, const Path& outDir);

} // namespace Quillmere::ModArchive
