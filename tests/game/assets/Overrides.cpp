/*
 * Tests how files in the folders of mods and developers replace the resources of the old game. A
 * test writes such files below its own folder, names the folders that count as mods and calls
 * Start, which fills `assets`; what it then loads shows which file won, and `log` shows why
 * another was passed over. Settings and files that the start has to see must be in place before
 * Start. What is written afterwards checks that a later load looks at the files again. The list of
 * mods belongs to ModLayers and not to the fixture, and Start only adds to it.
 */
#include "engine/assets/Assets.hpp"
#include "engine/base/Files.hpp"
#include "game/assets/IndexedTexture.hpp"
#include "game/assets/OrvResourceSettings.hpp"
#include "game/assets/ResourceManagementInitializer.hpp"
#include "game/assets/overrides/BuiltInFiles.hpp"
#include "game/assets/overrides/HdFrame.hpp"
#include "game/assets/overrides/OverrideFiles.hpp"
#include "game/assets/overrides/OverrideResourceLocator.hpp"
#include "game/content/mods/ModLayers.hpp"
#include "game/records/ChapterData.hpp"
#include "game/records/FontResource.hpp"
#include "game/records/ImageSet.hpp"
#include "game/records/creatures/CreatureAnimationRules.hpp"
#include "game/records/creatures/CreaturePackage.hpp"
#include "game/records/dialogue/Dialog.hpp"
#include "game/records/dialogue/DialogStyleTable.hpp"
#include "game/records/rules/FightTables.hpp"
#include "game/records/saves/SaveGame.hpp"
#include "game/records/screens/UserInterface.hpp"
#include "game/records/world/ZoneFiles.hpp"
#include "game/resources/ExtractorFactory.hpp"
#include "game/resources/ResourceProviderFactory.hpp"
#include "tests/support/LogLines.hpp"
#include "tests/support/SampleGame.hpp"
#include "tests/support/TestFolder.hpp"
#include "tests/support/TestLoop.hpp"

#include <gtest/gtest.h>
#include <sys/stat.h>

using namespace Quillmere;

namespace {

// The folder is declared before the assets, so it is destroyed after them and outlives whatever
// still refers to its files.
class Overrides : public testing::Test, public TestLoop {
protected:
    /// A mod's file. The first mod is the strongest.
    void Write(const std::string& mod, const std::string& name, std::string_view text)
    {
        const Path file = folder / mod / name;
        std::filesystem::create_directories(file.parent_path());
        WriteFile(file, text);
    }
    void Paint(const std::string& mod, const std::string& name, int width, int height)
    {
        // The pixels keep their default value, because the tests tell pictures apart by their size
        // alone. The product is taken as int, which is ample here: the largest picture has 4000 *
        // 4000 = 16,000,000 pixels.
        const auto png = EncodePng({width, height, std::vector<Pixel>(static_cast<std::size_t>(width * height))});
        // The length goes along with the pointer, since a PNG contains zero bytes that would end a
        // plain C string.
        Write(mod, name, {reinterpret_cast<const char*>(png.data()), png.size()});
    }
    // Takes the names of mod folders, strongest first, and appends them in that order. A second
    // call in the same test would add to the mods of the first one, so such a test has to clear
    // the list before.
    void Start(const std::vector<std::string>& mods)
    {
        OrvResourceSettings::SetGamePath(SampleGame().string());
        for (const std::string& mod : mods)
            ModLayers::Current().Mods.Active.push_back({.Folder = folder / mod});
        ResourceManagementInitializer::InitializeResourceManagement(assets);
    }

    TestFolder folder;
    Assets assets;
    LogLines log;
};

} // namespace

