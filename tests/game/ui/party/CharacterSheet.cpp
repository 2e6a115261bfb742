/*
 * Checks the figures and words of the character sheet without starting a game: where each skill's
 * row stands, how far its bar is filled, and how values and illnesses are written.
 */
#include "game/ui/party/CharacterSheet.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(CharacterSheetRow, StandsInTwoColumnsOfSix)
{
    using namespace CharacterSheetRow;
    EXPECT_EQ(RowY(4), 522);
    EXPECT_EQ(RowY(10), 522);
    EXPECT_EQ(RowY(15), 1002);
    EXPECT_EQ(ColumnX(9), 150);
    EXPECT_EQ(ColumnX(10), 735);
    // Five units a point: 40 makes 200, from 535 to 735.
    EXPECT_EQ(BarFillClip(5, 40), (Extent{535, 735}));
    EXPECT_EQ(BarFillClip(12, 40), (Extent{800, 1000}));
    EXPECT_EQ(BarFillClip(12, -5), (Extent{800, 800}));
}

TEST(CharacterSheetRow, SaysHowGoodACharacterIs)
{
    EXPECT_EQ(CharacterSheetRow::ValueText(0, 50), "N/A");
    EXPECT_EQ(CharacterSheetRow::ValueText(40, 7), "  7%");
    EXPECT_EQ(CharacterSheetRow::ValueText(40, 130), "100%");
    EXPECT_EQ(CharacterSheetLayout::ConditionText("Sick", 20), "Sick (20%)");
}
