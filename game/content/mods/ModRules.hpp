#pragma once

#include "engine/base/Zip.hpp"
#include "game/content/mods/ModManifest.hpp"

namespace Quillmere {

struct ModValidation {
    std::optional<ModManifest> Manifest;
    std::vector<std::string> Errors; // any error keeps the mod from being installed
    std::vector<std::string> Warnings;

    bool Ok() const { return Errors.empty(); }
};

/// Checks the files of a mod. Their paths have "/" between folders, and paths of folders end with it.
namespace ModRules {

/// Adds an error when `readText` throws InvalidData.
ModValidation Validate(const std::vector<std::string>& names,
                       const std::function<std::string(const std::string& name)>& readText);

/// Whether a name could lead out of its folder.
bool IsUnsafePath(std::string_view name);

} // namespace ModRules

} // namespace Quillmere
