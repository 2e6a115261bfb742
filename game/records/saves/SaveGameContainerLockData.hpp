#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

struct SaveGameContainerLockData {
    std::uint8_t Flags = 0;
    std::uint8_t Difficulty = 0;
    std::uint8_t PuzzleChest = 0; // the riddle on the lid, 0 for none
    std::uint8_t TrapDamage = 0;

    // How safe the contents are from thieves, see StashDecay
    int ProximityIntensity() const { return Difficulty; }          // the higher, the safer
    bool ProximityHundredFlag() const { return PuzzleChest != 0; } // entirely safe
    bool ProximityFlagBit2() const { return (Flags & 4) != 0; }    // much safer

    bool operator==(const SaveGameContainerLockData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameContainerLockData, (), (Flags, Difficulty, PuzzleChest, TrapDamage))

} // namespace Quillmere
