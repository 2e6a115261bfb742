#pragma once

#include "engine/base/Zip.hpp"
#include "game/content/mods/ModManifest.hpp"

namespace Quillmere {

/// What is wrong with a mod, found before it is installed.
struct ModValidation {
    std::optional<ModManifest> Manifest;
    std::vector<std::string> Errors; // one is enough to refuse it
    std::vector<std::string> Warnings;

    bool Ok() const { return Errors.empty(); }
};

/// What a mod may hold, be it a zip or a folder. Names have "/" between folders, and those of folders end in it.
namespace ModRules {

/// `readText` may throw InvalidData, which is one more error.
ModValidation Validate(const std::vector<std::string>& names,
                       const std::function<std::string(const std::string& name)>& readText);

/// Whether a name could lead out of its folder.
bool IsUnsafePath(std::string_view name);

} // namespace ModRules

} // namespace Quillmere