TEST_F(Overrides, AreFoundWhateverTheirLetters)
{
    // Each case has the key, the type that is asked for and the first file name that is tried; an
    // empty name means that the key maps to no file. The type matters as much as the key. In the
    // fourth case the old ending .bmp leads to the folder BMX, the number after # becomes the
    // file's name, and the palette after @ plays no part.
    const std::tuple<std::string_view, const TypeInfo*, std::string_view> cases[] = {
        {"TITLE.SCX", &TypeOf<Sprite>(), "SCX/TITLE.png"},
        {"Fonts/Alegreya/Alegreya-Medium", &TypeOf<FontFile>(), "Resources/Fonts/Alegreya/Alegreya-Medium.ttf"},
        {"Audio/GeneralUser-GS", &TypeOf<SoundBankFile>(), "Resources/Audio/GeneralUser-GS.sf2"},
        {"z01slot0.bmp#3@OPTIONS.PAL", &TypeOf<Texture>(), "BMX/z01slot0/3.png"},
        {"HEADS.BMX", &TypeOf<ImageSet>(), ""}, // records of pictures come from the old file
        {"DIALSTYL.DAT", &TypeOf<DialogStyleTable>(), "DAT/DIALSTYL.json"},
        {"uistrings.json", &TypeOf<std::string>(), "JSON/uistrings.json"},
        {"Enhanced/Stone/slab", &TypeOf<Texture>(), "Resources/Enhanced/Stone/slab.png"},
        {"12.Creature", &TypeOf<CreaturePackage>(), "Creatures/12/creature.json"},
        {".CREATURE", &TypeOf<CreaturePackage>(), ""},
    };
    for (const auto& [key, wanted, file] : cases) {
        const auto names = OverrideResourceLocator::TryMapKey(key, *wanted);
        EXPECT_EQ(names.empty() ? "" : names.front(), file) << key;
    }
    // The same name in two folders with different letters: both must count as SCX/OPTIONS0.png,
    // and the folder given first must win.
    Write("a", "scx/options0.PNG", "");
    Write("b", "SCX/OPTIONS0.png", "");
    Write("b", "Shared/sea.png", "");
    // Aliases are written without an ending, and the ending of the wanted name is carried over:
    // SCX/TITLE.png becomes SCX/OPTIONS0.png. The second one climbs out of the mod's folder, and
    // the third differs in its letters from the real file.
    Write("b", "aliases.json",
          R"({"SCX/TITLE": "SCX/OPTIONS0", "SCX/X": "../../etc/passwd", "SCX/MAP": "shared/SEA"})");
    const OverrideFiles files({folder / "a", folder / "b"});
    EXPECT_EQ(*files.Find({"SCX/OPTIONS0.png"}), folder / "a/scx/options0.PNG");
    EXPECT_EQ(files.FindAll("SCX/OPTIONS0.png").size(), 2u);
    // An alias holds within the mod that declares it. That is why b's own picture is found here,
    // although the stronger a has one of that name too.
    EXPECT_EQ(*files.Find({"SCX/TITLE.png"}), folder / "b/SCX/OPTIONS0.png");
    // A target outside the mod's folder counts as not found.
    EXPECT_EQ(files.Find({"SCX/X.png"}), std::nullopt);
    EXPECT_EQ(*files.Find({"SCX/MAP.png"}), folder / "b/Shared/sea.png");
}

TEST_F(Overrides, AreListedByTheKeysThatTheyAnswer)
{
    // The picture and the document of OPTIONS0 must give one key between them, and a single
    // picture of HEADS gives the key of its whole set. Neither mod.json nor the file below
    // Resources gives a key.
    for (const char* file : {"mod.json", "scx/options0.png", "SCX/OPTIONS0.json", "BMX/HEADS/3.png",
                             "DAT/DIALSTYL.json", "Creatures/newt/creature.json", "Resources/Sky/moon.png"})
        Write("a", file, "");
    // The keys come out in capitals and sorted, whatever the letters and the order of the files.
    EXPECT_EQ(OverrideResourceLocator(std::make_shared<OverrideFiles>(std::vector<Path>{folder / "a"})).Keys(),
              (std::vector<std::string>{"DIALSTYL.DAT", "HEADS.BMX", "NEWT.CREATURE", "OPTIONS0.SCX"}));
}

TEST_F(Overrides, TheStrongerModWinsWhateverItsPicturesKind)
{
    Write("strong", "Resources/Sky/moon.jpg", "");
    Write("weak", "Resources/Sky/moon.png", "");
    OverrideResourceLocator locator(
        std::make_shared<OverrideFiles>(std::vector<Path>{folder / "strong", folder / "weak"}));
    // Folders are gone through before kinds of picture. Were it the other way round, the weak
    // mod's PNG could win over the strong mod's JPEG.
    EXPECT_EQ(locator.Locate("Sky/moon", &TypeOf<Texture>())->id, folder / "strong/Resources/Sky/moon.jpg");
}

