/*
 * Pure arithmetic on the arguments: one part converts objects into groats, the other throws dice
 * and settles a bet between the party and the house.
 */
#include "game/dialogue/rules/DialogMoney.hpp"

#include "engine/base/Numbers.hpp"

namespace Quillmere {

std::int64_t DialogMoneyGrant::GroatsFor(int objectId, int amount)
{
    constexpr std::int64_t groatsPerCrown = 10;
    if (objectId == ItemIds::Crown)
        return amount * groatsPerCrown;
    return objectId == ItemIds::Groat ? amount : 0;
}

int DialogWager::RollDie(int twelveBitRoll, int sides)
{
    return sides < 1 ? 0 : twelveBitRoll % sides;
}

auto DialogWager::Settle(int partyRoll, int houseRoll, int quotedPrice, int winPercent, int fund) -> Result
{
    if (partyRoll > houseRoll) {
        // The product is 64 bits wide, so the wrap happens at the narrowing: 400 at 10,000 percent
        // gives 40,000, which becomes -25,536.
        const auto winnings = Wrap<std::int16_t>(TruncDiv(std::int64_t{quotedPrice} * winPercent, 100));
        return {true, PartyWins, winnings, std::max(fund - winnings, 0)};
    }
    if (partyRoll < houseRoll)
        return {true, PartyLoses, -quotedPrice, fund < FundCeiling ? fund + quotedPrice : fund};
    return {.Fund = fund};
}

} // namespace Quillmere
