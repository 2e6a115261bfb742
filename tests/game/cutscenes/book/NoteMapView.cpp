/*
 * Pins the top left corner of the party's marker on the drawn map for two world positions.
 */
#include "game/cutscenes/book/NoteMapView.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(NoteMapView, MarksTheParty)
{
    EXPECT_EQ(NoteMapView::MarkerTopLeft(640000 + 2295 * 10, 640000 + 2346 * 20), (NoteMapView::Corner{148, 167}));
    // Less than one whole step of 2295 or 2346 from 640000 does not move the marker; above, ten
    // steps add 10 to 138 and twenty take 20 from 187.
    EXPECT_EQ(NoteMapView::MarkerTopLeft(640000 - 2294, 640000 + 2345), (NoteMapView::Corner{138, 187}));
}
