#pragma once

#include <string>
#include <string_view>

namespace Quillmere {
struct ResourceConfig;
}

/// Where the player's copy of the old game lies, and what is laid over it. Kept among the settings of this device.
namespace Quillmere::OrvResourceSettings {

inline constexpr std::string_view OriginalGamePathKey = "original game path";
inline constexpr std::string_view EnableOverridesKey = "enable overrides";
inline constexpr std::string_view OverridesDirectoryKey = "overrides directory";
inline constexpr std::string_view LanguageKey = "language";
inline constexpr std::string_view PendingKey = "next start";
inline constexpr std::string_view PendingGamePathKey = "next start: original game path";
inline constexpr std::string_view PendingEnableOverridesKey = "next start: enable overrides";
inline constexpr std::string_view PendingOverridesDirectoryKey = "next start: overrides directory";

// All changes are written at once.
std::string GamePath();
bool SetGamePath(std::string_view); // false: it can't be written, and holds for this run only
/// Plays another copy in this run. The player's own stays as it is; a player without one keeps this one.
void BorrowGamePath(std::string_view);
/// To be called when the copy that this run plays can't be played.
void ForgetGamePath();
bool OverrideEnabled();
void SetOverrideEnabled(bool);
std::string OverridePath();
void SetOverridePath(std::string_view);
std::string Language();
void SetLanguage(std::string_view);

struct Folders {
    std::string GamePath;
    bool OverrideEnabled = false;
    std::string OverridePath;

    bool operator==(const Folders&) const = default;
};

/// Keeps a change back until the next start, since this run has read the old folders.
void SetForNextStart(const Folders&);
Folders NextStart();
/// The first step of a start: what was kept back comes into force.
void ApplyPending();

/// The game folder's RESOURCE.CFG, read at the first call and kept, even when the folder changes.
const ResourceConfig& Config();

} // namespace Quillmere::OrvResourceSettings
