#pragma once

#include "game/rules/party/KeyLocks.hpp"

#include <array>
#include <string_view>

/// The panel on which a lock is opened: its picture, and what the party can try.
namespace Quillmere::PicklockWorkingSet {

inline constexpr int AskToOpenDialog = 79;
inline constexpr int NothingToTryDialog = 86;
inline constexpr std::string_view LockIconSet = "INVLOCK.BMX";
inline constexpr int LatchImageIndex = 0;

// In old pixels
inline constexpr int LatchVgaY = 34;

// Canonical
inline constexpr int PanelX = 65;
inline constexpr int PanelWidth = 410;
inline constexpr int LatchX = 145;
inline constexpr int BodyY = 378;

/// How far the latch is up in each frame while the lock opens. In old pixels.
inline constexpr std::array<int, 13> OpeningLatchOffsets = {0, 2, 4, 6, 8, 10, 12, 14, 16, 18, 20, 22, 22};

constexpr int EntryCount(int sharedItemCount, int partyWideLockpickCount)
{
    return sharedItemCount + (partyWideLockpickCount > 0 ? 1 : 0);
}
constexpr int LatchY(int openingOffset)
{
    return 6 * (LatchVgaY - openingOffset);
}

} // namespace Quillmere::PicklockWorkingSet
