/*
 * Compares the party's best skill with the inn's difficulty, and pays all, half, a quarter or
 * nothing of the fund.
 */
#include "game/locations/rules/Barding.hpp"

#include "game/rules/trade/MoneyFormatter.hpp"

namespace Quillmere {

auto Barding::Play(int fund, int difficulty, int partyBestBarding) -> Performance
{
    const int all = fund * MoneyFormatter::GroatsPerCrown;
    if (fund == 0)
        return {.Dialog = 71};
    if (partyBestBarding > difficulty) {
        // For a difficulty of 60, a skill of 80 earns all, and 61 to 79 earns half.
        const bool isExcellent = partyBestBarding >= (difficulty + 100) / 2;
        return {.Reward = isExcellent ? all : all / 2, .Dialog = isExcellent ? 90 : 89, .Experience = 2};
    }
    // With the same difficulty, 45 to 60 earns a quarter.
    if (partyBestBarding >= difficulty * 3 / 4)
        return {.Reward = all / 4, .Dialog = 88, .Experience = 1};
    return {.Dialog = 73, .Experience = 1, .ThrownOut = true};
}

} // namespace Quillmere
