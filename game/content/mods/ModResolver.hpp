#pragma once

#include "engine/base/Stream.hpp"
#include "game/content/mods/ModManifest.hpp"

namespace Quillmere {

struct InstalledMod {
    ModManifest Manifest;
    Path Folder;

    /// Of two copies of a mod, the one in the folder of its name counts.
    bool IsNamedAfterItsId() const { return Folder.filename() == Manifest.Id; }
};

/// What the player has chosen for a mod. These stand in the mods' order: where two bring the same, the first wins.
struct ModStateEntry {
    std::string Id;
    std::string Version; // when it was installed; for people who look into the file
    bool Enabled = false;

    bool operator==(const ModStateEntry&) const = default;
};

enum class ModProblemKind { MissingDependency, DependencyVersion, Conflict, GameVersion };
BOOST_DESCRIBE_ENUM(ModProblemKind, MissingDependency, DependencyVersion, Conflict, GameVersion)

/// Why a mod stays out.
struct ModProblem {
    std::string ModId;
    ModProblemKind Kind{};
    std::string Detail; // a sentence for the player
    std::string Other;  // the mod, folder or versions that it is about

    bool operator==(const ModProblem&) const = default;
};

struct ModResolution {
    std::vector<InstalledMod> Active; // the first wins
    std::vector<InstalledMod> Languages;
    std::vector<ModProblem> Problems;
};

namespace ModResolver {

/// Which mods take part in a run. Without `gameVersion` no mod is refused for it.
ModResolution Resolve(const std::vector<InstalledMod>& installed, const std::vector<ModStateEntry>& state, ModMode mode,
                      const std::optional<SemVersion>& gameVersion);

} // namespace ModResolver

} // namespace Quillmere
