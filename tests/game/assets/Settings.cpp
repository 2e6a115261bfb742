/*
 * Tests the rules for old file names and built-in addresses, the reading of the old configuration,
 * and the settings that hold the game's folders. Changes to those folders are set aside and take
 * effect only when they are applied, so that a running game keeps the folders it began with. The
 * tests of the settings work on shared state, and their order of calls matters.
 */
#include "engine/base/Files.hpp"
#include "engine/platform/PreferenceStore.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/ResourceFilename.hpp"
#include "game/records/rules/ResourceConfig.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(ResourceFilename, OldEndingsOfPictures)
{
    using ResourceFilename::NormalizeImageExtension;
    EXPECT_EQ(NormalizeImageExtension("A.SCR"), "A.SCX");
    EXPECT_EQ(NormalizeImageExtension("a.bmp"), "a.bmx");
    // Only the last letter is exchanged, and it keeps its case. An ending counts only at the very
    // end and after a dot, as the next two lines show.
    EXPECT_EQ(NormalizeImageExtension("A.Bmp"), "A.Bmx");
    EXPECT_EQ(NormalizeImageExtension("A.BMP.TXT"), "A.BMP.TXT");
    EXPECT_EQ(NormalizeImageExtension("scr"), "scr");
}

TEST(ResourceFilename, BuiltInAddresses)
{
    using ResourceFilename::IsBuiltInAddress;
    EXPECT_TRUE(IsBuiltInAddress("Enhanced/Sky/moon_1"));
    // A dot in a folder's name is no ending, and neither is a dot with nothing after it. What
    // makes an address is a slash, no ending and no # for a picture's number.
    EXPECT_TRUE(IsBuiltInAddress("v1.2/moon."));
    EXPECT_FALSE(IsBuiltInAddress("Enhanced/Sky/moon_1.png"));
    EXPECT_FALSE(IsBuiltInAddress("Enhanced/Sky/moon#1"));
    EXPECT_FALSE(IsBuiltInAddress("CAST"));
}

TEST(ResourceConfig, ReadsItsWordsAndSkipsOthers)
{
    // Gives a word of the wanted length, since only its length decides: 28 letters are too few, 29
    // are enough and 60 are too many.
    const auto knock = [](std::size_t letters) {
        return ResourceConfig::Parse("KnockKnock = " + std::string(letters, 'x')).KnockKnock;
    };
    EXPECT_FALSE(knock(28));
    EXPECT_TRUE(knock(29));
    EXPECT_FALSE(knock(60));
    // Letters outside ASCII belong to the word as well, though each takes two bytes in UTF-8.
    EXPECT_TRUE(ResourceConfig::Parse("KnockKnock = ééééééééééééééééééééééééééééé").KnockKnock);

    // A semicolon doesn't hide the rest of its line. It is skipped like the unknown word after it,
    // and the setting behind them still counts, in capitals too.
    EXPECT_EQ(ResourceConfig::Parse("; sound NONROTATINGMAP = 1\nbookmarkverify = off"),
              (ResourceConfig{.BookmarkVerify = false, .NonRotatingMap = true}));
    // Both stand on one line, and the later one wins.
    EXPECT_EQ(ResourceConfig::Parse("nonrotatingmap = 1 nonrotatingmap = 0"),
              (ResourceConfig{.NonRotatingMap = false}));
    // A name without a value leaves the setting as if it hadn't been mentioned.
    EXPECT_EQ(ResourceConfig::Parse("bookmarkverify ="), ResourceConfig{});
}

class ResourceSettings : public testing::Test, public TestLoop {};

TEST_F(ResourceSettings, AChangeWaitsForTheNextStart)
{
    using namespace OrvResourceSettings;
    SetGamePath("/old");
    const Folders now = NextStart(), next = {"/new", true, "/mine"};
    EXPECT_EQ(now, (Folders{"/old", false, ""}));

    // From here the two answers differ: NextStart tells what is planned, GamePath what is in use.
    SetForNextStart(next);
    EXPECT_EQ(NextStart(), next);
    EXPECT_EQ(GamePath(), "/old");

    SetForNextStart(now); // thought better of it
    EXPECT_EQ(NextStart(), now);

    SetForNextStart(next);
    ApplyPending();
    EXPECT_EQ(GamePath(), "/new");
    EXPECT_TRUE(OverrideEnabled());
    EXPECT_EQ(OverridePath(), "/mine");

    // Applying again must not bring back "/new": a change that has been applied is used up.
    SetGamePath("/newer");
    ApplyPending();
    EXPECT_EQ(GamePath(), "/newer");
}

TEST_F(ResourceSettings, AFolderMayHaveAnOldName)
{
    const TestFolder folder;
    DeviceSettings() = PreferenceStore(folder / "options.json");
    // The byte E8 is è in Latin-1 but not valid UTF-8 in this place, so it has to survive being
    // written to JSON.
    const std::string path = "/games/Spi\xE8le";
    OrvResourceSettings::SetGamePath(path);
    // A new store on the same file forgets what was held in memory, so the path below must come
    // from the disk.
    DeviceSettings() = PreferenceStore(folder / "options.json");
    EXPECT_EQ(OrvResourceSettings::GamePath(), path);
}

TEST_F(ResourceSettings, OnlyOneIsOn)
{
    EXPECT_EQ(OrvResourceSettings::Language(), "en");
    // The switch is stored as a number, and 2 doesn't count as on.
    DeviceSettings().Set(OrvResourceSettings::EnableOverridesKey, 2);
    EXPECT_FALSE(OrvResourceSettings::OverrideEnabled());
}

TEST_F(ResourceSettings, TheOldConfigurationIsReadOnce)
{
    const TestFolder folder;
    std::filesystem::create_directories(folder / "__support" / "save");
    WriteFile(folder / "__support" / "save" / "resource.cfg", "nonrotatingmap = 1");
    OrvResourceSettings::SetGamePath(Path(folder).string());
    EXPECT_EQ(OrvResourceSettings::Config().NonRotatingMap, true);

    // The folder is gone from the settings, but what was read from its file stays in force.
    OrvResourceSettings::SetGamePath("");
    EXPECT_EQ(OrvResourceSettings::Config().NonRotatingMap, true);
}
