#pragma once

#include "game/records/world/WorldEntityType.hpp"
#include "game/rules/items/RuntimeContainerPtr.hpp"

#include <span>

/// Thieves may take what the party leaves in the land. The risk grows each day; houses raise it, bushes lower it.
namespace Quillmere::StashDecay {

inline constexpr int RollRange = 10000;
inline constexpr int ForceEmptyEvent = 56404; // a number of the story. Unless it is 0, thieves always come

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

/// `now` is in ticks, `roll` is below RollRange.
Verdict Decide(const RuntimeContainer& stash, int now, bool inCombat, std::span<const NearbyEntity> surroundings,
               int roll, bool isForced);

} // namespace Quillmere::StashDecay
