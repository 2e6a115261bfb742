#pragma once

#include "engine/base/Stream.hpp"
#include "game/content/mods/ModManifest.hpp"

namespace Quillmere {

struct InstalledMod {
    ModManifest Manifest;
    Path Folder;

    /// If a mod is installed twice, the game uses the copy whose folder is named after the mod's id.
    bool IsNamedAfterItsId() const { return Folder.filename() == Manifest.Id; }
};

/// The player's choice for a mod. Lists of these are in order of priority: where two mods differ, the first wins.
struct ModStateEntry {
    std::string Id;
    std::string Version;
    bool Enabled = false;

    bool operator==(const ModStateEntry&) const = default;
};

enum class ModProblemKind { MissingDependency, DependencyVersion, Conflict, GameVersion };
BOOST_DESCRIBE_ENUM(ModProblemKind, MissingDependency, DependencyVersion, Conflict, GameVersion)

/// Why a mod, or a second copy of it, takes no part.
struct ModProblem {
    std::string ModId;
    ModProblemKind Kind{};
    std::string Detail; // a sentence for the player
    std::string Other;  // the other mod, the folder or the versions in question

    bool operator==(const ModProblem&) const = default;
};

struct ModResolution {
    std::vector<InstalledMod> Active; // highest priority first
    std::vector<InstalledMod> Languages;
    std::vector<ModProblem> Problems;
};

namespace ModResolver {

/// Chooses the mods that take part in a run. An empty `gameVersion` fits every mod.
ModResolution Resolve(const std::vector<InstalledMod>& installed, const std::vector<ModStateEntry>& state, ModMode mode,
                      const std::optional<SemVersion>& gameVersion);

} // namespace ModResolver

} // namespace Quillmere
