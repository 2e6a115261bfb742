#pragma once

#include "game/content/names/VersionRange.hpp"

#include <vector>

namespace Quillmere {

/// The two ways in which the game shows itself. A mod is made for one or both.
enum class ModMode { Enhanced, Classic };

/// What "mod.json" says of a mod.
struct ModManifest {
    static constexpr int CurrentSchema = 1;
    static constexpr std::string_view FileName = "mod.json";

    int Schema = 0;
    std::string Id; // names the mod's folder, too
    std::string Name;
    SemVersion Version;
    std::string Author;
    std::string Description;
    std::string License;
    std::optional<VersionRange> Game;                               // versions it works with; none: all
    std::vector<std::pair<std::string, VersionRange>> Dependencies; // in the document's order
    std::vector<std::string> Conflicts;                             // mods that can't be active beside it
    std::vector<std::string> Kinds;
    std::vector<ModMode> Modes{ModMode::Enhanced};
    std::vector<std::string> Warnings;

    bool IsLanguage() const;
    bool Supports(ModMode mode) const;

    /// None when something is wrong. Then `errors` has a sentence for each fault, for the player to read.
    static std::optional<ModManifest> Parse(std::string_view json, std::vector<std::string>& errors);
    /// 2 to 48 small letters, digits and hyphens; no hyphen first.
    static bool IsId(std::string_view text);
};

/// "enhanced" or "classic".
std::string_view NameOf(ModMode);
std::optional<ModMode> ParseModMode(std::string_view name);

} // namespace Quillmere
