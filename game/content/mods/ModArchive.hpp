#pragma once

#include "game/content/mods/ModResolver.hpp"
#include "game/content/mods/ModRules.hpp"

/// Checks, installs and packs mods. Each is installed in a folder named after its id.
namespace Quillmere::ModArchive {

// These don't throw: the result lists what is wrong with the mod.
ModValidation ValidateZip(const Path& zip, const ZipLimits& limits = {});
ModValidation ValidateFolder(const Path& folder);

/// Replaces an earlier version completely or not at all, even if the program is killed meanwhile. Throws InvalidData
/// for a mod that ValidateZip refuses, and for one that somebody has changed since the zip was made. Somebody's older
/// work stays beside the new version, in a folder such as "herbs.own1".
InstalledMod Install(const Path& zip, const Path& modsRoot, const ZipLimits& limits = {});
/// None when the folder holds no mod.
std::optional<InstalledMod> ReadInstalled(const Path& folder);
/// Restores the earlier version of each mod whose install was interrupted, and puts away what is left. Returns error
/// texts.
std::vector<std::string> RecoverStrandedInstalls(const Path& modsRoot);
void DeleteInstalled(const Path& folder);

/// Returns the path of the new zip, such as "herbs-1.2.0.zip". Throws InvalidData for a mod that couldn't be installed.
Path Pack(const Path& folder, const Path& outDir);

} // namespace Quillmere::ModArchive
