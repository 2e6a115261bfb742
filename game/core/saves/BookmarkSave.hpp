#pragma once

#include "engine/base/Stream.hpp"

#include <optional>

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
inline constexpr int LeftClickScanCode = 28;
inline constexpr int RightClickScanCode = 1;
inline constexpr int NoMapPosition = -1;

/// A bookmark lies beside the running game's save.
constexpr bool CanSave(bool hasActiveSaveDirectory)
{
    return hasActiveSaveDirectory;
}
/// Whether the key, by its scan code, says yes.
bool VerifyAccepts(int scanCode);
/// The first of the four pictures that walk in this direction. 65536 is a full turn.
int CompassIconFor(int normalisedYaw);

/// "SAVE07.GAM"
std::string FileNameForSlot(int slot);
std::optional<int> ParseSlot(std::string_view fileName);

/// Larger files are no saves.
inline constexpr std::uint64_t MostBytes = 1 << 20;

/// None when there is no such save.
std::optional<std::filesystem::file_time_type> WrittenAt(const Path& save);

} // namespace Quillmere::BookmarkSave
