/*
 * Checks the patterns that the UI fills with names and numbers. Format looks up a key in a
 * catalog, takes the embedded English if the entry is empty or absent, and falls back on the bare
 * pattern if it can't be filled. Calls without a catalog use the current one, which the whole
 * process shares and Speak replaces. Tests that need particular texts otherwise build a catalog
 * and pass it in.
 */
#include "game/text/UiTemplates.hpp"

#include "game/text/LanguagePack.hpp"
#include "game/text/UiStrings.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

/// Makes these texts the current ones.
void Speak(const std::string& locale, LanguagePack::Texts texts)
{
    // The same texts serve as the base and as its translation, so the catalog holds just what was
    // passed in, and the pack adds the locale that decides how numbers are written.
    const UiStringCatalog english = UiStringCatalog::From(texts);
    UiStrings::SetCatalog(std::make_shared<UiStringCatalog>(english.TranslatedBy(LanguagePack(locale, texts))));
}

TEST(UiTemplates, WriteTheGamesTexts)
{
    // Neither of the last two cases throws: without its argument a pattern is shown as it stands,
    // and an unknown key gives an empty text.
    const struct {
        std::string_view key;
        TextArguments arguments;
        const char* text;
    } cases[] = {
        {UiTemplates::SettingsYes, {}, "Yes"},
        {UiTemplates::MoneyProse, {{"case", "both"}, {"s", 1}, {"r", 2}}, "1 crown and 2 groats"},
        {UiTemplates::MoneyProse, {{"case", "groats"}, {"s", 0}, {"r", 1}}, "1 groat"},
        {UiTemplates::HudTurnOf, {{"name", "Mira"}}, "Mira's turn"},
        {UiTemplates::BootOkCount, {{"ok", 1}}, "1 of 3 is OK."},
        {UiTemplates::QuantityGive, {{"n", 5}, {"max", "yes"}}, "Give 5 (all)"},
        {UiTemplates::QuantityGive, {{"n", 5}, {"max", "no"}}, "Give 5"},
        {UiTemplates::CurrentOfMax, {{"current", 3}, {"max", 12}}, "3 of 12"},
        {UiTemplates::BootNoGame, {}, "Don't own the game? It's cheap on GOG."},

        {UiTemplates::HudRound, {}, "round {n}"}, // its argument is missing
        {"port:template:nothing", {}, ""},
    };
    for (const auto& c : cases)
        EXPECT_EQ(UiTemplates::Format(c.key, c.arguments), c.text) << c.key;
}

TEST(UiTemplates, HaveKeysOfTheirOwn)
{
    std::set<std::string_view> keys;
    // A second insert of the same key reports false, which names the duplicate and its English in
    // the message.
    for (const auto& [key, english] : UiTemplates::EnglishFor(*UiStrings::Catalog()))
        EXPECT_TRUE(keys.insert(key).second) << "Two texts in Templates.def have the key " << key << ": " << english;
}

TEST(UiTemplates, FallBackOnEnglishAndOnThePatternItself)
{
    // SettingsYes is empty and SettingsNo absent, and both come out in English. "Runde {n" can't
    // be parsed and is shown as it is. The separator is one of the game's old texts that goes into
    // the pattern of CurrentOfMax, where its braces and apostrophe must count as plain characters.
    const UiStringCatalog texts = UiStringCatalog::From({
        {std::string(UiTemplates::SettingsYes), ""},
        {std::string(UiTemplates::HudRound), "Runde {n"},
        {"base:uistring:encamp.current_of_max_separator", " {o'clock} "},
    });
    EXPECT_EQ(UiTemplates::Format(texts, UiTemplates::SettingsYes), "Yes");
    EXPECT_EQ(UiTemplates::Format(texts, UiTemplates::SettingsNo), "No");
    EXPECT_EQ(UiTemplates::Format(texts, UiTemplates::HudRound, {{"n", 1}}), "Runde {n");
    EXPECT_EQ(UiTemplates::Format(texts, UiTemplates::CurrentOfMax, {{"current", 3}, {"max", 4}}), "3 {o'clock} 4");
    EXPECT_EQ(UiTemplates::Format(texts, UiTemplates::AskedAbout, {{"name", "Mira"}}), "Mira");
}

TEST(UiTemplates, WritePercentsAsTheLanguageDoes)
{
    EXPECT_EQ(UiTemplates::Percent(45), "45%");
    EXPECT_EQ(UiTemplates::Percent(-5), "-5%");
    // A number given as text keeps its padding, which columns of figures rely on to line up.
    EXPECT_EQ(UiTemplates::Percent("  7"), "  7%");
    // From here on the current language decides both the pattern, with its blank before the sign,
    // and the decimal comma. FormatPattern follows it too, although its pattern comes from the
    // caller.
    Speak("de", {{std::string(UiTemplates::PercentKey), "{n} %"}});
    EXPECT_EQ(UiTemplates::Percent(45), "45 %");
    EXPECT_EQ(UiTemplates::Percent(12.5), "12,5 %");
    EXPECT_EQ(UiTemplates::FormatPattern("{n} Schritte", {{"n", 0.5}}), "0,5 Schritte");
}

TEST(UiTemplates, WhatALanguageLacksIsCountedInEnglish)
{
    // Each number falls into another category at home than in English: Russian counts 21 as one,
    // French counts 0 as one, and Japanese has only "other". An English pattern filled by those
    // rules would give "21 square", so the rules must come from the language of the pattern.
    for (const auto& [locale, n, text] :
         {std::tuple("ru", 21, "21 squares"), {"fr", 0, "0 squares"}, {"ja", 1, "1 square"}}) {
        const auto texts = UiStringCatalog::Embedded()->TranslatedBy(LanguagePack(locale, {}));
        EXPECT_EQ(UiTemplates::Format(texts, UiTemplates::HudSquares, {{"n", n}}), text) << locale;
    }
}

TEST(UiTemplates, TakeOverWordsAsTheyAre)
{
    // Literal quotes the words so that they survive as part of a pattern. Unquoted, "{door}" would
    // be taken for an argument and "#" would become the 5 of the plural around it.
    const std::string pattern = "{n, plural, other {" + UiTemplates::Literal("It's {door} #2") + "}}";
    EXPECT_EQ(UiTemplates::FormatPattern(pattern, {{"n", 5}}), "It's {door} #2");
}

TEST(UiTemplates, KnowEnglish)
{
    // An empty pack leaves nothing but the locale to judge by. The code is compared exactly, with
    // a hyphen before the region: "EN" and "en_GB" don't count, nor does "enm", which merely
    // starts with the same letters.
    const auto isEnglish = [](const char* locale) {
        return UiTemplates::IsEnglish(UiStringCatalog::From({}).TranslatedBy(LanguagePack(locale, {})));
    };
    for (const char* locale : {"", "en", "en-US"})
        EXPECT_TRUE(isEnglish(locale)) << locale;
    for (const char* locale : {"de", "EN", "en_GB", "enm"})
        EXPECT_FALSE(isEnglish(locale)) << locale;
}

} // namespace
