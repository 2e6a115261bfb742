/*
 * Writes an amount of groats as text in one of four styles. Format splits the amount into crowns
 * and groats once and hands both to the function for the style. Most wording comes from templates
 * in the string catalog, while the long style has one path for English and another for the other
 * languages.
 */
#include "game/rules/trade/MoneyFormatter.hpp"

#include "game/text/CFormat.hpp"
#include "game/text/UiStrings.hpp"
#include "game/text/UiTemplates.hpp"

namespace Quillmere::MoneyFormatter {

namespace {

constexpr std::string_view KeyGoldAndSilver = "base:uistring:money.gold_and_silver";
constexpr std::string_view KeySilverOnly = "base:uistring:money.silver_only";
constexpr std::string_view KeyGoldOnly = "base:uistring:money.gold_only";
constexpr std::string_view KeyCrownsAndGroat = "base:uistring:money.crowns_and_groat";
constexpr std::string_view KeyCrownAndGroat = "base:uistring:money.crown_and_groat";
constexpr std::string_view KeyGroatOnly = "base:uistring:money.groat_only";
constexpr std::string_view KeyAbbreviated = "base:uistring:money.abbreviated";
constexpr std::string_view KeyTeleportCost = "base:uistring:money.teleport_cost";

std::string Fill(std::string_view key, const std::vector<TextValue>& numbers)
{
    return CFormat::Apply(UiStrings::Get(key), numbers);
}

std::string FormatGoldAndSilver(int crowns, int groats)
{
    // Tested first, so an amount of 0 is written as gold and not as silver.
    if (groats == 0)
        return Fill(KeyGoldOnly, {crowns});
    return crowns == 0 ? Fill(KeySilverOnly, {groats}) : Fill(KeyGoldAndSilver, {crowns, groats});
}

std::string FormatAbbreviated(int crowns, int groats)
{
    // Up to 9999 crowns both numbers are shown; from 10000 on, the bare number of crowns stands
    // without a template.
    return crowns > AbbreviatedCrownLimit ? std::to_string(crowns) : Fill(KeyAbbreviated, {crowns, groats});
}

/// The old words know no plural but for an "s".
std::string InOldEnglish(int crowns, int groats)
{
    if (groats == 0)
        return std::to_string(crowns) + (crowns == 1 ? " crown" : " crowns");
    std::string text;
    if (crowns == 0)
        text = Fill(KeyGroatOnly, {groats});
    else
        text = Fill(crowns >= 2 ? KeyCrownsAndGroat : KeyCrownAndGroat, {crowns, groats});
    // The templates must end in the singular word for this to work: 35 groats fill
    // KeyCrownsAndGroat with 3 and 5 and get the "s", while 31 groats get none.
    return groats >= 2 ? text + "s" : text;
}

std::string FormatCrownsAndGroats(int crowns, int groats)
{
    if (UiTemplates::IsEnglish(*UiStrings::Catalog()))
        return InOldEnglish(crowns, groats);
    // An amount of 0 takes the case "groats" here, whereas InOldEnglish writes it as "0 crowns".
    const char* which = crowns == 0 ? "groats" : groats == 0 ? "crowns" : "both";
    return UiTemplates::Format(UiTemplates::MoneyProse, {{"case", which}, {"s", crowns}, {"r", groats}});
}

} // namespace

std::string Format(int amountInGroats, CurrencyStyle style)
{
    // Both parts are cut toward zero, so -35 gives -3 crowns and -5 groats.
    const int crowns = Crowns(amountInGroats);
    const int groats = Groats(amountInGroats);
    switch (style) {
    case CurrencyStyle::GoldAndSilver:
        return FormatGoldAndSilver(crowns, groats);
    case CurrencyStyle::Abbreviated:
        return FormatAbbreviated(crowns, groats);
    case CurrencyStyle::TeleportQuote:
        // The groats are dropped, not rounded: 39 groats are quoted as 3 crowns.
        return Fill(KeyTeleportCost, {crowns});
    default:
        return FormatCrownsAndGroats(crowns, groats);
    }
}

} // namespace Quillmere::MoneyFormatter
