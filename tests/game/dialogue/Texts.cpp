/*
 * Checks how placeholders such as @1 in dialogue text become names, articles and plurals, in
 * English, in German and in pseudo-localized text. Each case hands Substitute a text, the slot
 * table built by Slots and a speaker's name, and compares the sentence that comes back. The German
 * and pseudo-localized tests call Speak first, because the strings that are installed decide the
 * language.
 */
#include "game/dialogue/rules/GermanCaseCodes.hpp"
#include "game/dialogue/rules/TextVariableResolver.hpp"
#include "game/text/LanguagePack.hpp"
#include "game/text/PseudoLocalization.hpp"
#include "game/text/UiStrings.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

/// Each begins in English.
class DialogTexts : public testing::Test, public TestLoop {};

// The 5 ties slot 1 to the German grammar entries, whose keys contain the same number; change one
// alone and those cases lose their gender and forms.
DialogSlotTable Slots(const std::string& creature)
{
    DialogSlotTable slots;
    slots.Names = {"Sorrel", creature, "12"};
    slots.Kinds[0] = 2;
    slots.Kinds[1] = DialogSlotTable::CreatureActor;
    slots.Nouns[1] = GermanCaseCodes::CreatureNoun(5);
    return slots;
}

TEST_F(DialogTexts, EnglishNamesFitTheirSentence)
{
    // A bare @ is the speaker, and @9, which has no slot, stays as written. "A" turns into "An"
    // only as a word directly before the name, so neither "sea" nor "Nia" gains an n.
    const struct {
        const char* text;
        const char* creature;
        const char* result;
    } cases[] = {
        {"@0 has @2 of them, says @. @9 @", "Newt", "Sorrel has 12 of them, says Tansy. @9 Tansy"},
        {"A @1 and a @1", "Ogre", "An Ogre and an Ogre"},
        {"a sea @1", "Ogre", "a sea Ogre"},
        {"Nia @1", "Ogre", "Nia Ogre"},
        {"three @1s", "Harpy", "three Harpies"},
        {"three @1s", "Witch", "three Witches"},
        {"three @1s of @0s", "Newt", "three Newts of Sorrels"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(TextVariableResolver::Substitute(c.text, Slots(c.creature), "Tansy"), c.result);
    EXPECT_EQ(TextVariableResolver::Substitute("@ who?", {}, ""), "@ who?");
}

/// For the rest of the test.
void Speak(const LanguagePack& pack)
{
    // Starts from the embedded catalog each time, so a second call drops the entries of the first
    // pack.
    UiStrings::SetCatalog(std::make_shared<UiStringCatalog>(UiStringCatalog::Embedded()->TranslatedBy(pack)));
}

TEST_F(DialogTexts, GermanNamesStandInTheirCase)
{
    const std::string dragon = "port:grammar:mnames:5:";
    Speak(LanguagePack("de", {{dragon + "gender", "m"}, {dragon + "acc", "Drachen"}, {dragon + "pl", "Drachen"}}));
    // "@d @1as" takes the masculine article and the "acc" entry: "den Drachen". "@1ds" finds no
    // "dat" entry and keeps "Drache". A plural has no indefinite article, a person has none at
    // all, and the unknown slot 9 leaves nothing here.
    const struct {
        const char* text;
        const char* result;
    } cases[] = {
        {"@0 sieht @d @1as und @I @1ns sieht @0.", "Sorrel sieht den Drachen und Ein Drache sieht Sorrel."},
        {"@D @1np fliegen mit @d @1dp; mit @i @1ds", "Die Drachen fliegen mit den Drachen; mit einem Drache"},
        {"@i @1ap, @1ns, @D @0as, @2ns, @9ns", "Drachen, Drache, Sorrel, 12, "},
        {"@ und @1", "Tansy und Drache"},
        {"{kind1, select, creature {Es} other {Sie}} und {kind0, select, person {@0} other {niemand}}: {kind4, select, "
         "none {leer} other {voll}}",
         "Es und Sorrel: leer"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(TextVariableResolver::Substitute(c.text, Slots("Drache"), "Tansy"), c.result);

    Speak(LanguagePack("de", {{dragon + "gender", "name"}, {dragon + "dat", "Glutas"}}));
    EXPECT_EQ(TextVariableResolver::Substitute("@D @1ns schläft mit @d @1ds.", Slots("Gluta"), "Tansy"),
              "Gluta schläft mit Glutas.")
        << "a creature with a name of its own has no article";
}

TEST_F(DialogTexts, ATranslationKeepsItsNames)
{
    Speak(*LanguagePack::Pseudo());
    // The text is altered before the names go in; the other way round the names would be altered
    // too.
    const std::string text =
        TextVariableResolver::Substitute(PseudoLocalization::Of("@0 meets a @1 and @2 @1s."), Slots("Newt"), "Tansy");
    for (const char* name : {"Sorrel ", " Newt ", " 12 "})
        EXPECT_NE(text.find(name), text.npos) << text;
}

} // namespace

} // namespace Quillmere
