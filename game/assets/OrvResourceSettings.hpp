#pragma once

#include <string>
#include <string_view>

namespace Quillmere {
struct ResourceConfig;
}

/// Settings of this device: the folders of the old game and of overrides (files that replace its own), the language.
namespace Quillmere::OrvResourceSettings {

inline constexpr std::string_view OriginalGamePathKey = "original game path";
inline constexpr std::string_view EnableOverridesKey = "enable overrides";
inline constexpr std::string_view OverridesDirectoryKey = "overrides directory";
inline constexpr std::string_view LanguageKey = "language";
inline constexpr std::string_view PendingKey = "next start";
inline constexpr std::string_view PendingGamePathKey = "next start: original game path";
inline constexpr std::string_view PendingEnableOverridesKey = "next start: enable overrides";
inline constexpr std::string_view PendingOverridesDirectoryKey = "next start: overrides directory";

// Each setter saves at once.
std::string GamePath();
bool SetGamePath(std::string_view); // false when it can't be saved, and is only valid for this run
/// Uses another copy of the old game for this run only. If the player has none yet, this one is saved.
void BorrowGamePath(std::string_view);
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

/// Saves folders for the next start, since this run has already read the old ones.
void SetForNextStart(const Folders&);
Folders NextStart();
/// Makes the folders from SetForNextStart the current ones. Call this before anything else reads them.
void ApplyPending();

/// The game folder's RESOURCE.CFG, read at the first call and kept, even when the folder changes.
const ResourceConfig& Config();

} // namespace Quillmere::OrvResourceSettings
