#pragma once

#include "game/content/names/VersionRange.hpp"

#include <vector>

namespace Quillmere {

/// The game's two looks. A mod supports one or both.
enum class ModMode { Enhanced, Classic };

struct ModManifest {
    static constexpr int CurrentSchema = 1;
    static constexpr std::string_view FileName = "mod.json";

    int Schema = 0;
    std::string Id; // also the name of the mod's folder
    std::string Name;
    SemVersion Version;
    std::string Author;
    std::string Description;
    std::string License;
    std::optional<VersionRange> Game; // game versions that the mod works with; none: all
    std::vector<std::pair<std::string, VersionRange>> Dependencies;
    std::vector<std::string> Conflicts; // ids of mods that can't be active together with this one
    std::vector<std::string> Kinds;
    std::vector<ModMode> Modes{ModMode::Enhanced};
    std::vector<std::string> Warnings;

    bool IsLanguage() const;
    bool Supports(ModMode mode) const;

    /// None when something is wrong. `errors` then has a sentence for the player about each fault.
    static std::optional<ModManifest> Parse(std::string_view json, std::vector<std::string>& errors);
    /// 2 to 48 small letters, digits and hyphens; no hyphen first.
    static bool IsId(std::string_view text);
};

/// "enhanced" or "classic".
std::string_view NameOf(ModMode);
std::optional<ModMode> ParseModMode(std::string_view name);

} // namespace Quillmere
