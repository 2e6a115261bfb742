/*
 * Checks the wording that GameFilesText::Problems builds from the states of three game files.
 * Complaints come in the order of the array and are joined by a space, each with its own advice.
 */
#include "game/content/setup/GameFilesText.hpp"

#include "game/content/names/GameFilesCheck.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(GameFilesText, SaysWhatIsWrongAndWhatToDo)
{
    using enum GameFileState;
    // With all three missing, one sentence replaces three complaints. A missing VELMARK.001 gets
    // no hint about its folder, since that hint names VELMARK.001 itself as the landmark.
    const struct {
        GameFileState archive, sounds, start;
        bool isInPlace;
        const char* text;
    } cases[] = {
        {Missing, Missing, Missing, true, "No game files here."},
        {Ok, Ok, Missing, true,
         "STARTUP.GAM is missing. It sits in the same folder as VELMARK.001 in your game. Copy it over too, then "
         "choose again."},
        {Missing, Ok, Ok, true, "VELMARK.001 is missing."},
        {Damaged, Ok, Ok, true,
         "VELMARK.001 is cut short: your copy is damaged. Reinstall or download the game again from GOG."},
        {Ok, Empty, Missing, false,
         "ZAZ.IR is empty. Copy it again. STARTUP.GAM is missing. It sits in the same folder as VELMARK.001 in your "
         "game. Copy it over too, then choose again."},
    };
    for (const auto& c : cases)
        EXPECT_EQ(GameFilesText::Problems(
                      {{{"VELMARK.001", c.archive}, {"ZAZ.IR", c.sounds}, {"STARTUP.GAM", c.start}}}, c.isInPlace),
                  c.text);
}
