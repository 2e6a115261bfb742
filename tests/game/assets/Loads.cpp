#include "engine/base/Errors.hpp"
#include "engine/base/Files.hpp"
#include "game/assets/AddressableResourceProviderService.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/assets/OrvResourceLocator.hpp"
#include "game/assets/OrvResourceProvider.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/ResourceManagementInitializer.hpp"
#include "game/records/BackgroundImage.hpp"
#include "game/records/ChapterData.hpp"
#include "game/records/ColorRemapTable.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/creatures/CombatAffinityTables.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"
#include "game/records/dialogue/DialogStyleTable.hpp"
#include "sample/writer/Archive.hpp"
#include "sample/writer/Dialogs.hpp"
#include "sample/writer/Palettes.hpp"
#include "sample/writer/Pictures.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>

using namespace Quillmere;

namespace {
constexpr Color Red = Color::FromRgb(255, 0, 0), Blue = Color::FromRgb(0, 0, 255);

// All pens get one colour, so a pixel shows which palette it was coloured by.
Data PaletteOf(Color color)
{
    Sample::Palette palette;
    palette.fill(color);
    return Sample::EncodePalette(palette);
}

Data Talk(std::string text)
{
    return Sample::EncodeDialog({.Entries = {{.Text = std::move(text)}}});
}

/// A copy of the old game with three pictures in a set, whose pens are 0, 20 and 120, and one for the whole screen.
class Loads : public testing::Test, public TestLoop {
protected:
    Loads()
    {
        std::vector<Sample::SetPicture> set;
        // The order in the set makes these pens the pictures #0, #1 and #2.
        for (const Sample::Pen pen : {0, 20, 120})
            set.push_back({.picture = Sample::Picture(2, 2, pen)});
        WriteFile(folder / "VELMARK.001", Sample::EncodeArchive({{"CAT.BMX", Sample::EncodeImageSet(set)},
                                                                 {"CAT.PAL", PaletteOf(Red)},
                                                                 {"DIAL_Z01.DDX", Talk("<hi/>Soup!")},
                                                                 {"HOUSE.PAL", PaletteOf(Blue)}}));
        WriteFile(folder / "house.scx", Sample::EncodeScreen(Sample::Picture(320, 200, 0)));
        // The name is that of a screen but the content isn't, so it can be located and then fails
        // to be extracted.
        WriteFile(folder / "BROKEN.SCX", "no picture");
        // The initializer is given only the assets, so the game path has to be set before it runs.
        OrvResourceSettings::SetGamePath(Path(folder).string());
        ResourceManagementInitializer::InitializeResourceManagement(assets);
    }

    /// The first pixel of a picture.
    std::optional<Pixel> PixelOf(std::string_view key) const
    {
        const auto sprite = assets.Load<const Sprite>(key).Result();
        return sprite ? std::optional(sprite->texture->Pixels().pixels[0]) : std::nullopt;
    }

    bool IsLogged(std::string_view part) const { return log.Text().find(part) != std::string::npos; }

    TestFolder folder;
    // Listens before the constructor's body runs, and so catches the lines of the installation
    // too.
    LogLines log;
    Assets assets;
};

} // namespace

TEST_F(Loads, KeysLeadToFilesAndToPicturesInThem)
{
    // The name is the file as it is stored, the id is the key in its one proper form. Case and the
    // endings .bmp and .scr make no difference, and the #2 behind the palette is dropped.
    const struct {
        std::string_view key, name, id;
    } found[] = {
        {"cat.bmp#1", "CAT.BMX", "CAT.BMX#1"},
        {"CAT.BMX#1@HOUSE.PAL#2", "CAT.BMX", "CAT.BMX#1@HOUSE.PAL"},
        {"House.Scr", "HOUSE.SCX", "HOUSE.SCX"}, // a loose file
        {"dialstyl.dat", "DIALSTYL.DAT", "DIALSTYL.DAT"},
    };
    for (const auto& c : found) {
        SCOPED_TRACE(c.key);
        const auto location = assets.Locate(c.key);
        ASSERT_TRUE(location);
        EXPECT_EQ(location->key, c.name);
        EXPECT_EQ(location->id, c.id);
    }
    for (const std::string_view key : {"DOG.BMX", "Enhanced/Sky/moon_1", "CAT.BMX@HOUSE.PAL", ""})
        EXPECT_FALSE(assets.Locate(key)) << key;
}

