#pragma once

#include <string>

namespace Quillmere {

enum class CurrencyStyle {
    GoldAndSilver = 1,   // prices and purses
    CrownsAndGroats = 2, // in words, as people say it
    Abbreviated = 3,
    TeleportQuote = 4, // whole crowns only
};

/// Money in words. It is counted in groats, ten of which make a crown.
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
