/*
 * Decides whether thieves empty a stash. Decide first sorts out the exempt ones, then multiplies
 * the whole days since the last touch by a daily score and compares the result with the roll.
 * ScoreOf builds that score from the stash's parameters and from the weights that WeightsOf
 * gathers around it.
 */
#include "game/world/model/rules/StashDecay.hpp"

#include "game/records/saves/SaveGameContainerLockData.hpp"
#include "game/records/saves/SaveGameContainerType.hpp"
#include "game/records/state/GameTime.hpp"
#include "game/records/world/ProximityMath.hpp"
#include "game/rules/items/RuntimeContainer.hpp"

namespace Quillmere {

namespace {

struct Weights {
    // Both start at 1, so the division by cover is never by zero and empty land still carries a
    // risk.
    std::int64_t cover = 1, traffic = 1;
};

Weights WeightsOf(const RuntimeContainer& stash, std::span<const StashDecay::NearbyEntity> surroundings)
{
    using enum WorldEntityType;
    Weights weights;
    for (const auto& [kind, x, y] : surroundings) {
        const std::int64_t distance =
            ProximityMath::OctagonalDistance(std::int64_t{x} - stash.X, std::int64_t{y} - stash.Y);
        if (kind == Decoration || kind == Corn || kind == Grove || kind == Fern || kind == TreeStump)
            weights.cover += distance < 1000 ? 2 : distance < 6000 ? 1 : 0;
        else if (kind == Building || kind == WayMarker || kind == Well)
            weights.traffic += distance < 15000 ? 12 : distance < 30000 ? 6 : 0;
    }
    return weights;
}

/// How much the score grows each day.
std::int64_t ScoreOf(const RuntimeContainer& stash, std::span<const StashDecay::NearbyEntity> surroundings)
{
    int base = 1000;
    if (stash.Params) {
        if (stash.Params->ProximityHundredFlag())
            return 0;
        // Whole-number steps: an intensity of 1 leaves 1000, while 2 or 3 gives 500.
        base /= stash.Params->ProximityIntensity() / 2 + 1;
        if (stash.Params->ProximityFlagBit2())
            base /= 50;
    }
    const auto [cover, traffic] = WeightsOf(stash, surroundings);
    // Multiplying first loses less to rounding: traffic 13 and cover 3 give 13000 / 3 = 4333.
    return traffic * base / cover;
}

} // namespace

auto StashDecay::Decide(const RuntimeContainer& stash, int now, bool inCombat,
                        std::span<const NearbyEntity> surroundings, int roll, bool isForced) -> Verdict
{
    const int touched = Has(stash.DataTypes, SaveGameContainerDataType::Timestamp) ? stash.Timestamp.value_or(0) : 0;
    // This comes before isForced is looked at, so a forced visit spares these too.
    if (touched == 0 || inCombat || stash.Items.empty() ||
        Has(stash.DataTypes, SaveGameContainerDataType::HoldsProtectedItem))
        return {.Exempt = true};
    const int days = touched < now ? (now - touched) / GameTime::UnitsPerDay : 0;
    const bool isSafe = stash.IsShop || stash.ContainerType == SaveGameContainerType::Inventory ||
                        stash.ContainerType == SaveGameContainerType::NpcInventory;
    const std::int64_t score = isSafe || days == 0 ? 0 : days * ScoreOf(stash, surroundings);
    // Two days at 4333 give 8666: a roll of 8665 empties the stash, 8666 doesn't. isForced empties
    // it even at a score of 0.
    return {.Score = score, .Empties = roll < score || isForced};
}

} // namespace Quillmere
