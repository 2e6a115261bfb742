#include "game/options/GameOptions.hpp"

#include "engine/base/Files.hpp"
#include "engine/platform/PreferenceStore.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "tests/support/TestFolder.hpp"

#include <boost/describe/enumerators.hpp>
#include <boost/mp11.hpp>
#include <gtest/gtest.h>

namespace Quillmere::GameOptions {

TEST(GameOptions, AFreshDeviceShowsTheOldGame)
{
    EXPECT_FALSE(Enhanced());
    boost::mp11::mp_for_each<boost::describe::describe_enumerators<EnhancedFeature>>([](auto feature) {
        EXPECT_TRUE(GetFeature(feature.value)) << feature.name;
        EXPECT_FALSE(IsOn(feature.value)) << feature.name;
    });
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
    SetMusicVolume(0.5f);
    SetMusicVolume(std::nanf(""));
    EXPECT_EQ(MusicVolume(), 0.5f);
    SetCombatSpeed(3);
    EXPECT_EQ(PreferenceStore(folder / "options.json").Int("combat speed"), 3);
}

TEST(GameOptions, AFullDiskStopsNobody)
{
    const TestFolder folder;
    DeviceSettings() = PreferenceStore(folder / "options.json");
    std::filesystem::create_directories(folder / "options.json" / "in the way");
    SetCombatSpeed(3);
    EXPECT_EQ(CombatSpeed(), 3);
}

TEST(GameOptions, WhatIsSetHoldsOverARestart)
{
    const TestFolder folder;
    const Path file = folder / "options.json";
    const auto restart = [&] { DeviceSettings() = PreferenceStore(file); };
    restart();
    SetEnhanced(true);
    SetFeature(EnhancedFeature::Sky, false);
    SetShadows(ShadowMode::Blobs);
    SetNorthUpMap(false);
    SetCombatSpeed(3);
    SetMusicVolume(1.5f);
    SetSoundVolume(-0.2f);
    SetRestoreShopBuybackBug(true);
    SetCheckForUpdates(false);
    OrvResourceSettings::SetForNextStart({"/old game", true, "/mine"});
    EXPECT_EQ(OrvResourceSettings::GamePath(), "");

    restart();
    OrvResourceSettings::ApplyPending();
    EXPECT_EQ(OrvResourceSettings::GamePath(), "/old game");
    EXPECT_TRUE(IsOn(EnhancedFeature::Lighting));
    EXPECT_FALSE(IsOn(EnhancedFeature::Sky));
    EXPECT_EQ(ShadowsShown(), ShadowMode::Blobs);
    EXPECT_FALSE(NorthUpMap());
    EXPECT_DOUBLE_EQ(ArenaFramesPerSecond(), 33.333333333333336);
    EXPECT_EQ(MusicVolume(), 1);
    EXPECT_EQ(SoundVolume(), 0);
    EXPECT_TRUE(RestoreShopBuybackBug());
    EXPECT_FALSE(CheckForUpdates());
}

TEST(GameOptions, ValuesThatNobodyOffersReadAsTheDefault)
{
    for (const int shadows : {-1, 3}) {
        Store("enhanced shadows", shadows);
        EXPECT_EQ(Shadows(), DefaultShadows);
    }
    Store("combat speed", 7);
    EXPECT_EQ(CombatSpeed(), 1);
    Store("check for updates", 2);
    EXPECT_FALSE(CheckForUpdates());
    Store("enhanced", 1);
    Store("enhanced Sky", 2);
    EXPECT_FALSE(IsOn(EnhancedFeature::Sky));
}

TEST(GameOptions, TheOldGamesFilesTurnTheMapUntilThePlayerChooses)
{
    const TestFolder game;
    WriteFile(game / "RESOURCE.CFG", "nonrotatingmap = 0");
    OrvResourceSettings::SetGamePath(Path(game).string());
    EXPECT_FALSE(NorthUpMap());
    SetNorthUpMap(true);
    EXPECT_TRUE(NorthUpMap());
}

} // namespace Quillmere::GameOptions
