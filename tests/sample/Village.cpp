#include "sample/village/VillageScreen.hpp"
#include "tests/support/Pictures.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(Village, LooksAsItDid)
{
    // Small, so that another grain of the art makes no difference.
    ExpectPicture(Scaled(Sample::DrawVillageScreen(Sample::Hour::Day, true), 400, 300), "village", 0.03);
}

TEST(Village, FightsWithMarksOnTheGround)
{
    ExpectPicture(Scaled(Sample::DrawVillageFight(), 980, 404), "fight", 0.03);
}
