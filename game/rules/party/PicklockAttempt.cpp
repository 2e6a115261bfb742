/*
 * Settles one try at a lock: skill or the matching key decides success, and the dice only decide
 * what a failure costs or teaches.
 */
#include "game/rules/party/PicklockAttempt.hpp"

#include "game/rules/party/KeyLocks.hpp"

#include <iterator>

namespace Quillmere::PicklockAttempt {

Try WithLockpicks(int lockScore, int skill, const Dice& rnd)
{
    if (lockScore <= MaxPickableScore && lockScore < skill)
        return {AttemptResult::Opened, SkillOnSuccess};
    // Without dice a failure neither breaks the pick nor teaches.
    if (!rnd)
        return {};

    const bool learns = rnd(100) <= FailureLearnChance;
    // Lock 80 against skill 50 gives 20, so the 21 rolls from 0 to 20 break the pick.
    const int highestBreakingRoll = (lockScore - skill) * 2 / 3;
    const bool breaks = rnd(100) <= highestBreakingRoll;
    return {breaks ? AttemptResult::ToolBroke : AttemptResult::Failed, learns ? SkillOnFailure : 0};
}

AttemptResult WithKey(int keyKind, int lockScore, int skill, const Dice& rnd)
{
    if (lockScore == LockScoreForKeyKind(keyKind))
        return AttemptResult::Opened;
    if (!rnd)
        return AttemptResult::Failed;
    return rnd(100) <= KeyBreakThreshold(keyKind, skill) ? AttemptResult::ToolBroke : AttemptResult::Failed;
}

int LockScoreForKeyKind(int keyKind)
{
    const bool isKnown = keyKind >= 0 && keyKind < static_cast<int>(std::size(KeyLocks::Difficulties));
    return isKnown ? KeyLocks::Difficulties[keyKind] : 0;
}

int KeyBreakThreshold(int keyKind, int skill)
{
    // Rolls start at 0, so none is at most -1.
    constexpr int never = -1;
    const int lockScore = LockScoreForKeyKind(keyKind);
    // A key for locks of 50 and a skill of 30 give (200 - 100 - 20) / 3 = 26.
    return lockScore > MaxPickableScore ? never : (200 - 2 * lockScore - 2 * (skill / 3)) / 3;
}

} // namespace Quillmere::PicklockAttempt
