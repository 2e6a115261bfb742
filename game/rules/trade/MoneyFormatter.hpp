#pragma once

#include <string>

namespace Quillmere {

enum class CurrencyStyle {
    GoldAndSilver = 1,   // "3 gold 5 silver"
    CrownsAndGroats = 2, // "3 crowns and 5 groats"
    Abbreviated = 3,     // "3c 5g"
    TeleportQuote = 4,   // "3 crowns", without groats
};

/// Writes amounts of money. They are counted in groats, ten of which make a crown.
namespace MoneyFormatter {

inline constexpr int GroatsPerCrown = 10;
inline constexpr int AbbreviatedCrownLimit = 9999; // above it, groats are left out

constexpr int Crowns(int amountInGroats)
{
    return amountInGroats / GroatsPerCrown;
}
constexpr int Groats(int amountInGroats)
{
    return amountInGroats % GroatsPerCrown;
}

std::string Format(int amountInGroats, CurrencyStyle style);

} // namespace MoneyFormatter

} // namespace Quillmere
