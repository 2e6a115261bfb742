#pragma once

#include "engine/base/Random.hpp"

#include <boost/describe.hpp>

namespace Quillmere::PicklockAttempt {

enum class AttemptResult { Opened, Failed, ToolBroke };
BOOST_DESCRIBE_ENUM(AttemptResult, Opened, Failed, ToolBroke)

inline constexpr int MaxPickableScore = 100;  // no pick opens a harder lock
inline constexpr int FailureLearnChance = 40; // a failure teaches if a roll from 0 to 99 is at most this
inline constexpr int SkillOnSuccess = 2;
inline constexpr int SkillOnFailure = 1;

struct Try {
    AttemptResult Result = AttemptResult::Failed;
    int SkillAwarded = 0; // how many uses of lock picking the try counts as

    bool operator==(const Try&) const = default;
};
BOOST_DESCRIBE_STRUCT(Try, (), (Result, SkillAwarded))

/// Skill alone opens a lock. The dice decide whether a failure breaks the pick, and whether it teaches.
Try WithLockpicks(int lockScore, int skill, const Dice& rnd);
/// The dice decide whether a wrong key breaks. `keyKind` is an index into KeyLocks::Difficulties.
AttemptResult WithKey(int keyKind, int lockScore, int skill, const Dice& rnd);

/// The score of the locks that this kind of key opens. 0 for an unknown kind.
int LockScoreForKeyKind(int keyKind);
/// A key breaks in a wrong lock if a roll from 0 to 99 is at most this. One whose own lock no pick opens never breaks.
int KeyBreakThreshold(int keyKind, int skill);

} // namespace Quillmere::PicklockAttempt
