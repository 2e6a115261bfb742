/*
 * Checks the texts of the game from the JSON document to the string that is shown. A catalog holds
 * texts by key for one language, and translating or merging makes a new one and leaves the old as
 * it was. UiStrings keeps the current catalog for everybody, so the test of the built-in texts
 * needs them still in place when it starts.
 */
#include "engine/base/Errors.hpp"
#include "game/text/LanguagePack.hpp"
#include "game/text/UiStrings.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {

TEST(UiStringCatalog, ReadsDocuments)
{
    EXPECT_TRUE(UiStringCatalog::FromJson("null").Entries().empty());
    const UiStringCatalog read = UiStringCatalog::FromJson(R"({"a": "A", "b": null})");
    EXPECT_EQ(read.Entries(), (UiStringCatalog::Texts{{"a", "A"}, {"b", ""}}));
    EXPECT_EQ(read.Locale(), "en");
    // An array, a number as a text, a trailing comma, a cut-off object and empty input all end in
    // the same error.
    for (const char* wrong : {"[]", R"({"a": 1})", R"({"a": "A",})", "{", ""})
        EXPECT_THROW(UiStringCatalog::FromJson(wrong), Errors::Serialization) << wrong;
}

TEST(UiStringCatalog, IsTranslatedAsFarAsThePackGoes)
{
    const UiStringCatalog english = UiStringCatalog::From({{"a", "A"}, {"b", "B"}});
    // An empty translation keeps the English text, and a key that the catalog doesn't have is
    // dropped. Grammar keys are let in although English has none, unless they are empty.
    const LanguagePack german("de", {{"a", "Ä"},
                                     {"b", ""},
                                     {"c", "not in the game"},
                                     {"port:grammar:sword:gender", "n"},
                                     {"port:grammar:sword:pl", ""}});
    const UiStringCatalog translated = english.TranslatedBy(german);
    EXPECT_EQ(translated.Entries(),
              (UiStringCatalog::Texts{{"a", "Ä"}, {"b", "B"}, {"port:grammar:sword:gender", "n"}}));
    EXPECT_EQ(translated.Locale(), "de");

    EXPECT_EQ(english.TranslatedBy(*LanguagePack::English()).Entries(), english.Entries());
    EXPECT_EQ(english.TranslatedBy(*LanguagePack::Pseudo()).Get("a"), "[Å ~]");
    EXPECT_EQ(english.TranslatedBy(LanguagePack("", {})).Locale(), "en");
}

TEST(LanguagePack, ItsAccentsStandOnTheirLetters)
{
    // The first accent is a separate code point after its e, the second is part of its letter.
    // Both have to come out in the same form to match.
    EXPECT_EQ(*LanguagePack("fr", {{"a", "e\u0301t\u00E9"}}).TryGet("a"), "été");
}

TEST(UiStringCatalog, IsOverlaidInItsOwnLanguage)
{
    const UiStringCatalog german = UiStringCatalog::From({{"a", "A"}, {"b", "B"}}).TranslatedBy(LanguagePack("de", {}));
    // The overlay is read as English, but the result keeps the language of the catalog beneath it.
    const UiStringCatalog merged = german.Merge(UiStringCatalog::FromJson(R"({"b": "over", "c": "new"})"));
    EXPECT_EQ(merged.Entries(), (UiStringCatalog::Texts{{"a", "A"}, {"b", "over"}, {"c", "new"}}));
    EXPECT_EQ(merged.Locale(), "de");
}

TEST(UiStrings, AreTheBuiltInOnesAtFirst)
{
    EXPECT_EQ(UiStrings::Catalog(), UiStringCatalog::Embedded());
    EXPECT_EQ(UiStrings::Get("base:uistring:money.gold_only"), "%ld gold");
    EXPECT_EQ(UiStrings::Get("base:uistring:nothing"), "");
    UiStrings::SetCatalog(std::make_shared<UiStringCatalog>(UiStringCatalog::From({{"a", "A"}})));
    EXPECT_EQ(UiStrings::Get("a"), "A");
    // A new catalog replaces the old one entirely, so a built-in key is now unknown and gives an
    // empty text.
    EXPECT_EQ(UiStrings::Get("base:uistring:money.gold_only"), "");
}

TEST(UiStrings, StayWhereTheyAre)
{
    const auto speak = [](const char* a) {
        UiStrings::SetCatalog(std::make_shared<UiStringCatalog>(UiStringCatalog::From({{"a", a}})));
        return UiStrings::Catalog()->TryGet("a");
    };
    // These pointers must outlive the catalogs they came from, as each call of speak sets another
    // one.
    const std::string* english = speak("Bread");
    const std::string* german = speak("Brot");
    EXPECT_EQ(*english, "Bread");
    EXPECT_EQ(speak("Bread"), english) << "or each load would keep another copy";
    EXPECT_EQ(*german, "Brot");
}

} // namespace