TEST_F(Loads, APictureTakesSharedPensFromTheScreenAroundIt)
{
    constexpr Pixel red{255, 0, 0, 255}, blue{0, 0, 255, 255};
    // Pen 0 is a hole in a picture of a set: it has the red of CAT.PAL but an alpha of 0.
    EXPECT_EQ(PixelOf("CAT.BMX#0"), (Pixel{255, 0, 0, 0}));
    EXPECT_EQ(PixelOf("CAT.BMX#2"), red);
    // Pen 20 keeps the colour of CAT.PAL even inside another screen, while pen 120 is shared and
    // takes the blue of HOUSE.PAL.
    EXPECT_EQ(PixelOf("CAT.BMX#1@HOUSE.PAL"), red);
    EXPECT_EQ(PixelOf("CAT.BMX#2@HOUSE.PAL"), blue);
    EXPECT_EQ(PixelOf("HOUSE.SCX"), blue); // a whole screen has no holes
}

TEST_F(Loads, EmphasisInDialoguesIsOneCharacter)
{
    const auto dialog = assets.Load<const Dialog>("DIAL_Z01.DDX").Result();
    ASSERT_TRUE(dialog);
    // The five characters of the tag come back as one from Unicode's private use area, which can't
    // be mistaken for a letter.
    EXPECT_EQ(dialog->Entries.at(0).Text, "\uE001Soup!");
}

TEST_F(Loads, WhoeverAsksAgainGetsTheSameThing)
{
    const auto set = assets.Load<const ImageSet>("CAT.BMX").Result();
    const auto image = assets.Load<const BmImage>("CAT.BMX#1").Result();
    // The picture is the very one inside the set and no copy of it.
    EXPECT_EQ(image.get(), &set->Images[1]);
    const auto sprite = assets.Load<const Sprite>("CAT.BMX#1").Result();
    EXPECT_EQ(sprite, assets.Load<const Sprite>("cat.bmx#1").Result());
    EXPECT_TRUE(assets.Load<const IndexedTexture>("CAT.BMX#1").Result()->IsIndexed);

    std::static_pointer_cast<OrvResourceProvider>(assets.providers[0])->ClearCaches();
    // The first sprite is still held here, so its address can't be given out again and a newly
    // made one must differ.
    EXPECT_NE(sprite, assets.Load<const Sprite>("CAT.BMX#1").Result());
}

TEST_F(Loads, OldPicturesThatNobodyHoldsGo)
{
    // Each host number makes another key, and so another sprite of the same picture, which fills
    // the cache without more files.
    const auto load = [&](int host) { // palettes that aren't there change nothing
        return assets.Load<const Sprite>(fmt::format("CAT.BMX#0@{}.PAL", host)).Result();
    };
    const auto held = load(0);
    const std::weak_ptr<const Sprite> dropped = load(1);
    EXPECT_EQ(load(1), dropped.lock()) << "one of the newest";
    // These 68 newer sprites push out number 1, which only the cache held. Number 0 is older
    // still, but the test holds it, so asking again must find the same object.
    for (int i = 2; i < 70; i++)
        load(i);
    EXPECT_TRUE(dropped.expired());
    EXPECT_EQ(load(0), held);
}