/// Whoever draws tries one picture after the other, and looks at each in the running game.
TEST_F(Overrides, NewPicturesOfDevelopersShowWithoutARestart)
{
    Paint("mod", "SCX/OPTIONS0.png", 4, 4);
    // This file is there from the start but can't be decoded, so the load has to go on to the old
    // picture, which is 1600 wide.
    Write("own", "SCX/OPTIONS1.png", "no picture");
    OrvResourceSettings::SetOverrideEnabled(true);
    OrvResourceSettings::SetOverridePath((folder / "own").string());
    Start({"mod"});
    // Only the width leaves the lambda. The sprite is let go after each call, so the test itself
    // keeps no old picture alive.
    const auto widthOf = [this](const char* key) { return assets.Load<const Sprite>(key).Result()->texture->Width(); };
    EXPECT_EQ(widthOf("OPTIONS0.SCX"), 4);
    EXPECT_EQ(widthOf("OPTIONS1.SCX"), 1600) << "the old one, for the new one is broken";
    // The developers' folder had no such picture at the start. Now it has, and it must win over
    // the mod's, which was already loaded with a width of 4.
    Paint("own", "SCX/OPTIONS0.png", 8, 6);
    Paint("own", "SCX/OPTIONS1.png", 8, 6);
    // The broken file was written only a moment ago, and both versions could bear the same time on
    // a coarse file clock. A time one second ahead makes the change certain to be seen.
    std::filesystem::last_write_time(folder / "own/SCX/OPTIONS1.png",
                                     std::filesystem::file_time_type::clock::now() + std::chrono::seconds(1));
    EXPECT_EQ(widthOf("OPTIONS0.SCX"), 8);
    EXPECT_EQ(widthOf("OPTIONS1.SCX"), 8) << "mended meanwhile";
}

/// A slip in the document beside a picture costs the picture only until it is put right.
TEST_F(Overrides, DevelopersMendADocumentWithoutARestart)
{
    Paint("own", "SCX/OPTIONS0.png", 8, 6);
    OrvResourceSettings::SetOverrideEnabled(true);
    OrvResourceSettings::SetOverridePath((folder / "own").string());
    Start({});
    const auto load = [this] { return assets.Load<const Sprite>("OPTIONS0.SCX").Result(); };
    // The closing brace is missing. The sound picture beside it is then passed over as well,
    // instead of being shown in a size that nobody meant.
    Write("own", "SCX/OPTIONS0.json", R"({"Width": 4)");
    EXPECT_EQ(load()->texture->Width(), 1600) << "the old one";
    Write("own", "SCX/OPTIONS0.json", R"({"Width": 4})");
    std::filesystem::last_write_time(folder / "own/SCX/OPTIONS0.json",
                                     std::filesystem::file_time_type::clock::now() + std::chrono::seconds(1));
    // The texture keeps its 8 real pixels. A Width in the document changes how large they are
    // shown and not how many there are.
    EXPECT_EQ(load()->texture->Width(), 8);
}

TEST_F(Overrides, APictureThatStandsForSeveralIsAsLargeAsEach)
{
    Paint("a", "SCX/OPTIONS0.png", 320, 240);
    // One file now answers three keys, and each key has its own rule for the size of a picture.
    Write("a", "aliases.json", R"({"BMX/BOAT/0": "SCX/OPTIONS0", "BMX/BOOK/0": "SCX/OPTIONS0"})");
    Start({"a"});
    // The picture is 320 wide. As a full screen it fills 1600, in BOAT it counts as it is, and in
    // BOOK it grows by 1.25 to 400. A size worked out for one key must therefore not be handed to
    // the next.
    for (const auto& [key, width] : {std::pair("OPTIONS0.SCX", 1600.f), {"BOAT.BMX#0", 320.f}, {"BOOK.BMX#0", 400.f}})
        EXPECT_FLOAT_EQ(assets.Load<const IndexedTexture>(key).Result()->CanonicalWidth(), width) << key;
}

