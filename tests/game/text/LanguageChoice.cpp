/*
 * Pins down which languages the player is offered, the names they are shown under, and how
 * stepping from one to the next wraps around.
 */
#include "game/text/LanguageChoice.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(LanguageChoice, HasEachLanguageOnceByItsOwnName)
{
    // English leads although it is listed third, the empty code is dropped, and of "DE" and "de"
    // the first spelling stays. "qps" needs the flag to be true.
    EXPECT_EQ(LanguageChoice::Available({"pl", "DE", "en", "", "qps", "de", "cs"}, false),
              (std::vector<std::string>{"en", "cs", "DE", "pl"}));
    EXPECT_EQ(LanguageChoice::Available({}, true), (std::vector<std::string>{"en", "qps"}));
    const std::pair<const char*, const char*> names[] = {
        {"de", "Deutsch"}, {"pt-BR", "Português (Brasil)"}, {"qps", "Pseudo"}, {"xx", "xx"}, {"", ""}};
    for (const auto& [locale, name] : names)
        EXPECT_EQ(LanguageChoice::DisplayName(locale), name);
}

TEST(LanguageChoice, GoesRound)
{
    // A current language that isn't in the list, such as "it", leads to the first entry.
    const std::pair<const char*, const char*> nexts[] = {{"en", "de"}, {"DE", "fr"}, {"fr", "en"}, {"it", "en"}};
    for (const auto& [current, next] : nexts)
        EXPECT_EQ(LanguageChoice::Next({"en", "de", "fr"}, current), next) << current;
}
