/*
 * Sorts a chest into one of four states from its optional lock data, testing the trap bit before
 * the puzzle number.
 */
#include "game/rules/Chests.hpp"

namespace Quillmere {

ChestLockState ChestLock::Resolve(const std::optional<SaveGameContainerLockData>& lockData)
{
    if (!lockData)
        return ChestLockState::Open;
    if (lockData->Flags & TrappedFlag)
        return ChestLockState::Trapped;
    return lockData->PuzzleChest != 0 ? ChestLockState::Puzzle : ChestLockState::Locked;
}

} // namespace Quillmere
