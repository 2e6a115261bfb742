/*
 * Maps a lock's difficulty to the number of its key, and judges whether skill or only a key can
 * open it.
 */
#include "game/rules/party/KeyLocks.hpp"

#include <algorithm>
#include <iterator>

namespace Quillmere::KeyLocks {

int NumberFor(int difficulty)
{
    // Index 0 is skipped, so a difficulty of 0 gives 0 like an unlisted one; 70 gives 7.
    const auto found = std::find(std::begin(Difficulties) + 1, std::end(Difficulties), difficulty);
    return found == std::end(Difficulties) ? 0 : static_cast<int>(found - std::begin(Difficulties));
}

Assessment Assess(int difficulty, int bestLockPicking)
{
    if (difficulty > HardestNamedLock)
        return Assessment::BeyondEveryKey;
    if (difficulty > KeyOnlyDifficulty)
        return Assessment::KeyOnly;
    return bestLockPicking < difficulty ? Assessment::BeyondSkill : Assessment::WithinSkill;
}

} // namespace Quillmere::KeyLocks