TEST_F(Loads, WhatCannotBeMadeIsInTheLog)
{
    // The error is what the asker gets, the line a part of what the log says. A malformed index
    // and an unfit extension reach the asker with their own message, while the other failures end
    // as "not found".
    const struct {
        std::string_view key, error, line;
    } cases[] = {
        {"CAT.BMX#3", "Resource CAT.BMX#3 of type Sprite not found.",
         "Sub-resource #3 is out of range for 'CAT.BMX#3'"},
        {"CAT.BMX#x", "Invalid sub-resource index in path: CAT.BMX#x", "Error in Provide method"},
        {"CAT.BMX", "Resource CAT.BMX of type Sprite not found.", "Failed to convert resource 'CAT.BMX' to Sprite"},
        {"HOUSE.SCX#0", "Resource HOUSE.SCX#0 of type Sprite not found.", "does not support sub-resources"},
        {"HOUSE.PAL", "Unsupported file extension: .PAL", "Error in Provide method"},
        {"BROKEN.SCX", "Resource BROKEN.SCX of type Sprite not found.", "Failed to extract resource 'BROKEN.SCX'"},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.key);
        EXPECT_EQ(TextOf(assets.Load<const Sprite>(c.key).Error()), c.error);
        EXPECT_TRUE(IsLogged(c.line)) << log.Text();
    }
}

TEST_F(Loads, AreInstalledOnce)
{
    EXPECT_TRUE(IsLogged("Create and add new provider"));
    // The fixture has installed them already, so a second call may add neither a provider nor a
    // locator.
    ResourceManagementInitializer::InitializeResourceManagement(assets);
    EXPECT_EQ(assets.providers.size(), 1u);
    EXPECT_EQ(assets.locators.size(), 1u);
}

TEST_F(Loads, LiveAsLongAsSomebodyHoldsThem)
{
    AddressableResourceProviderService service(assets);
    auto cat = service.Load<const Sprite>("CAT.BMX#1");
    // The cache would keep the sprite alive, so it is emptied first. After that cat has to be the
    // last holder, which also shows that the service keeps nothing itself.
    std::static_pointer_cast<OrvResourceProvider>(assets.providers[0])->ClearCaches();
    const std::weak_ptr<const Sprite> watched = cat;
    EXPECT_FALSE(watched.expired());
    cat = nullptr;
    EXPECT_TRUE(watched.expired());

    // The level follows the trouble: an index past the three pictures of an existing set is an
    // error, a picture that can't be located is a warning, and a missing CS1.DAT is worth only a
    // debug line.
    EXPECT_FALSE(service.Load<const Sprite>("CAT.BMX#7"));
    EXPECT_TRUE(
        IsLogged("Error Quillmere.AddressableResourceProviderService: Failed to load asset with key: CAT.BMX#7."));
    EXPECT_FALSE(service.Load<const Sprite>("DOG.BMX#1"));
    EXPECT_TRUE(IsLogged("Warning Quillmere.AddressableResourceProviderService: No resource at key: DOG.BMX#1"));
    EXPECT_FALSE(service.Load<const ColorRemapTable>("CS1.DAT"));
    EXPECT_TRUE(IsLogged("Debug Quillmere.AddressableResourceProviderService: No resource at key: CS1.DAT"));
    EXPECT_TRUE(service.Contains<Sprite>("CAT.BMX#1"));
    EXPECT_FALSE(service.Contains<Sprite>("DOG.BMX#1"));
}

TEST_F(Loads, ShareWhatIsDecoded)
{
    AddressableResourceProviderService service(assets);
    // Pointers are compared, so the two loads have to give one object and not two equal ones.
    EXPECT_EQ(service.Load<const Sprite>("CAT.BMX#1"), service.Load<const Sprite>("CAT.BMX#1"));
}

TEST_F(Loads, TablesThatComeWithTheGame)
{
    // The fixture puts none of these four into its folder or archive, so they must be found
    // without the game's own files. The last key is in small letters, which makes no difference
    // here either.
    EXPECT_EQ(assets.Load<const DialogStyleTable>("DIALSTYL.DAT").Result()->Frame.Width, 1600);
    EXPECT_EQ(assets.Load<const ChapterCatalog>("CHAPTERS.DAT").Result()->Chapters.size(), 9U);
    EXPECT_EQ(assets.Load<const CombatAffinityTables>("AFFINITY.DAT").Result()->Creatures.size(), 64U);
    EXPECT_EQ(assets.Load<const CreatureAnimationRules>("creatani.dat").Result()->Animations.size(), 7U);
}
