#pragma once

#include "game/records/world/WorldEntityType.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"

#include <span>

/// Thieves may take what the party leaves in the land. The risk grows each day; houses raise it, bushes lower it.
namespace Quillmere::StashDecay {

inline constexpr int RollRange = 10000;
/// The key of a story value. While that value isn't 0, thieves come whatever the roll is.
inline constexpr int ForceEmptyEvent = 56404;

struct NearbyEntity {
    WorldEntityType Kind{};
    int WorldX = 0;
    int WorldY = 0;
};

struct Verdict {
    bool Exempt = false; // thieves don't touch it
    std::int64_t Score = 0;
    bool Empties = false;

    bool operator==(const Verdict&) const = default;
};

/// `now` is in ticks of game time, `roll` is below RollRange.
Verdict Decide(const RuntimeContainer& stash, int now, bool inCombat, std::span<const NearbyEntity> surroundings,
               int roll, bool isForced);

} // namespace Quillmere::StashDecay
