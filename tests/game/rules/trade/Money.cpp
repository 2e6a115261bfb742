/*
 * Checks how sums of groats are put into words and how the hours of a stay at an inn are counted.
 * The formatter splits a sum into crowns of 10 groats and a rest, then words it by style. Its
 * prose comes from the catalog that UiStrings holds for everybody, so a translation has to be set
 * there before Format is called.
 */
#include "game/rules/trade/InnStay.hpp"
#include "game/rules/trade/MoneyFormatter.hpp"
#include "game/text/LanguagePack.hpp"
#include "game/text/UiStrings.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(MoneyFormatter, SaysItAsPeopleDo)
{
    using enum CurrencyStyle;
    // In prose a part that is 0 is left out, but a sum of 0 still says "0 crowns". Abbreviated
    // gives both parts the sign, so -15 is -1 and -5, and at 12345 crowns it drops the units and
    // the groats. TeleportQuote drops the 5 groats of 95.
    const struct {
        int groats;
        CurrencyStyle style;
        const char* text;
    } cases[] = {
        {0, CrownsAndGroats, "0 crowns"},
        {1, CrownsAndGroats, "1 groat"},
        {2, CrownsAndGroats, "2 groats"},
        {10, CrownsAndGroats, "1 crown"},
        {11, CrownsAndGroats, "1 crown and 1 groat"},
        {25, CrownsAndGroats, "2 crowns and 5 groats"},
        {30, CrownsAndGroats, "3 crowns"},
        {0, GoldAndSilver, "0 gold"},
        {7, GoldAndSilver, "7 silver"},
        {25, GoldAndSilver, "2 gold 5 silver"},
        {25, Abbreviated, "2c 5g"},
        {-15, Abbreviated, "-1c -5g"},
        {99999, Abbreviated, "9999c 9g"},
        {123456, Abbreviated, "12345"},
        {95, TeleportQuote, "9 crowns"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(MoneyFormatter::Format(c.groats, c.style), c.text) << c.groats;
}

TEST(MoneyFormatter, OtherLanguagesHaveTheirOwnPlurals)
{
    // The template picks its own case for 0, so it says "0 Hellern" where English counts crowns.
    const LanguagePack::Texts texts{{"port:template:money_prose",
                                     "{case, select, groats {{r, plural, one {# Heller} other {# Hellern}}} crowns "
                                     "{{s, plural, one {# Krone} other {# Kronen}}} other {{s}+{r}}}"}};
    UiStrings::SetCatalog(std::make_shared<UiStringCatalog>(UiStrings::Catalog()->TranslatedBy({"de", texts})));
    const auto say = [](int groats) { return MoneyFormatter::Format(groats, CurrencyStyle::CrownsAndGroats); };
    EXPECT_EQ(say(0), "0 Hellern");
    EXPECT_EQ(say(1), "1 Heller");
    EXPECT_EQ(say(20), "2 Kronen");
    EXPECT_EQ(say(25), "2+5");
}

TEST(InnStay, LastsUntilTheInnWakes)
{
    EXPECT_EQ(InnStay::HoursOfStay(23, 7), 8);
    // The stay ends at 7 on the next day, 24 + 7 - 6 = 25 hours, and not one hour later.
    EXPECT_EQ(InnStay::HoursOfStay(6, 7), 25);
    EXPECT_EQ(InnStay::HoursOfStay(7, 7), 24);
    // A whole 43200 drops out, and the 1799 is one short of the next step of 1800, so the first
    // position stays at 5 * 1800 = 9000.
    EXPECT_EQ(InnStay::HandPositions(43200 + 5 * 1800 + 1799), (InnStay::Hand{9000, 9900}));
    EXPECT_FALSE(InnStay::CuresSickness(13, 23399));
    EXPECT_TRUE(InnStay::CuresSickness(13, 23400));
    EXPECT_FALSE(InnStay::CuresSickness(0, 23400));
}

} // namespace
