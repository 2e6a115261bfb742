#pragma once

#include "engine/base/Stream.hpp"

#include <optional>

/// The bookmark, which is the old game's quick save, and the file names of all saves.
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

/// A bookmark goes into the folder where the game was last saved or loaded, so that folder must exist.
constexpr bool CanSave(bool hasActiveSaveDirectory)
{
    return hasActiveSaveDirectory;
}
/// Whether this key answers yes to a question. Unused.
bool VerifyAccepts(int scanCode);
/// The first of a direction's four icons on the map. 65536 is a full turn. Unused.
int CompassIconFor(int normalisedYaw);

/// "SAVE07.GAM"
std::string FileNameForSlot(int slot);
std::optional<int> ParseSlot(std::string_view fileName);

/// Larger files are no saves.
inline constexpr std::uint64_t MostBytes = 1 << 20;

std::optional<std::filesystem::file_time_type> WrittenAt(const Path& save);

} // namespace Quillmere::BookmarkSave
