#include "game/dialogue/rules/GermanCaseCodes.hpp"
#include "game/dialogue/rules/TextVariableResolver.hpp"
#include "game/text/UiStrings.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

namespace {

DialogSlotTable Slots(const std::string& creature)
{
    DialogSlotTable slots;
    slots.Names = {"Sorrel", creature, "12"};
    slots.Kinds[0] = 2;
    slots.Kinds[1] = DialogSlotTable::CreatureActor;
    slots.Nouns[1] = GermanCaseCodes::CreatureNoun(5);
    return slots;
}

TEST(DialogTexts, EnglishNamesFitTheirSentence)
{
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

} // namespace

} // namespace Quillmere
