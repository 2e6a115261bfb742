#pragma once

#include "game/rules/party/KeyLocks.hpp"

#include <array>
#include <string_view>

/// Numbers for the picking of locks: dialogues, pictures and their places.
namespace Quillmere::PicklockWorkingSet {

inline constexpr int AskToOpenDialog = 79;
inline constexpr int NothingToTryDialog = 86;
inline constexpr std::string_view LockIconSet = "INVLOCK.BMX";
inline constexpr int LatchImageIndex = 0;

inline constexpr int LatchVgaY = 34; // the closed latch's top, in pixels of 320 x 200

// In pixels of 1600 x 1200
inline constexpr int PanelX = 65;
inline constexpr int PanelWidth = 410;
inline constexpr int LatchX = 145;
inline constexpr int BodyY = 378;

/// How far the latch has risen in each frame while the lock opens, in pixels of 320 x 200.
inline constexpr std::array<int, 13> OpeningLatchOffsets = {0, 2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 22};

constexpr int EntryCount(int sharedItemCount, int partyWideLockpickCount) // unused
{
    return sharedItemCount + (partyWideLockpickCount > 0 ? 1 : 0);
}
/// The latch's top, in pixels of 1600 x 1200.
constexpr int LatchY(int openingOffset)
{
    return 6 * (LatchVgaY - openingOffset);
}

} // namespace Quillmere::PicklockWorkingSet