TEST_F(Overrides, PicturesAreDecodedAgainOnlyWhenTheyHaveChanged)
{
    Paint("a", "SCX/OPTIONS0.png", 4, 4);
    Start({"a"});
    const auto load = [this] { return assets.Load<const Sprite>("OPTIONS0.SCX").Result(); };
    // Only a weak pointer is kept, so after this line nothing in the test holds the sprite.
    const std::weak_ptr<const Sprite> first = load();
    const auto shown = load();
    // Had the first sprite been dropped, lock() would give null while `shown` would be a new one,
    // and the two would differ.
    EXPECT_EQ(shown, first.lock()) << "it was kept though nobody had it";

    const auto now = std::filesystem::file_time_type::clock::now();
    Paint("a", "SCX/OPTIONS0.png", 8, 8);
    // The time is set ahead explicitly, since both versions may be written within one tick of the
    // file clock.
    std::filesystem::last_write_time(folder / "a/SCX/OPTIONS0.png", now + std::chrono::seconds(1));
    EXPECT_EQ(load()->texture->Width(), 8);
    EXPECT_EQ(shown->texture->Width(), 4) << "an open screen keeps the one that it shows";
    // A new document beside an unchanged picture must count as a change too. Eight pixels across a
    // width of 2 make 100 * 8 / 2 = 400 pixels per unit.
    Write("a", "SCX/OPTIONS0.json", R"({"Width": 2})");
    EXPECT_EQ(load()->pixelsPerUnit, 400);
}

TEST_F(Overrides, LargePicturesThatNobodyHoldsGo)
{
    constexpr int pictures = 5, side = 4000; // one more than are kept
    Paint("a", "BMX/HEADS/0.png", side, side);
    // Hard links give five files with the contents of one, which saves encoding 16 million pixels
    // four more times.
    for (int i = 1; i < pictures; i++)
        std::filesystem::create_hard_link(folder / "a/BMX/HEADS/0.png", folder / fmt::format("a/BMX/HEADS/{}.png", i));
    Start({"a"});
    std::vector<std::weak_ptr<const Sprite>> loaded;
    // Weak pointers again: what is still alive after the loop is held by the assets and not by the
    // test.
    for (int i = 0; i < pictures; i++)
        loaded.push_back(assets.Load<const Sprite>(fmt::format("HEADS.BMX#{}", i)).Result());
    // The picture loaded first has to go, and the second must stay. Together the two checks pin
    // the limit from both sides.
    EXPECT_TRUE(loaded.front().expired());
    EXPECT_FALSE(loaded[1].expired());
}

TEST_F(Overrides, NewDocumentsOfDevelopersCountWithoutARestart)
{
    Write("strong", "DAT/CREATANI.json", R"({"Animations": {"Swing": {"Slot": 9}}})");
    // The folder has to exist at the start but is still empty, so the document written below is
    // new to the running game.
    std::filesystem::create_directories(folder / "own");
    OrvResourceSettings::SetOverridePath((folder / "own").string());
    OrvResourceSettings::SetOverrideEnabled(true);
    Start({"strong"});
    Write("own", "DAT/CREATANI.json", R"({"Animations": {"Swing": {"Duration": 70, "Slot": 8}}})");
    const auto rules = assets.Load<const CreatureAnimationRules>("CREATANI.DAT").Result();
    const auto& swing = rules->Animations.at(CreatureAnimationKind::Swing);
    // A bare number stands for a fixed duration in milliseconds, the same as {"Ms": 70}.
    EXPECT_EQ(swing.Duration, (AnimationDuration{.Ms = 70}));
    EXPECT_EQ(swing.Slot, 8) << "the developers' own count before mods";
}

