/*
 * Puts a picture and an empty dialog into a temporary mod folder and asks a ResourceSet for them
 * by the names the game uses. The mod is made active before the resources are set up, and the set
 * then reads through a provider over the same Assets.
 */
#include "game/cutscenes/state/ResourceSet.hpp"

#include "engine/assets/Assets.hpp"
#include "engine/base/Files.hpp"
#include "game/assets/AddressableResourceProviderService.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/ResourceManagementInitializer.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/TestFolder.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

TEST(ResourceSet, HasWhatOnlyAModHas)
{
    const TestFolder folder;
    Assets assets;
    const auto make = [&](const std::string& name) {
        const Path file = folder / "mod" / name;
        std::filesystem::create_directories(file.parent_path());
        return file;
    };
    // Folder and file turn into a key: BMX/OWN/0.png is asked for as OWN.BMX#0, and
    // DDX/DIAL_Z77.json as DIAL_Z77.DDX.
    WriteFile(make("BMX/OWN/0.png"), std::span<const std::byte>(EncodePng({8, 8, std::vector<Pixel>(64)})));
    WriteFile(make("DDX/DIAL_Z77.json"), std::string_view("{}"));
    OrvResourceSettings::SetGamePath(SampleGame().string());
    // The game path and the active mod are shared settings, so both are in place before the
    // initialising call below.
    ModLayers::Current().Mods.Active.push_back({.Folder = folder / "mod"});
    ResourceManagementInitializer::InitializeResourceManagement(assets);
    ResourceSet scene(std::make_shared<AddressableResourceProviderService>(assets));
    EXPECT_TRUE(scene.Get<IndexedTexture>("OWN.BMX#0"));
    EXPECT_TRUE(scene.Get<Dialog>("DIAL_Z77.DDX"));
    // A name that neither the game nor the mod has gives nothing back, which shows that the two
    // finds above are real.
    EXPECT_FALSE(scene.Get<Dialog>("DIAL_Z78.DDX"));
}
