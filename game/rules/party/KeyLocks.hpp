#pragma once

namespace Quillmere {

namespace KeyLocks {

/// The difficulties of locks that have a key, by the lock's number. PicklockDrop::KeyObjectIdBase plus that number is
/// the key's object id.
inline constexpr int Difficulties[] = {0, 50, 90, 101, 102, 103, 104, 70, 60, 80, 105, 106};
inline constexpr int KeyOnlyDifficulty = 100; // harder locks open only with their key
inline constexpr int HardestNamedLock = 106;  // harder locks have no key
inline constexpr int OpenedGlobalBase = 7260;

enum class Assessment { WithinSkill, BeyondSkill, KeyOnly, BeyondEveryKey };

/// The number of a lock, from 1; 0 when no key is made for it.
int NumberFor(int difficulty);
/// The story's flag that the party has opened a lock of this number with its key.
constexpr int OpenedGlobal(int lockNumber)
{
    return OpenedGlobalBase + lockNumber;
}
Assessment Assess(int difficulty, int bestLockPicking);

} // namespace KeyLocks

namespace LockPicking {

enum class LockContext { Container, Door, Building, Traversal };

inline constexpr int LockpickObjectId = 80;
inline constexpr int TierTwoAbove = 50;
inline constexpr int TierThreeAbove = 80;
inline constexpr int TierFourAbove = 100;

/// From 1, the simplest, to 4.
constexpr int DifficultyTier(int score)
{
    return 1 + (score > TierTwoAbove) + (score > TierThreeAbove) + (score > TierFourAbove);
}

} // namespace LockPicking

} // namespace Quillmere
