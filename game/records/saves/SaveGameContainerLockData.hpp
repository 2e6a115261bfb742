#pragma once

#include "engine/base/Records.hpp"

namespace Quillmere {

struct SaveGameContainerLockData {
    std::uint8_t Flags = 0;
    std::uint8_t Difficulty = 0;
    std::uint8_t PuzzleChest = 0; // the riddle on its lid, 0 for none
    std::uint8_t TrapDamage = 0;

    // What these bytes mean where they set off a trap nearby.
    int ProximityIntensity() const { return Difficulty; }
    bool ProximityHundredFlag() const { return PuzzleChest != 0; }
    bool ProximityFlagBit2() const { return (Flags & 4) != 0; }

    bool operator==(const SaveGameContainerLockData&) const = default;
};
BOOST_DESCRIBE_STRUCT(SaveGameContainerLockData, (), (Flags, Difficulty, PuzzleChest, TrapDamage))

} // namespace Quillmere
