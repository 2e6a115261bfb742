/*
 * Pins the exact wording of three dialogue labels, one of them built around a speaker's name.
 */
#include "game/dialogue/rules/DialogLabels.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(DialogLabels, AreWorded)
{
    EXPECT_EQ(KeywordMenu::FarewellLabel(), "Farewell");
    EXPECT_EQ(KeywordPrompt::PromptFor("Brother Marc"), "Brother Marc was asked about:");
    EXPECT_EQ(PartyMemberPicker::CancelLabel(), "Cancel");
}
