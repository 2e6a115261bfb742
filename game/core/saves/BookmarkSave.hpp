#pragma once

#include <optional>
#include <string>
#include <string_view>

/// The quick save, and the names of all saves.
namespace Quillmere::BookmarkSave {

inline constexpr int Slot = 0;
inline constexpr std::string_view HeaderName = "Copied Bookmark";
inline constexpr int NoSlotDialog = 143;
inline constexpr int WriteFailedDialog = 144;
inline constexpr int RefusedDialog = 230;
inline constexpr int VerifyPromptDialog = 332;
inline constexpr int VerifyDeclinedDialog = 333;
inline constexpr int VerifyAcceptedDialog = 334;

/// "SAVE07.GAM"
std::string FileNameForSlot(int slot);
std::optional<int> ParseSlot(std::string_view fileName);

} // namespace Quillmere::BookmarkSave