TEST_F(Overrides, PicturesAreAsLargeAsTheySay)
{
    Paint("a", "SCX/OPTIONS0.png", 800, 600);
    // The field is written in small letters on purpose; it must be read like "Width".
    Write("a", "SCX/OPTIONS0.json", R"({"width": 400})");
    Paint("a", "BMX/HEADS/2.png", 10, 10);
    Start({"a"});
    const auto title = assets.Load<const Sprite>("OPTIONS0.SCX").Result();
    EXPECT_EQ(title->texture->Kind().filter, Filter::Mipmaps);
    // 800 pixels shown 400 wide give 100 * 800 / 400 = 200 pixels per unit.
    EXPECT_EQ(title->pixelsPerUnit, 200);
    const auto same = assets.Load<const IndexedTexture>("OPTIONS0.SCX").Result();
    // A PNG brings finished colors and not pens, so no palette may be applied to it.
    EXPECT_FALSE(same->IsIndexed);
    EXPECT_EQ(same->Scale, (Vec2{1, 1})) << "a width alone says nothing of it";
    const auto head = assets.Load<const Sprite>("HEADS.BMX#2").Result();
    EXPECT_EQ(head->texture->Kind().filter, Filter::Point);
    EXPECT_EQ(assets.Load<const Sprite>("HEADS.BMX#2").Result(), head) << "what is shown isn't decoded again";
}

TEST_F(Overrides, PicturesOfCutscenesKeepTheirSize)
{
    Paint("a", "BMX/BOAT/0.png", 320, 336); // as large as the old one is shown
    Paint("a", "BMX/BOAT/1.png", 960, 1008);
    // Only the width is given, and the height follows in proportion: 1008 * 320 / 960 = 336.
    Write("a", "BMX/BOAT/1.json", R"({"Width": 320})");
    Paint("a", "BMX/BOAT/2.png", 320, 336);
    // The scales are shares of the full 1600 by 1200 screen and override the picture's own size:
    // 1600 * 0.5 = 800 and 1200 * 0.25 = 300.
    Write("a", "BMX/BOAT/2.json", R"({"ScaleX": 0.5, "ScaleY": 0.25})");
    // Pictures of BOOK grow by 1.25 in both directions, so 128 by 96 becomes 160 by 120.
    Paint("a", "BMX/BOOK/0.png", 128, 96); // a tenth of a page
    Start({"a"});
    const std::pair<const char*, Vec2> cases[] = {
        {"BOAT.BMX#0", {320, 336}}, {"BOAT.BMX#1", {320, 336}}, {"BOAT.BMX#2", {800, 300}}, {"BOOK.BMX#0", {160, 120}}};
    for (const auto& [key, size] : cases) {
        const auto picture = assets.Load<const IndexedTexture>(key).Result();
        EXPECT_FLOAT_EQ(picture->CanonicalWidth(), size.x) << key;
        EXPECT_FLOAT_EQ(picture->CanonicalHeight(), size.y) << key;
    }
}

TEST_F(Overrides, ABadOneCostsNoMoreThanItself)
{
    // OPTIONS0 is broken in the stronger mod but whole in the weaker one, which has to step in.
    // OPTIONS1 has no second mod behind it and must fall back to the old file.
    Write("a", "SCX/OPTIONS0.png", "no picture");
    Paint("b", "SCX/OPTIONS0.png", 8, 6);
    Write("a", "SCX/OPTIONS1.png", "no picture");
    Write("a", "DDX/DIAL_Z01.json", "{");
    Write("a", "Creatures/12/creature.json", "{}");
    Paint("a", "BMX/HEADS/0.png", 8, 6);
    // The width is a text instead of a number. That costs the picture beside it, and the old one,
    // which is wider than 8, is shown.
    Write("a", "BMX/HEADS/0.json", R"({"Width": "280"})");
    // A link that points to itself can't be resolved. It also serves as the developers' folder
    // below, so the start has to get past a folder that can't be opened.
    std::filesystem::create_symlink("ring", folder / "b/ring");
    // Opening a pipe for reading waits until somebody writes to it. If the aliases were read
    // without a look at the kind of file, this test would hang instead of failing.
    mkfifo((folder / "b/aliases.json").c_str(), 0600);
    OrvResourceSettings::SetOverrideEnabled(true);
    OrvResourceSettings::SetOverridePath((folder / "b/ring").string());
    Start({"a", "b"});
    EXPECT_EQ(assets.Load<const Sprite>("OPTIONS0.SCX").Result()->texture->Width(), 8);
    EXPECT_EQ(assets.Load<const Sprite>("OPTIONS1.SCX").Result()->texture->Width(), 1600);
    EXPECT_FALSE(assets.Load<const Dialog>("DIAL_Z01.DDX").Result()->Entries.empty());
    // There is no old package behind this key, so the result is nothing at all rather than a
    // replacement.
    EXPECT_EQ(assets.Load<const CreaturePackage>("12.CREATURE").Result(), nullptr);
    EXPECT_NE(log.Text().find("a/SCX/OPTIONS0.png' is not a decodable"), std::string::npos) << log.Text();
    EXPECT_GT(assets.Load<const Sprite>("HEADS.BMX#0").Result()->texture->Width(), 8);
    EXPECT_NE(log.Text().find("0.png skipped: 0.json: "), std::string::npos) << log.Text();
}

