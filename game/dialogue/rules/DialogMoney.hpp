#pragma once

#include "game/records/items/ItemIds.hpp"

#include <cstdint>

/// Money that changes hands in dialogues, in groats.
namespace Quillmere {

namespace DialogMoneyGrant {

constexpr bool IsMoney(int objectId)
{
    return objectId == ItemIds::Crown || objectId == ItemIds::Groat;
}
/// Returns 0 for objects that aren't money.
std::int64_t GroatsFor(int objectId, int amount);

} // namespace DialogMoneyGrant

/// A round of dice against the house.
namespace DialogWager {

inline constexpr int PartyWins = 0;
inline constexpr int PartyLoses = 1;
inline constexpr int FundCeiling = 60000; // a house that has so much doesn't add its winnings

struct Result {
    bool Settled = false; // false on a draw
    int Outcome = 0;
    int GoldDelta = 0; // change of the party's money
    int Fund = 0;      // the house's money afterwards

    bool operator==(const Result&) const = default;
};

/// Turns a roll from 0 to 4095 into a side of the die, counted from 0. A die without sides shows 0.
int RollDie(int twelveBitRoll, int sides);
/// Winnings above 32,767 overflow, as in the old game.
Result Settle(int partyRoll, int houseRoll, int quotedPrice, int winPercent, int fund);

} // namespace DialogWager

} // namespace Quillmere
