/*
 * Checks that a setting which could not be written at first is written when the ProgramRun ends.
 */
#include "game/core/ProgramRun.hpp"

#include "engine/platform/PreferenceStore.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

namespace Quillmere {

TEST(ProgramRun, WritesAtItsEndWhatADiskHasRefused)
{
    const TestFolder folder;
    const Folders folders = Folders::Under(folder);
    const Path file = folders.settings / "options.json";
    {
        const ProgramRun run(folders);
        const Path inTheWay = file.string() + ".tmp";
        // A folder with something in it, at the path of the temporary file, makes Flush fail. It
        // goes before the run does.
        std::filesystem::create_directories(inTheWay / "full disk");
        DeviceSettings().Set("combat speed", 2);
        EXPECT_FALSE(DeviceSettings().Flush());
        std::filesystem::remove_all(inTheWay);
    }
    EXPECT_EQ(PreferenceStore(file).Int("combat speed"), 2);
}

} // namespace Quillmere
