/*
 * Checks the options' defaults, their limits and how they last. Options read and write through
 * DeviceSettings(), which the tests replace with a PreferenceStore on a file in a TestFolder;
 * assigning a new store on the same file stands for a restart.
 */
#include "game/options/GameOptions.hpp"

#include "engine/base/Files.hpp"
#include "engine/platform/PreferenceStore.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

namespace Quillmere::GameOptions {

TEST(GameOptions, AFreshDeviceShowsTheOldGame)
{
    EXPECT_FALSE(Enhanced());
    EXPECT_TRUE(EnhancedFeature::Sky());
    // Sky is on by itself, but a feature counts only while Enhanced is on too.
    EXPECT_FALSE(IsOn(EnhancedFeature::Sky));
    EXPECT_EQ(ShadowsShown(), ShadowMode::Off);
    EXPECT_TRUE(NorthUpMap());
    EXPECT_EQ(CombatSpeed(), 1);
    EXPECT_DOUBLE_EQ(ArenaFramesPerSecond(), 16.666666666666668);
    EXPECT_EQ(MusicVolume(), 1);
    EXPECT_EQ(SoundVolume(), 1);
    EXPECT_FALSE(RestoreShopBuybackBug());
    EXPECT_TRUE(CheckForUpdates());
}

TEST(GameOptions, AVolumeThatIsNoNumberChangesNothing)
{
    const TestFolder folder;
    DeviceSettings() = PreferenceStore(folder / "options.json");
    MusicVolume.Set(0.5f);
    MusicVolume.Set(std::nanf(""));
    // NaN can't be brought into a range, so the earlier value stays.
    EXPECT_EQ(MusicVolume(), 0.5f);
    CombatSpeed.Set(3);
    // A second store on the same file sees the 3, so Set has written it already.
    EXPECT_EQ(PreferenceStore(folder / "options.json").Int("combat speed"), 3);
}

TEST(GameOptions, AFullDiskStopsNobody)
{
    const TestFolder folder;
    DeviceSettings() = PreferenceStore(folder / "options.json");
    // A folder with something in it takes the file's place, so saving fails; the value must still
    // hold in memory.
    std::filesystem::create_directories(folder / "options.json" / "in the way");
    CombatSpeed.Set(3);
    EXPECT_EQ(CombatSpeed(), 3);
}

TEST(GameOptions, WhatIsSetHoldsOverARestart)
{
    const TestFolder folder;
    const Path file = folder / "options.json";
    const auto restart = [&] { DeviceSettings() = PreferenceStore(file); };
    restart();
    Enhanced.Set(true);
    EnhancedFeature::Sky.Set(false);
    Shadows.Set(ShadowMode::Blobs);
    SetNorthUpMap(false);
    CombatSpeed.Set(3);
    MusicVolume.Set(1.5f);
    SoundVolume.Set(-0.2f);
    RestoreShopBuybackBug.Set(true);
    CheckForUpdates.Set(false);
    OrvResourceSettings::SetForNextStart({"/old game", true, "/mine"});
    // The new path waits in the settings until ApplyPending, so the running game keeps its own.
    EXPECT_EQ(OrvResourceSettings::GamePath(), "");

    restart();
    OrvResourceSettings::ApplyPending();
    EXPECT_EQ(OrvResourceSettings::GamePath(), "/old game");
    // Never set here: on by default once Enhanced is on.
    EXPECT_TRUE(IsOn(EnhancedFeature::Lighting));
    EXPECT_FALSE(IsOn(EnhancedFeature::Sky));
    EXPECT_EQ(ShadowsShown(), ShadowMode::Blobs);
    EXPECT_FALSE(NorthUpMap());
    // Speed 3 doubles the 16.67 frames of speed 1.
    EXPECT_DOUBLE_EQ(ArenaFramesPerSecond(), 33.333333333333336);
    // Volumes are held to 0 to 1, so 1.5 became 1 and -0.2 became 0.
    EXPECT_EQ(MusicVolume(), 1);
    EXPECT_EQ(SoundVolume(), 0);
    EXPECT_TRUE(RestoreShopBuybackBug());
    EXPECT_FALSE(CheckForUpdates());
}

TEST(GameOptions, ValuesThatNobodyOffersReadAsTheDefault)
{
    // The values just outside the range on either side.
    for (const int shadows : {-1, 3}) {
        Store("enhanced shadows", shadows);
        EXPECT_EQ(Shadows(), ShadowMode::Sun);
    }
    Store("combat speed", 7);
    EXPECT_EQ(CombatSpeed(), 1);
    Store("check for updates", 2);
    // Switches differ: 2 reads as off, although the default is on.
    EXPECT_FALSE(CheckForUpdates());
    // Needed so that the Sky check below depends on Sky's own value.
    Store("enhanced", 1);
    Store("enhanced Sky", 2);
    EXPECT_FALSE(IsOn(EnhancedFeature::Sky));
}

TEST(GameOptions, TheOldGamesFilesTurnTheMapUntilThePlayerChooses)
{
    const TestFolder game;
    // Without this file the map would have north up, as on a fresh device.
    WriteFile(game / "RESOURCE.CFG", "nonrotatingmap = 0");
    OrvResourceSettings::SetGamePath(Path(game).string());
    EXPECT_FALSE(NorthUpMap());
    // The player's choice now outweighs the file, which still says 0.
    SetNorthUpMap(true);
    EXPECT_TRUE(NorthUpMap());
}

} // namespace Quillmere::GameOptions