/// Without letters the game couldn't start, and nobody could switch the mod off.
TEST_F(Overrides, FontsWithoutLettersAreSkipped)
{
    // An unknown format, an empty record, and a font that does have a glyph for 'a' (97) but one
    // without a width. The last shows that the mere presence of a glyph isn't enough.
    for (const char* broken :
         {R"({"GlyphFormat": 7})", "{}", R"({"Height": 9, "FirstCharacter": 97, "Glyphs": [{}]})"}) {
        Write("a", "FNT/BOOK.json", broken);
        Assets fresh;
        // The mod of the round before is still in the list, and Start would append the same folder
        // again.
        ModLayers::Current().Mods.Active.clear();
        // Each round starts with assets that have loaded nothing yet. The used ones go into
        // `fresh` and are destroyed at the end of the round.
        std::swap(assets, fresh);
        Start({"a"});
        const auto font = assets.Load<const FontResource>("BOOK.FNT").Result();
        ASSERT_TRUE(font) << broken;
        EXPECT_TRUE(font->GlyphFor('a') && font->GlyphFor('a')->Width > 0) << broken;
    }
}

/// A mod goes on with the letters of the old font, up to the last one of Latin Extended-A.
TEST_F(Overrides, FontsMayHaveMoreLettersThanTheOldCodePage)
{
    FontResource font =
        *ResourceProviderFactory::CreateResourceProvider(SampleGame())->GetResource<FontResource>("GAME.FNT");
    // Both glyphs are copied before the list grows, because resizing may move its elements.
    const FontGlyph a = *font.GlyphFor('A'), added = *font.GlyphFor('Z');
    // The size is counted from the first character, so the last glyph belongs to U+017F. With a
    // first character of 32 that would be 384 - 32 = 352 glyphs. The new places all hold the glyph
    // of 'Z', by which Ł is recognized below.
    font.Glyphs.resize(static_cast<std::size_t>(U'\u0180' - font.FirstCharacter), added);
    Write("a", "FNT/GAME.json", ToJson(font).Write());
    Start({"a"});
    const auto longer = assets.Load<const FontResource>("GAME.FNT").Result();
    EXPECT_TRUE(*longer->GlyphFor('A') == a);
    ASSERT_TRUE(longer->GlyphFor(U'Ł'));
    EXPECT_TRUE(*longer->GlyphFor(U'Ł') == added);
}

/// With any of these files nobody could enter the world, and nobody could switch the mod off.
TEST_F(Overrides, WhatWouldShutTheWorldIsSkipped)
{
    // All six are well-formed JSON, so a parser alone wouldn't stop them. They fail by what they
    // leave out or point to: no focal length, no viewport, a map of two tiles, a zone 99, a game
    // with little but gold, a title with a single entry.
    Write("a", "DAT/Z01DEF.json", R"({"SkyColor": 5})");
    Write("a", "DAT/START.json", R"({"CombatGridCellSize": 300})");
    Write("a", "DAT/Z01MAP.json", R"({"Tiles": [[false, true]]})");
    Write("a", "DAT/CHAP1.json", R"({"StartLocation": {"ZoneNumber": 99}})");
    Write("a", "GAM/STARTUP.json", R"({"Data": {"StateData": {"PartyGold": 100}}})");
    Write("a", "DAT/REQ_OPT1.json", R"({"MenuEntries": [{"Label": "Begin!"}]})");
    Start({"a"});
    // Each check looks at a value that the mod's document lacks or has different, which proves
    // that the old record was taken whole.
    EXPECT_GT(assets.Load<const ZoneDefinition>("Z01DEF.DAT").Result()->FocalLength, 0);
    EXPECT_GT(assets.Load<const StartData>("START.DAT").Result()->ViewportWidth, 0);
    EXPECT_TRUE(assets.Load<const ZoneMap>("Z01MAP.DAT").Result()->IsTileInZone(10, 16));
    EXPECT_EQ(assets.Load<const ChapterStartData>("CHAP1.DAT").Result()->StartLocation.ZoneNumber, 1);
    EXPECT_EQ(assets.Load<const SaveGame>("STARTUP.GAM").Result()->Data->StateData.PartyGold, 240);
    EXPECT_GT(assets.Load<const UserInterface>("REQ_OPT1.DAT").Result()->MenuEntries.size(), 1u) << "the title";
    for (const char* name : {"DAT/Z01DEF", "DAT/START", "DAT/Z01MAP", "DAT/CHAP1", "GAM/STARTUP", "DAT/REQ_OPT1"})
        EXPECT_NE(log.Text().find(fmt::format("a/{}.json skipped: ", name)), std::string::npos) << log.Text();
}

