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

/// "SAVE07.GAM"
std::string FileNameForSlot(int slot);
std::optional<int> ParseSlot(std::string_view fileName);

/// No save is larger.
inline constexpr std::uint64_t MostBytes = 1 << 20;

/// "SAVE07.GAM 1A2B3C4D": a game as it is now. Empty when it can't be read.
std::string SignOf(const Path& game);
std::string SignOf(const Path& game, std::span<const std::byte> bytes);

/// The name in a bookmark's head. Behind its end, where the old game reads nothing, it says which game was marked.
std::string NameWithGame(std::string_view name, std::string_view signOfGame);
struct SignedGame {
    Path File;
    std::string Sign;
};
/// The game to which a save belongs: for a bookmark the one that was marked, unless that was saved again since. What is
/// newer must not give way to an older bookmark. Else the save itself.
SignedGame GameOf(const Path& save, std::span<const std::byte> bytes);

} // namespace Quillmere::BookmarkSave
