#pragma once

#include "game/content/mods/ModResolver.hpp"

namespace Quillmere {

struct SavedMod {
    std::string Id;
    std::string Version;
    std::vector<ModMode> Modes;

    bool operator==(const SavedMod&) const = default;
};

enum class SaveModIssueKind { Missing, MajorVersion };

/// A mod of a saved game that is now missing or has another major version.
struct SaveModIssue {
    std::string Id;
    std::string SavedVersion;
    std::optional<std::string> InstalledVersion;
    SaveModIssueKind Kind{};

    bool operator==(const SaveModIssue&) const = default;
};

/// The mods with which a game was saved, in a small file beside it: the old format has no room for them.
namespace SaveModList {

/// "SAVE03.MODS.json" for "SAVE03.GAM".
Path SidecarPath(const Path& save);
void Write(const Path& save, const std::vector<InstalledMod>& active);
/// Empty when the list is missing or damaged.
std::vector<SavedMod> Read(const Path& save);
std::vector<SaveModIssue> Compare(const std::vector<SavedMod>& saved, const std::vector<InstalledMod>& active,
                                  ModMode mode);

} // namespace SaveModList

} // namespace Quillmere
