/*
 * Plants a table of slips in the sample's sources, makes one game of the result, writes it to a
 * folder and reads the faults that the checker finds there. All slips share that one game, so a
 * single run of the checker has to tell them apart. The test holds in both directions: each slip
 * must bring up its own fault once, and no fault may be left that the table doesn't account for.
 */
#include "engine/base/Files.hpp"
#include "sample/writer/Check.hpp"
#include "sample/writer/GameFiles.hpp"
#include "sample/writer/SourceFolder.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using namespace Quillmere::Sample;

namespace {

/// A slip of the pen in a source, and what becomes of it.
struct Slip {
    const char* file;
    // Has to occur in the file; where it occurs more than once, the first place is changed.
    const char* right;
    // May be empty, which takes the passage out; with its line break in the passage, as in "
    // spells 4 5\n", the whole line goes.
    const char* wrong;
    const char* fault; // or a part of it
};

// A new slip must still let the game be made, and must neither hide the fault of another nor cause
// a second one. Slips for the same file are applied from top to bottom, so a later one searches a
// text that the earlier ones have already changed.
constexpr Slip Slips[] = {
    {"things/creatures.txt", "  spells 4 5\n", "",
     "STARTUP.GAM: enemy 0 of encounter 37 needs both spells and the skill to cast them"},
    {"things/effects.txt", "figure 4 300", "figure 60 300", "COMBAT.TBL: effect 7 has no figure"},
    {"things/items.txt", "  sound 62\n", "  sound 199\n", "OBJINFO.DAT: item 8 has the sound 199, which isn't there"},
    {"start/chapters.txt", "songs 1104 1105", "songs 1104 1999", "CHAPSONG.DAT: there is no song 1999"},
    {"start/containers.txt", "fog staff 95 worn", "cleaver 95 worn", "STARTUP.GAM: Anise can't hold the cleaver"},
    {"start/scenes.txt", "container 15 1,6", "container 15 2,7",
     "STARTUP.GAM: nothing is known of what GDS1F.DAT offers, 16"},
    {"world/larder-shapes.txt", "shape 1/182 ", "shape 1/180 ", "Z01.TBL: shape 182 must be an explosion"},
    {"world/triggers.txt", "does talk 2", "does talk 99", "T011114.DAT: in chapter 1 nothing defines Dial 99"},
    {"world/encounters.txt", "flees east 14,20", "flees east 14,30",
     "T022120.DAT: Comb 3: whoever flees can't stand at 14,30"},
    {"world/encounters.txt", "element Exit 3,12", "element Exit 3,1", "TRAPS.DAT: trap 7 is won at once"},
    {"things/items.txt", "swing 8 15", "thrust 8 15", "OBJINFO.DAT: item 33 hurts nobody"},
    {"world/definitions.txt", "scene 3\n", "scene 7\n", "DEF_BKGR.DAT: it leads to GDS7A.DAT, which isn't there"},
    {"talk/camp.txt", "goto 1300091\n  value 3 0 goto 1300084\n  goto 1300085", "goto 1300082",
     "dialogue 1300082 never ends"},
    {"talk/world.txt", "  | SOUP\n", "  | HOUR\n", "dialogue 1700001: nobody can solve this riddle"},
    {"talk/game.txt", "GiveItem ObjectId 92", "GiveItem ObjectId 192", " gives 192, which is no item"},
    {"talk/caraway.txt", "ObjectId 63", "ObjectId 62", "the story: nobody gets to its end from"},
    {"scenes/towns.txt", "spot 219 36 52 52", "spot 219 36 52 92", "GDS1A.DAT: spot 1 reaches out of the picture"},
    {"scenes/towns.txt", "plays 16", "plays 17", "GDS1F.DAT: G2.ADS has no script 17"},
    {"scenes/stories.txt", "PlaySound 90", "PlaySound 55", "INTRO.TTM: there is no sound 55 for PlaySound(55);"},
    {"scenes/commands.txt", "  ResetPalette\n", "", "G_MISC.TTM: no scene shows ResetPalette"},
    {"scenes/credits.txt", "Newt Bay", "Nettle Bay", "CRED.DAT: no name sparkles"},
    {"talk/towns.txt", "#The Mill and Forge#", "", "GDS1F.DAT: what is said of it names no sign"},
    {"scenes/books.txt", "picture 7 ", "picture 77 ", "C11.BOK: there is no picture 77"},
    {"screens/travel.txt", "image 50 a1 icon 10", "image 51 a1 icon 10", "REQ_MAIN.DAT: entry 50 is missing"},
};

TEST(SampleChecks, FindWhatIsWrittenWrong)
{
    Sources sources;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(SourceFolder())) {
        const Path& path = entry.path();
        // CMakeLists.txt has the ending of a source, so it has to be left out by its name.
        if ((path.extension() != ".txt" && path.extension() != ".map") || path.filename() == "CMakeLists.txt")
            continue;
        // Written with forward slashes on every platform, because it is compared with the files in
        // the table.
        const std::string name = path.lexically_relative(SourceFolder()).generic_string();
        std::string text = ReadText(path, 1 << 20);
        for (const Slip& slip : Slips) {
            if (name != slip.file)
                continue;
            const std::size_t at = text.find(slip.right);
            // Stops here when a source has been reworded and the passage is gone; replace() would
            // throw for such a position.
            ASSERT_NE(at, text.npos) << slip.right;
            text.replace(at, std::strlen(slip.right), slip.wrong);
        }
        sources.Read(text, name);
    }
    const TestFolder folder;
    MakeGame(sources).WriteTo(folder);
    const std::vector<std::string> faults = CheckFolder(folder).faults;
    for (const Slip& slip : Slips)
        EXPECT_EQ(
            std::ranges::count_if(faults, [&](const auto& fault) { return fault.find(slip.fault) != fault.npos; }), 1)
            << slip.fault;
    // Catches faults beyond those of the table, such as a slip that breaks a second thing.
    EXPECT_EQ(faults.size(), std::size(Slips)) << testing::PrintToString(faults);
}

} // namespace