/// The document of a zone's models is large.
TEST_F(Overrides, ADocumentMayBeLarge)
{
    // Two MiB of blanks after the closing brace are still valid JSON, so only the size could be a
    // reason to refuse it.
    Write("a", "DDX/DIAL_Z01.json", "{}" + std::string(2 << 20, ' '));
    Start({"a"});
    // The old dialog has entries. An empty one therefore shows that the mod's document was used.
    EXPECT_TRUE(assets.Load<const Dialog>("DIAL_Z01.DDX").Result()->Entries.empty());
}

/// The mod's first chapter has no opening, and there is no other chapter.
TEST_F(Overrides, AModMayTakeChaptersAway)
{
    Write("a", "DAT/CHAPTERS.json", R"({"Chapters": [{"Number": 1, "ContentsActionId": 2, "Parts": []}]})");
    Start({"a"});
    const auto catalog = assets.Load<const ChapterCatalog>("CHAPTERS.DAT").Result();
    ASSERT_EQ(catalog->Chapters.size(), 1u);
    EXPECT_TRUE(catalog->Chapters[0].Parts.empty());
}

TEST_F(Overrides, DocumentsChangeOnlyWhatTheyName)
{
    // Holds the same animation twice, once with a small letter. The values under the misspelled
    // name must win where both have one, so Swing gets Slot 9 and not 3, and Cast gets the range
    // and not 90.
    Write("weak", "DAT/CREATANI.json",
          R"({"Animations": {"swing": {"Duration": 70, "Slot": 9}, "Swing": {"Slot": 3}, "Jump": {},
              "cast": {"Duration": {"Min": 100, "Max": 200}}, "Cast": {"Duration": 90}}})");
    // The stronger mod's Swing has only a misspelled field, so the weaker mod's values for Swing
    // must show through. Documents are merged field by field, unlike pictures, where one file
    // wins.
    Write("strong", "DAT/CREATANI.json", R"({"Animations": {"Idle": {"Duration": {"Ms": 250}}, "Swing": {"Slt": 1}}})");
    // An array at the root can't be merged. As this mod is the strongest, it also shows that the
    // weaker ones are still read after it.
    Write("wrong", "DAT/CREATANI.json", "[]");
    Start({"wrong", "strong", "weak"});
    const auto rules = assets.Load<const CreatureAnimationRules>("CREATANI.DAT").Result();
    const auto shipped = CreatureAnimationRules::CreateShipped();
    using enum CreatureAnimationKind;
    EXPECT_EQ(rules->Animations.at(Swing).Duration, (AnimationDuration{.Ms = 70}));
    EXPECT_EQ(rules->Animations.at(Swing).Slot, 9) << "what is in the wrong case is merged onto the right one";
    EXPECT_EQ(rules->Animations.at(Cast).Duration, (AnimationDuration{.Min = 100, .Max = 200}));
    // A duration is replaced as one value. If its parts were merged, the shipped Min and Max would
    // survive beside the new Ms.
    EXPECT_EQ(rules->Animations.at(Idle).Duration, (AnimationDuration{.Ms = 250})) << "the whole range went";
    EXPECT_EQ(rules->Animations.at(Death), shipped.Animations.at(Death));
    // 'Jump' is reported but must not become an entry of its own.
    EXPECT_EQ(rules->Animations.size(), shipped.Animations.size());
    for (const char* line :
         {"'Jump' is not a creature animation (Idle, Death, Swing, Thrust, Crossbow, Windup, Cast)",
          "animation 'swing' is read as 'Swing'", "names 'Animations.Swing.Slt', which is not a field",
          "must be a JSON object, but the file's root is a Array."})
        EXPECT_NE(log.Text().find(line), std::string::npos) << line << "\n" << log.Text();
}

