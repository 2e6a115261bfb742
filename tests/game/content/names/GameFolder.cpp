/*
 * Checks how game files are found in a folder and graded, down to the entries of the archive. The
 * archives are built from raw bytes, since a few headers are enough to show where a walk must
 * stop.
 */
#include "game/content/names/GameFolder.hpp"

#include "engine/base/Files.hpp"
#include "game/content/names/GameFilesCheck.hpp"
#include "tests/support/Bytes.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;
using enum GameFileState;

TEST(GameFolder, FindsFilesWhateverTheirLetterCase)
{
    const TestFolder folder;
    WriteFile(folder / "Zaz.ir", "");
    std::filesystem::create_directories(folder / "__support/save/STARTUP.GAM");
    WriteFile(folder / "__support/save/resource.cfg", "");
    EXPECT_EQ(GameFolder::Find(folder, "ZAZ.IR"), folder / "Zaz.ir");
    EXPECT_EQ(GameFolder::Find(folder, "old/ZAZ.IR"), folder / "Zaz.ir"); // only the last part counts
    EXPECT_EQ(GameFolder::Find(folder, "RESOURCE.CFG"), std::nullopt);
    EXPECT_EQ(GameFolder::Find(folder, "__support"), std::nullopt); // a folder is no file
    EXPECT_EQ(GameFolder::Find("", "ZAZ.IR"), std::nullopt);

    EXPECT_EQ(GameFolder::FindResourceConfig(folder), folder / "__support/save/resource.cfg");
    // A config at the top of the folder takes precedence over the one in the support folder.
    WriteFile(folder / "RESOURCE.CFG", "");
    EXPECT_EQ(GameFolder::FindResourceConfig(folder), folder / "RESOURCE.CFG");
}

TEST(GameFilesCheck, GradesEachFileOfACopy)
{
    const TestFolder folder;
    EXPECT_EQ(GameFilesCheck::Check(folder / "nowhere").Problems(),
              (std::vector<std::string>{"VELMARK.001", "ZAZ.IR", "STARTUP.GAM"}));

    // Seventeen zero bytes are one header with a length of zero, the smallest archive used here
    // that counts as intact.
    WriteFile(folder / "velmark.001", Data(17));
    WriteFile(folder / "zaz.ir", "");
    WriteFile(folder / "startup.gam", "x");
    const GameFilesReport report = GameFilesCheck::Check(folder);
    EXPECT_EQ(report, (GameFilesReport{{{"VELMARK.001", Ok}, {"ZAZ.IR", Empty}, {"STARTUP.GAM", Ok}}}));
    EXPECT_FALSE(report.AllOk());
    EXPECT_EQ(report.Problems(), std::vector<std::string>{"ZAZ.IR"});

    EXPECT_EQ(GameFilesCheck::StateOf("ZAZ.IR", folder / "gone"), Damaged);
}

TEST(GameFilesCheck, WalksTheArchiveToItsVeryEnd)
{
    // Builds one entry of a 17-byte header and the held bytes after it, with the claimed length in
    // byte 13.
    const auto state = [](std::size_t claimed, std::size_t held) {
        Data archive(17 + held);
        archive[13] = static_cast<std::byte>(claimed);
        Stream stream(archive);
        return GameFilesCheck::ArchiveIsIntact(stream);
    };
    EXPECT_TRUE(state(3, 3));
    EXPECT_FALSE(state(4, 3));
    // One to sixteen bytes left over are too few for another header.
    for (std::size_t stray = 1; stray < 17; stray++)
        EXPECT_FALSE(state(3, 3 + stray)) << stray;
    EXPECT_TRUE(state(3, 3 + 17)); // an empty entry

    const TestFolder folder; // a file of 5 GB that takes no room on the disk: many millions of empty entries
    WriteFile(folder / "VELMARK.001", "");
    // The size is 5368709120 bytes, or 315806418 headers of 17 and 14 bytes over, so even a full
    // walk ends inside a header.
    std::filesystem::resize_file(folder / "VELMARK.001", std::uintmax_t{5} << 30);
    EXPECT_EQ(GameFilesCheck::StateOf("VELMARK.001", folder / "VELMARK.001"), Damaged);

    // The length is all ones, and whether it reads as huge or negative, the walk has to stop.
    Data endless(17, std::byte{0xFF});
    Stream stream(endless);
    EXPECT_FALSE(GameFilesCheck::ArchiveIsIntact(stream));
}