/// What `dump` prints of an old file gives the same record when it lies among the overrides.
TEST_F(Overrides, AnOldFileAsADocumentIsTheSame)
{
    Start({});
    const auto game = ResourceProviderFactory::CreateResourceProvider(SampleGame());
    // The first file found of each record type stands for the others; emplace ignores those that
    // follow.
    std::map<const TypeInfo*, std::string> files; // one of each kind
    for (const auto& [name, location] : game->GetDictionary()) {
        const RecordType* const type = ExtractorFactory::FindByFile(name);
        // Files of the types SCX and BMX are left out, since overrides for those are pictures and
        // not documents.
        if (type && Path(name).has_extension() && type->Type != ResourceType::SCX && type->Type != ResourceType::BMX)
            files.emplace(&type->Record, name);
    }
    std::map<const TypeInfo*, std::string> old;
    for (const auto& [type, name] : files) {
        const auto record = game->GetResource(*type, name);
        const Path path = name;
        // The name is taken apart to fit the folders of a mod: GAME.FNT becomes FNT/GAME.json.
        Write("b", fmt::format("{}/{}.json", path.extension().string().substr(1), path.stem().string()),
              type->Write(record.get()).Write());
        // The folder b isn't active yet, so this is still the old record. It is loaded through the
        // assets, so that whatever loading does to a record has been done on both sides of the
        // comparison.
        old[type] = type->Write(assets.Load(name, *type).Result().get()).Write();
    }
    Assets changed;
    // The list is replaced and not extended, so b is the only mod.
    ModLayers::Current().Mods.Active = {{.Folder = folder / "b"}};
    ResourceManagementInitializer::InitializeResourceManagement(changed);
    for (const auto& [type, name] : files) {
        const AssetHandle<void> load = changed.Load(name, *type);
        ASSERT_TRUE(load.Result()) << name << ": " << TextOf(load.Error());
        EXPECT_TRUE(type->Write(load.Result().get()).Write() == old[type]) << name;
    }
    // A skipped document would fall back to the old file and compare equal, so the comparison
    // above can't notice it; the log can.
    EXPECT_EQ(log.Text().find("skipped"), std::string::npos) << log.Text();
    // Guards against a loop that found hardly any files and passed for that reason.
    EXPECT_GT(files.size(), 30u);
}

TEST_F(Overrides, FinerPicturesAreLitFromFourSides)
{
    // Picture 2 has all four sides, picture 3 only one of them.
    for (const char* name : {"2.png", "2.front.png", "2.left.png", "2.right.png", "2.back.png", "3.png", "3.left.png"})
        Paint("a", fmt::format("BMX/Z01SLOT0/{}", name), 64, 32);
    Write("a", "BMX/Z01SLOT0/2.json", R"({"VarySize": 5})");
    Start({"a"});
    const auto oak = assets.Load<const HdFrame>("Z01SLOT0.BMX#2").Result();
    EXPECT_TRUE(oak->HasSun() && oak->Back);
    // The 5 from the document is brought down to the upper limit of 0.9 instead of costing the
    // picture.
    EXPECT_FLOAT_EQ(oak->VarySize, 0.9f);
    // An incomplete set of sides counts as none, but the frame itself remains usable.
    EXPECT_FALSE(assets.Load<const HdFrame>("Z01SLOT0.BMX#3").Result()->HasSun());
    EXPECT_EQ(assets.Load<const HdFrame>("Z01SLOT0.BMX#4").Result(), nullptr);
    EXPECT_NE(log.Text().find("has 1 of the four sun-lit versions"), std::string::npos) << log.Text();
}
